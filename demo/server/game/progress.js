import { findRow, rows } from '../lib/tables.js';
import { diamonds, give, maxHeart } from './goods.js';
import { ownedHeroes } from './heroes.js';
import { Deed } from './ids.js';

const MostDailyPoints = 2000;

/** These are not counted but looked at, and are the same for every span of time. */
const standings = {
    [Deed.TowerLevel]: (player) => player.tower_level,
    [Deed.Heroes]: (player) => ownedHeroes(player).length,
    [Deed.AccountLevel]: (player) => player.level,
};

export function counterOf(player, deed) {
    const standing = standings[deed]?.(player) ?? 0;
    return { achievement_type: deed, lifetime: standing, daily: standing, weekly: standing, ...player.deeds[deed] };
}

export function counters(player) {
    return Object.keys({ ...player.deeds, ...standings }).map((deed) => counterOf(player, Number(deed)));
}

export function countDeed(player, deed, count = 1) {
    const { lifetime, daily, weekly } = counterOf(player, deed);
    player.deeds[deed] = { lifetime: lifetime + count, daily: daily + count, weekly: weekly + count };
}

export function eventMission(player, id) {
    return (player.event_missions[id] ??= { mission_id: id, value: 0, completed: false });
}

function missionsWith(player, values) {
    return rows('Achievement_terms', values).map((row) => eventMission(player, row.id));
}

export function countTerm(player, term, subject, detail = 0, count = 1) {
    const values = { terms_1: term, terms_1_param_1: subject, terms_1_param_2: detail };
    for (const mission of missionsWith(player, values)) mission.value += count;
}

export function reachTerm(player, term, subject, value) {
    for (const mission of missionsWith(player, { terms_1: term, terms_1_param_1: subject })) mission.value = value;
}

/** The points that the roulette takes. */
export function earnPoints(player, points) {
    const earned = Math.min(points, MostDailyPoints - player.daily_point);
    player.point += earned;
    player.daily_point += earned;
}

/** Each new level pays diamonds and fills the hearts. Tells whether there was one. */
export function addAccountExp(player, exp) {
    const before = player.level;
    const rowNow = () => findRow('Account_exp', { level: player.level });
    player.exp += exp;
    for (let row; (row = rowNow())?.account_exp_maximum > 0 && player.exp >= row.account_exp_maximum;) {
        player.exp -= row.account_exp_maximum;
        player.level++;
        player.heart = Math.max(player.heart, maxHeart(player));
        give(player, diamonds(row.diamond));
    }
    if (!rowNow()?.account_exp_maximum) player.exp = 0;
    return player.level > before;
}
