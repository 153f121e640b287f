/*
 * Plays the chosen cards of one side, one after another, and keeps that side's fighters, their
 * places and their target. TakeCards stores the selection and starts the action, then ActionTeam,
 * PlayCard and UseCard handle the first card, and each Event_Battle_EndTurn leads through
 * OnEndTurn to the next until EndTeam closes the turn. Messages reach the teams of both sides, so
 * handlers compare groups or membership, and the group is known only once AddCharacter has run.
 * The flags for play, turn, last phase and wiped-out sides decide how a turn goes on. The derived
 * teams add their own fighters, voices and phase changes.
 */
#include "game/battle/units/BattleCharacterTeam.h"

#include "engine/anim/Tween.h"
#include "engine/math/Random.h"
#include "engine/scene/Transform.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/flow/BattleStateMgr.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr float FinishSeconds = 2.5f; // real ones
constexpr float FinishSpeed = 0.1f;
constexpr float FinishZoom = 0.5f;
constexpr float FinishZoomSeconds = 0.2f;

/// Half the depth of the field.
constexpr float CenterDepth = 0.675f;

// Tells which cards a provocation redirects. A card with another condition, such as one for the
// own side, keeps its target.
bool IsHostile(Type_SkillCondition condition) {
    using enum Type_SkillCondition;
    return condition == Attack || condition == Debuff || condition == Dispel || condition == Control;
}

// Makes CheckTarget look for someone else when a living target is frozen, shielded or sneaking.
bool IsOutOfReach(const Ref<BattleCharacter>& target) {
    using enum Type_Condition;
    if (target->IsDead || target->CurrentHp() < 1) return false;
    return target->HasCondition(freezing) || target->HasCondition(shield_devine) || target->HasCondition(sneak);
}

Ref<Table_Voice> GetVoices(const Ref<Data_Character>& character) {
    return character ? Table_Manager::Instance()->GetData<Table_Voice>(character->ID()) : nullptr;
}

template <class T>
Ref<T> PickOne(const List<Ref<T>>& candidates) {
    // The upper bound is exclusive: three candidates give an index from 0 to 2. An empty list has
    // no valid index and yields null, which the callers test for.
    return candidates.IsEmpty() ? nullptr : candidates[Random::Range(0, candidates.Count())];
}

} // namespace

void BattleCharacterTeam::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_AutoPlay, Event_Battle_StagePhaseNumber, Event_Battle_EnterBossPhase,
                 Event_Battle_EnterLastPhase, Event_Battle_StagePhaseEnd, Event_Battle_SetTarget});
    AddListener({Call_Debug_ShowCharacterStats, Call_Test_Battle_AITestReady});
    AddListener({Event_Battle_SelectAllSkillCards, Event_Battle_BeginTeamAction, Event_Battle_EndTurn,
                 Event_Battle_EndTeamTurn});
    AddListener({Event_Battle_DeadMonster, Event_Battle_DeadAlly, Event_Battle_DeadEnemy, Event_Battle_AllMonsterDead,
                 Event_Battle_AllEnemyDead, Event_Battle_AllZovurariDead});
    AddListener({Call_Battle_CharacterMoveToTarget, Call_Battle_CharacterMoveToCenter,
                 Call_Battle_CharacterMoveToOriginalSpot, Call_Battle_CharacterMoveToSlot});
}

