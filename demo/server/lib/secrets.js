import { createHash, randomBytes } from 'node:crypto';

/** Only this is kept of a credential or a token, so that the state file lets nobody in. */
export const digest = (secret) => createHash('sha256').update(secret).digest('hex');

export const newSecret = () => randomBytes(24).toString('hex');
