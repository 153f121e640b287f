import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Item, Kind } from '../game/ids.js';
import { Day, Hour } from '../lib/clock.js';
import { findRow, rows } from '../lib/tables.js';
import { quantityOf, some, startGuest, startServer } from './harness.js';

async function fight(guest, id, star) {
    const { stage, heart } = await guest.ask(`POST /stage/v1/${id}`, { team_index: 0 });
    const result = { star, token: stage.token, skills: [], final_skill_id: null };
    return { heart, result, end: await guest.ask(`POST /stage/v1/${id}/complete`, result) };
}

test('a battle costs hearts, and only a victory pays and opens the next stage', async (t) => {
    const guest = await startGuest(t);
    const stage = findRow('Stage', { id: 2016 });
    await guest.change({ exp: findRow('Account_exp', { level: 30 }).account_exp_maximum - 1 });
    const before = await guest.state();

    const lost = await fight(guest, 2016, 0);
    assert.match(lost.result.token, /^\d{8}/);
    assert.equal(lost.heart, before.heart - stage.need_energy);
    assert.deepEqual([lost.end.gold, lost.end.stage.victory, lost.end.updated_heroes], [before.gold, 0, []]);
    assert.equal(await guest.code('POST /stage/v1/2016/complete', { ...lost.result, star: 1 }), -2);

    const { end } = await fight(guest, 2016, 1);
    assert.deepEqual([end.level, end.exp, end.stage_result.is_level_up], [31, stage.basic_reward_user_exp - 1, true]);
    assert.equal(end.gold, before.gold + stage.gold + Math.floor(stage.gold / 5));
    assert.equal(end.heart, findRow('Account_exp', { level: 31 }).energy_maximum);
    assert.ok([1, 3, 4, 6].every((id) => end.updated_heroes.some((hero) => hero.hero_id === id && hero.exp > 0)));

    const paysDiamonds = ({ stage_result }) => stage_result.rewards.some(({ type }) => type === 1);
    assert.ok(paysDiamonds(end) && !paysDiamonds((await fight(guest, 2016, 1)).end), 'only the first clear');
    await guest.ask('POST /stage/v1/2017', { team_index: 0 });
});

test('a cavern pays one of its amounts, and double for the first victory', async (t) => {
    const guest = await startGuest(t);
    await guest.change({ astron_pass: 6 });
    const listed = rows('Stage_reward', { id: 30002 }).map((row) => row.reward_count);
    for (const factor of [2, 1, 1, 1, 1, 1]) {
        const drops = (await fight(guest, 30002, 1)).end.stage_result.rewards.filter(({ type }) => type === 2);
        assert.deepEqual(
            drops.map(({ amount }) => listed.includes(amount / factor)),
            [true],
        );
    }
});

test('potions stop at the cap, and a used-up item stays listed with 0', async (t) => {
    const guest = await startGuest(t);
    const answer = await guest.ask('POST /heroes/30/consumable', { items: some(1004, 25) });
    assert.deepEqual([answer.hero.level, answer.hero.exp], [answer.hero.max_level, answer.hero.max_exp]);
    assert.equal(quantityOf(answer, 1004), 0);
    assert.equal(answer.items.length, Object.keys((await guest.state()).items).length);

    const { hero } = await guest.ask('POST /heroes/30/awake');
    assert.equal(hero.max_level, findRow('Advancement', { advancement_id: 1 }).max_level);
});

test('draws take tickets before diamonds, add heroes, and end a long run of bad luck', async (t) => {
    const guest = await startGuest(t);
    await guest.change({ items: { 6004: 9 } });
    const before = await guest.state();
    const copies = (heroes) => Object.values(heroes).reduce((all, hero) => all + hero.avatar + (hero.level > 0), 0);

    const ten = await guest.ask('POST /gacha/1', { count: 10 });
    assert.equal(ten.cash, before.cash - findRow('Gacha_basic', { id: 1 }).chain_cost_value);
    assert.equal(copies((await guest.state()).heroes), copies(before.heroes) + 10);
    assert.deepEqual(new Set(ten.updated_heroes.map((hero) => hero.hero_id)), new Set(ten.gacha_hero_ids));

    for (let left = 8; left > 3; left--) {
        await guest.change({ gachas: { 1: { misses: ten.gacha.gacha_groups[0].max_count } } });
        const one = await guest.ask('POST /gacha/1', { count: 1 });
        assert.deepEqual([one.cash, quantityOf(one, 6004), one.gacha.gacha_groups[0].count], [ten.cash, left, 0]);
        assert.equal(findRow('Character', { id: one.gacha_hero_ids[0] }).grade, 5);
    }
});

test('the same seed gives the same luck', async (t) => {
    const draw = async () => (await (await startGuest(t)).ask('POST /gacha/1', { count: 10 })).gacha_hero_ids;
    assert.deepEqual(await draw(), await draw());
});

test('no shop offers a new guest a scroll that they have', async (t) => {
    const { enchant_ids, activity } = await (await startGuest(t)).state();
    const sold = rows('Shop_exchange', { goods_type: Kind.Enchant });
    const offered = sold.filter((row) => !activity.exchange_shop_purchases.includes(row.index));
    assert.equal(offered.length, sold.length - enchant_ids.length);
    assert.ok(!offered.some((row) => enchant_ids.includes(row.goods_id)));
});

