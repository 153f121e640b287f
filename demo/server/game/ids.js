/** The kinds of goods. */
export const Kind = {
    Diamond: 1,
    Gold: 2,
    Heart: 3,
    Subscription: 4,
    Item: 6,
    Enchant: 7,
    Piece: 8,
    Avatar: 9,
    Ticket: 11,
    GuildCoin: 12,
    ArenaCoin: 13,
    GroupTicket: 14,
    GroupArenaCoin: 15,
    Wallpaper: 16,
    PaidDiamond: 101,
    Hero: 999,
};

export const Item = {
    BaseMaterials: [1, 2, 3],
    FactionMaterials: [4, 5, 6, 7, 8],
    AwakeningMaterials: [20, 21, 22],
    SkillKit: 51,
    EnhanceMaterials: [100, 101, 102],
    EtherPiece: 110,
    Potions: [1001, 1002, 1003, 1004],
    DungeonCharge: 2000,
    SweepTicket: 2001,
    CardRecall: 3000,
    ProductionKit: 4000,
    GradeTokens: [5001, 5002, 5003, 5004, 5005],
    StarTicket: 6003,
    TutorialTicket: 6005,
    Key: 9000,
    LevelCharms: [10000, 10001, 10002],
    SeasonPass: 10003,
};

/** What achievements, missions and goals count. */
export const Deed = {
    Adventure: 1,
    GuildRequest: 2,
    TowerClear: 3,
    TowerLevel: 4,
    MineClear: 5,
    TreasureClear: 6,
    FountainClear: 7,
    Exploration: 8,
    ArenaChallenge: 9,
    ArenaVictory: 10,
    ArenaDefeat: 11,
    Heroes: 12,
    Awakening: 13,
    Enhancement: 14,
    EnhancementFailure: 15,
    SkillTraining: 16,
    Production: 17,
    Enchantment: 18,
    Rune: 19,
    GuildJoin: 20,
    Grind: 21,
    DungeonClear: 22,
    Lunch: 23,
    Evening: 24,
    GuildVisit: 25,
    Potion: 26,
    AccountLevel: 27,
    Visit: 28,
    FirstMilestone: 29,
    Donation: 39,
};

/** What event missions count. */
export const Term = {
    WorldSkill: 1,
    SkillUse: 2,
    WorldHero: 100,
    Stage: 101,
    Monster: 102,
    HeroLevel: 200,
    HeroAwakening: 201,
    EquipmentLevel: 202,
    Enchantment: 203,
    SkillLevel: 204,
};

export const StageType = { Story: 1, Beginner: 2, Expert: 3, Veteran: 4, GuildRequest: 5, Dungeon: 6, Tower: 7 };

export const GameEvent = {
    HeartReduce: 1,
    StageGold: 2,
    StageItem: 3,
    HeartReduceTower: 5,
    DiscountGacha: 6,
    HeroExp: 7,
    RuneResearch: 8,
};
