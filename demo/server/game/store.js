import { newId } from '../lib/clock.js';
import { times } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { namedRow } from '../lib/tables.js';
import { give, goodsIn, multiplied } from './goods.js';

function productGoods(product) {
    return times(8, (index) => goodsIn(product, `goods${index + 1}`)).filter(({ amount }) => amount > 0);
}

/** A limit of 0 is none. */
export function notePurchases(purchases, id, count, limit) {
    purchases.push(...times(count, () => id));
    demand(limit === 0 || purchases.filter((bought) => bought === id).length <= limit, 'sold out');
}

/** Counts one purchase of a row of `Shop`, and tells what it brings: the first one may double its first goods. */
export function orderProduct({ activity }, product) {
    notePurchases(activity.shop_purchases, product.id, 1, product.sell_count);
    const [first, ...others] = productGoods(product);
    const isDoubled = product.double_event === 1 && !activity.shop_double_bonus_purchases.includes(product.id);
    if (isDoubled) activity.shop_double_bonus_purchases.push(product.id);
    return [multiplied(first, isDoubled ? 2 : 1), ...others];
}

/** For what the store has sold. Gives the id of the order. */
export function creditPurchase(player, product_id) {
    const product = namedRow('Shop', { product_id, money_type: 0 });
    const order = { _id: newId(), product_id, string_id: product.name, rewards: orderProduct(player, product) };
    if (product.instant_get) give(player, ...order.rewards);
    else player.vaults.push(order);
    return order._id;
}
