#pragma once

#include "engine/task/Task.h"
#include "game/content/patch/CDNDeployVerList.h"

/// Asks the content server which patches this build needs, takes them from the cache or downloads them, and installs
/// them.
///
/// An archive's checksum comes from the same unsigned list as its name. It finds damage, but not forgery: whoever can
/// answer in the content server's place can have code run.
class LoadResFromCDN {
public:
    // The kinds of patch.
    static constexpr int Code = 1;
    static constexpr int Script = 2;
    static constexpr int Resource = 3;

    static inline String Deploy;
    static inline String CDNHostList;
    static inline String CDNPathPrefixConfig;
    static inline String CDNPathPrefixPatch;

    // The versions of this build.
    static inline String CodeVer;
    static inline String LuaVer;
    static inline String ResVer;

    // What `CRLoadVersionList` has found. Nothing is ever chosen for the resources.
    static inline Ref<CDNDeployVerList> DownDeployVerList;
    static inline Ref<CDNVerionItem> TargetCodeVer;
    static inline Ref<CDNVerionItem> TargetLuaVer;
    static inline Ref<CDNVerionItem> TargetResVer;

    /// Picks one of the hosts by chance.
    static void Init(const String& schema, const String& deploy, const String& chostlist, const String& cprefixConfig,
                     const String& cprefixPatch, const String& codeVer, const String& luaVer, const String& resVer);

    /// What is wrong with the list goes into `listErr`. What is wrong with a patch is shown, and the task goes on.
    static Task CRLoadVersionList(List<String> listErr);

    /// Leaves two items in `list`: the error and the body.
    static Task CRLoadVersionListFromRemote(List<String> list);
    static Ref<CDNDeployVerList> ParseVersionList(const String& json);

    /// Gives what is wrong with this build's version, or none.
    static String FindVerItem(int type, const Ref<CDNDeployVerList>& verList, Out<Ref<CDNVerionItem>> itemUCS);

    static Task CRTryLoadPatch(int type, Ref<CDNVerionItem> item);
    static Task CRTryClearPatch(int type, Ref<CDNVerionItem> item, String localPrefix);

    /// A file that is refused is logged, and the others are installed all the same.
    static void LoadPatchFromZip(int type, const Ref<CDNVerionItem>& item, const Bytes& arr, bool saveLocalFile);
    static void SaveToLocal(const String& full, const Bytes& arr);

    static String GetLocalSaveRoot(const Ref<CDNVerionItem>& item);

    /// None for a target that leads out of the cache.
    static String GetLocalSavePath(const Ref<CDNVerionItem>& item);
    static String GetRemoteCDNPatchPath(const Ref<CDNVerionItem>& item);

    static String ComputeMD5(const Bytes& bytes);
    static String ToHex(const Bytes& bytes, bool upperCase);
    static String GetCSPatchPlatform();
    static bool NeedDownloadPatch();
    static int64_t GetRealTimeMS();
    static int RandomIndex(const List<String>& list);
    static TaskHandle MyStartCoroutine(const Task& routine);
    static void ReportError(const String& err);

private:
    static String ChooseTargets();
    static Task ActOn(int type, Ref<CDNVerionItem> item);

    /// None unless the cache holds this very archive.
    static Bytes ReadCached(const Ref<CDNVerionItem>& item);
    static void InstallCode(const String& name, const Bytes& bytes);
    static void RunScript(const String& name, const Bytes& bytes);

    static inline String _CDNRootConfig;
    static inline String _CDNRootPatch;
};
