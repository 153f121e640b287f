// Who is there when the game begins. Ids are those of demo/content/tables.
import { times } from '../lib/lists.js';
import { diamonds, gold, goods, item } from './goods.js';
import { Item, Kind } from './ids.js';

const each = (ids, quantity) => Object.fromEntries(ids.map((id) => [id, quantity]));

const welcomeGift = {
    subject: 'Welcome to the Lantern Road',
    content: 'Something for the first miles.',
    rewards: [diamonds(300), gold(20_000)],
    days: 30,
};

/** A new guest of `--newcomer`: at the very beginning, with what the tutorials hand out. */
export const beginner = {
    fields: {
        name: 'Wick',
        gold: 10_000,
        cash: 600,
        owed_shortcut: true,
        items: {
            ...each(Item.BaseMaterials, 100),
            [Item.FactionMaterials[0]]: 10,
            [Item.ProductionKit]: 1,
            [Item.TutorialTicket]: 1,
            [Item.Potions[0]]: 10,
            [Item.SweepTicket]: 5,
        },
    },
    heroes: each([1, 2, 3, 4], { level: 1 }),
    teams: [[1, 3, 0, 2]],
    arenas: {},
    gifts: [welcomeGift],
};

/** Every other new guest: far enough along that each screen has something to show, and something to do. */
export const demoPlayer = {
    fields: {
        name: 'Wick',
        profile_message: 'Keep the lantern burning.',
        level: 30,
        exp: 120,
        // Done: the notices of opened contents, the guides on first entry, and the introduction.
        tutorials: [...times(9, (index) => 1 + index), ...times(13, (index) => 101 + index), 1008],
        gold: 500_000,
        cash: 12_000,
        pcash: 1000,
        guild_coin: 800,
        arena_coin: 600,
        arena_coin2: 400,
        point: 700,
        s_pass_point: 250,
        s_pass_reward_ids: [50, 100, 150, 200, 250], // the client has a badge for others only once the pass was opened
        tower_level: 3,
        astron_progress: 5000,
        enchant_ids: [1, 2],
        items: {
            ...each(Item.BaseMaterials, 1500),
            ...each(Item.FactionMaterials, 150),
            ...each([10, 11, 12, 13, 14], 60),
            ...each(Item.AwakeningMaterials, 60),
            ...each([30, 31], 40),
            ...each(Item.EnhanceMaterials, 30),
            ...each(Item.Potions, 25),
            ...each(Item.GradeTokens, 40),
            [Item.SkillKit]: 5,
            [Item.EtherPiece]: 600,
            [Item.DungeonCharge]: 3,
            [Item.SweepTicket]: 20,
            [Item.CardRecall]: 5,
            [Item.ProductionKit]: 6,
            [Item.StarTicket]: 2,
            [Item.Key]: 8,
            [Item.LevelCharms[0]]: 1,
            [Item.Sweets]: 30, // their popup is the only way to the event world
        },
    },

    heroes: {
        1: { level: 28, awake: 2, skill: 3, equipment: 3, rebirth: 1, avatar: 1 },
        2: { level: 20, skill: 2, equipment: 1, avatar: 4 }, // ready to awaken
        3: { level: 24, awake: 1, skill: 2, equipment: 2, avatar: 3 },
        4: { level: 25, awake: 2, skill: 2, equipment: 2, avatar: 2 },
        5: { level: 8, avatar: 1, soul: 12 },
        6: { level: 36, awake: 3, skill: 2, equipment: 4 },
        7: { level: 0, soul: 40 }, // ready to be recruited
        8: { level: 22, awake: 1, equipment: 1 },
        30: { level: 1 },
    },

    // The first of a team leads it.
    teams: [
        [1, 3, 4, 6],
        [8, 2, 5, 30],
    ],
    arenas: {
        single: { rating: 1180, teams: [[1, 3, 4, 6]] },
        group: {
            rating: 1120,
            teams: [
                [1, 4, 2],
                [6, 3, 5],
                [8, 30],
            ],
        },
    },

    cleared: { adventures: 17, dungeonFloors: 1 },
    exchanged: [104, 203], // the two enchants

    gifts: [
        welcomeGift,
        {
            subject: 'From the Keeper',
            content: 'The herbs came in early this year.',
            rewards: [item(Item.Potions[1], 5), goods(Kind.Heart, 30)],
            days: 7,
        },
        {
            subject: 'A spark from the forge',
            content: 'Brenna has heard of you.',
            rewards: [goods(Kind.Piece, 10, 13)],
            days: 2,
        },
    ],
};

export const rivals = [
    { name: 'Aurelia', level: 52, rating: 1720, tower: 19, favourite: 34 },
    { name: 'Thistle', level: 46, rating: 1580, tower: 16, favourite: 30 },
    { name: 'Corvin', level: 41, rating: 1450, tower: 14, favourite: 27 },
    { name: 'Juniper', level: 35, rating: 1340, tower: 11, favourite: 13 },
    { name: 'Ember', level: 30, rating: 1270, tower: 9, favourite: 8 },
    { name: 'Hazel', level: 26, rating: 1220, tower: 7, favourite: 7 },
    { name: 'Osier', level: 22, rating: 1170, tower: 5, favourite: 6 },
    { name: 'Clover', level: 18, rating: 1130, tower: 4, favourite: 5, sleeps: true },
    { name: 'Barley', level: 14, rating: 1090, tower: 2, favourite: 4 },
    { name: 'Nettle', level: 12, rating: 1060, tower: 1, favourite: 3 },
    { name: 'Wren', level: 10, rating: 1040, tower: 1, favourite: 2 },
    { name: 'Dandy', level: 7, rating: 1020, tower: 0, favourite: 1 },
];

/** The first member owns the guild, and the second helps to run it. */
export const rivalGuilds = [
    {
        name: 'Lamplit',
        message: 'A warm hall for every traveller.',
        notice: 'Donate daily, and leave a light on for the others.',
        is_public: true,
        user_level: 0,
        total_exp: 2400,
        members: ['Juniper', 'Ember', 'Hazel'],
        chat: 'Who is up for the tower tonight?',
    },
    {
        name: 'Nightowl',
        message: 'We climb while you sleep.',
        notice: 'Arena every day, please.',
        is_public: false,
        user_level: 30,
        total_exp: 9000,
        members: ['Aurelia', 'Thistle', 'Corvin'],
        chat: 'The wyrm fell at last.',
    },
    {
        name: 'Acorns',
        message: 'Small today, oaks tomorrow.',
        notice: 'No hurry here.',
        is_public: true,
        user_level: 10,
        total_exp: 300,
        members: ['Barley', 'Wren'],
        chat: 'Has anyone seen my other boot?',
    },
    {
        name: 'Dormice',
        message: 'Back in the spring.',
        notice: 'Do not knock.',
        is_public: false,
        user_level: 0,
        total_exp: 100,
        members: ['Clover'],
        chat: 'Five more minutes.',
    },
];
