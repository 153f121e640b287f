/*
 * Runs the page of trainable skills around one selection message. A slot sends its skill with that
 * message; the slots use it to set their marks, while the panel, the value rows and the name
 * button store it and redraw. Each value row asks the value service for its numbers at the present
 * and the next level. When a training response arrives, the panel opens the result popup for the
 * selected skill.
 */
#include "game/screens/characters/skills/SkillsTab.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/HeroPackets.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfo_Skill::ShowDetails(const Ref<Data_Skill>& skill) {
    const auto request = New<Msg_Popup_DetailView>();
    // At the last level there is no next one to compare with.
    request->OnlyMaxLevelInfo = skill->IsMaxLevel();
    request->LevelUpInfo = true;
    request->SkillData = skill;
    MessageManager::SendMessageImmediate(Call_Popup_ShowDialog_SkillDetailView, request);
}

// Leaves both level flags at the message's defaults, which is all that sets this request apart
// from the one in ShowDetails.
void UICharacterInfo_Skill::ShowGain(const Ref<Data_Skill>& skill) {
    const auto request = New<Msg_Popup_DetailView>();
    request->SkillData = skill;
    MessageManager::SendMessageImmediate(Call_Popup_ShowDialog_SkillDetailView, request);
}

// The slots

void UICharacterInfo_Skill_ActiveSkillSlot::AddMessageListener() {
    CharacterButton::AddMessageListener();
    AddListener(Event_CharacterInfo_Skill_Click_SelectionSkill);
}

void UICharacterInfo_Skill_ActiveSkillSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CharacterButton::OnMessage(msgID, sender, data);
    // Every slot hears each selection, so the old mark goes out as the new one lights up. The null
    // check keeps an empty slot from matching a selection that is null as well.
    if (msgID == Event_CharacterInfo_Skill_Click_SelectionSkill)
        Selection->SetActive(_skillData && _skillData == data.As<Data_Skill>());
}

void UICharacterInfo_Skill_ActiveSkillSlot::OnEnable() {
    // Only the marked slot repeats the selection, so parts that missed it while hidden can redraw
    // without the choice changing.
    if (Selection->IsActive()) SendMessageImmediate(Event_CharacterInfo_Skill_Click_SelectionSkill, _skillData);
}

void UICharacterInfo_Skill_ActiveSkillSlot::OnClickImpl() {
    if (_skillData) SendMessage(Event_CharacterInfo_Skill_Click_SelectionSkill, _skillData);
}

void UICharacterInfo_Skill_ActiveSkillSlot::OnCharacter() {
    // Read before _skillData is replaced. A slot that had a skill stays selected if it was marked,
    // so paging to another character keeps the third slot chosen; a slot that had none is selected
    // only if its index is 0.
    const bool selected = _skillData ? Selection->IsActive() : SkillIndex == 0;
    _skillData = _currentZovurari->GetSkillDataByIndex(SkillIndex);
    UpdateInfo();
    if (selected) SendMessageImmediate(Event_CharacterInfo_Skill_Click_SelectionSkill, _skillData);
}

void UICharacterInfo_Skill_ActiveSkillSlot::UpdateInfo() {
    if (!_skillData) return;
    ShowSprite(SkillIcon, ResourceLoad::GetSkillImage(_skillData->Image_IconName()));
    SkillLevel->SetText(_skillData->IsMaxLevel() ? "MAX" : Format("<size=14>Lv.</size>{0}", _skillData->Level));
}

// The selected skill

void UICharacterInfo_Skill_Active::AddMessageListener() {
    SelectedSkillView::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UICharacterInfo_Skill_Active::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    SelectedSkillView::OnMessage(msgID, sender, data);
    // The response is recognised by the type of its data. Without a selected skill there is
    // nothing to report.
    if (!data.As<Network::Packet_ResearchSkill>() || !_skillData) return;
    SendMessage(Event_Lab_Training_SelectionSkill, _skillData);
    OpenPopup(WindowUIName::Lab_SkillTraining_Complete, {{Event_Lab_SkillTraining_Complete_Popup, _skillData}});
}

void UICharacterInfo_Skill_Active::OnSkill() {
    StatScroll->SetVerticalPosition(1);
    // Four lines fit and keep the scrolling off; a fifth turns it on.
    StatScroll->Vertical = _skillData->GetExplanation_LevelUpText().Count() > ScrollEnableCount;
}

