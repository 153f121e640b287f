/*
 * Declares the holder of the pages and the tab buttons that choose among them. Both follow the
 * current character through `ShowsCharacter`, and they know each other only by the changed-tab
 * message, which carries the button's `Tap`.
 */
#pragma once

#include "game/screens/characters/CharacterView.h"
#include "game/ui/base/LazyTabs.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/navigation/ScreenTabs.h"

/// The six pages of the information screen. Once built, a page follows every character, also while it is hidden.
class UICharacterInfoTap : public ShowsCharacter<LazyTabs> {
public:
    using Tap = UICharacterInfoTap_Tap;

    // Names of the templates from which `BuildPage` makes the pages; the `Pages` table ties them
    // to their tabs.
    static constexpr char TapWindow1Name[] = "UICharacterInfo_TapWindow01";
    static constexpr char TapWindow2Name[] = "UICharacterInfo_TapWindow02";
    static constexpr char TapWindow3Name[] = "UICharacterInfo_TapWindow03";
    static constexpr char TapWindow4Name[] = "UICharacterInfo_TapWindow04";
    static constexpr char TapWindow5Name[] = "UICharacterInfo_TapWindow05";
    static constexpr char TapWindow6Name[] = "UICharacterInfo_TapWindow06";

    void ChangeTap(Tap tap);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateTapWindow(Tap tap);

    // Written only after a page has been shown, and compared to ignore a repeated choice.
    Tap _currentTap = Tap::None;
};

class UICommonContentNotice;

class UICharacterInfo_Button_Tap : public ShowsCharacter<SelectionTab> {
public:
    // Decides the page asked for, the help shown and whether `NoticeMark` is used.
    UICharacterInfoTap_Tap Tap = UICharacterInfoTap_Tap::None;
    Ref<UICommonContentNotice> NoticeMark; // may be none

    UICharacterInfo_Button_Tap() : ShowsCharacter(MessageID::Event_CharacterInfo_ChangedTap) {}

protected:
    void OnClickImpl() override;
    Any GetChoice() const override;
    void UpdateInfo() override;

private:
    void UpdateMark();
};
