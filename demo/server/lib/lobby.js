import { createServer } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { Server } from 'socket.io';
import { sockets } from './channel.js';
import { takeFault } from './faults.js';
import { commands } from './features.js';
import { note } from './journal.js';
import { known } from './refusals.js';
import { digest } from './secrets.js';
import { state } from './state.js';
import { settle, takeTurn } from './turn.js';

function admit(socket, next) {
    const token = digest(String(socket.handshake.query.token));
    socket.data.userId = Object.values(state.players).find((player) => player.lobby_tokens.includes(token))?.user_id;
    next(socket.data.userId ? undefined : new Error('The token is wrong'));
}

function run(socket, name, values) {
    return settle(name, () => {
        const command = known(commands.get(name), 'command');
        return takeTurn(state.players[socket.data.userId], ({ player }) => command(player, ...values));
    });
}

/** The acknowledgement is the code, followed by whatever list the command returns. */
async function answerCommand(socket, name, values) {
    const acknowledge = typeof values.at(-1) === 'function' ? values.pop() : () => {};
    const entry = note({ method: 'EMIT', path: name, body: values });
    const fault = takeFault(name);
    if (fault?.kind === 'Delay') await sleep(fault.seconds * 1000);

    const isReached = !fault || fault.kind === 'Delay' || fault.applied;
    const { status, answer = [] } = isReached ? run(socket, name, values) : {};
    entry.code = status;
    if (!fault || fault.kind === 'Delay') acknowledge(status, ...answer);
    else if (fault.kind === 'Code') acknowledge(fault.status);
    else socket.conn.close();
}

// This one never listens: the real server hands its upgrades over.
const door = createServer();

new Server(door, { path: '/lobby/', transports: ['websocket'], serveClient: false })
    .use(admit)
    .on('connection', (socket) => {
        sockets.add(socket);
        socket.on('disconnect', () => sockets.delete(socket));
        socket.onAny((name, ...values) => answerCommand(socket, name, values));
    });

export const upgrade = (request, socket, head) => door.emit('upgrade', request, socket, head);
