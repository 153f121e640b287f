import assert from 'node:assert/strict';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createInterface } from 'node:readline';
import { test } from 'node:test';
import { setTimeout as sleep } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { seal, startGuest, startServer } from './harness.js';

function tempFolder(t) {
    const folder = mkdtempSync(join(tmpdir(), 'server-'));
    t.after(() => rmSync(folder, { recursive: true }));
    return folder;
}

test('only the newest credential of the named player gets in', async (t) => {
    const server = await startServer(t);
    const [earlier, guest, other] = [await server.guest('a'), await server.guest('a'), await server.guest('b')];
    assert.equal(guest.id, earlier.id);
    assert.notEqual(other.id, guest.id);
    assert.equal(await guest.code('GET /heroes'), 0);

    const impostors = [
        ['', ''],
        [guest.id, ''],
        [guest.id, earlier.credential],
        [guest.id, other.credential],
        ['rival1', ''],
        ['constructor', ''],
    ];
    for (const [id, credential] of impostors) {
        const response = await Object.assign(server.stranger(), { id, credential }).fetch('GET /heroes');
        assert.deepEqual([response.status, await response.json()], [401, { status: 401, encrypted: '' }], id);
    }
});

test('what cannot be read is refused, and the server lives on', async (t) => {
    const guest = await startGuest(t);
    const bodies = ['<html>', '{}', '{"encrypted":"AAAA"}', '{"name":"Moth"}', seal([]), seal(null)];
    for (const body of bodies)
        assert.equal((await (await guest.fetch('POST /user/name', body)).json()).status, -1, body);
    assert.equal((await (await fetch(`${guest.server.url}/api/setting`)).json()).status, -1, 'without headers');
    assert.equal((await guest.fetch('GET /user/name')).status, 404);
    assert.equal(await guest.code('POST /user/name', { name: 'Moth' }), 0);
});

test('maintenance stops all but developers, and a blocked player is told so', async (t) => {
    const guest = await startGuest(t);
    await guest.server.control('change-settings', { changes: { service_maintenance: 'Back at noon' } });
    assert.equal((await guest.ask('GET /setting')).service_maintenance, 'Back at noon');
    assert.deepEqual(await guest.send('GET /heroes'), { status: 503, answer: { message: 'Back at noon' } });
    await guest.change({ developer: true });
    assert.equal(await guest.code('GET /heroes'), 0);
    await guest.change({ blocked: true });
    assert.equal(await guest.code('GET /heroes'), -12);
});

test('a new player can be a developer at the very beginning', async (t) => {
    const server = await startServer(t, ['--control', '--newcomer', '--developers']);
    const { level, developer } = await (await server.guest()).state();
    assert.deepEqual([level, developer], [1, true]);
});

test('a request whose answer was lost counts once', async (t) => {
    const guest = await startGuest(t);
    const convert = () => guest.ask('POST /shop/pcash/gold', { amount: 1 });
    let { pcash } = await guest.state();

    for (const kind of ['Closed', 'CutShort', 'BadGateway'])
        for (const applied of [false, true]) {
            await guest.server.control('fault', { path: '/shop/pcash/gold', kind, count: 2, applied });
            await guest.ask('GET /setting'); // not the path of the fault
            await assert.rejects(convert);
            await assert.rejects(convert);
            assert.equal((await guest.state()).pcash, applied ? pcash - 1 : pcash);
            assert.equal((await convert()).pcash, --pcash);
            assert.equal((await convert()).pcash, --pcash);
        }
});

test('a request whose connection broke counts once, however soon it is asked again', async (t) => {
    const guest = await startGuest(t);
    const [request, body] = ['POST /shop/pcash/gold', { amount: 1 }];
    let { pcash } = await guest.state();
    for (const seconds of [0, 0.4]) {
        await guest.server.control('fault', { path: '/shop/pcash/gold', kind: 'Delay', seconds: 0.3 });
        await assert.rejects(guest.fetch(request, seal(body), AbortSignal.timeout(100)));
        await sleep(seconds * 1000);
        assert.equal((await guest.ask(request, body)).pcash, --pcash);
        assert.equal((await guest.ask(request, body)).pcash, --pcash);
    }
    await sleep(400);
    assert.equal((await guest.state()).pcash, pcash);
});

