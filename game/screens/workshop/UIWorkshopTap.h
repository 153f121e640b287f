/*
 * Declares the workshop's tab switcher and the button that drives it. The two meet only through
 * `Event_Workshop_ChangedTap`: the button sends its choice, and the switcher turns it into a page
 * and a header.
 */
#pragma once

#include "game/ui/base/LazyTabs.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/navigation/ScreenTabs.h"

/// Marks the workshop's screen.
class UIWorkshop : public UIBase {};

/// Switches between the grinder and the rune research.
class UIWorkshopTap : public LazyTabs {
public:
    using Tap = UIWorkshopTap_Tap;

    static constexpr char TapWindow1Name[] = "UIWorkshop_TapWindow01";
    static constexpr char TapWindow2Name[] = "UIWorkshop_TapWindow02";

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ChangeTap(Tap tap);
    void CreateTapWindow(Tap tap);
    void SetHeader(int helpPage, const String& titleKey);

    // Starts as `None`, so that the first real choice differs from it and is carried out.
    Tap _currentTap = Tap::None;
};

class UIWorkshop_Button_Tap : public SelectionTab {
public:
    UIWorkshopTap_Tap Tap = UIWorkshopTap_Tap::None;

    UIWorkshop_Button_Tap() : SelectionTab(MessageID::Event_Workshop_ChangedTap) {}

protected:
    void OnClickAudio() override;
    Any GetChoice() const override;
};
