export const reply = (status, type, body) => ({ status, type, body: Buffer.from(body) });

export const jsonReply = (value, status = 200) => reply(status, 'application/json', JSON.stringify(value));

export const pageReply = (status, title) => reply(status, 'text/html', `<html><body><h1>${title}</h1></body></html>`);

export const notFound = pageReply(404, 'Not Found');

/** No connection is used twice: an HTTP library would quietly ask again if such a one broke, and hide the fault. */
export function writeHead(response, { status, type, body }) {
    response.writeHead(status, { 'Content-Type': type, 'Content-Length': body.length, Connection: 'close' });
}

export function send(response, reply) {
    writeHead(response, reply);
    response.end(reply.body);
}