void BattleCharacterTeam::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_AutoPlay: _autoPlay = data.As<bool>().value_or(false); return;
    case Call_Test_Battle_AITestReady:
    case Event_Battle_EnterBossPhase: // the opening dream's boss comes without a number
    case Event_Battle_StagePhaseNumber:
        // Undoes what OnAllDead and PlayFinishAction have set, so that the new phase can be played
        // and can have a finish of its own.
        _allDeadMonster = _finishAction = false;
        _gamePlay = true;
        return;
    case Event_Battle_EnterLastPhase: _lastPhase = true; return;
    case Event_Battle_StagePhaseEnd: _turn = false; return;
    case Event_Battle_SelectAllSkillCards: return TakeCards(data.As<Msg_BattleSeletAllSkillCards>());
    case Event_Battle_BeginTeamAction:
        // Every team hears this message, but only the one named in it may start on its cards.
        if (data.As<int>() != _groupID) return;
        _turn = true;
        return ActionTeam();
    case Event_Battle_EndTurn: return OnEndTurn();
    // Clears the cards whichever side's turn has ended. A new selection therefore has to arrive
    // after this message, or it would be lost.
    case Event_Battle_EndTeamTurn: return _selectionCardList.Clear();
    case Event_Battle_SetTarget:
        // The message names the side aimed at, so a team listens only to those that name another
        // group than its own.
        if (const auto aim = data.As<Msg_BattleTarget>(); aim && aim->GroupID != _groupID) {
            _targetCharacter = aim->Target;
            _provocationMode = aim->TargetType == Msg_BattleTarget::Type::Provocation;
        }
        return;
    case Event_Battle_DeadMonster:
    case Event_Battle_DeadAlly: return OnDead(data.As<BattleCharacter>(), true);
    case Event_Battle_DeadEnemy: return OnDead(data.As<BattleCharacter>(), false);
    case Event_Battle_AllMonsterDead:
    case Event_Battle_AllEnemyDead:
    case Event_Battle_AllZovurariDead: return OnAllDead(msgID);
    case Call_Battle_CharacterMoveToTarget:
    case Call_Battle_CharacterMoveToCenter:
    case Call_Battle_CharacterMoveToOriginalSpot:
    case Call_Battle_CharacterMoveToSlot: return Move(msgID, data.As<Msg_BattleCharacterMoveToTarget>());
    case Call_Debug_ShowCharacterStats: return ShowStats();
    default: return;
    }
}

// The slow motion applies to the whole game and not to this object, so it must not outlast the
// team when the battle is left during the finish.
void BattleCharacterTeam::OnDestroyImpl() {
    if (_slowMotion) TimeManager::SetNormal();
}

// The fighter needs its parent first, because its slot gives a position local to the team. The
// world position that results is stored by slot index, and GetArrival later sends the fighter back
// there.
void BattleCharacterTeam::AddCharacter(const Ref<BattleCharacter>& character) {
    if (!character) return;
    _groupID = character->GroupID;
    _enemyGroupIDFlag = character->EnemyGroupIDFlag;
    character->SetParent(TeamRoot);
    const auto place = character->GetTransform();
    place->SetLocalPosition(GameUtil::GetCharacterLocalPosition(character->SlotX, character->SlotY));
    _characterPosList.Set(character->SlotIndex, place->GetPosition());
    _teamCharacterList.Add(character);

    character->UpdateSDLocalPosition();
    character->SetAppearDirectionReady();
    character->SetTeam(this);
}

void BattleCharacterTeam::ChangeStateAll(BattleCharacter::State state) {
    for (const auto& member : _teamCharacterList)
        if (member) member->ChangeState(state);
}

// Records the places anew where the fighters have come to a halt, since those from AddCharacter
// may be out of date by then. Moves back to the original spot use these.
void BattleCharacterTeam::TakeStand() {
    for (const auto& member : _teamCharacterList)
        if (member) _characterPosList.Set(member->SlotIndex, member->GetTransform()->GetPosition());
    ChangeStateAll(BattleCharacter::State::Stand);
}

void BattleCharacterTeam::RestAfterTeamTurn(const Any& groupID) {
    if (groupID.As<int>() != _groupID) return;
    for (const auto& member : _teamCharacterList)
        if (member && !member->IsDead) member->ChangeState(BattleCharacter::State::Stand);
}

void BattleCharacterTeam::TakeCards(const Ref<Msg_BattleSeletAllSkillCards>& selection) {
    if (!selection || selection->GroupID != _groupID) return;
    // A copy, because cards are taken out of this list as they are played and the list in the
    // message should not shrink with it.
    _selectionCardList = selection->SelectionCardList.Copy();
    for (int index = 0; const auto& card : _selectionCardList)
        LogManager::Instance()->GameLog(LogManager::Tag::CARD_SELECTION,
                                        fmt::format(" 최종 발동 카드 인덱스:{} 스킬ID:{} 카드랭크:{} 조건:{}", index++,
                                                    card->SkillData->ID(), card->Rank,
                                                    EnumName(card->SkillCondition())));
    SendMessage(Event_Battle_BeginTeamAction, _groupID);
}

// Takes the first card of what is left, so whoever ends a card's turn must also have taken that
// card out of the list. An empty list ends the team's turn.
void BattleCharacterTeam::ActionTeam() {
    if (_selectionCardList.IsEmpty()) return EndTeam();
    // Holds a reference of its own, as the card is still in use while SkipCard removes it from the
    // list.
    const Ref<Data_Card> card = _selectionCardList.First();
    if (card->Character->IsDead) SkipCard(card);
    else PlayCard(card, false);
}

