import { allDifferent, isRecord } from './lists.js';

export const Code = {
    Unauthorized: 401,
    ServerError: 500,
    Maintenance: 503,
    Unknown: -1,
    WrongData: -2,
    NotNow: -3, // well formed, but not earned yet or already done; unlike the two above it does not end the game
    BlockedUser: -12,
    NameTaken: -22,
    NotEnoughGold: -102,
    NotEnoughCash: -103,
    NotEnoughHeart: -104,
    NotEnoughItem: -107,
    NotEnoughPCash: -116,
    HeroAtMaximum: -621,
    AlreadyEquipped: -623,
    HeroLevelTooLow: -624,
    DoesNotFit: -626,
    EquipmentAtMaximum: -627,
};

/** Ends a request with a code. The reason is for the developer, and stays on the server. */
export class Refusal extends Error {
    constructor(reason, code) {
        super(reason);
        this.code = code;
    }
}

/** Gives the value back, or refuses if it is false or missing. */
export function demand(value, reason, code = Code.NotNow) {
    if (!value) throw new Refusal(reason, code);
    return value;
}

/** For what an id in a request must name. */
export const known = (value, what) => demand(value, `no such ${what}`, Code.WrongData);

function valid(value, isValid, expected) {
    demand(isValid, `${JSON.stringify(value)} is not ${expected}`, Code.WrongData);
    return value;
}

// Each of these gives back a value from a request if it is of that kind.
export const flag = (value) => valid(value, typeof value === 'boolean', 'a flag');
export const record = (value) => valid(value, isRecord(value), 'a record');
export const oneOf = (value, choices) => valid(value, choices.includes(value), `one of ${choices}`);
export const different = (values) => valid(values, allDifferent(values), 'free of repeats');

export function integer(value, least = 0, most = 2 ** 31 - 1) {
    return valid(value, Number.isInteger(value) && least <= value && value <= most, `from ${least} to ${most}`);
}

export function text(value, least = 0, most = Infinity) {
    const fits = typeof value === 'string' && least <= value.length && value.length <= most;
    return valid(value, fits, `a text of ${least} to ${most} characters`);
}

export function list(value, least = 0, most = Infinity) {
    const fits = Array.isArray(value) && least <= value.length && value.length <= most;
    return valid(value, fits, `a list of ${least} to ${most} entries`);
}
