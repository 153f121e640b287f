/*
 * Shows the missions of one kind as a list of rows, with a button that claims them together. The
 * list has MissionBook describe the entries and hands them to its rows; a tapped row passes its
 * claim back up to the list, which sends it. The answer arrives as a message, upon which the list
 * builds new entries and the button checks again whether anything is left to claim.
 */
#include "game/screens/missions/MissionList.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/screens/missions/MissionFace.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

// The full width has to be read before UpdateInfo first changes it. Read later, it would be a
// width already shortened, and the bar would shrink with each update.
void MissionRow::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    _gageMaxWidth = Gage->GetWidth();
}

void MissionRow::UpdateInfo() {
    _info = _data.As<MissionEntry>();
    Icon->Sprite = ResourceLoad::GetIcon(GetIconName());
    Name->SetText(_info->Name);
    Explanation->SetText(_info->Explanation);
    RewardInfo->Set(_info->RewardCurrencyID, _info->RewardID, _info->RewardCount);

    const MissionFace face = FaceOf(_info->Complete, _info->Finish);
    ShowFace(face, Shortcut, Receive, Complete);
    GageValue->SetText(Format("{0}/{1}", _info->CurGage, _info->MaxGage));
    // A full width of 200 with 3 of 10 gives 60.
    Gage->SetWidth(_gageMaxWidth * ShareOf(_info->CurGage, _info->MaxGage));
    GageImage->Sprite = face == MissionFace::GoThere ? GageSprite_Normal : GageSprite_Complete;
}

// ShowFace leaves at most one of these objects active, so the visible face decides what the tap
// does. A claimed row does nothing.
void MissionRow::OnClickImpl() {
    if (Receive->IsActive()) OnClickReceive();
    else if (Shortcut->IsActive()) OnClickShortcut();
}

String MissionRow::GetIconName() const {
    return GameUtil::GetContentIconName(Type_ContentResources::Achievement, _info->Type);
}

// The request goes through the list's one RewardClaim, so a tap on another row is ignored while a
// claim is open, and the request does not depend on this row.
void MissionRow::OnClickReceive() {
    GetComponentInParent<MissionList>()->Claim(_info->ID);
}

void MissionRow::OnClickShortcut() {
    MissionBook::GoToPlaceOf(_info->Type);
}

MissionList::MissionList(MissionBook::Kind kind, const ListLayout& layout) : _kind(kind), _layout(layout) {}

void MissionList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Response_Net_Packet, Event_TextManager_ChangedLanguage});
}

void MissionList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The entries hold finished texts, so a new language means describing them again.
    if (msgID == Event_TextManager_ChangedLanguage) CreateList();
    if (msgID == Response_Net_Packet && MissionBook::IsClaim(_kind, data)) OnClaimed();
}

void MissionList::CreateList() {
    if (!_userData) return;
    _missionInfos = MissionBook::Describe(_kind, _userData);
    Refill(_layout, _missionInfos);
}

void MissionList::Claim(int id) {
    MissionBook::Claim(_kind, id, _claim);
}

void MissionList::OnClaimed() {
    CreateList();
}

MissionClaimAllButton::MissionClaimAllButton(MissionBook::Kind kind) : _kind(kind) {}

void MissionClaimAllButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void MissionClaimAllButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Response_Net_Packet && MissionBook::IsClaim(_kind, data)) UpdateButtonState();
}

// Without player data the button shows as disabled. Enable may be null, but Disable must be set.
void MissionClaimAllButton::UpdateButtonState() {
    const bool canClaim = _userData && MissionBook::CanClaimAny(_kind, _userData);
    if (Enable) Enable->SetActive(canClaim);
    Disable->SetActive(!canClaim);
}

void MissionClaimAllButton::OnClickImpl() {
    MissionBook::ClaimAll(_kind, _claim);
}
