// From the touch on the title to a complete copy of the account.

#include "engine/device/Device.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/start/InitMgr.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/UserController.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/managers/SDKLoginManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using namespace Network;

namespace {

using Key = SaveManager::Key;

/// The answer to each of these asks for the next.
template <class Answered, class... Rest>
struct Chain {
    // Tells whether the packet is a link of the chain at all. For the last link the fold over an
    // empty `Rest` is false, which leaves just the first test.
    static bool Holds(const Ref<Packet_Base>& packet) { return packet.As<Answered>() || (packet.As<Rest>() || ...); }

    /// None after the last.
    static Ref<Packet_Base> After(const Ref<Packet_Base>& packet) {
        // The last link gives null without looking at the packet, so a packet foreign to the chain
        // ends in null too; ask `Holds` first, or it would pass for the end of the login. An
        // answered `Packet_Heroes` fails the test for `Packet_Login`, matches one link further and
        // yields a new `Packet_StageInfo`. The test has to be `if constexpr`, since `Chain` can't
        // be instantiated with no types.
        if constexpr (sizeof...(Rest) == 0) return nullptr;
        else return packet.As<Answered>() ? Chain<Rest...>::Begin() : Chain<Rest...>::After(packet);
    }

    // The request goes out as its constructor leaves it, so a packet that needs fields filled in
    // can't simply be added as a later link. `Packet_Login` can stand first because `NetLogin`
    // fills and sends it.
    static Ref<Packet_Base> Begin() { return New<Answered>(); }
};

using LoginChain = Chain<Packet_Login, Packet_Heroes, Packet_StageInfo, Packet_Achievements, Packet_Notices,
                         Packet_UserAttendances, Packet_GameEvents, Packet_GetVaults, Packet_EventMissions>;

void LogLogin(const UserInfo& info) {
    LogManager::Log(Format("NetLoginOK: user_id={0}, name={1}", info.user_id, info.name));
    if (!Device::IsMobile()) return;
    LogManager::Log(Format("NetLoginOK: user_id={0}, name={1}, ctime={2}, ptotal={3}, actived={4}", info.user_id,
                           info.name, info.create_user_time, info.pay_total_amount, info.role_active_days));
}

void AdoptSetting(const Ref<ServerSetting>& setting) {
    GameDefine::Instance()->ServerSetting = setting;
    GameUtil::UpdateServerTime();
}

// The way is cleared before the popup opens, and the message about the maintenance goes out at
// once after it, so its listeners act with the popup already requested.
void ShowMaintenance(MessageListener& sender, const String& text) {
    sender.SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_popup_warning);
    InputEventController::ClearWayForLastDialog();
    OpenPopup(WindowUIName::Inspection, {{MessageID::Event_Inspection_SetInfo, text}}, Timing::AtOnce);
    sender.SendMessageImmediate(MessageID::Event_Net_ServiceMaintenance);
}

void ShowClientTooOld() {
    InputEventController::ClearWayForLastDialog();
    ShowOKDialog(TextManager::GetText("ui_different_server_version"), {nullptr, GameUtil::ApplicationQuit},
                 Timing::AtOnce);
}

} // namespace

// Nothing here goes on to `NetLogin`. That happens in `AcceptAccount`, when the answer
// `AccountNimbla` brings an account with a credential.
void UserController::NimblaLogin() {
    GameAnalyticsManager::Instance()->ProgressionEvent_Login(ProgressionStatus::Start);
    GameNimblaMgr::CallSDKLoginWithUI();
}

void UserController::GuestLogin() {
    GameAnalyticsManager::Instance()->ProgressionEvent_Login(ProgressionStatus::Start);
    // The device's id is stored at the first guest login and the stored one is used from then on,
    // so the guest keeps the same account even if the device later reports another id.
    if (SaveManager::GetString(Key::DID).IsEmpty()) SaveManager::SetString(Key::DID, Device::GetUniqueId());

    const auto packet = New<Packet_Guest>();
    packet->Request->account_id = SaveManager::GetString(Key::DID);
    SendMessage(MessageID::Request_Net_Packet, packet);
}

// Reached from `AcceptAccount` and, for the other kind of account, when the check of the server
// has succeeded. The answer arrives in `OnLogin`, which starts the chain of further requests.
void UserController::NetLogin() {
    const auto packet = New<Packet_Login>();
    packet->Request->platform = Device::GetPlatformName();
    packet->Request->os = Device::GetOperatingSystem();
    packet->Request->device = Device::GetModel();
    SendMessage(MessageID::Request_Net_Packet, packet);
}

// The last stop of each answer. An answer of an unexpected type becomes null in the cast and is
// passed over with true, so the screens still hear of it; false comes only from `JudgeSetting` and
// `AcceptAccount`.
bool UserController::ApplyLoginAnswer(const Ref<Packet_Base>& packet) {
    const Ref<Object> answer = packet->ResponseData();
    const auto account = answer.As<AccountInfo>();
    switch (packet->PacketID) {
    case PacketID::Setting: return JudgeSetting(answer.As<ServerSetting>());
    case PacketID::Guest: return !account || AcceptAccount(account, false);
    case PacketID::AccountNimbla:
        if (!account) break;
        LogManager::Log(Format("AccountNimbla: user_id={0}, account_id={1}", account->user_id, account->account_id));
        return AcceptAccount(account, true);
    case PacketID::AccountCorvane:
        if (!account) break;
        StoreAccount(account);
        // This account doesn't log in directly: the check's success comes back to `OnMessage`,
        // which calls `NetLogin`.
        SendMessage(MessageID::Call_Corvane_CheckServer);
        break;
    case PacketID::Login:
        // A login without response data is not taken over, as `OnLogin` reads the response without
        // a test of its own.
        if (const auto login = packet.As<Packet_Login>(); login && answer) OnLogin(login);
        break;
    case PacketID::UserCheckDaily: FollowServersDay(); break;
    case PacketID::UserLogout:
        LogManager::Log("UserController.OnMSG: PacketID.UserLogout");
        // `LogOutWithoutQuitting` clears the flag on its packets, so their answers end here
        // without a further step.
        if (const auto logout = packet.As<Packet_UserLogout>(); logout && logout->QuitsGame)
            Quillon::SDKManagement::SDKLoginManager::OnGameWrapUserLogoutFinish();
        break;
    // Login packets are handled by `OnLogin`, which calls `ContinueLogin` itself once the data are
    // in place; the other links of the chain come through here.
    default: ContinueLogin(packet);
    }
    return true;
}

