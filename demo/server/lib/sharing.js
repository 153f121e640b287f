import { once } from 'node:events';
import { rmSync } from 'node:fs';
import { connect, createServer } from 'node:net';

/** Gives the address of the server behind the door, if there is one. It then runs at least as long as this process. */
const enter = (door) =>
    new Promise((resolve) => {
        connect(door)
            .on('data', (address) => resolve(String(address)))
            .on('error', ({ code }) => code === 'ECONNREFUSED' && rmSync(door, { force: true })) // it was killed
            .on('close', () => resolve());
    });

/** Runs `start` behind the door, unless somebody has been faster. The process ends once all who use it have ended. */
async function open(door, start) {
    let address;
    const users = new Set(['starter']);
    const doorkeeper = createServer(async (user) => {
        users.add(user);
        user.on('error', () => {}).on('close', () => leave(user));
        user.resume().write(await address);
    });
    function leave(user) {
        users.delete(user);
        if (users.size > 0) return;
        doorkeeper.close(); // takes the door away
        process.exit();
    }

    try {
        await once(doorkeeper.listen(door), 'listening');
    } catch (error) {
        if (error.code === 'EADDRINUSE') return undefined;
        throw error;
    }
    for (const signal of ['SIGHUP', 'SIGINT', 'SIGTERM']) process.on(signal, () => leave('starter'));
    return (address = start());
}

/**
 * Two servers on one state file would undo each other's work, so whoever comes later uses the one that runs.
 * `start` makes a server and gives its address.
 */
export async function shareServer(file, start) {
    const door = `${file}.door`;
    const running = await enter(door);
    if (running) console.error('Shares the server that runs already. Newer code or tables count once all have ended.');
    return running ?? (await open(door, start)) ?? shareServer(file, start);
}
