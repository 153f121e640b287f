#pragma once

#include "engine/files/Resources.h"

class ZipFile;

/// A downloaded file of assets: a zip archive of pictures, which load as `Texture`, and other files, which load as
/// `TextAsset`. Each is read from the disk when it is asked for, and outlives the bundle.
class Bundle : public Object {
public:
    /// Done in the frame after it was made.
    class Request : public Operation {
    public:
        Ref<Asset> asset; // none if there is no such asset

        bool IsDone() const override;

    private:
        int _frame = Time::GetFrame();
    };

    /// None for a file that is missing or damaged.
    static Ref<Bundle> Open(const String& file);

    /// With their folders and endings, in the archive's order.
    List<String> GetAssetNames() const;

    /// By full name, or by the file's name without folder and ending; the first that is of the kind. Else none.
    Ref<Asset> Load(const String& name, const TypeInfo& kind = TypeOf<Asset>()) const;
    Ref<Request> LoadAsync(const String& name, const TypeInfo& kind = TypeOf<Asset>()) const;

private:
    Ref<ZipFile> _archive;
};
