import assert from 'node:assert/strict';
import { once } from 'node:events';
import { test } from 'node:test';
import { startGuest, startServer } from './harness.js';

const form = (fields) =>
    JSON.stringify({ name: 'Moths', message: '', notice: '', is_public: false, user_level: 0, ...fields });
const idsOf = (users) => users.map(({ user_id }) => user_id);

async function twoPlayers(t) {
    const server = await startServer(t);
    return [await (await server.guest('a')).connect(), await (await server.guest('b')).connect()];
}

test('the lobby takes its token only, and logging out leaves it', async (t) => {
    const guest = await startGuest(t);
    for (const token of ['', 'wrong', guest.credential]) await assert.rejects(guest.connect(token), /token is wrong/);
    await guest.connect();
    assert.deepEqual(await guest.emit('guild/signin'), [0, null, []]);
    assert.deepEqual(await guest.emit('constructor'), [-2]);
    await Promise.all([once(guest.socket, 'disconnect'), guest.ask('POST /user/logout')]);
});

test('a guild from its founding to its end', async (t) => {
    const [owner, guest] = await twoPlayers(t);
    const { cash } = await owner.state();
    assert.deepEqual(await owner.emit('guild/create', form({ name: 'LAMPLIT' })), [-22]);
    assert.deepEqual(await owner.emit('guild/create', '{'), [-2]);
    const [{ guild_id, managers, waiting_members }, left] = await owner.command('guild/create', form());
    assert.deepEqual([managers, left], [[owner.id], cash - 300]);
    for (const { user_id } of waiting_members) await owner.command('guild/refuse', user_id);

    await guest.command('guild/join', guild_id);
    assert.equal((await guest.command('guild/search/waiting'))[0][0].owner.user_id, owner.id);
    await guest.command('guild/join/cancel', guild_id);
    assert.deepEqual(await owner.emit('guild/approve', guest.id), [-3]);
    await guest.command('guild/join', guild_id);
    assert.deepEqual(idsOf((await owner.takePushes('guild')).at(-1).waiting_members), [guest.id]);
    await owner.command('guild/approve', guest.id);
    assert.deepEqual(idsOf((await guest.takePushes('guild')).at(-1).members), [owner.id, guest.id]);

    for (const command of ['kick', 'promote', 'depromote', 'ownership', 'edit', 'delete'])
        assert.deepEqual(await guest.emit(`guild/${command}`, command === 'edit' ? form() : owner.id), [-3], command);
    for (const command of ['leave', 'delete', 'ownership'])
        assert.deepEqual(await owner.emit(`guild/${command}`, guest.id), [-3], command);

    for (const command of ['promote', 'depromote', 'promote', 'ownership'])
        await owner.command(`guild/${command}`, guest.id);
    await guest.command('guild/edit', form({ is_public: true, user_level: 70 }));
    assert.equal((await owner.command('guild/search', true, 70))[0][0].name, 'Moths');
    await guest.command('guild/kick', owner.id);
    assert.deepEqual(idsOf((await owner.takePushes('guild')).at(-1).members), [guest.id]);
    assert.deepEqual(await owner.takePushes('guild-restrict'), [60]);

    const [, histories] = await guest.command('guild/signin');
    const actions = histories.map(({ action }) => action).join(' ');
    assert.equal(actions, 'join join approve promote depromote promote ownership kick');
    await guest.command('guild/delete');
    assert.deepEqual(await guest.emit('guild/info', guild_id), [-2]);
});

test('members hear of chat and donations, and who leaves must wait', async (t) => {
    const [one, other] = await twoPlayers(t);
    const [[{ guild_id, total_exp }]] = await one.command('guild/search/name', 'acorn');
    for (const guest of [one, other]) await guest.command('guild/join', guild_id);
    await other.takePushes('guild-history');

    await one.command('guild/chat', 'Hello {all}');
    for (let count = 0; count < 3; count++) await one.ask('POST /guild/donations/3');
    assert.equal(await one.code('POST /guild/donations/3'), -3);
    const heard = (await other.takePushes('guild-history')).map(({ action, message }) => `${action} ${message}`);
    assert.deepEqual(heard, ['chat Hello {all}', 'donation 3', 'donation 3', 'level 2', 'donation 3']);
    assert.equal((await other.takePushes('guild:total_exp')).at(-1), total_exp + 300);

    const [seconds] = await one.command('guild/leave');
    assert.deepEqual(await one.emit('guild/chat', 'Still here?'), [-3]);
    assert.deepEqual(await one.emit('guild/join', guild_id), [-3]);
    await one.server.skip(seconds);
    await one.command('guild/join', guild_id);
});

test('tests can push, spoil a command and cut the connection', async (t) => {
    const guest = await (await startGuest(t)).connect();
    await guest.server.control('push', { event: 'user.gold', values: [5] });
    assert.deepEqual(await guest.takePushes('user.gold'), [5]);

    await guest.server.control('fault', { path: 'guild/signin', kind: 'Code', status: -102 });
    assert.deepEqual(await guest.emit('guild/signin'), [-102]);

    await guest.server.control('fault', { path: 'guild/create', kind: 'Closed', applied: true });
    guest.socket.emit('guild/create', form(), () => assert.fail('it was answered'));
    await once(guest.socket, 'disconnect');
    await guest.connect();
    assert.equal((await guest.command('guild/signin'))[0].name, 'Moths');
    await Promise.all([once(guest.socket, 'disconnect'), guest.server.control('drop-sockets')]);
});
