/*
 * Plays a fighter's entrance through a graph and tells the wave when it begins and ends. `Set` has
 * to come first: it stores the fighter, builds the graph object and raises the ready event. The
 * encounter message then leads to `Enter`, which raises the start event, and `EndBoltImpl` closes
 * the entrance. `_entering` ties these steps together.
 */
#include "game/battle/presentation/BattleCharacterAppearDirectionController.h"

#include "engine/files/TextAsset.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/skills/BoltMacro_Event.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/LogManager.h"
#include "game/player/characters/Data_Character.h"

void BattleCharacterAppearDirectionController::Set(const String& macroName, const Ref<BattleCharacter>& character,
                                                   const Ref<BattleCharacterController>& characterController) {
    SetBoltListener(character);
    _character = character;
    _characterController = characterController;
    CreateMacro(macroName, character, characterController);
    // With no graph there is nothing to make ready; `Enter` makes the same check and sends the end
    // right after the begin.
    if (!_appearDirectionMacro) return;
    LogStep(" 등장 연출 준비");
    BeginBolt(_appearDirectionMacro);
    Call_AppearDirection_Ready();
}

void BattleCharacterAppearDirectionController::CreateMacro(const String& macroName,
                                                           const Ref<BattleCharacter>& character,
                                                           const Ref<BattleCharacterController>& characterController) {
    _macroName = macroName;
    if (const Ref<TextAsset> graph = ResourceLoad::GetAppearDirectionMacro(macroName))
        _appearDirectionMacro = CreateGraphObject(macroName, {graph}, characterController, character);
}

void BattleCharacterAppearDirectionController::Call_AppearDirection_Ready() {
    EventOnAppearDirection_Ready();
}

void BattleCharacterAppearDirectionController::Call_AppearDirection_Start() {
    EventOnAppearDirection_Start();
}

void BattleCharacterAppearDirectionController::AddMessageListener() {
    BoltMacro_Listener::AddMessageListener();
    AddListener(MessageID::Event_Battle_Encounter);
}

void BattleCharacterAppearDirectionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BoltMacro_Listener::OnMessage(msgID, sender, data);
    // A second encounter during an entrance is ignored, or two begins would go out with one end to
    // match them.
    if (msgID == MessageID::Event_Battle_Encounter && !_entering) Enter();
}

void BattleCharacterAppearDirectionController::Enter() {
    // Comes before the check for a graph, so that a fighter without an entrance is counted as
    // well.
    SendMessageImmediate(MessageID::Event_Battle_MonsterAearDirectionBegin);
    if (!_appearDirectionMacro) return SendMessage(MessageID::Event_Battle_MonsterAearDirectionEnd);

    const auto monster = _character.As<BattleCharacterMonster>();
    if (monster && monster->BossType == Type_Boss::Main) SendMessage(MessageID::Call_Audio_PlayBGM, Audio::Battle_Boss);
    const auto sound = New<Msg_BattleSoundAppearDirection>();
    sound->Target = _character;
    sound->MacroName = _macroName;
    SendMessage(MessageID::Event_BattleSound_AppearDirection, sound);

    LogStep(" 등장 연출 시작");
    // Set before the start event, so that a graph which ends within that call still gets its end
    // sent.
    _entering = true;
    Call_AppearDirection_Start();
}

void BattleCharacterAppearDirectionController::EndBoltImpl() {
    // With the graph gone, a later encounter is answered without playing the entrance again.
    _appearDirectionMacro = nullptr;
    // Reads the flag and lowers it in one step. A graph that ends before an encounter, or an end
    // that is reported twice, sends nothing.
    if (!std::exchange(_entering, false)) return;
    LogStep(" 등장 연출 종료");
    SendMessage(MessageID::Event_Battle_MonsterAearDirectionEnd);
}

/// The wave still waits for the entrance of a monster that has fallen in the middle of it.
void BattleCharacterAppearDirectionController::OnDestroyImpl() {
    BoltMacro_Listener::OnDestroyImpl();
    // Checked after the base's teardown: if that has already ended the graph, the flag is down and
    // no second end goes out. `Readable` has to come before the state is read. A fighter in any
    // state other than `Die` sends no end from here.
    if (_entering && _character.Readable() && _character->CurrentState == BattleCharacter::State::Die) EndBoltImpl();
}

// Each handler added here needs its counterpart in `UnlinkEventImpl`, or it would stay on the
// event.
void BattleCharacterAppearDirectionController::LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {
    EventOnAppearDirection_Ready.Add(skillEvent, &BoltMacro_Event::OnAppearDirection_Ready);
    EventOnAppearDirection_Start.Add(skillEvent, &BoltMacro_Event::OnAppearDirection_Start);
}

void BattleCharacterAppearDirectionController::UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {
    EventOnAppearDirection_Ready.Remove(skillEvent, &BoltMacro_Event::OnAppearDirection_Ready);
    EventOnAppearDirection_Start.Remove(skillEvent, &BoltMacro_Event::OnAppearDirection_Start);
}

void BattleCharacterAppearDirectionController::LogStep(const String& step) const {
    // Takes the name from `_character`, so it must not run before `Set` has stored one.
    LogManager::Instance()->GameLog(LogManager::Tag::INFO, _character->Data->Name() + step);
}

void BattlePlayInfoManager::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Event_Battle_CreatedAlly, Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy});
}

void BattlePlayInfoManager::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
}
