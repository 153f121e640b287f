#include "game/content/patch/LoadResFromCDN.h"

#include "engine/device/Device.h"
#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Zip.h"
#include "engine/math/Random.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/script/ScriptEnvironment.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/content/patch/MySemVer.h"
#include "game/content/patch/PatchMgr.h"
#include "game/core/TimeManager.h"
#include "game/core/start/ClientConfig.h"
#include "game/core/start/InitMgr.h"
#include "game/hotpatch/PatchManager.h"

namespace {

constexpr int SmallestArchive = 16;

String CacheFolderOf(int type) {
    return type == LoadResFromCDN::Code ? "ucs" : "lua";
}

} // namespace

void LoadResFromCDN::Init(const String& schema, const String& deploy, const String& chostlist,
                          const String& cprefixConfig, const String& cprefixPatch, const String& codeVer,
                          const String& luaVer, const String& resVer) {
    _CDNRootConfig = _CDNRootPatch = "";
    if (chostlist.IsNone()) return Log::Error("LoadResFromCDN.Init: chostlist empty");

    Deploy = deploy;
    CDNHostList = chostlist;
    CDNPathPrefixConfig = cprefixConfig;
    CDNPathPrefixPatch = cprefixPatch;
    CodeVer = codeVer;
    LuaVer = luaVer;
    ResVer = resVer;

    const List<String> hosts = Strings::Split(chostlist, ",");
    const String origin = schema + "://" + hosts[RandomIndex(hosts)];
    _CDNRootConfig = origin + cprefixConfig;
    _CDNRootPatch = origin + cprefixPatch;
}

Task LoadResFromCDN::CRLoadVersionList(List<String> listErr) {
    if (!NeedDownloadPatch()) co_return listErr.Add("");

    Log::Info("CRLoadVersionList starting...");
    const List<String> answer;
    co_await MyStartCoroutine(CRLoadVersionListFromRemote(answer));
    if (!answer[0].IsEmpty()) {
        ReportError(answer[0]);
        co_return listErr.Add(answer[0]);
    }

    DownDeployVerList = ParseVersionList(answer[1]);
    DropAtEndOfRun(DownDeployVerList);
    if (const String error = ChooseTargets(); !error.IsNone()) co_return listErr.Add(error);

    co_await MyStartCoroutine(ActOn(Code, TargetCodeVer));
    co_await MyStartCoroutine(ActOn(Script, TargetLuaVer));
}

Task LoadResFromCDN::CRLoadVersionListFromRemote(List<String> list) {
    // The time keeps the caches on the way from answering with an old list.
    const String address = Format("{0}/deploy/{1}/{1}_verlist.json?ts={2}", _CDNRootConfig, Deploy, GetRealTimeMS());
    Log::Info("LoadVersionList: {}", address);
    const Ref<HttpRequest> request = HttpRequest::Get(address);
    co_await request;

    const String error = request->GetError().Str();
    const String body = error.IsEmpty() ? request->GetText().Str() : "";
    if (ClientConfig::IsRunMobile()) Log::Info("VersionList: {}", body);
    list.Clear();
    list.AddRange({error, body});
}

Ref<CDNDeployVerList> LoadResFromCDN::ParseVersionList(const String& json) {
    if (Strings::Trim(json).IsEmpty()) return nullptr;
    try {
        return Json::Read<CDNDeployVerList>(json);
    } catch (const FormatError& error) {
        ReportError("ParseVersionList ex: msg=" + error.GetMessage());
        return nullptr;
    }
}

