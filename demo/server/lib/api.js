import { settings } from '../game/settings.js';
import { decrypt, encrypt } from './cipher.js';
import { findRoute } from './features.js';
import { isRecord } from './lists.js';
import { Code, demand, Refusal } from './refusals.js';
import { jsonReply } from './replies.js';
import { digest } from './secrets.js';
import { lookUp, state } from './state.js';
import { settle, takeTurn } from './turn.js';

const clientHeaders = ['x-qx-id', 'x-qx-credential', 'x-qx-channel', 'x-qx-version', 'x-qx-os'];

/** What a request's body says, or nothing if it cannot be read. No body at all is an empty record. */
export function openEnvelope({ headers, bytes }) {
    if (bytes.length === 0) return {};
    if (!headers['content-type']?.startsWith('application/json')) return undefined;
    try {
        const body = decrypt(JSON.parse(bytes).encrypted);
        return isRecord(body) ? body : undefined;
    } catch {
        return undefined;
    }
}

/** The game's own codes travel with HTTP status 200; the positive ones are HTTP statuses too. */
export function envelope(status, answer) {
    if (status === Code.Maintenance) answer = { message: settings.service_maintenance || undefined };
    return jsonReply({ status, encrypted: answer ? encrypt(answer) : '' }, status > 0 ? status : 200);
}

function findSender(headers) {
    const player = lookUp(state.players, headers['x-qx-id']);
    return player?.credential === digest(headers['x-qx-credential']) ? player : undefined;
}

function run({ method, path, headers, body }) {
    const route = demand(findRoute(method, path), 'no such route', 404);
    for (const name of clientHeaders) demand(name in headers, `the header ${name} is missing`, Code.Unknown);
    demand(body, 'the body cannot be read', Code.Unknown);

    const player = findSender(headers);
    if (route.isOpen) return route.handle({ player, body });
    if (!player) throw new Refusal('the credential is wrong', Code.Unauthorized);
    const origin = `http://${headers.host}`;
    return takeTurn(player, (turn) => route.handle({ ...turn, body, origin, id: route.id, key: route.key }));
}

export function answerApi(request) {
    const { status, answer } = settle(`${request.method} ${request.path}`, () => run(request));
    return { ...envelope(status, answer), code: status };
}