// Ends the turn of a card that is not played. By the time OnEndTurn looks at the list the card has
// to be gone, or ActionTeam would pick the same one again.
void BattleCharacterTeam::SkipCard(const Ref<Data_Card>& card) {
    SendMessage(Event_Battle_EndTurn, card->Character);
    _selectionCardList.Remove(card);
}

// Waits on the game clock, so the pause follows the game's speed. Much can happen meanwhile, which
// is why UseCard checks the fighter and the card once more.
void BattleCharacterTeam::PlayCard(const Ref<Data_Card>& card, bool leftOver) {
    After(this, GameDefine::InGame_TurnStartDelay, Clock::Game, [this, card, leftOver] { UseCard(card, leftOver); });
}

void BattleCharacterTeam::UseCard(const Ref<Data_Card>& card, bool leftOver) {
    // During the pause its fighter may have fallen, or the last opponent: then it is one of those that are left over.
    const auto character = card->Character;
    if (!character || character->IsDead || !_selectionCardList.Contains(card)) return SkipCard(card);
    // Unlike SkipCard this leaves the card in the list. OnEndTurn then finds play stopped and
    // decides what becomes of it.
    if (!_gamePlay && !leftOver) return SendMessage(Event_Battle_EndTurn, character);

    // Sent before the check for a usable skill, so listeners also hear of a card that is skipped
    // right after.
    SendMessage(Event_Battle_UseCard, card);
    if (!leftOver && !character->IsSkillEnable()) {
        // Its gauge stays full, and so would never bring the card again by itself.
        if (card->SkillData->Type == Type_Skill::Awaken) SendMessage(Event_Battle_FullAwakenPoint, character);
        return SkipCard(card);
    }
    // A card that is left over has no opponents to choose from any more, so it keeps the target it
    // has.
    if (!leftOver) CheckTarget(card);

    const auto skill = New<Msg_BattleSkill>();
    skill->Character = character;
    skill->SkillData = card->SkillData;
    skill->Target = card->TargetCharacter;
    skill->CardRank = card->Rank;
    // The turn is opened before the skill is ordered. Nothing here closes it: the next card waits
    // until Event_Battle_EndTurn arrives.
    SendMessage(Event_Battle_BeginTurn, character);
    SendMessage(Event_Battle_ActionSkill, skill);
    _selectionCardList.Remove(card);
}

// Settles the target just before the skill, as the one picked with the card may be unsuitable by
// now. A provoker comes first, then the player's own choice, and only a side that plays by itself
// searches for a new one.
void BattleCharacterTeam::CheckTarget(const Ref<Data_Card>& card) {
    // The mode alone is not enough. The end of a provocation is announced with the same type but
    // no target, and the usual rules apply again from then on.
    if (_targetCharacter && _provocationMode) {
        if (IsHostile(card->SkillCondition())) card->TargetCharacter = _targetCharacter;
        return;
    }
    if (_groupID == CharacterGroupID::Ally && !_autoPlay) return;
    // The card has no target if it never got one or if OnDead has taken it away.
    if (card->TargetCharacter && !IsOutOfReach(card->TargetCharacter)) return;
    card->TargetCharacter = CardController ? CardController->GetAITargetResearch(card) : nullptr;
}

// The message carries a fighter but reaches all teams, so a team outside its own turn must ignore
// it. While play goes on, the next card follows. Once a side is wiped out, the rest of the cards
// decides between the next phase, the end of the turn and playing what is left.
void BattleCharacterTeam::OnEndTurn() {
    if (!_turn) return;
    if (_gamePlay) return ActionTeam();

    if (_allDeadAlly) EndTeam();
    else if (!_allDeadMonster && !_allDeadEnemy) return;
    else if (_selectionCardList.IsEmpty()) SendMessage(Battle_NextPhase);
    else if (_lastPhase) EndTeam();
    else UseRemainingCard();
    BattleStateMgr::EV_PhaseEnd();
}

// Cards that are left over mean something only to BattleCharacterTeam_Zovurari, which gives this a
// body.
void BattleCharacterTeam::UseRemainingCard() {}

