import { diamonds, give, goods, hurryPrice, inventory, item, pay } from '../game/goods.js';
import { Deed, Item, Kind } from '../game/ids.js';
import { countDeed } from '../game/progress.js';
import { pick } from '../lib/chance.js';
import { Hour, now, secondsUntil } from '../lib/clock.js';
import { only, sum } from '../lib/lists.js';
import { demand, integer, list, oneOf, record } from '../lib/refusals.js';
import { findRow, rows } from '../lib/tables.js';

const HistoryLength = 10;
const MostMaterial = 1000;
const MostSeals = 100;

/** Each grade is this much as likely as the one below: from the least materials to the most. */
const GradeOdds = { poor: 0.25, rich: 0.7 };

const slotRow = (index) => findRow('Character_slot_value', { index: index + 1 });

function isLocked(player, index) {
    return !player.productions[index].bought && player.level < (slotRow(index)?.free_account_level ?? 0);
}

export function productionInfos(player) {
    return player.productions.map(({ order }, index) => ({
        locked: isLocked(player, index),
        faction: order?.faction ?? 0,
        duration: order?.duration ?? 0,
        eta: order ? secondsUntil(order.done_at) : -1,
    }));
}

const namedSlot = (player, index) => player.productions[integer(index, 0, player.productions.length - 1)];

function placeOrder(counts, reagent) {
    const faction = Item.FactionMaterials.indexOf(reagent.item_id) + 1;
    const shares = [...counts.map((count) => count / MostMaterial), reagent.quantity / MostSeals];
    const odds = GradeOdds.poor + ((GradeOdds.rich - GradeOdds.poor) * sum(shares)) / shares.length;
    const character = pick(rows('Character', { affiliation: faction }), ({ grade }) => odds ** grade);
    const hero_id = demand(character, 'the faction has no heroes').id;
    const duration = findRow('Production_piece', { zovurar_id: hero_id })?.time ?? Hour;
    const items = [...counts.map((quantity, index) => ({ item_id: Item.BaseMaterials[index], quantity })), reagent];
    return { faction, duration, done_at: now() + duration, hero_id, items };
}

/** What is not done yet is hurried for diamonds. */
function collect(player, slots) {
    const results = slots.map(({ order }) => only(order, 'hero_id', 'items'));
    for (const slot of slots) {
        pay(player, hurryPrice(secondsUntil(slot.order.done_at)));
        slot.order = null;
    }
    player.production_history = [...results, ...player.production_history].slice(0, HistoryLength);
    countDeed(player, Deed.Production); // one, however many slots are finished at once
    const rewards = give(player, ...results.map(({ hero_id }) => goods(Kind.Hero, 1, hero_id)));
    return { results, rewards, cash: player.cash, research_heroes: productionInfos(player) };
}

export const routes = {
    'GET /research/hero': ({ player }) => ({ research_history: player.production_history }),

    'POST /research/hero-v1'({ player, body }) {
        const slot = namedSlot(player, body.index);
        demand(!slot.order && !isLocked(player, body.index), 'the slot is not free');
        const counts = list(body.reagent_counts, 3, 3).map((count) => integer(count, 100, MostMaterial));
        const { item_id, quantity } = record(body.faction_reagent);

        slot.order = placeOrder(counts, {
            item_id: oneOf(item_id, Item.FactionMaterials),
            quantity: integer(quantity, 10, MostSeals),
        });
        pay(player, item(Item.ProductionKit), ...slot.order.items.map((entry) => item(entry.item_id, entry.quantity)));
        return { research_heroes: productionInfos(player), items: inventory(player) };
    },

    'POST /research/hero/complete'({ player, body, delta }) {
        const slot = namedSlot(player, body.index);
        demand(slot.order, 'the slot is empty');
        const { results, ...answer } = collect(player, [slot]);
        return { ...answer, research_hero_result: results[0], ...only(delta(), 'updated_heroes') };
    },

    'POST /research/hero/complete-all'({ player, delta }) {
        const busy = player.productions.filter((slot) => slot.order);
        demand(busy.length > 0, 'all slots are empty');
        const { results, ...answer } = collect(player, busy);
        return { ...answer, research_hero_results: results, ...only(delta(), 'updated_heroes') };
    },

    'POST /research/hero/unlock'({ player, body }) {
        const slot = namedSlot(player, body.index);
        demand(isLocked(player, body.index), 'the slot is open');
        pay(player, diamonds(slotRow(body.index).dia));
        slot.bought = true;
        return { research_heroes: productionInfos(player), cash: player.cash };
    },
};
