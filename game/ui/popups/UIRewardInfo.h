#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class ScrollView;

/// The popup that lists what can be won somewhere. It is opened with `Event_RewardInfo_Info`.
class UIRewardInfo : public UIBase {
public:
    static constexpr int ScrollLockCount = 18; // so many fit without scrolling

    Template Slot;
    Ref<GameObject> Items;
    Ref<::ScrollView> ScrollView;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
