/*
 * Works out what raising a skill by a level costs and how its description reads at a given level.
 * Costs and the highest level come from one of two level tables, which AskLevelTable picks by the
 * type of skill. For descriptions, ConvertEffectValue replaces the markers one after another with
 * text from GetEffectValueText, which combines a base and a growth value from the skill value
 * table with the level. Results are not kept, so each call searches the tables again.
 */
#include "game/player/skills/Data_Skill_Zovurari.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"

namespace {

struct LevelCost {
    int itemID = 0;
    int itemCount = 0;
    int gold = 0;
};

/// Asks the table that holds the levels of a kind of skill. Both tables have the same columns.
template <class Result>
Result AskLevelTable(Type_Skill type, auto ask) {
    // The two lists have different row types, so `ask` has to be a generic callable. It is
    // compiled for both, and a column that it uses must exist in both tables.
    if (type == Type_Skill::Active) return ask(Table_Manager::Instance()->GetDataList<Table_Basic_skill>());
    if (type == Type_Skill::Awaken) return ask(Table_Manager::Instance()->GetDataList<Table_Awakening_skill>());
    // Other types get a zero result: level 0, or a cost of no item and no gold.
    return {};
}

// The row of the current level holds the price of leaving it: a skill at level 3 reads the row
// with skill_level 3, not 4. Without such a row the cost is all zeros.
LevelCost NextLevelCost(const Data_Skill& skill) {
    return AskLevelTable<LevelCost>(skill.Type, [&](const auto& rows) {
        const auto row = rows.Find([&](const auto& candidate) { return candidate->skill_level == skill.Level; });
        return row ? LevelCost{row->needitem_id, row->needitem_count, row->gold} : LevelCost();
    });
}

/// A value of a skill's graph that grows with the level, as the table has it.
struct GrowingValue {
    GrowingValue(const Data_Skill_Zovurari& skill, const char* baseKey, const char* growthKey) {
        skill.GetFindSkillValue(baseKey, growthKey, base, growth);
    }

    // Has to be asked before At where a missing value matters, since At counts a missing or
    // unreadable number as 0.
    bool IsComplete() const { return !base.IsEmpty() && !growth.IsEmpty(); }
    int At(int level) const {
        // Level 1 is the base alone. With base 100 and growth 20, level 3 gives 100 + 20 * 2 =
        // 140.
        return Strings::ParseInt(base).value_or(0) + Strings::ParseInt(growth).value_or(0) * (level - 1);
    }
    String PercentAt(int level) const { return FormatValue(GameUtil::ToRate_CeilPercent(At(level))); }

    String base;
    String growth;
};

} // namespace

Data_Skill_Zovurari::Data_Skill_Zovurari(int characterID, Type_Skill skillType, int skillID, int skillIndex,
                                         int skillLevel, const Ref<Data_Character>& characterData)
    : Data_Skill(characterID, skillType, skillID, skillIndex, skillLevel, characterData) {}

bool Data_Skill_Zovurari::IsMaxLevel() const {
    // Types without a level table have a MaxLevel of 0, so a skill of theirs at level 1 does not
    // count as fully raised.
    return Level == MaxLevel();
}

String Data_Skill_Zovurari::Image_Card() const {
    return Empty() ? nullptr : _skillInfoTableData->skill_card_image;
}

String Data_Skill_Zovurari::Image_IconName() const {
    return Empty() ? nullptr : _skillInfoTableData->skill_icon_image;
}

Ref<Data_Skill> Data_Skill_Zovurari::Copy() const {
    return New<Data_Skill_Zovurari>(CharacterID, Type, ID(), SkillIndex, Level, _characterData.Lock());
}

bool Data_Skill_Zovurari::Empty() const {
    return !_skillInfoTableData;
}

int Data_Skill_Zovurari::MaxLevel() const {
    return AskLevelTable<int>(Type, [](const auto& rows) {
        int level = 0;
        // The highest level is recognised by its price: it has no further level to buy, so its
        // gold is 0. If several rows cost nothing, the last in table order counts; if none does,
        // the result is 0.
        for (const auto& row : rows)
            if (row->gold == 0) level = row->skill_level;
        return level;
    });
}

int Data_Skill_Zovurari::NextLevel_RequiredItemID() const {
    return NextLevelCost(*this).itemID;
}

