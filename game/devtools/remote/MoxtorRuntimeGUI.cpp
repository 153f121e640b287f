#include "game/devtools/remote/MoxtorRuntimeGUI.h"

#include "engine/device/Device.h"
#include "engine/draw/Display.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "game/devtools/remote/MoxtorPlayerServer.h"

namespace Ostrel::Moxtor {

namespace {

constexpr Color Shade = {0, 0, 0, 0.3f};
constexpr Vector2 ButtonScale = {1.2f, 1.5f};
constexpr int64_t PopTicks = 3 * TimeSpan::TicksPerSecond;

/// With a font of which so many lines fit on the screen's shorter side.
OverlayStyle Sized(OverlayStyle style, int lines) {
    style.FontSize = float(std::min(Display::GetWidth(), Display::GetHeight()) / lines);
    return style;
}

} // namespace

OverlayStyle ControlStyle::CommonAreaStyle() {
    return {.Background = Color::Black};
}

OverlayStyle ControlStyle::CommonToggleStyle() {
    static const OverlayStyle style = Sized(OverlayStyle::ForToggle(), 35);
    return style;
}

OverlayStyle ControlStyle::CommonBoxTitleStyle() {
    static const OverlayStyle style = Sized(OverlayStyle::ForBox(), 25);
    return style;
}

ControlSwitchPanelInfo::ControlSwitchPanelInfo(int order, const Callback<void()>& action, const String& name)
    : Name(name), Order(order), DrawSwitchPanelAction(action) {}

void ControlSwitchPanelActionManager::Register(const Ref<ControlSwitchPanelInfo>& info) {
    ControlSwitchPanelInfos.Add(info);
    ControlSwitchPanelInfos.Sort([](const auto& left, const auto& right) { return left->Order < right->Order; });
}

void ControlSwitchPanelActionManager::Invoke() {
    for (const Ref<ControlSwitchPanelInfo>& info : ControlSwitchPanelInfos) {
        Overlay::BoxRow(info->Name, ControlStyle::CommonBoxTitleStyle());
        Guarded(info->DrawSwitchPanelAction);
    }
}

void MoxtorRuntimeGUI::OnCreate() {
    Instance = this;
    m_SmallFontStyle = Sized({}, 36);
    m_InfoPanelStyle.Background = Shade;
    m_BigFontStyle = Sized(m_InfoPanelStyle, 20);
    m_BigFontStyle.Alignment = TextAlignment::Center;
    m_BigFontStyle.VerticalAlignment = VerticalTextAlignment::Middle;
    m_DeviceIdShort = DeviceIdShort();
    m_DeviceIPList = Strings::Join(StaticTools::GetDeviceIPs(), " ");
    Overlay::Add(Callback(this, &MoxtorRuntimeGUI::Draw));
}

String MoxtorRuntimeGUI::DeviceIdShort() {
    constexpr int Shown = 10;
    const String id = Device::GetUniqueId();
    return id.Length() > Shown ? "******" + Strings::Substring(id, id.Length() - Shown) : id;
}

void MoxtorRuntimeGUI::PopInfo(const String& msg) {
    Instance->m_PopInfo = msg;
    Instance->m_PreTick = DateTime::Now().Ticks;
    Log::Info("moxtor pop: {}", msg);
}

void MoxtorRuntimeGUI::SetDebugInfo(const String& msg) {
    Instance->m_DebugInfo = "Latest Do : " + msg;
}

void MoxtorRuntimeGUI::Draw() {
    m_NextY = LEVEL_HEIGHT();
    m_BoxRect.y = float(LEVEL_HEIGHT() - 5);
    if (m_ShowMoxtorInfoUI) DrawInfoPanel();
    else DrawTapArea();
    DrawPopInfo();
}

void MoxtorRuntimeGUI::DrawTapArea() {
    const int width = Display::GetWidth();
    const int height = Display::GetHeight();
    const Rect area = {float(width / 2 - width / 4), float(height / 12), float(width / 2), float(height / 3)};
    if (!Overlay::Button(area, "", m_TransparentStyle)) return;

    const DateTime now = DateTime::Now();
    const TimeSpan pause = now - std::exchange(m_ShowMoxtorInfoButtonTaptime, now);
    m_ContinuousClickCount = pause.InMilliseconds() < CONTINUOUS_CLICK_DUARATION ? m_ContinuousClickCount + 1 : 1;
    if (m_ContinuousClickCount < ClicksToShow) return;
    m_ContinuousClickCount = 0;
    m_ShowMoxtorInfoUI = true;
}

void MoxtorRuntimeGUI::DrawInfoPanel() {
    Overlay::Box(m_BoxRectForDraw, "", m_InfoPanelStyle);
    if (DrawButton("去掉Moxtor提示")) m_ShowMoxtorInfoUI = false;
    m_BoxRect.x = 10;
    DrawLabel("ID : " + m_DeviceIdShort);
    DrawLabel("IP : " + m_DeviceIPList);
    DrawLabel("Group : " + MoxtorSettings::Instance->projectKey);
    DrawLabel("Discoverable : " + MoxtorPlayerServer::Instance()->DiscoverRegisterTime);
    OnMoxtorRuntimeGUI();
    if (!m_DebugInfo.IsNone()) DrawLabel(m_DebugInfo);

    const bool showSwitches = DrawToggleUseButtonStyle("Moxtor开关面板");
    const float bottom = float(m_NextY + 5);
    if (showSwitches) {
        Overlay::BeginRowArea({m_BoxRect.x, bottom, 350, 400}, ControlStyle::CommonAreaStyle());
        m_ControlSwitchPanelActionManager->Invoke();
        Overlay::EndArea();
    }
    m_BoxRect.height = bottom - m_BoxRect.y;
    m_BoxRectForDraw = m_BoxRect;
}

void MoxtorRuntimeGUI::DrawPopInfo() {
    if (m_PopInfo.IsNone()) return;
    if (DateTime::Now().Ticks - m_PreTick > PopTicks) {
        m_PopInfo = nullptr;
        return;
    }
    const Vector2 size = Overlay::Measure(m_PopInfo, m_BigFontStyle) * 1.3f;
    const Vector2 screen = Display::GetSize();
    Overlay::Box({(screen.x - size.x) / 2, screen.y / 10, size.x, size.y}, m_PopInfo, m_BigFontStyle);
}

void MoxtorRuntimeGUI::DrawLabel(const String& labelStr) {
    Overlay::Box(TakeLine(labelStr, {1, 2}, 1), labelStr, m_SmallFontStyle);
}

bool MoxtorRuntimeGUI::DrawButton(const String& labelStr) {
    return Overlay::Button(TakeLine(labelStr, ButtonScale, ButtonScale.y), labelStr, ButtonStyle());
}

bool MoxtorRuntimeGUI::DrawToggleUseButtonStyle(const String& labelStr) {
    const Rect area = TakeLine(labelStr, ButtonScale, ButtonScale.y);
    m_ControlSwitchPanelStatus = Overlay::ToggleButton(area, m_ControlSwitchPanelStatus, labelStr, ButtonStyle());
    return m_ControlSwitchPanelStatus;
}

Rect MoxtorRuntimeGUI::TakeLine(const String& text, Vector2 scale, float lines) {
    const Vector2 size = Overlay::Measure(text, m_SmallFontStyle);
    m_BoxRect.width = std::max(m_BoxRect.width, size.x + 10);
    const Rect area = {LEFT_PADDING, float(m_NextY), size.x * scale.x, size.y * scale.y};
    m_NextY += int(float(LEVEL_HEIGHT()) * lines);
    return area;
}

OverlayStyle MoxtorRuntimeGUI::ButtonStyle() const {
    OverlayStyle style = OverlayStyle::ForButton();
    style.FontSize = m_SmallFontStyle.FontSize;
    return style;
}

int MoxtorRuntimeGUI::LEVEL_HEIGHT() const {
    return int(m_SmallFontStyle.FontSize * 1.2f);
}

void MoxtorGUI::InitMoxtorGUI() {
    const Callback<void()> draw(nullptr, [] { DrawControlPanelMoxtorGUI(); });
    MoxtorRuntimeGUI::Instance->m_ControlSwitchPanelActionManager->Register(New<ControlSwitchPanelInfo>(1, draw, Name));
}

void MoxtorGUI::DrawControlPanelMoxtorGUI() {
    bool& allowed = MoxtorSettings::Instance->allowMoxtorRegisterDevice;
    allowed = Overlay::ToggleRow(allowed, "是否允许本设备被发现", ControlStyle::CommonToggleStyle());
}

} // namespace Ostrel::Moxtor
