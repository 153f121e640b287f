#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

/// Loads from the resource folder that leave a line in the log, and texts from the read-only data folder.
class ResUtil {
public:
    /// To the engine's log, behind the time.
    static void log(const String& s);

    /// What is loaded too often to be worth a line.
    static bool IsIgnoreLog(const String& path);

    /// The asset at the path, of whatever kind, or none.
    static Any ALoad(const String& path);

    /// Only of the kind whose class has this name.
    static Any AType(const String& path, const String& type);

    template <class T>
    static auto TLoad(const String& path) {
        LogLoad("Res.TLod: ", path, ", type=" + TypeOf<T>().GetName());
        return T::Load(path);
    }

    /// Every asset of a kind that stands right in a folder.
    template <class T>
    static auto TAll(const String& path) {
        LogLoad("Res.TAll: ", path, ", type=" + TypeOf<T>().GetName());
        List<decltype(T::Load(path))> assets;
        for (const String& inside : PathsIn(path))
            if (const auto asset = T::Load(inside)) assets.Add(asset);
        return assets;
    }

    // The same by the name of the kind's class, for patches and scripts.
    static Any TLoad(const String& type, const String& path);
    static List<Any> TAll(const String& type, const String& path);

    /// Leaves two entries in the list: the error, which is empty when all went well, and the text.
    static Task LoadTextFromStreaming(String file, List<String> list);

private:
    static void LogLoad(const String& call, const String& path, const String& rest = "");
    static List<String> PathsIn(const String& folder);
};
