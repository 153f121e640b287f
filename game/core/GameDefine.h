/*
 * Gathers constants for the whole game, along with a few fields that change while it runs. The
 * constants are static and need no object. The changing fields belong to an object, and code
 * shares them by going through `Instance`. Several constants are tied to each other by value only,
 * with nothing that checks it, so look for partners before changing one.
 */
#pragma once

#include "engine/math/Color.h"
#include "engine/object/Ref.h"
#include "engine/text/DateTime.h"

namespace Network {
// Declaring the class is enough for a `Ref` member. The constructor creates the record and needs
// the full type, so it is defined in the source file.
class ServerSetting;
}

/// The game's fixed numbers and names, and in `Instance` the few shared values that change while it runs.
class GameDefine : public Object {
public:
    // An object built directly has fields of its own; what is set on it does not show through
    // `Instance`.
    GameDefine();
    static Ref<GameDefine> Instance();

    /// The server's last answer; an empty record until the first has come.
    Ref<Network::ServerSetting> ServerSetting;

    /// What the device's clock and the server's showed when that answer came.
    DateTime ServerSettingUpdateTime;
    // Of use only as a pair with the time above: if the device showed 12:00 and the server 12:05,
    // the server is five minutes ahead. Setting one without the other falsifies that difference.
    DateTime ServerDateTime_LastSync;

    String AssetVer = "";

    /// 0 live, 1 beta, 10 alpha: as the server's setting says of this version, or a developer has picked.
    int ServerType = 0;

    // Variables, unlike the constants they start from; code that must follow the present size
    // reads these and not `ScreenWidth` and `ScreenHeight`.
    float CurrentUIScreenWidth = ScreenWidth;
    float CurrentUIScreenHeight = ScreenHeight;

    Color SDCharacter_DamageColor = {1, 0.4f, 0.4f, 1};
    // The `f` on 255 keeps the division in floats: 82 / 255 in whole numbers would be 0, while
    // here it is about 0.32.
    Color Talk_Text_Color = {82 / 255.0f, 66 / 255.0f, 68 / 255.0f, 1};
    Color Talker_Text_Color = {1, 245 / 255.0f, 233 / 255.0f, 1};

    static inline const String BuildTag = "mirel";
    static inline const String MainVersion = "1";
    static inline const String SubVersion = "7";
    static inline const String PatchVersion = "4";
    static inline const String GitSHA = "";
    // Written out by hand, not joined from the parts above. A new `PatchVersion`, for one, has to
    // be repeated here.
    static inline const String Version = "1.7.4 mirel";

    /// The number by which the server tells whether this client is too old.
    static inline const String Server_Version = "43";

    static constexpr float ScreenWidth = 1280;
    static constexpr float ScreenHeight = 720;
    // A length of zero, so elapsed time must not be divided by it.
    static constexpr float UI_Tween_Duration = 0;
    // That is 40 characters a second; a line of 80 takes two seconds.
    static constexpr float Story_Text_OutSpeed = 0.025f; // seconds a character
    static constexpr float PressInputInterval = 0.3f;
    static constexpr float Animation_Reward_ShowDelay = 0.1f;
    static constexpr int Net_MaxLogSize = 51200; // characters

    /// Whole-number rates count in parts of this.
    static constexpr int Game_OneHundredPercent = 10000;

    // Lengths of names.
    static constexpr int UserNameMinLength = 2;
    // The same 2 as for user names, yet a constant of its own: changing one leaves the other.
    static constexpr int NameMinLength = 2;
    static constexpr int NameMaxLength = 8;

    // Stages and worlds.
    static constexpr int LastTutorialStep = 5;
    // From here the starting numbers climb by about 10000 from kind to kind. Telling kinds apart
    // by range works only while none grows past the next start; the tower's 100 stages fit easily
    // between 50000 and 60000.
    static constexpr int StageIDLess_Normal = 10000;
    static constexpr int StageID_Ether = 20001;
    static constexpr int StageID_Treasure = 30001;
    static constexpr int StageID_Fountain = 40001;
    // This and the next end in 0, the three before them in 1. Subtracting the start therefore
    // gives 1 for stage 50001 but 0 for stage 20001.
    static constexpr int StageID_Tower = 50000;
    static constexpr int StageID_Halloween = 60000;
    static constexpr int WorldID_Halloween = 100;
    static constexpr int MaxAstronTicket = 3;
    static constexpr int MaxHalloweenEventPlayCount = 3;
    static constexpr int Event_SpineMinCost = 100;
    static constexpr int World_StageMaxBuildingCount = 4;
    static constexpr int Tower_MaxStage = 100;

    // The spacing of battle slots, in world units.
    static constexpr float Zovurari_SpaceX = 0.35f;
    // Less than half the step across: nine steps come to 1.35 units this way and 3.15 along x.
    static constexpr float Zovurari_SpaceY = 0.15f;
    static constexpr float Zovurari_DiagonalLineRate = 0.07f;

