/*
 * Runs the tutorial battle as a conversation between tutorial steps and battle messages. Start and
 * touch keys come in through OnMessage and are turned into battle actions, partly by the tables
 * Cues and CardTouches and partly by branches of their own. In the other direction, turn messages
 * first update the flags of the fight in OnTurnMessage, and EndWaitingStep then compares them with
 * the current step, using the table Waits. A step that has got what it waited for is closed
 * through EndStep, which sends Call_Tutorial_Next. ChangePhase brings in the next wave and clears
 * the flag that the last one has fallen.
 */
#include "game/battle/tutorial/BattleTutorialController.h"

#include "engine/anim/Tween.h"
#include "engine/scene/GameObject.h"
#include "game/battle/BattleTypes.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/GameDefine.h"
#include "game/core/LayerInfo.h"
#include "game/core/TimeManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/GuideTables.h"

using enum MessageID;

namespace {

using Tutorials = TutorialDataManager;
using Group = Tutorials::ID_FirstTutorial;
using Key = TutorialKeys;

// PlayBossSkill gives the boss's skill this level before it is used.
constexpr int BossSkillLevel = 6;
// Both the length of the shake and the wait before the next step, so the tutorial moves on as the
// shake ends.
constexpr float ShakeSeconds = 0.5f;
constexpr float EncounterDelay = 0.1f;
// Used for the end of the step and for the start of the next wave, which are meant to fall
// together.
constexpr float PhaseDelay = 0.5f;

/// Start keys that only send a message.
constexpr std::pair<const char*, MessageID> Cues[] = {
    {Key::event_stage1_loading, Call_Battle_LoadingStart},
    {Key::event_stage2_loading, Call_Battle_LoadingStart},
    {Key::event_camera_move, Call_Battle_Tutorial_EventMoveCamera},
    {Key::event_stage1_cardready1, Call_Tutorial_ShowIngameAllUI},
    {Key::event_stage1_cardready1, Call_Tutorial_CardIssue},
    {Key::event_show_awakecard, Call_Tutorial_ReadyAwakePoint},
    {Key::event_stage2_dragcard, Call_InputEvent_Unlock},
    {Key::event_stage2_attack1, Call_InputEvent_Unlock},
    {Key::event_stage2_attack2, Call_InputEvent_Unlock},
    {Key::event_stage3_attack1, Call_InputEvent_Unlock},
    {Key::event_stage3_attack2, Call_InputEvent_Unlock},
    {Key::event_stage3_end, Call_InputEvent_Unlock},
    {Key::event_stage3_showconditionicons, Call_Tutorial_FrontConditonIcons},
};

/// Touch keys that play a card of the hand, perhaps at one of the monsters.
constexpr struct {
    const char* key;
    // A place in the hand, counted from zero: 6 needs a hand of at least seven cards.
    int card;
    // A place in the list of monsters. With -1 FindFighter finds nobody, and the card is played
    // without a target being set.
    int monster = -1;
} CardTouches[] = {
    {Key::event_select_card1, 6, 3},  {Key::event_select_card2, 0, 2},     {Key::event_select_card3, 1, 1},
    {Key::event_select_card4, 0, 0},  {Key::event_select_awakecard, 1, 0}, {Key::event_select_cardslot1, 0},
    {Key::event_select_cardslot2, 1}, {Key::event_select_cardslot3, 2},
};

// All bits set, so that the test with & in EndWaitingStep passes for either side.
constexpr int AnySide = ~0; // each has a bit of its own

/// Steps that end with a message of the battle; for some it has to be about one side or a fighter of it.
constexpr struct {
    const char* key;
    // Several rows may wait for the same message; which of them counts is decided by the step that
    // is current when it arrives.
    MessageID awaited;
    // Compared by bits with the side that SideOf reads from the message.
    int side = AnySide;
} Waits[] = {
    {Key::event_team_move, Event_Battle_Encounter},
    {Key::event_stage1_cardready1, Event_Battle_EndedCardIssue, CharacterGroupID::Ally},
    {Key::event_stage2_loading, Event_Battle_EndedCardIssue, CharacterGroupID::Ally},
    {Key::event_stage3_enter, Event_Battle_EndedCardIssue, CharacterGroupID::Ally},
    {Key::event_stage3_cardagainstart, Event_Battle_EndedCardIssue, CharacterGroupID::Ally},
    {Key::event_stage1_attack, Event_Battle_AllMonsterDead},
    {Key::event_stage1_boss, Event_Battle_EndTurn, CharacterGroupID::Monster},
    {Key::event_stage1_awake, Event_Battle_EndTurn, CharacterGroupID::Ally},
    {Key::event_stage1_boss_attack, Event_Battle_EndTurn, CharacterGroupID::Monster},
    {Key::event_stage2_phaseready, Event_Battle_BeginTeamTurn},
    {Key::event_stage2_attackmonster, Event_Battle_BeginTeamTurn},
    {Key::event_stage3_phase2, Event_Battle_BeginTeamTurn, CharacterGroupID::Ally},
};

// The data may be a fighter, whose group is taken, or the number of a side. Anything else counts
// as AnySide, so a message that names no side can still satisfy a row that asks for one.
int SideOf(const Any& data) {
    const auto fighter = data.As<BattleCharacter>();
    return fighter ? fighter->GroupID : data.As<int>().value_or(AnySide);
}

} // namespace

