import { isDeepStrictEqual } from 'node:util';
import { between, Certain, happens } from '../lib/chance.js';
import { dateText, Day, dayOf, now, secondsUntil, today } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { Code, demand, different, integer, list, oneOf, record } from '../lib/refusals.js';
import { findRow, namedRow, rows } from '../lib/tables.js';
import { addHeroCopies, heroInfo, heroRecord } from './heroes.js';
import { Kind } from './ids.js';

export const HeartInterval = 300; // seconds
const MostOfAnything = 2 ** 31 - 1; // the client counts in 32 bits

/** By kind, the player's field and the code for a lack of it. */
const currencies = {
    [Kind.Diamond]: ['cash', Code.NotEnoughCash],
    [Kind.Gold]: ['gold', Code.NotEnoughGold],
    [Kind.Heart]: ['heart', Code.NotEnoughHeart],
    [Kind.Ticket]: ['ticket', Code.NotEnoughItem],
    [Kind.GuildCoin]: ['guild_coin', Code.NotEnoughItem],
    [Kind.ArenaCoin]: ['arena_coin', Code.NotEnoughItem],
    [Kind.GroupTicket]: ['ticket2', Code.NotEnoughItem],
    [Kind.GroupArenaCoin]: ['arena_coin2', Code.NotEnoughItem],
    [Kind.PaidDiamond]: ['pcash', Code.NotEnoughPCash],
};

// Rewards and prices are goods: `{ type, id, amount }`.
export const goods = (type, amount, id = 0) => ({ type, id, amount });
export const gold = (amount) => goods(Kind.Gold, amount);
export const diamonds = (amount) => goods(Kind.Diamond, amount);
export const item = (id, amount = 1) => goods(Kind.Item, amount, id);
export const multiplied = (one, count) => ({ ...one, amount: one.amount * count });

/** From the columns `<prefix>_type`, `<prefix>_id` and `<prefix>_count`. */
export const goodsIn = (row, prefix = 'reward') =>
    goods(row[`${prefix}_type`], row[`${prefix}_count`], row[`${prefix}_id`]);

/** Gives each row its chance; one without a chance is certain. */
export const luckyRows = (list) => list.filter((row) => happens(row.reward_percent || Certain));

export function rollAmount(row) {
    return { ...goodsIn(row), amount: between(row.reward_count, Math.max(row.reward_count, row.reward_max_count)) };
}

export const openPackage = (id) => luckyRows(rows('Package_reward', { id })).map(rollAmount);

/** The record and the field in which something is counted, if it is. */
function placeOf(player, { type, id }) {
    if (type in currencies) return [player, currencies[type][0]];
    if (type === Kind.Item) return [player.items, id];
    if (type === Kind.Piece) return [heroRecord(player, id), 'soul'];
    if (type === Kind.Avatar) return [heroRecord(player, id), 'avatar'];
}

function subscribe(player, id) {
    const length = namedRow('Repeat_goods', { id }).period * Day;
    const running = player.subscriptions.find((entry) => entry.id === id && entry.until > now());
    if (running) running.until += length;
    else player.subscriptions.push({ id, from: now(), until: now() + length, rewarded_at: 0 });
}

function addOnce(ids, id) {
    if (!ids.includes(id)) ids.push(id);
}

function giveOne(player, reward) {
    const { type, id, amount } = reward;
    if (type === Kind.Hero || type === Kind.Avatar) return addHeroCopies(player, id, amount);
    if (type === Kind.Enchant) return addOnce(player.enchant_ids, id);
    if (type === Kind.Wallpaper) return addOnce(player.wallpaper_ids, id);
    if (type === Kind.Subscription) return subscribe(player, id);

    const [holder, field] = demand(placeOf(player, reward), `nobody can own goods of kind ${type}`, Code.ServerError);
    holder[field] = Math.min((holder[field] ?? 0) + amount, MostOfAnything);
}

/** Gives the rewards back as an answer lists them: without the empty ones. */
export function give(player, ...rewards) {
    const given = rewards.filter((reward) => reward.amount > 0);
    for (const reward of given) giveOne(player, reward);
    return given;
}

export function demandFunds(player, price) {
    const [holder, field] = demand(placeOf(player, price), `goods of kind ${price.type} buy nothing`);
    const code = currencies[price.type]?.[1] ?? Code.NotEnoughItem;
    demand((holder[field] ?? 0) >= price.amount, `the player lacks ${JSON.stringify(price)}`, code);
    return [holder, field];
}

export function pay(player, ...prices) {
    for (const price of prices.filter(({ amount }) => amount > 0)) {
        const [holder, field] = demandFunds(player, price);
        holder[field] -= price.amount;
    }
}

/** A request's list of `{ item_id, quantity }`, each with its row. */
export function offeredItems(entries, allowedIds) {
    const offered = list(entries, 1).map((entry) => ({
        row: namedRow('Item', { id: oneOf(record(entry).item_id, allowedIds) }),
        quantity: integer(entry.quantity),
    }));
    different(offered.map(({ row }) => row.id));
    demand(
        offered.some(({ quantity }) => quantity > 0),
        'nothing is offered',
        Code.WrongData,
    );
    return offered;
}

/** The diamonds that end a wait at once. */
export function hurryPrice(seconds) {
    const stretches = [
        { from: 86400, base: 260, slope: 0.0014274692 },
        { from: 3600, base: 20, slope: 0.0028985508 },
        { from: 60, base: 1, slope: 0.0053672316 },
    ];
    const stretch = stretches.find(({ from }) => seconds > from);
    if (!stretch) return diamonds(seconds > 0 ? 10 : 0);
    const rise = Math.fround(Math.fround(stretch.slope) * (seconds - stretch.from));
    return diamonds(10 * Math.trunc(Math.fround(stretch.base + rise)));
}

export const maxHeart = (player) => findRow('Account_exp', { level: player.level })?.energy_maximum || 100;

export function refillHearts(player) {
    const intervals = Math.max(Math.floor((now() - player.heart_at) / HeartInterval), 0);
    player.heart = Math.max(player.heart, Math.min(player.heart + intervals, maxHeart(player)));
    player.heart_at = player.heart >= maxHeart(player) ? now() : player.heart_at + intervals * HeartInterval;
}

export function hearts(player) {
    return { heart: player.heart, heart_next_regen_seconds: secondsUntil(player.heart_at + HeartInterval) };
}

/** Used-up items stay in it with 0: the client takes an empty list for "unchanged". */
export function inventory(player) {
    return Object.entries(player.items).map(([id, quantity]) => ({ item_id: Number(id), quantity }));
}

/** Those that have run out stay in it likewise. */
export function subscriptionInfos(player) {
    return player.subscriptions.map(({ id, from, until, rewarded_at }) => ({
        subscription_id: id,
        purhcase_date: dateText(from),
        reward_date: rewarded_at ? dateText(rewarded_at) : '',
        has_reward: dayOf(rewarded_at) < today(),
        expires: secondsUntil(until),
    }));
}

/** What most answers end with: all balances, the whole inventory, and the heroes and items that have changed. */
export function changesSince(before, player) {
    const items = inventory(player);
    const heroes = Object.values(player.heroes).filter((hero) => !isDeepStrictEqual(hero, before.heroes[hero.hero_id]));
    return {
        ...only(player, ...Object.values(currencies).map(([field]) => field), 'enchant_ids', 'wallpaper_ids'),
        ...hearts(player),
        items,
        updated_items: items.filter(({ item_id, quantity }) => quantity !== before.items[item_id]),
        updated_heroes: heroes.map(heroInfo),
        subscriptions: subscriptionInfos(player),
    };
}
