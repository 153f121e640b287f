#pragma once

#include "game/core/bus/MessageListener.h"

class Label;
class TextInput;
class WebView;

namespace Network {
class Packet_AccountNimbla;
class UserInfo;
} // namespace Network

/// A panel for trying out the publisher's SDK, by buttons and typed commands. The answers go to the console. Bulletins
/// and web pages come only on a phone.
class MyDebug : public MessageListener {
public:
    // These three may be none.
    Ref<Label> uid;
    Ref<Label> nic;
    Ref<TextInput> input;
    Ref<WebView> web;

    /// What the two labels show. The game never sets it.
    static inline Ref<Network::UserInfo> uinfo;

    /// With the setting "sdk-panel", lays the panel over the game.
    static void AfterFirstScene();

    void OnClickLogout();
    /// Logs nobody in: it names the build and fetches the login's bulletins.
    void OnClickLogin();
    void onClickBindThirdParty();
    void onClickPay();
    void OnClickShare();
    /// Opens the lobby's board.
    void OnClickTest();
    void OnClickSend();
    void OnClickEventSDK();
    void OnClickEventAdjust();
    void GetBulletLogin();
    void GetBulletFix();
    void GetBulletMain();

    /// Logs all of that place, and shows the first.
    void GetBulletin(int scene);
    /// A text that is not exactly a command does nothing.
    void DoGMSend(const String& txt);
    void SetTutorial();
    void TestSDKEvent();
    void TestAdjust();
    /// Throws `NullReference`, for a tester to see the report arrive.
    static void TestCrash();
    static void TestDeviceInfo();
    static void OpenNimblaKeFu();
    static void OpenNimblaBrowser(const String& title, const String& url, const String& src);
    static void WebViewLoadHtml(const Ref<WebView>& web, const String& html);
    static void ShowLoginError(int code, const String& msg, const Ref<Network::Packet_AccountNimbla>& req);
    /// The game ends when the dialog is closed.
    static void ShowTipAndExit(const String& title, const String& text);

protected:
    void OnFirstFrame() override;

private:
    static inline Ref<GameObject> s_goEmpty; // never set
};
