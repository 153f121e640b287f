/*
 * Turns condition messages into sounds. On waking it indexes the sound table by condition and asks
 * for the clips to be preloaded. Later, each message that carries a condition is matched to a
 * moment, and the rows for that condition and moment go as candidates to the shared queue. The
 * queue draws among them and holds back the delayed ones, so it has to be advanced every frame.
 */
#include "game/battle/presentation/sounds/BattleConditionSoundController.h"

#include "engine/object/Enum.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/tables/BattleTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Type_Event = BattleConditionSoundController::Type_Event;

constexpr int ConditionAudioType = 6;

// Pairs each message with the moment it stands for. Both the subscription and the dispatch walk
// this table, so a new moment needs only a row here and an enum value.
constexpr std::pair<MessageID, Type_Event> Moments[] = {
    {MessageID::Event_Battle_ConditionAppy, Type_Event::Condition_Start},
    {MessageID::Event_Battle_ConditionActivation, Type_Event::Condition_Apply},
    {MessageID::Event_Battle_ConditionUnapplied, Type_Event::Condition_End},
};

} // namespace

void BattleConditionSoundController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _queue = New<SoundQueue>(this);
    const List<String> clips;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Condition_sounds>()) {
        // The same shortening is used when playing, so the preloaded name and the requested name
        // agree.
        clips.Add(SoundQueue::ClipName(row->resource));
        _conditionSoundDatas.GetOrAdd(row->condition_key).Add(row);
    }
    SendMessage(MessageID::Call_Audio_PreLoad, clips);
}

void BattleConditionSoundController::AddMessageListener() {
    MessageListener::AddMessageListener();
    for (const auto& [message, event] : Moments) AddListener(message);
}

void BattleConditionSoundController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto condition = data.As<CharacterCondition_Base>();
    // A payload that is not a condition leaves `condition` null and plays nothing.
    for (const auto& [message, event] : Moments)
        if (condition && message == msgID) ReadySound_Condition(condition->ConditionType, int(event));
}

void BattleConditionSoundController::OnFrame() {
    _queue->Advance(Time::GetDelta());
}

void BattleConditionSoundController::ReadySound_Condition(Type_Condition conditonType, int eventType) {
    const List<Ref<Data_Audio>> candidates;
    // The enum's name is the key, so it must be spelled exactly as `condition_key` in the table.
    for (const Ref<Table_Condition_sounds>& row : _conditionSoundDatas.Get(EnumName(conditonType)))
        if (row->play_event == eventType)
            candidates.Add(SoundQueue::MakeCandidate(CreateSoundMsg(row), row->play_delay, row->random));
    _queue->Play(candidates);
}

Ref<Msg_BattlePlaySound>
BattleConditionSoundController::CreateSoundMsg(const Ref<Table_Condition_sounds>& sound) const {
    const auto request = New<Msg_BattlePlaySound>();
    request->SkillAudioType = ConditionAudioType;
    request->OverlabpAudio = true;
    request->OverlabpFile = sound->file_overlap == 1;
    // A listed volume of 800 becomes 0.8.
    request->Volume = float(sound->volume) * SoundQueue::Thousandth;
    request->Pitch = float(sound->pitch) * SoundQueue::Thousandth;
    request->AudioName = SoundQueue::ClipName(sound->resource);
    return request;
}
