/*
 * Fills the log of a scene: the message that opens it carries the finished lines, and the list
 * lays out a slot for each, which draws its talker, text and portrait.
 */
#include "game/screens/story/scenes/UIStoryScript_List.h"

#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"

void UIStoryStript_List_Item::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    const Ref<ScriptInfo> line = _data.As<ScriptInfo>();
    TMP_Talk->SetText(line->Talk);
    TMP_Talker->SetText(line->Talker);
    // The sprite decides between the two objects below. Both are set each time, so a slot that is
    // filled again does not keep the state of its former line.
    Image_Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(line->PortraitImangeKey);
    Portrait->SetActive(bool(Image_Portrait->Sprite));
    NoImage->SetActive(!Image_Portrait->Sprite);
}

void UIStoryScript_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(MessageID::Event_Story_EnterScript);
}

void UIStoryScript_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_Story_EnterScript) return;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine},
           data.As<List<Ref<UIStoryStript_List_Item::ScriptInfo>>>());
}