test('more seals in a lantern call rarer companions', async (t) => {
    const material = Object.fromEntries([1, 2, 3, 4, Item.ProductionKit].map((id) => [id, 10_000]));
    async function gradesWith(quantity) {
        const guest = await startGuest(t);
        await guest.change({ items: material, cash: 1_000_000 });
        const order = { index: 0, reagent_counts: [100, 100, 100], faction_reagent: { item_id: 4, quantity } };
        let grades = 0;
        for (let lanterns = 0; lanterns < 50; lanterns++) {
            await guest.ask('POST /research/hero-v1', order);
            const { research_hero_result } = await guest.ask('POST /research/hero/complete', { index: 0 });
            grades += findRow('Character', { id: research_hero_result.hero_id }).grade;
        }
        return grades;
    }
    assert.ok((await gradesWith(100)) > (await gradesWith(10)));
});

test('an exploration takes its time, or diamonds for the rest of it', async (t) => {
    const guest = await startGuest(t);
    const party = { hero_ids: [1, 3, 6] };
    await guest.change({ stages: { 3022: { victory: 1 } } });
    const { cash } = await guest.state();
    const { world } = await guest.ask('POST /game/worlds/3', party);
    assert.equal(await guest.code('POST /game/worlds/1', party), -3, 'they are away');
    assert.equal(await guest.code('POST /game/worlds/3/complete', { use_cash: null }), -3);

    await guest.server.skip(world.eta - Hour - 60);
    const hurried = await guest.ask('POST /game/worlds/3/complete', { use_cash: true });
    assert.deepEqual([hurried.cash, hurried.world.eta], [cash - 200, -1]);

    await guest.ask('POST /game/worlds/3', party);
    await guest.server.skip(world.eta);
    const waited = await guest.ask('POST /game/worlds/3/complete', { use_cash: true });
    assert.equal(waited.cash, hurried.cash);
    assert.equal(waited.world.progress, 2 * hurried.world.progress);
});

test('hearts refill, and new days and weeks renew their own things only', async (t) => {
    const guest = await startGuest(t);
    await guest.change({ heart: 0, ticket: 0 });
    await guest.server.skip(650);
    const refilled = await guest.ask('POST /user/check-daily');
    assert.equal(refilled.heart, 2);
    assert.ok(refilled.heart_next_regen_seconds <= 250);

    for (const path of ['shop/general/8', 'shop/general/6', 'user/attendances/newbie'])
        await guest.ask(`POST /${path}`);
    await guest.change({ activity: { shop_purchases: [8, 6, 1] }, arenas: { single: { weekly_win: 1 } } });
    await guest.server.skip(7 * Day);
    const later = await guest.ask('POST /user/login', { platform: '', os: '', device: '' });
    assert.deepEqual(later.activity.shop_purchases, [1], 'bought once for all time');
    assert.deepEqual([later.heart, later.ticket, later.welcome_back_reward], [later.max_heart, 5, 7]);
    assert.deepEqual([later.pvp_user.weekly_win, later.pvp_user.weekly_grade_reward_avail], [0, true]);
    assert.equal(later.gift_count, 1, 'the others have expired');
    assert.equal((await guest.ask('POST /user/attendances/newbie')).newbie_attendance_day, 2);
});

test('a pass and its points end with their season', async (t) => {
    const guest = await startGuest(t);
    await guest.change({ items: { [Item.SeasonPass]: 1 } });
    await guest.ask('POST /user/lustrel-pass-premium/50');
    await guest.server.skip(31 * Day);
    const later = await guest.ask('POST /user/check-daily');
    assert.deepEqual([later.s_pass_point, later.s_pass_premium_reward_ids], [0, []]);
    assert.equal(quantityOf(later, Item.SeasonPass), 0);
});

test('a week in the arena pays what its list shows for a place among all players', async (t) => {
    const guest = await startGuest(t);
    await guest.change({ arenas: { single: { rating: 1300, weekly_win: 1 } } }); // the fifth of thirteen
    await guest.server.skip(7 * Day);
    const { rewards } = await guest.ask('POST /pvp/grade-reward');
    const { week_reward_count_1, week_reward_count_2 } = findRow('Pvp_reward', { min_per: 31 });
    assert.deepEqual(
        rewards.map(({ amount }) => amount),
        [week_reward_count_1, week_reward_count_2],
    );
});

test('an arena battle moves both ratings, and tells a defender who is online', async (t) => {
    const server = await startServer(t);
    const [guest, defender] = [await server.guest('a'), await (await server.guest('b')).connect()];
    await guest.change({ arenas: { group: { enemies: [{ user_id: defender.id, battle_result: 0 }] } } });
    const enemy = { enemy_id: defender.id };
    const finish = ({ group_pvp_user: { token } }, star) =>
        guest.ask('POST /group-arena/battle/complete', { star, token, custom: `[${star}]` });

    assert.equal(await guest.code('POST /group-arena/battle/revenge', enemy), -3, 'nothing to avenge');
    const begun = await guest.ask('POST /group-arena/battle', enemy);
    const lost = await finish(begun, 1);
    assert.deepEqual([begun.ticket2, lost.inc_rating], [4, -16]);
    assert.deepEqual(await defender.takePushes('group_arena.ration'), [begun.group_pvp_user.rating + 16]);
    assert.equal(await guest.code('POST /group-arena/battle', enemy), -3, 'fought already');

    const won = await finish(await guest.ask('POST /group-arena/battle/revenge', enemy), 2);
    assert.deepEqual([won.ticket2, won.cash, won.inc_rating], [3, lost.cash - 20, 17]);
    const { pvp_histories } = await guest.ask('GET /group-arena/histories');
    assert.deepEqual(
        pvp_histories.map(({ win, custom }) => `${win} ${custom}`),
        ['true [2]', 'false [1]'],
    );
});
