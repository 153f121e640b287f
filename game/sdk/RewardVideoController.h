#pragma once

#include "game/core/bus/MessageListener.h"

/// Stands for the watching of an advertisement: covers the screen, tells the server, and announces the end. No film
/// is shown.
class RewardVideoController : public MessageListener {
public:
    Ref<GameObject> VideoBack;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Play();
    void End();
};

/// Where a platform's player of advertisements would be hooked in.
class RewardVideo_Base : public Component {
public:
    void ShowVideo(const Callback<void(int)>& callback);

    /// For the platform's player to call. A result that is no number counts as 0.
    void RewardVideoCallBack(const String& result);

protected:
    virtual void ShowVideoImpl();

private:
    Callback<void(int)> _videoCallBack;
};

class RewardVideo_Android : public RewardVideo_Base {};
class RewardVideo_IOS : public RewardVideo_Base {};
