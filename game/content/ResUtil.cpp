/*
 * Loads assets by path, with a log line unless the path is a quiet one, and reads texts from the
 * read-only folder. The calls that name their kind by a string go through AType, which looks up
 * the class and has LoadAs call its Load by name. PathsIn turns the files of a folder into the
 * paths that the TAll loads take. LoadTextFromStreaming is a task: its list is complete once the
 * task has ended.
 */
#include "game/content/ResUtil.h"

#include "engine/anim/SkeletonData.h"
#include "engine/device/Device.h"
#include "engine/draw/Sprite.h"
#include "engine/files/Folders.h"
#include "engine/files/TextAsset.h"
#include "engine/net/HttpRequest.h"
#include "engine/scene/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Font.h"
#include "engine/text/Strings.h"
#include "engine/text/TextStyle.h"
#include "engine/types/Types.h"
#include "game/core/TimeManager.h"

namespace {

// Compared with the path in lower case, so entries here must be in lower case.
constexpr std::string_view QuietBeginnings[] = {"data/", "gameanalytics/", "audiosource", "textmesh/", "fonts/"};
// Compared whole and in exact case, unlike the beginnings: "UI/UIShop" does not silence
// "UI/UIShop2".
constexpr std::string_view QuietPaths[] = {"UI/UIIntro",
                                           "UI/UILobby",
                                           "UI/UIEvent",
                                           "UI/UIShop",
                                           "UI/UIShopDetail_PopUp",
                                           "UI/SubUI/UIPopDialog",
                                           "UI/SubUI/UIPopDialog_Charge"};

Any LoadAs(const TypeInfo& kind, const String& path) {
    Any argument = path;
    const Any asset = CallByName(kind, "Load", {&argument, 1});
    // A Template that was not found comes back as an empty Template inside the Any; it is turned
    // into a plain none, so that callers can test the result alike for all kinds.
    return asset == Any(Template()) ? nullptr : asset;
}

/// The error, then the text.
List<String> ReadAtOnce(const String& file) {
    try {
        return {"", Files::ReadText(file)};
    } catch (const Error& error) {
        // The failure becomes the first entry, in the same form as the request's error, instead of
        // leaving the task as an exception.
        return {"ReadEx: " + error.GetMessage(), ""};
    }
}

} // namespace

void ResUtil::log(const String& s) {
    Log::Info("[{}] {}", TimeManager::GetFullString(), s);
}

bool ResUtil::IsIgnoreLog(const String& path) {
    const std::string lower = Strings::ToLower(path);
    return path.IsEmpty() || std::ranges::count(QuietPaths, path.Str()) > 0 ||
           std::ranges::any_of(QuietBeginnings,
                               [&](std::string_view beginning) { return lower.starts_with(beginning); });
}

void ResUtil::LogLoad(const String& call, const String& path, const String& rest) {
    if (!IsIgnoreLog(path)) log(call + path + rest);
}

Any ResUtil::ALoad(const String& path) {
    LogLoad("Res.ALoad: ", path);
    // The order decides when assets of several kinds share a path: a Template goes before a
    // Sprite.
    for (const TypeInfo* kind : {&TypeOf<Template>(), &TypeOf<Sprite>(), &TypeOf<Atlas>(), &TypeOf<SoundClip>(),
                                 &TypeOf<SkeletonData>(), &TypeOf<Font>(), &TypeOf<TextStyle>(), &TypeOf<TextAsset>()})
        if (const Any asset = LoadAs(*kind, path)) return asset;
    return nullptr;
}

Any ResUtil::AType(const String& path, const String& type) {
    LogLoad("Res.AType: ", path);
    const TypeInfo* kind = Types::Find(type);
    return kind ? LoadAs(*kind, path) : nullptr;
}

Any ResUtil::TLoad(const String& type, const String& path) {
    return AType(path, type);
}

List<Any> ResUtil::TAll(const String& type, const String& path) {
    List<Any> assets;
    // AType logs here for each path, where the typed TAll logs once for the folder.
    for (const String& inside : PathsIn(path))
        if (const Any asset = AType(inside, type)) assets.Add(asset);
    return assets;
}

List<String> ResUtil::PathsIn(const String& folder) {
    const List<String> paths;
    const String place = Files::JoinInside(Resources::GetFolder().string(), folder);
    if (!Files::FolderExists(place)) return paths;
    for (const String& file : Files::ListFiles(place)) {
        // Cut at the first dot, as assets are loaded without an ending: "slime.png" gives "slime",
        // and so does "slime.big.png".
        const String path = Files::Join(folder, Strings::Split(Files::ToNative(file).filename().string(), ".")[0]);
        // Files that differ only after the first dot count as one path.
        if (!paths.Contains(path)) paths.Add(path);
    }
    return paths;
}

// The parameters are taken by value because the task may outlive the caller's arguments; the list
// still shares its entries with the caller's.
Task ResUtil::LoadTextFromStreaming(String file, List<String> list) {
    list.Clear();
    const String full = Files::Join(Folders::GetReadOnly(), Strings::Replace(file, "\\", "/"));
    if (Device::IsMobile()) Log::Info("LoadTextFromStreaming: full={}", full);
    // Here the file is read directly, with no wait; elsewhere it goes through a file request.
    if (Device::GetPlatform() == Platform::IPhone) co_return list.AddRange(ReadAtOnce(full));

    const Ref<HttpRequest> request = HttpRequest::Get("file://" + full);
    co_await request;
    const String error = request->GetError();
    list.Add(error.Str());
    // The text is added even when it is empty, so the list ends with two entries either way.
    list.Add(error.IsEmpty() ? request->GetText() : "");
}
