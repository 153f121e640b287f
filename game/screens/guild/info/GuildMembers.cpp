/*
 * Fills the list of guild members and the list of applicants, and runs the panel through which the
 * owner promotes, demotes, exiles or hands over to a member. SetMemberList wraps each member in a
 * record with the grade and the viewer's rights. A row's modify button sends that record back as
 * Event_Guild_MemberSetting, and the list opens the panel with it. The panel closes itself, asks
 * for confirmation and then sends the packet. Applicants get no such record: their rows work on
 * the user data directly and send the answer at once.
 */
#include "game/screens/guild/info/GuildMembers.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/screens/guild/GuildParts.h"

using enum MessageID;
using namespace Network;

namespace {

using MemberRow = UIGuild_List_ItemMember::Info_GuildMember;
using Grade = MemberRow::GuildGrade;

// The owner is tested first, so an owner whose id also stands in Managers still gets the owner's
// grade.
Grade GradeOf(const Ref<Data_GuildUser>& member, const Ref<Data_Guild>& guild) {
    if (member->UserID == guild->OwnerID) return Grade::Onwer;
    return guild->Managers.Contains(member->UserID) ? Grade::SubOwner : Grade::Normal;
}

// A template over the row type, since the member row and the applicant row each declare these four
// fields themselves. Renaming one of them in either class stops this from compiling.
void ShowPerson(const auto& row, const Data_GuildUser& person) {
    row.Name->SetText(person.Name);
    row.Level->SetText(FormatValue(person.Level));
    row.Power->SetText(GameUtil::ToPowerText(person.AttackPower));
    ShowProfileHero(row.Portrait, person.ProfileZovurariID);
}

} // namespace

void UIGuild_ListMember::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Event_Guild_MemberSetting);
}

void UIGuild_ListMember::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The type of the data decides here, not msgID: a message that brings no MemberRow goes no
    // further than the base class.
    const auto row = data.As<MemberRow>();
    if (!row) return;
    MemberSetting->SetActive(true);
    // The rows come from SetMemberList, which stores _data first, so the guild is known by the
    // time a row can send this message.
    MemberSetting->GetComponent<UIGuild_MemberSetting>()->SetMemberInfo(row->Data, _data);
}

void UIGuild_ListMember::SetMemberList(const Ref<Data_Guild>& data, const String& myID) {
    _data = data;
    List<Ref<MemberRow>> rows;
    for (const Ref<Data_GuildUser>& member : data->Members) {
        const auto row = New<MemberRow>();
        row->Data = member;
        row->Grade = GradeOf(member, data);
        row->MyID = myID;
        row->ModifyAble = data->OwnerID == myID;
        // Members stored as owner O, ordinary A, manager S give [O], then [O, A], and S goes in at
        // 1 for [O, S, A]. A further manager T also goes in at 1, ahead of S. On a list of just
        // [O] a manager is appended, which is the same place.
        if (row->Grade == Grade::Onwer) rows.Insert(0, row);
        else if (row->Grade == Grade::SubOwner && rows.Count() >= 2) rows.Insert(1, row);
        else rows.Add(row);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, rows);
}

void UIGuild_List_ItemMember::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Event_Guild_Donation);
    ButtonModify->Clicked.Add(this, &UIGuild_List_ItemMember::OnClickModify);
}

void UIGuild_List_ItemMember::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    // The row draws itself again because the donation may be this member's. Until UpdateInfo has
    // run once, _info is null and there is nothing to redraw.
    if (msgID == Event_Guild_Donation && _info) UpdateInfo();
}

void UIGuild_List_ItemMember::UpdateInfo() {
    // The row must have been filled with an Info_GuildMember, since the result of the cast is used
    // at once.
    _info = _data.As<Info_GuildMember>();
    const Data_GuildUser& member = *_info->Data;
    const bool isMe = member.UserID == _info->MyID;
    ShowPerson(*this, member);
    // TextColor needs at least two entries for these indexes.
    Name->SetColor(TextColor[isMe ? 0 : 1]);
    Contribution->SetText(GameUtil::ToNumberText(member.GuildExp));
    // The age is worked out at the moment of drawing and does not tick; it moves on with the next
    // UpdateInfo.
    LastTime->SetText(TextManager::GetText("ui_history_lasttime_check") +
                      ToAgeText(DateTime::Now() - member.LastTime()));
    OwnerMark->SetActive(_info->Grade == Grade::Onwer);
    SubOwnerMark->SetActive(_info->Grade == Grade::SubOwner);
    // When owner O looks at the list, O's own row has isMe true and gets no button, while A's row
    // gets one. For other viewers ModifyAble is false in each row, so no button shows at all.
    Modify->SetActive(_info->ModifyAble && !isMe);
}

void UIGuild_List_ItemMember::OnClickModify() {
    SendMessage(Event_Guild_MemberSetting, _info);
}

// The owner's panel