void BattleTutorialController::AwakeImpl() {
    BattlePhaseController::AwakeImpl();
    // The counterpart of the Event_Tutorial_End in OnDestroyImpl; the two have to stay a pair.
    SendMessageImmediate(Event_Tutorial_Begin);
}

void BattleTutorialController::OnDestroyImpl() {
    BattlePhaseController::OnDestroyImpl();
    SendMessage(Event_Tutorial_End); // or the back key would ask to quit ever after
}

void BattleTutorialController::AddMessageListener() {
    BattlePhaseController::AddMessageListener();
    AddListener({Event_Tutorial_CreatedTutorialUI, Call_Tutorial_SetFrontLayer, Event_Tutorial_StartEvent,
                 Event_Tutorial_TouchEvent, Call_Battle_Tutorial_Ready});
    AddListener({Battle_NextPhase, Event_Battle_Encounter, Event_Battle_EndedCardIssue, Event_Battle_AllMonsterDead,
                 Event_Battle_AllMonsterAearDirectionEnd, Event_Battle_EndTurn, Event_Battle_BeginTeamTurn,
                 Event_Battle_EndTeamTurn, Event_Battle_BeginTeamAction, Event_Battle_EndTeamAction,
                 Event_Battle_EndTurnReady, Event_Battle_EndTeamTurnReady});
}

void BattleTutorialController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattlePhaseController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Tutorial_CreatedTutorialUI: _tutorialUI = data.As<GameObject>(); return;
    case Call_Tutorial_SetFrontLayer:
        if (const auto lifted = data.As<Transform>()) LiftToFront(lifted->GetGameObject());
        return;
    case Event_Tutorial_StartEvent: return OnStartKey(data.As<String>());
    case Event_Tutorial_TouchEvent: return OnTouchKey(data.As<String>());
    case Call_Battle_Tutorial_Ready:
        if (const auto ready = data.As<Msg_BattleTutorialReady>()) {
            // Stored first, because ChangePhase goes on to enter a phase of this stage.
            _stageData = ready->StageData;
            Start(ChangePhase());
        }
        return;
    // The flags of the fight are updated before the steps are looked at. Messages without a case
    // in either method pass through without effect.
    default: OnTurnMessage(msgID, data); return EndWaitingStep(msgID, SideOf(data));
    }
}

// The keys

