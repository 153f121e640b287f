/*
 * Opens the content download screen at the first awakening only: the Intro flag is tested, then
 * set, so later awakenings return early.
 */
#include "game/screens/download/ContentCheckEntry.h"

#include "game/core/UIStateInfoManager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

void ContentCheckEntry::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (UIStateInfoManager::ContainsKey(UIStateInfoManager::Key::Intro)) return;
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Intro, true);
    OpenScreen(WindowUIName::ContentsDownload);
}
