import { readFileSync, realpathSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';
import { notFound, reply } from './replies.js';

/** No path and no link leads out of the folder. */
function readWithin(folder, path) {
    const file = realpathSync(join(folder, path));
    if (!file.startsWith(realpathSync(folder) + sep)) throw new Error(`${path} lies outside`);
    return readFileSync(file);
}

/** With its style sheets written in, since the client's web view fetches none. */
function readPage(folder, path) {
    const style = (_, name) => `<style>\n${readWithin(folder, join(dirname(path), name))}</style>`;
    return String(readWithin(folder, path)).replace(/<link rel="stylesheet" href="([^"]+)">/g, style);
}

export function answerContent(folder, address) {
    try {
        const path = decodeURIComponent(address);
        if (path.endsWith('.html')) return reply(200, 'text/html', readPage(folder, path));
        return reply(200, 'application/octet-stream', readWithin(folder, path));
    } catch {
        return notFound;
    }
}
