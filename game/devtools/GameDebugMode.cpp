/*
 * Draws a debug menu over the game, and separately a small frame time display. OnFrame watches for
 * the opening gesture or key and smooths the frame time, while Draw is called by the overlay and
 * shows the main page or the log page according to _menuType. Most buttons act by sending
 * messages. Opening the menu locks input and its x button unlocks it, so any new way to open or
 * close it must keep the two paired. OnMessage supplies the options that the language buttons
 * change and decides whether the UI switch is offered.
 */
#include "game/devtools/GameDebugMode.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/math/Numbers.h"
#include "engine/scene/GameObject.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "game/core/Data_Option.h"
#include "game/core/GameDefine.h"
#include "game/core/LayerInfo.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/scenes/SceneName.h"

using enum MessageID;
using Language = TextManager::Language;

namespace {

constexpr int TextSize = 18;
constexpr float LeastSwipe = 100; // pixels
constexpr Color Magenta = {1, 0, 1};

/// From the top down.
constexpr std::pair<const char*, Language> LanguageButtons[] = {
    {"Korean", Language::KO},  {"Taiwanese", Language::TW}, {"Japanese", Language::JA},
    {"English", Language::EN}, {"Chinese", Language::CN},
};

// Moves a tenth of the way to the newest frame time, so single spikes hardly show: from 0.020, a
// frame of 0.030 gives 0.021.
void Smooth(float& seconds, Clock clock) {
    seconds += (Time::GetDelta(clock) - seconds) * 0.1f;
}

String DescribeFrame(float seconds) {
    // Before the first frame is measured the time is 0, and the test avoids dividing by it. 0.02
    // seconds read as 20.0 ms and 50 fps.
    return Format("{0:0.0} ms ({1:0} fps)", seconds * 1000, seconds > 0 ? 1 / seconds : 0);
}

// Draws the button and tells in the same call whether it was pressed, so a button has to be drawn
// in each pass to be usable.
bool DrawButton(const String& text, Rect area, int fontSize = TextSize, Color color = Color::White) {
    OverlayStyle style = OverlayStyle::ForButton();
    style.FontSize = GameDebugMode::GetFontSize(fontSize);
    style.TextColor = color;
    return Overlay::Button(area, text, style);
}

} // namespace

// Scales by screen width alone: a size of 18 becomes 36 on a screen 2560 pixels across.
int GameDebugMode::GetFontSize(int size) {
    return ToInt(Display::GetSize().x / Canvas::DefaultReference.x * size);
}

Rect GameDebugMode::GetRect(float x, float y, float width, float height) {
    const Vector2 screen = Display::GetSize();
    return {screen.x * x, screen.y * y, screen.x * width, screen.y * height};
}

// At x and y of 0 the area sits in the middle: a width of 0.3 then starts at 0.35. Other values
// shift it by that share of the screen.
Rect GameDebugMode::GetRect_Center(float x, float y, float width, float height) {
    return GetRect(x + (1 - width) / 2, y + (1 - height) / 2, width, height);
}

void GameDebugMode::AwakeImpl() {
    MessageListener::AwakeImpl();
    Overlay::Add({this, &GameDebugMode::Draw});
}

void GameDebugMode::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Option_Data, Call_Scene_Load});
}

void GameDebugMode::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Kept for the language buttons, which change this object and send it back.
    if (msgID == Event_Option_Data) _dataOption = data.As<Data_Option>();
    if (msgID != Call_Scene_Load) return;

    const auto scene = data.As<SceneName>();
    _uiOnOffButton = scene == SceneName::BattleStageScene || scene == SceneName::BattlePvPScene;
    if (!_uiOnOffButton) return;
    // The switch starts each battle with the UI taken as shown, to match the emptied camera list.
    _uiShow = true;
    _currentUICamera.Clear(); // or the first press would go to the cameras of the battle before
}

void GameDebugMode::OnFrame() {
    if (!_show) {
        // The finger test stands first so that it runs in every frame while the menu is closed; it
        // also notes where touches begin.
        if (!AreFingersAsking() && !Input::KeyWentDown(KeyCode::F12)) return;
        _show = true;
        _menuType = MenuType::Show_Main;
        // Sent once per opening, because _show keeps later frames out of this block.
        SendMessage(Call_InputEvent_Lock);
    }
    // Reached only while the menu is open, so after opening the figure needs some frames to
    // settle.
    Smooth(deltaTime, Clock::Real);
}

bool GameDebugMode::AreFingersAsking() {
    const List<Touch> touches = Input::GetTouches();
    // A new touch overwrites the start left by an earlier one with the same finger number.
    for (const Touch& touch : touches)
        if (touch.phase == TouchPhase::Began) _beginPositions.Set(touch.finger, touch.position);

    // Enough touches are needed, and none may be moving while still near its start: one that moves
    // at 60 pixels from it holds the menu back, one at 120 does not.
    return touches.Count() >= ShowTouchCount && !touches.Exists([this](const Touch& touch) {
        // A touch without a noted start, such as one that began while the menu was open, is
        // measured from where it is now and so has a distance of 0.
        const Vector2 way = touch.position - _beginPositions.Get(touch.finger, touch.position);
        return touch.phase == TouchPhase::Moved && way.Length() < LeastSwipe;
    });
}

