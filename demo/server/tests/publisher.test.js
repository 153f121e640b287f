import assert from 'node:assert/strict';
import { test } from 'node:test';
import { startServer } from './harness.js';

test('the till credits only a store product, to the account of the token, and within its limit', async (t) => {
    const server = await startServer(t);
    const client = server.stranger();
    const account = await client.ask('POST /accounts/accountlogin', { sessionid: '', token: 'ann' });
    [client.id, client.credential] = [account.user_id, account.credential];
    const locker = async () => (await client.ask('GET /vaults')).vaults.map(({ product_id }) => product_id);
    const before = await locker();

    const orders = [
        ['somebody', 'lantern.festival', 401],
        ['ann', 'lantern.wishes', -2], // sold for diamonds
        ['ann', 'lantern.knapsack', -3], // lies in the locker from the start
        ['ann', 'lantern.festival', 0],
        ['ann', 'lantern.festival', -3],
    ];
    for (const [token, productId, code] of orders) {
        const body = JSON.stringify({ token, productId });
        const answer = await (await fetch(`${server.url}/publisher/orders`, { method: 'POST', body })).json();
        assert.deepEqual([answer.code, 'orderId' in answer], [code, code === 0], body);
    }
    assert.deepEqual(await locker(), [...before, 'lantern.festival']);
});
