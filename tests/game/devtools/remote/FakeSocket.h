#pragma once

#include "engine/net/Tcp.h"

/// A connection whose other end is the test, and which moves only so many bytes in one call.
class FakeSocket : public TcpSocket {
public:
    std::string incoming;
    std::string outgoing;
    size_t pieceSize = 3;
    bool hangsUp = false; // once all has been read
    bool refusesWrites = false;

    bool IsConnected() const override { return _open; }
    void Close() override { _open = false; }

    int Read(const Bytes& buffer, int start) override {
        if (incoming.empty() && hangsUp) Close();
        const auto room = buffer.View().subspan(start);
        const size_t count = incoming.copy(reinterpret_cast<char*>(room.data()), std::min(room.size(), pieceSize));
        incoming.erase(0, count);
        return int(count);
    }

    int Write(const Bytes& bytes, int start) override {
        if (refusesWrites) {
            Close();
            throw SocketError("Broken pipe");
        }
        const std::string_view piece = AsText(bytes).substr(start, pieceSize);
        outgoing += piece;
        return int(piece.size());
    }

private:
    bool _open = true;
};