void BattleTutorialController::OnStartKey(const String& key) {
    // There is no return after a match, because a key can have several rows and a branch below as
    // well. For event_stage1_cardready1 the order is Call_Tutorial_ShowIngameAllUI,
    // Call_Tutorial_CardIssue and then Event_Battle_BeginTeamTurn.
    for (const auto& [cue, message] : Cues)
        if (key == cue) SendMessage(message);

    if (key == Key::event_stage_stage_shake) ShakeStage();
    else if (key == Key::event_team_move) SendMessage(Event_Battle_StagePhaseNumber, 1);
    else if (key == Key::event_stage1_cardready1) SendMessage(Event_Battle_BeginTeamTurn, CharacterGroupID::Ally);
    else if (key == Key::event_stage1_boss) Start(ChangePhase());
    else if (key == Key::event_stage1_boss_attack)
        PlayBossSkill(Type_Skill::Awaken, 0, FindFighter(CharacterGroupID::Ally, 0));
    else if (key == Key::event_stage2_attack2 || key == Key::event_stage2_attackmonster) TimeManager::Resume();
    else if (key == Key::event_stage3_tutorialfront) LiftOverlay();
    else if (key == Key::event_stage3_showconditionicons)
        for (const auto& part : {FrontWorldCanvas, FrontWorldUICamera}) part->SetActive(true);
}

// The keys of CardTouches are dealt with first and return; the others each have a branch below.
void BattleTutorialController::OnTouchKey(const String& key) {
    for (const auto& touch : CardTouches) {
        if (key != touch.key) continue;
        // The target goes out before the card, so that it is set when the card is chosen. If the
        // monster is missing, the card is still selected.
        if (const auto monster = FindFighter(CharacterGroupID::Monster, touch.monster))
            SendMessage(Event_Battle_SetTarget,
                        New<Msg_BattleTarget>(monster->GroupID, Msg_BattleTarget::Type::Provocation, monster));
        return SelectCard(touch.card);
    }

    if (key == Key::event_stage2_selectslime1 || key == Key::event_stage2_selectslime2) {
        // Places in the list from zero: the first key means the third monster, the second key the
        // second.
        if (const auto monster = FindFighter(CharacterGroupID::Monster, key == Key::event_stage2_selectslime1 ? 2 : 1))
            SendMessage(Call_Tutorial_SetTarget, monster);
    } else if (key == Key::event_stage2_slot_lock) {
        const auto slot = New<Msg_BattleSelectionBlankCardSlot>();
        slot->GroupID = CharacterGroupID::Ally;
        slot->SlotIndex = 2;
        SendMessage(Event_Battle_SelectionBlankSlot_On, slot);
    } else if (key == Key::event_stage2_nextphase) {
        Start(ChangePhase());
    } else if (key == Key::event_stage3_cardagain) {
        SendMessage(Call_Tutorial_CardAgain);
    } else if (key == Key::event_stage3_detail) {
        if (const auto hero = FindFighter(CharacterGroupID::Ally, 1)) SendMessage(Call_Tutorial_ShowDetailView, hero);
    } else if (key == Key::event_stage3_hideconditionicons) {
        PutBackLifted();
    } else if (key == Key::event_stage3_close) {
        // The camera may not exist in this scene, and the tutorial's own UI is unknown until
        // Event_Tutorial_CreatedTutorialUI has brought it.
        for (const auto& part : {_tutorialUI, FrontUICanvas, FrontUICamera})
            if (part) part->SetActive(false);
        SendMessage(Call_UI_Pop);
    }
}

void BattleTutorialController::ShakeStage() {
    const auto shake = New<Msg_BattleCameraShake>();
    shake->ShakeType = Msg_BattleCameraShake::Shake::All;
    shake->Count = 20;
    shake->Range = 50;
    shake->Strength = 10;
    shake->Duraiton = ShakeSeconds;
    shake->Ease = Ease::Linear;
    SendMessage(Call_Battle_CameraShake, shake);
    // Sent directly and not through EndStep, so this step is not remembered as ended.
    SendMessageDelayRealtime(Call_Tutorial_Next, nullptr, ShakeSeconds);
}

