#pragma once

#include "game/core/bus/MessageListener.h"

class Skeleton;
class TrackEntry;

/// The curtain behind which screens are changed within a scene. Every request gets its event, one that does not fit
/// the curtain's state in the next frame.
class UIChangeAction : public MessageListener {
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
    void Cover();
    void Uncover();
    void Play(const String& animation);
    void OnAnimationEnd(const Ref<TrackEntry>& entry);

    bool _animation = false;  // one is playing
    bool _uncoverDue = false; // it was asked for, and answered, while the curtain was still closing
};