test('the state file keeps the players, but nothing that lets anyone in', async (t) => {
    const file = join(tempFolder(t), 'state.json');
    const first = await startServer(t, ['--state', file]);
    const before = await first.guest('my device');
    await before.ask('POST /user/name', { name: 'Moth' });
    const { lobby_server_token } = await before.ask('POST /guild/token');
    await first.stop();
    for (const secret of ['my device', before.credential, lobby_server_token])
        assert.ok(!readFileSync(file, 'utf8').includes(secret));

    const older = JSON.parse(readFileSync(file, 'utf8'));
    delete older.players[before.id].tutorials;
    writeFileSync(file, JSON.stringify(older));

    const second = await startServer(t, ['--state', file]);
    const after = await second.guest('my device');
    assert.equal(after.id, before.id);
    const { name, tutorials } = await after.ask('POST /user/login', { platform: '', os: '', device: '' });
    assert.deepEqual({ name, tutorials }, { name: 'Moth', tutorials: [] });
    await second.stop();

    writeFileSync(file, '{"players":');
    await assert.rejects(startServer(t, ['--state', file]));
    assert.equal(readFileSync(file, 'utf8'), '{"players":');
});

test('a rival answers an application also after a restart', async (t) => {
    const options = ['--state', join(tempFolder(t), 'state.json')];
    const first = await startServer(t, options);
    const before = await (await first.guest()).connect();
    const [[{ guild_id }]] = await before.command('guild/search/name', 'Nightowl');
    await before.command('guild/join', guild_id);
    await first.stop();

    const after = await (await (await startServer(t, options)).guest()).connect();
    const admission = once(after.socket, 'guild-histories');
    assert.deepEqual(await after.command('guild/signin'), [null, []]);
    assert.equal((await admission)[0], guild_id);
});

/** What ./play does, but for the build and the window. */
async function play(t, folder) {
    const script =
        'set -euo pipefail; source tools/setup.sh; saves=$0; start_server state --control; echo "$address"; exec sleep 100';
    const game = spawn('bash', ['-c', script, folder], {
        cwd: fileURLToPath(new URL('../../..', import.meta.url)),
        stdio: ['ignore', 'pipe', 'inherit'],
    });
    t.after(() => game.kill());
    let address;
    for await (const line of createInterface(game.stdout)) if ((address = /^http.*/.exec(line)?.[0])) break;
    const control = (action, body) =>
        fetch(`${address}/control/${action}`, { method: 'POST', body: JSON.stringify({ id: 'rival1', ...body }) });
    return { address, control, stop: () => game.kill('SIGKILL') };
}

test('games that start at once share a server, which ends with the last of them', async (t) => {
    const folder = tempFolder(t);
    writeFileSync(join(folder, 'state.log'), 'The stand-in server listens on http://127.0.0.1:1'); // it was killed
    const [first, ...others] = await Promise.all(Array.from({ length: 4 }, () => play(t, folder)));
    for (const { address } of others) assert.equal(address, first.address);
    for (const game of others) game.stop();
    await sleep(200);
    assert.equal((await first.control('change-player', { changes: { name: 'Moth' } })).status, 200);
    first.stop();

    const next = await play(t, folder);
    // Before the server has heard that all have gone, it goes on with the next game.
    if (next.address !== first.address) await assert.rejects(first.control('player'));
    assert.equal((await (await next.control('player')).json()).name, 'Moth');
    next.stop();
    await assert.rejects(async () => {
        for (let tries = 0; tries < 100; tries++) await next.control('player').then(() => sleep(100));
    });
});

test('files are served from within their folder only, and control only when asked for', async (t) => {
    const folder = tempFolder(t);
    mkdirSync(join(folder, 'public/a b'), { recursive: true });
    writeFileSync(join(folder, 'public/a b/list.json'), 'listed');
    writeFileSync(join(folder, 'public-not'), 'private');
    symlinkSync(join(folder, 'public-not'), join(folder, 'public/link'));
    writeFileSync(join(folder, 'public/a b/page.html'), '<link rel="stylesheet" href="list.json">');
    writeFileSync(join(folder, 'public/prying.html'), '<link rel="stylesheet" href="../public-not">');
    const { url } = await startServer(t, ['--content', join(folder, 'public')]);

    assert.equal(await (await fetch(`${url}/content/a%20b/page.html`)).text(), '<style>\nlisted</style>');
    assert.equal((await fetch(`${url}/content/prying.html`)).status, 404);
    assert.equal(await (await fetch(`${url}/content/a%20b/list.json?v=1`)).text(), 'listed');
    for (const path of ['content/..%2Fpublic-not', 'content/link', 'content/a%20b', 'content/%', 'control/requests'])
        assert.equal((await fetch(`${url}/${path}`)).status, 404, path);
});
