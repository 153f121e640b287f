/*
 * Shows a festival's missions with their progress and claims their rewards, one by one or all
 * together. Setting the player on the panel makes the list ask for the missions by message; the
 * answer is turned into sorted Infos, from which the items draw themselves. The same messages
 * prompt the button for all rewards to ask whether anything can be claimed.
 */
#include "game/screens/events/festivals/UIEventPanel_PumpkinMission.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/MissionPackets.h"
#include "game/screens/missions/MissionFace.h"
#include "game/tables/EventTables.h"

using enum MessageID;

void UIEventPanel_PumpkinMission_List_Item::UpdateInfo() {
    _info = _data.As<Info>();
    const Ref<Table_Achievement_terms> row = _info->TableData;
    Title->SetText(TextManager::GetText(row->achievenemt_title));
    Explain->SetText(TextManager::GetText(row->achievement_explain));
    Point->SetText(Format("x{0:N0}", row->reward_count));

    const bool isOpen = row->achievement_open == 1;
    Disable->SetActive(!isOpen);
    if (!isOpen) DisableText->SetText(TextManager::GetText(row->achievement_open_string));
    const MissionFace face = FaceOf(_info->CurrentValue >= row->achievement_count, _info->Complete);
    // A mission that is not open gets the GoThere face and a progress of 0 whatever its real
    // value, so Button_Complete stays off and it cannot be claimed.
    ShowFace(isOpen ? face : MissionFace::GoThere, Button_Shortcut, Button_Complete, Button_Completed);
    ShowProgress(ProgressBar, ProgressValue, isOpen ? _info->CurrentValue : 0, row->achievement_count);
}

void UIEventPanel_PumpkinMission_List_Item::OnClickImpl() {
    // Button_Complete is active only for a mission that is open, reached and unclaimed, so its
    // flag is the whole check.
    if (Button_Complete->IsActive()) _claim->Send(New<Network::Packet_EventMission>(_info->TableData->id));
}

// Builds no slots itself; they are made when the answer reaches OnMessage.
void UIEventPanel_PumpkinMission_List::Set(const Ref<Data_User>& data) {
    _userData = data;
    SendMessageImmediate(Request_EventMission_Infos);
}

void UIEventPanel_PumpkinMission_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Response_EventMission_Infos, Event_EventMission_Infos});
}

void UIEventPanel_PumpkinMission_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The type of the data decides, not the id, so the answer to a request and a later change take
    // the same path.
    if (const auto summary = data.As<Msg_EventMissionInfo>()) CreateSlots(summary);
}

void UIEventPanel_PumpkinMission_List::CreateSlots(const Ref<Msg_EventMissionInfo>& summary) {
    using Info = UIEventPanel_PumpkinMission_List_Item::Info;
    const List<Ref<Info>> infos;
    for (const auto& mission : summary->ProgressMissions) {
        const auto info = New<Info>();
        info->Index = mission->Index;
        info->TableData = mission->TableData;
        info->CurrentValue = mission->Value;
        info->Complete = mission->Complete;
        // With a target of 10, a progress of 8 gives 1.25 and one of 5 gives 2, so the nearer
        // mission sorts first; a reached one gives 1 or less. No progress would divide by zero, so
        // it counts as infinity and goes behind every started mission.
        info->CompleateRate = mission->Value > 0 ? float(mission->TableData->achievement_count) / float(mission->Value)
                                                 : std::numeric_limits<float>::infinity();
        infos.Add(info);
    }
    // Claimed missions go last. The index settles ties, such as between missions not yet started,
    // which all have the same rate.
    const auto key = [](const Ref<Info>& info) { return std::tuple(info->Complete, info->CompleateRate, info->Index); };
    infos.Sort([&](const Ref<Info>& a, const Ref<Info>& b) { return key(a) < key(b); });
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIEventPanel_PumpkinMission_Button_AllReceive::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // The cover starts off and first changes with the answer to the check.
    Disable->SetActive(false);
}

void UIEventPanel_PumpkinMission_Button_AllReceive::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Response_EventMission_Infos, Event_EventMission_Infos, Response_EventMission_RewardEnableCheck});
}

void UIEventPanel_PumpkinMission_Button_AllReceive::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Response_EventMission_Infos:
    // New mission data may change what can be claimed, so the check is asked for again each time.
    case Event_EventMission_Infos: return SendMessageImmediate(Request_EventMission_RewardEnableCheck);
    // An answer without a bool counts as nothing to claim.
    case Response_EventMission_RewardEnableCheck: return Disable->SetActive(!data.As<bool>().value_or(false));
    default: break;
    }
}

void UIEventPanel_PumpkinMission_Button_AllReceive::OnClickImpl() {
    if (!Disable->IsActive()) _claim->Send(New<Network::Packet_EventMissionAllReceive>());
}

void UIEventPanel_PumpkinMission::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    List->Set(userData);
}
