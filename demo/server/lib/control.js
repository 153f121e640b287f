import { blankHero } from '../game/heroes.js';
import { newcomers } from '../game/players.js';
import { settings } from '../game/settings.js';
import { sockets } from './channel.js';
import { skipTime } from './clock.js';
import { planFault } from './faults.js';
import { readJournal } from './journal.js';
import { isRecord } from './lists.js';
import { jsonReply } from './replies.js';
import { lookUp, saveState, state } from './state.js';

/** Records are worked in field by field, `null` takes a field away, and anything else replaces it. */
function merge(target, changes) {
    for (const [name, value] of Object.entries(changes)) {
        if (value === null) delete target[name];
        else if (isRecord(value) && isRecord(lookUp(target, name))) merge(target[name], value);
        else target[name] = structuredClone(value);
    }
}

function changePlayer(player, changes) {
    merge(player, changes);
    for (const [id, hero] of Object.entries(player.heroes)) player.heroes[id] = { ...blankHero(Number(id)), ...hero };
}

/** Without an id, the player of the newest account. */
function findPlayer(id) {
    const player = lookUp(state.players, id || Object.values(state.accounts).at(-1));
    if (!player) throw new Error(id ? `No such player: ${id}` : 'Nobody has an account yet');
    return player;
}

const actions = {
    player: ({ id }) => findPlayer(id),
    'change-player': ({ id, changes }) => changePlayer(findPlayer(id), changes),
    'change-new-players': ({ changes }) => void newcomers.push((player) => changePlayer(player, changes)),
    'change-settings': ({ changes }) => merge(settings, changes),
    'skip-time': ({ seconds }) => skipTime(seconds),
    requests: readJournal,
    fault: planFault,
    sockets: () => sockets.size,
    push: ({ event, values }) => sockets.forEach((socket) => socket.emit(event, ...values)),
    'drop-sockets': () => sockets.forEach((socket) => socket.conn.close()),
};

/** For tests: plain JSON in and out, and no credential. */
export function answerControl(name, bytes) {
    try {
        const action = lookUp(actions, name);
        if (!action) throw new Error(`No such action: ${name}`);
        const result = action(bytes.length > 0 ? JSON.parse(bytes) : {});
        saveState();
        return jsonReply(result ?? null);
    } catch (error) {
        return jsonReply(error.message, 400);
    }
}
