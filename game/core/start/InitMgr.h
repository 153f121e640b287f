#pragma once

#include "engine/object/String.h"
#include "engine/task/Task.h"

namespace Network {
class AccountInfo;
}

/// The start-up after the static data, in four passes, and the dialogs whose only way on is to quit.
///
/// In each pass the publisher's part and the patch manager's run side by side. A pass ends with the one after it, and
/// one that has failed never does.
class InitMgr {
public:
    /// Start-up tasks run on `GameInit`.
    static TaskHandle MyStartCoroutine(const Task& routine);
    static void MyStopCoroutine(const TaskHandle& routine);

    /// Begins with the configuration, the server list and the patches.
    static Task CRStartupPass1();
    static Task CRStartupPass2();
    static Task CRStartupPass3();
    static Task CRStartupPass4();

    static void PopupError(const String& title, const String& text, int code);

    /// Shows the error, and never ends.
    static Task Halt(String title, String text, int code);

    static void OnSDKLoginError(const Ref<Network::AccountInfo>& ainfo);

    /// `len` is the end of a ban, in seconds since 1970.
    static void OnSDKKickoff(int code, int len);

private:
    static Task RunSideBySide(Task sdkPass, Task patchPass);

    /// Gives what went wrong, or none.
    static String ReadServerList();
    static void SelectServerOfVersionList();
};
