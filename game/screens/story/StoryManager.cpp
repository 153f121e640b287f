/*
 * Loads the scripted scenes, their lines of text and the places of their pictures into three maps,
 * and answers lookups by key from them. The constructor calls Init, which fills the maps a single
 * time. Text is cut into lines and then at tabs, and one line makes one record. A line that fails
 * to parse, or a key that stands twice, is logged and does not stop the rest from loading.
 * InitPosition can later put other places in the map that GetStory_Position reads.
 */
#include "game/screens/story/StoryManager.h"

#include "engine/files/TextAsset.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"

namespace {

template <class Record>
List<Ref<Record>> ReadRecords(const String& name, const String& text) {
    const List<Ref<Record>> records;
    int number = 0;
    for (const String& line : Strings::Split(Strings::Replace(text, "\r", ""), "\n")) {
        ++number;
        if (line.IsEmpty()) continue;
        try {
            records.Add(New<Record>(Strings::Split(line, "\t")));
        } catch (const FormatError& error) {
            LogManager::LogError(fmt::format("Story data {}, line {}: {}", name, number, error.what()));
        }
    }
    return records;
}

// The record that came first keeps the key; a later one is logged and dropped.
template <class Record>
void AddOnce(const Map<String, Ref<Record>>& records, const String& key, const Ref<Record>& record) {
    if (!records.TryAdd(key, record)) LogManager::LogError("Story data: \"" + key + "\" stands twice");
}

} // namespace

Ref<StoryManager> StoryManager::Instance() {
    return RunInstance<StoryManager>();
}

StoryManager::StoryManager() {
    Init();
}

void StoryManager::Init() {
    // The flag is raised before the loading starts, so a second call returns at once.
    if (std::exchange(_isInit, true)) return;
    InitScenarioList();
    InitScriptList();
    InitStoryPosition();
}

void StoryManager::InitScenarioList() {
    for (const Ref<TextAsset>& asset : ResourceLoad::GetScenarioDatas()) {
        const auto scenario = New<Conversation_Scenario>();
        scenario->ScenarioName = asset->GetName();
        scenario->ListSequence = ReadRecords<Conversation_Sequence>(asset->GetName(), asset->GetText());
        AddOnce(_listScenario, scenario->ScenarioName, scenario);
    }
}

void StoryManager::InitScriptList() {
    const bool simplified =
        TextManager::CurrentLanguage() == TextManager::Language::CN && TextManager::UseTWStoryAsCN();
    String script = simplified ? ResourceLoad::GetScriptData("Script_tw_cn") : "";
    // The common script steps in whenever the first choice gave no text, whether it was not wanted
    // or came back empty.
    if (script.IsEmpty()) script = ResourceLoad::GetScriptData("Script");
    for (const auto& line : ReadRecords<Conversation_Text>("Script", script)) AddOnce(_listText, line->Text_Key, line);
}

void StoryManager::InitStoryPosition() {
    const String name = "CharacterPosition";
    _posList.Clear();
    for (const auto& place : ReadRecords<Story_Position>(name, ResourceLoad::LoadStoryCharacterPosition(name)))
        AddOnce(_posList, place->Key, place);
}

Ref<Conversation_Scenario> StoryManager::GetScenario(const String& key) const {
    return _listScenario.Get(key);
}

Ref<Conversation_Text> StoryManager::GetScriptText(const String& key) const {
    const Ref<Conversation_Text> line = _listText.Get(key);
    // The caller still gets the empty reference after the log entry and has to check for it.
    if (!line) LogManager::LogError("Stript Text " + key + " Is Not Exist");
    return line;
}

Ref<Story_Position> StoryManager::GetStory_Position(const String& key) const {
    return _posList.Get(key);
}

// The map gets its own entries, but the records behind them are shared with the caller.
void StoryManager::InitPosition(const Map<String, Ref<Story_Position>>& listNew) {
    _posList.Clear();
    for (const auto& [key, place] : listNew) _posList.Set(key, place);
}
