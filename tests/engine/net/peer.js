// The other end of the HTTP and WebSocket tests, with the faults that real servers have.
// Given a folder, it speaks TLS with a certificate for "localhost" that it makes there.
'use strict';
const { execFileSync } = require('node:child_process');
const crypto = require('node:crypto');
const fs = require('node:fs');
const http = require('node:http');
const https = require('node:https');

let dripping;

const pages = {
    '/echo': (request, response, body) => response.end(
        [`${request.method} ${request.url}`, ...request.rawHeaders, body].join('|')),
    '/print': (request, response, body) => { console.log(body); response.end(); },
    '/maintenance': (request, response) => response.writeHead(503).end('back at noon'),
    '/redirect': (request, response, body, query) => response.writeHead(302, { Location: query }).end('moved'),
    '/circle': (request, response) => response.writeHead(302, { Location: '/circle' }).end(),
    '/large': (request, response) => response.end(Buffer.alloc(32 << 20, 'abcdefg')),
    '/silent': () => {},
    '/hang-up': request => request.socket.destroy(),
    '/cut-headers': request => request.socket.end('HTTP/1.1 200 OK\r\nServer: peer\r\nContent-Le'),
    '/cut-body': request => request.socket.end('HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf'),
    '/cut-chunks': request => request.socket.end('HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n4\r\nhalf\r\n'),

    // A quarter at once, and another each time that /drop is asked for.
    '/drip': (request, response) => (dripping = response.writeHead(200, { 'Content-Length': 16 })).write('drip'),
    '/drop': (request, response) => { dripping.write('drop'); response.end(); },

    '/slow': (request, response) => {
        let left = 30;
        const timer = setInterval(() => left-- > 0 ? response.write('.') : (clearInterval(timer), response.end()), 50);
    },
};

function serve(request, response) {
    const [path, query] = request.url.split('?');
    const pieces = [];
    request.on('data', piece => pieces.push(piece)).on('end', () => {
        const page = pages['/' + path.split('/')[1]];
        if (page) page(request, response, Buffer.concat(pieces).toString(), query);
        else response.writeHead(404).end('no such page');
    });
}

const [CONTINUATION, TEXT, BINARY, CLOSE, PING, PONG] = [0, 1, 2, 8, 9, 10];

function frame(kind, content, last = true) {
    const payload = Buffer.from(content);
    const head = Buffer.alloc(payload.length < 126 ? 2 : payload.length < 65536 ? 4 : 10);
    head[0] = (last ? 128 : 0) | kind;
    head[1] = { 2: payload.length, 4: 126, 10: 127 }[head.length];
    if (head.length === 4) head.writeUInt16BE(payload.length, 2);
    if (head.length === 10) head.writeUInt32BE(payload.length, 6);
    return Buffer.concat([head, payload]);
}

function readFrames(socket, onFrame) {
    let bytes = Buffer.alloc(0);
    socket.on('data', piece => {
        bytes = Buffer.concat([bytes, piece]);
        while (bytes.length >= 2) {
            const short = bytes[1] & 127;
            const start = short < 126 ? 6 : short === 126 ? 8 : 14;
            if (bytes.length < start) return;
            const end = start + (short < 126 ? short : short === 126 ? bytes.readUInt16BE(2) : bytes.readUInt32BE(6));
            if (bytes.length < end) return;
            const mask = bytes.subarray(start - 4, start);
            onFrame(bytes[0] & 15, bytes.subarray(start, end).map((byte, i) => byte ^ mask[i % 4]), bytes[0] >= 128);
            bytes = bytes.subarray(end);
        }
    });
}

// Sends every message back, and prints the short texts and the closing code.
function echo(socket) {
    readFrames(socket, (kind, payload, last) => {
        if (kind === TEXT && payload.length < 100) console.log(`text ${payload}`);
        if (kind === CLOSE) console.log(`close ${payload.readUInt16BE(0)}`);
        if (kind === PONG) socket.write(frame(TEXT, `pong ${payload}`));
        else socket.write(frame(kind === PING ? PONG : kind, payload, last));
        if (kind === CLOSE) socket.end();
    });
}

const channels = {
    '/echo': echo,
    '/greet': (socket, request) => {
        socket.write(Buffer.concat([
            frame(TEXT, request.headers.host, false), frame(PING, 'there?'), frame(CONTINUATION, request.url)]));
        echo(socket);
    },
    '/burst': socket => {
        socket.write(Buffer.concat(['1', '2', '3'].map(text => frame(TEXT, text))));
        echo(socket);
    },
    '/dismiss': socket => {
        socket.write(frame(BINARY, 'no text'));
        socket.write(frame(TEXT, 'bye'));
        socket.write(frame(CLOSE, [4001 >> 8, 4001 & 255, ...Buffer.from('kicked')]));
        socket.on('data', () => socket.end());
    },
    '/cut': socket => socket.end(Buffer.concat([frame(TEXT, 'whole'), frame(TEXT, 'only a part').subarray(0, 6)])),
    '/bad-text': socket => socket.end(frame(TEXT, [0xff])),
    '/deaf': () => {},
    '/linger': socket => socket.write(frame(CLOSE, [])),
};

function upgrade(request, socket) {
    socket.on('error', () => {});
    const path = request.url.split('?')[0];
    if (path === '/silent') return;
    if (!channels[path]) return socket.end('HTTP/1.1 403 Forbidden\r\nContent-Length: 0\r\n\r\n');
    const accept = crypto.createHash('sha1')
        .update(request.headers['sec-websocket-key'] + '258EAFA5-E914-47DA-95CA-C5AB0DC85B11').digest('base64');
    socket.write('HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n' +
        `Sec-WebSocket-Accept: ${accept}\r\n\r\n`);
    channels[path](socket, request);
}

function makeCertificate(folder) {
    const [key, cert] = [`${folder}/key.pem`, `${folder}/certificate.pem`];
    execFileSync('openssl', ['req', '-x509', '-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:P-256', '-nodes',
        '-subj', '/CN=localhost', '-addext', 'subjectAltName=DNS:localhost', '-keyout', key, '-out', cert],
        { stdio: 'ignore' });
    return { key: fs.readFileSync(key), cert: fs.readFileSync(cert) };
}

const server = process.argv[2] ? https.createServer(makeCertificate(process.argv[2])) : http.createServer();
server.on('request', serve).on('upgrade', upgrade);
server.listen(0, '127.0.0.1', () => console.log(`listening on ${server.address().port}`));
