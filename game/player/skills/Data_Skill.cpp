/*
 * Answers questions about a skill from its table row, which SetSkillID looks up and keeps. Without
 * a row the getters fall back to null, 0 or a default type. Properties that depend on the card's
 * rank go through EntryForRank, which picks one number out of a joined column. The maximum level
 * and the images have only neutral answers here, for subclasses to override.
 */
#include "game/player/skills/Data_Skill.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"

namespace {

/// From a column that has one number for each rank, joined by '#'. `reader` is named in the log.
std::optional<int> EntryForRank(const Ref<Table_Skill_info>& row, String Table_Skill_info::* column, int rank,
                                const char* reader) {
    // These cases return nothing without a log entry. Only a rank beyond the listed entries is
    // reported as an error.
    if (!row || rank < 1 || ((*row).*column).IsEmpty()) return std::nullopt;
    const auto entries = Strings::Split((*row).*column, "#");
    // Ranks count from 1: for "1#0#3", rank 2 reads entries[1], which is 0. An entry that is no
    // number also ends up as no value.
    if (rank <= entries.Count()) return Strings::ParseInt(entries[rank - 1]);
    LogManager::LogError(Format("{0}:{1}/{2}", reader, entries.Count(), rank));
    return std::nullopt;
}

} // namespace

Data_Skill::Data_Skill(int characterID, Type_Skill skillType, int skillID, int skillIndex, int skillLevel,
                       const Ref<Data_Character>& characterData)
    : Level(skillLevel), CharacterID(characterID), Type(skillType), SkillIndex(skillIndex),
      _characterData(characterData) {
    SetSkillID(skillID);
}

bool Data_Skill::IsMaxLevel() const {
    return false;
}

String Data_Skill::Image_Card() const {
    return nullptr;
}

String Data_Skill::Image_IconName() const {
    return nullptr;
}

Ref<Data_Skill> Data_Skill::Copy() const {
    // The character is held weakly, so it has to be locked to be handed on. A skill without a row
    // passes on id 0, since ID() knows the id only through the row.
    return New<Data_Skill>(CharacterID, Type, ID(), SkillIndex, Level, _characterData.Lock());
}

void Data_Skill::SetSkillID(int skillID) {
    // The row is replaced even when the lookup finds none, so after an unknown id the skill
    // answers with defaults and not with the values of its former row.
    _skillInfoTableData = Table_Manager::Instance()->GetData<Table_Skill_info>(skillID);
    if (!_skillInfoTableData) LogManager::LogError(Format("Data_Skill NULL :{0}/{1}", CharacterID, skillID));
}

void Data_Skill::SetLevel(int level) {
    Level = level;
}

int Data_Skill::ID() const {
    return _skillInfoTableData ? _skillInfoTableData->id : 0;
}

String Data_Skill::Name() const {
    return _skillInfoTableData ? TextManager::GetText(NameKey()) : nullptr;
}

String Data_Skill::NameKey() const {
    return _skillInfoTableData ? _skillInfoTableData->skill_name : nullptr;
}

String Data_Skill::Explication() const {
    return _skillInfoTableData ? TextManager::GetText(_skillInfoTableData->skill_explication) : nullptr;
}

String Data_Skill::MacroName() const {
    return _skillInfoTableData ? _skillInfoTableData->skill_prefab_name : nullptr;
}

String Data_Skill::MacroPath() const {
    const String name = MacroName();
    // The folder is the part before the first underscore. An empty name is returned as it is,
    // because otherwise the path would be a lone "/".
    return name.IsEmpty() ? name : Strings::Split(name, "_").First() + "/" + name;
}

int Data_Skill::GenerateValue() const {
    return _skillInfoTableData ? _skillInfoTableData->generate_value : 0;
}

bool Data_Skill::CheckNeedTarget(int rank) const {
    // An entry that is missing compares unequal to 1, so without data the skill needs no target.
    return EntryForRank(_skillInfoTableData, &Table_Skill_info::each_select, rank, "CheckNeedTarget") == 1;
}

Type_SkillAttribution Data_Skill::GetSkillAttribution(int rank) const {
    const auto entry = EntryForRank(_skillInfoTableData, &Table_Skill_info::skill_type, rank, "GetSkillAttribution");
    return entry ? Type_SkillAttribution(*entry) : Type_SkillAttribution::None;
}

Type_SkillCondition Data_Skill::GetSkillCondition(int rank) const {
    const auto entry = EntryForRank(_skillInfoTableData, &Table_Skill_info::condition_type, rank, "GetSkillCondition");
    return entry ? Type_SkillCondition(*entry) : Type_SkillCondition::Attack;
}

Type_AIMacro_SkillCondition Data_Skill::GetAISkillCondition(int rank) const {
    const auto entry =
        EntryForRank(_skillInfoTableData, &Table_Skill_info::ai_condition_type, rank, "GetAISkillCondition");
    return entry ? Type_AIMacro_SkillCondition(*entry) : Type_AIMacro_SkillCondition::attack;
}

bool Data_Skill::IsUseRemainingCard(int rank) const {
    return EntryForRank(_skillInfoTableData, &Table_Skill_info::end_coerce_use, rank, "IsUseRemainingCard") == 1;
}

String Data_Skill::GetSkillTypeIconName(int rank) const {
    return GameUtil::GetCardAttributionToIconName(GetSkillAttribution(rank));
}

Ref<Data_Skill::SkillExplicationInfo> Data_Skill::GetSkillExplication(int cardRank) const {
    if (!_skillInfoTableData) return nullptr;
    String key = _skillInfoTableData->skill_explication;
    // Only active skills have a text for each rank: with a key "guard" and rank 2 the text
    // "guard2" is looked up. Other types use the key unchanged.
    if (Type == Type_Skill::Active) key += std::to_string(cardRank);

    const auto info = New<SkillExplicationInfo>();
    // One call does two things: it fills info->Text and returns the pieces among which the markers
    // are found.
    for (const String& piece : TextManager::GetTextKey2Split(key, info->Text)) {
        const auto id = Strings::ParseInt(Strings::Replace(piece, "@", ""));
        // Both tests are needed: "12" is a number but no marker, and "@x@" is a marker without a
        // number. "@12@" passes and gives ValueID 12, while ReplaceKey keeps the signs so that it
        // can be found in the text.
        if (!id || !Strings::Contains(piece, "@")) continue;
        const auto marker = New<SkillExplicationInfo::StringValue>();
        marker->ValueID = *id;
        marker->ReplaceKey = piece;
        info->ChangeValueList.Add(marker);
    }
    return info->Text.IsEmpty() ? nullptr : info;
}
