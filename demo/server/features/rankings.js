import { give, gold, openPackage } from '../game/goods.js';
import { powerOf } from '../game/power.js';
import { accountGrade, arenaStanding, profileOf, ranked, rankingInfo } from '../game/standings.js';
import { membersOf, teamPower } from '../game/teams.js';
import { only } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { namedRow } from '../lib/tables.js';

const BoardLength = 50;

function board(scoreOf, describe) {
    return ranked(scoreOf)
        .slice(0, BoardLength)
        .map((entry) => ({ ...profileOf(entry.player), ...describe(entry) }));
}

function publicTeam(player, team) {
    return {
        leader_hero_id: team.leader_hero_id,
        heroes: membersOf(player, team).map((hero) => only(hero, 'hero_id', 'level', 'rebirth', 'awake')),
        attack_power: teamPower(player, team),
    };
}

function arenaBoard(name) {
    return board(
        (player) => player.arenas[name].rating,
        ({ player }) => ({
            ...arenaStanding(player, name),
            attack_teams: player.arenas[name].attack.map((team) => publicTeam(player, team)),
        }),
    );
}

export const routes = {
    'GET /rankings/arena/v1': () => ({ pvp_rankers: arenaBoard('single') }),
    'GET /rankings/group-arena': () => ({ group_pvp_rankers: arenaBoard('group') }),

    'GET /rankings/attack-power': () => ({
        ap_rankers: board(powerOf, ({ score, rank }) => ({ attack_power: score, rank, grade: accountGrade(rank) })),
    }),

    'GET /rankings/tower': () => ({
        tower_rankers: board(
            (player) => player.tower_level,
            ({ player, score }) => ({
                tower_level: score,
                attack_power: player.tower_attack_power || teamPower(player, player.arenas.single.attack[0]),
            }),
        ),
    }),

    'POST /rankings/attack-power'({ player, delta }) {
        demand(player.ranking_reward_waits, "today's ranking reward is taken");
        player.ranking_reward_waits = false;
        const ranking = rankingInfo(player);
        const row = namedRow('Account_rank_reward', { index: ranking.user_grade });
        return { ranking, rewards: give(player, gold(row.gold), ...openPackage(row.reward_id)), ...delta() };
    },
};
