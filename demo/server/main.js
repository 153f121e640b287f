import { spawn } from 'node:child_process';
import { existsSync, openSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { settings } from './game/settings.js';
import { newcomers, startGuestsAtTheBeginning } from './game/players.js';
import { seedChance } from './lib/chance.js';
import { useKey } from './lib/cipher.js';
import { startServer } from './lib/server.js';
import { loadState } from './lib/state.js';

const { values: options } = parseArgs({
    options: {
        port: { type: 'string', default: '7307' },
        state: { type: 'string' },
        content: { type: 'string', default: fileURLToPath(new URL('../../build/content/served', import.meta.url)) },
        key: { type: 'string', default: 'c9e6ebec152982b8235a74b951717576' },
        seed: { type: 'string' },
        developers: { type: 'boolean', default: false },
        newcomer: { type: 'boolean', default: false },
        control: { type: 'boolean', default: false },
        'while-locked': { type: 'string' },
    },
});

if (!existsSync(options.content))
    console.error(`A game needs the folder ${options.content} to start, and it is missing. ./play builds it.`);
useKey(options.key);
if (options.seed) seedChance(Number(options.seed));
if (options.newcomer) startGuestsAtTheBeginning();
if (options.state) loadState(options.state);
if (options.developers) {
    newcomers.push((player) => (player.developer = true));
    settings.client_custom_data = '0#1.7.4 mirel=10'; // this version is to take it for the developers' server
}

const port = await startServer({ ...options, port: Number(options.port) });
console.log(`The stand-in server listens on http://127.0.0.1:${port}`);

// Once it gets the lock, nobody plays. It keeps it to its end, so that no new game takes it for a server that goes on.
const folder = options['while-locked'];
if (folder) spawn('flock', ['0'], { stdio: [openSync(folder)] }).on('exit', () => process.exit());
