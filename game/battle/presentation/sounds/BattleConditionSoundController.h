/*
 * Declares the listener that picks table rows by condition and moment and leaves their timing to a
 * `SoundQueue`.
 */
#pragma once

#include "engine/object/Map.h"
#include "game/battle/presentation/sounds/SoundQueue.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class Table_Condition_sounds;

/// Plays the sounds of conditions as they begin, take effect and end.
class BattleConditionSoundController : public MessageListener {
public:
    using Data_Audio = SoundQueue::Data_Audio;

    // Compared as integers with `play_event`, so 0, 1 and 2 must keep their order.
    enum class Type_Event { Condition_Start, Condition_Apply, Condition_End };

    void ReadySound_Condition(Type_Condition conditonType, int eventType);
    Ref<Msg_BattlePlaySound> CreateSoundMsg(const Ref<Table_Condition_sounds>& sound) const;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    Ref<SoundQueue> _queue;
    // Rows by `condition_key`, filled once in `AwakeImpl` and only read afterwards.
    Map<String, List<Ref<Table_Condition_sounds>>> _conditionSoundDatas;
};