// A row starts blank and hidden, until a selected skill has a line for it.
void UICharacterInfo_Skill_ActiveStat::AwakeImpl() {
    SelectedSkillView::AwakeImpl();
    Reset();
    SetEnable(false);
}

void UICharacterInfo_Skill_ActiveStat::Reset() {
    for (const Ref<Label>& label : {StatName, PreStatValue, NextStatValue}) label->SetText("");
}

void UICharacterInfo_Skill_ActiveStat::SetEnable(bool enable) {
    // If Window were the row's own object, a hidden row could not come back, as UpdateInfo starts
    // nothing while that object is inactive.
    Window->SetActive(enable);
}

void UICharacterInfo_Skill_ActiveStat::OnSkill() {
    // Sent immediately, so the service knows the character before UpdateSkillStat puts its
    // questions a frame later.
    SendMessageImmediate(Call_Info_SetCharcterSkillValue_ID, _skillData->CharacterID);
    UpdateInfo();
}

// A hidden row catches up when the page is shown, and the selection announced again.
void UICharacterInfo_Skill_ActiveStat::UpdateInfo() {
    if (GetGameObject()->IsActiveInTree()) Start(UpdateSkillStat());
}

Task UICharacterInfo_Skill_ActiveStat::UpdateSkillStat() {
    co_await NextFrame();
    // Checked after the wait, since the selection may have been cleared during that frame.
    if (!_skillData) co_return;
    Reset();
    const List<List<String>> lines = _skillData->GetExplanation_LevelUpText();
    // A line needs two cells, the name and the value pattern. A skill with two lines fills the
    // rows with StatIndex 0 and 1, and the other rows get an empty list and hide.
    const List<String> cells = lines.HasIndex(StatIndex) ? lines[StatIndex] : List<String>();
    SetEnable(cells.Count() >= 2);
    if (cells.Count() < 2) co_return;

    // At the last level only the present value is shown; the next one stays blank from Reset.
    const bool grows = _skillData->Level < _skillData->MaxLevel();
    StatName->SetText(cells[0]);
    PreStatValue->SetText(FillIn(cells[1], _skillData->Level));
    if (grows) NextStatValue->SetText(FillIn(cells[1], _skillData->Level + 1));
    Next->SetActive(grows);
    NextStat->SetActive(grows);
}

// The markers stand for the card's ranks in turn; a dash skips one.
String UICharacterInfo_Skill_ActiveStat::FillIn(const String& pattern, int level) {
    String text = "";
    int rank = 0;
    for (const String& segment : GameUtil::SplitByKey("@", pattern)) {
        // Dashes count before the marker is asked for. If the pattern splits into @7@, a dash and
        // @8@, the first marker asks for rank 1, the dash raises the rank to 2, and the second
        // marker asks for rank 3.
        rank += int(std::ranges::count(segment.Str(), '-'));
        text += Strings::Contains(segment, "@") ? AskValue(segment, level, ++rank) : segment;
    }
    return text;
}

String UICharacterInfo_Skill_ActiveStat::AskValue(const String& marker, int level, int rank) {
    const auto valueID = Strings::ParseInt(Strings::Replace(marker, "@", ""));
    // A marker without a readable number stays in the text as it is written.
    if (!valueID) return marker;
    const auto value = New<Data_Skill::SkillExplicationInfo::StringValue>();
    value->ValueID = *valueID;
    value->ReplaceKey = marker;

    const auto question = New<Msg_BattleGetSkillValue>();
    question->CharacterID = _skillData->CharacterID;
    question->SkillID = _skillData->ID();
    question->SkillLevel = level;
    question->SkillRank = rank;
    question->SkillExplicationInfo = New<Data_Skill::SkillExplicationInfo>();
    // The text is the marker alone and the key to replace is that same marker, so the filled-in
    // text is just the value.
    question->SkillExplicationInfo->Text = marker;
    question->SkillExplicationInfo->ChangeValueList.Add(value);
    question->Callback = {this, [this](const String& text) { _answer = text; }};

    // Set before the question goes out, so the marker itself is returned if no answer comes.
    _answer = marker;
    // It has to be the immediate send: the callback writes _answer, which the next line already
    // reads.
    SendMessageImmediate(Call_Info_GetSkillValue, question);
    return _answer;
}

void UICharacterInfo_Skill_Button_ActiveSkill::UpdateInfo() {
    SkillName->SetText(_skillData->Name());
}

void UICharacterInfo_Skill_Button_ActiveSkill::OnClickImpl() {
    if (_skillData) UICharacterInfo_Skill::ShowDetails(_skillData);
}
