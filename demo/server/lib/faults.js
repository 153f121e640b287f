import { randomBytes } from 'node:crypto';
import { setTimeout as sleep } from 'node:timers/promises';
import { envelope } from './api.js';
import { jsonReply, pageReply, send, writeHead } from './replies.js';

const firstHalf = (body) => body.subarray(0, body.length >> 1);

/** What goes out in place of a reply. `isRetried` marks those after which the client asks again. */
const kinds = {
    Closed: { isRetried: true, spoil: (response) => response.destroy() },
    CutShort: {
        isRetried: true,
        spoil(response, reply) {
            writeHead(response, reply);
            response.write(firstHalf(reply.body), () => response.destroy());
        },
    },
    BadGateway: { isRetried: true, spoil: (response) => send(response, pageReply(502, 'Bad Gateway')) },
    Unavailable: { spoil: (response) => send(response, pageReply(503, 'Service Unavailable')) },
    HalfBody: { spoil: (response, reply) => send(response, { ...reply, body: firstHalf(reply.body) }) },
    WrongCipher: {
        // Not whole blocks, so that it cannot pass by the luck of its padding.
        spoil: (response) => send(response, jsonReply({ status: 0, encrypted: randomBytes(40).toString('base64') })),
    },
    Code: { spoil: (response, _, { status }) => send(response, { ...envelope(status), status: 200 }) },
    HttpStatus: { spoil: (response, _, { status }) => send(response, { ...envelope(status), status }) },
};

const planned = [];

export function planFault({ path, kind, count = 1, applied = false, status = 0, seconds = 0 }) {
    if (kind !== 'Delay' && !Object.hasOwn(kinds, kind)) throw new Error(`No such fault: ${kind}`);
    for (let index = 0; index < count; index++) planned.push({ path, kind, applied, status, seconds });
}

/** The oldest fault planned for this path, or for any path. */
export function takeFault(path) {
    const index = planned.findIndex((fault) => !fault.path || fault.path === path);
    return index < 0 ? undefined : planned.splice(index, 1)[0];
}

/** By sender, the latest request until its reply is out. Asked again, it is not done again: nothing is bought twice. */
const pending = new Map();

function answerOnce(request, answer) {
    const sender = request.headers['x-qx-id'];
    const question = `${request.method} ${request.path} ${request.bytes}`;
    if (pending.get(sender)?.question !== question) pending.set(sender, { question, reply: answer() });
    const entry = pending.get(sender);
    const release = () => pending.get(sender) === entry && pending.delete(sender);
    return { reply: entry.reply, release };
}

/** Sends what `answer` makes of the request, unless a fault is planned for it. Gives the reply, if one was made. */
export async function deliver(request, response, answer) {
    const fault = takeFault(request.path);
    const kind = kinds[fault?.kind];
    if (kind && !fault.applied) return void kind.spoil(response, envelope(0, {}), fault);

    const held = answerOnce(request, async () => {
        if (fault?.kind === 'Delay') await sleep(fault.seconds * 1000);
        return answer(request);
    });
    const reply = await held.reply;
    if (!kind?.isRetried) response.once('finish', held.release); // a broken connection never gets there
    (kind?.spoil ?? send)(response, reply, fault);
    return reply;
}
