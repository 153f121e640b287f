/*
 * Keeps one loosely typed value per key, so that a screen can leave something for a later one
 * without either knowing the other. Access goes through static functions to the map in the single
 * instance. Writer and reader share only the key and must agree on the type stored under it.
 * `SceneController::Reset` empties the store after it has cleared the bus and before the scenes
 * restart.
 */
#pragma once

#include "engine/object/Any.h"
#include "engine/object/Map.h"

/// What screens and scenes hand to those that come after them. It outlives scene loads; only the full reset empties it.
class UIStateInfoManager : public Object {
public:
    // The enumerators have no explicit values, so inserting one renumbers those behind it. Refer
    // to them by name.
    enum class Key {
        GameStart,
        Init,
        Title,
        ContentsDownload,
        Intro,
        GuildName,
        Battle_Type,
        Battle_StoryLowTableData,
        Battle_StoryLowTableResult,
        Battle_Option,
        Battle_StageInfo,
        Battle_GuildRequestIndex,
        PvP_Quick,
        PvP_Result_PrevGrade,
        PvP_Result_CurrentGrade,
        PvP_Result_GradeReward,
        PvP3vs3_Result_PrevGrade,
        PvP3vs3_Result_CurrentGrade,
        PvP3vs3_Result_GradeReward,
        ForceDay,
        SelectedTeamIndex,
        SelectedWorldID,
        TrainingSkillSlotIndex,
        TrainingZovurariID,
        TrainingZovurariSkillID,
        ZovurariProductionSlotIndex,
        TeamUI_PvP_Data,
        TeamUI_PvP3vs3_Data,
        TutorialReady_AchievementAndMission,
        StageRequests,
        StageAutoNextPlay,
        StageAutoNextPlayReward,
        StageAutoNextPlayRewardShow,
        StageAutoNextPlayLevelUp,
        Log_UserID,
        Log_StageInfo,
        GachaID,
        GachaCount,
        GachaType,
        Gacha_AD,
        ExpUpFormationID,
        UnlockProductionSlotIndex,
        LobbySorvelFirstSpeech,
        LobbySorvelSpeechIndex,
        Event,
        Notice,
        StageType,
        PvP3vs3_Set,
        PvP3vs3_Play,
        PvP3vs3_Result_1,
        PvP3vs3_Result_2,
        PvP3vs3_Result_3,
        PvP3vs3_PlayTime,
        PvP3vs3_Staistics,
        PvP3vs3_Staistics_Index,
        RandomShopTradePopup,
        RandomShopCheckNextOpenDate,
        Notice_Event_Roulette,
        Notice_Event_Trade,
        Notice_Event_NewbieAttendance,
        Notice_Event_PeriodAttendance,
        Notice_Event_MonthAttendance,
        Notice_Event_Halloween_Trade,
    };

    static Ref<UIStateInfoManager> Instance();

    /// None is stored like any other value, and counts as present.
    static void SetInfo(Key key, const Any& value);

    /// None for a key that is absent: `GetInfo(Key::GachaID).As<int>().value_or(0)`.
    static Any GetInfo(Key key);
    // Tells a stored none from an absent key, which `GetInfo` answers alike.
    static bool ContainsKey(Key key);
    static void Remove(Key key);
    static void Clear();

private:
    // Not static, unlike the functions above, which therefore need the instance to reach it.
    Map<Key, Any> _infoDic;
};