void BattleCharacterTeam::EndTeam() {
    const char* side = _groupID == CharacterGroupID::Ally ? "아군" : "적군";
    LogManager::Instance()->GameLog(LogManager::Tag::TURN, fmt::format("{} 턴종료 {:-<50}", side, ""));
    SendMessage(Event_Battle_EndTeamAction, _groupID);
    // The action ends at once but the turn only after a pause. The later message clears the cards
    // and lets the fighters rest.
    SendMessageDelay(Event_Battle_EndTeamTurn, _groupID, GameDefine::InGame_TurnEndDelay);
    // An Event_Battle_EndTurn that still comes in during the pause would otherwise find an empty
    // list and end the team a second time.
    _turn = false;
}

void BattleCharacterTeam::OnDead(const Ref<BattleCharacter>& dead, bool dropCards) {
    if (!dead) return;
    _teamCharacterList.Remove(dead);
    // Noted for the fallen of any side, not just the own members. The player's team needs the
    // opponents' positions for ZoomToLastDead, and a later death in the same group replaces the
    // earlier one.
    _lastDeadPosList.Set(dead->GroupID, dead->GetTransform()->GetPosition());
    if (!dropCards) return;

    for (const auto& card : _selectionCardList) {
        if (card->Character == dead) {
            _selectionCardList.Remove(card);
            SendMessage(Event_Battle_RemoveCard, card);
        } else if (card->TargetCharacter == dead) {
            // The card itself stays playable. CheckTarget finds it a new target when the side
            // plays by itself.
            card->TargetCharacter = nullptr;
        }
    }
}

// Stops play for every team, while the flags remember which side fell, for OnEndTurn to judge.
// Fallen monsters bring the finish only in the last phase, because otherwise another wave follows;
// the fall of either of the other sides brings it at once.
void BattleCharacterTeam::OnAllDead(MessageID msgID) {
    _gamePlay = false;
    _allDeadMonster |= msgID == Event_Battle_AllMonsterDead;
    _allDeadEnemy |= msgID == Event_Battle_AllEnemyDead;
    _allDeadAlly |= msgID == Event_Battle_AllZovurariDead;
    if (_lastPhase || msgID != Event_Battle_AllMonsterDead) PlayFinishAction(msgID != Event_Battle_AllZovurariDead);
}

void BattleCharacterTeam::PlayFinishAction(bool win) {
    // All teams hear that a side has fallen, but the finish must run once, so the player's team
    // alone plays it. The flag holds until a new phase begins.
    if (_finishAction || _groupID != CharacterGroupID::Ally) return;
    if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage1_boss_attack)) return;

    SendMessageImmediate(Event_Battle_BeginFinishAction, win);
    _finishAction = true;
    ZoomToLastDead(win);
    // Remembered for OnDestroyImpl, and only a victory is slowed down.
    _slowMotion = win;
    if (win) TimeManager::SetSpeed(FinishSpeed);
    SendMessage(Call_Battle_CameraLock);

    // Counted in real time because the game clock has just been slowed: at a speed of 0.1 these
    // 2.5 seconds would last 25.
    After(this, FinishSeconds, Clock::Real, [this] {
        _slowMotion = false;
        TimeManager::SetNormal();
        SendMessage(Event_Battle_EndFinishAction);
    });
}

void BattleCharacterTeam::ZoomToLastDead(bool win) {
    using Target = Msg_BattleCameraZoom::Target;
    // Only one kind of opponent is looked at. If any monster has fallen during the battle, its
    // position counts, otherwise that of the Enemy group.
    const bool monsters = _lastDeadPosList.ContainsKey(CharacterGroupID::Monster);
    const int losers = !win ? CharacterGroupID::Ally : monsters ? CharacterGroupID::Monster : CharacterGroupID::Enemy;

    const auto zoom = New<Msg_BattleCameraZoom>();
    zoom->ZoomType = Msg_BattleCameraZoom::Zoom::In;
    zoom->TargetType = !win ? Target::Ally : monsters ? Target::Monster : Target::Enemy;
    zoom->Rate = FinishZoom;
    zoom->Duration = FinishZoomSeconds;
    zoom->Ease = Ease::OutQuad;
    zoom->TargetPosition = _lastDeadPosList.Get(losers);
    zoom->IndependentUpdate = true;
    SendMessage(Call_Battle_CameraZoom, zoom);
}

