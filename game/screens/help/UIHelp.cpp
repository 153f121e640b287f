/*
 * Shows help topics as tabs and keeps the page beside them in step by messages alone. The list
 * makes one topic for each table row, and a clicked tab sends its topic's number. The list and the
 * panel both listen for it: one re-marks the tabs, the other fills the page. Event_Help_Tab_Change
 * does the same and also scrolls the list to the tab.
 */
#include "game/screens/help/UIHelp.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

void UIHelp_List_ItemTab::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    const Ref<HelpInfo> topic = _data.As<HelpInfo>();
    for (const Ref<Label>& label : TMPs_Name) label->SetText(TextManager::GetText(topic->HelpTable->help_title));
    On->SetActive(topic->IsOn);
    Off->SetActive(!topic->IsOn);
}

// The tab does not mark itself; the list does that for all tabs when this message arrives.
void UIHelp_List_ItemTab::OnClickImpl() {
    SendMessage(Event_Help_Button_Click, _data.As<HelpInfo>()->Index);
}

void UIHelp_ListTab::AwakeImpl() {
    UIListVertical::AwakeImpl();
    for (const Ref<Table_Help>& row : Table_Manager::Instance()->GetDataList<Table_Help>()) {
        const auto topic = New<UIHelp_List_ItemTab::HelpInfo>();
        topic->HelpTable = row;
        // The count is taken before the topic is added, so the first row gets 1. That row also
        // starts as the chosen one, matching the page the panel opens with.
        topic->Index = _topics.Count() + 1;
        topic->IsOn = _topics.IsEmpty();
        _topics.Add(topic);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _topics);
}

void UIHelp_ListTab::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Help_Button_Click, Event_Help_Tab_Change});
}

void UIHelp_ListTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID != Event_Help_Button_Click && msgID != Event_Help_Tab_Change) return;
    // A message without a number gives 0, which no topic has, so every tab goes off.
    const int chosen = data.As<int>().value_or(0);
    for (const auto& topic : _topics) topic->IsOn = topic->Index == chosen;
    for (const Ref<UIListItemBase>& tab : _slotList)
        if (tab->Index >= 0) tab->UpdateInfo();
    // A clicked tab is already in view, so only the other message scrolls. Topics count from 1 and
    // list positions from 0.
    if (msgID == Event_Help_Tab_Change) MoveToItem(chosen - 1);
}

void UIHelp_ListTab::MoveToItem(int index) {
    if (!_topics.HasIndex(index)) return;
    // How far the content can scroll before its end is reached, or 0 when it is shorter than the
    // view.
    const float furthest = std::max(ContentWindow->GetHeight() - GetTransform()->GetHeight(), 0.0f);
    // The fixed part is 50 - 28.85 = 21.15, so index 0 gives 21.15 and index 3 gives 173.1 + 21.15
    // = 194.25, unless the content ends sooner.
    const float y = std::min(SlotSpace_Y * index + (SlotSpace_Y * -0.5f - SlotStart_Y), furthest);
    ContentWindow->SetAnchoredPosition({ContentWindow->GetAnchoredPosition().x, y});
}

void UIHelp_Panel::AwakeImpl() {
    UIBase::AwakeImpl();
    // `_curIndex` starts at 0, so topic 1 counts as a change and its page is drawn.
    SetHelpPanel(1);
}

void UIHelp_Panel::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Help_Button_Click, Event_Help_Tab_Change});
}

void UIHelp_Panel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Help_Button_Click || msgID == Event_Help_Tab_Change) SetHelpPanel(data.As<int>().value_or(0));
}

void UIHelp_Panel::OnFirstFrame() {
    SendMessage(Call_Corvane_Event, "open_assist");
}

void UIHelp_Panel::SetHelpPanel(int topic) {
    // Stores the new topic and compares the old one, so choosing the same topic twice does no
    // work. A topic without a row is stored too, but the page stays as it was.
    if (std::exchange(_curIndex, topic) == topic) return;
    const Ref<Table_Help> row = Table_Manager::Instance()->GetDataList<Table_Help>().Find(
        [&](const Ref<Table_Help>& each) { return each->id == topic; });
    if (!row) return;

    // Forms count from 1 and the lists from 0: form 2 shows window 1 and hides the others.
    const int form = row->help_form - 1;
    for (int index = 0; index < TypeWindow.Count(); ++index) TypeWindow[index]->SetActive(index == form);
    TMP_Title->SetText(TextManager::GetText(row->help_title));
    if (TMPs_Explain.HasIndex(form)) TMPs_Explain[form]->SetText(TextManager::GetText(row->help_explain));
    // A form without a picture may have no entry here, or an empty one.
    if (!Images_Help.HasIndex(form) || !Images_Help[form]) return;
    Images_Help[form]->Sprite =
        Sprites_Help.Find([&](const Ref<Sprite>& sprite) { return sprite->GetName() == row->help_resource; });
}
