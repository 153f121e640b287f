import { readFileSync, realpathSync } from 'node:fs';
import { join, sep } from 'node:path';
import { notFound, reply } from './replies.js';

/** A file from within the folder; no path and no link leads out of it. */
export function answerContent(folder, path) {
    try {
        const file = realpathSync(join(folder, decodeURIComponent(path)));
        if (!file.startsWith(realpathSync(folder) + sep)) return notFound;
        return reply(200, 'application/octet-stream', readFileSync(file));
    } catch {
        return notFound;
    }
}
