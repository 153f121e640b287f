import { EventEmitter, once } from 'node:events';
import { connect } from 'node:net';
import { decode, encode } from '@msgpack/msgpack';

const RPC = 0;
const PATIENCE = 30_000;

/// A running game with its remote tool on. Whatever it calls on this end is the event 'call', with name and arguments.
export class Device extends EventEmitter {
    #socket;
    #unread = Buffer.alloc(0);
    #nextRequestId = 1;
    #requests = new Map();

    static async connect(host, port) {
        const socket = connect({ host, port });
        await once(socket, 'connect');
        return new Device(socket);
    }

    constructor(socket) {
        super();
        this.#socket = socket;
        socket.setTimeout(PATIENCE, () => socket.destroy(new Error('The game does not answer.')));
        socket.on('data', (piece) => this.#read(piece));
        socket.on('error', (error) => this.#failRequests(error));
        socket.on('close', () => this.#failRequests(new Error('The game has hung up.')));
    }

    call(name, ...args) {
        const body = encode({
            _type: 'Ostrel.Moxtor.RpcDescription, Ostrel.Moxtor.Lib.Common',
            RequestId: 0,
            MethodName: name,
            Args: args.map((arg) => encode(arg, { useBigInt64: true })),
        });
        const head = Buffer.from([0, 0, 0, 0, RPC]);
        head.writeInt32BE(1 + body.length);
        this.#socket.write(Buffer.concat([head, body]));
    }

    request(name, ...args) {
        if (this.#socket.destroyed) throw new Error('The game has hung up.');
        const id = this.#nextRequestId++;
        this.call(name, id, ...args);
        return new Promise((resolve, reject) => this.#requests.set(id, { resolve, reject }));
    }

    /// Calls, and gives what the game has called in return, by name. A call has no answer of its own, but the game works
    /// in order: it is through when a request sent behind it has been answered.
    async exchange(name, ...args) {
        const answers = {};
        const note = (answer, values) => (answers[answer] = values);
        this.on('call', note).call(name, ...args);
        await this.request('RequestOperatingSystemName');
        this.off('call', note);
        return answers;
    }

    close() {
        this.#socket.destroy();
    }

    #read(piece) {
        this.#unread = Buffer.concat([this.#unread, piece]);
        while (this.#unread.length >= 4) {
            const end = 4 + this.#unread.readUInt32BE();
            if (this.#unread.length < end) return;
            const message = this.#unread.subarray(4, end);
            this.#unread = this.#unread.subarray(end);
            if (message[0] === RPC) this.#take(decode(message.subarray(1)));
        }
    }

    #take({ RequestId, MethodName, Args }) {
        const values = Args.map((arg) => decode(arg, { useBigInt64: true }));
        if (RequestId === 0) return this.emit('call', MethodName, values);
        this.#requests.get(RequestId)?.resolve(values[0]);
        this.#requests.delete(RequestId);
    }

    #failRequests(error) {
        for (const { reject } of this.#requests.values()) reject(error);
    }
}
