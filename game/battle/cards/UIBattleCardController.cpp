/*
 * Keeps a side's hand of cards: deals it, merges equal neighbours, lets a card be dragged and
 * gives cards up to the slots. Battle messages drive it, and the subclasses fill in what differs
 * between heroes and monsters. A deal runs in rounds: DealRound fills the free places, CheckLink
 * merges, and since merging frees places the next round follows, until one places no card and
 * EndDeal reports the end. Places are indexes into _activeCardList, whose length stays fixed, with
 * null for a gap. Gaps left by RemoveCard are closed by UpdateCardList, which merges in turn.
 */
#include "game/battle/cards/UIBattleCardController.h"

#include "engine/device/Input.h"
#include "engine/math/Numbers.h"
#include "engine/math/Random.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/skills/BoltMacro_Data.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

namespace {

constexpr int MaxRank = GameDefine::InGame_Card_MaxCardRank;
// Bounds the redrawing. With a single skill to draw from, no other card could ever come up.
constexpr int MaxDraws = 100;
constexpr float MergeSettleSeconds = 0.15f;

// A card that is about to be destroyed may still be on screen and must not take part. At the
// highest rank a card merges no further.
bool CanMerge(const Ref<UISkillCard>& card, const Ref<UISkillCard>& before) {
    const auto isOpen = [](const Ref<UISkillCard>& one) { return one->CardLevel() < MaxRank && !one->ReadyDestroy(); };
    return isOpen(card) && isOpen(before) && card->IsEquals(before);
}

} // namespace

// Subclasses handle some of these messages without registering them, such as Call_PvPBattle_Ready
// and Event_Battle_StagePhaseNumber, so removing one here can silence them too.
void UIBattleCardController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Battle_Stage_Ready, Call_Battle_Tutorial_Ready, Call_PvPBattle_Ready,
                 Call_Test_Battle_AITestReady, Event_Battle_GameResult_Success, Event_Battle_GameResult_Failure});
    AddListener({Call_Battle_FirstCardIssue, Event_Battle_BeginCardIssue, Event_Battle_EndedCardIssue,
                 Event_Battle_BeginTeamTurn, Event_Battle_SeletAllSkillCards_Ready, Event_Battle_SelectAllSkillCards,
                 Event_Battle_BeginTeamAction, Event_Battle_EndTeamTurn, Event_Battle_StagePhaseNumber});
    AddListener({Event_Battle_AllZovurariDead, Event_Battle_AllMonsterDead, Event_Battle_AllEnemyDead,
                 Event_Battle_DeadAlly, Event_Battle_DeadMonster, Event_Battle_DeadEnemy, Event_Battle_FullAwakenPoint,
                 Event_Battle_FullCancelAwakenPoint, Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied});
    AddListener({Event_Battle_BeginCardMove, Event_Battle_SelectionCard, Call_Battle_SkillCardLevelUpDown,
                 Response_Battle_GetEmptyCardSlot, Editor_AI_Battle_SetAIMacro, Call_Test_Battle_SkillTestReady});
}

void UIBattleCardController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Stage_Ready:
    case Call_Battle_Tutorial_Ready:
    case Call_PvPBattle_Ready:
    case Call_Test_Battle_AITestReady: return TakeTeams(data);
    case Call_Test_Battle_SkillTestReady: // which is played without cards
    case Event_Battle_GameResult_Success:
    case Event_Battle_GameResult_Failure: return EndBattle();

    case Call_Battle_FirstCardIssue: return OnFirstCardIssue();
    case Event_Battle_BeginCardIssue: return OnBeginCardIssue(IsOwnGroup(data));
    case Event_Battle_EndedCardIssue:
        if (IsOwnGroup(data)) AdaptRates();
        return;
    case Event_Battle_BeginTeamTurn: return OnBeginTeamTurn(IsOwnGroup(data));
    // Comes before the cards are handed over, so the hand cannot be changed during the delay in
    // between.
    case Event_Battle_SeletAllSkillCards_Ready: return SetEnableInputBlock(true, false);
    case Event_Battle_BeginTeamAction: return OnBeginTeamAction(IsOwnGroup(data));
    case Event_Battle_StagePhaseNumber: _allDead = _turnPlay = false; return;
    case Event_Battle_AllZovurariDead:
    case Event_Battle_AllMonsterDead:
    case Event_Battle_AllEnemyDead:
        _allDead = true;
        _turnPlay = false;
        return;

    case Event_Battle_DeadAlly:
    case Event_Battle_DeadMonster:
    case Event_Battle_DeadEnemy: return OnDead(data.As<BattleCharacter>());
    case Event_Battle_FullAwakenPoint:
        // The message reaches the hands of both sides, so the owner has to be checked.
        if (const auto character = data.As<BattleCharacter>(); _characterList.Contains(character))
            ReadyAwakenSkill(character);
        return;
    case Event_Battle_FullCancelAwakenPoint: return CancelAwakenCard(data.As<BattleCharacter>());
    case Event_Battle_ConditionAppy:
    case Event_Battle_ConditionUnapplied:
        return ApplyLock(data.As<CharacterCondition_Base>(), msgID == Event_Battle_ConditionAppy);
    case Call_Battle_SkillCardLevelUpDown:
        if (const auto change = data.As<Msg_BattleSkillCardLevelUpDown>())
            ChangeLevels(change->Character, change->AddLevel);
        return;

    case Event_Battle_BeginCardMove: return BeginDrag(data.As<UISkillCard>());
    case Event_Battle_SelectionCard: return SelectionCard(data.As<Data_Card>(), nullptr);
    case Response_Battle_GetEmptyCardSlot:
        // With automatic play off, -1 is passed on, as if no slot were free.
        if (const auto slot = data.As<Msg_BattleEmptySlot>(); slot && slot->CheckGroupID == _groupID)
            AutoSelect(_autoPlayEnable ? slot->EmptySlot : -1);
        return;
    default: return;
    }
}

