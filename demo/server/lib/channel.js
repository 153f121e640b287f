/** The open sockets of the lobby channel; each has its player's id in `data.userId`. */
export const sockets = new Set();

const socketsOf = (userId) => [...sockets].filter((socket) => socket.data.userId === userId);

export function push(userId, event, ...values) {
    for (const socket of socketsOf(userId)) socket.emit(event, ...values);
}

export function disconnect(userId) {
    for (const socket of socketsOf(userId)) socket.disconnect(true);
}
