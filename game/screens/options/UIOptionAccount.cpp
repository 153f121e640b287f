/*
 * Handles the buttons of the account page and its panel for testers. Help and binding are passed
 * on to GameNimblaMgr. The panel shows the identity of the session, and its input line runs a few
 * fixed commands, whose outcome appears as a tip, in the log or in Text2.
 */
#include "game/screens/options/UIOptionAccount.h"

#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/start/ClientConfig.h"
#include "game/net/ServerMgr.h"
#include "game/sdk/GameNimblaMgr.h"

void UIOptionAccount::OnCreate() {
    CorvaneAndroid->SetActive(false);
    CorvaneIos->SetActive(false);
    Normal->SetActive(true);
    DebugText->SetText("");
    DebugRoot->SetActive(false);
    // Fills in a command beforehand, so the run button works without typing.
    input->SetText("patch");
}

void UIOptionAccount::onClickGameHelp() {
    GameNimblaMgr::ShowKefu();
    if (!Device::IsMobile()) GameNimblaMgr::Tips(TextManager::GetText("nimbla_kefu_elsewhere"));
}

void UIOptionAccount::onClickGameBind() {
    GameNimblaMgr::SDKBindThirdPartyWithUI();
}

void UIOptionAccount::onClickGameDebug() {
    // Leaves before the account's numbers are gathered, so they are neither shown nor logged in
    // that case.
    if (Device::IsMobile() && !Application::IsDebugBuild()) return;
    const String text =
        Format("openid:{0}, uid:{1}, lan:{2}, servid:{3}, zoneid:{4} \n",
               SaveManager::GetString(SaveManager::Key::AccountID), SaveManager::GetString(SaveManager::Key::UserID),
               GameNimblaMgr::GetSdkLang(), ServerMgr::GetServerId(), ServerMgr::GetZoneId());
    DebugRoot->SetActive(true);
    DebugText->SetText(text);
    LogManager::Log("onClickGameDebug: text=" + text);
}

void UIOptionAccount::onClickGameDebugClose() {
    // The text stays in the hidden panel until the next opening replaces it.
    DebugRoot->SetActive(false);
}

void UIOptionAccount::onClickPrintPatch() {
    // Asks ClientConfig both through its instance and through static calls, so one line shows the
    // answers of both kinds.
    const String text = Format("[{0}] TestPatch [{1}] [{2}]", ClientConfig::GetTime(),
                               ClientConfig::Instance()->GetTextObj(), ClientConfig::GetTextClz());
    LogManager::Log(text);
    Text2->SetText(text);
}

void UIOptionAccount::onClickRunCMD() {
    const String command = input->GetText();
    // Commands are compared as whole texts: "patch now" matches none of them and ends in the last
    // branch, which repeats it to the tester.
    if (command.IsEmpty()) {
        GameNimblaMgr::Tips("no cmd");
    } else if (command == "hello") {
        GameNimblaMgr::Tips("cmd: Hello");
    } else if (command == "patch") {
        GameNimblaMgr::Tips("cmd: PrintPatch");
        onClickPrintPatch();
    } else if (command == "logerror") {
        GameNimblaMgr::Tips("cmd: LogError");
        LogManager::LogError("some test error log");
    } else if (command == "crash") {
        // The tip comes first, since nothing after a crash would run.
        GameNimblaMgr::Tips("cmd: Crash");
        GameNimblaMgr::TestCrash();
    } else {
        GameNimblaMgr::Tips("cmd: unknown cmd=" + command);
    }
}
