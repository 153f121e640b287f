#pragma once

#include "engine/object/Callback.h"
#include "engine/object/String.h"

/// The way to the phone's own code and back. Only texts cross it.
class NativeCode {
public:
    /// Gets the name of a static method and its one argument, and gives the result, if there is one.
    using Class = Callback<String(const String& method, const String& text)>;

    /// Makes a class known for all runs of the program.
    static void Provide(const String& className, const Class& methods);

    /// Blocks until the method returns. Throws `MissingMember` where the program has no such class.
    static String Call(const String& className, const String& method, const String& text);

    /// For the native code: calls a method of the active object of that name in the next frame, in the order of
    /// sending.
    static void SendToObject(const String& objectName, const String& method, const String& text);

    /// For a view of the native code that lies over the game: until the handler's owner is destroyed, the back key goes
    /// to the latest such handler, and the game hears nothing of it.
    static void ClaimBackKey(const Callback<void()>& handler);

    /// For `Input`. False where nobody has claimed the key.
    static bool OfferBackKey();
};
