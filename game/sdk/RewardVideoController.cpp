/*
 * Runs an advertisement request as one packet to the server: the cover goes up when it is sent and
 * comes down on either a reply or an error, but only a reply announces the end.
 */
#include "game/sdk/RewardVideoController.h"

#include "engine/text/Strings.h"
#include "game/net/packets/UserPackets.h"

using enum MessageID;

void RewardVideoController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_RewardVideo_Play, Response_Net_Packet, Response_Net_Error});
}

void RewardVideoController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_RewardVideo_Play) return Play();
    // Replies and errors of other packets arrive here too and must not lift the cover.
    if (!data.As<Network::Packet_UserAdvertisement>()) return;
    End();
    if (msgID == Response_Net_Packet) SendMessage(Event_RewardVideo_End);
}

void RewardVideoController::Play() {
    SendMessage(Request_Net_Packet, New<Network::Packet_UserAdvertisement>());
    VideoBack->SetActive(true);
}

void RewardVideoController::End() {
    SendMessage(Call_Audio_UnPauseBGM);
    VideoBack->SetActive(false);
}

void RewardVideo_Base::ShowVideo(const Callback<void(int)>& callback) {
    // Stored before the player starts, so that an override may answer from within ShowVideoImpl.
    _videoCallBack = callback;
    ShowVideoImpl();
}

void RewardVideo_Base::RewardVideoCallBack(const String& result) {
    _videoCallBack(Strings::ParseInt(result).value_or(0));
}

void RewardVideo_Base::ShowVideoImpl() {}
