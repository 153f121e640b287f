export const sum = (list, valueOf = (value) => value) => list.reduce((total, entry) => total + valueOf(entry), 0);

export const times = (count, make) => Array.from({ length: count }, (_, index) => make(index));

export const without = (list, unwanted) => list.filter((entry) => entry !== unwanted);

export const allDifferent = (list) => new Set(list).size === list.length;

/** A new record with only these fields. */
export const only = (record, ...names) => Object.fromEntries(names.map((name) => [name, record[name]]));

export const isRecord = (value) => typeof value === 'object' && value !== null && !Array.isArray(value);
