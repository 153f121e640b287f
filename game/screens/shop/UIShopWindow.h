#pragma once

#include "game/ui/controls/UIButtonBase.h"
#include "game/ui/navigation/ScreenTabs.h"

// The shop has no current tab: each window, button and panel follows the same message by itself.

/// Shows the window of the chosen tab.
class UIShopWindow : public UIBase {
public:
    using Tap = UIShopWindow_Tap;

    List<Ref<GameObject>> ListWindow; // in the order of the tabs

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowWindow(Tap tap);
    void HandOutUserData();
};

/// The window of one tab. It gets the player's data even before it is first switched on, and builds nothing until then.
class UIShopWindowBase : public UIBase {
public:
    virtual void UserDataSet(const Ref<Data_User>& userData);
};

/// A forced switch of tabs swallows the next ordinary one.
struct ForcedSwitch {
    bool pending = false;

    /// False for the switch that is swallowed.
    bool Admits(bool forced) { return !std::exchange(pending, forced) || forced; }
};

/// One of a row of buttons, with a face for when it is the chosen one and a face for when it is not.
class ShopTabButton : public UIButtonBase {
public:
    // Either may be none.
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    void ShowChosen(bool chosen);
};

class UIShop_Button_Tap : public ShopTabButton {
public:
    UIShopWindow_Tap Tap = UIShopWindow_Tap::Lobby;

    void SetAnalytics(UIShopWindow_Tap tap);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    UIShopWindow_Tap _curTap = UIShopWindow_Tap::Lobby;
    ForcedSwitch _isForced;
};

/// A panel outside the windows that is shown along with one tab.
class UIShopTapWindow : public MessageListener {
public:
    UIShopWindow_Tap Tap = UIShopWindow_Tap::Lobby;
    Ref<GameObject> Window;

protected:
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Follow(UIShopWindow_Tap tap);

    bool _init = false;
    ForcedSwitch _isForced;
};
