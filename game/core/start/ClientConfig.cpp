/*
 * Reads the shipped configuration into the one shared ClientConfig and answers questions about it
 * and the platform. CRStartupPass1 has to finish before the fields are used through Instance(). A
 * file that cannot be read, parsed or filled ends in Halt, with a code of its own for each case.
 */
#include "game/core/start/ClientConfig.h"

#include "engine/device/Device.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/content/ResUtil.h"
#include "game/core/TimeManager.h"
#include "game/core/start/InitMgr.h"

namespace {

Ref<ClientConfig> instance;

// Only hands on the task, so the caller must co_await it. As that wait never ends, the code after
// it runs only when there was no error.
Task Halt(String text, int code) {
    return InitMgr::Halt("LoadError", text, code);
}

} // namespace

Ref<ClientConfig> ClientConfig::Instance() {
    return instance;
}

Task ClientConfig::CRStartupPass1() {
    const List<String> result;
    co_await ResUtil::LoadTextFromStreaming("conf/cliconf.json", result);
    // The loader fills two entries: the error first, then the file's text.
    const String readError = Strings::Trim(result[0]);
    if (!readError.IsEmpty()) co_await Halt("load cliconf failed: " + readError, 404);

    const String text = Strings::Trim(result[1]);
    Ref<ClientConfig> config;
    // The message is carried out of the handler because C++ does not allow co_await inside a catch
    // block.
    String parseError;
    try {
        if (!text.IsEmpty()) config = Json::Read<ClientConfig>(text);
    } catch (const FormatError& error) {
        parseError = error.ToString();
    }
    if (!parseError.IsEmpty()) co_await Halt("load cliconf ex:" + parseError, 406);
    if (!config) co_await Halt("load cliconf empty", 405);

    // Set after the checks, so a failed read leaves Instance() as it was.
    instance = config;
    DropAtEndOfRun(instance);
}

bool ClientConfig::IsRunAndroid() {
    return Device::GetPlatform() == Platform::Android;
}

bool ClientConfig::IsRunIPhone() {
    return Device::GetPlatform() == Platform::IPhone;
}

bool ClientConfig::IsRunMobile() {
    return IsRunAndroid() || IsRunIPhone();
}

// Leaves out Disable and the CDN settings, so a log of this text does not show how patching is set
// up.
String ClientConfig::ToString() const {
    return fmt::format("ClientId:{},Deploy:{},Lang:{},Region:{},Server:{},NimblaFlag:{},CodeVer:{},LuaVer:{},ResVer:{}",
                       ClientId, Deploy, Lang, Region, Server, NimblaFlag, CodeVer, LuaVer, ResVer);
}

String ClientConfig::GetTextObj() const {
    return "(CSv1/Obj)hello: instance " + mname;
}

String ClientConfig::GetTextClz() {
    return "(CSv1/Clz)hello: static";
}

String ClientConfig::GetTime() {
    return TimeManager::GetTimeString();
}

void ClientConfig::LogObj(const String& s) const {
    Log::Info("[{}] LogObj:{} {}", GetTime(), mname, s);
}

void ClientConfig::LogClz(const String& s) {
    Log::Info("[{}] LogClz {}", GetTime(), s);
}
