import { give } from '../game/goods.js';
import { push } from '../lib/channel.js';
import { secondsUntil } from '../lib/clock.js';
import { without } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';

/** Takes the entry out of the player's `gifts` or `vaults`, and pays what it holds. */
function unpack(player, field, id) {
    const entry = player[field].find(({ _id }) => _id === id);
    player[field] = without(player[field], demand(entry, 'it is taken or has expired'));
    return give(player, ...entry.rewards);
}

export const routes = {
    'GET /gifts': ({ player }) => ({
        gifts: player.gifts.map(({ until, ...gift }) => ({ ...gift, expires: secondsUntil(until) })),
    }),

    'POST /gifts/:key': ({ player, key, delta }) => ({
        deleted_gift_id: key,
        rewards: unpack(player, 'gifts', key),
        ...delta(),
    }),

    'GET /vaults': ({ player }) => ({ vaults: player.vaults }),

    'POST /vaults/:key'({ player, key, delta }) {
        const rewards = unpack(player, 'vaults', key);
        push(player.user_id, 'vaults', player.vaults);
        return { rewards, ...delta() };
    },
};
