#pragma once

// Tables and the server know these kinds by number, so the order is fixed.

enum class Type_ZovurariGrade { N = 1, R, SR, SSR, UR };

/// `Sorvel` is a monster that is drawn with the figure of one of the player's characters.
enum class Type_Monster { Normal, Sorvel };

enum class Type_Boss { None, Normal, Main, Raid };

/// How a team plays on its own.
enum class Type_AI { Attack, Defense, Balance };

/// What a skill does, as far as the choice of its target cares.
enum class Type_SkillCondition { None, Attack, Buff, Debuff, Recovery, Purify, Dispel, Posture, Control, Addition };

/// The tag by which the monsters' graphs ask for a card.
enum class Type_AIMacro_SkillCondition {
    none,
    attack,
    buff_atk,
    buff_def,
    debuff_atk,
    debuff_def,
    recovery,
    purify,
    dispel,
    posture,
    control,
    awaken_attack = 101,
    awaken_buff_atk,
    awaken_buff_def,
    awaken_debuff_atk,
    awaken_debuff_def,
    awaken_recovery,
    awaken_purify,
    awaken_dispel,
    awaken_posture,
    awaken_control,
};
