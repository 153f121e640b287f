#pragma once

#include "game/core/bus/MessageListener.h"

class Curtain;
class Msg_DeliveryData;
class Skeleton;

/// A scene's stack of screens: it makes, shows, covers and destroys them on the messages of OpenScreen.h, and locks the
/// input meanwhile. It also owns the tutorial's overlay.
///
/// A screen's object is named after its template and a counter, "UIMail_3". The events carry the template's name, the
/// back key knows the object's.
///
/// Changes overlap: each takes several frames, and the next may begin in any of them. So every delayed step asks anew
/// whether its screen is still open and what lies above it.
class UILoader : public MessageListener {
public:
    /// The game seconds until a covered screen is switched off, or a replaced one destroyed.
    static constexpr float AddHideDuration = 0.15f;

    /// Covers the change of a window. Without it there is no transition.
    Ref<Skeleton> ScreenFx;

    /// Shown between the transition's two animations.
    Ref<GameObject> Loading;

    /// "UIShop_TradeToken" for "UIShop_TradeToken_3".
    static String GetWindowName(const String& checkName);

    /// Whether there is such a screen. A miss is logged.
    static bool CheckWindow(const String& windowName);

    /// The object's name of the topmost open screen in view, or none.
    static String GetTopScreen();

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    using Arguments = List<Ref<Msg_DeliveryData>>;

    void Open(MessageID request, const String& windowName);
    Task DropPush(Arguments arguments);
    void DropAllWindows();
    void DropTopIfSwappedFor(const String& windowName);
    void PushWindow(bool popup, const String& windowName);
    Task PushStep(bool popup, String windowName, Arguments arguments);
    Ref<GameObject> CreateWindow(bool popup, const String& windowName, const Arguments& arguments);
    Arguments ClaimArguments();
    Arguments TakeArguments(const Arguments& claimed);
    void DeliverArguments(const Arguments& arguments);
    void CoverWindow(const Ref<GameObject>& window, bool byPopup);
    void ShowWindow(const Ref<GameObject>& window, bool popWindow, bool showForce);

    /// Of two buttons that both close their screen, the later must not close the one below.
    bool IsInClosedWindow(const Any& sender) const;
    void PopTop(const String& expected);
    void PopWindow(const String& checkName);
    void HideAndDestory_CurrentWindow(const Ref<GameObject>& window);
    void RevealBelow(const Ref<GameObject>& closed, bool popup);
    void PushFallback(const String& closedName, bool popup);
    void HideAndDestory(const Ref<GameObject>& window, const Callback<void()>& callBack, bool immediate);
    void DestroyWindow(const Ref<GameObject>& window);
    Task UnloadUnusedAssets(String windowName);

    void ScreenIn(const Callback<void()>& whenCovered);
    void ScreenOut();
    void OnCovered();

    void PushTutorial();
    void MoveTutorial(MessageID request);

    /// A screen that fails on a message must not leave the change half done.
    void Announce(MessageID msgID, const Any& data = nullptr);

    List<Ref<GameObject>> _windowList; // the open screens, bottom first

    /// The last of the list or, until the one below takes over, the screen that is closing.
    Ref<GameObject> _currentWindow;

    Map<Ref<GameObject>, bool> _windowPushTypes; // for every screen that exists, whether it is a popup
    Arguments _deliveryQueue;                    // for the latest push that is under way, or else for the next
    bool _queueIsClaimed = false;
    Ref<Curtain> _curtain; // with the `ScreenFx`
    List<Callback<void()>> _whenCovered;
    Ref<GameObject> _tutorial;
    int index = 0; // the screens made so far
    String _currentScene;
    bool _loadFx = false;             // the transition has covered the screen, or is about to
    bool _currentWindowPopup = false; // of the screen made last, even if that has gone
};