/// Before the login any setting is kept, for the title to show; afterwards only one that lets the player go on.
bool UserController::JudgeSetting(const Ref<ServerSetting>& setting) {
    // Before the logo is over a setting is dropped altogether, not kept for later.
    if (!_init || !setting) return true;
    if (!_login) AdoptSetting(setting);

    if (setting->IsClosed()) {
        ShowMaintenance(*this, setting->service_maintenance);
        // Before the login this is true, as the player is still at the title and the screens may
        // show the setting. Afterwards it is false, which holds back the update. The client's
        // version is not looked at while the service is closed, so one message appears and not
        // two.
        return !_login;
    }
    if (setting->NeedsNewerClient()) {
        ShowClientTooOld();
        return !_login;
    }
    if (_login) {
        // Reached only by a setting that has passed both tests, so a running game doesn't take
        // over one that shuts it out.
        GameDefine::Instance()->AssetVer = setting->android_asset_ver;
        AdoptSetting(setting);
    }
    return true;
}

bool UserController::AcceptAccount(const Ref<AccountInfo>& account, bool needsCredential) {
    StoreAccount(account);
    // Any code but 0 is a refusal: the error is shown from `InitMgr`, and no login is sent.
    if (account->code != 0) {
        InitMgr::OnSDKLoginError(account);
        return false;
    }
    // A guest has no need of a credential and logs in at once. With an account that needs one, an
    // empty credential sends no login, yet the result is true because nothing has been refused.
    if (!needsCredential || !account->credential.IsEmpty()) NetLogin();
    return true;
}

/// The user's id comes first: the account is stored under it.
void UserController::StoreAccount(const Ref<AccountInfo>& account) {
    SaveManager::SetString(Key::UserID, account->user_id);
    SaveManager::SetString(Key::Credential, account->credential);
    SaveManager::SetString(Key::AccountID, account->account_id);
    SaveManager::SetString(Key::AccountType, account->account_type);
}

// The order matters. `_loginProgress` must be set before `ContinueLogin`, which otherwise ignores
// the packet; `SetLoginData` must come before the user's id and level are read; and the list of
// tutorials must be in place before the next one is worked out.
void UserController::OnLogin(const Ref<Packet_Login>& packet) {
    _loginProgress = true;
    // Noted here so that a daily check later on the same day doesn't fetch missions and calendars
    // again.
    _serversDay = GameUtil::GetServerTime().GetDate();
    UserData->SetLoginData(packet);
    UserInfo = packet->Response;
    TutorialDataManager::Instance()->SetTutorials(UserInfo->tutorials);
    // With 0 the result rests on the server's list alone, as no minimum is forced.
    TutorialDataManager::Instance()->InitFirstTutorial(0);
    GameAnalyticsManager::Instance()->SetUserID(UserData->UserId());
    GameNimblaMgr::s_NetLoginEndTime = TimeManager::GetRealTimeSec();
    if (Device::IsMobile())
        GameNimblaMgr::SendSDKGuildFlow(4, GameNimblaMgr::s_NetLoginStartTime, GameNimblaMgr::s_NetLoginEndTime);
    LogLogin(*UserInfo);

    CountLoginDay();
    // Sends the request for the heroes, the second link of the chain.
    ContinueLogin(packet);
    UpdateLocalAchievement(Type_Achievement::AccountLevel, UserData->Level);
}

void UserController::CountLoginDay() {
    // An empty date means that no login has been counted on this device yet. In that case the day
    // is counted here as the first; otherwise `CheckDays` decides whether today is a new one.
    if (!SaveManager::GetString(Key::Date).IsEmpty()) {
        SendMessage(MessageID::Call_Corvane_SaveRole, UserData);
        return CheckDays();
    }
    SaveManager::SetInt(Key::Count, 1);
    SaveManager::SetString(Key::Date, DateTime::Now().ToString());
    SendMessage(MessageID::Call_Corvane_NewRole, UserData);
    SendMessage(MessageID::Call_Corvane_Event, "create_corvaneaccount");
    // Sent here because `CheckDays` raises the count before it reports, so its first report is for
    // day 2.
    SendMessage(MessageID::Call_Corvane_Event, "active_days#1");
}

void UserController::ContinueLogin(const Ref<Packet_Base>& answered) {
    // Several links are also requested outside a login: the events on a resume, the achievements
    // and attendances on a new day, the vaults after a purchase. Without the flag each such answer
    // would run the rest of the chain again and report another login.
    if (!_loginProgress || !LoginChain::Holds(answered)) return;
    if (const auto next = LoginChain::After(answered)) return SendMessage(MessageID::Request_Net_Packet, next);

    _loginProgress = false;
    // From here on `OnFocus` refreshes the data, and `JudgeSetting` stops the player on a closed
    // service.
    _login = true;
    SendMessage(MessageID::Event_Login_SyncEnd);
    GameAnalyticsManager::Instance()->ProgressionEvent_Login(ProgressionStatus::Complete);
}