// Letting go of the pointer is noticed here, frame by frame, as no message tells of it.
void UIBattleCardController::OnFrame() {
    UpdateImpl();
    if (!_moveSelectionCard) return;
    if (Input::IsPointerHeld()) FollowDrag();
    else if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage2_dragcard)) EndDrag_Tutorial();
    else EndDrag_Normal();
}

void UIBattleCardController::UpdateImpl() {}

void UIBattleCardController::SetEnableAutoPlayImpl(bool) {}

void UIBattleCardController::UpdateCardCountImpl() {}

// The course of the battle

void UIBattleCardController::TakeTeams(const Any& ready) {
    // The payload's type decides what is taken. An arena brings an opposing team but no stage.
    if (const auto stage = ready.As<Msg_BattleStageReady>()) {
        _stageData = stage->StageData;
        _allyTeam = stage->AllyTeamData;
    } else if (const auto tutorial = ready.As<Msg_BattleTutorialReady>()) {
        _stageData = tutorial->StageData;
        _allyTeam = tutorial->AllyTeamData;
    } else if (const auto arena = ready.As<Msg_BattlePvPReady>()) {
        _allyTeam = arena->GetAllyTeam();
        _enemyTeam = arena->GetEnemyTeam();
    } else if (const auto test = ready.As<Msg_Test_SkillTestReady>()) {
        _allyTeam = test->AllyTeamData;
    }
}

// The first deal of a battle or phase goes through CreateFristCard, which tutorials replace with
// scripts; later calls top the hand up. The flag is lowered before dealing, because a hand without
// animation finishes its deal within the call.
void UIBattleCardController::OnFirstCardIssue() {
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage1_boss)) return;
    _awaited = true;
    UpdateCardCount();
    SetEnableInputBlock(true, false);
    if (std::exchange(_firstCardIssue, false)) CreateFristCard();
    else IssueCards(false, nullptr);
}

void UIBattleCardController::OnBeginCardIssue(bool own) {
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage1_boss) ||
        TutorialDataManager::IsAtStep(TutorialKeys::event_show_awakecard))
        return;
    LogManager::Instance()->GameLog(LogManager::Tag::TURN,
                                    CardAutoPlay::GetSideName(_groupID) + " 카드 발급 " + std::string(50, '-'));
    // Reset for the other side's deal as well, so it stands before the test for the own group.
    _turnPlay = false;
    if (_allDead || !own) return;
    _awaited = true;
    // Draws from before this deal must not count in AdaptRates or in the check for repeated
    // skills.
    _cardRateCheckInfo.Clear();
    UpdateCardCount();
    IssueCards(false, nullptr);
}

void UIBattleCardController::OnBeginTeamTurn(bool own) {
    _turnPlay = true;
    if (own) {
        // Has to be cleared before the block is set below, since SetEnableInputBlock ignores
        // unforced calls during an action.
        _turnAction = false;
        UpdateCardCount();
    }
    SetEnableInputBlock(!own, false);
}

void UIBattleCardController::OnBeginTeamAction(bool own) {
    if (own) {
        // The block comes before _turnAction, which would make the call do nothing. From then on,
        // deals and merges cannot lift it until the side's next turn.
        SetEnableInputBlock(true, false);
        SetEnableCardList(false);
    }
    _turnAction = true;
}

void UIBattleCardController::EndBattle() {
    for (const Ref<UISkillCard>& card : GetCards()) card->Stop();
    GetGameObject()->Destroy();
}

// The fighters

