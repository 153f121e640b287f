// The other end of the Socket.IO tests: the real server library, with a quick heartbeat.
'use strict';
const http = require('node:http');
const { Server } = require('../../../demo/server/node_modules/socket.io');

const server = http.createServer();
new Server(server, { path: '/door/', transports: ['websocket'], pingInterval: 100, pingTimeout: 2000 })
    .use((socket, next) => next(socket.handshake.query.token === 'a b&c' ? undefined : new Error('wrong token')))
    .on('connection', socket => {
        let beats = 0;
        socket.conn.on('heartbeat', () => socket.emit('beat', ++beats));
        socket.on('echo', (...values) => values.pop()(...values));
        socket.on('tell', (...values) => socket.emit('told', ...values));
        socket.on('garble', () => socket.conn.write('2["told",'));
        socket.on('cut', () => socket.conn.transport.socket.terminate());
        socket.on('fall silent', () => (socket.conn.transport.send = socket.conn.transport.close = () => {}));
        socket.on('dismiss', () => socket.disconnect(true));
        socket.on('disconnect', reason => console.log(reason));
    });
server.listen(0, '127.0.0.1', () => console.log(server.address().port));
