/*
 * Takes the client from loaded static data through configuration, server choice, patches and the
 * publisher's service, and shows the errors that end a run. Each pass awaits its two halves and
 * then the next pass, so the task of CRStartupPass1 lasts until the fourth is over. The server is
 * chosen in steps, a later choice replacing an earlier one. Errors meet in PopupError; Halt adds a
 * wait that keeps the calling pass from going on.
 */
#include "game/core/start/InitMgr.h"

#include "engine/files/TextAsset.h"
#include "engine/object/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/content/ResUtil.h"
#include "game/content/patch/LoadResFromCDN.h"
#include "game/content/patch/PatchMgr.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/start/GameInit.h"
#include "game/net/ServerMgr.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/records/AccountInfo.h"
#include "game/sdk/GameNimblaMgr.h"

namespace {

constexpr int ServerListErrorCode = 407;

constexpr int BannedStatus = -1011;
constexpr int UnauthorizedStatus = 401;
constexpr int BannedCode = 1003;
constexpr int OtherDeviceCode = 1009;

/// Why the publisher has not let an account in, by its code.
constexpr std::pair<int, const char*> Refusals[] = {
    {-5000, "sdk系统错误"},
    {-1015, "用户不在区服白名单中"},
    {-1014, "用户不在全局白名单中"},
    {-1011, "账号/设备被封禁"},
    {-1009, "签名异常"},
    {-1003, "accessToken过期"},
    {-1002, "accessToken异常"},
    {-1001, "参数异常"},
};

} // namespace

TaskHandle InitMgr::MyStartCoroutine(const Task& routine) {
    // Needs a living GameInit, so it cannot be used before that object has awoken.
    return GameInit::Instance()->Start(routine);
}

void InitMgr::MyStopCoroutine(const TaskHandle& routine) {
    routine.Stop();
}

Task InitMgr::CRStartupPass1() {
    co_await NextFrame();
    co_await ClientConfig::CRStartupPass1();

    // None, and not an empty text, stands for success; an error with an empty message still counts
    // as one.
    if (const String error = ReadServerList(); !error.IsNone())
        co_await Halt("LoadError", "load serverlist failed: " + error, ServerListErrorCode);
    // The choice by configuration comes after ReadServerList has stored the list and before the
    // patch manager's first pass.
    ServerMgr::OnSelectGameName(ClientConfig::Instance()->Server);

    co_await PatchMgr::CRStartupPass0();
    // Must follow PatchMgr::CRStartupPass0 and precede the parallel passes, so that these start
    // with the final choice of server.
    SelectServerOfVersionList();

    co_await RunSideBySide(GameNimblaMgr::CRStartupPass1(), PatchMgr::CRStartupPass1());
    co_await CRStartupPass2();
}

Task InitMgr::CRStartupPass2() {
    co_await RunSideBySide(GameNimblaMgr::CRStartupPass2(), PatchMgr::CRStartupPass2());
    co_await CRStartupPass3();
}

Task InitMgr::CRStartupPass3() {
    co_await RunSideBySide(GameNimblaMgr::CRStartupPass3(), PatchMgr::CRStartupPass3());
    co_await CRStartupPass4();
}

Task InitMgr::CRStartupPass4() {
    co_await RunSideBySide(GameNimblaMgr::CRStartupPass4(), PatchMgr::CRStartupPass4());
}

void InitMgr::PopupError(const String& title, const String& text, int code) {
    const auto popup = New<Msg_Popup>();
    popup->Title = title;
    popup->Text = text;
    popup->Value1 = Format("code:{0}", code);
    // Both arguments are ignored: whatever the answer, the application quits.
    popup->CallBack = {nullptr, [](bool, int) {
                           Log::Info("InitMgr.PopupError ApplicationQuit");
                           GameUtil::ApplicationQuit();
                       }};
    // The way is cleared before the dialog is sent. PopupError itself returns at once, so a caller
    // that must not go on has to await Halt instead.
    InputEventController::ClearWayForLastDialog();
    MessageManager::SendMessageImmediate(MessageID::Call_Popup_ShowDialog_Error, popup);
}

// The texts are taken by value, because a coroutine that is suspended can outlive the arguments of
// its caller.
Task InitMgr::Halt(String title, String text, int code) {
    PopupError(title, text, code);
    while (true) co_await Seconds(0.2f);
}

void InitMgr::OnSDKLoginError(const Ref<Network::AccountInfo>& ainfo) {
    const String title = TextManager::GetText("ui_tbt_login_error");
    // Here the message holds the end of the ban in seconds; one that is not a number counts as 0.
    // Both status and code must match, or the general text below is used.
    if (ainfo->status == BannedStatus && ainfo->code == BannedCode) {
        const String end = TimeManager::GetDateHourSec(Strings::ParseInt64(ainfo->message).value_or(0));
        return PopupError(title, Format(TextManager::GetText("ui_tbt_login_ban"), end), ainfo->code);
    }

    String text = Format("status:{0}, code:{1}", ainfo->status, ainfo->code);
    // The table applies only to status 401. Status 401 with code -1003 shows the reason for -1003,
    // while status 500 with the same code shows "status:500, code:-1003".
    for (const auto& [code, reason] : Refusals)
        if (ainfo->status == UnauthorizedStatus && ainfo->code == code) text = reason;
    PopupError(title, text, ainfo->status);
}

void InitMgr::OnSDKKickoff(int code, int len) {
    String text = TextManager::GetText(code == OtherDeviceCode ? "ui_tbt_kickoff_text_1009" : "ui_tbt_kickoff_text");
    // A ban replaces the general text picked above, and is the only case that uses `len`.
    if (code == BannedCode)
        text = Format(TextManager::GetText("ui_tbt_kickoff_text_1003"), TimeManager::GetDateHourSec(len));
    PopupError(TextManager::GetText("ui_tbt_kickoff_title"), text, code);
}

Task InitMgr::RunSideBySide(Task sdkPass, Task patchPass) {
    // Both are started before either is awaited, so they overlap. Passes of 3 and 5 seconds take 5
    // together, and one that never ends holds up the start for good.
    const TaskHandle sdk = MyStartCoroutine(sdkPass);
    const TaskHandle patch = MyStartCoroutine(patchPass);
    co_await sdk;
    co_await patch;
}

String InitMgr::ReadServerList() {
    const Ref<TextAsset> file = ResUtil::TLoad<TextAsset>("Data/serverlist");
    if (!file) return "there is none";

    const auto list = New<Network::Packet_ServerList>();
    try {
        list->SetResponseJsonText(file->GetText());
    } catch (const FormatError& error) {
        return error.GetMessage();
    }
    if (!list->Response || list->Response->servers.IsEmpty()) return "it names no server";
    // Stored only once it is known to name a server, so a bad file does not replace a list read
    // earlier.
    ServerMgr::Instance()->packet = list;
    return nullptr;
}

// The entry for this very build has the last word, so that a build under review can be sent to a server of its own.
void InitMgr::SelectServerOfVersionList() {
    // A list or entry that is absent or names no server leaves the earlier choice standing. With A
    // in the configuration, B in the list and C in the entry, C wins; without the entry, B does.
    if (const auto list = LoadResFromCDN::DownDeployVerList; list && !list->Server.IsEmpty())
        ServerMgr::OnSelectGameName(list->Server);
    if (const auto entry = LoadResFromCDN::TargetCodeVer; entry && !entry->server.IsEmpty())
        ServerMgr::OnSelectGameName(entry->server);
}
