/*
 * Checks that the Lua graphs which content refers to can be loaded. Scripts are compiled and
 * copied, and their include lines become needs; tables are searched for graph names in the columns
 * listed here. Nothing is loaded at this point: the needs are only recorded in the job, with the
 * place that named each graph.
 */
#include "tools/packer/Graphs.h"

#include "engine/files/TextAsset.h"
#include "engine/script/ScriptEnvironment.h"
#include "engine/text/Strings.h"

namespace Packer {

namespace {

/// Its cells are empty, or names of graphs joined by "#".
struct GraphColumn {
    const char* table;
    const char* column;
    const char* folder;
    bool byPrefix = false; // "Skill_Strike" stands in a further folder "Skill"
};

constexpr GraphColumn GraphColumns[] = {
    {"Skill_info", "skill_prefab_name", "5_SkillMacro", true},
    {"Stage", "phase_ai_type", "8_CharacterAIMacro"},
    {"Stage_enemy_placement", "appear_direction_macro", "7_AppearDirectionMacro"},
    {"Stage_enemy_placement", "pattern_char_macro", "9_PatternDirectionMacro"},
    {"Stage_enemy_placement", "pattern_team_macro", "9_PatternDirectionMacro"},
};

void NeedColumn(Job& job, const Sheet& table, const GraphColumn& graphs) {
    const size_t column = std::ranges::find(table.header.cells, graphs.column) - table.header.cells.begin();
    // The empty name counts as seen, so empty cells need nothing.
    std::set<String> needed = {""};
    for (const auto& [place, cells] : table.lines)
        for (const String& name : Strings::Split(cells.at(column), "#")) {
            // Only the first line that names a graph is given as its place.
            if (!needed.insert(name).second) continue;
            // By prefix, "Skill_Strike_2" becomes "Skill/Skill_Strike_2", below
            // "Macro/5_SkillMacro".
            const String path = graphs.byPrefix ? Strings::Split(name, "_").First() + "/" + name : name;
            job.Need(TypeOf<TextAsset>(), fmt::format("Macro/{}/{}", graphs.folder, path),
                     fmt::format("{}.csv, {}, {}", graphs.table, place, graphs.column));
        }
}

} // namespace

void ConvertScript(Job& job) {
    const std::string source = job.Read(job.GetSource());
    // The compiled result is dropped; what is written below is the source text.
    New<ScriptEnvironment>()->Compile(source, job.GetSource().stem().string());
    for (const String& line : Strings::Split(source, "\n"))
        if (line.Str().starts_with("Include \""))
            job.Need(TypeOf<TextAsset>(), "Macro/Shared/" + Strings::Split(line, "\"")[1].Str(), line);
    job.Write(".lua", source);
}

void NeedGraphs(Job& job, const std::map<std::string, Sheet>& tables) {
    for (const GraphColumn& graphs : GraphColumns)
        if (const auto table = tables.find(graphs.table); table != tables.end()) NeedColumn(job, table->second, graphs);
}

} // namespace Packer
