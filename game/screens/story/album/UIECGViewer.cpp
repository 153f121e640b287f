/*
 * Shows one picture of the album at a time and lets the player turn, zoom and move it.
 * Event_ECGViewer_Enter brings the pictures and the index to begin with; Turn then fits the
 * picture and keeps the fitted scale as the lower bound for zooming. In each frame OnFrame first
 * settles which gesture is running, then applies the zoom or the move, and last the wheel. The
 * same gesture flags keep OnClickECG from toggling the side controls.
 */
#include "game/screens/story/album/UIECGViewer.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/resolution/UIResolution.h"

namespace {

// A shorter press stays a click and can toggle the side controls; a longer one becomes a move.
constexpr float HoldSeconds = 0.1f;
// Applied to the change of the squared distance. Fingers going from 200 to 300 pixels apart change
// it by 90000 - 40000 = 50000, which adds 0.5 to the scale.
constexpr float ZoomPerSquarePixel = 0.00001f;
constexpr float ZoomPerNotch = 0.05f;
constexpr float MaxScale = 1.4f;
constexpr float ZoomSpeed = 5;
constexpr Vector2 MaxOffset = {640, 360};

// Needs at least two touches; both callers check the count first.
float SquaredSpan(const List<Touch>& touches) {
    const Vector2 span = touches[0].position - touches[1].position;
    return span.x * span.x + span.y * span.y;
}

} // namespace

void UIECGViewer::AwakeImpl() {
    MessageListener::AwakeImpl();
    Input::SetMultiTouchEnabled(true);
    Button_Next->Clicked.Add(this, [this] { Turn(1); });
    Button_Pre->Clicked.Add(this, [this] { Turn(-1); });
}

void UIECGViewer::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    Input::SetMultiTouchEnabled(false);
}

void UIECGViewer::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_ECGViewer_Enter);
}

void UIECGViewer::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_ECGViewer_Enter) return;
    _info = data.As<ECGInfo>();
    Turn(0);
}

// A step of 0 shows the current picture afresh, as on entering or after a change of screen size.
// Adding the count keeps the remainder from going negative: with 5 pictures, a step of -1 from
// index 0 gives (0 - 1 + 5) % 5 = 4.
void UIECGViewer::Turn(int step) {
    if (!_info || _info->ListECG.IsEmpty()) return;
    _info->Index = (_info->Index + step + _info->ListECG.Count()) % _info->ListECG.Count();
    Image_ECG->Sprite = ResourceLoad::GetStoryBackgroundImage(_info->ListECG[_info->Index]->TableAlbum->resource_name);
    Image_ECG->GetTransform()->SetLocalPosition({});
    // Has to come before the scale is read below, because that reading becomes the smallest zoom.
    Image_ECG->GetComponent<UIResolutionBackground>()->UpdateScale();
    _screenSize = Display::GetSize();
    _oriScale = Image_ECG->GetTransform()->GetLocalScale();
    _curScale = _oriScale.x;
    EndGesture();
}

void UIECGViewer::OnClickECG() {
    if (!_isZoomInMode && !_isMoveMode) SideUI->SetActive(!SideUI->IsActive());
}

void UIECGViewer::OnFrame() {
    if (_screenSize != Display::GetSize()) Turn(0);
    ChooseMode();
    const List<Touch> touches = Input::GetTouches();
    if (_isZoomInMode && touches.Count() > 1) Zoom(SquaredSpan(touches));
    else if (_isMoveMode) Move();
    FollowWheel();
}

void UIECGViewer::ChooseMode() {
    if (!Input::IsPointerHeld()) return EndGesture();
    // A zoom lasts until the pointer is released, so lifting one of two fingers does not turn it
    // into a move.
    if (_isZoomInMode) return;

    const List<Touch> touches = Input::GetTouches();
    if (touches.Count() > 1 && (touches[0].phase == TouchPhase::Moved || touches[1].phase == TouchPhase::Moved)) {
        EndGesture();
        _isZoomInMode = true;
        // The starting distance is taken here, so the first call of Zoom sees a change of 0.
        _multyDis = SquaredSpan(touches);
    } else if (!_isMoveMode) {
        _touchTime += Time::GetDelta(Clock::Game);
        _isMoveMode = _touchTime >= HoldSeconds;
        // Kept up to date while waiting, so the picture does not jump when the move begins.
        _prePos = PointerPlace();
    }
}

void UIECGViewer::EndGesture() {
    _isZoomInMode = _isMoveMode = false;
    _touchTime = 0;
}

void UIECGViewer::Zoom(float distance) {
    AimScale((distance - std::exchange(_multyDis, distance)) * ZoomPerSquarePixel);
    const Ref<Transform> picture = Image_ECG->GetTransform();
    // The shown scale trails the aimed one: at 0.02 seconds a frame it covers a tenth of the gap.
    const float scale = std::lerp(picture->GetLocalScale().x, _curScale, Time::GetDelta(Clock::Game) * ZoomSpeed);
    picture->SetLocalScale({scale, scale, 1});
}

void UIECGViewer::FollowWheel() {
    for (const InputEvent& event : Input::ViewEvents()) {
        if (event.kind != InputEvent::Kind::Wheel) continue;
        AimScale(event.wheel.y * ZoomPerNotch);
        // The wheel sets the aimed scale at once, without easing.
        Image_ECG->GetTransform()->SetLocalScale({_curScale, _curScale, 1});
    }
}

void UIECGViewer::AimScale(float change) {
    // The lower bound is applied last and wins if the fitted scale is above MaxScale. From 1.3, a
    // change of 0.2 ends at 1.4.
    _curScale = std::max(std::min(_curScale + change, MaxScale), _oriScale.x);
}

void UIECGViewer::Move() {
    const Vector2 pointer = PointerPlace();
    const Vector2 place = Image_ECG->GetTransform()->GetAnchoredPosition() + pointer - std::exchange(_prePos, pointer);
    Image_ECG->GetTransform()->SetAnchoredPosition(
        {std::clamp(place.x, -MaxOffset.x, MaxOffset.x), std::clamp(place.y, -MaxOffset.y, MaxOffset.y)});
}

Vector2 UIECGViewer::PointerPlace() const {
    return Canvas::ScreenToLocal(GetGameObject(), Input::GetPointerPosition());
}
