#pragma once

/// Moves all open HTTP requests. They are made with `HttpRequest`.
class Http {
public:
    /// The frame's step. It goes on for as long as bytes are coming in, but for a few milliseconds at most.
    static void Update();

    /// For the road to quitting: blocks until no request is open, or so many seconds have passed.
    static void Drain(float seconds);

    static void AbortAll();
};
