/*
 * Shows one guild and offers what the player's role allows. Event_Guild_Popup brings either the
 * player's own guild, shown at once, or an id, for which the guild is requested and shown when
 * OnAnswer receives it. Both ways end in SetGuildInfo, which fills the labels and both lists and
 * then sets the buttons by role. Answers and failures pass through OnMessage, which also drives
 * the rejection of all applicants, one request after another. Once Close has been called, further
 * messages are ignored.
 */
#include "game/screens/guild/info/UIGuild_InfoWindow.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/screens/guild/info/GuildMembers.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/ScreenCloser.h"

using enum MessageID;
using namespace Network;

void UIGuild_InfoWindow::AwakeImpl() {
    UIBase::AwakeImpl();
    // Nothing is known about a guild yet; SetGuildInfo brings the window up.
    MainWindow->SetActive(false);
    InfoSetting->SetActive(false);
    ShowApplicants(false);
}

void UIGuild_InfoWindow::AddMessageListener() {
    using Self = UIGuild_InfoWindow;
    UIBase::AddMessageListener();
    AddListener({Event_Guild_Popup, Response_Net_Guild, Response_Net_GuildError, Response_Net_Error});
    // Pairs each button with its method, so that the loop can add the click sound in one place.
    // The way back from the applicants shares its handler with the members' tab.
    const std::pair<Ref<Button>, void (Self::*)()> handlers[] = {
        {ButtonWaitingConfirm, &Self::OnClickWaitingConfirm},
        {ButtonGuildMember, &Self::OnClickGuildMember},
        {ButtonWaitingConfirmCancel, &Self::OnClickGuildMember},
        {ButtonDeleteGuild, &Self::OnClickDeleteGuild},
        {ButtonSecessionGuild, &Self::OnClickSecession},
        {ButtonAllReject, &Self::OnClickAllReject},
        {ButtonModiySetting, &Self::OnClickModifySetting},
        {ButtonModifyNotice, &Self::OnClickModifyNotice},
        {ButtonModifyMessage, &Self::OnClickModifyMessage},
        {ButtonApplyJoin, &Self::OnClickApplyJoin},
        {ButtonCancelJoin, &Self::OnClickCancelJoin},
    };
    for (const auto& [button, handler] : handlers) {
        // The handler is captured by value, since the array is gone when this method returns.
        button->Clicked.Add(this, [this, handler] {
            PlayGuildClick();
            (this->*handler)();
        });
    }
}

void UIGuild_InfoWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Closing may take longer than this call. Without this check a late answer could still fill
    // the window or send new requests.
    if (_closing) return;
    if (const auto ended = data.As<GuildPacket_Base>()) AskAgainAfter(ended);
    // Noted for failures too, and before OnFailure or OnAnswer runs. Both can lead back to
    // AllReject, which would otherwise pick the same applicant again. The first request object is
    // the applicant's id.
    if (const auto refusal = data.As<GuildPacket_Refuse>()) _doneWith.Add(refusal->RequestObjects[0].ToString());
    if (IsGuildFailure(msgID, data)) return OnFailure(data.As<GuildPacket_Base>(), msgID == Response_Net_GuildError);
    if (msgID == Response_Net_Guild) return OnAnswer(data.As<GuildPacket_Base>());
    if (msgID != Event_Guild_Popup) return;
    // The id is stored as part of the call, so that IsAboutThis can recognise the answer and
    // AskAgainAfter can repeat the question.
    if (data.Is<String>()) RequestGuild<GuildPacket_GuildInfo>(_guildID = data.As<String>());
    if (const auto guild = data.As<Data_Guild>()) OnOwnGuild(guild);
}

void UIGuild_InfoWindow::OnOwnGuild(const Ref<Data_Guild>& guild) {
    _data = guild;
    _guildID = guild->GuildID;
    // Draws first and checks afterwards: a player who is no longer a member sees the window close.
    SetGuildInfo(MemberCheck());
    KickCheck();
}

bool UIGuild_InfoWindow::IsAboutThis(const Ref<GuildPacket_Base>& packet) const {
    // Works for packets that were sent with a guild's id, such as GuildInfo, Join and JoinCancel.
    // A Refuse carries an applicant's id and does not match.
    return packet->RequestObjects.Contains(_guildID);
}

// An overdue request keeps others from leaving, this window's question among them.
void UIGuild_InfoWindow::AskAgainAfter(const Ref<GuildPacket_Base>& ended) {
    // Asks only while there is an id but no guild yet. A packet about this very guild is left out,
    // or a failed question would repeat itself without end.
    if (!_data && !_guildID.IsNone() && !IsAboutThis(ended)) RequestGuild<GuildPacket_GuildInfo>(_guildID);
}

