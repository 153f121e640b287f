/*
 * Drives the open requests in rounds, within a time budget for a frame or a longer one for
 * quitting.
 */
#include "engine/net/Http.h"

#include <chrono>
#include <thread>

#include "engine/net/HttpRequest.h"

using namespace std::chrono;

namespace {

constexpr auto ShareOfFrame = 4ms;

} // namespace

void Http::Update() {
    if (HttpRequest::Open().IsEmpty()) return;
    const auto deadline = steady_clock::now() + ShareOfFrame;
    bool moved;
    // Each round goes through the open requests before the clock is checked, so even a slow frame
    // advances them once.
    do {
        moved = false;
        for (const Ref<HttpRequest>& request : HttpRequest::Open()) moved |= request->Advance();
    } while (moved && steady_clock::now() < deadline);
}

void Http::Drain(float seconds) {
    const auto deadline = steady_clock::now() + duration<double>(seconds);
    // Updates before testing, so 0 seconds still gives one round.
    for (Update(); !HttpRequest::Open().IsEmpty() && steady_clock::now() < deadline; Update())
        std::this_thread::sleep_for(1ms);
}

void Http::AbortAll() {
    for (const Ref<HttpRequest>& request : HttpRequest::Open()) request->Abort();
}
