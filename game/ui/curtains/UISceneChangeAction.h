#pragma once

#include "game/core/bus/MessageListener.h"

class Skeleton;
class TrackEntry;

/// The curtain around every change of scene. The scene controller waits for it to have closed and to have opened, and
/// is also the one that unlocks the input. A request that does not fit the curtain's state is ignored.
class UISceneChangeAction : public MessageListener {
public:
    static constexpr char Animaiton_ScreenIn[] = "in";
    static constexpr char Animaiton_ScreenOut[] = "out";

    /// Switched off while nothing is covered.
    Ref<Skeleton> ScreenFx;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Play(const String& animation);
    void EndTrackEntryDelegate(const Ref<TrackEntry>& trackEntry);

    bool _animation = false; // one is playing
};