// Has the boss use one skill, given by type and place in that type's list. The start key
// event_stage1_boss_attack uses it with the first ally as target; EndWaitingStep uses it without a
// target once the boss has appeared.
void BattleTutorialController::PlayBossSkill(Type_Skill type, int index, const Ref<BattleCharacter>& target) {
    Ref<BattleCharacter> boss;
    // The loop does not stop at the first match: of several monsters with Type_Boss::Normal the
    // last one is taken.
    for (const Ref<BattleCharacter>& monster : CharacterController->GetCharacterList(CharacterGroupID::Monster))
        if (monster.As<BattleCharacterMonster>()->BossType == Type_Boss::Normal) boss = monster;
    if (!boss || !boss->Data->GetSkillDataByType(type).HasIndex(index)) {
        Log::Error("The dream has no boss with that skill");
        // Without the skill no turn would follow, and the step would wait forever for its end;
        // closing it here lets the tutorial go on.
        EndStep();
        return;
    }

    const auto skill = New<Msg_BattleSkill>();
    skill->Character = boss;
    skill->SkillData = boss->Data->GetSkillDataByType(type)[index];
    skill->SkillData->SetLevel(BossSkillLevel);
    skill->Target = target;
    // The turn is opened before the skill is sent. BattleTutorialDirectionController also listens
    // for this message and clears its _move flag on it.
    SendMessage(Event_Battle_BeginTurn, boss);
    SendMessage(Event_Battle_ActionSkill, skill);
}

void BattleTutorialController::SelectCard(int place) {
    const List<Ref<UISkillCard>> cards = AllyCardController->ActiveCardList();
    // A place beyond the hand, or one without a card, does nothing.
    if (cards.HasIndex(place) && cards[place]) SendMessage(Event_Battle_SelectionCard, cards[place]->CardData);
}

// Gives null for a place outside the list, which callers rely on both for monsters that are gone
// and for the -1 of CardTouches.
Ref<BattleCharacter> BattleTutorialController::FindFighter(int group, int index) const {
    const List<Ref<BattleCharacter>> fighters = CharacterController->GetCharacterList(group);
    return fighters.HasIndex(index) ? fighters[index] : nullptr;
}

// The course of the battle

Task BattleTutorialController::ChangePhase() {
    const auto group = Group(Tutorials::Instance()->CurrentTutorialID);
    if (group < Group::Lobby1) co_await NextFrame();
    // Has to be cleared before the new wave fights, or the first Event_Battle_EndTeamAction of
    // that wave would make it look finished.
    _monsterAllDead = false;
    if (!EnterNextPhase()) co_return;
    // Stage1 is not announced from here: its phase number is sent by OnStartKey at
    // event_team_move. What remains is its last phase, where the encounter is reported after 0.1
    // seconds.
    if (group != Group::Stage1) {
        AnnouncePhase();
    } else if (_lastPhase) { // the dream's boss comes to the team
        co_await Seconds(EncounterDelay);
        SendMessage(Event_Battle_Encounter);
    }
}

void BattleTutorialController::OnTurnMessage(MessageID msgID, const Any& data) {
    switch (msgID) {
    // The two Ready messages are answered at once with the matching end, and their data is handed
    // on unchanged.
    case Event_Battle_EndTurnReady: return SendMessage(Event_Battle_EndTurn, data);
    case Event_Battle_EndTeamTurnReady: return SendMessage(Event_Battle_EndTeamTurn, data);
    case Event_Battle_BeginTeamTurn:
        _fighting = true;
        _currentTurnGroupID = data.As<int>().value_or(0);
        return;
    case Event_Battle_BeginTeamAction: _acting = true; return;
    case Event_Battle_EndTeamAction: _acting = false; return;
    case Event_Battle_EndTeamTurn:
        SendMessage(Event_Battle_UpdateTurn);
        // The delay leaves time for the last monster to fall, so _fighting is tested when the time
        // is up and not when the wait begins. Otherwise cards could be dealt for a wave that is
        // over.
        After(this, GameDefine::InGame_CardIssueDelay, Clock::Game, [this, data] {
            if (_fighting) SendMessageImmediate(Event_Battle_BeginCardIssue, data);
        });
        return;
    case Event_Battle_AllMonsterDead:
        // Only noted here. EndWaitingStep treats the wave as over when Event_Battle_EndTeamAction
        // or Battle_NextPhase follows.
        _monsterAllDead = true;
        _fighting = false;
        // When a burn fells the last monster between two turns, no team is left to say that it has finished.
        if (!std::exchange(_acting, false)) SendMessage(Event_Battle_EndTeamAction, _currentTurnGroupID);
        return;
    default: return;
    }
}

