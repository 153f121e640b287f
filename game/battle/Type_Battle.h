#pragma once

/// What a battle is fought for, and so which screens the player comes back to.
enum class Type_Battle {
    None,
    Stage,
    Ether,
    Treasure,
    Fountain,
    Tower,
    FastMission,
    PvP,
    PvP3vs3,
    GuildRequest,
    StoryBattle
};
