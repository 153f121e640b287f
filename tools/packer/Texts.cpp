/*
 * Gathers the .tsv sheets into maps by key and writes one resource per language, with the error
 * texts kept apart from the rest. Files of one kind share a map, so a key may stand only once
 * among all of them. The same sheets also give the set of keys that other sources check their
 * links against.
 */
#include "tools/packer/Texts.h"

#include <regex>

#include "engine/text/Strings.h"
#include "game/tables/TableLayout.h"
#include "tools/packer/Sheet.h"

namespace Packer {

namespace {

// These values index both `Header` and the cells of a line, so their order must stay that of the
// columns.
enum Column { Key, CN, EN, KO };

const Sheet::Cells Header = {"key", "CN", "EN", "KO"};

// TW is written from the CN column and JA from the EN column, as the sheets have no columns for
// them.
constexpr std::pair<const char*, Column> Languages[] = {{"CN", CN}, {"EN", EN}, {"KO", KO}, {"TW", CN}, {"JA", EN}};

struct Text {
    std::string origin; // "mail.tsv, line 3"
    Sheet::Cells cells;
};

using TextsByKey = std::map<std::string, Text>;

bool HoldsErrors(const fs::path& file) {
    return file.filename() == "errors.tsv";
}

/// The numbers of "{0}" and "{1:N0}".
std::set<std::string> PlaceholdersOf(const std::string& text) {
    // The first alternative consumes an escaped brace and sets no group, so "{{0}" yields no
    // number.
    static const std::regex placeholder(R"(\{\{|\{(\d+)[^{}]*\})");
    // As a set it ignores order and repeats: "{1} {0} {0}" matches "{0} {1}".
    std::set<std::string> numbers;
    for (std::sregex_iterator match(text.begin(), text.end(), placeholder), end; match != end; ++match)
        if ((*match)[1].matched) numbers.insert((*match)[1]);
    return numbers;
}

void CheckTranslations(const Sheet::Line& line, const Sheet::Complaint& complain) {
    const auto& [place, cells] = line;
    // The first empty cell ends the check, so it is not reported again for its missing
    // placeholders.
    for (const Column column : {Key, CN, EN, KO})
        if (cells[column].empty()) return complain(place, fmt::format("{} is empty", Header[column]));
    for (const Column column : {EN, KO})
        if (PlaceholdersOf(cells[column]) != PlaceholdersOf(cells[CN]))
            complain(place, fmt::format("{} has other placeholders than CN", Header[column]));
}

void AddTexts(Job& job, const fs::path& file, TextsByKey& texts) {
    const Sheet::Complaint complain = ComplaintsOf(job, file);
    const Sheet sheet = Sheet::Read(job.Read(file), "\t", complain);
    if (sheet.header.cells != Header)
        return complain(sheet.header.place, fmt::format("the columns must be {}", fmt::join(Header, ", ")));

    for (const Sheet::Line& line : sheet.lines) {
        const std::string& key = line.cells[Key];
        CheckTranslations(line, complain);
        if (HoldsErrors(file) && !Strings::ParseInt(key))
            complain(line.place, fmt::format("\"{}\" is no error code", key));
        // A repeated key keeps its first text, and `first` then leads to where that one stands.
        const auto [first, isNew] =
            texts.try_emplace(key, Text{file.filename().string() + ", " + line.place, line.cells});
        if (!isNew) complain(line.place, fmt::format("\"{}\" already stands in {}", key, first->second.origin));
    }
}

void WriteLanguages(Job& job, std::string_view prefix, const TextsByKey& texts) {
    for (const auto& [language, column] : Languages) {
        std::string content;
        // The map is sorted by key, so the order of the files does not show in the output.
        for (const auto& [key, text] : texts) content += key + '\t' + text.cells[column] + '\n';
        job.WriteResource(fmt::format("{}{}{}.txt", Internal::TableLayout::Folder, prefix, language), content);
    }
}

} // namespace

void ConvertTexts(Job& job) {
    TextsByKey texts, errors;
    for (const fs::path& file : FindSheets(job, job.GetSource(), ".tsv"))
        AddTexts(job, file, HoldsErrors(file) ? errors : texts);
    WriteLanguages(job, "String_", texts);
    WriteLanguages(job, "String_ErrorCode_", errors);
}

std::set<std::string> ReadTextKeys(Job& job) {
    std::set<std::string> keys;
    for (const fs::path& file : FindSheets(job, job.GetContentFolder() / "texts", ".tsv")) {
        if (HoldsErrors(file)) continue;
        const Sheet sheet = Sheet::Read(job.Read(file), "\t", ComplaintsOf(job, file));
        for (const Sheet::Line& line : sheet.lines) keys.insert(line.cells[Key]);
    }
    return keys;
}

} // namespace Packer
