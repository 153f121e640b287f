import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { createCipheriv, createDecipheriv } from 'node:crypto';
import { once } from 'node:events';
import { createInterface } from 'node:readline';
import { fileURLToPath } from 'node:url';
import { io } from 'socket.io-client';

const key = '0123456789abcdef0123456789abcdef';
const through = (cipher, bytes) => Buffer.concat([cipher.update(bytes), cipher.final()]);

export function seal(value) {
    const bytes = through(createCipheriv('aes-256-cbc', key, Buffer.alloc(16)), JSON.stringify(value));
    return JSON.stringify({ encrypted: bytes.toString('base64') });
}

function unseal(text) {
    return JSON.parse(through(createDecipheriv('aes-256-cbc', key, Buffer.alloc(16)), Buffer.from(text, 'base64')));
}

/** A server in a process of its own, for the length of a test. */
export async function startServer(test, options = ['--control']) {
    const main = fileURLToPath(new URL('../main.js', import.meta.url));
    const child = spawn(process.execPath, [main, '--port=0', '--seed=1', `--key=${key}`, ...options], {
        stdio: ['ignore', 'pipe', 'inherit'],
    });
    const exited = once(child, 'exit');
    const stop = () => (child.kill(), exited);
    test.after(stop);

    const [greeting] = await Promise.race([once(createInterface(child.stdout), 'line'), exited]);
    assert.equal(typeof greeting, 'string', 'the server has not started');
    const url = greeting.split(' ').at(-1);

    async function control(action, body = {}) {
        const response = await fetch(`${url}/control/${action}`, { method: 'POST', body: JSON.stringify(body) });
        assert.equal(response.status, 200, action);
        return response.json();
    }

    const server = { url, stop, control, skip: (seconds) => control('skip-time', { seconds }) };
    server.guest = (device) => new Client(server, test).signIn(device);
    server.stranger = () => new Client(server, test);
    return server;
}

export const startGuest = async (test) => (await startServer(test)).guest();

/** Requests are written as "POST /user/name". */
class Client {
    id = '';
    credential = '';
    pushes = [];

    constructor(server, test) {
        Object.assign(this, { server, test });
    }

    async signIn(account_id = 'device') {
        ({ user_id: this.id, credential: this.credential } = await this.ask('POST /accounts/guest', { account_id }));
        return this;
    }

    fetch(request, text, signal) {
        const [method, path] = request.split(' ');
        const headers = { 'X-QX-id': this.id, 'X-QX-credential': this.credential, 'X-QX-channel': 'google' };
        Object.assign(headers, { 'X-QX-version': '101007004', 'X-QX-os': '' });
        if (text) headers['Content-Type'] = 'application/json';
        return fetch(`${this.server.url}/api${path}`, { method, headers, body: text, signal });
    }

    async send(request, body) {
        const { status, encrypted } = await (await this.fetch(request, body && seal(body))).json();
        return { status, answer: encrypted ? unseal(encrypted) : undefined };
    }

    async ask(request, body) {
        const { status, answer } = await this.send(request, body);
        assert.equal(status, 0, request);
        return answer;
    }

    async code(request, body) {
        return (await this.send(request, body)).status;
    }

    state() {
        return this.server.control('player', { id: this.id });
    }

    change(changes) {
        return this.server.control('change-player', { id: this.id, changes });
    }

    async connect(token) {
        token ??= (await this.ask('POST /guild/token')).lobby_server_token;
        const options = { path: '/lobby/', transports: ['websocket'], query: { token }, forceNew: true };
        const socket = (this.socket = io(this.server.url, { ...options, reconnection: false }));
        this.test.after(() => socket.close());
        socket.onAny((...push) => this.pushes.push(push));
        await new Promise((resolve, reject) => socket.on('connect', resolve).on('connect_error', reject));
        return this;
    }

    /** Gives the whole acknowledgement. */
    emit(command, ...values) {
        return new Promise((resolve) => this.socket.emit(command, ...values, (...answer) => resolve(answer)));
    }

    async command(name, ...values) {
        const [status, ...answer] = await this.emit(name, ...values);
        assert.equal(status, 0, name);
        return answer;
    }

    /** The values of the pushes of this name since the last call. */
    async takePushes(name) {
        await this.emit('guild/search/waiting'); // whatever was pushed before its answer has then arrived
        const taken = this.pushes.filter(([event]) => event === name);
        this.pushes = this.pushes.filter(([event]) => event !== name);
        return taken.map(([, ...values]) => (values.length > 1 ? values : values[0]));
    }
}

export const quantityOf = (answer, id) => answer.items.find(({ item_id }) => item_id === id)?.quantity;
export const some = (item_id, quantity) => [{ item_id, quantity }];
export const team = (...hero_ids) => ({ name: '', hero_ids, leader_hero_id: hero_ids[0], attack_power: 0 });