int Data_Skill_Zovurari::NextLevel_RequiredItemCount() const {
    return NextLevelCost(*this).itemCount;
}

int Data_Skill_Zovurari::NextLevel_RequiredGold() const {
    return NextLevelCost(*this).gold;
}

List<List<String>> Data_Skill_Zovurari::GetExplanation_LevelUpText() const {
    List<List<String>> lines;
    if (Empty()) return lines;
    // Rows are split first and cells second, so "a#b" and "c#d" on two lines become two lists of
    // two cells.
    for (const String& line : Strings::Split(TextManager::GetText(_skillInfoTableData->skill_lv_up_value), "\n"))
        lines.Add(Strings::Split(line, "#"));
    return lines;
}

String Data_Skill_Zovurari::ConvertEffectValue(int level, const String& effectText) const {
    // Each step works on the text that the step before returned. A marker that cannot be resolved
    // leaves the text as it was, and the remaining steps still run.
    String text = ConvertEffectValue(level, effectText, Text_Key_Level, Text_KeyValue::Level);
    text = ConvertEffectValue(level, text, Text_Key_SkillValue1, Text_KeyValue::SKillValue1);
    text = ConvertEffectValue(level, text, Text_Key_SkillValue2, Text_KeyValue::SKillValue2);
    text = ConvertEffectValue(level, text, Text_Key_ContinuanceTime, Text_KeyValue::ContinuanceTime);
    return ConvertEffectValue(level, text, Text_Key_ActionRate, Text_KeyValue::ActionRate);
}

String Data_Skill_Zovurari::ConvertEffectValue(int level, const String& effectText, const String& replaceKey,
                                               Text_KeyValue keyValue) const {
    // Looking for the marker first saves the table search for texts that do not contain it.
    if (Empty() || !Strings::Contains(effectText, replaceKey)) return effectText;
    const String value = GetEffectValueText(level, keyValue);
    // Null means that there is no value to show, and then the marker stays in the text.
    return value.IsNone() ? effectText : Strings::Replace(effectText, replaceKey, value);
}

/// The names of the values are those that the graphs' authors gave them: base value and growth, duration and growth.
String Data_Skill_Zovurari::GetEffectValueText(int level, Text_KeyValue keyValue) const {
    switch (keyValue) {
    case Text_KeyValue::Level: return FormatValue(level);
    case Text_KeyValue::SKillValue1: {
        const GrowingValue first(*this, "스킬 기본 값_1", "스킬 성장 값_1");
        // The numbered pair counts only if both halves exist. Otherwise the pair without a number
        // is taken as a whole, so a base is not mixed with the growth of the other pair.
        return (first.IsComplete() ? first : GrowingValue(*this, "스킬 기본 값", "스킬 성장 값")).PercentAt(level);
    }
    case Text_KeyValue::SKillValue2: {
        const GrowingValue second(*this, "스킬 기본 값_2", "스킬 성장 값_2");
        // There is no other pair of names to fall back on here, so an incomplete pair gives null
        // and the marker remains.
        return second.IsComplete() ? second.PercentAt(level) : nullptr;
    }
    case Text_KeyValue::ContinuanceTime:
    case Text_KeyValue::ActionRate: {
        // Both markers read the same two values and differ only in form: a percentage for
        // ActionRate, seconds for ContinuanceTime.
        const GrowingValue duration(*this, "지속 시간_1", "성장 시간_1");
        if (!duration.IsComplete()) return nullptr;
        if (keyValue == Text_KeyValue::ActionRate) return duration.PercentAt(level);
        return FormatValue(GameUtil::ToSeconds(duration.At(level)));
    }
    }
    return nullptr;
}

void Data_Skill_Zovurari::GetFindSkillValue(const String& checkValue1Key, const String& checkValue2Key,
                                            Out<String> value1, Out<String> value2) const {
    // The rows of this skill's graph are selected once and then searched for both keys. A key
    // without a row gives null, which GrowingValue::IsComplete takes as missing.
    const auto rows = Table_Manager::Instance()->GetDataList(&Table_Skill_values::char_key, MacroName());
    const auto valueOf = [&](const String& key) {
        const auto row = rows.Find([&](const auto& candidate) { return candidate->bolt_key == key; });
        return row ? row->value : nullptr;
    };
    value1 = valueOf(checkValue1Key);
    value2 = valueOf(checkValue2Key);
}
