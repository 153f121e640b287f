/*
 * Keeps the frame number, the time scale and both clocks in one static state, which `BeginFrame`
 * moves on and the getters only read.
 */
#include "engine/task/Time.h"

#include <algorithm>

namespace {

struct ClockState {
    float delta = 0;
    double now = 0;
};

struct {
    ClockState clocks[2];
    float scale = 1;
    int frame = 0;
} state;

ClockState& StateOf(Clock clock) {
    return state.clocks[clock == Clock::Real];
}

} // namespace

float Time::GetDelta(Clock clock) {
    return StateOf(clock).delta;
}

double Time::GetNow(Clock clock) {
    return StateOf(clock).now;
}

int Time::GetFrame() {
    return state.frame;
}

float Time::GetScale() {
    return state.scale;
}

void Time::SetScale(float scale) {
    // For not-a-number `std::max` gives its first argument, so the 0 has to stand first.
    state.scale = std::min(std::max(0.0f, scale), LargestScale);
}

bool Time::HasReached(double moment, Clock clock) {
    return GetNow(clock) >= moment - Slack;
}

void Time::BeginFrame(float realSeconds) {
    ++state.frame;
    StateOf(Clock::Real).delta = std::clamp(realSeconds, 0.0f, LongestFrame);
    // Scaled after the clamp: 0.5 s at scale 2 counts as 0.1 s real and 0.2 s game.
    StateOf(Clock::Game).delta = GetDelta(Clock::Real) * state.scale;
    for (ClockState& clock : state.clocks) clock.now += clock.delta;
}

void Time::Reset() {
    state = {};
}
