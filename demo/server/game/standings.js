import { only } from '../lib/lists.js';
import { lookUp, state } from '../lib/state.js';
import { rows } from '../lib/tables.js';
import { powerOf } from './power.js';

export const FirstRating = 1000;
const RatingPerGrade = 25;
const ChampionGrade = 35;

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

export function arenaStanding(player, name) {
    const { rating } = player.arenas[name];
    const rank = rankOf(player, (other) => other.arenas[name].rating);
    const earned = Math.max(Math.floor((rating - FirstRating) / RatingPerGrade), 0);
    return { rating, rank, grade: rank === 1 ? ChampionGrade : Math.min(earned, ChampionGrade - 1) };
}

/** The best account grade whose share of all players takes this rank in. */
export function accountGrade(rank) {
    const percentAhead = ((rank - 1) / everybody().length) * 100;
    const reached = rows('Account_rank_reward').filter((row) => percentAhead < row.min_per);
    return Math.max(0, ...reached.map((row) => row.index));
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
