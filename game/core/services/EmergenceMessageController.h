#pragma once

#include "game/core/bus/MessageListener.h"

class Image;
class Label;

/// The two banners for what the server tells all players: an emergency, which goes by itself, and a notice, which
/// stays until it is withdrawn.
class EmergenceMessageController : public MessageListener {
public:
    Ref<Label> Text_EmerMessage;
    Ref<Image> Image_EmerBackground;
    Ref<Label> Text_NoticeMessage;
    Ref<Image> Image_NoticeBackground;

    void SetEmergencyMessage(const String& message);

    /// An empty one withdraws the notice.
    void SetNoticeMessage(const String& message);

protected:
    void OnFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    static constexpr float _showTime = 30; // game seconds

    float _deltaTime = 0;
    bool _isShow = false;
};
