#pragma once

#include <cstdlib>

#include "engine/object/String.h"
#include "tests/support/ChildServer.h"
#include "tests/support/TempFolder.h"

constexpr const char* PeerScript = SOURCE_FOLDER "/tests/engine/net/peer.js";

/// The peer behind TLS, with a certificate for "localhost" that no authority has signed.
struct SecurePeer {
    std::string GetCertificate() const { return folder.GetPath() / "certificate.pem"; }
    std::string GetUrlByName(const std::string& path, const std::string& scheme) const {
        return fmt::format("{}://localhost:{}{}", scheme, server.GetPort(), path);
    }

    TempFolder folder;
    ChildServer server{{"node", PeerScript, folder.GetPath()}};
};

/// A variable of the environment, for as long as this object lives.
class TempVariable {
public:
    TempVariable(const char* name, const std::string& value) : _name(name), _earlier(std::getenv(name)) {
        setenv(name, value.c_str(), true);
    }
    TempVariable(const TempVariable&) = delete;
    ~TempVariable() { _earlier.IsNone() ? unsetenv(_name) : setenv(_name, _earlier.Str().c_str(), true); }

private:
    const char* _name;
    String _earlier;
};
