#pragma once

#include "engine/text/DateTime.h"
#include "engine/ui/Overlay.h"

namespace Ostrel::Moxtor {

/// For the panel of switches. Each is made for the screen as it is at its first use.
class ControlStyle {
public:
    static OverlayStyle CommonAreaStyle();
    static OverlayStyle CommonToggleStyle();
    static OverlayStyle CommonBoxTitleStyle();
};

/// One entry of the panel of switches.
class ControlSwitchPanelInfo : public Object {
public:
    String Name;
    int Order = 0;
    Callback<void()> DrawSwitchPanelAction;

    ControlSwitchPanelInfo(int order, const Callback<void()>& action, const String& name);
};

class ControlSwitchPanelActionManager : public Object {
public:
    List<Ref<ControlSwitchPanelInfo>> ControlSwitchPanelInfos; // by their order

    void Register(const Ref<ControlSwitchPanelInfo>& info);

    /// Draws each entry under its name.
    void Invoke();
};

/// What the tool shows on the device: short notices, and a panel of facts that five quick taps on the upper middle of
/// the screen open.
class MoxtorRuntimeGUI : public Component {
public:
    using OnMoxtorRuntimeGUIDelegate = Callback<void()>;

    static constexpr int LEFT_PADDING = 15;
    static constexpr int CONTINUOUS_CLICK_DUARATION = 1000; // milliseconds
    static constexpr int ClicksToShow = 5;

    static inline Ref<MoxtorRuntimeGUI> Instance;

    Ref<ControlSwitchPanelActionManager> m_ControlSwitchPanelActionManager = New<ControlSwitchPanelActionManager>();

    /// For more lines in the panel.
    Event<void()> OnMoxtorRuntimeGUI;

    /// For three seconds.
    static void PopInfo(const String& msg);
    static void SetDebugInfo(const String& msg);

    // Each is the next line of the panel.
    void DrawLabel(const String& labelStr);
    bool DrawButton(const String& labelStr);
    bool DrawToggleUseButtonStyle(const String& labelStr);

protected:
    void OnCreate() override;

private:
    void Draw();
    void DrawTapArea();
    void DrawInfoPanel();
    void DrawPopInfo();

    /// Room for a text that is so much wider and higher, after which the panel goes on so many lines further down.
    Rect TakeLine(const String& text, Vector2 scale, float lines);
    OverlayStyle ButtonStyle() const;
    int LEVEL_HEIGHT() const;
    static String DeviceIdShort();

    bool m_ControlSwitchPanelStatus = false;
    bool m_ShowMoxtorInfoUI = false;
    int m_ContinuousClickCount = 0;
    DateTime m_ShowMoxtorInfoButtonTaptime = DateTime::Now();
    int m_NextY = 0;
    String m_DebugInfo;
    String m_PopInfo;
    int64_t m_PreTick = -1; // of the last notice
    OverlayStyle m_SmallFontStyle;
    OverlayStyle m_BigFontStyle;
    OverlayStyle m_TransparentStyle;
    OverlayStyle m_InfoPanelStyle;
    Rect m_BoxRect;
    Rect m_BoxRectForDraw; // the background comes first, so it has the size of the frame before
    String m_DeviceIdShort;
    String m_DeviceIPList;
};

/// The tool's own entry in the panel of switches.
class MoxtorGUI {
public:
    static inline const String Name = "Moxtor";

    static void InitMoxtorGUI();
    static void DrawControlPanelMoxtorGUI();
};

} // namespace Ostrel::Moxtor
