#pragma once

#include "game/core/bus/MessageListener.h"

class Curtain;
class Skeleton;

/// The curtain behind which screens are changed within a scene. Every request gets its event, one that does not fit
/// the curtain's state in the next frame.
class UIChangeAction : public MessageListener {
public:
    /// Switched off while nothing is covered.
    Ref<Skeleton> ScreenFx;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Cover();
    void Uncover();
    void Close();
    void Open();

    Ref<Curtain> _curtain;
    bool _uncoverDue = false; // it was asked for, and answered, while the curtain was still closing
};
