#pragma once

#include <sys/types.h>

#include <string>
#include <vector>

/// A server in a process of its own, which ends with this object, or with the test program should that crash.
/// It must pick a free port on 127.0.0.1 and, once it listens, print a first line that ends in the port's number.
class ChildServer {
public:
    /// The program, which is looked for on the path, and its arguments. Throws if it tells no port.
    explicit ChildServer(std::vector<std::string> command);
    ChildServer(const ChildServer&) = delete;
    ~ChildServer();

    int GetPort() const { return _port; }
    std::string GetUrl(const std::string& path, const std::string& scheme = "http") const;

    /// All that it has printed so far.
    std::string GetOutput() const;

    /// Ends it without warning; its port then refuses connections.
    void Kill();

private:
    int AwaitPort();

    int _output = -1;
    pid_t _process = -1;
    int _port = 0;
};
