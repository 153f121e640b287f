#include "game/devtools/remote/MoxtorLoader.h"

#include "engine/files/Files.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/types/Members.h"
#include "game/devtools/remote/FileHandler.h"
#include "game/devtools/remote/MoxtorPlayerServer.h"
#include "game/devtools/remote/MoxtorRuntimeGUI.h"
#include "game/hotpatch/GameLog.h"
#include "game/hotpatch/PatchManager.h"

namespace Ostrel::Moxtor {

using Sutrane::Core::EnvVar;
using Sutrane::Core::GameLog;

void MoxtorLoader::BeforeFirstScene() {
    if (MoxtorSettings::IsToolOn()) Tasks::Run(TryStartMoxtorRepeatedly());
}

Task MoxtorLoader::TryStartMoxtorRepeatedly() {
    FileHandler::TryResetMoxtorDirectory();
    co_await RealSeconds(0.001f);
    StartMoxtor();
}

void MoxtorLoader::StartMoxtor() {
    MoxtorSettings::Instance = New<MoxtorSettings>();
    DropAtEndOfRun(MoxtorSettings::Instance);
    const Ref<GameObject> runtime = GameObject::Create("MoxtorRuntime");
    if (MoxtorPlayerServer::ServerInstance) return Log::Error("Moxtor server already started!!!");

    runtime->AddComponent<MoxtorPlayerServer>()->RegisterRpcHandler(New<MoxtorUploadFileHandle>());
    MoxtorSettings::LogProgress("Moxtor server started!!!");
    runtime->AddComponent<MoxtorRuntimeGUI>();
    MoxtorGUI::InitMoxtorGUI();
    MoxtorRuntimeGUI::Instance->OnMoxtorRuntimeGUI.Add(Callback(nullptr, [] { DrawSutraneStatus(); }));
}

void MoxtorLoader::DrawSutraneStatus() {
    MoxtorRuntimeGUI::Instance->DrawLabel(fmt::format("Sutrane xxxxxxxxxxxx: {}, {}",
                                                      SutraneLoader::HasBeenHijacked() ? "Hijacted" : "Not Hijacted",
                                                      SutraneLoader::PatchLoaded() ? "Patched" : "Not Patched"));
}

void SutraneLoader::AfterFirstScene() {
    TryLoadSutranePatchOnStartUp();
}

bool SutraneLoader::PatchLoaded() {
    return EnvVar::PatchLoaded;
}

bool SutraneLoader::HasBeenHijacked() {
    return EnvVar::HasBeenHijacked;
}

void SutraneLoader::TryLoadSutranePatchOnStartUp() {
    EnvVar::HasBeenHijacked =
        std::ranges::any_of(TypeOf<SutraneLoader>().GetDeclaredMethods(), &MethodInfo::IsReplaceable);
    GameLog::LogFunction = {nullptr, [](const Any& line) { Log::Info("{}", line.ToString()); }};
    if (MoxtorSettings::IsToolOn()) TryLoadSutranePatch();
}

bool SutraneLoader::TryLoadSutranePatch() {
    const auto logProgress = [](std::string_view line) {
        if (EnableLog) Log::Info("SutraneProcess: {}", line);
    };
    logProgress("LoadSutranePatch Start");
    if (!HasBeenHijacked()) {
        logProgress("dll hasn't been hijacked, patch not loaded");
        return false;
    }
    const String folder = Files::Join(FileHandler::GetMoxtorDirectory(), "reload/persist/sutrane_patches");
    if (!Files::FolderExists(folder)) {
        logProgress("LoadSutranePatch End, nothing loaded");
        return false;
    }

    const List<String> files = Files::ListFiles(folder);
    for (const String& file : files) {
        PatchManager::Load(file);
        EnvVar::PatchLoaded = true;
    }
    Log::Info("SutraneProcess: LoadSutranePatch End, {} patch loaded", files.Count());
    return !files.IsEmpty();
}

MoxtorUploadFileHandle::MoxtorUploadFileHandle() {
    MOXTOR_PATH = FileHandler::GetMoxtorDirectory();
    MOXTOR_PERSIST_PATH = Files::Join(MOXTOR_PATH, "reload/persist");
    MOXTOR_TEMP_PATH = Files::Join(MOXTOR_PATH, "reload/temp");
    FileHandler::TryResetMoxtorDirectory();
    Files::DeleteFolder(MOXTOR_TEMP_PATH);
}

List<MoxtorRpcAttribute> MoxtorUploadFileHandle::GetRpcMarks() const {
    return {{"LoadSutranePatch"}, {"DoSomethingWrong"}, {"ClearAllUploadedFiles"}};
}

void MoxtorUploadFileHandle::LoadSutranePatch() {
    MoxtorRuntimeGUI::PopInfo(SutraneLoader::TryLoadSutranePatch() ? "Sutrane Patch已生效!" : "Sutrane Patch加载失败!");
}

void MoxtorUploadFileHandle::DoSomethingWrong() {
    throw Error("this exception is intentionally thrown");
}

void MoxtorUploadFileHandle::ClearAllUploadedFiles() {
    Files::DeleteFolder(MOXTOR_PATH);
    FileHandler::TryResetMoxtorDirectory(); // or the next start would also delete what is uploaded from now on
    MoxtorRuntimeGUI::PopInfo("热更新资源已清除，请重启游戏!");
}

} // namespace Ostrel::Moxtor
