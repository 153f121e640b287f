import { once } from 'node:events';
import { createServer } from 'node:http';
import { buffer } from 'node:stream/consumers';
import { populate } from '../game/players.js';
import { answerApi, openEnvelope } from './api.js';
import { answerContent } from './content.js';
import { answerControl } from './control.js';
import { deliver } from './faults.js';
import { keepJournal, note } from './journal.js';
import { answerPublisher } from './publisher.js';
import { notFound, send } from './replies.js';

async function serveNoted(request, response, answer) {
    const { method, path, headers, body } = request;
    const entry = note({ method, path, headers, body });
    entry.code = (await deliver(request, response, answer))?.code;
}

async function serve(incoming, response, { content, control }) {
    const request = { method: incoming.method, headers: incoming.headers, bytes: await buffer(incoming) };
    const [, door, path, search] = /^\/(\w+)(\/[^?]*)(.*)/.exec(incoming.url) ?? [];

    if (door === 'api') return serveNoted({ ...request, path, body: openEnvelope(request) }, response, answerApi);
    if (door === 'content')
        return serveNoted({ ...request, path: `/content${path}` }, response, () => answerContent(content, path));
    if (door === 'publisher') {
        const asked = { ...request, path: `/publisher${path}`, query: new URLSearchParams(search) };
        return serveNoted(asked, response, () => answerPublisher(asked, path));
    }
    send(response, door === 'control' && control ? answerControl(path.slice(1), request.bytes) : notFound);
}

/** Socket.IO takes longer to load than all the rest together, so that waits for the first who needs it. */
async function upgrade(request, socket, head) {
    socket.on('error', () => socket.destroy());
    (await import('./lobby.js')).upgrade(request, socket, head);
}

/** Gives the port once it listens. */
export async function startServer(options) {
    if (options.control) keepJournal();
    populate();

    const server = createServer((request, response) =>
        serve(request, response, options).catch((error) => response.destroy(error)),
    );
    server.on('upgrade', upgrade).listen(options.port, '127.0.0.1');
    await once(server, 'listening');
    return server.address().port;
}
