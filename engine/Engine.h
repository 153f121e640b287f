#pragma once

/// The frame, and the life of everything in it.
class Engine {
public:
    /// Runs one frame that stands for so many seconds of real time.
    static void Step(float realSeconds);

    /// Destroys every object and stops all that runs; the next frame begins a fresh world.
    static void Shutdown();
};
