/*
 * Decides which face the guild window shows: the joined tab, the tab for players without a guild,
 * or a notice that the server cannot be reached. Signing in starts it, and the answer, later
 * pushes of guild data and the player's own leaving or deleting all end in SetGuildTap, which
 * makes the switch. _isLeaveCheck tells a wanted departure from an expulsion. Closing the window
 * and starting the guide are merely marked as due, and OnFrame carries them out once the window is
 * in front.
 */
#include "game/screens/guild/UIGuild_Window.h"

#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/MissionPackets.h"
#include "game/player/Data_User.h"
#include "game/player/guild/Data_Guild.h"
#include "game/screens/guild/GuildParts.h"
#include "game/screens/guild/hall/UIGuild_JoinedWIndow.h"
#include "game/screens/guild/hall/UIGuild_ListHistory.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

void UIGuild_Window::AwakeImpl() {
    UIBase::AwakeImpl();
    // Nothing shows until the sign-in is answered or fails. OnFailure relies on this to tell a
    // first sign-in from a repeated one.
    for (const Ref<GameObject>& part : {JoinedTab, UnJoinedTab, Unreachable}) part->SetActive(false);
    SignIn();
    SendMessage(Request_Net_Packet, New<Packet_Achievements>());
}

void UIGuild_Window::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Net_UpdateGuildData, Response_Net_Guild, Request_Net_Guild, Call_Guild_Request,
                 Response_Net_GuildError, Response_Net_Error, Event_Net_GuildError, Event_Net_LobbyServerConnected});
}

void UIGuild_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Failures leave here, so the two error messages in the switch's scope reach it just when they
    // carry no guild packet.
    if (IsGuildFailure(msgID, data)) return OnFailure(data.As<GuildPacket_Base>());
    switch (msgID) {
    // The window also hears requests on their way out. The |= keeps the mark when other requests
    // follow a leave before its answer.
    case Request_Net_Guild: _isLeaveCheck |= data.Is<GuildPacket_Leave>(); break;
    case Response_Net_Guild: return OnAnswer(data.As<GuildPacket_Base>());
    case Event_Net_GuildError: // the answer is overdue, and still makes up for it
        // An overdue sign-in is treated as failed for now; if the answer comes later, OnSignedIn
        // replaces the notice with the right tab.
        if (data.Is<GuildPacket_LogIn>()) OnFailure(data.As<GuildPacket_Base>());
        break;
    case Event_Net_UpdateGuildData: return OnGuildPushed(data.As<Data_Guild>());
    case Event_Net_LobbyServerConnected: return SignIn(); // what was pushed meanwhile is lost
    case Call_Guild_Request:
        // Kept for the end of the next sign-in, successful or not, when ReturnToRequests uses it
        // up.
        _isEndRequest = !JoinedTab->IsActive(); // which otherwise opens them itself
        _requestPlayIndex = data.As<int>().value_or(0);
        break;
    default: break;
    }
}

void UIGuild_Window::SetUserData(const Ref<Data_User>& userData) {
    JoinedTab->GetComponent<UIGuild_JoinedWIndow>()->SetUserInfo(userData);
}

void UIGuild_Window::SignIn() {
    SendMessage(Request_Net_Guild, New<GuildPacket_LogIn>());
}

void UIGuild_Window::OnAnswer(const Ref<GuildPacket_Base>& packet) {
    if (const auto signIn = packet.As<GuildPacket_LogIn>()) return OnSignedIn(signIn);
    // Any other answer proves that the server can be reached again, so the sign-in is repeated in
    // place of the notice.
    if (Unreachable->IsActive()) SignIn(); // which this request had kept from leaving
    const bool hasLeft = packet->PacketID == GuildPacketID::Leave;
    if (!hasLeft && packet->PacketID != GuildPacketID::Delete) return;
    _isLeaveCheck = false;
    // Leaving and deleting end alike, without a guild; just the toast differs. Other answers
    // change no tab here.
    SetGuildTap(nullptr);
    ShowGuildToast(hasLeft ? "ui_alarm_leave_guild" : "ui_alarm_deleted_guild");
}

