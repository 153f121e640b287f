#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class MessageListener;
class Msg_BattlePlaySound;

/// The sounds of a skill or a condition that wait for their moment.
class SoundQueue : public Object {
public:
    class Data_Audio : public Object {
    public:
        float Delay = 0; // seconds left
        Ref<Msg_BattlePlaySound> Data;
        int Random = 0; // of those that share a number other than 0, one is drawn
    };

    /// Delays, volumes and pitches are listed in thousandths.
    static constexpr float Thousandth = 0.001f;

    explicit SoundQueue(const Ref<MessageListener>& sender);

    static Ref<Data_Audio> MakeCandidate(const Ref<Msg_BattlePlaySound>& sound, int delayMilliseconds, int random);

    /// A clip is named without its ending.
    static String ClipName(const String& fileName);

    /// Draws among the candidates; what has no delay is heard at once.
    void Play(const List<Ref<Data_Audio>>& candidates);
    void Advance(float seconds);

private:
    void Send(const Ref<Data_Audio>& sound) const;

    Ref<MessageListener> _sender;
    List<Ref<Data_Audio>> _playList;
    List<Ref<Data_Audio>> _removeList;
};
