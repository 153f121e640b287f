import assert from 'node:assert/strict';
import { test } from 'node:test';
import { findRoute, routes } from '../lib/features.js';
import { rows } from '../lib/tables.js';
import { some, startGuest, team } from './harness.js';

const done = { lifetime: 999, daily: 999, weekly: 999 };
const tomorrow = Math.floor(Date.now() / 1000) + 86400;
const idsOf = (table, values) => rows(table, values).map(({ id }) => id);
const order = (index) => ({ index, reagent_counts: [100, 100, 100], faction_reagent: { item_id: 4, quantity: 10 } });
const battle = { star: 1, playtime: 30, skills: [{ skill_id: 101, count: 2 }], final_skill_id: 101, custom: {} };

function arenaSteps(path, name, field, teams) {
    const enemy = (last) => ({ enemy_id: last[field].enemies[0].user_id });
    const result = (star) => (last) => ({ star, playtime: 60, token: last[field].token, custom: '{}' });
    return [
        [`POST ${path}/teams/defense`, teams],
        [`POST ${path}/ticket`],
        [`POST ${path}/enemies`],
        [`GET ${path}/user`],
        [`POST ${path}/battle`, enemy],
        [`POST ${path}/battle/complete`, result(0)],
        [`POST ${path}/battle/revenge`, enemy],
        [`POST ${path}/battle/complete`, result(name === 'group' ? 2 : 1)],
        [`GET ${path}/histories`],
        [`POST ${path}/daily-reward`],
        [`POST ${path}/weekly-reward`, null, { arenas: { [name]: { weekly_win: 99 } } }],
        [`POST ${path}/grade-reward`, null, { arenas: { [name]: { weekly_grade_reward_avail: true } } }],
    ];
}