void UIGuild_InfoWindow::OnAnswer(const Ref<GuildPacket_Base>& packet) {
    switch (packet->PacketID) {
    case GuildPacketID::GuildInfo:
        if (!IsAboutThis(packet)) return;
        // A new object takes the place of the old one, so whoever still holds the former guild
        // does not see it change.
        _data = New<Data_Guild>();
        _data->Set(packet.As<GuildPacket_GuildInfo>()->Response->Guild);
        SetGuildInfo(MemberCheck());
        // Picks up a rejection run that OnFailure interrupted to load the guild again.
        return GoOnRejecting();
    case GuildPacketID::Join:
        // The toast appears for another guild's answer too, but only an answer about this one
        // closes the window.
        if (IsAboutThis(packet)) Close();
        return ShowGuildToast("ui_alarm_apply_join");
    case GuildPacketID::JoinCancel:
        if (IsAboutThis(packet)) Close();
        return ShowGuildToast("ui_alarm_cancel_join");
    case GuildPacketID::Refuse: return GoOnRejecting();
    default: break;
    }
}

// A refusal means that the guild is not as it is shown. Asking for it may be refused too, and must end there.
void UIGuild_InfoWindow::OnFailure(const Ref<GuildPacket_Base>& packet, bool wasRefused) {
    // _isKicking stays as it is on this path, so the run goes on when the guild arrives. Any other
    // failure, a refused GuildInfo included, ends the run below.
    if (wasRefused && _data && packet->PacketID != GuildPacketID::GuildInfo)
        return RequestGuild<GuildPacket_GuildInfo>(_data->GuildID);
    _isKicking = false;
}

bool UIGuild_InfoWindow::MemberCheck() const {
    return bool(_data->GetMemberData(_userData->UserId()));
}

void UIGuild_InfoWindow::KickCheck() {
    if (!MemberCheck()) Close(); // the window below tells the player why
}

void UIGuild_InfoWindow::Close() {
    // exchange returns the old value, so the first call adds the ScreenCloser and later calls do
    // nothing.
    if (!std::exchange(_closing, true)) GetGameObject()->GetOrAddComponent<ScreenCloser>();
}

// What is shown

void UIGuild_InfoWindow::SetGuildInfo(bool isJoined) {
    // Needs _data to be set; both callers assign it just before.
    MainWindow->SetActive(true);
    GuildName->SetText(_data->Name);
    GuildNotice->SetText(_data->Notice);
    GuildIntroduction->SetText(_data->Message);
    GuildLevel->SetText(Format("Lv{0}", _data->Level()));
    ShowGuildExp(_data, GuildExt, ExpProgress);
    GuildMemberStatus->SetText(Format("{0}/{1}", _data->Members.Count(), GameDefine::Guild_Max_People));
    JoinShape->SetText(TextManager::GetText(GuildSelector::ShapeKey(_data->IsPublic)));
    // A level without a key of its own leaves the label as it was.
    if (const String limit = GuildSelector::LimitKey(_data->UserLevel); !limit.IsNone())
        JoinLimit->SetText(TextManager::GetText(limit));
    ShowOwner();
    MemberList->SetMemberList(_data, _userData->UserId());
    WaitingList->SetWaitingList(_data);
    ShowActions(isJoined);
}

void UIGuild_InfoWindow::ShowOwner() {
    // The owner may be missing from the member data. The texts are then cleared, while the
    // portrait is left alone.
    const Ref<Data_GuildUser> owner = _data->GetMemberData(_data->OwnerID);
    OwnerName->SetText(owner ? owner->Name : "");
    OwnerLevel->SetText(owner ? FormatValue(owner->Level) : "");
    OwnerPower->SetText(owner ? GameUtil::ToPowerText(owner->AttackPower) : "");
    if (owner) ShowProfileHero(OwnerPortrait, owner->ProfileZovurariID);
}

void UIGuild_InfoWindow::ShowActions(bool isJoined) {
    const String me = _userData->UserId();
    // An owner gets the editing parts, the applicants and the dissolving. A manager gets the
    // applicants and may leave. An ordinary member may only leave. Someone from outside sees
    // either the request to join or its withdrawal, depending on whether he is on the waiting
    // list.
    const bool isOwner = isJoined && _data->OwnerID == me;
    const bool mayAdmit = isOwner || (isJoined && _data->Managers.Contains(me));
    const bool hasApplied = !isJoined && _data->GetWaitingMemberData(me);

    for (const auto& part : {ModifyGuildSetting, ModifyNotice, ModifyMessage, DeleteGuild}) part->SetActive(isOwner);
    // While the settings panel is open this button stays hidden; the panel brings it back itself
    // after a save.
    ModifySetting->SetActive(isOwner && !InfoSetting->IsActive());
    ConfirmWaiting->SetActive(mayAdmit);
    SecessionGuild->SetActive(isJoined && !isOwner);
    ApplyJoin->SetActive(!isJoined && !hasApplied);
    CancelJoin->SetActive(hasApplied);
    // A manager who is demoted while looking at the applicants is taken back to the members.
    if (!mayAdmit) ShowApplicants(false);
}

