import { createHash, randomInt } from 'node:crypto';
import { sum } from './lists.js';

/** Rates are parts of this. */
export const Certain = 10000;

let seed = randomInt(2 ** 32);
let draws = 0;

export function seedChance(value) {
    seed = value;
    draws = 0;
}

/** From 0 up to, but without, 1. */
const next = () => createHash('sha256').update(`${seed}:${draws++}`).digest().readUInt32BE() / 2 ** 32;

export const happens = (parts, whole = Certain) => next() * whole < parts;

/** Both ends are included. */
export const between = (low, high) => low + Math.floor(next() * (high - low + 1));

export function pick(list, weightOf = () => 1) {
    let left = next() * sum(list, weightOf);
    return list.find((entry) => (left -= weightOf(entry)) < 0);
}

/** As many different entries as asked for, or as have a weight. */
export function pickSome(list, count, weightOf = () => 1) {
    const picked = [];
    for (let left = list.filter(weightOf); left.length > 0 && picked.length < count;) {
        picked.push(pick(left, weightOf));
        left = left.filter((entry) => entry !== picked.at(-1));
    }
    return picked;
}
