import { diamonds, give, gold, goodsIn, pay } from '../game/goods.js';
import { settings } from '../game/settings.js';
import { pick } from '../lib/chance.js';
import { demand, integer } from '../lib/refusals.js';
import { rows } from '../lib/tables.js';

/** Each group of the table is a board; they come in turn. */
function boardOf({ bingo }) {
    const groups = [...new Set(rows('Bingo').map((row) => row.group_id))];
    const group_id = groups[bingo.completed % groups.length];
    const slots = rows('Bingo', { group_id });
    const closed = [...slots.keys()].filter((index) => !bingo.opened.includes(index));
    return { group_id, slots, closed };
}

function bingoInfo(player) {
    const { slots, closed } = boardOf(player);
    const slotInfo = (index) => ({ state: closed.includes(index) ? 0 : 1, has_reward: closed.includes(index) });
    return { bingo: { completed: player.bingo.completed, slots: [...slots.keys()].map(slotInfo) } };
}

function openSlot({ player, delta }, index, price) {
    const { slots, closed } = boardOf(player);
    demand(closed.includes(index), 'no such slot is closed');
    pay(player, price);
    player.bingo.opened.push(index);
    return {
        bingo_slot: index,
        rewards: give(player, goodsIn(slots[index], 'goods')),
        ...bingoInfo(player),
        ...delta(),
    };
}

export const routes = {
    'GET /bingo': ({ player }) => bingoInfo(player),

    'POST /bingo/select-com': (turn) =>
        openSlot(turn, pick(boardOf(turn.player).closed), gold(settings.bingo_cost_com)),

    'POST /bingo/select-user': (turn) =>
        openSlot(turn, integer(turn.body.slot_index), diamonds(settings.bingo_cost_user)),

    'POST /bingo/reset'({ player }) {
        demand(player.bingo.opened.length > 0, 'the board is untouched');
        pay(player, diamonds(settings.bingo_reset_cash));
        player.bingo.opened = [];
        return { cash: player.cash, ...bingoInfo(player) };
    },

    'POST /bingo/complete'({ player, delta }) {
        const { group_id, slots, closed } = boardOf(player);
        demand(slots.length > 0 && closed.length === 0, 'the board is not complete');
        player.bingo = { completed: player.bingo.completed + 1, opened: [] };
        const rewards = give(player, ...rows('All_bingo_list', { group_id }).map((row) => goodsIn(row, 'goods')));
        return { rewards, ...bingoInfo(player), ...delta() };
    },
};
