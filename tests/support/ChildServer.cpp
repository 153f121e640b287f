/*
 * Starts a program as a child process, learns its port from its first line of output and ends it
 * with SIGKILL. The constructor makes the output file before it forks, as the child needs the
 * descriptor. If no port comes, it releases both itself, since no destructor runs after a
 * constructor that throws. A `_process` of -1 means that nothing is left to kill.
 */
#include "tests/support/ChildServer.h"

#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <thread>

#include "engine/object/Error.h"

using namespace std::chrono;

namespace {

pid_t Spawn(std::vector<std::string>& command, int output) {
    std::vector<char*> words;
    for (std::string& word : command) words.push_back(word.data());
    words.push_back(nullptr);

    const pid_t parent = getpid();
    if (const pid_t child = fork(); child != 0) return child;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    // Had the parent died before `prctl`, no signal would come; a changed parent ID gives that
    // away.
    if (getppid() == parent && dup2(output, STDOUT_FILENO) >= 0) execvp(words[0], words.data());
    _exit(127);
}

} // namespace

// It prints into a file in memory, since a pipe that nobody reads would stop it once it is full.
ChildServer::ChildServer(std::vector<std::string> command)
    : _output(memfd_create("output", MFD_CLOEXEC)), _process(Spawn(command, _output)) {
    _port = AwaitPort();
    if (_port > 0) return;
    Kill();
    close(_output);
    throw Error(fmt::format("\"{}\" did not tell its port", fmt::join(command, " ")));
}

ChildServer::~ChildServer() {
    Kill();
    close(_output);
}

std::string ChildServer::GetUrl(const std::string& path, const std::string& scheme) const {
    return fmt::format("{}://127.0.0.1:{}{}", scheme, _port, path);
}

std::string ChildServer::GetOutput() const {
    std::string output;
    char piece[4096];
    // `pread` leaves the file offset alone, which the child shares and writes at.
    for (ssize_t count; (count = pread(_output, piece, sizeof piece, std::ssize(output))) > 0;)
        output.append(piece, count);
    return output;
}

void ChildServer::Kill() {
    if (_process <= 0) return;
    kill(_process, SIGKILL);
    waitpid(std::exchange(_process, -1), nullptr, 0);
}

int ChildServer::AwaitPort() {
    for (const auto deadline = steady_clock::now() + 30s; _process > 0 && steady_clock::now() < deadline;) {
        const std::string output = GetOutput();
        if (const size_t end = output.find('\n'); end != output.npos) {
            const std::string line = output.substr(0, end);
            // In "port 8123" the last non-digit is at index 4, so `atoi` reads "8123"; a line
            // without digits at its end gives 0.
            return std::atoi(line.c_str() + (line.find_last_not_of("0123456789") + 1));
        }
        // A child that has ended is reaped here and its ID may be reused, so `Kill` must no longer
        // see it.
        if (waitpid(_process, nullptr, WNOHANG) != 0) _process = -1;
        std::this_thread::sleep_for(2ms);
    }
    return 0;
}
