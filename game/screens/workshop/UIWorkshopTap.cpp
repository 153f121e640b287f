/*
 * Switches the workshop's page when a tab button announces its choice, and builds a page when
 * `ShowTab` asks for it. It then sets the help page and the title to match the tab. Choosing the
 * current tab again does nothing.
 */
#include "game/screens/workshop/UIWorkshopTap.h"

#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"

using enum MessageID;

void UIWorkshopTap::AddMessageListener() {
    LazyTabs::AddMessageListener();
    AddListener(Event_Workshop_ChangedTap);
}

void UIWorkshopTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    LazyTabs::OnMessage(msgID, sender, data);
    // Data that holds no tab falls back to the current one, which `ChangeTap` ignores.
    if (msgID == Event_Workshop_ChangedTap) ChangeTap(data.As<Tap>().value_or(_currentTap));
}

void UIWorkshopTap::ChangeTap(Tap tap) {
    if (tap == _currentTap) return;
    if (ShowTab(int(tap))) CreateTapWindow(tap);
    _currentTap = tap;

    if (tap == Tap::Affiliation) SetHeader(ID_Help::ResearchHeraldry, "ui_research_heraldry");
    if (tap != Tap::ZovurariGrind) return;
    GameUtil::CheckAndGoTutorial(ID_EnterTutorial::Grind);
    SetHeader(ID_Help::FragmentDecomposition, "ui_fragment_decomposition");
}

void UIWorkshopTap::CreateTapWindow(Tap tap) {
    // Every tab other than `ZovurariGrind` gets the second window.
    const Ref<GameObject> page = BuildPage(int(tap), tap == Tap::ZovurariGrind ? TapWindow1Name : TapWindow2Name);
    if (!page) return;
    // The user data goes straight to the listeners inside the new page, not to everyone on the
    // bus.
    for (const Ref<MessageListener>& part : page->GetComponentsInChildren<MessageListener>())
        part->DirectMessage(Event_Info_UserData, this, _userData);
}

void UIWorkshopTap::SetHeader(int helpPage, const String& titleKey) {
    SendMessage(Call_Help_Index_Change, helpPage);
    SendMessage(Call_WindowBackButton_ChangeTextKey, titleKey);
}

Any UIWorkshop_Button_Tap::GetChoice() const {
    return Tap;
}

void UIWorkshop_Button_Tap::OnClickAudio() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_tab);
}
