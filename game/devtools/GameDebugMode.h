#pragma once

#include "engine/math/Geometry.h"
#include "game/core/bus/MessageListener.h"

class Data_Option;

/// The testers' menu over the game. Three fingers open it, or F12; the game's widgets are locked until it is closed.
class GameDebugMode : public MessageListener {
public:
    enum class MenuType { Hide, Show_Main, Show_LogView };

    static constexpr int ShowTouchCount = 3;

    /// `size` is that on a screen of 1280 pixels across.
    static int GetFontSize(int size);
    // From shares of the screen; the second counts from its middle.
    static Rect GetRect(float x, float y, float width, float height);
    static Rect GetRect_Center(float x, float y, float width, float height);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    bool AreFingersAsking();
    void Draw();
    void DrawMainPage();
    void DrawLogPage();
    void OpenLog();
    void ToggleUI();

    bool _show = false;
    MenuType _menuType = MenuType::Hide;
    float deltaTime = 0;               // real seconds, smoothed
    Map<int, Vector2> _beginPositions; // by finger
    bool _uiOnOffButton = false;       // only battles offer it
    bool _uiShow = true;
    List<Ref<GameObject>> _currentUICamera; // those that are hidden
    Vector2 _scrollPos;
    int _logLine = 0;
    String _logText;
    Ref<Data_Option> _dataOption;
};

/// Shows the length of a frame in game time, in the lower right corner.
class FPSDisplay : public Component {
protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Draw();

    float deltaTime = 0;
};