void UIGuild_MemberSetting::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Call_BackKey_Back);
    ButtonBack->Clicked.Add(this, &UIGuild_MemberSetting::OnClickExit);
    ButtonExit->Clicked.Add(this, &UIGuild_MemberSetting::OnClickExit);
    ButtonMendateOwner->Clicked.Add(this, &UIGuild_MemberSetting::OnClickMendateOwner);
    ButtonMendateSubOwner->Clicked.Add(this, &UIGuild_MemberSetting::OnClickMendateSubOwner);
    ButtonDemote->Clicked.Add(this, &UIGuild_MemberSetting::OnClickMendateDemote);
    ButtonExile->Clicked.Add(this, &UIGuild_MemberSetting::OnClickExile);
}

void UIGuild_MemberSetting::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // The message names the object it is meant for, so other screens that were registered for the
    // back key do not close this one.
    if (msgID == Call_BackKey_Back && data.As<String>() == GetGameObject()->GetName())
        GetGameObject()->SetActive(false);
}

void UIGuild_MemberSetting::OnEnable() {
    // The name is the key here, in OnDisable and in OnMessage. Renaming the object while the panel
    // is open would break the match.
    SendMessageImmediate(Call_BackKey_Register, GetGameObject()->GetName());
}

void UIGuild_MemberSetting::OnDisable() {
    SendMessageImmediate(Call_BackKey_Unregister, GetGameObject()->GetName());
}

void UIGuild_MemberSetting::SetMemberInfo(const Ref<Data_GuildUser>& info, const Ref<Data_Guild>& data) {
    _info = info;
    // The owner's own row offers no modify button, so two cases remain. A manager can be made
    // owner or be demoted; an ordinary member can only be made a manager, and must be one before
    // ownership can pass to him. Exile is open for both.
    const bool isManager = data->Managers.Contains(info->UserID);
    Name->SetText(info->Name);
    Contribution->SetText(FormatValue(info->GuildExp));
    Position->SetText(TextManager::GetText(isManager ? "ui_guild_subowner" : "ui_guild_member"));
    MendateOwner->SetActive(isManager);
    Demote->SetActive(isManager);
    MendateSubOwner->SetActive(!isManager);
}

void UIGuild_MemberSetting::OnClickExit() {
    PlayGuildClick();
    GetGameObject()->SetActive(false);
}

void UIGuild_MemberSetting::OnClickMendateOwner() {
    Confirm("ui_guild_mendate_owner", "ui_warning_mendate_owner", New<GuildPacket_Ownership>());
}

void UIGuild_MemberSetting::OnClickMendateSubOwner() {
    Confirm("ui_guild_mendate_subowner", "ui_warning_mendate_subowner", New<GuildPacket_Promote>());
}

void UIGuild_MemberSetting::OnClickMendateDemote() {
    Confirm("ui_guild_demote", "ui_warning_demote", New<GuildPacket_Depromote>());
}

void UIGuild_MemberSetting::OnClickExile() {
    Confirm("ui_exile", "ui_warning_exile", New<GuildPacket_Kick>());
}

void UIGuild_MemberSetting::Confirm(const String& titleKey, const String& warningKey,
                                    const Ref<Network::GuildPacket_Base>& request) {
    // Closes the panel before the question appears, with the click sound that OnClickExit plays.
    OnClickExit();
    // The id goes into the packet before the question is asked. The answer therefore concerns this
    // member, even if _info has changed by then.
    request->SetRequestObject_String(_info->UserID);
    AskGuildQuestion(titleKey, _info->Name, warningKey,
                     {this, [this, request] { SendMessage(Request_Net_Guild, request); }});
}

// The applicants

void UIGuild_ListWaiting::SetWaitingList(const Ref<Data_Guild>& data) {
    // The applicants themselves are the row data, which is why the row's UpdateInfo casts to
    // Data_GuildUser and not to a record.
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, data->WaitingMembers);
    WaitingCount->SetText(Format("{0}/{1}", data->WaitingMembers.Count(), GameDefine::Guild_Max_People));
}

void UIGuild_List_ItemWaiting::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    ButtonAccept->Clicked.Add(this, &UIGuild_List_ItemWaiting::OnClickAccept);
    ButtonReject->Clicked.Add(this, &UIGuild_List_ItemWaiting::OnClickReject);
}

void UIGuild_List_ItemWaiting::UpdateInfo() {
    _info = _data.As<Data_GuildUser>();
    ShowPerson(*this, *_info);
}

void UIGuild_List_ItemWaiting::OnClickAccept() {
    PlayGuildClick();
    // Sent without a question, unlike the owner's actions on a member. The row stays until
    // SetWaitingList is called with the changed guild.
    RequestGuild<GuildPacket_Approve>(_info->UserID);
}

void UIGuild_List_ItemWaiting::OnClickReject() {
    PlayGuildClick();
    RequestGuild<GuildPacket_Refuse>(_info->UserID);
}
