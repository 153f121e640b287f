/*
 * Switches between holders and fills them on demand; tabs count from 1 and the list from 0, so tab
 * 3 is TapWindowList[2].
 */
#include "game/ui/base/LazyTabs.h"

#include "engine/scene/Template.h"
#include "game/content/ResourceLoad.h"

bool LazyTabs::ShowTab(int tab) {
    for (int index = 0; index < TapWindowList.Count(); ++index) TapWindowList[index]->SetActive(index == tab - 1);
    // A tab without a holder is not recorded as shown.
    return TapWindowList.HasIndex(tab - 1) && _checkTapWindow.TryAdd(tab, true);
}

Ref<GameObject> LazyTabs::BuildPage(int tab, const String& templateName) {
    const Template page = ResourceLoad::GetSubUI(templateName);
    return page && TapWindowList.HasIndex(tab - 1) ? Instantiate(page, TapWindowList[tab - 1]) : nullptr;
}
