import { closeSync, existsSync, fdatasyncSync, openSync, readFileSync, renameSync, writeFileSync } from 'node:fs';

/** All that outlives a restart; plain data, each part by id. */
export const state = { accounts: {}, players: {}, guilds: {} };

let file;

/** Ids come from requests, so "constructor" must find nothing. */
export const lookUp = (part, id) => (Object.hasOwn(part, id) ? part[id] : undefined);

export function loadState(path) {
    file = path;
    if (!existsSync(file)) return;
    try {
        Object.assign(state, JSON.parse(readFileSync(file, 'utf8')));
    } catch (cause) {
        throw new Error(`${file} cannot be read; mend it, or delete it to start afresh`, { cause });
    }
}

/** The file is whole at any moment, however the process or the machine ends. */
export function saveState() {
    if (!file) return;
    writeFileSync(`${file}.new`, JSON.stringify(state, null, 1));
    const written = openSync(`${file}.new`);
    fdatasyncSync(written);
    closeSync(written);
    renameSync(`${file}.new`, file);
}
