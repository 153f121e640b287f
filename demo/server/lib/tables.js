import { existsSync, readFileSync } from 'node:fs';
import { known } from './refusals.js';

const folder = new URL('../../content/tables/', import.meta.url);
const loaded = new Map();

/** Stands behind every row, so that an empty cell and a column that is left out both read as 0. */
const emptyRow = new Proxy({}, { get: () => 0 });

/** Spreadsheet programs put some cells between quotation marks, and double those within. */
const unquote = (cell) => (cell.startsWith('"') ? cell.slice(1, -1).replaceAll('""', '"') : cell);

export function parseTable(text) {
    const lines = text.replace(/^\uFEFF/, '').split(/\r?\n/);
    const [fields, ...rows] = lines.filter((line) => /[^,]/.test(line)).map((line) => line.split(',').map(unquote));
    return rows.map((cells) => {
        const values = cells.map((cell, column) => [fields[column], /^-?\d*$/.test(cell) ? Number(cell) : cell]);
        return Object.setPrototypeOf(Object.fromEntries(values), emptyRow);
    });
}

function readTable(name) {
    const file = new URL(`${name}.csv`, folder);
    return existsSync(file) ? parseTable(readFileSync(file, 'utf8')) : [];
}

/** The rows of one of the game's tables, or only those with these values: `rows('Stage', { world_id: 1 })`. */
export function rows(name, values = {}) {
    if (!loaded.has(name)) loaded.set(name, readTable(name));
    const wanted = Object.entries(values);
    return loaded.get(name).filter((row) => wanted.every(([field, value]) => row[field] === value));
}

export const findRow = (name, values) => rows(name, values)[0];

/** The row that a request names; without it the request is refused. */
export const namedRow = (name, values) => known(findRow(name, values), `row in ${name}: ${JSON.stringify(values)}`);

/** The numbers in a cell like "4#5#6". */
export const numbersIn = (cell) => String(cell).split('#').map(Number);