void BattleCharacterTeam::Move(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move) {
    // Each team hears every move and carries out those of its own members. OnDead takes the fallen
    // off the list, so moves for them are ignored as well.
    if (!move || !move->MoveCharacter || !_teamCharacterList.Contains(move->MoveCharacter)) return;
    move->MoveCharacter->SetMoveReady(move->AnimationType, GetArrival(msgID, move), move->PxPerSecond, move->MoveEase,
                                      move->BoltEndTrigger, msgID == Call_Battle_CharacterMoveToOriginalSpot);
}

// Works out the goal in world space. A fighter stays where it is when the target is missing or no
// place was stored for its slot.
Vector3 BattleCharacterTeam::GetArrival(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move) const {
    // A negative world scale means that the object is mirrored, and the sign turns offsets along x
    // with it.
    const auto facing = [](const Ref<Transform>& object) { return object->GetWorldScale().x < 0 ? -1.0f : 1.0f; };
    const Vector3 here = move->MoveCharacter->GetTransform()->GetPosition();
    const Vector3 root = TeamRoot->GetPosition();
    switch (msgID) {
    case Call_Battle_CharacterMoveToTarget: {
        if (!move->TargetCharacter) return here;
        const auto target = move->TargetCharacter->GetTransform();
        const float distance = GameUtil::ConvertPixelToSpace(move->DistanceFromTarget);
        // The distance is measured towards the side that the target faces. With a target at x = 3
        // and a distance of 1, the goal is x = 2 if the target is mirrored and x = 4 if not. The
        // tiny step in z keeps the two from sharing one depth.
        return target->GetPosition() + Vector3{facing(target) * distance, 0, -0.001f};
    }
    case Call_Battle_CharacterMoveToCenter:
        // Depth follows height here: with the root at y = 0 the goal is y = 0.675 and z = 0.665.
        return {GetTransform()->GetPosition().x, root.y + CenterDepth, root.y + CenterDepth - 0.01f};
    // Slot positions are given for an unmirrored team. Under a mirrored root an offset of 2 along
    // x becomes -2, while y and z stay.
    case Call_Battle_CharacterMoveToSlot: return root + move->TargetSlotPos * Vector3{facing(TeamRoot), 1, 1};
    default: return _characterPosList.Get(move->MoveCharacter->SlotIndex, here);
    }
}

void BattleCharacterTeam::ShowStats() {
    for (const auto& member : _teamCharacterList) {
        if (!member) continue;
        const Data_Character& data = *member->Data;
        member->DebugLog("Stat", fmt::format("hp {}/{}, attack {}, defence {}, critical {}", data.CurrentHp,
                                             data.MaxHp(), data.AttackAbility_Current(), data.DefenceAbility_Current(),
                                             data.CriticalAbility_Current()));
    }
}

void BattleCharacterTeam_Zovurari::AddMessageListener() {
    BattleCharacterTeam::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_MonsterTeam, Event_PvPBattle_PhaseNumber,
                 Event_Battle_Encounter, Call_PvPBattle_FirstUIDirection, Call_Battle_ActionLeaderSkill,
                 Event_Battle_GameResult_NetInfo});
}

// The base class goes first, so its flags and lists are up to date when this team reacts.
void BattleCharacterTeam_Zovurari::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleCharacterTeam::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedAlly: return AddCharacter(data.As<BattleCharacter>());
    case Event_Battle_DeadAlly:
        // The base class has already taken the fallen fighter off the list, so the voice comes
        // from the message's own data.
        if (const auto dead = data.As<BattleCharacter>())
            if (const auto voices = GetVoices(dead->Data)) Speak(voices->ingame_dead);
        return;
    case Event_Battle_MonsterTeam: _phaseVoice = false; return;
    case Event_Battle_StagePhaseNumber:
        // Calls out once per wave, since Event_Battle_MonsterTeam rearms the flag. The first phase
        // stays silent but uses up the flag; in phase 2 the first number brings a call and a
        // repeated one does not.
        if (!std::exchange(_phaseVoice, true) && data.As<int>() != 1) CallOut(false);
        return ChangeStateAll(BattleCharacter::State::Run);
    case Event_PvPBattle_PhaseNumber: return ChangeStateAll(BattleCharacter::State::Run);
    case Event_Battle_Encounter:
    case Call_PvPBattle_FirstUIDirection: return TakeStand();
    case Event_Battle_EndTeamTurn: return RestAfterTeamTurn(data);
    case Call_Battle_ActionLeaderSkill: return CallOut(true);
    case Event_Battle_GameResult_NetInfo: return SpeakOfResult(data.As<Msg_BattleResultNetInfo>());
    default: return;
    }
}