void UIBattleCardController::AddCharacter(const Ref<BattleCharacter>& character) {
    // The hand learns its side from its fighters, so SetAIMacro, which passes the group on, has to
    // come after the first of them.
    _groupID = character->GroupID;
    _enemyGroupIDFlag = character->EnemyGroupIDFlag;
    _characterList.Add(character);
    // Each active skill gets its own entry with a starting weight. Awaken skills are not among
    // them; they wait in _readyAwakenCharacterList.
    for (const Ref<Data_Skill>& skill : character->Data->GetSkillDataByType(Type_Skill::Active)) {
        const auto entry = New<CardRateInfo>();
        entry->Character = character;
        entry->SkillData = skill;
        entry->Rate = skill->GenerateValue();
        _cardRateInfo.Add(entry);
    }
}

// The fighter's rates and waiting awaken skill go before new cards are drawn, so none of them can
// be the dead one's. Cards are added once the gaps are closed and merges are done. _awaited is
// left alone, so this deal alone does not move the battle on.
void UIBattleCardController::OnDead(const Ref<BattleCharacter>& character) {
    if (!_characterList.Remove(character)) return;
    RemoveReadyAwakenSkill(character);
    _cardRateInfo.RemoveAll([&](const Ref<CardRateInfo>& entry) { return entry->Character == character; });
    for (const Ref<UISkillCard>& card : GetCardsOf(character)) RemoveCard(card);
    UpdateCardCount();
    UpdateCardList({this, [this] {
                        // Asked again here because the animation takes time, in which the last
                        // fighter may have died too.
                        if (_characterList.IsEmpty() || TutorialDataManager::IsAtStep(TutorialKeys::event_stage1_boss))
                            return;
                        IssueAddCards(_characterList.Count() + GameDefine::InGame_Card_DeadAfterAddIssueCount, nullptr);
                    }});
}

void UIBattleCardController::ReadyAwakenSkill(const Ref<BattleCharacter>& character) {
    _readyAwakenCharacterList.Add(character);
}

void UIBattleCardController::RemoveReadyAwakenSkill(const Ref<BattleCharacter>& character) {
    _readyAwakenCharacterList.Remove(character);
}

// Takes fighters in the order in which they became ready and removes them, so a charge gives one
// card. One without an awaken skill is dropped and the next is tried: if the first has none and
// the second has one, the second's card is returned and both have left the list.
Ref<Data_Card> UIBattleCardController::GetReadyAwakenSkill() {
    if (_readyAwakenCharacterList.IsEmpty()) return nullptr;
    const Ref<BattleCharacter> character = _readyAwakenCharacterList.First();
    _readyAwakenCharacterList.RemoveAt(0);
    const List<Ref<Data_Skill>> skills = character->Data->GetSkillDataByType(Type_Skill::Awaken);
    return skills.IsEmpty() ? GetReadyAwakenSkill() : New<Data_Card>(character, skills.First());
}

// The charge may still be waiting or may already have become a card, so both are cleared.
void UIBattleCardController::CancelAwakenCard(const Ref<BattleCharacter>& character) {
    if (!_characterList.Contains(character)) return;
    RemoveReadyAwakenSkill(character);
    const Ref<UISkillCard> card =
        GetCardsOf(character).Find([](const Ref<UISkillCard>& one) { return one->SkillType() == Type_Skill::Awaken; });
    if (!card) return;
    RemoveCard(card);
    UpdateCardList();
}

void UIBattleCardController::ApplyLock(const Ref<CharacterCondition_Base>& condition, bool applied) {
    if (!condition || condition->IsSubCondition || condition->IsSwitchType()) return;
    const List<int> blocked = condition->BlockSkillTypeList();
    if (blocked.IsEmpty()) return;
    for (const Ref<UISkillCard>& card : GetCardsOf(condition->Target))
        applied ? card->SetLockSkillAttribution(blocked) : card->RemoveLockSkillAttribution(blocked);
    // Kept so that CreateCard can lock cards dealt while the condition lasts; the loop above
    // reaches only those in the hand now.
    if (applied) _cardLockConditions.Add(condition);
    else _cardLockConditions.Remove(condition);
}

void UIBattleCardController::ChangeLevels(const Ref<BattleCharacter>& character, int addLevel) {
    if (!_characterList.Contains(character)) return;
    for (const Ref<UISkillCard>& card : GetCardsOf(character)) card->SetLevelUpDown(addLevel);
    // Changed ranks can make two neighbours equal, which calls for a merge.
    CheckLink(nullptr, false);
}

// The places

void UIBattleCardController::LayOutPlaces(float firstX, float space) {
    // Fills the two lists side by side, so a place has the same index in both. With a first x of
    // 315 and a spacing of 100, place 2 would lie at 115. Meant to run once, as it appends.
    _currentCardSpace = space;
    for (int place = 0; place < GameDefine::InGame_Card_MaxCardCount; ++place) {
        _activePosList.Add({firstX - space * float(place), ReadyBeginPos->GetLocalPosition().y, 0});
        _activeCardList.Add(nullptr);
    }
}

