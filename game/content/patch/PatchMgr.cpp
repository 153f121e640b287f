#include "game/content/patch/PatchMgr.h"

#include "engine/object/RunInstance.h"
#include "engine/script/ScriptEnvironment.h"
#include "game/content/patch/LoadResFromCDN.h"
#include "game/core/Settings.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/start/InitMgr.h"

Task PatchMgr::CRStartupPass0() {
    const Ref<ClientConfig> config = ClientConfig::Instance();
    if (!ClientConfig::IsRunMobile() || !config || config->Disable == "true") co_return;

    s_LuaVM = New<ScriptEnvironment>();
    DropAtEndOfRun(s_LuaVM);
    InitCDNConfig();

    const List<String> errors;
    co_await LoadResFromCDN::CRLoadVersionList(errors);
    if (!errors.IsEmpty() && !errors.First().IsEmpty()) co_await InitMgr::Halt(ErrorTitle, errors.First(), ErrorCode);
    co_await NextFrame();
}

Task PatchMgr::CRStartupPass1() {
    co_await NextFrame();
}

Task PatchMgr::CRStartupPass2() {
    co_await NextFrame();
}

Task PatchMgr::CRStartupPass3() {
    co_await NextFrame();
}

Task PatchMgr::CRStartupPass4() {
    co_await NextFrame();
}

void PatchMgr::InitCDNConfig() {
    const Ref<ClientConfig> config = ClientConfig::Instance();
    LoadResFromCDN::Init(Settings::PatchScheme(), config->Deploy, Settings::PatchHosts(config->CDNHostList),
                         config->CDNPathPrefixConfig, config->CDNPathPrefixPatch, config->CodeVer, config->LuaVer,
                         config->ResVer);
}
