#pragma once

#include <filesystem>

#include "engine/files/Files.h"
#include "engine/object/Any.h"
#include "engine/task/Task.h"

/// Something loaded from the resource folder. Every kind has a `static Ref<Kind> Load(const String& path)`, which is
/// also how a template fills a field of that kind from a path.
class Asset : public Object {
public:
    /// The file's name without folder and ending, unless the kind gives it another.
    String GetName() const { return _name; }
    void SetName(const String& name) { _name = name; }

    String ToString() const override { return _name; }

private:
    String _name;
};

/// The game's content, by path and kind. A path is relative, has no ending and is spelled in its exact case; the
/// kinds tell their files apart by ending.
class Resources {
public:
    using Endings = std::initializer_list<std::string_view>;

    /// Forgets what was loaded from the earlier folder.
    static void SetFolder(const std::filesystem::path& folder);
    static const std::filesystem::path& GetFolder();

    /// The file with the first of the endings that exists. A path that leads out of the folder finds nothing.
    static std::optional<std::filesystem::path> FindFile(const String& path, Endings endings);

    /// The paths of the files with one of the endings in and below a folder, sorted.
    static List<String> FindAll(const String& folder, Endings endings);

    /// What a kind's `Load` is made of: `read(file)` makes the asset, which is kept for the next call.
    /// A missing file gives none without a word, since callers try several paths. When `read` throws, the file and
    /// the reason are logged, and the result is none.
    template <class T>
    static Ref<T> Load(const String& path, Endings endings, auto read) {
        return Ref<T>::Unchecked(Load(TypeOf<T>(), path, endings, read));
    }

    /// Lets go of the assets that nothing else holds and that nobody has asked for in the last half minute. The
    /// operation is done at once.
    static Ref<Operation> ReleaseUnused();

    /// All that is kept at this moment, shown or not. Those of one kind are in the order of their paths.
    static List<Ref<Asset>> GetLoaded();

private:
    static Ref<Asset> Load(const TypeInfo& kind, const String& path, Endings endings,
                           const std::function<Ref<Asset>(const std::filesystem::path&)>& read);
};
