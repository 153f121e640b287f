import { addGuest } from '../game/players.js';
import { disconnect } from '../lib/channel.js';
import { text } from '../lib/refusals.js';
import { digest, newSecret } from '../lib/secrets.js';
import { state } from '../lib/state.js';

/** `proof` is the device's id or the platform's token: whoever has it has the account. Earlier credentials end here. */
function signIn(account_type, proof, account_id) {
    const account = digest(`${account_type}:${text(proof, 1)}`);
    const user_id = (state.accounts[account] ??= addGuest().user_id);
    const credential = newSecret();
    state.players[user_id].credential = digest(credential);
    return { account_id: account_id ?? account.slice(0, 16), account_type, user_id, credential, code: 0 };
}

export const openRoutes = {
    'POST /accounts/guest': ({ body }) => signIn('guest', body.account_id, body.account_id),

    // There is no platform behind this server that could vouch for a token, so each token is an account.
    'POST /accounts/corvane': ({ body }) => signIn('corvane', body.token),
    'POST /accounts/accountlogin': ({ body }) => signIn('nimbla', body.token),

    // The client also sends this before any login, and twice when it quits.
    'POST /user/logout'({ player }) {
        if (player) disconnect(player.user_id);
        return {};
    },
};
