#pragma once

#include "engine/object/Callback.h"
#include "game/player/skills/Data_Skill.h"

/// Asks for the description of a skill with its values filled in.
class Msg_BattleGetSkillValue : public Object {
public:
    /// For a skill at its level, as a card of this rank.
    static Ref<Msg_BattleGetSkillValue> For(const Ref<Data_Skill>& skill, int rank);

    int CharacterID = 0;
    int SkillID = 0;
    int SkillLevel = 0;
    int SkillRank = 0;
    int Attack = 0; // the caster's, in a battle
    Ref<Data_Skill::SkillExplicationInfo> SkillExplicationInfo;
    ::Callback<void(const String&)> Callback;
};
