/*
 * Runs the hands of the two hero sides and of the monsters as variations on the shared hand in
 * UIBattleCardController. The shared handler runs before a hand's own cases, so turn flags and
 * card counts are up to date when these read them. Hero hands copy their cards as a turn begins
 * and can be rebuilt from that copy, while the monsters' hand deals without animation and starts
 * choosing once a deal is over. The _awaited flag marks a deal that the battle is waiting for, and
 * the end of that deal takes it down again.
 */
#include "game/battle/cards/SideHands.h"

#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/SlotRows.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

namespace {

// Place 0 lies here and the later places follow to its left, because LayOutPlaces subtracts the
// spacing for each.
constexpr float FirstFaceUpX = 315;
/// For monsters that belong to no stage.
constexpr char TestAIMacro[] = "ai_pve_enemy_base";

/// A card of a tutorial: a hero's id, and which of its two ordinary skills.
struct ScriptedCard {
    int hero;
    int skill;
};

// An entry whose hero is not in the team is skipped when the list is queued, so fewer cards than
// the table names may be dealt.
constexpr ScriptedCard DreamCards[] = {{13, 0}, {27, 1}, {30, 0}, {30, 0}, {34, 1}, {13, 1}, {27, 0}, {30, 0}, {30, 1}};
constexpr ScriptedCard LessonCards[] = {{2, 1}, {2, 1}, {3, 0}, {1, 0}, {3, 0}, {3, 0}, {2, 1}, {2, 0}};

Ref<BattleCharacter> FindHero(const List<Ref<BattleCharacter>>& fighters, int id) {
    return fighters.Find([=](const Ref<BattleCharacter>& fighter) { return fighter->Data->ID() == id; });
}

// Stored numbers other than those of Defense and Balance end in the attack macro.
String ChosenAutoPlayMacro() {
    switch (Type_AI(SaveManager::GetInt(SaveManager::Key::InGame_AI))) {
    case Type_AI::Defense: return GameDefine::InGame_AutoPlay_MacroFileName_Defense;
    case Type_AI::Balance: return GameDefine::InGame_AutoPlay_MacroFileName_Balance;
    default: return GameDefine::InGame_AutoPlay_MacroFileName_Attack;
    }
}

bool IsOrdinary(const Ref<UISkillCard>& card) {
    return card->SkillType() != Type_Skill::Awaken;
}

bool IsBoss(const Ref<BattleCharacterMonster>& monster) {
    return monster && monster->BossType != Type_Boss::None;
}

} // namespace

void UIBattleCardController_FaceUp::AwakeImpl() {
    UIBattleCardController::AwakeImpl();
    LayOutPlaces(FirstFaceUpX, GameDefine::InGame_Card_ZovurariCardSpace);
}

void UIBattleCardController_FaceUp::AddMessageListener() {
    UIBattleCardController::AddMessageListener();
    AddListener({Event_Battle_AutoPlay, Call_Battle_SelectionCardReset});
}

void UIBattleCardController_FaceUp::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardController::OnMessage(msgID, sender, data);
    switch (msgID) {
    // The copy is taken at the start of either side's turn, but the cards can be used only in the
    // side's own.
    case Event_Battle_BeginTeamTurn:
        SaveCards();
        SetEnableCardList(IsOwnGroup(data));
        break;
    case Event_Battle_EndTeamTurn:
        if (_aiMacro) _aiMacro->GetGameObject()->SetActive(false);
        break;
    case Event_Battle_EndedCardIssue:
        if (IsOwnGroup(data)) OnEndedCardIssue();
        break;
    case Call_Battle_SelectionCardReset: RestoreCards(); break;
    default: break;
    }
}

// _awaited is tested last, so it is taken down only when the message really goes out. A deal that
// ends during a turn, or after a side has died out, leaves the flag standing.
void UIBattleCardController_FaceUp::OnEndedCardIssue() {
    // The deal after a death can last into the side's own turn.
    if (!_turnAction) SetEnableCardList(true);
    if (!_turnPlay && !_allDead && std::exchange(_awaited, false)) SendMessage(Call_Battle_NextTurnCheck, _groupID);
}

