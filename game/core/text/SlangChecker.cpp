/*
 * Loads the word list once, on construction, and answers each check by a substring search over it.
 */
#include "game/core/text/SlangChecker.h"

#include "engine/text/Strings.h"
#include "game/content/ResourceLoad.h"

namespace {

constexpr int HeaderLines = 2;

} // namespace

SlangChecker::SlangChecker(const String& str) : _targetString(str) {
    const List<String> lines = Strings::Split(Strings::Replace(ResourceLoad::GetSlangList("Slang_TW"), "\r", ""), "\n");
    for (int index = HeaderLines; index < lines.Count(); ++index) {
        const List<String> fields = Strings::Split(lines[index], "\t");
        // Only the second column counts. Blank cells are skipped because an empty word is a
        // substring of every text.
        if (fields.Count() >= 2 && !fields[1].IsEmpty()) _slangList.Add(Strings::ToLower(fields[1]));
    }
}

bool SlangChecker::CheckSlang(const String& str) {
    if (!str.IsEmpty()) _targetString = str;
    const String text = Strings::ToLower(_targetString);
    return _slangList.Exists([&](const String& word) { return Strings::Contains(text, word); });
}
