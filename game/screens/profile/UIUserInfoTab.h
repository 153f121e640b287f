/*
 * Declares the tab switcher of the profile and the buttons that stand on it. The tab buttons and
 * the switcher share the Tap values and meet through a message, so neither holds a reference to
 * the other.
 */
#pragma once

#include "game/ui/controls/SendButton.h"

class Image;
class Label;
class Sprite;

/// Switches between the two pages of the player's profile.
class UIUserInfoTab : public UIBase {
public:
    // None is 0, so a tap's value less one is its index in the lists below.
    enum class Tap { None, Profile, History };

    List<Ref<GameObject>> TapWindowList;
    // Runs parallel to TapWindowList and must be at least as long, since ChangeTap indexes both
    // with one counter.
    List<Ref<Image>> Button;
    List<Ref<Sprite>> ButtonImage; // chosen, and not

    void ChangeTap(Tap tap);
    /// Only plays the sound.
    void OnClickTap(int index);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnFirstFrame() override;

private:
    // Starts as None so that the first change to Profile counts as a change and sets up the page.
    Tap _currentTap = Tap::None;
};

class UIUserInfo_Button_Tab : public UIButtonBase {
public:
    // To be set for each button, as None matches no page.
    UIUserInfoTab::Tap Index = UIUserInfoTab::Tap::None;

protected:
    void OnClickImpl() override;
};

class UIUserInfo_Button_ChangeGreeting : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIUserInfo_Button_Collection : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIUserInfo_Button_CopyGameID : public UIButtonBase {
public:
    Ref<Label> gameId;

protected:
    void OnClickImpl() override;
};

/// Opens the ranking board.
class UIUserInfo_Button_RewardPower : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIUserProfile_Botton_ChangeUserName
    : public PopupButton<UIUserProfile_Botton_ChangeUserName, WindowUIName::ChangeNamePopUp> {};
class UIUserProfile_Button_ChangePortrait
    : public PopupButton<UIUserProfile_Button_ChangePortrait, WindowUIName::ChangeProfileHero> {};
class UIUserProfile_Button_RewardLevel
    : public PopupButton<UIUserProfile_Button_RewardLevel, WindowUIName::AccountReward> {};
