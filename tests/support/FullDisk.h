#pragma once

#include <sys/resource.h>

#include <csignal>

/// For as long as it lives, no file of this process grows beyond so many bytes.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) : _earlierHandler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &_earlierLimit);
        const rlimit limit{bytes, _earlierLimit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    FullDisk(const FullDisk&) = delete;
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &_earlierLimit);
        std::signal(SIGXFSZ, _earlierHandler);
    }

private:
    void (*_earlierHandler)(int);
    rlimit _earlierLimit{};
};
