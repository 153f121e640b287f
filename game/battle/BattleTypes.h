#pragma once

// What fighters, cards and graphs all speak of. Graphs and patches know these by number, so the order is fixed.

/// The sides of a battle. They are bits, and travel on the bus as plain numbers.
class CharacterGroupID {
public:
    static constexpr int None = 0;
    static constexpr int Ally = 2;
    static constexpr int Enemy = 4; // the opponent in an arena
    static constexpr int Monster = 8;
};

enum class Type_AttackMethod { Normal, Dot, ActiveSkill, AwakenSkill };

enum class Type_MoveAnimationType { None, Dash, DashRun };

enum class Type_SDAnimation {
    None,
    Stand,
    Idle,
    Run,
    Condition,
    Dash_1,
    Dash_2,
    Dash_Back_1,
    Dash_Back_2,
    DashRun_Back,
    DashRun,
    Damage,
    Skill01,
    Skill02,
    Skill03,
    Skill01_2,
    Skill01_3,
    Skill02_2,
    Skill02_3,
    Pattern,
    Posture_Start,
    Posture_Play,
    Posture_End,
    Appear,
    Dead,
    Win,
    Lose,
};
