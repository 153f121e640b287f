#pragma once

/// The badges that tell of something to mend, or still to do today.
enum class Type_ContentWarningNotice {
    None,
    TeamWarning,
    Sorvel_Awake,
    Sorvel_Rebirth,
    DailyDungeonPlay,
    SearchEnable,
    TeamWarning_PvP,
    PvPPlay,
    Notice,
    NewZovurari,
    TeamWarning_PvP3vs3,
    PvP3vs3Play,
    DailyHalloweenPlay,
    DailyGuildQuestPlay,
};
