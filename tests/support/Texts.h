#pragma once

#include "game/core/TextManager.h"
#include "tests/support/TempFolder.h"

/// Puts a test's own lines, "key<TAB>value", in the place of the current texts, until those are loaded anew.
inline void SetTexts(std::string_view lines) {
    const TempResources resources;
    resources.Write("Data/TableData/String_CN.txt", lines);
    TextManager::ChangeLanguage(TextManager::Language::None, false);
    TextManager::ChangeLanguage(TextManager::Language::CN, false);
}