// Copies are stored, not the cards' own data, so what happens to a card during the turn does not
// replace the entry in the list.
void UIBattleCardController_FaceUp::SaveCards() {
    _saveCardList.Clear();
    for (const Ref<UISkillCard>& card : GetCards()) _saveCardList.Add(New<Data_Card>(card->CardData));
}

// Deals the saved hand again, one card after the other. New copies are made once more, so the
// saved list can serve for several resets within a turn.
void UIBattleCardController_FaceUp::RestoreCards() {
    constexpr float interval = GameDefine::InGame_Card_IssueDelay;
    SetEnableInputBlock(true, false);
    RemoveAllCards();
    for (int place = 0; place < _saveCardList.Count(); ++place)
        CreateCard(place, New<Data_Card>(_saveCardList[place]), interval * float(place), _onlyCardBack, true, true);
    // With four cards the flights begin after 0, 1, 2 and 3 intervals and this runs after 5, when
    // the last card has been sent off. The slots wait for the message to end their own reset.
    After(this, interval * float(_saveCardList.Count() + 1), Clock::Game, [this] {
        SendMessage(Event_Battle_EndedCardReset);
        SetEnableInputBlock(false, false);
    });
}

void UIBattleCardController_Ally::AddMessageListener() {
    UIBattleCardController_FaceUp::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_ResetCardList, Call_Battle_ReceiveCardAgain,
                 Call_Tutorial_CardIssue, Call_Tutorial_ReadyAwakeCard});
}

// A refused card has to be stopped before the shared handler, which would take it out of the hand
// although no slot received it.
void UIBattleCardController_Ally::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // The player and the automatic play may both have chosen for the last slot.
    if (msgID == Event_Battle_SelectionCard && !Slots->HasPlaceFor(data.As<Data_Card>())) return;
    UIBattleCardController_FaceUp::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedAlly:
        // AddCharacter comes first because SetAIMacro passes on the group that it stores. Later
        // allies find the macro in place and keep it.
        AddCharacter(data.As<BattleCharacter>());
        if (!_aiMacro) SetAIMacro(ChosenAutoPlayMacro());
        break;
    case Event_Battle_AutoPlay: SetEnableAutoPlay(data.As<bool>().value_or(false)); break;
    case Event_Battle_BeginTeamTurn:
        EnemyTurnNotice->SetActive(!IsOwnGroup(data));
        if (IsOwnGroup(data)) BeginOwnTurn();
        break;
    case Event_Battle_ResetCardList: // these cards are about to go
        for (const Ref<UISkillCard>& card : GetCards()) card->SetButtonEnable(false);
        break;
    case Call_Battle_ReceiveCardAgain: ReceiveCardAgain(); break;
    case Call_Tutorial_CardIssue:
        _awaited = true;
        // The number of places has to be known before the deal, which fills the hand no further
        // than that.
        UpdateCardCount();
        for (const auto [hero, skill] : DreamCards) QueueTutorialCard(FindHero(_characterList, hero), skill);
        DealTutorialCards();
        break;
    case Call_Tutorial_ReadyAwakeCard: DealTutorialAwakenCard(); break;
    default: break;
    }
}

// An empty hand counts as locked too, since all_of holds for an empty list.
void UIBattleCardController_Ally::BeginOwnTurn() {
    const List<Ref<UISkillCard>> cards = GetCards();
    if (std::ranges::all_of(cards, [](const Ref<UISkillCard>& card) { return card->IsLock(); }))
        SendMessageImmediate(Event_Battle_AllyAllCardsLock);
    if (_autoPlayEnable) StartAutoSelect();
    // Counted on the list taken above, so cards that the automatic play picks in the meantime
    // still count. Of five cards with one awaken card among them, four are noted for a new deal.
    _beginCardCount = cards.FindAll(IsOrdinary).Count();
}

// Once a side has begun to act it is too late to choose. The next own turn then starts the
// selection by itself.
void UIBattleCardController_Ally::SetEnableAutoPlayImpl(bool enable) {
    if (enable && !_turnAction) StartAutoSelect();
}

