#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

/// A panel that slides and fades in and out on two messages that its template names.
class UIWindowShowHide : public MessageListener {
public:
    enum class VisibleType {
        DownDown, // in from above, out downwards
        UpDown,   // in from below, out downwards
        ShowHide, // without a slide
    };

    static constexpr float Ready_PositionY = 1700;
    static constexpr float Show_PositionY = 0;
    static constexpr float Hide_PositionY = -1700;

    VisibleType Visible = VisibleType::DownDown;
    String ShowMessageID;
    String HideMessageID;
    Ref<Image> Background;
    Ref<Transform> MoveTransform;
    bool HideDestory = false; // hiding destroys the panel

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show();
    void Hide();
    void EndHide();

    MessageID _showMessageID = MessageID::None;
    MessageID _hideMessageID = MessageID::None;
    Color _backColor;
    bool _show = false; // until the hiding is through
    Tween _hideEnd;
};