    // Characters and teams.
    static constexpr int Formation_MaxSlotCount = 4;
    static constexpr int Zovurari_MaxTeam = 4;
    // Four teams of four make 16 places. `Formation_MaxSlotCount` is also 4 but separate, so a
    // larger team means checking both.
    static constexpr int Zovurari_MaxCharacterCountPerTeam = 4;
    static constexpr int Zovurari_MaxPieceCount = 40;
    static constexpr int Zovurari_BaseMaxAwakenGage = 6;
    static constexpr int Zovurari_AddMaxAwakenGage = 10;
    static constexpr int Zovurari_EquipmentCount = 2;
    static constexpr int Zovurari_Rebirth_BaseAvatarCount = 1;
    static constexpr int Zovurari_Rebirth_SameGradeAvatarCount = 1;
    static constexpr int Zovurari_MaxSkillLevel = 6;
    static constexpr int Zovurari_MaxProductionSlotCount = 4;
    static constexpr int Zovurari_MaxRebirth = 5;
    static constexpr int Equipment_MaxEnhanceCount = 5;
    // Float rates hold the share itself, 0.1 for a tenth, where a whole-number rate would say
    // 1000. Using one kind as the other is wrong by a factor of 10000.
    static constexpr float Zovurari_Grow_RebirthRate = 0.1f;
    static constexpr float Zovurari_Grow_RebirthUpRate = 0.2f;

    // The workshop.
    static constexpr int Lab_Rune_MaxLevel = 7;
    static constexpr int Workshop_ZovurariGrind_MinCount = 1;
    static constexpr int Workshop_ZovurariProduction_KitCount = 1;
    // Each maximum is ten times its minimum, here 100 to 1000 and for the affiliation material 10
    // to 100. All four are separate literals, so the ratio lasts only if they are edited together.
    static constexpr int Workshop_ZovurariProduction_BaseMaterial_MinCount = 100;
    static constexpr int Workshop_ZovurariProduction_BaseMaterial_MaxCount = 1000;
    static constexpr int Workshop_ZovurariProduction_AffiliationMaterial_MinCount = 10;
    static constexpr int Workshop_ZovurariProduction_AffiliationMaterial_MaxCount = 100;

    // Arenas and guilds.
    static constexpr int PvP_ListRefresh_ChargeCheckCount = 2;
    // 7000 parts of 10000 are 0.7. The arena of three teams has its own constant with the same
    // value, which does not follow a change here.
    static constexpr int PvP_RevisionHPRate = 7000;
    static constexpr int PvP3vs3_RevisionHPRate = 7000;
    static constexpr int PvP3vs3_TeamCount = 3;
    static constexpr int Guild_Max_People = 30;
    static constexpr int Guild_Create_Cost = 300;
    static constexpr int Guild_Max_Donation_Count = 3;

    // Battle: cards. Here and below, delays, intervals and durations are seconds.
    static constexpr int InGame_ReceiveCardAgain_Diamon = 1;
    static constexpr float InGame_CardIssueDelay = 1;
    static constexpr float InGame_Card_IssueDuration = 0.1f;
    // Not to be confused with `InGame_CardIssueDelay`: the names differ by one underscore, the
    // values by a factor of ten, 0.1 second here against 1.
    static constexpr float InGame_Card_IssueDelay = 0.1f;
    static constexpr float InGame_Card_ZovurariCardSpace = 90;
    static constexpr float InGame_Card_MonsterCardSpace = 70;
    static constexpr float InGame_Card_SumMoveDuration = 0.1f;
    static constexpr float InGame_Card_CardDragMoveDuration = 0.1f;
    static constexpr float InGame_Card_AllSelectionDelay = 0.5f;
    static constexpr int InGame_CardIssueMaxRate = 1000000;
    static constexpr int InGame_CardIssueMinRate = 1000;
    static constexpr int InGame_Card_MaxCardCount = 8;
    static constexpr int InGame_Card_MaxSelectionCount = 8;
    static constexpr float InGame_Card_IncreasingFrequency = 1.2f;
    static constexpr float InGame_Card_IncreasingReduction = 0.5f;
    static constexpr int InGame_Card_DeadAfterAddIssueCount = 2;
    static constexpr int InGame_Card_MaxCardRank = 3;

    // Battle: turns.
    static constexpr float InGame_TurnStartDelay = 0.25f;
    static constexpr float InGame_TurnEndDelay = 0.5f;
    static constexpr float InGame_Stage_TurnCheckDelay = 2.5f;
    static constexpr float InGame_Turn_TurnGageChargeDuration = 1;
    // As a float it keeps the fraction when a whole number is divided by it: 10000 / 40000 is 0.25
    // and not 0.
    static constexpr float InGame_Turn_BaseMaxTurnGage = 40000;
    static constexpr float InGame_Turn_TurnGageResultDuration = 0.3f;
    static constexpr float InGame_Turn_TurnGageResultDelay = 1;
    static constexpr float InGame_Turn_DeadPenaltyRate = 0.1f;

