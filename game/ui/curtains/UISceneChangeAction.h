#pragma once

#include "game/core/bus/MessageListener.h"

class Curtain;
class Skeleton;

/// The curtain around every change of scene. The scene controller waits for it to have closed and to have opened, and
/// is also the one that unlocks the input. A request that does not fit the curtain's state is ignored.
class UISceneChangeAction : public MessageListener {
public:
    /// Switched off while nothing is covered.
    Ref<Skeleton> ScreenFx;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Close();
    void Open();

    Ref<Curtain> _curtain;
};