List<Ref<UISkillCard>> UIBattleCardController::ActiveCardList() const {
    return _activeCardList;
}

// The result is a list of its own without gaps, so callers can remove cards from the hand while
// they go through it.
List<Ref<UISkillCard>> UIBattleCardController::GetCards() const {
    return _activeCardList.FindAll([](const Ref<UISkillCard>& card) { return bool(card); });
}

List<Ref<UISkillCard>> UIBattleCardController::GetCardsOf(const Ref<BattleCharacter>& character) const {
    return GetCards().FindAll([&](const Ref<UISkillCard>& card) { return card->Character() == character; });
}

// Gives the first gap if it lies within the current limit. With a limit of six, a first gap at
// index 6 counts as full. The -1 of a list without gaps passes through the comparison unchanged.
int UIBattleCardController::GetCardBarEmptyIndex() const {
    const int place = _activeCardList.FindIndex([](const Ref<UISkillCard>& card) { return !card; });
    return place < _maxSkillCardCount ? place : -1;
}

// Leaves a gap, so the others keep their places until UpdateCardList runs. The card must be in the
// hand. If it is being dragged, the drag ends first, or OnFrame would go on moving a card that is
// gone.
void UIBattleCardController::RemoveCard(const Ref<UISkillCard>& card) {
    if (card == _moveSelectionCard) SendMessage(Event_Battle_EndCardMove, std::exchange(_moveSelectionCard, nullptr));
    // The caller's reference may be the very entry.
    std::exchange(_activeCardList[_activeCardList.IndexOf(card)], nullptr)->SetDestroy(0);
}

void UIBattleCardController::RemoveAllCards() {
    for (const Ref<UISkillCard>& card : GetCards()) RemoveCard(card);
}

// Three fighters without conditions get five cards in a deal and room for six, as far as the
// overall maximum allows. The hook comes last, so a subclass can correct the finished numbers.
// Dealing relies on them, so this must run whenever fighters come or go.
void UIBattleCardController::UpdateCardCount() {
    const int fighters = std::min(_characterList.Count(), GameDefine::InGame_Card_MaxCardCount);
    _maxSkillIssueCardCount = fighters + 2 + SumConditionValues(Type_Condition::card_get_add, "카드 받는 개수 증가");
    _maxSkillCardCount =
        std::min(2 * fighters + SumConditionValues(Type_Condition::card_carry_add, "카드 소지 개수 증가"),
                 GameDefine::InGame_Card_MaxCardCount);
    UpdateCardCountImpl();
}

int UIBattleCardController::SumConditionValues(Type_Condition condition, const String& logText) const {
    int sum = 0;
    for (const Ref<BattleCharacter>& character : _characterList) {
        if (!character->HasCondition(condition)) continue;
        const int value = character->GetConditionValue(condition);
        sum += value;
        LogManager::Instance()->GameLog(LogManager::Tag::CONDITION,
                                        fmt::format("{} [{}]: {}", character->Data->Name(), logText, value));
    }
    return sum;
}

// A payload that is no number belongs to no group, so the comparison fails.
bool UIBattleCardController::IsOwnGroup(const Any& groupID) const {
    return groupID.As<int>() == _groupID;
}

// During automatic play or an action the block is held, and the many calls around deals and merges
// cannot lift it. Force gets past that.
void UIBattleCardController::SetEnableInputBlock(bool enable, bool force) {
    if (force || (!_autoPlayEnable && !_turnAction)) InputBlock->SetActive(enable);
}

void UIBattleCardController::SetEnableCardList(bool enable) {
    for (const Ref<UISkillCard>& card : GetCards()) card->SetEnable(enable);
}

// Drawing cards

Ref<Data_Card> UIBattleCardController::DrawCard() {
    // A waiting awaken skill goes ahead of the random cards.
    const Ref<Data_Card> awaken = GetReadyAwakenSkill();
    return awaken ? awaken : GetRandomCardData();
}

// Draws again while the skill would repeat too often, up to 100 picks in all, then accepts the
// last one. The pick is noted for AdaptRates. Null means that there is no skill to draw.
Ref<Data_Card> UIBattleCardController::GetRandomCardData() {
    if (_cardRateInfo.IsEmpty()) return nullptr;
    Ref<CardRateInfo> pick = PickRate();
    for (int draws = 1; draws < MaxDraws && WouldBeThirdInARow(pick->SkillData->ID()); ++draws) pick = PickRate();
    _cardRateCheckInfo.Add(pick);
    return New<Data_Card>(pick->Character, pick->SkillData);
}

