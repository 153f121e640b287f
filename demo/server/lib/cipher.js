import { createCipheriv, createDecipheriv } from 'node:crypto';

const vector = Buffer.alloc(16);
let key;

/** The key is the 32 characters themselves, not the bytes that their digits spell. */
export function useKey(text) {
    key = Buffer.from(text);
    if (key.length !== 32) throw new Error('The key must have 32 characters');
}

export function encrypt(value) {
    const cipher = createCipheriv('aes-256-cbc', key, vector);
    return Buffer.concat([cipher.update(JSON.stringify(value)), cipher.final()]).toString('base64');
}

export function decrypt(text) {
    const bytes = Buffer.from(text, 'base64');
    if (bytes.toString('base64') !== text) throw new Error('not Base64 in one padded line');
    const cipher = createDecipheriv('aes-256-cbc', key, vector);
    return JSON.parse(Buffer.concat([cipher.update(bytes), cipher.final()]));
}
