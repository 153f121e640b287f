import assert from 'node:assert/strict';
import { test } from 'node:test';
import { some, startServer, team } from './harness.js';

const start = { team_index: 0 };
const order = { index: 0, reagent_counts: [100, 100, 100], faction_reagent: { item_id: 4, quantity: 10 } };
const enchant = { part: 1, enchant_type: 1, enchant_id: 1, items: some(100, 1) };
const enchanted = [0, 1].map(() => ({ level: 0, upgrade_bonus: 0, prefix: 1, suffix: 0 }));

/** By code: the request, its body, and how the player differs from a new guest. */
const refusals = {
    [-2]: [
        ['POST /user/name', { name: 'ninechars' }],
        ['POST /user/profile/hero', { profile_hero_id: 7 }],
        ['POST /user/team', { index: -1, team: team(1, 0, 0, 0) }],
        ['POST /user/team', { index: 0, team: team(1, 1, 0, 0) }],
        ['POST /user/team', { index: 0, team: team(34, 0, 0, 0) }],
        ['POST /heroes/999'],
        ['POST /heroes/5/consumable', { items: some(1001, -1) }],
        ['POST /heroes/5/consumable', { items: some(102, 1) }],
        ['POST /heroes/5/skill', { skill_index: 3 }],
        ['POST /research/break-hero', { hero_id: 2, amount: 0.5 }],
        ['POST /research/hero-v1', { ...order, reagent_counts: [100, 99, 100] }],
        ['POST /stage/v1/7', start],
        ['POST /stage/v1/1011', { team_index: 4 }],
        ['POST /stage/v1/1011/complete', { star: 1, token: '', skills: [] }],
        ['POST /pvp/battle', { enemy_id: 'nobody' }],
        ['POST /pvp/battle/complete', { star: 1, token: '' }],
        ['POST /pvp/teams/histories', { team: team(1, 0, 0, 0) }],
        ['POST /group-arena/teams/attack', { teams: [1, 2, 1].map((id) => team(id, 0, 0, 0)) }],
        ['POST /gacha/1', { count: 2 }],
        ['POST /shop/exchange/102', { count: -1 }],
        ['POST /shop/pcash/cash', { amount: '5' }],
    ],
    [-3]: [
        ['POST /user/emergency', { type: 2, id: 0, amount: 1 }],
        ['POST /heroes/1/awake-reward'],
        ['POST /research/hero-v1', { ...order, index: 3 }],
        ['POST /research/hero/complete', { index: 0 }],
        ['POST /house/runes/121'],
        ['POST /house/reward', { faction: 1, page: 1 }],
        ['POST /stage/v1/2017', start],
        ['POST /stage/v1/1011', { team_index: 3 }],
        ['POST /stage/v1/3011', start, { level: 2 }],
        ['POST /stage/v1/20001', start, { astron_pass: 0 }],
        ['POST /stage/v1/50005', start],
        ['POST /stage/v1/60001', start, { daily_play_event_stage: 3 }],
        ['POST /stage/v1/70001', start],
        ['POST /stage/v1/2016/quick', start],
        ['POST /game/worlds/1', { hero_ids: [30] }],
        ['POST /game/worlds/2', { hero_ids: [1, 3, 6] }],
        ['POST /game/worlds/1/reward'],
        ['POST /pvp/daily-reward'],
        ['POST /group-arena/weekly-reward'],
        ['POST /pvp/ticket', null, { arenas: { single: { daily_ticket_purchase: 5 } } }],
        ['POST /shop/general/10'],
        ['POST /shop/exchange/102', { count: 4 }],
        ['POST /shop/exchange/104', { count: 1 }],
        ['POST /gacha/2', { count: 1 }],
        ['POST /gacha/2/free'],
        ['POST /user/subscriptions/1', null, { subscriptions: [{ id: 1, from: 0, until: 1, rewarded_at: 0 }] }],
        ['POST /missions/daily/1'],
        ['POST /missions/weekly'],
        ['POST /user/goal-point/50'],
        ['POST /user/lustrel-pass/50', null, { s_pass_point: 49 }],
        ['POST /user/stories/3', null, { level: 2 }],
        ['POST /user/welcome-back-reward', { select: 1 }],
        ['POST /gifts/constructor'],
        ['POST /guild/donations/1'],
    ],
    [-22]: [['POST /user/name', { name: 'aurelia' }]],
    [-102]: [['POST /heroes/2/awake', null, { gold: 0 }]],
    [-103]: [['POST /gacha/1', { count: 1 }, { cash: 119 }]],
    [-104]: [['POST /stage/v1/1011/quick', start, { heart: 1 }]],
    [-107]: [
        ['POST /heroes/5'],
        ['POST /heroes/6/rebirth/v1'],
        ['POST /heroes/5/consumable', { items: [...some(1001, 1), ...some(1002, 999)] }],
        ['POST /gacha/4', { count: 10 }],
        ['POST /user/lustrel-pass-premium/50'],
    ],
    [-116]: [['POST /shop/general/30', null, { pcash: 0 }]],
    [-621]: [
        ['POST /heroes/2/consumable', { items: some(1001, 1) }],
        ['POST /heroes/2/rebirth/v1', null, { heroes: { 2: { rebirth: 5 } } }],
    ],
    [-623]: [['POST /heroes/6/equipment/enchant', enchant, { heroes: { 6: { equips: enchanted } } }]],
    [-624]: [['POST /heroes/5/awake']],
    [-626]: [['POST /heroes/6/equipment/enchant', { ...enchant, part: 2, enchant_id: 3 }, { enchant_ids: [3] }]],
    [-627]: [['POST /heroes/1/equipment', { index: 0, items: some(100, 1) }, { heroes: { 1: { awake: 0 } } }]],
};

/** Without what the mere passing of time changes. */
const belongings = ({ seen_at, heart_at, deeds, ...rest }) => rest;

test('a refused request has its code and changes nothing', async (t) => {
    const server = await startServer(t);
    for (const [code, cases] of Object.entries(refusals))
        for (const [index, [request, body, changes]] of cases.entries()) {
            const guest = await server.guest(`${code} ${index}`);
            await guest.change(changes ?? {});
            const before = belongings(await guest.state());
            assert.equal(await guest.code(request, body), Number(code), request);
            assert.deepEqual(belongings(await guest.state()), before, request);
        }
});

test('no reward is paid twice', async (t) => {
    const guest = await (await startServer(t)).guest();
    const { gifts, vaults } = await guest.state();
    await guest.change({ goal_point: 50, astron_progress: 10_000, welcome_back_reward: 3, level: 5, s_pass_point: 300 });
    const paths = [
        ...['/missions/achievements/101', '/missions/stage-missions', '/user/goal/11', '/user/goal-point/50'],
        ...['/user/level-reward', '/user/level-premium-reward/5', '/user/lustrel-pass/300', '/user/stories/1'],
        ...['/user/attendances/default', '/user/astron-reward', '/user/welcome-back-reward', '/gacha/1/free'],
        ...['/buildings/0', '/rankings/attack-power', `/gifts/${gifts[0]._id}`, `/vaults/${vaults[0]._id}`],
    ];
    for (const path of paths) {
        assert.equal(await guest.code(`POST ${path}`, { select: 1 }), 0, path);
        assert.equal(await guest.code(`POST ${path}`, { select: 1 }), -3, path);
    }
});
