import { parseArgs } from 'node:util';
import { commands } from './commands.js';
import { Device } from './Device.js';

const { values: options, positionals } = parseArgs({
    options: {
        host: { type: 'string', default: '127.0.0.1' },
        port: { type: 'string', default: '58000' },
    },
    allowPositionals: true,
});
const [name, ...args] = positionals;

function fits(usage) {
    const [first, ...words] = usage.split(' ');
    const needed = words.filter((word) => !word.startsWith('['));
    return first === name && args.length >= needed.length && args.length <= words.length;
}

function fail(message) {
    console.error(message);
    process.exitCode = 1;
}

/// What the game says of its own accord.
const notices = {
    OnInfo: console.log,
    OnAck: (code, message) => (code === 0 ? console.log(message) : fail(message)),
    OnCaughtException: fail,
    OnErrorPopup: fail,
    OnError: fail,
};

async function run(usage) {
    const device = await Device.connect(options.host, Number(options.port));
    device.on('call', (notice, values) => notices[notice]?.(...values));
    await commands[usage](device, ...args).finally(() => device.close());
}

const usages = Object.keys(commands);
if (usages.some(fits)) await run(usages.find(fits)).catch((error) => fail(error.message));
else fail(`node main.js [--host ADDRESS] [--port N] COMMAND\n\n    ${usages.join('\n    ')}`);
