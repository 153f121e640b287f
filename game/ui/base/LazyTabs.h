#pragma once

#include "game/ui/base/UIBase.h"

/// The base of a tab holder whose pages are built when they are first chosen, and kept. Tabs count from 1.
///
///     if (ShowTab(tab)) BuildPage(tab, "UIWorkshop_TapWindow01");
class LazyTabs : public UIBase {
public:
    /// An empty holder for each tab's page.
    List<Ref<GameObject>> TapWindowList;

protected:
    /// Shows that tab's holder and hides the others. True the first time, when its page is still to be built.
    bool ShowTab(int tab);

    /// Copies a template of "UI/SubUI/" into the tab's holder. None when either is missing. The page has missed the
    /// player's data and the screen's messages: hand it what it needs.
    Ref<GameObject> BuildPage(int tab, const String& templateName);

private:
    Map<int, bool> _checkTapWindow;
};
