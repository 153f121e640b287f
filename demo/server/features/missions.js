import { give, goodsIn } from '../game/goods.js';
import { counterOf, counters, eventMission } from '../game/progress.js';
import { only } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { namedRow, rows } from '../lib/tables.js';

const hasCounted = (span) => (player, row) => counterOf(player, row.achievement_type)[span] >= row.achievement_count;

const eventMissionInfos = (player) => ({ event_missions: Object.values(player.event_missions) });

/** For missions that are marked as claimed by their id in a list. */
function listed(listOf) {
    return {
        isClaimed: (player, row) => listOf(player).includes(row.id),
        mark(player, row) {
            listOf(player).push(row.id);
            player.s_pass_point += row.lustrel_path_reward_pt;
        },
    };
}

/** By path. Each kind can be claimed one by one, or all that are done at once. */
const kinds = {
    achievements: {
        table: 'Achievement',
        isDone: hasCounted('lifetime'),
        ...listed((player) => player.complete_achievements),
        describe: (player) => only(player, 'complete_achievements'),
    },
    daily: {
        table: 'Daily_mission',
        isDone: hasCounted('daily'),
        ...listed((player) => player.activity.daily_complete_missions),
        describe: (player) => only(player, 's_pass_point', 'activity'),
    },
    weekly: {
        table: 'Weekly_mission',
        isDone: hasCounted('weekly'),
        ...listed((player) => player.activity.weekly_complete_missions),
        describe: (player) => only(player, 's_pass_point', 'activity'),
    },
    'stage-missions': {
        table: 'Mission',
        isDone: (player, row) => player.stages[row.mission_stage_id]?.victory >= row.mission_count,
        ...listed((player) => player.complete_stage_missions),
        describe: (player) => only(player, 'complete_stage_missions'),
    },
    'event-missions': {
        table: 'Achievement_terms',
        isDone: (player, row) =>
            row.achievement_open === 1 && player.event_missions[row.id]?.value >= row.achievement_count,
        isClaimed: (player, row) => player.event_missions[row.id]?.completed,
        mark: (player, row) => (eventMission(player, row.id).completed = true),
        describe: eventMissionInfos,
    },
};

function claim({ player, delta }, kind, candidates) {
    const due = candidates.filter((row) => kind.isDone(player, row) && !kind.isClaimed(player, row));
    demand(due.length > 0, 'no reward waits');
    for (const row of due) kind.mark(player, row);
    return { rewards: give(player, ...due.map((row) => goodsIn(row))), ...kind.describe(player), ...delta() };
}

const claimRoutes = Object.entries(kinds).flatMap(([path, kind]) => [
    [`POST /missions/${path}`, (turn) => claim(turn, kind, rows(kind.table))],
    [`POST /missions/${path}/:id`, (turn) => claim(turn, kind, [namedRow(kind.table, { id: turn.id })])],
]);

export const routes = {
    'GET /missions/achievements': ({ player }) => ({ achievements: counters(player) }),
    'GET /missions/event-missions': ({ player }) => eventMissionInfos(player),
    ...Object.fromEntries(claimRoutes),
};
