#pragma once

// The tabs on which a navigation opens a screen. Each screen knows its own by an alias: `UIShopWindow::Tap`.

enum class UIShopWindow_Tap { Lobby, Package, StarLight, Bosster, Meteor, Token, Random, Locker, Special };
enum class UIShopWindow_Trade_ListCommon_TradeType { Arena = 1, Guild, Sorvel, Arena_33, ThanksGiving };
enum class UICharacterInfoTap_Tap { None, Stat, Level, Skill, Equipment, Awaken, Rebirth };
enum class UIWorkshopTap_Tap { None, ZovurariGrind, Affiliation };
enum class UIAchievement_Tap { Tap1_Mission, Tap2_Achievemnet, Tap3_DailyMission, Tap4_WeeklyMission };
enum class UILustrelPass_Button_Tap_Tap { Reward, Daily, Weekly };
enum class UIAstroneDungeon_List_TapAstrone { None, Mine, Treasure, Health };
enum class UIStory_TabControl_StoryFilter { Main, Character, Union, ETC };