// Picks by weight: the entry whose rate brings the rolled number down to zero or below is taken.
// With rates of 30, 50 and 20, a roll of 31 leaves 1 after the first entry, and the second takes
// it. The list must not be empty.
Ref<UIBattleCardController::CardRateInfo> UIBattleCardController::PickRate() const {
    int sum = 0;
    for (const Ref<CardRateInfo>& entry : _cardRateInfo) sum += entry->Rate;
    int rest = Random::Range(0, sum + 1);
    for (const Ref<CardRateInfo>& entry : _cardRateInfo)
        if ((rest -= entry->Rate) <= 0) return entry;
    return _cardRateInfo.Last();
}

bool UIBattleCardController::WouldBeThirdInARow(int skillID) const {
    const List<Ref<UISkillCard>> cards = GetCards();
    const int draws = _cardRateCheckInfo.Count();
    const auto drawn = [&](int back) { return _cardRateCheckInfo[draws - back]->SkillData->ID() == skillID; };
    // Counts back from the end of the hand and answers no when there are too few cards, so an
    // empty hand rules nothing out.
    const auto held = [&](int back) {
        return cards.Count() >= back && cards[cards.Count() - back]->SkillID() == skillID;
    };
    if (draws >= 2) return drawn(1) && drawn(2);
    return draws == 1 ? drawn(1) && held(1) : held(1) && held(2);
}

/// What has been drawn grows rarer, and everything else more likely.
void UIBattleCardController::AdaptRates() {
    // Scripted deals draw nothing at random and leave the rates as they were.
    if (_cardRateCheckInfo.IsEmpty()) return;
    for (const Ref<CardRateInfo>& entry : _cardRateInfo) {
        const float rate = float(entry->Rate);
        // Rounding up means that even a small rate moves by a whole step. With a factor of 0.1, a
        // rate of 25 would change by 3. A skill drawn twice is still lowered once.
        const int change = _cardRateCheckInfo.Contains(entry)
                               ? -CeilToInt(rate * GameDefine::InGame_Card_IncreasingReduction)
                               : CeilToInt(rate * GameDefine::InGame_Card_IncreasingFrequency);
        entry->Rate =
            std::clamp(entry->Rate + change, GameDefine::InGame_CardIssueMinRate, GameDefine::InGame_CardIssueMaxRate);
    }
    _cardRateCheckInfo.Clear();
}

// Dealing

void UIBattleCardController::CreateCard(int index, const Ref<Data_Card>& cardData, float delay, bool onlyCardBack,
                                        bool enable, bool resetIssue) {
    const auto card = Instantiate<UISkillCard>(SkillCardObject, BlockRoot, fmt::format("Card{}", _blockNumber++));
    card->Set(cardData, onlyCardBack);
    card->SetReady(ReadyBeginPos->GetLocalPosition());
    // The place is taken before the card has flown there, so the next search for a gap already
    // passes it by.
    _activeCardList[index] = card;
    card->Issue(_activePosList[index], GameDefine::InGame_Card_IssueDuration, delay, enable, _nonAnimation);
    if (resetIssue) return;
    // Conditions that began before this card was dealt still lock it.
    for (const Ref<CharacterCondition_Base>& condition : _cardLockConditions)
        if (condition->Target == cardData->Character) card->SetLockSkillAttribution(condition->BlockSkillTypeList());
}

// Fills the free places once and reports whether a card was placed. It ends when the hand is full
// or nextCard gives null. The caller goes on in dealAgain after merging, and has to end the deal
// itself when the result is false.
bool UIBattleCardController::DealRound(const CardSource& nextCard, const Callback<void()>& dealAgain, bool enable) {
    SetEnableInputBlock(true, false);
    float delay = 0;
    // Searched anew after each card, as CreateCard has just filled the last gap found.
    for (int place = GetCardBarEmptyIndex(); place >= 0; place = GetCardBarEmptyIndex()) {
        const Ref<Data_Card> card = nextCard();
        if (!card) break;
        CreateCard(place, card, delay, _onlyCardBack, enable, false);
        delay += GameDefine::InGame_Card_IssueDelay;
    }
    // The delay grows with each card, so zero means that none was dealt.
    if (delay == 0) return false;
    // Three cards set off after 0, 1 and 2 delays, and merging is checked after the third.
    WhenMoved(delay, {this, [=, this] { CheckLink(dealAgain, false); }});
    return true;
}

// The input block is lifted before the end is announced, so that listeners and the callback can
// set it again for what they begin.
void UIBattleCardController::EndDeal(const Callback<void()>& endCallBack) {
    _issueAddCards = false;
    SetEnableInputBlock(false, false);
    SendMessage(Event_Battle_EndedCardIssue, _groupID);
    endCallBack();
}

// Without animation the callback runs before this returns, so callers must have their state ready
// beforehand.
void UIBattleCardController::WhenMoved(float seconds, const Callback<void()>& callback) {
    if (_nonAnimation) callback();
    else After(this, seconds, Clock::Game, callback);
}

