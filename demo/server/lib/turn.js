import { catchUp } from '../game/calendar.js';
import { changesSince } from '../game/goods.js';
import { settings } from '../game/settings.js';
import { Code, demand, Refusal } from './refusals.js';
import { saveState, state } from './state.js';

/** Runs a route or a command for a player, who stays as before if it throws. */
export function takeTurn(player, action) {
    demand(!settings.service_maintenance || player.developer, 'under maintenance', Code.Maintenance);
    demand(!player.blocked, 'the player is blocked', Code.BlockedUser);
    catchUp(player);
    const before = structuredClone(player);
    try {
        return action({ player, delta: () => changesSince(before, player) });
    } catch (error) {
        state.players[player.user_id] = before;
        throw error;
    }
}

/** Gives `{ status, answer }`, and tells the developer of whatever went wrong. */
export function settle(title, action) {
    try {
        const answer = action();
        saveState();
        return { status: 0, answer };
    } catch (error) {
        const isRefusal = error instanceof Refusal;
        console.error(
            `Server: ${title} ${isRefusal ? `is refused with ${error.code}: ${error.message}` : error.stack}`,
        );
        return { status: isRefusal ? error.code : Code.ServerError };
    }
}
