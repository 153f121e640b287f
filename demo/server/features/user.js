import { give, goods, HeartInterval, maxHeart, pay } from '../game/goods.js';
import { ownedHero } from '../game/heroes.js';
import { Kind } from '../game/ids.js';
import { powerOf, runeInfos } from '../game/power.js';
import { everybody, guildOf, profileOf, rankingInfo } from '../game/standings.js';
import { readTeam, teamInfo } from '../game/teams.js';
import { only } from '../lib/lists.js';
import { Code, demand, integer, list, oneOf, text } from '../lib/refusals.js';
import { findRow, namedRow } from '../lib/tables.js';
import { arenaInfos } from './arena.js';
import { worldInfos } from './exploration.js';
import { productionInfos } from './production.js';

const teamInfos = (player) => player.teams.map((team) => teamInfo(player, team));

/** What a new day may have changed, beside the balances. */
function dailyInfo(player) {
    return {
        ...only(player, 'astron_pass', 'daily_point', 'daily_play_guild_stage', 'daily_play_event_stage', 'activity'),
        ...only(player, 's_pass_point', 's_pass_reward_ids', 's_pass_premium_reward_ids'),
        worlds: worldInfos(player),
        ranking: rankingInfo(player),
        gift_count: player.gifts.length,
    };
}

function loginInfo(player) {
    const arenas = arenaInfos(player);
    return {
        ...profileOf(player),
        ...dailyInfo(player),
        ...arenas,
        ...only(player, 'developer', 'exp', 'profile_message', 'tutorials', 'team_index', 'buildings', 'guild_exp'),
        ...only(player, 'point', 'astron_progress', 'tower_level', 'tower_attack_power', 'welcome_back_reward'),
        ...only(player, 'level_reward', 'level_preward_ids', 'story_reward_ids', 'house_reward_progress'),
        ...only(player, 'complete_stage_missions', 'complete_achievements'),
        max_exp: findRow('Account_exp', { level: player.level })?.account_exp_maximum ?? 0,
        max_heart: maxHeart(player),
        heart_regen_interval: HeartInterval,
        heart_regen_amount: 1,
        teams: teamInfos(player),
        research_heroes: productionInfos(player),
        runes: runeInfos(player),
        attack_power: powerOf(player),
        vault_count: player.vaults.length,
        arena_rating: arenas.pvp_user.rating,
        arena_rank: arenas.pvp_user.rank,
        arena_grade: arenas.pvp_user.grade,
        guild_total_exp: guildOf(player)?.total_exp ?? 0,
        create_user_time: String(player.created_at),
        pay_total_amount: '0',
        role_active_days: String(player.active_days),
    };
}

export const routes = {
    'POST /user/login'({ player, body, delta }) {
        for (const field of ['platform', 'os', 'device']) text(body[field]);
        return { ...delta(), ...loginInfo(player) };
    },

    'POST /user/check-daily': ({ player, delta }) => ({
        ...only(delta(), 'heart', 'heart_next_regen_seconds', 'items', 'ticket', 'ticket2', 'subscriptions'),
        ...dailyInfo(player),
    }),

    'POST /user/name'({ player, body }) {
        const name = text(body.name, 2, 8);
        const isTaken = everybody().some(
            (other) => other !== player && other.name.toLowerCase() === name.toLowerCase(),
        );
        demand(!isTaken, 'the name is taken', Code.NameTaken);
        player.name = name;
        return { name };
    },

    'POST /user/profile/hero'({ player, body }) {
        player.profile_hero_id = ownedHero(player, body.profile_hero_id).hero_id;
        return only(player, 'profile_hero_id');
    },

    'POST /user/profile/message'({ player, body }) {
        player.profile_message = text(body.profile_message, 0, 200);
        return only(player, 'profile_message');
    },

    'POST /user/team'({ player, body }) {
        player.teams[integer(body.index, 0, player.teams.length - 1)] = readTeam(player, body.team);
        return { teams: teamInfos(player) };
    },

    'PUT /user/tutorials'({ player, body }) {
        player.tutorials = list(body.tutorials).map((id) => integer(id));
        return only(player, 'tutorials');
    },

    // A report for the statistics, of which none are kept.
    'POST /user/tutorialset'({ body }) {
        for (const field of ['tutorial_id', 'duration']) integer(body[field]);
        integer(body.action, 1, 4);
        return { code: 0 };
    },

    'POST /user/advertisement'({ player }) {
        player.activity.daily_advertisement++;
        return only(player, 'activity');
    },

    'POST /user/emergency'({ player, body, delta }) {
        demand(player.developer, 'only developers may help themselves');
        const kinds = [Kind.Diamond, Kind.Gold, Kind.Heart, Kind.Item, Kind.Piece, Kind.Avatar, Kind.PaidDiamond];
        const amount = integer(body.amount, -(2 ** 31));
        const change = goods(oneOf(body.type, kinds), Math.abs(amount), integer(body.id));
        if (change.type === Kind.Item) namedRow('Item', { id: change.id });
        (amount < 0 ? pay : give)(player, change);
        return delta();
    },
};