void UIBattleCardController::CreateFristCard() {
    CreateFristCardImpl();
}

// The first hand consists of active skills, as it goes past DrawCard and its awaken cards.
void UIBattleCardController::CreateFristCardImpl() {
    if (!DealRound({this, &UIBattleCardController::GetRandomCardData},
                   {this, &UIBattleCardController::CreateFristCard}))
        EndDeal();
}

// Refuses an ordinary deal while IssueAddCards is still at work, so that two deals do not overlap.
// The end of the running deal is then announced for both. The rounds of a deal pass force, since
// the flag is still up between them.
bool UIBattleCardController::IssueCards(bool force, const Callback<void()>& endCallBack) {
    return (force || !_issueAddCards) && DealUntilFull({this, &UIBattleCardController::DrawCard}, endCallBack);
}

// The count limits the first round, and the rounds after it go through IssueCards. Holding it by
// reference works because DealRound does its drawing before it returns.
bool UIBattleCardController::IssueAddCards(int issueCount, const Callback<void()>& endCallBack) {
    _issueAddCards = true;
    return DealUntilFull({this, [&] { return DrawCountedCard(issueCount); }}, endCallBack);
}

// Whether there was room is noted first, as the deal itself fills it. The result says nothing
// about cards having been drawn.
bool UIBattleCardController::DealUntilFull(const CardSource& nextCard, const Callback<void()>& endCallBack) {
    const bool hadRoom = GetCardBarEmptyIndex() >= 0;
    if (!DealRound(nextCard, {this, [=, this] { IssueCards(true, endCallBack); }})) EndDeal(endCallBack);
    return hadRoom;
}

// Awaken cards do not use up the count. With two left and one awaken skill waiting, three cards
// come before the null. At zero a waiting awaken skill stays where it is.
Ref<Data_Card> UIBattleCardController::DrawCountedCard(int& randomCardsLeft) {
    if (randomCardsLeft <= 0) return nullptr;
    const Ref<Data_Card> card = DrawCard();
    if (card && card->SkillData->Type != Type_Skill::Awaken) --randomCardsLeft;
    return card;
}

// Unknown fighters and missing skills are passed over, so a script can be used with a smaller
// team.
void UIBattleCardController::QueueTutorialCard(const Ref<BattleCharacter>& character, int activeSkillIndex, int rank) {
    if (!character) return;
    const List<Ref<Data_Skill>> skills = character->Data->GetSkillDataByType(Type_Skill::Active);
    if (!skills.HasIndex(activeSkillIndex)) return;
    _tutorialCards.Add(New<Data_Card>(character, skills[activeSkillIndex]));
    _tutorialCards.Last()->Rank = rank;
}

// Takes cards from the front of the queue, round by round, so places freed by merging are filled
// with the next scripted ones. What finds no room is thrown away, or it would turn up in a later
// scripted deal.
void UIBattleCardController::DealTutorialCards() {
    const CardSource nextCard(this, [this]() -> Ref<Data_Card> {
        if (_tutorialCards.IsEmpty()) return nullptr;
        const Ref<Data_Card> card = _tutorialCards.First();
        _tutorialCards.RemoveAt(0);
        return card;
    });
    if (DealRound(nextCard, {this, &UIBattleCardController::DealTutorialCards}, true)) return;
    _tutorialCards.Clear();
    EndDeal();
}

// Merging

void UIBattleCardController::CheckLink(const Callback<void()>& callBack, bool moveControl) {
    SetEnableInputBlock(true, false);
    bool merged = false;
    // Stops at the first gap, so the hand should be closed up before. An absorbed card leaves its
    // index to the next one, which is then tested against the same neighbour: ranks 1, 1, 1 become
    // 2, 1 and then 3, if the maximum allows it.
    for (int index = 1; index < _activeCardList.Count() && _activeCardList[index];) {
        const Ref<UISkillCard> card = _activeCardList[index];
        if (!_activeCardList[index - 1] || !CanMerge(card, _activeCardList[index - 1])) {
            ++index;
            continue;
        }
        merged = true;
        if (!Merge(index)) ++index;
        SendMessage(moveControl ? Event_Battle_MoveSkillCardSum : Event_Battle_IssueSkillCardSum, card->CardData);
    }

    // The block goes before the callback, which may begin a deal and need it again.
    WhenMoved(merged ? MergeSettleSeconds : 0, {this, [=, this] {
                                                    // Merging leaves cards at the meeting point and may
                                                    // shift those behind, so they are sent to their
                                                    // places.
                                                    if (merged || _nonAnimation) MoveCardsToPlaces();
                                                    SetEnableInputBlock(false, false);
                                                    callBack();
                                                }});
}