/** The request, its body, and what the player needs for it. The first two may be made from the answer before. */
const steps = [
    ['GET /setting'],
    ['POST /accounts/corvane', { sessionid: '', token: 'one' }],
    ['POST /accounts/accountlogin', { sessionid: '', token: 'other' }],
    ['POST /accounts/guest', { account_id: 'another device' }],
    ['POST /user/login', { platform: 'Desktop', os: 'Linux', device: 'PC' }],
    ...['/heroes', '/stage/v1', '/missions/achievements', '/notices', '/user/attendances', '/game-events']
        .concat('/missions/event-missions', '/game-contents', '/gacha', '/bingo', '/research/hero', '/rankings/tower')
        .concat('/rankings/attack-power', '/rankings/arena/v1', '/rankings/group-arena')
        .map((path) => [`GET ${path}`]),
    ['POST /user/check-daily'],
    ['POST /user/name', { name: '灯火' }],
    ['POST /user/profile/hero', { profile_hero_id: 2 }],
    ['POST /user/profile/message', { profile_message: 'Hello' }],
    ['PUT /user/tutorials', { tutorials: [1008] }],
    ['POST /user/tutorialset', { tutorial_id: 1, action: 2, duration: 0 }],
    ['POST /user/team', { index: 2, team: team(5, 0, 2, 0) }],
    ['POST /user/advertisement'],
    ['POST /user/emergency', { type: 1, id: 0, amount: 50_000 }, { developer: true }],

    ['POST /heroes/7'],
    ['POST /heroes/7/consumable', { items: some(1001, 2) }],
    ['POST /heroes/2/awake'],
    ['POST /heroes/2/rebirth/v1'],
    ['POST /heroes/2/skill', { skill_index: 2 }],
    ['POST /heroes/2/equipment', { index: 1, items: some(100, 1) }],
    ['POST /heroes/6/equipment/enchant', { part: 1, enchant_type: 1, enchant_id: 1, items: some(102, 1) }],
    ['POST /heroes/6/awake-reward', null, { heroes: { 6: { awake: 5, level: 60, skill_levels: [6, 6, 6] } } }],
    ['POST /heroes/sell', { heroes: [{ hero_id: 3, avatar: 1 }] }],
    ['POST /research/break-hero', { hero_id: 3, amount: 2 }],
    ['POST /research/hero/unlock', { index: 3 }],
    ['POST /research/hero-v1', order(3)],
    ['POST /research/hero-v1', order(0)],
    ['POST /research/hero/complete', { index: 3 }],
    ['POST /research/hero/complete-all'],
    ['POST /house/runes/111'],
    [
        'POST /house/reward',
        { faction: 1, page: 1 },
        { runes: Object.fromEntries(idsOf('House', { affiliation: 1 }).map((id) => [id, 7])) },
    ],

    ['POST /stage/v1/1016', { team_index: 0 }],
    ['POST /stage/v1/1016/complete', (last) => ({ ...battle, token: last.stage.token })],
    ['POST /stage/v1/20001/quick', { team_index: null }],
    ['POST /items/2000', { quantity: 1 }],
    ['POST /user/astron-reward', null, { astron_progress: 10_000 }],
    ['POST /game/worlds/1', { hero_ids: [1, 6, 3] }],
    ['POST /game/worlds/1/complete', { use_cash: true }],
    ['POST /game/worlds/1/reward', null, { worlds: { 1: { progress: 30 } } }],
    ['POST /buildings/2'],

    ...arenaSteps('/group-arena', 'group', 'group_pvp_user', { teams: [1, 2, 3].map((id) => team(id, 0, 0, 0)) }),
    ...arenaSteps('/pvp', 'single', 'pvp_user', { team: team(1, 2, 3, 4) }),
    ['POST /pvp/enemies', null, { arenas: { single: { rating: 1000 } } }],
    [
        'POST /pvp/battle/quick',
        (last) => ({ enemy_id: last.pvp_user.enemies.sort((a, b) => a.level - b.level)[0].user_id }),
    ],
    ['POST /rankings/attack-power'],

    ['POST /shop/general/5'],
    ['POST /shop/exchange-item/1', { count: null }],
    ['POST /shop/exchange/102', { count: 2 }],
    ['POST /shop/event/1', { count: 5 }, { items: { 20004: 100 } }],
    ['POST /shop/event-shop-point'],
    ['GET /shop/random'],
    [(last) => `POST /shop/random/${last.random_shop.items[0].data_id}`, { count: 1 }],
    ...['cash', 'gold', 'heart'].map((goal) => [`POST /shop/pcash/${goal}`, { amount: 10 }]),
    ['POST /user/subscriptions/1', null, { subscriptions: [{ id: 1, from: 0, until: tomorrow, rewarded_at: 0 }] }],
    ['POST /gacha/1', { count: 10 }],
    ['POST /gacha/1/free'],
    ['POST /gacha/2/custom', { custom_group: 2 }],
    ['POST /gacha/2/reset'],
    ['POST /gacha/point', { count: 5 }],
    ['POST /bingo/select-user', { slot_index: 4 }],
    ['POST /bingo/reset'],
    ...rows('Bingo', { group_id: 1 }).map(() => ['POST /bingo/select-com']),
    ['POST /bingo/complete'],

    ['POST /missions/achievements/101', null, { deeds: { 1: done, 22: done } }],
    ['POST /missions/daily/1'],
    ['POST /missions/weekly/1'],
    ['POST /missions/stage-missions/1'],
    ['POST /missions/event-missions/1', null, { event_missions: { 1: { value: 99 }, 2: { value: 99 } } }],
    ...['achievements', 'daily', 'weekly', 'stage-missions', 'event-missions'].map((all) => [`POST /missions/${all}`]),
    ...['default', 'newbie', 'period'].map((calendar) => [`POST /user/attendances/${calendar}`]),
    ['POST /user/goal/11'],
    ['POST /user/goal-point/50', null, { goal_point: 50 }],
    ['POST /user/level-reward'],
    ['POST /user/level-premium-reward/10'],
    ['POST /user/lustrel-pass/300', null, { s_pass_point: 300 }],
    ['POST /user/lustrel-pass-premium/50', null, { items: { 10003: 1 } }],
    ['POST /user/welcome-back-reward', { select: 3 }, { welcome_back_reward: 40 }],
    ['POST /user/stories/1'],
    ['GET /gifts'],
    [(last) => `POST /gifts/${last.gifts[0]._id}`],
    ['GET /vaults'],
    [(last) => `POST /vaults/${last.vaults[0]._id}`],

    ['POST /guild/token'],
    ['POST /guild/attendance'],
    ['POST /guild/donations/1'],
    ['POST /missions/daily-guild/1'],
    ['POST /guild/mission-reward', null, { activity: { daily_guild_complete_missions: idsOf('Guild_mission') } }],
    ['POST /user/logout'],
];

/** A null is what JSON makes of a sum that went wrong; a fraction or a wide number would fail the client's reader. */
function assertReadable(value, place) {
    assert.notEqual(value, null, place);
    if (typeof value === 'number') assert.equal(value, value | 0, place);
    if (typeof value === 'object')
        for (const [name, inner] of Object.entries(value)) assertReadable(inner, `${place} ${name}`);
}

test('every route answers in the course of one long day', async (t) => {
    const guest = await (await startGuest(t)).connect();
    const [[guild]] = await guest.command('guild/search/name', 'lamp');
    await guest.command('guild/join', guild.guild_id);

    const unvisited = new Set(routes.map(({ name }) => name));
    let last;
    for (const step of steps) {
        const [request, body, needs] = step.map((part) => (typeof part === 'function' ? part(last) : part));
        if (needs) await guest.change(needs);
        last = await guest.ask(request, body);
        assertReadable(last, request);
        if (last.rewards) assert.ok(last.rewards.length > 0 || request.endsWith('quick'), `${request} pays nothing`);
        unvisited.delete(findRoute(...request.split(' ')).name);
    }
    assert.deepEqual([...unvisited], []);
});
