import { dayOf, hourOf, monthOf, now, weekOf } from '../lib/clock.js';
import { findRow } from '../lib/tables.js';
import { refillHearts } from './goods.js';
import { Deed, Item } from './ids.js';
import { countDeed, counterOf } from './progress.js';
import { arenaStanding } from './standings.js';

export const DailyTickets = 5;
export const DailyDungeonPlays = 3;
const LongAbsence = 3; // days, from which a welcome-back reward waits
const Period = { Daily: 1, Weekly: 2, Monthly: 3 };

/** Dropping in between these hours is a deed of its own. */
const mealTimes = [
    { deed: Deed.Lunch, from: 12, until: 14 },
    { deed: Deed.Evening, from: 18, until: 20 },
];

/** Each list of purchases, with the table and the column that its ids name. */
const purchaseLists = [
    ['shop_purchases', 'Shop', 'id'],
    ['exchange_shop_purchases', 'Shop_exchange', 'index'],
    ['event_shop_purchases', 'Shop_select', 'id'],
];

export function dailyActivity() {
    return {
        daily_advertisement: 0,
        daily_world_count: 0,
        daily_play_free_gacha: false,
        daily_complete_missions: [],
        daily_guild_complete_missions: [],
        guild_mission_reward: false,
        guild_attendance_reward: false,
        building_rewards: [],
    };
}

export const dailyArena = {
    daily_ticket_purchase: 0,
    daily_enemy_refresh: 0,
    daily_play_count: 0,
    daily_play_reward: 0,
};

function forgetPurchases({ activity }, period) {
    for (const [name, table, column] of purchaseLists)
        activity[name] = activity[name].filter((id) => findRow(table, { [column]: id })?.sell_type !== period);
}

function beginDay(player, daysPassed) {
    Object.assign(player, { daily_point: 0, daily_play_guild_stage: 0, daily_play_event_stage: 0 });
    Object.assign(player.activity, dailyActivity());
    for (const arena of Object.values(player.arenas)) Object.assign(arena, dailyArena);
    for (const counter of Object.values(player.deeds)) counter.daily = 0;
    forgetPurchases(player, Period.Daily);

    player.ticket = Math.max(player.ticket, DailyTickets);
    player.ticket2 = Math.max(player.ticket2, DailyTickets);
    player.astron_pass = Math.max(player.astron_pass, DailyDungeonPlays);
    player.ranking_reward_waits = true;
    player.active_days++;
    if (daysPassed >= LongAbsence) player.welcome_back_reward = daysPassed;
}

function beginWeek(player) {
    player.activity.weekly_complete_missions = [];
    for (const counter of Object.values(player.deeds)) counter.weekly = 0;
    forgetPurchases(player, Period.Weekly);

    for (const [name, arena] of Object.entries(player.arenas)) {
        const { rating, rank, grade } = arenaStanding(player, name);
        Object.assign(arena, { weekly_rating: rating, weekly_rank: rank, weekly_grade: grade });
        arena.weekly_grade_reward_avail ||= arena.weekly_win > 0;
        Object.assign(arena, { weekly_win: 0, weekly_rating_reward: 0 });
    }
}

function beginMonth(player) {
    Object.assign(player, { s_pass_point: 0, s_pass_reward_ids: [], s_pass_premium_reward_ids: [] });
    if (player.items[Item.SeasonPass]) player.items[Item.SeasonPass] = 0;
    player.attendance.default.day = player.attendance.period.day = 0;
    forgetPurchases(player, Period.Monthly);
}

function countOnceADay(player, deed) {
    if (counterOf(player, deed).daily === 0) countDeed(player, deed);
}

/** Lets the time pass that has passed since the player's last request. */
export function catchUp(player) {
    const [last, time] = [player.seen_at, now()];
    if (dayOf(time) > dayOf(last)) beginDay(player, dayOf(time) - dayOf(last));
    if (weekOf(time) > weekOf(last)) beginWeek(player);
    if (monthOf(time) > monthOf(last)) beginMonth(player);
    player.seen_at = time;

    refillHearts(player);
    player.gifts = player.gifts.filter(({ until }) => until > time);

    countOnceADay(player, Deed.Visit);
    for (const { deed, from, until } of mealTimes)
        if (from <= hourOf(time) && hourOf(time) < until) countOnceADay(player, deed);
}
