/*
 * Keeps a map of texts and ints in memory, and a copy of it as JSON in the user's folder. The
 * first use reads the file, so the user's folder must be set before. Setters and deletions change
 * the map and mark the store; `SaveChanges` and `Close` look at that mark and write the whole map
 * through a `DraftFile`.
 */
#include "engine/files/Preferences.h"

#include "engine/files/DraftFile.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/Log.h"
#include "engine/types/Json.h"

namespace {

using Values = Map<String, Any>;

struct Store {
    // `SaveFailed` is apart from `Changed` so that a full disk is not tried, and logged, again in
    // every frame. The next change makes it `Changed` again.
    enum class State { Saved, Changed, SaveFailed };

    String file;
    Values values;
    State state = State::Saved;
};

std::optional<Store>& OpenStore() {
    // Never deleted, so it can still be used while static objects are destroyed at exit.
    static auto* store = new std::optional<Store>;
    return *store;
}

void SetAside(const String& file) {
    try {
        // Frees the name, so that the next save does not overwrite the damaged file.
        Files::Move(file, file + ".damaged");
    } catch (const FileError& error) {
        Log::Error("{}", error.GetMessage());
    }
}

Values Read(const String& file) {
    // No file is the normal case of a first run, and is not logged.
    if (!Files::Exists(file)) return {};
    try {
        const Any content = Json::Parse(Files::ReadText(file));
        if (!content.Is<Values>()) throw FormatError("this is no JSON object");
        return content.To<Values>();
    } catch (const Error& error) {
        Log::Error("The preferences in {} are set aside: {}", file, error.GetMessage());
        SetAside(file);
        return {};
    }
}

Store& TheStore() {
    if (OpenStore()) return *OpenStore();
    // The store stands before the file is read, since a listener of the log may ask for a preference.
    Store& store = OpenStore().emplace(Store{Files::Join(Folders::GetUser(), "preferences.json")});
    store.values = Read(store.file);
    return store;
}

void Save(Store& store) {
    try {
        // Until `Commit` succeeds, the earlier file keeps its name and its content.
        DraftFile draft(store.file, DraftFile::Readers::UserAlone);
        draft.Write(Json::Write(store.values));
        draft.Commit();
        store.state = Store::State::Saved;
    } catch (const FileError& error) {
        store.state = Store::State::SaveFailed;
        Log::Error("The preferences are not saved: {}", error.GetMessage());
    }
}

template <class T>
std::optional<T> Find(const String& key) {
    const Any* value = TheStore().values.Find(key.Str());
    return value && value->Is<T>() ? std::optional(value->To<T>()) : std::nullopt;
}

template <class T>
void Set(const String& key, const T& value) {
    // Setting what is already there causes no write to the disk. A value of the other type is not
    // found, so setting 5 over the text "5" does replace it.
    if (Find<T>(key) == value) return;
    TheStore().values.Set(key.Str(), value);
    TheStore().state = Store::State::Changed;
}

} // namespace

String Preferences::GetString(const String& key, const String& fallback) {
    return Find<String>(key).value_or(fallback);
}

void Preferences::SetString(const String& key, const String& value) {
    Set<String>(key, value.Str());
}

int Preferences::GetInt(const String& key, int fallback) {
    return Find<int>(key).value_or(fallback);
}

void Preferences::SetInt(const String& key, int value) {
    Set(key, value);
}

bool Preferences::Has(const String& key) {
    return TheStore().values.ContainsKey(key.Str());
}

void Preferences::Delete(const String& key) {
    if (TheStore().values.Remove(key.Str())) TheStore().state = Store::State::Changed;
}

void Preferences::DeleteAll() {
    TheStore().values.Clear();
    TheStore().state = Store::State::Changed;
}

void Preferences::SaveChanges() {
    // Asks `OpenStore`, not `TheStore`, which would read the file even if nobody has used a
    // preference.
    if (OpenStore() && OpenStore()->state == Store::State::Changed) Save(*OpenStore());
}

void Preferences::Close() {
    // Unlike `SaveChanges`, this also tries again after a failed save. If it fails once more, the
    // changes are lost with the store.
    if (OpenStore() && OpenStore()->state != Store::State::Saved) Save(*OpenStore());
    OpenStore().reset();
}