// Adds the rank of the card at index to its neighbour before it and reports whether it was used
// up. If the highest rank were 3, ranks 1 and 2 would give one card of 3, while 2 and 2 would
// leave a 3 and a 1, both staying in the hand.
bool UIBattleCardController::Merge(int index) {
    const Ref<UISkillCard> card = _activeCardList[index];
    const Ref<UISkillCard> before = _activeCardList[index - 1];
    // Half a spacing to the right is the middle between the two, since places run to the left.
    // Cards at 215 and 315 would meet at 265.
    const Vector3 meeting = card->GetTransform()->GetLocalPosition() + Vector3{_currentCardSpace * 0.5f, 0, 0};
    const int leftOver = card->CardLevel() + before->CardLevel() - MaxRank;
    const bool absorbed = leftOver <= 0;
    if (absorbed) {
        before->AddLink(card->CardLevel());
        _activeCardList.RemoveAt(index);
        // Keeps the list at its full length, on which the indexes of the places depend.
        _activeCardList.Add(nullptr);
    } else {
        card->SetLink(leftOver);
        before->SetLink(MaxRank);
    }

    constexpr float seconds = GameDefine::InGame_Card_SumMoveDuration;
    before->GetGameObject()->MoveToFirst();
    card->Move(meeting, seconds, 0, {card, [=] { absorbed ? card->SetDestroy(0) : card->UpdateFrameImage(); }},
               _nonAnimation);
    before->Move(meeting, seconds, 0, {this, [=, this] { ShowMerged(before); }}, _nonAnimation);
    return absorbed;
}

void UIBattleCardController::ShowMerged(const Ref<UISkillCard>& card) {
    card->UpdateFrameImage();
    if (_nonAnimation) return;
    const auto fx = New<Msg_BattleFX>();
    fx->FXName = GameDefine::InGame_Fx_CardFusion;
    fx->Parent = card->GetTransform();
    fx->LocalPosition = {0, 70, 0};
    fx->LocalScale = {100, 100, 100};
    SendMessage(Call_Battle_SpawnFx, fx);
    // Merges in the other hands make no sound.
    if (_groupID == CharacterGroupID::Ally) SendMessage(Call_Audio_PlayFX, Audio::ingame_card_union);
}

void UIBattleCardController::MoveCardsToPlaces() {
    for (int place = 0; place < _activeCardList.Count(); ++place) {
        const Ref<UISkillCard> card = _activeCardList[place];
        if (!card) continue;
        card->Move(_activePosList[place], GameDefine::InGame_Card_CardDragMoveDuration, 0, nullptr, _nonAnimation);
        card->GetGameObject()->MoveToFirst();
    }
}

// Closes the gaps without changing the order, so A, gap, B becomes A, B, gap. After the move
// neighbours may match, so merging is checked before the callback.
void UIBattleCardController::UpdateCardList(const Callback<void()>& callBack) {
    SetEnableInputBlock(true, false);
    const List<Ref<UISkillCard>> cards = GetCards();
    for (int place = 0; place < _activeCardList.Count(); ++place)
        _activeCardList[place] = cards.HasIndex(place) ? cards[place] : nullptr;
    for (const Ref<UISkillCard>& card : cards) {
        // A card that waits in the deck would fly to its old place. One that is merging still needs its new frame.
        card->Stop();
        card->UpdateFrameImage();
    }
    MoveCardsToPlaces();
    WhenMoved(GameDefine::InGame_Card_CardDragMoveDuration, {this, [=, this] { CheckLink(callBack, true); }});
}

// The card is found by its very data object, so an equal card elsewhere in the hand stays. For
// another side's card the callback is not called.
void UIBattleCardController::SelectionCard(const Ref<Data_Card>& cardData, const Callback<void()>& callback) {
    if (!cardData || cardData->Character->GroupID != _groupID) return;
    const Ref<UISkillCard> card =
        GetCards().Find([&](const Ref<UISkillCard>& one) { return one->CardData == cardData; });
    if (card) RemoveCard(card);
    UpdateCardList(callback);
}

// Dragging

void UIBattleCardController::BeginDrag(const Ref<UISkillCard>& card) {
    // Hands that show only card backs cannot be sorted by dragging.
    if (_onlyCardBack || !card || !_activeCardList.Contains(card)) return;
    HoldCard(card, _activeCardList);
}

void UIBattleCardController::FollowDrag() {
    const int under = FollowPointer(_activeCardList, BlockRoot);
    if (under < 0) return;
    SendMessage(Call_Audio_PlayFX, Audio::ingame_card_move);
    MoveCard(_activeCardList.IndexOf(_moveSelectionCard), under);
}

