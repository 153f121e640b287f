import { give, gold, goods, goodsIn, hearts, inventory, item, multiplied, pay } from '../game/goods.js';
import { guildLevel, ownGuild } from '../game/guilds.js';
import { Kind } from '../game/ids.js';
import { settings } from '../game/settings.js';
import { notePurchases, orderProduct } from '../game/store.js';
import { pickSome } from '../lib/chance.js';
import { dayOf, Hour, now, secondsUntil, today } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { demand, integer } from '../lib/refusals.js';
import { namedRow, rows } from '../lib/tables.js';

const MostAtOnce = 9999;
const RandomOffers = 6;
const RandomShopSeconds = 4 * Hour;

const countIn = (body) => integer(body.count ?? 1, 1, MostAtOnce);

function trade(player, price, wares, count) {
    pay(player, multiplied(price, count));
    return give(player, multiplied(wares, count));
}

/** For a row of an exchange or an event shop. */
function tradeRow(player, row, count) {
    const wares = goodsIn(row, 'goods');
    demand(row.goods_open, 'not on sale yet');
    demand(wares.type !== Kind.Enchant || (count === 1 && !player.enchant_ids.includes(wares.id)), 'one is enough');
    return trade(player, goodsIn(row, 'price'), wares, count);
}

function randomShop(player) {
    if (player.random_shop?.until > now()) return player.random_shop;
    const items = pickSome(rows('Random_store'), RandomOffers, (row) => row.reward_percent).map((row) => ({
        data_id: row.id,
        stock: row.sell_count,
        gold: row.goods_price,
        reward: goodsIn(row, 'goods'),
        purchase: 0,
    }));
    return (player.random_shop = { until: now() + RandomShopSeconds, items });
}

function randomShopInfo(player) {
    const { until, items } = randomShop(player);
    return { random_shop: { duration: secondsUntil(until), items } };
}

function convert(player, body, type, rate) {
    const rewards = trade(player, goods(Kind.PaidDiamond, 1), goods(type, rate), integer(body.amount, 1));
    return { rewards, pcash: player.pcash };
}

const receipt = ({ player, delta }, rewards) => ({ rewards, activity: player.activity, ...delta() });

export const routes = {
    'POST /shop/general/:id'(turn) {
        const { player, id } = turn;
        const product = namedRow('Shop', { id });
        demand(product.money_type !== 0, 'only the store sells this');
        const wares = orderProduct(player, product);
        pay(player, goods(product.money_type, product.price));
        return receipt(turn, give(player, ...wares));
    },

    'POST /shop/exchange-item/:id'({ player, id, body }) {
        const row = namedRow('Item_exchange', { index: id });
        const [price, wares] = [item(row.price_id, row.price_count), item(row.goods_id, row.goods_count)];
        return { rewards: trade(player, price, wares, countIn(body)), items: inventory(player) };
    },

    'POST /shop/exchange/:id'(turn) {
        const { player, id, body } = turn;
        const row = namedRow('Shop_exchange', { index: id });
        if (row.guild_level > 0)
            demand(guildLevel(ownGuild(player)) >= row.guild_level, "the guild's level is too low");
        notePurchases(player.activity.exchange_shop_purchases, id, countIn(body), row.sell_count);
        return receipt(turn, tradeRow(player, row, countIn(body)));
    },

    'POST /shop/event/:id'(turn) {
        const { player, id, body } = turn;
        const row = namedRow('Shop_select', { id });
        notePurchases(player.activity.event_shop_purchases, id, countIn(body), row.sell_count);
        player.activity.event_shop_point += row.goods_point * countIn(body);
        return receipt(turn, tradeRow(player, row, countIn(body)));
    },

    'POST /shop/event-shop-point'(turn) {
        const { activity } = turn.player;
        const row = rows('Shop_select_mileage').find(({ point }) => point > activity.event_shop_point_reward);
        demand(row?.point <= activity.event_shop_point, 'no mileage reward waits');
        activity.event_shop_point_reward = row.point;
        return receipt(turn, give(turn.player, goodsIn(row)));
    },

    'GET /shop/random': ({ player }) => randomShopInfo(player),

    'POST /shop/random/:id'({ player, id, body, delta }) {
        namedRow('Random_store', { id });
        const offer = randomShop(player).items.find(({ data_id }) => data_id === id);
        demand(offer, 'not on offer now');
        offer.purchase += countIn(body);
        demand(offer.purchase <= offer.stock, 'sold out');
        const rewards = trade(player, gold(offer.gold), offer.reward, countIn(body));
        return { rewards, ...randomShopInfo(player), ...delta() };
    },

    'POST /shop/pcash/cash': ({ player, body }) => ({
        ...convert(player, body, Kind.Diamond, settings.cash_per_pcash),
        ...only(player, 'cash'),
    }),

    'POST /shop/pcash/gold': ({ player, body }) => ({
        ...convert(player, body, Kind.Gold, settings.gold_per_pcash),
        ...only(player, 'gold'),
    }),

    'POST /shop/pcash/heart': ({ player, body }) => ({
        ...convert(player, body, Kind.Heart, settings.heart_per_pcash),
        ...hearts(player),
    }),

    'POST /user/subscriptions/:id'({ player, id, delta }) {
        const row = namedRow('Repeat_goods', { id });
        const subscription = player.subscriptions.find((entry) => entry.id === id && entry.until > now());
        demand(subscription && dayOf(subscription.rewarded_at) < today(), 'no delivery waits');
        subscription.rewarded_at = now();
        return { rewards: give(player, goodsIn(row, 'repeat_goods')), ...delta() };
    },
};