    // Battle: the arena.
    static constexpr float InGame_PvP_TurnCheckDelay = 1.5f;
    static constexpr float InGame_PvP_StartDelay = 0.1f;
    static constexpr float InGame_PvP_BuffTurn = 20;
    static constexpr float InGame_PvP_BuffOverlapInterval = 5;
    static constexpr int InGame_PvP_BuffValue = 1000;
    static constexpr float InGame_PvP_BuffNoticeDuration = 3;

    // Battle: floating texts.
    static constexpr float InGame_Text_Interval = 0.6f;
    static constexpr float InGame_Text_Damage_FadeInOutDuration = 0.6f;
    static constexpr float InGame_Text_Damage_MoveYDuration = 0.6f;
    static constexpr float InGame_Text_Damage_MoveY = 50;
    // Half as long as the movement below. If both begin together, the text has to last for the
    // longer, 0.8 seconds.
    static constexpr float InGame_Text_Condition_FadeInOutDuration = 0.4f;
    static constexpr float InGame_Text_Condition_MoveYDuration = 0.8f;
    // 30 in 0.8 seconds is 37.5 a second, much slower than a damage text with 50 in 0.6, about 83.
    static constexpr float InGame_Text_Condition_MoveY = 30;

    // Battle: the field and its pace.
    static constexpr float InGame_ShowDetailDelay = 0.5f;
    static constexpr float InGame_ZovurariMoveSpeed = 8;
    static constexpr float InGame_PhaseEnded_Delay = 0.5f;
    static constexpr float InGame_BossUIDirection_Duration = 2.5f;
    static constexpr float InGame_AutoPlay_Interval = 0.3f;
    static constexpr float InGame_Direction_BossHpFillDuration = 0.5f;
    static constexpr float InGame_Charackter_DieFadeOutDuration = 0.2f;
    static constexpr int InGame_Team_MaxSlotX = 9;
    static constexpr int InGame_Team_MaxSlotY = 9;
    static constexpr float InGame_PhaseEnded_HpRecoveryRate = 0.1f;
    static constexpr float InGame_Speed_Value = 1;
    // Relative to the normal 1, so what takes 1.4 seconds at normal speed takes 1 second at this
    // one.
    static constexpr float InGame_SpeedUp_Value = 1.4f;
    static constexpr float InGame_MagicalAttack_CriticalAttackRateDivisionValue = 4;

    // Resources and scripts by name.
    static inline const String Resource_Zovurari_BaseObject = "Zovurari_Base";
    // These strings must match the names of the resources exactly. A misspelt one still compiles
    // and fails only when it is looked up.
    static inline const String Resource_Zovurari_SubBaseObject = "ZovurariSub_Base";
    static inline const String Resource_Monster_BaseObject = "Monster_Base";
    static inline const String Resource_Map_Arena = "Map_Arena";
    static inline const String Resources_Text_SkillValues = "Skill_values";
    static inline const String Zovurari_Fx_AlwaysTrackName = "AlwaysTrack";
    static inline const String InGame_AutoPlay_MacroFileName_Monster = "ai_pve_enemy_base";
    // The three ally scripts correspond to `Data_Option::Value_AI`, but that enum begins with
    // `Balance`; match them by name and not by position.
    static inline const String InGame_AutoPlay_MacroFileName_Attack = "ai_ally_attack";
    static inline const String InGame_AutoPlay_MacroFileName_Balance = "ai_ally_balance";
    static inline const String InGame_AutoPlay_MacroFileName_Defense = "ai_ally_defense";
    static inline const String InGame_ResistFxName = "cd_hit_common_resist";

    // The effects of cards; an awakening card appears with that of its faction.
    static inline const String InGame_Fx_CardSelection = "fx_ui_ingame_battleidle";
    static inline const String InGame_Fx_CardReady = "fx_ui_ingame_cardready";
    static inline const String InGame_Fx_CardFusion = "fx_ui_ingame_cardfusion_1";
    // Five separate constants and no array, so a number cannot index them; the caller has to
    // choose one by name.
    static inline const String InGame_Fx_CardAwaken_Appear_1 = "fx_ui_ingame_cardawaken_appear_rosemary";
    static inline const String InGame_Fx_CardAwaken_Appear_2 = "fx_ui_ingame_cardawaken_appear_dornmark";
    static inline const String InGame_Fx_CardAwaken_Appear_3 = "fx_ui_ingame_cardawaken_appear_fernsong";
    static inline const String InGame_Fx_CardAwaken_Appear_4 = "fx_ui_ingame_cardawaken_appear_quorensa";
    static inline const String InGame_Fx_CardAwaken_Appear_5 = "fx_ui_ingame_cardawaken_appear_tessarian";
    static inline const String InGame_Fx_CardAwaken = "fx_ui_ingame_cardawaken";
    static inline const String InGame_Fx_AwakenFullGage = "fx_ui_ingame_awakengaugeeff";
    // The constants say rank where the effects' names say grade, so a search for one word misses
    // the other.
    static inline const String InGame_Fx_CardRankUp = "fx_ui_ingame_cardgrade_up";
    static inline const String InGame_Fx_CardRankDown = "fx_ui_ingame_cardgrade_down";
};