String LoadResFromCDN::FindVerItem(int type, const Ref<CDNDeployVerList>& verList, Out<Ref<CDNVerionItem>> itemUCS) {
    itemUCS = nullptr;
    String ownVersion = "";
    List<Ref<CDNVerionItem>> items;
    if (type == Code) std::tie(ownVersion, items) = std::pair(CodeVer, verList->CodeVer);
    if (type == Script) std::tie(ownVersion, items) = std::pair(LuaVer, verList->LuaVer);
    if (type == Resource) std::tie(ownVersion, items) = std::pair(ResVer, verList->ResVer);
    if (ownVersion == "") return "bad type";
    if (items.IsEmpty()) return nullptr;

    const Ref<SemVersion> version = MySemVer::Parse(ownVersion);
    if (!version) return "bad version";
    itemUCS = items.Find([&](const auto& item) { return item && MySemVer::TestConditionVer(version, item->cond); });
    return nullptr;
}

Task LoadResFromCDN::CRTryLoadPatch(int type, Ref<CDNVerionItem> item) {
    if (!item) co_return;
    if (const Bytes cached = ReadCached(item)) {
        Log::Info("CRTryLoadPatch use local, type:{}, full:{}", type, GetLocalSavePath(item));
        co_return LoadPatchFromZip(type, item, cached, false);
    }

    const String address = GetRemoteCDNPatchPath(item);
    const Ref<HttpRequest> request = HttpRequest::Get(address);
    co_await request;
    if (!request->GetError().IsEmpty())
        co_return ReportError(Format("Download patch failed, url:{0}, err:{1}", address, request->GetError()));

    const Bytes archive = request->GetBytes();
    if (archive.Count() < SmallestArchive) co_return ReportError(Format("Download bad patch size, type:{0}", type));
    if (const String md5 = ComputeMD5(archive); md5 != item->md5)
        co_return ReportError(Format("Download bad patch md5, type:{0}, md5[{1}/{2}]", type, md5, item->md5));

    if (type == Code || type == Script) co_await CRTryClearPatch(type, item, CacheFolderOf(type));
    LoadPatchFromZip(type, item, archive, true);
}

Task LoadResFromCDN::CRTryClearPatch(int type, Ref<CDNVerionItem> item, String localPrefix) {
    if (!item) co_return;
    try {
        Files::DeleteFolder(Files::Join(GetLocalSaveRoot(item), localPrefix));
    } catch (const FileError& error) {
        Log::Warning("CRTryClearPatch dir.delete ex: {}", error.GetMessage());
    }
}

void LoadResFromCDN::LoadPatchFromZip(int type, const Ref<CDNVerionItem>& item, const Bytes& arr, bool saveLocalFile) {
    if (arr.Count() < SmallestArchive) return;
    Log::Info("{}", Format("LoadPatchFromZip: type:{0}, len:{1}, save:{2}", type, arr.Count(), saveLocalFile));

    const std::string ownFolder = Format("root/{0}/", GetCSPatchPlatform());
    for (const ZipEntry& file : Zip::Read(arr)) {
        if (file.bytes.Count() <= 1) continue;
        if (type == Code && file.name.Str().starts_with(ownFolder)) InstallCode(file.name, file.bytes);
        if (type == Script) RunScript(file.name, file.bytes);
    }
    if (const String path = GetLocalSavePath(item); saveLocalFile && !path.IsNone()) SaveToLocal(path, arr);
}

void LoadResFromCDN::SaveToLocal(const String& full, const Bytes& arr) {
    Log::Info("SaveToLocal File.WriteAllBytes: {}", full);
    try {
        Files::WriteBytes(full, arr);
    } catch (const FileError& error) {
        Log::Warning("SaveToLocal File.WriteAllBytes ex: {}", error.GetMessage());
    }
}

String LoadResFromCDN::GetLocalSaveRoot(const Ref<CDNVerionItem>& item) {
    return Files::Join(Folders::GetWritable(), "cdn/patch/" + Deploy);
}

String LoadResFromCDN::GetLocalSavePath(const Ref<CDNVerionItem>& item) {
    return Files::JoinInside(GetLocalSaveRoot(item), item->target);
}

String LoadResFromCDN::GetRemoteCDNPatchPath(const Ref<CDNVerionItem>& item) {
    return Format("{0}/patch/{1}/{2}", _CDNRootPatch, Deploy, item->target);
}

