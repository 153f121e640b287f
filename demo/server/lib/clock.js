import { randomBytes } from 'node:crypto';

export const Minute = 60;
export const Hour = 60 * Minute;
export const Day = 24 * Hour;

let skipped = 0;

/** Seconds since 1970. */
export const now = () => Math.floor(Date.now() / 1000) + skipped;

export function skipTime(seconds) {
    skipped += seconds;
}

export const secondsUntil = (time) => Math.max(time - now(), 0);

const dateOf = (time) => new Date(time * 1000);
const zoneOffset = (time) => -dateOf(time).getTimezoneOffset() * Minute;

// Days, weeks and months are numbered through, and change at the machine's midnight; weeks on Monday.
export const dayOf = (time) => Math.floor((time + zoneOffset(time)) / Day);
export const weekOf = (time) => Math.floor((dayOf(time) + 3) / 7);
export const monthOf = (time) => dateOf(time).getFullYear() * 12 + dateOf(time).getMonth();
export const hourOf = (time) => dateOf(time).getHours();
export const today = () => dayOf(now());

/** As "2024-05-01T09:30:00+09:00". */
export function dateText(time) {
    const offset = zoneOffset(time);
    const local = dateOf(time + offset)
        .toISOString()
        .slice(0, 19);
    return `${local}${offset < 0 ? '-' : '+'}${dateOf(Math.abs(offset)).toISOString().slice(11, 16)}`;
}

/** The first and the last second of the present month, as date texts. */
export function thisMonth() {
    const start = (month) => new Date(Math.floor(month / 12), month % 12).getTime() / 1000;
    const month = monthOf(now());
    return { from: dateText(start(month)), until: dateText(start(month + 1) - 1) };
}

/** Whether the present lies between two date texts. */
export const isRunning = (from, until) => Date.parse(from) <= now() * 1000 && now() * 1000 <= Date.parse(until);

/** 24 hexadecimal digits. The client reads the first eight as the time of making. */
export const newId = (time = now()) => time.toString(16).padStart(8, '0') + randomBytes(8).toString('hex');