void UIGuild_Window::OnSignedIn(const Ref<GuildPacket_LogIn>& packet) {
    Ref<Data_Guild> guild;
    // An info with an empty id means no guild, just as a missing one does, and leaves guild null.
    if (const Ref<GuildInfo> info = packet->Response->Guild; info && !info->guild_id.IsEmpty()) {
        guild = New<Data_Guild>();
        guild->Set(info);
    }
    // The tab is set before the requests open, so that the window beneath them already shows the
    // right state.
    SetGuildTap(guild);
    ReturnToRequests(guild);
}

void UIGuild_Window::OnFailure(const Ref<GuildPacket_Base>& packet) {
    // The player stays in the guild, so a later push without them counts as an expulsion again.
    if (packet->PacketID == GuildPacketID::Leave) _isLeaveCheck = false;
    if (packet->PacketID != GuildPacketID::LogIn) return;
    // A repeated sign-in that fails leaves the tab already on show alone; the notice appears when
    // there is neither.
    Unreachable->SetActive(!JoinedTab->IsActive() && !UnJoinedTab->IsActive());
    ReturnToRequests(nullptr);
}

// The battle has closed the curtain, and it is the requests that lift it.
void UIGuild_Window::ReturnToRequests(const Ref<Data_Guild>& guild) {
    // The flag is taken down at once, so a late answer after a failure does not open the requests
    // a second time.
    if (!std::exchange(_isEndRequest, false)) return;
    // Without a guild there are no requests to open, so the curtain is lifted from here.
    if (!guild) return SendMessage(Call_ChangeAction_Hide);
    OpenScreen(WindowUIName::GuildRequest,
               {{Event_Guild_Request_Enter, guild}, {Event_Guild_Request_Index, _requestPlayIndex}});
}

void UIGuild_Window::OnGuildPushed(const Ref<Data_Guild>& guild) {
    if (!guild || !guild->GetMemberData(_userData->UserId())) {
        // Data of a guild that lacks the player means expulsion if they were shown as joined and
        // had not asked to leave. Otherwise the tab changes quietly, and for a leave the toast
        // comes with its answer.
        if (guild && JoinedTab->IsActive() && !_isLeaveCheck) return KickCheck(guild);
        return SetGuildTap(nullptr);
    }
    // Must be asked before SetGuildTap hides the unjoined tab. The owner is left out, so a guild's
    // founder is not told of having joined it.
    if (UnJoinedTab->IsActive() && guild->OwnerID != _userData->UserId())
        ShowToast(WithoutTagEffects(guild->Name) + " " + TextManager::GetText("ui_alarm_join_guild"));
    SetGuildTap(guild);
    SendMessage(Call_ContentNotice_Update); // for the mark of waiting applicants
}

void UIGuild_Window::SetGuildTap(const Ref<Data_Guild>& guild) {
    Unreachable->SetActive(false);
    // The joined tab is switched on before it is given the guild's data.
    JoinedTab->SetActive(bool(guild));
    UnJoinedTab->SetActive(!guild);
    _guideIsDue = bool(guild);
    if (!guild) return;
    JoinedTab->GetComponent<UIGuild_JoinedWIndow>()->SetGuildData(guild);
    SendMessage(Event_Guild_Popup, guild);
}

void UIGuild_Window::KickCheck(const Ref<Data_Guild>& guild) {
    // Does nothing while the player is still a member, so it can be called with any guild data.
    if (!guild || guild->GetMemberData(_userData->UserId())) return;
    SetGuildTap(nullptr);
    SendMessage(Event_Guild_Popup, guild); // on which the popups over the window close
    ShowGuildToast("ui_alarm_kick_guild");
    HistoryList->ClearHistory();
    // Set after SetGuildTap(nullptr), which has also cancelled a guide that was due. The closing
    // waits for OnFrame, as popups may still cover the window.
    _closeIsDue = true;
}

bool UIGuild_Window::IsInFront() const {
    // The last child of the parent counts as the front: of 3 children, the one at index 2.
    return GetGameObject()->GetSiblingIndex() == GetGameObject()->GetParent()->GetChildCount() - 1;
}

void UIGuild_Window::OnFrame() {
    // While something lies over the window, both marks stay set and are tried again on the next
    // frame.
    if (!(_closeIsDue || _guideIsDue) || !IsInFront()) return;
    if (std::exchange(_closeIsDue, false)) CloseScreen(Timing::AtOnce);
    if (std::exchange(_guideIsDue, false)) GameUtil::CheckAndGoTutorial(ID_EnterTutorial::GuildJoin);
}
