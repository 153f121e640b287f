import { only } from '../lib/lists.js';
import { lookUp, state } from '../lib/state.js';
import { rows } from '../lib/tables.js';
import { powerOf } from './power.js';

export const FirstRating = 1000;
const ChampionGrade = 35;

/** What each grade of the arenas pays, and to which share of the players. */
export const arenaTables = { single: 'Pvp_reward', group: 'Pvp_TtT_reward' };

export const everybody = () => Object.values(state.players);

export const guildOf = (player) => lookUp(state.guilds, player.guild_id);

/** What others see of a player in any list. */
export function profileOf(player) {
    return { ...only(player, 'user_id', 'name', 'level', 'profile_hero_id'), guild_name: guildOf(player)?.name ?? '' };
}

/** Everybody as `{ player, score, rank }`, the best first. */
export function ranked(scoreOf) {
    return everybody()
        .map((player) => ({ player, score: scoreOf(player) }))
        .sort((one, other) => other.score - one.score)
        .map((entry, index) => ({ ...entry, rank: index + 1 }));
}

const rankOf = (player, scoreOf) => ranked(scoreOf).find((entry) => entry.player === player).rank;

/** The best grade of the table whose share of all players takes this rank in. */
function gradeIn(table, rank) {
    const percentAhead = ((rank - 1) / everybody().length) * 100;
    const reached = rows(table).filter((row) => percentAhead < row.min_per);
    return Math.max(0, ...reached.map((row) => row.index));
}

export const accountGrade = (rank) => gradeIn('Account_rank_reward', rank);

export function arenaStanding(player, name) {
    const { rating } = player.arenas[name];
    const rank = rankOf(player, (other) => other.arenas[name].rating);
    return { rating, rank, grade: rank === 1 ? ChampionGrade : gradeIn(arenaTables[name], rank) };
}

export function rankingInfo(player) {
    const rank = rankOf(player, powerOf);
    player.best_rank = Math.min(player.best_rank || rank, rank);
    return {
        user_rank: rank,
        user_grade: accountGrade(rank),
        user_reward_avail: player.ranking_reward_waits,
        best_user_rank: player.best_rank,
        best_user_grade: accountGrade(player.best_rank),
    };
}