// At this tutorial step the scripted list takes the place of the random first hand.
void UIBattleCardController_Ally::CreateFristCardImpl() {
    if (!TutorialDataManager::IsAtStep(TutorialKeys::event_stage2_loading))
        return UIBattleCardController::CreateFristCardImpl();
    for (const auto [hero, skill] : LessonCards) QueueTutorialCard(FindHero(_characterList, hero), skill);
    DealTutorialCards();
}

// Swaps the ordinary cards for new ones and keeps the awaken cards. The gaps are closed before new
// cards are drawn, and the new hand is saved at the end, so a later reset returns to it and not to
// the one given up.
void UIBattleCardController_Ally::ReceiveCardAgain() {
    SetEnableInputBlock(true, false);
    for (const Ref<UISkillCard>& card : GetCards().FindAll(IsOrdinary)) RemoveCard(card);
    UpdateCardCount();
    const Callback<void()> end(this, [this] {
        SaveCards();
        SendMessage(Event_Battle_ReceiveCardAgainEnd);
        SetEnableCardList(true);
    });
    UpdateCardList({this, [=, this] { IssueAddCards(_beginCardCount, end); }});
}

// Puts the awaken card at the second place, removing the card that lies there. The deal is ended
// by hand because no round of dealing runs that would do it.
void UIBattleCardController_Ally::DealTutorialAwakenCard() {
    constexpr int place = 1;
    _awaited = true;
    if (const Ref<Data_Card> card = GetReadyAwakenSkill()) {
        if (_activeCardList[place]) RemoveCard(_activeCardList[place]);
        CreateCard(place, card, 0, _onlyCardBack, true, false);
    }
    EndDeal();
}

void UIBattleCardController_Enemy::AddMessageListener() {
    UIBattleCardController_FaceUp::AddMessageListener();
    AddListener(Event_Battle_CreatedEnemy);
}

// The arena's message has to come before the first opponent is created, as the macro is loaded
// with the name known at that moment.
void UIBattleCardController_Enemy::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardController_FaceUp::OnMessage(msgID, sender, data);
    if (msgID == Call_PvPBattle_Ready) _aiFileName = GameDefine::InGame_AutoPlay_MacroFileName_Attack;
    if (msgID == Event_Battle_CreatedEnemy) {
        AddCharacter(data.As<BattleCharacter>());
        if (!_aiMacro) SetAIMacro(_aiFileName);
    }
    if (msgID == Event_Battle_BeginTeamTurn && IsOwnGroup(data)) {
        // From the first own turn on, switching the automatic play on starts no second selection;
        // the turns do that.
        _autoPlaying = true;
        StartAutoSelect();
    }
}

void UIBattleCardController_Enemy::OnFirstFrame() {
    SetEnableAutoPlay(true);
}

void UIBattleCardController_Enemy::SetEnableAutoPlayImpl(bool enable) {
    if (enable && !_autoPlaying && !_turnAction) StartAutoSelect();
}

void UIBattleCardController_Monster::AwakeImpl() {
    UIBattleCardController::AwakeImpl();
    LayOutPlaces(0, GameDefine::InGame_Card_MonsterCardSpace);
    // Without animation the waits between dealing, merging and moving are skipped, so a whole deal
    // runs within one call.
    _onlyCardBack = _nonAnimation = true;
    _autoSelectionInterval = 0;
}

void UIBattleCardController_Monster::AddMessageListener() {
    UIBattleCardController::AddMessageListener();
    AddListener({Event_Battle_CreatedMonster, Event_Battle_Encounter, Event_Battle_StagePhaseEnd});
}

