import { readdirSync } from 'node:fs';

const folder = new URL('../features/', import.meta.url);
const files = readdirSync(folder).filter((file) => file.endsWith('.js'));
const features = await Promise.all(files.map((file) => import(new URL(file, folder))));

const gather = (kind) => features.flatMap((feature) => Object.entries(feature[kind] ?? {}));

function toRoute([name, handle], isOpen) {
    const pattern = name.replace(':id', '(?<id>-?\\d+)').replace(':key', '(?<key>[^/]+)');
    return { name, pattern: new RegExp(`^${pattern}$`), handle, isOpen };
}

export const routes = [
    ...gather('openRoutes').map((entry) => toRoute(entry, true)),
    ...gather('routes').map((entry) => toRoute(entry, false)),
];

export const commands = new Map(gather('commands'));

/** The route, with what stood in the path for its `:id` or `:key`. */
export function findRoute(method, path) {
    for (const route of routes) {
        const match = route.pattern.exec(`${method} ${path}`);
        if (match) return { ...route, id: Number(match.groups?.id), key: match.groups?.key };
    }
}
