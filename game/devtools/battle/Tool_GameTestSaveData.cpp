/*
 * Holds the test battle's set-up and keeps it in a JSON file that is edited by hand. Load takes
 * over the file's fields and then fills what is empty, so that teams, options and shortcuts exist
 * even when the file is missing or broken. Save writes the same object back in a layout that stays
 * readable. The team getters hand out the stored teams themselves, so changes to them reach the
 * next Save.
 */
#include "game/devtools/battle/Tool_GameTestSaveData.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/object/Log.h"
#include "engine/types/Json.h"
#include "engine/types/Members.h"
#include "game/core/LogManager.h"

namespace {

template <class Team>
void FillIfEmpty(List<Ref<Team>>& teams) {
    if (teams.IsEmpty()) teams = {New<Team>(), New<Team>(), New<Team>()};
}

/// For editing by hand: a line for each field, but only one for each character and monster.
std::string InLines(std::string_view json) {
    constexpr int DeepestBroken = 4;
    std::string text;
    int depth = 0;
    // Closing brackets call this before `depth` is lowered, so they meet the same limit as their
    // opening ones. A character's brace makes the depth 5 (root, team list, team, character list,
    // character), past the limit of 4, and so the character stays on one line.
    const auto breakLine = [&](int indent) {
        if (depth <= DeepestBroken) text += '\n' + std::string(4 * indent, ' ');
    };
    for (bool quoted = false, escaped = false; const char letter : json) {
        if (!quoted && (letter == '}' || letter == ']')) {
            breakLine(depth - 1);
            --depth;
        }
        text += letter;
        if (letter == '"' && !escaped) quoted = !quoted;
        // Has to follow the quote test, which needs to know whether the letter before was an
        // escaping backslash. After two backslashes the flag is false again, so a quote behind
        // them ends the string.
        escaped = letter == '\\' && !escaped;
        if (quoted) continue;
        if (letter == '{' || letter == '[') breakLine(++depth);
        if (letter == ',') breakLine(depth);
        if (letter == ':' || (letter == ',' && depth > DeepestBroken)) text += ' ';
    }
    return text + '\n';
}

} // namespace

Tool_GameTestSaveData::ZovurariTeamInfo::ZovurariTeamInfo() {
    Reset();
}

void Tool_GameTestSaveData::ZovurariTeamInfo::Reset() {
    FormationID = 1;
    TestCharacters = {};
    for (const int id : {1, 2, 3, 4}) {
        TestCharacters.Add(New<ZovurariInfo>());
        TestCharacters.Last()->ID = id;
    }
}

Tool_GameTestSaveData::MonsterTeamInfo::MonsterTeamInfo() {
    Reset();
}

void Tool_GameTestSaveData::MonsterTeamInfo::Reset() {
    TestCharacterInfo = {};
    AddCharacter(10000, 1, 3, 3);
}

Ref<Tool_GameTestSaveData::MonsterInfo> Tool_GameTestSaveData::MonsterTeamInfo::AddCharacter(int id, int level,
                                                                                             int posX, int posY) {
    const auto monster = New<MonsterInfo>();
    monster->ID = id;
    monster->Level = level;
    monster->PosX = posX;
    monster->PosY = posY;
    if (!TestCharacterInfo) TestCharacterInfo = {};
    TestCharacterInfo.Add(monster);
    return monster;
}

String Tool_GameTestSaveData::FileSavePath() {
    return Files::Join(Folders::GetWritable(), SaveFileName);
}

void Tool_GameTestSaveData::Load() {
    // Dropped first, so that a failed read ends with default teams and not with those of an
    // earlier Load.
    AllyTeamList = EnemyTeamList = nullptr;
    MonsterTeamList = nullptr;
    try {
        // The fields are copied into this object, so whoever holds a reference to it sees the new
        // set-up.
        if (const auto loaded = Json::Read<Tool_GameTestSaveData>(Files::ReadText(FileSavePath())))
            for (const FieldInfo* field : TypeOf<Tool_GameTestSaveData>().GetFields())
                field->Set(this, field->Get(loaded));
    } catch (const Error& error) {
        LogManager::LogWarning("Load:" + error.ToString());
        // That goes nowhere, and whoever has mistyped the file would wonder why the defaults play.
        if (Files::Exists(FileSavePath())) Log::Warning("{}: {}", FileSavePath(), error.GetMessage());
    }
    FillDefaults();
}

void Tool_GameTestSaveData::FillDefaults() {
    FillIfEmpty(AllyTeamList);
    FillIfEmpty(EnemyTeamList);
    FillIfEmpty(MonsterTeamList);
    if (!Option) Option = New<PlayOptionInfo>();
    if (Shortcuts && !Shortcuts->ShortcutsInfoList.IsEmpty()) return;

    Shortcuts = New<ShortcutsInfo>();
    for (const KeyCode key : {KeyCode::Q, KeyCode::W, KeyCode::E, KeyCode::R}) {
        const auto shortcut = New<ShortcutsInfo::Info>();
        shortcut->KeyCode = key;
        // The count is read before the Add: Q gets slot 0, W 1, E 2 and R 3.
        shortcut->Slot = Shortcuts->ShortcutsInfoList.Count();
        Shortcuts->ShortcutsInfoList.Add(shortcut);
    }
}

void Tool_GameTestSaveData::Save() {
    Guarded([this] { Files::WriteText(FileSavePath(), InLines(Json::Write(this, {.enumsAsNames = true}).Str())); });
}

void Tool_GameTestSaveData::DeleteSaveFile() {
    Guarded([] { Files::Delete(FileSavePath()); });
}

Ref<Tool_GameTestSaveData::ZovurariTeamInfo> Tool_GameTestSaveData::GetAllyTeamInfo(int index) const {
    return AllyTeamList[index];
}

Ref<Tool_GameTestSaveData::ZovurariTeamInfo> Tool_GameTestSaveData::GetEnemyTeamInfo(int index) const {
    return EnemyTeamList[index];
}

Ref<Tool_GameTestSaveData::MonsterTeamInfo> Tool_GameTestSaveData::GetMonsterTeamInfo(int index) {
    if (index >= MonsterTeamList.Count()) return nullptr;
    const Ref<MonsterTeamInfo> team = MonsterTeamList[index];
    // An empty team gets its one monster in the set-up itself, so a later Save writes it too.
    if (team && team->TestCharacterInfo.IsEmpty()) team->AddCharacter(1, 1, 2, 3);
    return team;
}