void UIBattleCardController_Monster::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedMonster:
        AddCharacter(data.As<BattleCharacter>());
        if (IsBoss(data.As<BattleCharacterMonster>())) _bossEnable = true;
        break;
    case Event_Battle_DeadMonster:
        if (IsBoss(data.As<BattleCharacterMonster>())) _bossEnable = false;
        break;
    case Event_Battle_StagePhaseNumber: _currentPhaseNumber = data.As<int>().value_or(0); break;
    case Event_Battle_Encounter:
        // The phase number must have arrived before the encounter. Phase 1 asks the stage for
        // entry 0, phase 2 for entry 1.
        SetAIMacro(_stageData ? _stageData->GetPhaseMonsterAIMacroFileName(_currentPhaseNumber - 1) : TestAIMacro);
        break;
    case Call_Battle_FirstCardIssue: _checkfirstCardIssue = true; break;
    case Event_Battle_EndedCardIssue:
        // The monsters choose between turns, right after the deal. Clearing the flag keeps a
        // further deal, such as one after a death, from starting the choice again.
        if (IsOwnGroup(data) && !_turnPlay && std::exchange(_awaited, false)) StartAutoSelect();
        break;
    case Response_Battle_GetEmptyCardSlot:
        if (const auto slot = data.As<Msg_BattleEmptySlot>()) OnEmptySlot(slot->CheckGroupID, slot->EmptySlot);
        break;
    case Event_Battle_EndTeamTurn: SetEnableCardList(true); break;
    case Event_Battle_StagePhaseEnd:
        _bossEnable = false;
        // The next phase begins with a first hand again instead of topping up the old one.
        _firstCardIssue = true;
        RemoveAllCards();
        break;
    default: break;
    }
}

void UIBattleCardController_Monster::OnFirstFrame() {
    SetEnableAutoPlay(true);
}

// A negative slot means that none is free, so the monsters are done and the next turn may be
// checked. The first answer after Call_Battle_FirstCardIssue uses up the flag, whatever its group
// or slot, and sends nothing.
void UIBattleCardController_Monster::OnEmptySlot(int groupID, int emptySlot) {
    const bool first = std::exchange(_checkfirstCardIssue, false);
    if (groupID == _groupID && emptySlot < 0 && !first) SendMessage(Call_Battle_NextTurnCheck, _groupID);
}

// Unlike the heroes' first hand, this one may hold awaken cards, as it draws with DrawCard.
void UIBattleCardController_Monster::CreateFristCardImpl() {
    const auto monster = [this](int index) { return _characterList.HasIndex(index) ? _characterList[index] : nullptr; };
    constexpr int cardCount = GameDefine::InGame_Card_MaxCardCount;
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage2_phaseready)) {
        // The first three monsters take turns: cards 0, 1 and 2 are theirs, and card 3 belongs to
        // the first again. A monster that is absent adds no card.
        for (int card = 0; card < cardCount; ++card) QueueTutorialCard(monster(card % 3), 0);
        return DealTutorialCards();
    }
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage3_phase2)) {
        // Skills 0 and 1 alternate, so neighbouring cards differ. The first card starts at rank 2.
        for (int card = 0; card < cardCount; ++card) QueueTutorialCard(monster(0), card % 2, card == 0 ? 2 : 1);
        return DealTutorialCards();
    }
    if (!DealRound({this, [this] { return DrawCard(); }}, {this, [this] { CreateFristCard(); }})) EndDeal();
}

// The count is a member and goes down as cards are drawn, so the rounds that follow a merge share
// what is left of it. UpdateCardCount fills it up again.
bool UIBattleCardController_Monster::IssueCards(bool force, const Callback<void()>& endCallBack) {
    if (!force && _issueAddCards) return false;
    return DealUntilFull({this, [this] { return DrawCountedCard(_maxSkillIssueCardCount); }}, endCallBack);
}

// A lone boss without conditions would have two places, twice the number of fighters; this raises
// them to three.
void UIBattleCardController_Monster::UpdateCardCountImpl() {
    if (!_bossEnable) return;
    _maxSkillCardCount = std::max(_maxSkillCardCount, BossMinCardCount);
    _maxSkillIssueCardCount = std::max(_maxSkillIssueCardCount, BossMinCardCount);
}

// Places refer to the hand as it is when the slot is filled, with the gaps of earlier choices
// closed. In the first script slot 0 takes the card at place 2 and slot 1 the one at place 1. A
// result of -1 leaves the choice to the macro.
int UIBattleCardController_Monster::GetScriptedPlace(int slot) const {
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage2_phaseready)) return slot == 1 ? 1 : 2;
    return TutorialDataManager::IsAtStep(TutorialKeys::event_stage3_phase2) ? slot : -1;
}
