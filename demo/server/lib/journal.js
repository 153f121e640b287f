let entries;

/** Only tests ask for it, so a server that is played on keeps nothing. */
export function keepJournal() {
    entries = [];
}

export function note(entry) {
    entries?.push(entry);
    return entry;
}

export const readJournal = () => entries;
