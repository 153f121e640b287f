#pragma once

/// Between the window system and the engine: its events go to `Input`, and what the game asks of `Input` and `Device`
/// goes to it. Only the application's loop works the pump, so a test never reaches the desktop around it.
class EventPump {
public:
    /// Once the window is open.
    static void Prepare();

    static void PostEvents();

    /// The same for a game that rests: waits up to a tenth of a second for the first event, and lets the screen go dark
    /// meanwhile. False if none came.
    static bool WaitForEvents();

    /// Text entry, keeping awake, addresses and vibration.
    static void ServeRequests();
};
