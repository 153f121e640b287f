#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

/// Blocks touches while any request to the server is open, and slides a bar into view when the answer is slow.
class UINetLodingController : public MessageListener {
public:
    // In real seconds.
    static constexpr float Delay = 0.3f;
    static constexpr float BeginDuration = 0.2f;
    static constexpr float EndDuration = 0.2f;

    /// From the bar's place in the template to its hiding place.
    static constexpr float CheckPos = -100;

    Ref<GameObject> Window;
    Ref<GameObject> InputLock;

    /// The bar. It is shown at a local height of 0.
    Ref<Transform> MoveWindow;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowLoding();
    void HideLoading();
    void ShowBar();
    void HideBar();
    Tween MoveBar(float y, float seconds);

    Vector3 _hideLocalPosition;
    Tween _loadinDelayTween;
};
