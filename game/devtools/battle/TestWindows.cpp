/*
 * Drives a test battle by hand through messages. The skill window adds a row for each fighter that
 * the battle announces; a click in a row reads the typed rank and level, then sends the turn's
 * begin and the skill, and the window stays covered until the turn's end is reported. Passing the
 * turn sends an end message that the same window hears, flips the side on, and answers with the
 * next team's begin. The card window follows the turn's group from the messages and turns clicks
 * into orders to the card AI.
 */
#include "game/devtools/battle/TestWindows.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/core/bus/MessageManager.h"
#include "game/devtools/battle/GameTestToolTextManager.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;
using Key = GameTestToolTextManager::Key;
using Play = Tool_GameTestSaveData::PlayOptionInfo::Play;

namespace {

String ToolText(Key key) {
    return GameTestToolTextManager::Instance()->GetText(key);
}

void Number(const List<Ref<Label>>& captions, Key key) {
    for (int number = 1; const Ref<Label>& caption : captions) caption->SetText(ToolText(key) + FormatValue(number++));
}

// Buttons past `count` are hidden, not left as they were: with three buttons and a count of 2,
// indexes 0 and 1 show and 2 does not. With fewer buttons than `count`, all show.
void ShowFirst(const List<Ref<GameObject>>& buttons, int count) {
    for (int index = 0; index < buttons.Count(); ++index) buttons[index]->SetActive(index < count);
}

int NumberIn(const Ref<TextInput>& input) {
    // Text that does not parse throws instead of giving a default. UseSkill reads both inputs
    // before it sends a message, so a typing error leaves no turn begun.
    if (const std::optional<int> number = Strings::ParseInt(input->GetText())) return *number;
    throw FormatError("\"" + input->GetText() + "\" is no whole number");
}

} // namespace

void Test_UI_SkillTest_Window::AwakeImpl() {
    MessageListener::AwakeImpl();
    Disable->SetActive(false);
    TurnButtonText->SetText(ToolText(Key::IngameTurnOver));
    SkillLevelText->SetText(ToolText(Key::IngameSkillLevel));
    CardRankText->SetText(ToolText(Key::IngameCardRank));
}

void Test_UI_SkillTest_Window::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy,
                 Event_Battle_BeginTurn, Event_Battle_EndTurn, Event_Battle_SkillAwakenActionBegin,
                 Event_Battle_SkillAwakenActionEnd, Event_Battle_EndTeamTurn});
}

void Test_UI_SkillTest_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const Ref<Test_Manager> tool = Test_Manager::Instance();
    // The rows and the hand-passed turns belong to the two skill tests; under another play type
    // the same events have no effect here.
    if (const Play type = tool->Option()->PlayType; type != Play::SkillTest && type != Play::PvPSkillTest) return;

    switch (msgID) {
    case Event_Battle_CreatedAlly: return AddFighter(data.As<BattleCharacter>(), true);
    case Event_Battle_CreatedMonster:
    case Event_Battle_CreatedEnemy: return AddFighter(data.As<BattleCharacter>(), false);
    // The whole window is hidden while the awaken action runs, so bringing it back relies on
    // messages still reaching an inactive listener.
    case Event_Battle_SkillAwakenActionBegin: return GetGameObject()->SetActive(false);
    case Event_Battle_SkillAwakenActionEnd: return GetGameObject()->SetActive(true);
    case Event_Battle_BeginTurn: return Disable->SetActive(true);
    case Event_Battle_EndTurn: return Disable->SetActive(false);
    case Event_Battle_EndTeamTurn:
        if (!tool->TestMode) return;
        // The flip comes before GetTurnGroupID, so the message names the side whose turn starts.
        // With allies in group 1 and enemies in 2, ending the allies' turn makes `_allyTurn` false
        // and begins group 2.
        _allyTurn = !_allyTurn;
        return MessageManager::SendMessage(Event_Battle_BeginTeamTurn, GetTurnGroupID());
    default: return;
    }
}

void Test_UI_SkillTest_Window::AddFighter(const Ref<BattleCharacter>& fighter, bool ally) {
    if (!fighter) return;
    (ally ? _allyGroupID : _enemyGroupID) = fighter->GroupID;
    CreateButtonSlot(fighter)->GetGameObject()->SetParent((ally ? AllyTransform : MonsterTransform)->GetGameObject());
    SendMessage(Call_Battle_ShowCharacterInfoBar);
}

Ref<Transform> Test_UI_SkillTest_Window::CreateButtonSlot(const Ref<BattleCharacter>& battleCharacter) {
    const auto row = Instantiate<Test_UI_SkillTest_Slot>(SkillSlotObject);
    row->Set(this, battleCharacter);
    return row->GetTransform();
}

void Test_UI_SkillTest_Window::UpdateTurn() {
    MessageManager::SendMessage(Event_Battle_EndTeamTurn, GetTurnGroupID());
}

