#pragma once

#include "game/core/bus/MessageListener.h"

/// A screen's backdrop: blurred until the player's options are known, plain from then on.
class UICommonBack : public MessageListener {
public:
    Ref<GameObject> BlurBack;
    Ref<GameObject> NormalBack;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
