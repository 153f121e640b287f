/*
 * Turns the encrypted skill value table into the variables that an object's graphs read.
 * `ReadTable` decrypts the text, `RowsOf` cuts it into rows of key, name and value, and `Load`
 * keeps the rows that fit the object's name. Each value is held twice, as its text for saving and
 * as the typed value from `ReadValue` for the graphs. `BoltMacro_SkillEditor` does this for its
 * own object when it is created, and can put the table together again with its changes.
 */
#include "game/battle/skills/values/CharacterSkillValueInfo.h"

#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "engine/types/Types.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/content/ResourceLoad.h"
#include "game/core/Encrypt.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"

namespace {

/// Each stands for the enum `Type_SkillEditor_` and itself.
constexpr std::string_view EnumPrefixes[] = {"StatType", "CharacterInfo", "SkillInfo",        "PlayType",
                                             "Stat",     "AttackType",    "Attribution",      "RangeType",
                                             "Target",   "SortType",      "Attackattribution"};

/// Up to the first empty line.
List<List<String>> RowsOf(const String& text) {
    List<List<String>> rows;
    // Carriage returns go first, or a blank line of a Windows file would not count as empty.
    // Commas have no escape, so a value cannot contain one.
    for (const String& line : Strings::Split(Strings::Replace(text, "\r", ""), "\n")) {
        if (line.IsEmpty()) break;
        rows.Add(Strings::Split(line, ","));
    }
    return rows;
}

/// None for what looks like the member of an enum and is not.
Any ReadValue(const String& text) {
    if (const std::optional<int> number = Strings::ParseInt(text)) return *number;
    LogManager::LogError("Skill_values: \"" + text + "\" is no whole number");
    // Only these two spellings become a bool; `true` stays text, as does `1.5`.
    if (text == "True" || text == "False") return text == "True";
    if (!Strings::Contains(text, "_")) return text;

    const std::string prefix = Strings::Split(text, "_").First();
    if (std::ranges::find(EnumPrefixes, prefix) == std::end(EnumPrefixes)) return nullptr;
    // `Stat_HP` has the prefix `Stat` and so becomes the member of `Type_SkillEditor_Stat`. The
    // result of `Find` is used unchecked, so each entry of `EnumPrefixes` needs an enum of that
    // name.
    return ParseEnum(*Types::Find("Type_SkillEditor_" + prefix), text);
}

} // namespace

String CharacterSkillValueInfo::ReadTable() {
    const String encrypted = ResourceLoad::GetTableData(GameDefine::Resources_Text_SkillValues);
    // Stays empty when the table is missing or cannot be decrypted; callers then see a table
    // without rows.
    String text = "";
    if (!encrypted.IsEmpty()) Guarded([&] { text = Encrypt::AESDecrypt256(encrypted); });
    return text;
}

void CharacterSkillValueInfo::Load(const String& text, const String& filterName, const Ref<GameObject>& object) {
    // Returns before `Reset`, so the earlier values stay.
    if (filterName.IsEmpty()) return LogManager::LogWarning("CharacterKey or SkillKey Empty");
    Reset();
    for (const List<String>& row : RowsOf(text))
        if (row.Count() >= 3 && Strings::Contains(filterName, row[0])) SetValue(row[1], row[2]);
    if (!object) return;

    const Map<String, Any> variables = object->GetOrAddComponent<GraphVariables>()->Values;
    // Emptied and refilled, not replaced, because `GraphRunner::Load` gives this very map to the
    // scripts.
    variables.Clear();
    for (const auto& [name, value] : _valueObjectDic) variables.Set(name, value);
}

void CharacterSkillValueInfo::SetValue(const String& key, const String& text) {
    _valueTextDic.Set(key, text);
    // A text that yields no value is still kept above, so it is saved again, but graphs do not get
    // it.
    if (const Any value = ReadValue(text)) _valueObjectDic.Set(key, value);
}

// Takes the value as it is, so a string holding `5` stays a string. The object's `GraphVariables`
// are not touched; `Load` fills those.
void CharacterSkillValueInfo::SetValue(const String& key, const Any& value) {
    _valueTextDic.Set(key, value.ToString());
    _valueObjectDic.Set(key, value);
}

String CharacterSkillValueInfo::GetValue(const String& key) const {
    return _valueTextDic.Get(key, "");
}

Map<String, String> CharacterSkillValueInfo::Values() const {
    return _valueTextDic;
}

Map<String, Any> CharacterSkillValueInfo::ObjectValues() const {
    return _valueObjectDic;
}

void CharacterSkillValueInfo::Reset() {
    _valueTextDic.Clear();
    _valueObjectDic.Clear();
}

void BoltMacro_SkillEditor::OnCreate() {
    Load();
}

void BoltMacro_SkillEditor::Load() {
    _valueInfo->Load(CharacterSkillValueInfo::ReadTable(), GetGameObject()->GetName(), GetGameObject());
}

Map<String, Any> BoltMacro_SkillEditor::GetValues() const {
    return _valueInfo->ObjectValues();
}

void BoltMacro_SkillEditor::SetValue(const String& name, const Any& value) {
    _valueInfo->SetValue(name, value);
}

// Until the next `Load`, `GetSaveText` then leaves out this object's rows.
void BoltMacro_SkillEditor::ResetValue() {
    _valueInfo->Reset();
}

String BoltMacro_SkillEditor::GetSaveText() const {
    const String name = GetGameObject()->GetName();
    const List<String> lines;
    // Drops only rows whose key is exactly this name, while `Load` also accepts a part of it.
    // Values that `Hero_Skill` got from `Hero` are thus written as its own rows, and those of
    // `Hero` stay.
    for (const List<String>& row : RowsOf(CharacterSkillValueInfo::ReadTable()))
        if (row[0] != name) lines.Add(Strings::Join(row, ","));
    for (const auto& [key, text] : _valueInfo->Values()) lines.Add(Strings::Join({name, key, text}, ","));
    return Strings::Join(lines, "\n");
}

List<List<String>> BoltMacro_SkillEditor::GetArrayData() const {
    const List<List<String>> sheet{{GameDefine::Resources_Text_SkillValues},
                                   {"string", "string", "string"},
                                   {"char_key", "bolt_key", "value"},
                                   {"1", "1", "1"},
                                   {"#스킬명", "볼트 키", "값"}};
    // These are the rows of the stored table; changes made through `SetValue` are not among them.
    sheet.AddRange(RowsOf(CharacterSkillValueInfo::ReadTable()));
    return sheet;
}
