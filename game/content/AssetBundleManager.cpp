/*
 * Opens bundles by name from the writable folder on first use and keeps them in a map, from which
 * later requests are served. Init has to come first; until then each request for a bundle gives
 * none. Assets are then loaded out of a bundle by class name and resource name, and those that
 * cannot be had are logged.
 */
#include "game/content/AssetBundleManager.h"

#include "engine/files/Folders.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "engine/types/Types.h"
#include "game/core/LogManager.h"
#include "game/player/resources/Data_Asset.h"

Ref<AssetBundleManager> AssetBundleManager::Instance() {
    return RunInstance<AssetBundleManager>();
}

void AssetBundleManager::Init(const List<Ref<Data_Asset>>& assetDatas) {
    _assetDatas = assetDatas;
    _init = true;
}

void AssetBundleManager::PreloadAssetBundle(const String& bundleName) {
    LoadAssetBundle(bundleName);
}

Ref<Bundle> AssetBundleManager::LoadAssetBundle(const String& bundleName) {
    if (!_init) return nullptr;
    // A bundle that failed to open is not kept, so the next request tries the file again.
    if (const Ref<Bundle> open = _bundles.Get(bundleName)) return open;

    // A bundle of high quality is stored in the place of the normal one.
    const String fileName = Strings::Replace(bundleName, Data_Asset::Quality_High, "");
    const String path = Files::JoinInside(Folders::GetWritable(), fileName);
    const Ref<Bundle> bundle = path.IsNone() ? nullptr : Bundle::Open(path);
    // The key is the name as it was asked for, quality mark included, so that the lookup above
    // finds it again.
    if (bundle) _bundles.Set(bundleName, bundle);
    else LogManager::Log_ResourceNotFound("LoadAssetBundle:" + bundleName + "/" + path);
    return bundle;
}

void AssetBundleManager::LoadAllAssetBundle() {
    for (const Ref<Data_Asset>& entry : _assetDatas)
        if (entry->AssetType == Data_Asset::Type_Asset::Bundle) LoadAssetBundle(entry->BundleName);
}

// The list and the init flag stay, so no new Init is needed afterwards.
void AssetBundleManager::UnloadAllAssetBunles() {
    _bundles.Clear();
}

Ref<Asset> AssetBundleManager::Load(const String& className, const String& bundleName, const String& resourceName) {
    const TypeInfo* kind = Types::Find(className);
    const Ref<Bundle> bundle = LoadAssetBundle(bundleName);
    // An unknown class name ends like a missing asset: none is returned and the log names the
    // bundle and the resource.
    const Ref<Asset> asset = bundle && kind ? bundle->Load(resourceName, *kind) : nullptr;
    CheckNull(asset, bundleName, resourceName);
    return asset;
}

List<Ref<Asset>> AssetBundleManager::LoadAll(const String& className, const String& bundleName,
                                             const String& resourceName) {
    List<Ref<Asset>> assets;
    for (const String& name : FindInFolder(bundleName, resourceName)) assets.Add(Load(className, bundleName, name));
    return assets;
}

List<String> AssetBundleManager::FindInFolder(const String& bundleName, const String& folder) {
    const Ref<Bundle> bundle = LoadAssetBundle(bundleName);
    if (!bundle) return {};
    // The slashes make it match whole folder names: "icons" finds "ui/icons/a.png" but not
    // "ui/icons_old/a.png".
    return bundle->GetAssetNames().FindAll(
        [&](const String& name) { return Strings::Contains(name, "/" + folder + "/"); });
}

void AssetBundleManager::CheckNull(const Ref<Asset>& obj, const String& bundleName, const String& resourceName) {
    if (!obj) LogManager::Log_ResourceNotFound(bundleName + "->" + resourceName);
}
