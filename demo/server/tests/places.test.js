import assert from 'node:assert/strict';
import { test } from 'node:test';
import { Item, Kind, StageType } from '../game/ids.js';
import { findRow, numbersIn, rows } from '../lib/tables.js';

/** The items that rows give. A column like `goods_type` tells what the id in `goods_id` is. */
const itemsIn = (table, values) =>
    rows(table, values).flatMap((row) =>
        Object.keys(row)
            .filter((column) => /(?<!price)_type$/.test(column) && row[column] === Kind.Item)
            .map((column) => row[column.replace(/type$/, 'id')]),
    );

const onShelves = (...places) => places.flatMap((place_type) => itemsIn('Shop', { place_type }));
const onPages = (...pages) => pages.flatMap((page_type) => itemsIn('Shop_exchange', { page_type }));
const inStages = (values) =>
    rows('Stage', values)
        .flatMap((stage) => [stage.reward_table_id, stage.first_reward_table_id])
        .flatMap((id) => itemsIn('Stage_reward', { id }));

const itemsAt = {
    place_packages: onShelves(1, 2, 3, 4, 5),
    place_star_shop: onShelves(8),
    place_arena_shop: onPages(1),
    place_guild_shop: onPages(2),
    place_keepsakes: onPages(3, 4, 5, 6, 7),
    place_keepsake_trade: Item.GradeTokens,
    place_pedlar: itemsIn('Random_store'),
    place_barter: rows('Item_exchange').map((row) => row.goods_id),
    place_grinder: [...Item.BaseMaterials, ...Item.FactionMaterials.slice(0, 4), Item.ProductionKit],
    place_daily: itemsIn('Daily_mission'),
    place_weekly: itemsIn('Weekly_mission'),
    place_events: itemsIn('Attendance'),
    place_pass: [Item.SeasonPass, ...itemsIn('Lustrel_path_reward')],
    place_search_reward: [Item.Key],
    place_world: [1, 2, 3].flatMap((world_id) => inStages({ world_id })),
    world_1_name: inStages({ world_id: 1 }),
    world_2_name: inStages({ world_id: 2 }),
    world_3_name: inStages({ world_id: 3 }),
    place_pumpkin: inStages({ world_id: 100 }),
    place_tower: inStages({ stage_type: StageType.Tower }),
    place_mine: inStages({ id: 20001 }),
    place_spring: inStages({ id: 40001 }),
};

test('each item can be had where the bag says so', () => {
    for (const { id, navigation_get } of rows('Item').filter((row) => row.navigation_get))
        for (const key of numbersIn(navigation_get)) {
            const { name } = findRow('Content_resources', { file_type: 7, key });
            assert.ok(itemsAt[name]?.includes(id), `item ${id}: ${name}`);
        }
});

test('the pedlar has a spark of every companion, and the keepsake shop a flame', () => {
    for (const { id: goods_id } of rows('Character')) {
        assert.ok(findRow('Random_store', { goods_type: Kind.Piece, goods_id }), `spark of ${goods_id}`);
        assert.ok(findRow('Shop_exchange', { goods_type: Kind.Avatar, goods_id }), `flame of ${goods_id}`);
    }
});