void GameDebugMode::Draw() {
    if (!_show) return;
    const float size = GetFontSize(TextSize);
    Overlay::Box(GetRect(0, 0, 1, 1),
                 Format("{0}/{1} {2}", Display::GetWidth(), Display::GetHeight(), DescribeFrame(deltaTime)),
                 {size, Magenta, true, TextAlignment::Right});
    Overlay::Box({0, 0, Display::GetSize().x, 50}, "[DEBUG MODE] Ver_" + GameDefine::Version,
                 {size, Color::Red, true, TextAlignment::Center});
    Overlay::Box({0, 0, 200, 50}, DateTime::Now().ToString("yyyy/MM/dd hh:mm:ss"), {size, Color::White, true});

    if (_menuType == MenuType::Show_Main) DrawMainPage();
    else DrawLogPage();
}

void GameDebugMode::DrawMainPage() {
    // Buttons of the bottom row differ only in their left edge; each takes a tenth of the width
    // and the lowest twentieth of the height.
    const auto atBottom = [](float x) { return GetRect(x, 0.95f, 0.1f, 0.05f); };
    if (DrawButton("Log", atBottom(0))) OpenLog();
    if (DrawButton("Send", atBottom(0.1f))) MessageManager::SendMessage(Call_Share_Log);
    if (DrawButton("Battle Win", GetRect(0, 0.2f, 0.1f, 0.1f))) SendMessage(Event_Battle_GameResult_Success);
    if (DrawButton("Battle Lose", GetRect(0, 0.3f, 0.1f, 0.1f))) SendMessage(Event_Battle_GameResult_Failure);

    for (int row = 0; const auto& [name, language] : LanguageButtons) {
        // The button is drawn before the options are tested, so it shows even when there are none
        // yet and a press then does nothing. Rows lie a tenth of the screen apart: the third
        // starts at 0.61.
        if (!DrawButton(name, GetRect(0, 0.41f + 0.1f * row++, 0.1f, 0.08f)) || !_dataOption) continue;
        _dataOption->SetLanguage(language);
        SendMessage(Call_Option_Set, _dataOption);
    }

    if (DrawButton("Stat", atBottom(0.8f))) MessageManager::SendMessage(Call_Debug_ShowCharacterStats);
    // The flag is tested first, so outside battles the button is not even drawn.
    if (_uiOnOffButton && DrawButton(_uiShow ? "UI off" : "UI on", atBottom(0.7f), TextSize, Color::Red)) ToggleUI();
    if (DrawButton("x", atBottom(0.9f))) {
        // Releases the lock taken in OnFrame; without it the game would stay without input after
        // the menu closes.
        SendMessage(Call_InputEvent_Unlock);
        _show = false;
    }
}

void GameDebugMode::DrawLogPage() {
    for (const char* title : {"", "", "", "로그"}) Overlay::Box(GetRect(0, 0, 1, 1), title); // each darkens the game

    const Vector2 screen = Display::GetSize();
    const float size = GetFontSize(TextSize);
    // The height allows 1.4 font sizes per line and is divided by the screen height, because the
    // helper takes shares: 100 lines at size 18 on a screen 720 high need 2520 pixels, or 3.5. The
    // width of ten screens leaves room for long lines.
    const Rect content = GetRect_Center(0, -0.15f, 10, size * 1.4f * _logLine / screen.y);
    // The position returned is passed in again at the next draw, or the page would not stay
    // scrolled. The area must be closed with EndArea before the button below is drawn.
    _scrollPos = Overlay::BeginScrollArea(GetRect_Center(0, -0.07f, 0.93f, 0.8f), _scrollPos, content, screen.x * 0.02f,
                                          screen.y * 0.05f);
    Overlay::Box(content, _logText, {size});
    Overlay::EndArea();

    // Goes back to the main page only; the menu stays open and input stays locked.
    if (DrawButton("닫기", GetRect_Center(0, 0.42f, 0.3f, 0.1f), 22)) _menuType = MenuType::Show_Main;
}

// Text and line count are fetched together on opening, as DrawLogPage sizes the text area from the
// count.
void GameDebugMode::OpenLog() {
    const Ref<LogManager> log = LogManager::Instance();
    log->ResetLogLine();
    _logLine = log->GetLogLine();
    _logText = log->GetLog();
    _menuType = MenuType::Show_LogView;
}

void GameDebugMode::ToggleUI() {
    // An empty list means that the cameras are showing, so the list itself decides what a press
    // does.
    const bool hides = _currentUICamera.IsEmpty();
    if (hides) _currentUICamera = GameObject::FindAllWithTag(Tag::UICamera);
    // The same remembered cameras are switched back on later, with entries that are none passed
    // over.
    for (const Ref<GameObject>& camera : _currentUICamera)
        if (camera) camera->SetActive(!hides);
    // Emptied after showing, so that the next press searches afresh and hides.
    if (!hides) _currentUICamera.Clear();
    _uiShow = !_uiShow;
}

void FPSDisplay::OnCreate() {
    Overlay::Add({this, &FPSDisplay::Draw});
}

void FPSDisplay::OnFrame() {
    // Uses the game clock, unlike the menu, which measures real time, so the two figures can
    // differ when game time runs at another pace.
    Smooth(deltaTime, Clock::Game);
}

void FPSDisplay::Draw() {
    const Vector2 screen = Display::GetSize();
    const float height = Display::GetHeight() * 2 / 100;
    Overlay::Box({screen.x - 400, screen.y - 50, screen.x, height}, DescribeFrame(deltaTime), {.FontSize = 50});
}