// Deals with one card per call. Whichever way it goes, the card ends with an Event_Battle_EndTurn,
// directly through SkipCard or after it has been played, and OnEndTurn then asks for the next.
void BattleCharacterTeam_Zovurari::UseRemainingCard() {
    if (_selectionCardList.IsEmpty()) return;
    const Ref<Data_Card> card = _selectionCardList.First();
    if (!card->Character->IsDead) {
        const bool awaken = card->SkillData->Type == Type_Skill::Awaken;
        // An awakening is never spent on a field without opponents, whatever the card itself
        // allows.
        if (!awaken && card->IsUseRemainingCard()) return PlayCard(card, true);
        if (awaken) SendMessage(Event_Battle_FullAwakenPoint, card->Character); // it will be dealt again
        SendMessage(Event_Battle_RemoveCard, card);
    }
    // Also reached for a fallen fighter, whose card needs no further notice of removal because
    // OnDead has sent it.
    SkipCard(card);
}

// One member chosen at random speaks and gets the megaphone, so the voice and the picture match.
// Without members or voices nothing happens.
void BattleCharacterTeam_Zovurari::CallOut(bool atStart) {
    const auto member = PickOne(_teamCharacterList);
    const auto voices = member ? GetVoices(member->Data) : nullptr;
    if (!voices) return;
    Speak(atStart ? voices->ingame_start : voices->ingame_move);
    SendMessage(Call_Battle_ShowMegaphone, member);
}

void BattleCharacterTeam_Zovurari::SpeakOfResult(const Ref<Msg_BattleResultNetInfo>& result) {
    if (!result || !result->BattleReadyMsg) return;
    // Collected from the line-up and not from the team's list, which loses everyone who falls.
    // After a defeat that list would have nobody left to speak.
    List<Ref<Data_Character>> members;
    for (int slot = 0; slot < GameDefine::Formation_MaxSlotCount; ++slot)
        if (const auto member = result->BattleReadyMsg->AllyTeamData->GetCharacterDataByIndex(slot))
            members.Add(member);

    const auto speaker = PickOne(members);
    const auto voices = GetVoices(speaker);
    if (!voices) return;
    // Names the speaker before the voice starts, and the line is drawn from the same fighter's
    // table.
    SendMessage(Event_Battle_EndVoice, speaker);
    Speak(result->ResultSuccess ? voices->ingame_win : voices->ingame_lose);
}

void BattleCharacterTeam_Zovurari::Speak(const String& voices) {
    SendMessage(Call_Audio_Voice, GameUtil::GetRandomText(voices));
}

void BattleCharacterTeam_Enemy::AddMessageListener() {
    BattleCharacterTeam::AddMessageListener();
    AddListener({Event_Battle_CreatedEnemy, Event_PvPBattle_PhaseNumber, Event_Battle_Encounter,
                 Call_PvPBattle_FirstUIDirection});
}

// Opposing players' fighters run only at phase numbers of a PvP battle, and stand once the sides
// meet. Standing also stores their places, as in TakeStand.
void BattleCharacterTeam_Enemy::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleCharacterTeam::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedEnemy: return AddCharacter(data.As<BattleCharacter>());
    case Event_PvPBattle_PhaseNumber: return ChangeStateAll(BattleCharacter::State::Run);
    case Event_Battle_Encounter:
    case Call_PvPBattle_FirstUIDirection: return TakeStand();
    case Event_Battle_EndTeamTurn: return RestAfterTeamTurn(data);
    default: return;
    }
}

void BattleCharacterTeam_Monster::AddMessageListener() {
    BattleCharacterTeam::AddMessageListener();
    AddListener(Event_Battle_CreatedMonster);
}

void BattleCharacterTeam_Monster::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleCharacterTeam::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_CreatedMonster) AddCharacter(data.As<BattleCharacter>());
    if (msgID != Event_Battle_StagePhaseEnd) return;
    // The next wave uses the same slot indexes, so the places of the old one must not linger.
    _characterPosList.Clear();
    // The death of the last monster has stopped play. It is allowed again here, ahead of the next
    // phase's number.
    _gamePlay = true;
}