int Test_UI_SkillTest_Window::GetTurnGroupID() const {
    return _allyTurn ? _allyGroupID : _enemyGroupID;
}

void Test_UI_SkillTest_Slot::AwakeImpl() {
    MessageListener::AwakeImpl();
    Number(SkillTexts, Key::IngameSkill);
    Number(SpecialSkillTexts, Key::IngameSpecialSkill);
}

void Test_UI_SkillTest_Slot::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Battle_SetTarget);
}

void Test_UI_SkillTest_Slot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Only a row whose fighter is a BattleCharacterZovurari stores the target; in other rows it
    // stays null, and UseSkill sends it so.
    if (const auto aim = data.As<Msg_BattleTarget>(); aim && _character.As<BattleCharacterZovurari>())
        _targetCharacter = aim->Target;
}

void Test_UI_SkillTest_Slot::Set(const Ref<Test_UI_SkillTest_Window>& skillTest_Window,
                                 const Ref<BattleCharacter>& character) {
    _skillTest_Window = skillTest_Window;
    _character = character;
    CharacterName->SetText(Format("[{0}]{1}", character->Data->ID(), character->Data->Name()));
    ShowFirst(SkillButtonList, MaxSkill);
    ShowFirst(AwakenSkillButtonList, MaxAwakenSkill);
}

void Test_UI_SkillTest_Slot::OnClickSkill(int index) {
    UseSkill(Type_Skill::Active, index);
}

void Test_UI_SkillTest_Slot::OnClickAwakenSkill(int index) {
    UseSkill(Type_Skill::Awaken, index);
}

void Test_UI_SkillTest_Slot::UseSkill(Type_Skill type, int index) {
    if (!_character || _character->IsDead) return; // its turn would never end, and the cover never lift
    const auto use = New<Msg_BattleSkill>();
    use->Character = _character;
    use->Target = _targetCharacter;
    use->CardRank = NumberIn(_skillTest_Window->CardRank);
    // `index` counts from 1 and the list from 0, so button 1 takes element 0.
    use->SkillData = _character->Data->GetSkillDataByType(type)[index - 1];
    use->SkillData->SetLevel(NumberIn(_skillTest_Window->SkillLevel));
    // The turn has to begin before its skill: this message raises the window's cover, and the
    // turn's end message lifts it again.
    SendMessage(Event_Battle_BeginTurn, _character);
    SendMessage(Event_Battle_ActionSkill, use);
}

void Test_UI_Test_Window::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Besides locking or freeing the buttons, this passes the initial `_autoPlay`, false, to the
    // option and the card AI, so that the three agree from the start.
    UpdateButtons();
    ButtonTexts[0]->SetText(ToolText(Key::GameOptionAutoPlay) + " On");
    ButtonTexts[1]->SetText(ToolText(Key::IngameGetCard));
    ButtonTexts[2]->SetText(ToolText(Key::IngameUseCard));
    ButtonTexts[3]->SetText(ToolText(Key::IngameTurnOver));
}

void Test_UI_Test_Window::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_EndedCardIssue, Event_Battle_BeginTeamTurn});
}

void Test_UI_Test_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // While hidden, the window follows no turns and does not use up `_first`.
    if (!GetGameObject()->IsActiveInTree()) return;
    if (msgID == Event_Battle_BeginTeamTurn) _currentTurnGroupID = data.As<int>().value_or(0);
    // std::exchange gives the old value and sets `_first`, so only the first deal asks for the
    // check. The message is compared first; otherwise a BeginTeamTurn would use up the flag.
    if (msgID == Event_Battle_EndedCardIssue && !std::exchange(_first, true))
        SendMessage(Call_Battle_NextTurnCheck, CharacterGroupID::Ally);
}

void Test_UI_Test_Window::UpdateButtons() {
    for (const Ref<Button>& button : Buttons) button->Interactable = !_autoPlay;
    AutoPlayText->SetText(ToolText(Key::GameOptionAutoPlay) + (_autoPlay ? " Off" : " On")); // what a click will do
    Test_Manager::Instance()->Option()->AIPvPAutoPlay = _autoPlay;
    MessageManager::SendMessage(Editor_AI_Battle_AutoPlay, _autoPlay);
}

void Test_UI_Test_Window::OnClickOne() {
    MessageManager::SendMessage(Editor_AI_Battle_FillSlot);
}

void Test_UI_Test_Window::OnClickUse() {
    MessageManager::SendMessage(Editor_AI_Battle_Go);
}

void Test_UI_Test_Window::OnClickNextTurn() {
    MessageManager::SendMessage(Event_Battle_EndTeamTurn, _currentTurnGroupID);
}

void Test_UI_Test_Window::OnClickAutoPlay() {
    _autoPlay = !_autoPlay;
    UpdateButtons();
}

void Test_UI_Test_Window::OnClickShowEnemyCards() {
    MessageManager::SendMessage(Editor_AI_Battle_ShowCards);
}
