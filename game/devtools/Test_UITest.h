#pragma once

#include "game/ui/base/UIBase.h"

/// Feeds screens with a made-up player, so that they can be looked at without a server. It opens the one that the
/// setting "screen" names.
class Test_UITest : public MessageListener {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    Ref<Data_User> _testUserData;
};

/// An empty screen to try things out on.
class UITest : public UIBase {};