// Switches both groups together, so that one list and its lit tab show at a time.
void UIGuild_InfoWindow::ShowApplicants(bool shown) {
    for (const auto& part : {WaitingConfirm, WaitingConfirmCancel, ApplicantsChosen}) part->SetActive(shown);
    for (const auto& part : {GuildMember, MembersChosen}) part->SetActive(!shown);
}

void UIGuild_InfoWindow::OnClickWaitingConfirm() {
    ShowApplicants(true);
}

void UIGuild_InfoWindow::OnClickGuildMember() {
    ShowApplicants(false);
}

// Coming and going

void UIGuild_InfoWindow::OnClickApplyJoin() {
    // The waiting time after leaving a guild is checked before the level, and each obstacle ends
    // the attempt before a question is asked.
    if (const int barred = _userData->TimeLeftUntilGuildRestrict(); barred > 0)
        return ShowToast(ToWaitText("ui_left_guild_restrict_time", barred));
    if (_userData->Level < _data->UserLevel) return ShowGuildNotice("ui_guild_level_limit", "ui_waring_guild_level");
    // The id is copied into the callback, since _data may be replaced while the question is open.
    AskGuildQuestion("ui_request_join", _data->Name, "ui_request_guildjoin",
                     {this, [id = _data->GuildID] { RequestGuild<GuildPacket_Join>(id); }});
}

void UIGuild_InfoWindow::OnClickCancelJoin() {
    AskGuildQuestion("ui_cancel_guild", _data->Name, "ui_requsest_cancel_join",
                     {this, [id = _data->GuildID] { RequestGuild<GuildPacket_JoinCancel>(id); }});
}

// It is the guild's window that tells the player, once the server has agreed.
void UIGuild_InfoWindow::OnClickSecession() {
    const auto leave = [this] {
        using Analytics = GameAnalyticsManager;
        Analytics::Instance()->DesignEvent(Analytics::Event1::Guild, Analytics::Event2::Leave, "On");
        SendMessage(Request_Net_Guild, New<GuildPacket_Leave>());
        // The request goes out first. After Close this window ignores the answer.
        Close();
    };
    AskGuildQuestion("ui_guild_secession", nullptr, "ui_warning_secession_guild", {this, leave});
}

void UIGuild_InfoWindow::OnClickDeleteGuild() {
    // The owner must be the last member left: with two members the notice appears, with one the
    // question.
    if (_data->Members.Count() > 1) return ShowGuildNotice("ui_guild_dissolution", "ui_cant_dissection_guild");
    const auto dissolve = [this] {
        SendMessage(Request_Net_Guild, New<GuildPacket_Delete>());
        Close();
    };
    AskGuildQuestion("ui_guild_dissolution", nullptr, "ui_warning_dissection_guild", {this, dissolve});
}

// Running the guild

void UIGuild_InfoWindow::OnClickAllReject() {
    // A new run tries everyone again, including applicants whose refusal failed earlier.
    _doneWith.Clear();
    AllReject();
}

// The changed guild may come later than the answer, and the server may insist on an applicant.
void UIGuild_InfoWindow::AllReject() {
    // With A, B and C waiting, A is refused first. Its answer puts A into _doneWith, so the next
    // search finds B even if the list still holds A. After C nothing is found, _isKicking becomes
    // false and the run ends. An empty list ends it at once.
    const auto next =
        _data->WaitingMembers.Find([this](const auto& applicant) { return !_doneWith.Contains(applicant->UserID); });
    _isKicking = bool(next);
    if (next) RequestGuild<GuildPacket_Refuse>(next->UserID);
}

void UIGuild_InfoWindow::GoOnRejecting() {
    // Refuse answers also come from the reject button of a single row; without a run in progress
    // they must not start one.
    if (_isKicking) AllReject();
}

void UIGuild_InfoWindow::OnClickModifySetting() {
    InfoSetting->SetActive(true);
    ModifySetting->SetActive(false);
    InfoSetting->GetComponent<UIGuild_GuildInfo_Setting>()->SetInfo(_data);
}

void UIGuild_InfoWindow::OnClickModifyNotice() {
    OpenEditor(UIGuild_Popup_Change::ChangeType::Notice);
}

void UIGuild_InfoWindow::OnClickModifyMessage() {
    OpenEditor(UIGuild_Popup_Change::ChangeType::Message);
}

void UIGuild_InfoWindow::OpenEditor(UIGuild_Popup_Change::ChangeType type) {
    const auto info = New<UIGuild_Popup_Change::ChangeInfo>();
    info->Data = _data;
    info->Type = type;
    // The popup learns its guild and which text to edit from this message alone.
    OpenPopup(WindowUIName::GuildChangePopup, {{Event_Guild_ChangeInfo, info}});
}