// Removing and inserting shifts the cards in between: moving A in A, B, C, D from 0 to 2 gives B,
// C, A, D. The others jump to their new places, while the moved card stays with the pointer.
void UIBattleCardController::MoveCard(int startIndex, int endIndex) {
    if (!_activeCardList.HasIndex(startIndex) || !_activeCardList.HasIndex(endIndex)) return;
    const Ref<UISkillCard> moved = _activeCardList[startIndex];
    _activeCardList.RemoveAt(startIndex);
    _activeCardList.Insert(endIndex, moved);
    for (int place = 0; place < _activeCardList.Count(); ++place)
        if (const Ref<UISkillCard> card = _activeCardList[place]; card && card != moved)
            card->GetTransform()->SetLocalPosition(_activePosList[place]);
}

void UIBattleCardController::EndDrag_Normal() {
    // Cleared first, so that OnFrame does not end the same drag again.
    const Ref<UISkillCard> card = std::exchange(_moveSelectionCard, nullptr);
    if (!card) return;
    UpdateCardList();
    // Compares the place with the one at the start of the drag, so a card put back where it was
    // costs no slot. With animation, merging starts later and has not yet changed the order here.
    if (_activeCardList.IndexOf(card) != _moveSelectionCardIndex) SendMessage(Event_Battle_MoveCard, _groupID);
    SendMessage(Event_Battle_EndCardMove, card);
}

// This step goes on only with a move that makes two cards merge. Otherwise the old order is
// restored before EndDrag_Normal compares the places.
void UIBattleCardController::EndDrag_Tutorial() {
    if (!_moveSelectionCard) return;
    const bool merges = CheckLink_Tutorial();
    if (!merges) RestoreOrder(_activeCardList);
    EndDrag_Normal();
    if (merges) SendMessage(Call_Tutorial_Next);
}

// Looks for a pair without merging it; that happens when EndDrag_Normal updates the list.
bool UIBattleCardController::CheckLink_Tutorial() {
    SetEnableInputBlock(true, false);
    const List<Ref<UISkillCard>> cards = GetCards();
    return std::ranges::adjacent_find(cards.View(), CanMerge) != cards.View().end();
}

// Automatic play

void UIBattleCardController::SetEnableAutoPlay(bool enable) {
    _autoPlayEnable = enable;
    // Switching on forces the block through. Switching off is not forced, so a block that belongs
    // to a running action stays.
    SetEnableInputBlock(enable, enable);
    SetEnableAutoPlayImpl(enable);
}

// A missing name is logged as an error, and only the monsters then get a standard macro.
void UIBattleCardController::SetAIMacro(const String& fileName) {
    if (fileName.IsEmpty()) {
        if (_groupID == CharacterGroupID::Monster) SetAIMacro(GameDefine::InGame_AutoPlay_MacroFileName_Monster);
        return Log::Error("AIMacro EMPTY!! : {}", _groupID);
    }
    if (_aiMacro) _aiMacro->GetGameObject()->Destroy();
    // Selection under way would go on with the macro just destroyed.
    _autoPlay->Stop();
    _aiMacro = BoltMacro_Func_AI::Create(fileName, GetGameObject());
    _aiMacro->Set(_groupID, _enemyGroupIDFlag, CharacterController, this, _allyTeam, _enemyTeam);
    // The macro sleeps until StartAutoSelect wakes it.
    _aiMacro->GetGameObject()->SetActive(false);
}

void UIBattleCardController::StartAutoSelect() {
    if (_aiMacro) _aiMacro->GetGameObject()->SetActive(true);
    else Log::Error("AI ERROR!!");
    _autoPlay->Start(_groupID, _autoSelectionInterval);
}

// A card named by a tutorial's script goes to the selection beside the macro. Outside such steps
// the place is -1, which is no index, and null is passed.
void UIBattleCardController::AutoSelect(int emptySlot) {
    const int place = GetScriptedPlace(emptySlot);
    const Ref<UISkillCard> scripted = _activeCardList.HasIndex(place) ? _activeCardList[place] : nullptr;
    _autoPlay->Fill(emptySlot, scripted ? scripted->CardData : nullptr, _aiMacro);
}

int UIBattleCardController::GetScriptedPlace(int) const {
    return -1;
}

Ref<BattleCharacter> UIBattleCardController::GetAITargetResearch(const Ref<Data_Card>& cardData) {
    const Ref<BoltMacro_Data_Target> target = _aiMacro ? _aiMacro->GetTarget(cardData) : nullptr;
    return target ? target->Character() : nullptr;
}

// Picks the highest rank among the cards that are not locked. On a tie the earlier place wins: for
// ranks 1, 3, 3 it is the second card. Null means that the hand is empty or fully locked.
Ref<Data_Card> UIBattleCardController::GetAutoSelectionSkillCard() {
    Ref<UISkillCard> best;
    for (const Ref<UISkillCard>& card : GetCards())
        if (!card->IsLock() && (!best || card->CardLevel() > best->CardLevel())) best = card;
    return best ? best->CardData : nullptr;
}