// Goes through the plain waits of the table first, then through the steps that need more than one
// message and side to decide.
void BattleTutorialController::EndWaitingStep(MessageID msgID, int side) {
    const auto at = Tutorials::IsAtStep;
    for (const auto& wait : Waits) {
        // EndStep stands last because it has an effect: it may mark the step as ended only when
        // message, side and step all fit. At event_stage1_awake, for example, a monster's
        // Event_Battle_EndTurn fails the side test and the step stays open.
        if (msgID != wait.awaited || !(wait.side & side) || !at(wait.key) || !EndStep()) continue;
        // These two checks count on the ended step still being the current one, since EndStep has
        // only sent the request to move on.
        if (at(Key::event_team_move)) SendMessage(Call_Battle_ShowCharacterInfoBar);
        if (at(Key::event_stage1_boss_attack)) SendMessage(Call_Battle_ScreenIn, true);
    }

    // The fall of the last monster is not enough by itself; the team's action has to be finished
    // too, or the next phase called for.
    const bool waveIsOver = _monsterAllDead && (msgID == Event_Battle_EndTeamAction || msgID == Battle_NextPhase);
    // An exact comparison, unlike the one by bits above: a message that names no side does not
    // start the team's turn.
    if (at(Key::event_show_awakecard) && msgID == Event_Battle_EndedCardIssue && side == CharacterGroupID::Ally)
        SendMessage(Event_Battle_BeginTeamTurn, CharacterGroupID::Ally);
    else if (at(Key::event_stage1_boss) && msgID == Event_Battle_AllMonsterAearDirectionEnd)
        PlayBossSkill(Type_Skill::Active, 1, nullptr);
    else if (at(Key::event_stage2_attack1) && waveIsOver) EndStep();
    else if (at(Key::event_stage3_attack1) && waveIsOver && !_lastPhase && EndStep(PhaseDelay))
        After(this, PhaseDelay, Clock::Game, [this] { Start(ChangePhase()); });
}

// Remembers the step that was ended last. The first call for a step stores it and sends the
// message; a second call, before the tutorial has moved on, finds the same step and returns false.
// With no current step at the beginning, both are null and nothing is sent.
bool BattleTutorialController::EndStep(float delay) {
    const Ref<Table_Tutorial> step = Tutorials::Instance()->CurrentTutorial;
    if (std::exchange(_endedStep, step) == step) return false;
    SendMessageDelay(Call_Tutorial_Next, nullptr, delay);
    return true;
}

// In front of everything

void BattleTutorialController::LiftOverlay() {
    FrontUICanvas->SetActive(true);
    if (FrontUICamera) FrontUICamera->SetActive(true);
    // The canvas is already on at this point, but there is nothing to move onto it until the UI
    // has been announced.
    if (!_tutorialUI) return;
    _tutorialUI->SetParent(FrontUICanvas);
    _tutorialUI->SetLayerInTree(LayerInfo::FrontTutorialUI);
}

void BattleTutorialController::LiftToFront(const Ref<GameObject>& object) {
    // Parent and layer must be noted before the next two lines overwrite them, as PutBackLifted
    // has no other source for them. The layer is the object's own.
    _lifted.Add({object, object->GetParent(), object->GetLayer()});
    object->SetLayerInTree(LayerInfo::FrontTutorial01);
    object->SetParentKeepingWorldPlace(FrontWorldCanvas);
}

// Undoes LiftToFront for everything lifted so far. The list is emptied as it is taken, so a second
// call moves nothing.
void BattleTutorialController::PutBackLifted() {
    for (const auto& [object, parent, layer] : std::exchange(_lifted, {})) {
        // An entry that lacks its object or its former parent is passed over.
        if (!object || !parent) continue;
        object->SetLayerInTree(layer);
        object->SetParentKeepingWorldPlace(parent);
    }
    // Switched off only after the objects have left it, so that they do not go dark along with the
    // canvas.
    FrontWorldCanvas->SetActive(false);
    FrontWorldUICamera->SetActive(false);
}
