/*
 * Chooses among candidate sounds and sends each one when its delay has run out. `Play` draws
 * first, then sends or stores, and `Advance` counts the stored ones down, so the owner must call
 * it regularly. Sounds go out through the owner, since the queue is no message listener itself.
 */
#include "game/battle/presentation/sounds/SoundQueue.h"

#include "engine/math/Random.h"
#include "engine/object/Map.h"
#include "engine/text/Strings.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/core/bus/MessageListener.h"

namespace {

using Sounds = List<Ref<SoundQueue::Data_Audio>>;

// Number 0 always passes, and each other number yields one sound. Candidates numbered 0, 0, 3, 3
// and 5 give four: both zeros, one of the threes, and the five.
Sounds Draw(const Sounds& candidates) {
    const Sounds drawn;
    const Map<int, Sounds> groups;
    for (const auto& sound : candidates) (sound->Random == 0 ? drawn : groups.GetOrAdd(sound->Random)).Add(sound);
    for (const auto& [number, group] : groups) drawn.Add(group[Random::Range(0, group.Count())]);
    return drawn;
}

} // namespace

SoundQueue::SoundQueue(const Ref<MessageListener>& sender) : _sender(sender) {}

Ref<SoundQueue::Data_Audio> SoundQueue::MakeCandidate(const Ref<Msg_BattlePlaySound>& sound, int delayMilliseconds,
                                                      int random) {
    const auto candidate = New<Data_Audio>();
    candidate->Delay = float(delayMilliseconds) * Thousandth;
    candidate->Data = sound;
    candidate->Random = random;
    return candidate;
}

String SoundQueue::ClipName(const String& fileName) {
    // Cuts at the first dot, so "a.b.wav" becomes "a".
    return Strings::Split(fileName, ".").First();
}

void SoundQueue::Play(const List<Ref<Data_Audio>>& candidates) {
    for (const Ref<Data_Audio>& sound : Draw(candidates)) {
        if (sound->Delay > 0) _playList.Add(sound);
        else Send(sound);
    }
}

void SoundQueue::Advance(float seconds) {
    for (const Ref<Data_Audio>& sound : _playList) {
        sound->Delay -= seconds;
        if (sound->Delay > 0) continue;
        // Removal waits until the loop is over, because taking entries out of `_playList` here
        // would disturb the iteration.
        _removeList.Add(sound);
        Send(sound);
    }
    for (const Ref<Data_Audio>& sound : _removeList) _playList.Remove(sound);
    _removeList.Clear();
}

void SoundQueue::Send(const Ref<Data_Audio>& sound) const {
    _sender->SendMessageImmediate(MessageID::Call_Audio_PlaySound, sound->Data);
}
