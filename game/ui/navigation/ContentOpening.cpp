/*
 * Presents a newly available content and records that this has been done, so that later navigation
 * can go straight to it.
 */
#include "game/ui/navigation/ContentOpening.h"

#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/player/TutorialDataManager.h"
#include "game/tables/GuideTables.h"
#include "game/ui/stack/OpenScreen.h"

int GetContentRowID(Type_Contents content) {
    // The entrance borrows the fountain's row, so a lookup by its own number is avoided.
    const bool isEntrance = content == Type_Contents::Root_DailyDungeon_Treasure_Fountain;
    return int(isEntrance ? Type_Contents::DailyDungeon_Treasure_Fountain : content);
}

bool HasBeenOpened(const Ref<Table_Contents_open_info>& content) {
    return TutorialDataManager::Instance()->IsCompleteContentOpenTutorial(content->id);
}

void OpenContent(const Ref<Table_Contents_open_info>& content) {
    // Without a place to go to, the popup opens over the present screen; otherwise the navigation
    // controller receives the row's place, tooltip and tutorial and shows the popup after the
    // move.
    if (content->result_navigation < 1) {
        OpenPopup(WindowUIName::ContentsUnlock);
    } else {
        const auto request = New<Msg_NavigationGotoUnlockContents>();
        request->Navigation = Type_Navigation(content->result_navigation);
        request->Tooltip = content->tooltip_id;
        request->TutorialID = content->enter_tutorial_id;
        MessageManager::SendMessage(MessageID::Call_Navigation_GotoUnlockContents, request);
    }
    TutorialDataManager::Instance()->SetContentOpenTutorial(content->id);
}
