/*
 * Slides a window in and out on two messages whose names are set on the object, fading its
 * background alongside. Show switches the objects on and starts the tweens; Hide runs them the
 * other way, and EndHide then switches everything off or destroys it. _show stays true until
 * EndHide, so a show message during the slide out is ignored.
 */
#include "game/ui/base/UIWindowShowHide.h"

#include "engine/ui/Image.h"
#include "game/core/GameUtil.h"

namespace {

constexpr float SlideSeconds = 0.3f;
constexpr float HideEndSeconds = 0.31f;

} // namespace

void UIWindowShowHide::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Kept now, because fading changes the alpha and Show needs the full value as its target.
    _backColor = Background->GetColor();
    _showMessageID = GameUtil::StringToEnum<MessageID>(ShowMessageID);
    _hideMessageID = GameUtil::StringToEnum<MessageID>(HideMessageID);
}

void UIWindowShowHide::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({_showMessageID, _hideMessageID});
}

void UIWindowShowHide::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == _showMessageID && !_show) Show();
    if (msgID == _hideMessageID && _show) Hide();
}

void UIWindowShowHide::Show() {
    GetGameObject()->SetActive(true);
    _show = true;
    Background->GetGameObject()->SetActive(true);
    MoveTransform->GetGameObject()->SetActive(true);

    Background->SetColor(_backColor.WithAlpha(0));
    Tween::Fade(Background, _backColor.a, SlideSeconds).WithClock(Clock::Real);

    // DownDown enters from Ready_PositionY and UpDown from Hide_PositionY; both leave towards
    // Hide_PositionY. ShowHide is placed at its final height and does not slide.
    Vector3 start = MoveTransform->GetLocalPosition();
    start.y = Visible == VisibleType::DownDown ? Ready_PositionY
              : Visible == VisibleType::UpDown ? Hide_PositionY
                                               : Show_PositionY;
    MoveTransform->SetLocalPosition(start);
    if (Visible != VisibleType::ShowHide)
        Tween::MoveLocalY(MoveTransform, Show_PositionY, SlideSeconds).WithClock(Clock::Real);
}

void UIWindowShowHide::Hide() {
    Tween::StopAllOf(Background);
    Tween::StopAllOf(MoveTransform);
    if (Visible == VisibleType::ShowHide) return EndHide();

    const float scale = Time::GetScale();
    const float stretch = scale == 0 ? 1 : scale;
    Tween::Fade(Background, 0, SlideSeconds * scale).WithClock(Clock::Real);
    Tween::MoveLocalY(MoveTransform, Hide_PositionY, SlideSeconds * stretch).WithClock(Clock::Real);
    // A second hide message can get here during the slide, so the earlier timer is stopped before
    // a new one starts.
    _hideEnd.Stop();
    // Ends just after the slide, 0.31 against 0.3 seconds with the same factor on both, so the
    // window is not switched off mid-move.
    _hideEnd = After(this, HideEndSeconds * stretch, Clock::Real, &UIWindowShowHide::EndHide);
}

void UIWindowShowHide::EndHide() {
    _show = false;
    if (HideDestory) return GetGameObject()->Destroy();
    Background->GetGameObject()->SetActive(false);
    MoveTransform->GetGameObject()->SetActive(false);
    GetGameObject()->SetActive(false);
}
