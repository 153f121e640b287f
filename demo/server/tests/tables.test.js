import assert from 'node:assert/strict';
import { test } from 'node:test';
import { parseTable } from '../lib/tables.js';

test('a table reads the same once a spreadsheet program has saved it', () => {
    const rowsOf = (text) => parseTable(text).map((row) => ({ ...row }));
    const rows = [{ id: 7, name: 'potion' }, { id: 8, name: 'the "best"' }];
    assert.deepEqual(rowsOf('id,name\n7,potion\n\n8,the "best"\n'), rows);
    assert.deepEqual(rowsOf('\uFEFF"id","name"\r\n7,"potion"\r\n,\r\n8,"the ""best"""\r\n'), rows);
});
