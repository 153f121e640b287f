import { Day, Hour, newId, now } from '../lib/clock.js';
import { times } from '../lib/lists.js';
import { state } from '../lib/state.js';
import { findRow, rows } from '../lib/tables.js';
import { dailyActivity, dailyArena, DailyDungeonPlays, DailyTickets } from './calendar.js';
import { beginner, demoPlayer, rivalGuilds, rivals } from './demo.js';
import { maxHeart } from './goods.js';
import { foundGuild, joinGuild, recordHistory } from './guilds.js';
import { blankHero, maxEquipLevel, maxLevel } from './heroes.js';
import { Deed, StageType } from './ids.js';
import { everybody, FirstRating } from './standings.js';
import { creditPurchase } from './store.js';
import { makeTeam } from './teams.js';

/** Functions that get every new guest, to change it. */
export const newcomers = [];

function blankArena(teamCount) {
    return {
        ...dailyArena,
        rating: FirstRating,
        best_rank: 0,
        best_grade: 0,
        weekly_rating: 0,
        weekly_rank: 0,
        weekly_grade: 0,
        weekly_win: 0,
        weekly_rating_reward: 0,
        weekly_grade_reward_avail: false,
        attack: times(teamCount, () => makeTeam([])),
        defense: times(teamCount, () => makeTeam([])),
        enemies: [], // { user_id, battle_result }
        battle: null, // { enemy_id, token }
        histories: [],
    };
}

/** All that is kept of a player. What the client gets as it is has the name that it has there. */
function blankPlayer(user_id) {
    return {
        user_id,
        name: '',
        developer: false,
        blocked: false,
        credential: '',
        lobby_tokens: [],
        created_at: now(),
        seen_at: now(),
        active_days: 1,
        level: 1,
        exp: 0,
        profile_hero_id: 1,
        profile_message: '',
        tutorials: [],
        owed_shortcut: false, // the guide's first exploration needs no open world, and is hurried for nothing

        gold: 0,
        cash: 0,
        pcash: 0,
        heart: 0,
        heart_at: now(), // when the running refill began
        ticket: DailyTickets,
        ticket2: DailyTickets,
        guild_coin: 0,
        arena_coin: 0,
        arena_coin2: 0,
        point: 0,
        daily_point: 0,
        enchant_ids: [],
        wallpaper_ids: [1, 2, 3, 4],
        subscriptions: [],
        gifts: [],
        vaults: [],
        finished_surveys: [],

        // By id.
        items: {},
        heroes: {},
        runes: {},
        stages: {},
        worlds: {},
        gachas: {},
        deeds: {},
        event_missions: {},

        teams: times(4, () => makeTeam([])),
        team_index: 0,
        battle: null,
        tower_level: 0,
        tower_attack_power: 0,
        astron_pass: DailyDungeonPlays,
        astron_progress: 0,
        daily_play_guild_stage: 0,
        daily_play_event_stage: 0,
        buildings: times(4, () => ({ level: 1, exp: 0 })),
        productions: times(4, () => ({ bought: false, order: null })),
        production_history: [],
        house_reward_progress: [0, 0, 0, 0, 0],
        arenas: { single: blankArena(1), group: blankArena(3) },
        best_rank: 0,
        ranking_reward_waits: true,
        random_shop: null,
        bingo: { completed: 0, opened: [] },

        guild_id: '',
        guild_exp: 0,
        guild_barred_until: 0,

        attendance: { default: { day: 0, claimed: 0 }, newbie: { day: 0, claimed: 0 }, period: { day: 0, claimed: 0 } },
        welcome_back_reward: 0,
        level_reward: 0,
        level_preward_ids: [],
        story_reward_ids: [],
        s_pass_point: 0,
        s_pass_reward_ids: [],
        s_pass_premium_reward_ids: [],
        goal_point: 0,
        goal_point_ids: [],
        goal_reward_ids: [],
        complete_achievements: [],
        complete_stage_missions: [],
        activity: {
            ...dailyActivity(),
            weekly_complete_missions: [],
            shop_double_bonus_purchases: [],
            shop_purchases: [],
            exchange_shop_purchases: [],
            event_shop_purchases: [],
            event_shop_point: 0,
            event_shop_point_reward: 0,
        },
    };
}

function addPlayer(fields, id = newId()) {
    const player = (state.players[id] = { ...blankPlayer(id), ...structuredClone(fields) });
    player.heart = maxHeart(player);
    return player;
}

