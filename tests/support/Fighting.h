#pragma once

#include "engine/scene/Template.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

// For a test that takes a `Battle` into its own hands.

/// So that every sound that a battle asks for is looked for, and played.
inline void AddSound() {
    Instantiate(TemplateFrom(
        R"({ "ObjectSpawnPool": { "ObjectList": [], "ReParentTranform": null }, "AudioController": {} })"));
    Send(MessageID::Call_Audio_Ready);
}

/// From then on no blow misses the fighter.
inline void SetHealth(const Ref<BattleCharacter>& fighter, int hp, int maxHp) {
    fighter->Data->SetInGameStat(Type_Attribution::HP, maxHp);
    fighter->Data->SetInGameStat(Type_Attribution::Resist, 0);
    fighter->Data->UpdateAllCurrentStat();
    fighter->Data->CurrentHp = hp;
}

/// Without a card, and whoever's turn it is.
inline void Play(const Ref<BattleCharacter>& actor, const Ref<Data_Skill>& skill, int rank = 1,
                 const Ref<BattleCharacter>& target = nullptr) {
    const auto card = New<Msg_BattleSkill>();
    card->Character = actor;
    card->SkillData = skill;
    card->CardRank = rank;
    card->Target = target;
    MessageManager::SendMessage(MessageID::Event_Battle_ActionSkill, card);
}
