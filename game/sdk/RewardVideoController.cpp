#include "game/sdk/RewardVideoController.h"

#include "engine/text/Strings.h"
#include "game/net/packets/UserPackets.h"
#include "game/ui/base/PendingRequest.h"

void RewardVideoController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _viewing = New<PendingRequest>();
}

void RewardVideoController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_RewardVideo_Play);
}

void RewardVideoController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Call_RewardVideo_Play) return;
    _viewing->Send(New<Network::Packet_UserAdvertisement>(), {this, [this] { End(true); }},
                   {this, [this] { End(false); }});
    VideoBack->SetActive(true);
}

void RewardVideoController::End(bool rewarded) {
    SendMessage(MessageID::Call_Audio_UnPauseBGM);
    VideoBack->SetActive(false);
    if (rewarded) SendMessage(MessageID::Event_RewardVideo_End);
}

void RewardVideo_Base::ShowVideo(const Callback<void(int)>& callback) {
    _videoCallBack = callback;
    ShowVideoImpl();
}

void RewardVideo_Base::RewardVideoCallBack(const String& result) {
    _videoCallBack(Strings::ParseInt(result).value_or(0));
}

void RewardVideo_Base::ShowVideoImpl() {}
