/*
 * Adapts the shared mission rows, lists and claim-all buttons to the season pass. A tap on a row's
 * reward goes out as a message with the mission's id, and the list that is active in the scene
 * claims it. Lists are built again when the player's data is set or a packet of achievements
 * arrives.
 */
#include "game/screens/pass/PassMissions.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/net/packets/MissionPackets.h"

using enum MessageID;

void UILustrelPassAchievement_Item::UpdateInfo() {
    MissionRow::UpdateInfo();
    RewardPoint->SetText(GameUtil::ToNumberText(_info->Point));
}

void UILustrelPassAchievement_Item::OnClickReceive() {
    SendMessage(Event_LustrelPath_OnClick_AchievementComplete, _info->ID);
}

PassMissionList::PassMissionList(MissionBook::Kind kind)
    : MissionList(kind, {{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}) {}

void PassMissionList::AddMessageListener() {
    MissionList::AddMessageListener();
    AddListener(Event_LustrelPath_OnClick_AchievementComplete);
}

void PassMissionList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MissionList::OnMessage(msgID, sender, data);
    if (msgID == Response_Net_Packet && data.As<Network::Packet_Achievements>()) CreateList(); // a new day has begun
    // Both lists may be listening, so one that is out of view must ignore the tap, or a single tap
    // could be claimed by each.
    if (msgID == Event_LustrelPath_OnClick_AchievementComplete && GetGameObject()->IsActiveInTree())
        Claim(data.As<int>().value_or(0));
}

void PassMissionList::SetUserData(const Ref<Data_User>&) {
    CreateList();
}

void PassClaimAllButton::AwakeImpl() {
    MissionClaimAllButton::AwakeImpl();
    UpdateButtonState();
}

void PassClaimAllButton::SetUserData(const Ref<Data_User>&) {
    UpdateButtonState();
}

void PassClaimAllButton::UpdateUserData(const Ref<Data_User>&) {
    UpdateButtonState();
}

void PassClaimAllButton::OnClickImpl() {
    // The Disable object doubles as the state of the button: while it is active, a click does
    // nothing.
    if (!Disable->IsActive()) MissionClaimAllButton::OnClickImpl();
}
