/*
 * Loads the tool's labels from a comma-separated file into one map per language, and answers
 * GetText from the map of the chosen language. SetBaseLanguage can switch later without reading
 * the file again.
 */
#include "game/devtools/battle/GameTestToolTextManager.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Strings.h"
#include "game/devtools/battle/Test_Manager.h"

Ref<GameTestToolTextManager> GameTestToolTextManager::Instance() {
    return RunInstance<GameTestToolTextManager>();
}

void GameTestToolTextManager::Load() {
    // Emptied first, so that a second Load starts afresh.
    _korean.Clear();
    _chinese.Clear();
    try {
        const String text =
            Files::ReadText(Folders::GetWorking() + "/Assets/Editor/Tool/GameTest/GameTestToolText.csv");
        if (!text.IsEmpty())
            for (const String& line : Strings::Split(Strings::Replace(text, "\r", ""), "\n")) ReadLine(line);
    } catch (const Error& error) {
        Log::Error("{}", error.ToString());
    }
    // Outside the try, so a language is chosen even after a failed read, and the lines read before
    // the fault remain usable.
    SetBaseLanguage(Test_Manager::Instance()->TestData->ToolLanguage);
}

void GameTestToolTextManager::ReadLine(const String& line) {
    // Splits at every comma, so a label cannot contain one: "Team1,A,B,C" gives Korean "A" and
    // Chinese "B", and "C" is ignored.
    const List<String> cells = Strings::Split(line, ",");
    if (cells.Count() < 3) throw FormatError("The tool's text \"" + line + "\" has not three columns");
    const Key key = ParseEnum<Key>(cells[0]);
    _korean.Add(key, cells[1]);
    _chinese.Add(key, cells[2]);
}

void GameTestToolTextManager::SetBaseLanguage(SystemLanguage language) {
    _current = language == SystemLanguage::Korean ? _korean : _chinese;
    _currentLanguage = language;
}

SystemLanguage GameTestToolTextManager::CurrentLanguage() const {
    return _currentLanguage;
}

String GameTestToolTextManager::GetText(Key key) const {
    return _current.Get(key, "");
}