String LoadResFromCDN::ComputeMD5(const Bytes& bytes) {
    return Md5Hex(bytes);
}

String LoadResFromCDN::ToHex(const Bytes& bytes, bool upperCase) {
    String digits = "";
    for (const uint8_t byte : bytes.View()) digits += FormatValue(int(byte), upperCase ? "X2" : "x2");
    return digits;
}

String LoadResFromCDN::GetCSPatchPlatform() {
    return ClientConfig::IsRunIPhone() ? "iOS" : Device::GetPlatformName();
}

bool LoadResFromCDN::NeedDownloadPatch() {
    const String platform = GetCSPatchPlatform();
    return platform == "Android" || platform == "iOS";
}

int64_t LoadResFromCDN::GetRealTimeMS() {
    return TimeManager::GetRealTimeMS();
}

int LoadResFromCDN::RandomIndex(const List<String>& list) {
    return Random::Range(0, list.Count());
}

TaskHandle LoadResFromCDN::MyStartCoroutine(const Task& routine) {
    return InitMgr::MyStartCoroutine(routine);
}

void LoadResFromCDN::ReportError(const String& err) {
    InitMgr::PopupError(PatchMgr::ErrorTitle, err, PatchMgr::ErrorCode);
}

String LoadResFromCDN::ChooseTargets() {
    if (!DownDeployVerList) return "empty verlist";

    Ref<CDNVerionItem> code, script;
    if (const String error = FindVerItem(Code, DownDeployVerList, code); !error.IsNone()) return error;
    if (const String error = FindVerItem(Script, DownDeployVerList, script); !error.IsNone()) return error;
    TargetCodeVer = code;
    TargetLuaVer = script;
    DropAtEndOfRun(TargetCodeVer);
    DropAtEndOfRun(TargetLuaVer);
    return nullptr;
}

Task LoadResFromCDN::ActOn(int type, Ref<CDNVerionItem> item) {
    Log::Info("CRLoadVersionList: target={}", item ? item->ToString() : "null");
    if (!item) co_return;
    try {
        if (item->action == "update" && !item->target.IsEmpty()) co_await CRTryLoadPatch(type, item);
        if (item->action == "clear") co_await CRTryClearPatch(type, item, CacheFolderOf(type));
    } catch (const std::exception& error) { // memory that runs out too, or the start would stand still
        ReportError(Format("Bad patch archive, type:{0}, err:{1}", type, error.what()));
    }
}

Bytes LoadResFromCDN::ReadCached(const Ref<CDNVerionItem>& item) {
    const String path = GetLocalSavePath(item);
    if (path.IsNone() || !Files::Exists(path)) return nullptr;
    try {
        const Bytes archive = Files::ReadBytes(path);
        return ComputeMD5(archive) == item->md5 ? archive : nullptr;
    } catch (const FileError& error) {
        Log::Warning("CRTryLoadPatch File.ReadAllBytes ex: {}", error.GetMessage());
        return nullptr;
    }
}

void LoadResFromCDN::InstallCode(const String& name, const Bytes& bytes) {
    Log::Info("LoadUCSPatch: file[{}], len[{}]", name, bytes.Count());
    try {
        PatchManager::Load(bytes);
    } catch (const Error& error) {
        Log::Error("UCSPatchManager.Load ex[{}], stk[{}]", error.GetMessage(), error.GetStackText());
    }
}

void LoadResFromCDN::RunScript(const String& name, const Bytes& bytes) {
    Log::Info("LoadLuaPatch: file[{}], len[{}]", name, bytes.Count());
    try {
        PatchMgr::s_LuaVM->Run(WithoutByteOrderMark(AsText(bytes)), name);
    } catch (const Error& error) {
        Log::Error("LuaPatchManager.Load ex[{}], stk[{}]", error.GetMessage(), error.GetStackText());
    }
}
