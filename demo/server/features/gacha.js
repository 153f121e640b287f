import { give, goods, goodsIn, item, pay } from '../game/goods.js';
import { GameEvent, Kind } from '../game/ids.js';
import { eventPercent, percentOf } from '../game/settings.js';
import { pick } from '../lib/chance.js';
import { isRunning } from '../lib/clock.js';
import { only, sum, times } from '../lib/lists.js';
import { Code, demand, oneOf } from '../lib/refusals.js';
import { namedRow, rows } from '../lib/tables.js';

const GachaType = { Normal: 1, Custom: 2, Ticket: 3 };
const PointsPerSpin = 100;

/** `misses` are the draws since the last of the top grade. */
const gachaState = (player, id) => (player.gachas[id] ??= { count: 0, custom_group: 0, misses: 0 });

/** The steps fill one after the other; once all are full, the next draw is of the top grade. */
function gachaInfo(player, id) {
    const { count, custom_group, misses } = gachaState(player, id);
    let left = misses;
    const gacha_groups = rows('Gacha_step_rate', { id }).map(({ step_id, step_max }) => {
        const filled = Math.min(left, step_max);
        left -= filled;
        return { group: step_id, count: filled, max_count: step_max, gacha_heroes: [], reset: false };
    });
    return { gacha: id, count, custom_group, gacha_groups };
}

function openGacha(player, id) {
    const row = namedRow('Gacha_basic', { id });
    const fitsLevel = player.level > row.condition_account_lv && player.level <= (row.limit_account_lv || Infinity);
    const isOnSale = !row.open_tim || !row.close_time || isRunning(row.open_tim, row.close_time);
    demand(fitsLevel && isOnSale, 'the gacha is closed to the player');
    return row;
}

function customGacha(player, id) {
    demand(openGacha(player, id).gacha_type === GachaType.Custom, 'the gacha has no groups', Code.WrongData);
    return gachaState(player, id);
}

/** Tickets go before money, as the banner shows it. */
function priceOf(player, row, count) {
    const held = (id) => player.items[id] ?? 0;
    if (count > 1 && held(row.chain_ticket_id) > 0) return item(row.chain_ticket_id);
    if (held(row.ticket_id) >= count) return item(row.ticket_id, count);

    const discount = Math.ceil(percentOf(eventPercent(GameEvent.DiscountGacha), row.chain_cost_value));
    const [listed, price] =
        count > 1 ? [row.chain_cost_value, row.chain_cost_value - discount] : [row.cost_value, row.cost_value];
    demand(listed > 0 && row.gacha_type !== GachaType.Ticket, 'the draw takes a ticket', Code.NotEnoughItem);
    return goods(row.cost_type, price);
}

function drawOne(id, gacha) {
    const pool = rows('Gacha_step_sorvel_rate', { id })
        .filter(({ custom_group }) => custom_group === 0 || custom_group === gacha.custom_group)
        .map((row) => ({
            weight: row.sorvel_rate,
            ...only(namedRow('Character', { id: row.sorvel_id }), 'id', 'grade'),
        }));
    const topGrade = Math.max(...pool.map(({ grade }) => grade));
    const mostMisses = sum(rows('Gacha_step_rate', { id }), (step) => step.step_max) || Infinity;
    const candidates = pool.filter(({ grade }) => gacha.misses < mostMisses || grade === topGrade);

    const drawn = demand(
        pick(candidates, ({ weight }) => weight),
        'the gacha is empty',
    );
    gacha.misses = drawn.grade === topGrade ? 0 : gacha.misses + 1;
    gacha.count++;
    return drawn.id;
}

function draw(player, row, count) {
    const gacha = gachaState(player, row.id);
    demand(row.gacha_type !== GachaType.Custom || gacha.custom_group > 0, 'no group is chosen');
    demand(row.gacha_limit_num < 1 || gacha.count < row.gacha_limit_num, 'no draw is left');
    const gacha_hero_ids = times(count, () => drawOne(row.id, gacha));
    const rewards = give(player, ...gacha_hero_ids.map((id) => goods(Kind.Hero, 1, id)));
    return { gacha_hero_ids, rewards, gacha: gachaInfo(player, row.id) };
}

export const routes = {
    'GET /gacha': ({ player }) => ({ gachas: rows('Gacha_basic').map(({ id }) => gachaInfo(player, id)) }),

    'POST /gacha/:id'({ player, id, body, delta }) {
        const [row, count] = [openGacha(player, id), oneOf(body.count, [1, 10])];
        pay(player, priceOf(player, row, count));
        return { ...draw(player, row, count), ...delta() };
    },

    'POST /gacha/:id/free'({ player, id, delta }) {
        const row = openGacha(player, id);
        demand(row.free_value === 1 && !player.activity.daily_play_free_gacha, 'no free draw waits');
        player.activity.daily_play_free_gacha = true;
        return { ...draw(player, row, 1), ...only(delta(), 'updated_heroes'), activity: player.activity };
    },

    'POST /gacha/:id/custom'({ player, id, body }) {
        const gacha = customGacha(player, id);
        demand(gacha.custom_group === 0, 'a group is chosen already');
        gacha.custom_group = namedRow('Gacha_custom_group', { id, group: body.custom_group }).group;
        return { gacha: gachaInfo(player, id) };
    },

    'POST /gacha/:id/reset'({ player, id }) {
        Object.assign(customGacha(player, id), { custom_group: 0, misses: 0 });
        return { gacha: gachaInfo(player, id) };
    },

    'POST /gacha/point'({ player, body, delta }) {
        player.point -= oneOf(body.count, [1, 5]) * PointsPerSpin;
        demand(player.point >= 0, 'the player lacks event points', Code.NotEnoughItem);
        const spin = () =>
            demand(
                pick(rows('Random_box'), (row) => row.reward_percent),
                'the roulette is empty',
            );
        const slots = times(body.count, spin);
        const rewards = give(player, ...slots.map((row) => goodsIn(row, 'goods')));
        return { point_gacha_ids: slots.map(({ id }) => id), point: player.point, rewards, ...delta() };
    },
};