function addHero(player, id, { skill = 1, equipment = 0, ...fields }) {
    const hero = { ...blankHero(id), skill_levels: [skill, skill, 1], ...fields };
    hero.level = Math.min(hero.level, maxLevel(hero));
    for (const equip of hero.equips) equip.level = Math.min(equipment, maxEquipLevel(hero));
    player.heroes[id] = hero;
}

function enterArena(arena, rating, teams) {
    const [attack, defense] = times(2, () => teams.map((ids) => makeTeam(ids)));
    Object.assign(arena, { rating, attack, defense });
}

function clearStages(player, { adventures, dungeonFloors }) {
    const cleared = [
        ...rows('Stage', { stage_type: StageType.Story }),
        ...rows('Stage', { stage_type: StageType.Beginner }).slice(0, adventures),
        ...rows('Stage', { stage_type: StageType.Dungeon }).filter(({ id }) => id % 10000 <= dungeonFloors),
        ...rows('Stage', { stage_type: StageType.Tower }).filter(({ id }) => id % 10000 <= player.tower_level),
    ];
    for (const { id } of cleared) player.stages[id] = { stage_id: id, play: 1, victory: 1 };
    player.deeds[Deed.Adventure] = { lifetime: adventures, daily: 0, weekly: 0 };
}

function freeName(stem) {
    const taken = new Set(everybody().map((player) => player.name));
    let name = stem;
    for (let number = 2; taken.has(name); number++) name = stem + number;
    return name;
}

let startingPoint = demoPlayer;

export function startGuestsAtTheBeginning() {
    startingPoint = beginner;
}

export function addGuest() {
    const { fields, heroes, teams, arenas, cleared, exchanged, gifts } = startingPoint;
    const player = addPlayer({ ...fields, name: freeName(fields.name) });
    for (const [id, hero] of Object.entries(heroes)) addHero(player, Number(id), hero);
    teams.forEach((ids, index) => (player.teams[index] = makeTeam(ids)));
    for (const [name, arena] of Object.entries(arenas)) enterArena(player.arenas[name], arena.rating, arena.teams);
    player.gifts = gifts.map(({ days, ...gift }) => ({ ...gift, _id: newId(), until: now() + days * Day }));
    if (startingPoint === demoPlayer) {
        clearStages(player, cleared);
        player.activity.exchange_shop_purchases = [...exchanged];
        creditPurchase(player, findRow('Shop', { money_type: 0, instant_get: 0 }).product_id); // waits in the locker
    }

    for (const change of newcomers) change(player);
    return player;
}

/** A rival has the whole cast, and fields it in an order of its own. */
function addRival({ name, level, rating, tower, favourite, sleeps = false }, index) {
    const cast = rows('Character').map(({ id }) => id);
    const order = cast.map((_, place) => cast[(cast.indexOf(favourite) + place * 5 + cast.length) % cast.length]);
    const ids = [...new Set([...order, ...cast])];
    const fields = { name, level, tower_level: tower, profile_hero_id: favourite, seen_at: now() - index * 5 * Hour };
    const player = addPlayer({ ...fields, is_rival: true, sleeps }, `rival${index + 1}`);

    const awake = rows('Advancement').find((row) => row.max_level >= level)?.advancement_id ?? 0;
    for (const id of ids) addHero(player, id, { level, awake, skill: 1 + (level >> 4), equipment: level >> 3 });
    enterArena(player.arenas.single, rating, [ids]);
    enterArena(player.arenas.group, rating - 20, [ids, ids.slice(4), ids.slice(8)]);
    return player;
}

function addRivalGuild({ members, chat, ...fields }, players) {
    const [owner, ...others] = members.map((name) => players.find((player) => player.name === name));
    const guild = foundGuild(owner, fields);
    for (const player of others) joinGuild(guild, player);
    if (others.length > 0) guild.managers.push(others[0].user_id);
    for (const player of [owner, ...others]) player.guild_exp = Math.floor(guild.total_exp / members.length);
    recordHistory(guild, 'chat', owner, { message: chat });
}

/** A new world gets its rivals. In a saved one, players get the fields that have been added since. */
export function populate() {
    for (const player of everybody()) state.players[player.user_id] = { ...blankPlayer(player.user_id), ...player };
    if (everybody().length > 0) return;
    const players = rivals.map(addRival);
    for (const guild of rivalGuilds) addRivalGuild(guild, players);
}
