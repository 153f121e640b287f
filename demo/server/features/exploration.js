import { give, gold, goods, hurryPrice, item, multiplied, pay } from '../game/goods.js';
import { ownedHero } from '../game/heroes.js';
import { Deed, Item, Kind, StageType } from '../game/ids.js';
import { powerOf } from '../game/power.js';
import { countDeed } from '../game/progress.js';
import { settings } from '../game/settings.js';
import { between } from '../lib/chance.js';
import { Minute, now, secondsUntil } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { demand, different, integer, list } from '../lib/refusals.js';
import { findRow, namedRow, rows } from '../lib/tables.js';

const PartySize = 3;
const MostYield = 3; // times the basic reward, for a party of that many times the power asked for
const ProgressPerYield = 10;
const chestMarks = [30, 70, 100];

/** In the order of the player's buildings: the world's column, and what a building of that level pays each day. */
const buildingKinds = [
    { column: 'mine_count', reward: (row) => gold(row.building_mine_reward) },
    { column: 'key_count', reward: (row) => item(Item.Key, row.building_key_reward) },
    { column: 'factory_count', reward: (row) => item(row.building_core_reward, row.building_core_count) },
    { column: 'energy_count', reward: (row) => goods(Kind.Heart, row.building_energy_reward) },
];

function worldState(player, id) {
    return (player.worlds[id] ??= { progress: 0, progress_reward: 0, building_counts: [0, 0, 0, 0], party: null });
}

function worldInfo(player, id) {
    const { party, ...world } = worldState(player, id);
    return { world_id: id, ...world, eta: party ? secondsUntil(party.back_at) : -1, search_hero_ids: party?.ids ?? [] };
}

export const worldInfos = (player) => rows('World').map(({ id }) => worldInfo(player, id));

/** As on the map of the expeditions. */
function isOpen(player, id) {
    const gate = rows('Stage', { stage_type: StageType.Beginner, world_id: id }).at(-1);
    return player.stages[gate?.id]?.victory > 0;
}

/** From the columns `<name>`, `<name>_id` and `<name>_count`. */
const rewardIn = (row, name) => goods(row[name], row[`${name}_count`], row[`${name}_id`]);

function growBuilding(building, exp) {
    building.exp += exp;
    while (findRow('Building_exp', { level: building.level + 1 })) {
        const need = findRow('Building_exp', { level: building.level }).building_exp_maximum;
        if (building.exp < need) return;
        building.exp -= need;
        building.level++;
    }
}

function findBuildings(player, world, row) {
    const counts = buildingKinds.map(({ column }) => row[column] && between(1, row[column]));
    counts.forEach((count, kind) => {
        world.building_counts[kind] += count;
        growBuilding(player.buildings[kind], count);
    });
    return counts;
}

export const routes = {
    'POST /game/worlds/:id'({ player, id, body }) {
        const row = namedRow('World', { id });
        const ids = different(list(body.hero_ids, 1, PartySize).filter((hero) => hero !== 0));
        const power = powerOf(
            player,
            ids.map((hero) => ownedHero(player, hero)),
        );
        const away = Object.values(player.worlds).flatMap(({ party }) => party?.ids ?? []);
        demand(player.level >= row.local_enter_level, "the player's level is too low for the world");
        demand(player.owed_shortcut || isOpen(player, id), 'the last stage of the world is not cleared');
        demand(!worldState(player, id).party, 'a party is out there already');
        demand(!ids.some((hero) => away.includes(hero)), 'a hero is away on another exploration');
        demand(Math.ceil((power * 100) / row.local_attackpoint) >= 100, 'the party is too weak');
        demand(player.activity.daily_world_count++ < settings.world_daily_limit, 'no exploration is left for today');

        const strength = Math.min(Math.max(power / row.local_attackpoint, 1), MostYield);
        worldState(player, id).party = { ids, strength, back_at: now() + row.local_search_time * Minute };
        return { world: worldInfo(player, id), activity: player.activity };
    },

    'POST /game/worlds/:id/complete'({ player, id, body, delta }) {
        const [row, world] = [namedRow('World', { id }), worldState(player, id)];
        const { strength, back_at } = demand(world.party, 'no party is out there');
        demand(body.use_cash === true || secondsUntil(back_at) === 0, 'the party is not back yet');
        if (!player.owed_shortcut) pay(player, hurryPrice(secondsUntil(back_at)));
        player.owed_shortcut = false;

        const progress = Math.min(Math.floor(ProgressPerYield * strength), 100 - world.progress);
        Object.assign(world, { party: null, progress: world.progress + progress });
        countDeed(player, Deed.Exploration);

        const box_rarity = Math.max(Math.min(between(1, Math.floor(strength) + 1), rows('Box_item').length), 1);
        const basic = multiplied(rewardIn(row, 'basic_reward'), strength);
        return {
            rewards: give(player, { ...basic, amount: Math.floor(basic.amount) }, item(Item.Potions[0], box_rarity)),
            search_result: { progress, box_rarity, building_counts: findBuildings(player, world, row) },
            world: worldInfo(player, id),
            buildings: player.buildings,
            ...delta(),
        };
    },

    'POST /game/worlds/:id/reward'({ player, id, delta }) {
        const [row, world] = [namedRow('World', { id }), worldState(player, id)];
        demand(world.progress >= chestMarks[world.progress_reward], 'no chest waits');
        const [reward] = give(player, rewardIn(row, `search_reward${++world.progress_reward}`));
        return { world: worldInfo(player, id), reward, ...delta() };
    },

    'POST /buildings/:id'({ player, id, delta }) {
        const { level } = player.buildings[integer(id, 0, buildingKinds.length - 1)];
        demand(!player.activity.building_rewards.includes(id), 'the building has paid today');
        player.activity.building_rewards.push(id);
        const rewards = give(player, buildingKinds[id].reward(namedRow('Building_exp', { level })));
        return { rewards, ...only(player, 'activity'), ...delta() };
    },
};
