/*
 * Switches the collection screen between its tabs and holds the buttons for tab, filter and
 * sorting. The buttons only broadcast their choice; the screen itself answers the tab message.
 */
#include "game/screens/collection/UICollection.h"

#include "game/screens/story/album/UIPhotoBook.h"

using enum MessageID;

void UICollection::AwakeImpl() {
    UIBase::AwakeImpl();
    ShowTab(TabCollection::Collection);
}

void UICollection::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Collection_Tab_Change);
}

void UICollection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Collection_Tab_Change) ShowTab(data.As<TabCollection>().value_or(TabCollection::Collection));
}

void UICollection::SetUserData(const Ref<Data_User>& userData) {
    // The window at the index of Picture must carry a UIPhotoBook, as the result is used
    // unchecked.
    WindowCollection[int(TabCollection::Picture)]->GetComponent<UIPhotoBook>()->SetUserInfo(userData);
}

void UICollection::ShowTab(TabCollection tab) {
    for (int index = 0; index < WindowCollection.Count(); ++index)
        WindowCollection[index]->SetActive(index == int(tab));
}

void UICollection_Window_Tab::OnClickImpl() {
    SendMessage(Event_Collection_Tab_Change, Type);
}

Any UICollection_Tab_Filter::GetChoice() const {
    return Type;
}

void UICollection_Button_Sort::OnClickImpl() {
    // Starts as true, so the first click sends false and the grades then rise.
    _isLess = !_isLess;
    Less->SetActive(_isLess);
    Greater->SetActive(!_isLess);
    SendMessage(Event_Collection_Sort, _isLess);
}
