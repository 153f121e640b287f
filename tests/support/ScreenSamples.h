#pragma once

#include <functional>

#include "game/player/Data_User.h"
#include "game/ui/stack/OpenScreen.h"

/// The arguments with which the test of all screens opens one, for the player of `DemoPlayer()`. A screen without a
/// sample gets none. It stands at the top of the screen's own test file:
///
///     const ScreenSample pad(WindowUIName::NumberPad, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
///         return {{MessageID::Call_NumberPad_SetNumber, user->Level}};
///     });
class ScreenSample {
public:
    /// May also change the player, so that there is something to show.
    using Arguments = std::function<List<ScreenMessage>(const Ref<Data_User>& user)>;

    ScreenSample(const char* screen, Arguments arguments);

    static List<ScreenMessage> For(const String& screen, const Ref<Data_User>& user);
};

/// Of all screens that have a template.
std::vector<std::string> ScreenNames();
