/*
 * Gives names to fixed ids, grouped in one struct for each kind of id. The constants are plain
 * integers, so the compiler does not notice when an id of one group is passed where another is
 * meant: 1 is Diamond in ID_Currency, PieceBase_Material_1 in ID_Item and Grind in
 * ID_EnterTutorial. Each value is written out instead of counted up, so lines can be moved or
 * added without shifting the others. A value may change only together with the table row it stands
 * for.
 */
#pragma once

// The ids of table rows that the code has to know.

/// The kind of a reward, a good or a price; it decides which table the id beside it names.
struct ID_Currency {
    // The values run without a gap from 1 to 17 and then jump to 101 and 999, so a loop or an
    // array over the kinds cannot rely on a dense range.
    static constexpr int Diamond = 1;
    static constexpr int Gold = 2;
    static constexpr int Heart = 3;
    static constexpr int Booster = 4;
    static constexpr int Box = 5;
    static constexpr int Item = 6;
    static constexpr int Enchant = 7;
    static constexpr int ZovurariPiece = 8;
    static constexpr int ZovurariAvatar = 9;
    static constexpr int ImmediatelyBox = 10;
    static constexpr int PvPTicket = 11;
    static constexpr int GuildCoin = 12;
    static constexpr int PvPCoin = 13;
    static constexpr int Arena3 = 14;
    static constexpr int Arena3Coin = 15;
    static constexpr int LobbyBack = 16;
    static constexpr int CashDiamond = 101;
    static constexpr int Zovurari = 999;
};

// Numbers are grouped in blocks with gaps between them, and the suffix of a name is not always its
// offset in the block. PieceBase_Material_3 is 3, but Equipment_Material_Upgrade_3 is 102 and
// Exp_Regent_3 is 1002.
struct ID_Item {
    static constexpr int PieceBase_Material_1 = 1;
    static constexpr int PieceBase_Material_2 = 2;
    static constexpr int PieceBase_Material_3 = 3;
    static constexpr int Faction_Material_Rosemary = 4;
    static constexpr int Faction_Material_Dornmark = 5;
    static constexpr int Faction_Material_Fairy = 6;
    static constexpr int Faction_Material_Quorensa = 7;
    static constexpr int Faction_Material_Tessarian = 8;
    // The grades go up by one in the order N, R, SR, SSR, UR, so SSR is 10 + 3 = 13. The
    // CommonToken block climbs the same way from 5001, where the name without a grade comes first
    // and SSR is 5001 + 3 = 5004.
    static constexpr int Awaken_Material_N = 10;
    static constexpr int Awaken_Material_R = 11;
    static constexpr int Awaken_Material_SR = 12;
    static constexpr int Awaken_Material_SSR = 13;
    static constexpr int Awaken_Material_UR = 14;
    static constexpr int AwakeningStone = 20;
    static constexpr int GoddessTears = 21;
    static constexpr int EtherGemstone = 22;
    static constexpr int Skill_Research_Kit = 30;
    static constexpr int Skill_Awaken_Kit = 31;
    static constexpr int Skill_Max_Kit = 51;
    static constexpr int Equipment_Material_Upgrade_1 = 100;
    static constexpr int Equipment_Material_Upgrade_2 = 101;
    static constexpr int Equipment_Material_Upgrade_3 = 102;
    static constexpr int EtherPiece = 110;
    static constexpr int Exp_Regent_2 = 1001;
    static constexpr int Exp_Regent_3 = 1002;
    static constexpr int Exp_Regent_4 = 1003;
    static constexpr int Exp_Regent_5 = 1004;
    static constexpr int Astron_TicketCharge = 2000;
    static constexpr int Sweep_Ticket = 2001;
    static constexpr int IngameSkillCardAgain = 3000;
    static constexpr int AvatarProductionKit = 4000;
    static constexpr int CommonToken = 5001;
    static constexpr int CommonToken_R = 5002;
    static constexpr int CommonToken_SR = 5003;
    static constexpr int CommonToken_SSR = 5004;
    static constexpr int CommonToken_UR = 5005;
    static constexpr int Gacha_Ticket_Custom_1 = 6001;
    static constexpr int Gacha_Ticket_Custom_2 = 6002;
    static constexpr int Gacha_Ticket_Limit = 6003;
    static constexpr int Gacha_Ticket_Normal = 6004;
    static constexpr int Gacha_Ticket_Tutorial = 6005;
    static constexpr int Key = 9000;
    static constexpr int LustrelPath = 10003;
    static constexpr int Event_Watermelon = 20001;
};

// These ids overlap with those of ID_Item: 1001 is AccountLevelPackage2 here and Exp_Regent_2
// there.
struct ID_ShopGoods {
    static constexpr int AccountLevelPackage1 = 1000;
    static constexpr int AccountLevelPackage2 = 1001;
    static constexpr int AccountLevelPackage3 = 1002;
    static constexpr int LustrelPass = 10026;
};

/// The guides shown on a first visit.
struct ID_EnterTutorial {
    static constexpr int Grind = 1;
    static constexpr int LobbyToStory = 2;
    static constexpr int Story = 3;
    static constexpr int LobbyToPotion = 4;
    static constexpr int Potion = 5;
    static constexpr int ZovurariProduction = 6;
    static constexpr int GuildJoin = 7;
    static constexpr int LobbyToPotion2 = 8;
    static constexpr int NicknameAndThema = 9;
    static constexpr int AchievementAndMission = 10;
    static constexpr int Equipment = 11;
    static constexpr int LobbyToProduction = 12;
    static constexpr int LobbyToGrind = 13;
};

/// The guides shown when a content opens.
struct ID_UnlockTutorial {
    // Counted apart from ID_EnterTutorial, so the same number names a different guide in each: 7
    // is PvP here and GuildJoin there.
    static constexpr int Search = 1;
    static constexpr int DailyDungeon1 = 2;
    static constexpr int DailyDungeon2 = 3;
    static constexpr int Affiliation = 4;
    static constexpr int Guild = 5;
    static constexpr int Tower = 6;
    static constexpr int PvP = 7;
    static constexpr int AutoPlay = 8;
    static constexpr int PvP3vs3 = 9;
};

// PvP and PvP3vs3 also occur in ID_UnlockTutorial with other values, 7 and 9 against 16 and 27
// here. The distances are 9 and 18, so no fixed offset turns one id into the other.
struct ID_Tutorial {
    static constexpr int PvP = 16;
    static constexpr int PvP3vs3 = 27;
};

// Shares names with ID_UnlockTutorial but not numbers: Tower is 23 here and 6 there, Guild 32 here
// and 5 there.
struct ID_ToolTip {
    static constexpr int Tower = 23;
    static constexpr int DailyDungeon1 = 24;
    static constexpr int Guild = 32;
    static constexpr int CustomGacha = 36;
};

/// Pages of the help window.
struct ID_Help {
    static constexpr int Battle = 2;
    // The Management pages take 11 and 13 to 18. No name here has 12, so a range check from 11 to
    // 18 would let in a number that is not listed.
    static constexpr int Management_Infomation = 11;
    static constexpr int Management_Level = 13;
    static constexpr int Management_Skill = 14;
    static constexpr int Management_Equipment = 15;
    static constexpr int Management_Enchant = 16;
    static constexpr int Management_Awake = 17;
    static constexpr int Management_Rebirth = 18;
    static constexpr int ResearchHeraldry = 19;
    static constexpr int Search = 20;
    static constexpr int FragmentDecomposition = 31;
};
