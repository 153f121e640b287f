#pragma once

#include <string>
#include <vector>

#include "engine/object/Any.h"
#include "tests/support/ChildServer.h"

/// A fresh game server (demo/server) with seeded chance. Point the client at it with the setting "server" = `GetUrl()`.
///
/// The calls below block until the server has done them, step no frame, and throw if it cannot. Changes are JSON that
/// is worked in field by field, as `R"({"gold": 0, "heroes": {"1": {"level": 5}}})"`; `null` takes a field away.
/// demo/server/game/players.js shows a player's fields, and settings.js beside it the settings.
class StandInServer {
public:
    /// What goes wrong with a request. A guild command knows `Delay` and `Code`, and loses its connection for any
    /// other.
    struct Fault {
        enum Kind {
            Closed,      // the connection ends without an answer
            CutShort,    // it ends in the middle of the answer
            BadGateway,  // 502
            Unavailable, // 503 with an HTML page
            HalfBody,    // a complete exchange that holds only the first half of the body
            WrongCipher, // status 0 with a text that does not decipher
            Code,        // HTTP 200 with `status` as the result code
            HttpStatus,  // `status` as both the HTTP status and the result code
            Delay,       // the right answer, `seconds` late
        };

        Kind kind;
        int count = 1; // of requests in a row

        /// Whether the server does what was asked before the fault strikes. After the first three kinds, the same
        /// request sent again then gets the lost answer, and is not applied twice.
        bool applied = false;

        int status = 0;
        float seconds = 0;
    };

    struct Request {
        std::string method;       // "EMIT" for a guild command
        std::string path;         // below "/api", as "/user/login"; or "guild/chat", or "/content/<file>"
        Map<String, Any> headers; // by their names in lower case
        Any body;                 // deciphered, as untyped JSON; a command's arguments are a list
        std::optional<int> code;  // the server's own verdict; none while it has not come to one
    };

    /// Further options of the server, as `{"--content", folder}` or `{"--state", file}`.
    explicit StandInServer(const std::vector<std::string>& options = {});

    /// Without a slash at the end. The API is under "/api", the lobby under "/lobby/", files under "/content/".
    std::string GetUrl() const { return _server.GetUrl(""); }

    /// All that the server keeps of a player, as untyped JSON, or what stands at a path like "heroes/1/level" in it
    /// (none if nothing does). Without an id it is the player of the newest account.
    Any GetPlayer(const std::string& path = "", const std::string& userId = "") const;

    /// 0 where nothing stands, as for an item that the player never had.
    int GetNumber(const std::string& path, const std::string& userId = "") const;

    /// None of these three tells the client.
    void ChangePlayer(const std::string& changes, const std::string& userId = "");
    void ChangeNewPlayers(const std::string& changes);
    void ChangeSettings(const std::string& changes);

    /// Puts the server's clock forward.
    void SkipTime(int seconds);

    /// To all who are connected to the lobby; the values are a JSON array.
    void Push(const std::string& event, const std::string& values);
    int CountLobbyConnections() const;

    /// In the order of their arrival, spoilt ones too; with a path, only those to it.
    std::vector<Request> GetRequests(const std::string& path = "") const;

    /// For the next requests to this path, or to any if it is empty. Faults wait in the order in which they are given.
    void InjectFault(const std::string& path, const Fault& fault);

    /// Ends it without warning; its port then refuses connections.
    void Kill() { _server.Kill(); }

private:
    Any Control(const std::string& action, const std::string& json = "{}") const;

    ChildServer _server;
};
