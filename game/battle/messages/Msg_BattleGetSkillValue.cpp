/*
 * Builds a request for a skill's description from the skill and a card rank; the sender adds
 * `Attack` and `Callback` itself.
 */
#include "game/battle/messages/Msg_BattleGetSkillValue.h"

Ref<Msg_BattleGetSkillValue> Msg_BattleGetSkillValue::For(const Ref<Data_Skill>& skill, int rank) {
    const auto request = New<Msg_BattleGetSkillValue>();
    request->SkillExplicationInfo = skill->GetSkillExplication(rank);
    request->CharacterID = skill->CharacterID;
    request->SkillID = skill->ID();
    request->SkillLevel = skill->Level;
    request->SkillRank = rank;
    return request;
}
