#pragma once

#include "engine/files/Bundle.h"

class Data_Asset;

/// Opens the bundles that the content download has left in the writable folder, and keeps them open until a reset.
/// Whatever is missing gives none.
class AssetBundleManager : public Object {
public:
    static Ref<AssetBundleManager> Instance();

    /// No bundle opens before this. A later list replaces the earlier one; what is open stays so.
    void Init(const List<Ref<Data_Asset>>& assetDatas);

    void PreloadAssetBundle(const String& bundleName);
    Ref<Bundle> LoadAssetBundle(const String& bundleName);
    void LoadAllAssetBundle();

    /// The bundles open again when they are asked for.
    void UnloadAllAssetBunles();

    template <class T = Asset>
    Ref<T> Load(const String& bundleName, const String& resourceName) {
        return Load(TypeOf<T>().GetFullName(), bundleName, resourceName).template As<T>();
    }

    /// What stands in a folder of that name, at any depth; none for each asset of another kind.
    template <class T>
    List<Ref<T>> LoadAll(const String& bundleName, const String& resourceName) {
        List<Ref<T>> assets;
        for (const Ref<Asset>& asset : LoadAll(TypeOf<T>().GetFullName(), bundleName, resourceName))
            assets.Add(asset.As<T>());
        return assets;
    }

    // The same by the name of the asset's class, for patches and scripts.
    Ref<Asset> Load(const String& className, const String& bundleName, const String& resourceName);
    List<Ref<Asset>> LoadAll(const String& className, const String& bundleName, const String& resourceName);

    template <class T = Asset>
    Ref<Bundle::Request> LoadAsync(const String& bundleName, const String& resourceName) {
        const Ref<Bundle> bundle = LoadAssetBundle(bundleName);
        return bundle ? bundle->LoadAsync(resourceName, TypeOf<T>()) : nullptr;
    }

private:
    List<String> FindInFolder(const String& bundleName, const String& folder);
    static void CheckNull(const Ref<Asset>& obj, const String& bundleName, const String& resourceName);

    Map<String, Ref<Bundle>> _bundles;
    List<Ref<Data_Asset>> _assetDatas;
    bool _init = false;
};
