import { parseArgs } from 'node:util';
import { seedChance } from './lib/chance.js';
import { useKey } from './lib/cipher.js';
import { startServer } from './lib/server.js';
import { loadState } from './lib/state.js';

const { values: options } = parseArgs({
    options: {
        port: { type: 'string', default: '7307' },
        state: { type: 'string' },
        content: { type: 'string' },
        key: { type: 'string', default: 'c9e6ebec152982b8235a74b951717576' },
        seed: { type: 'string' },
        control: { type: 'boolean', default: false },
    },
});

useKey(options.key);
if (options.seed) seedChance(Number(options.seed));
if (options.state) loadState(options.state);

const port = await startServer({ ...options, port: Number(options.port) });
console.log(`The stand-in server listens on http://127.0.0.1:${port}`);
