/*
 * Draws the tutorial overlay and passes the player's touches on. `ShowStep` clears the last step
 * and sets up the speaker, speech, pointer, shield and black for the new one. A pointer looks up
 * its target in the scene by name and follows it frame by frame, while the buttons send the press
 * or click that the tutorial controllers answer.
 */
#include "game/screens/tutorial/UITutorial.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/GameObject.h"
#include "engine/scene/Scenes.h"
#include "engine/task/Time.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/player/TutorialKeys.h"
#include "game/tables/GuideTables.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

constexpr int FirstRightGuide = 11;
constexpr float PointerMargin = 8;

// The name of the sprite counts as well as that of the object, so a target can be told by its
// picture.
bool IsCalled(const Ref<GameObject>& object, const String& name) {
    const Ref<Image> image = object->GetComponent<Image>();
    return object->GetName() == name || (image && image->Sprite && image->Sprite->GetName() == name);
}

/// The frontmost active object at the end of these names, from the one at `next` on.
Ref<GameObject> FindTarget(const List<Ref<GameObject>>& objects, const List<String>& names, int next) {
    // Goes backwards because later siblings are drawn in front. An inactive object is skipped with
    // all its children.
    for (int index = objects.Count() - 1; index >= 0; --index) {
        const Ref<GameObject> object = objects[index];
        if (!object->IsActive()) continue;
        // A match adds 1, anything else passes the search down unchanged, so names need not be
        // direct parent and child: "A/B" finds a B at any depth below an A.
        const int matched = next + IsCalled(object, names[next]);
        if (matched == names.Count()) return object;
        if (const Ref<GameObject> found = FindTarget(object->GetChildren(), names, matched)) return found;
    }
    return nullptr;
}

} // namespace

void UITutorial::AwakeImpl() {
    MessageListener::AwakeImpl();
    // The black is one of these children too, so it starts hidden.
    for (const Ref<GameObject>& pointer : Tutorials->GetChildren()) pointer->SetActive(false);
    _blackUI = Tutorials->FindChild(TutorialKeys::event_black);
    HideStep();
}

void UITutorial::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Tutorial_CurrentInfo, Call_Tutorial_EnableBlack, Event_Story_ScenarioEnd, Event_UI_Showed,
                 Call_TutorialUI_Next});
}

void UITutorial::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Tutorial_CurrentInfo: return ShowStep(data.As<Table_Tutorial>());
    case Call_Tutorial_EnableBlack: return _blackUI->SetActive(true);
    case Event_Story_ScenarioEnd:
        // For such a step the black returns once its story is over, hiding the screen until the
        // next step.
        if (_tutorialData && _tutorialData->touch_event_key == TutorialKeys::event_black) _blackUI->SetActive(true);
        return;
    case Event_UI_Showed:
        if (data.ToString() != WindowUIName::StoryViewer) return;
        if (std::exchange(_blackReady, false)) _blackUI->SetActive(false);
        return HideStep(); // a pointer would take the story's taps
    case Call_TutorialUI_Next: return SendMessage(Event_TutorialUI_Next, ++_tutorialIndex);
    default: return;
    }
}

void UITutorial::ShowStep(const Ref<Table_Tutorial>& step) {
    if (!step) return;
    _tutorialData = step;
    // Black that is already up stays up while a story is on its way, and goes when the viewer is
    // shown. For any other step it is taken down here.
    _blackReady = _blackUI->IsActive() && !step->story.IsEmpty();
    HideStep();
    _blackUI->SetActive(_blackReady);
    ShowGuide(step);

    Shield->SetActive(step->guide_ui.IsEmpty() && step->story.IsEmpty());
    if (step->guide_ui.IsEmpty()) return;
    _currentTutorialUI = Tutorials->FindChild(step->guide_ui);
    if (_currentTutorialUI) return _currentTutorialUI->SetActive(true);

    Log::Error("The tutorial has no pointer \"{}\"", step->guide_ui);
    SendMessage(Event_Tutorial_OnClick_Touch); // which the player has no way to give
}

void UITutorial::ShowGuide(const Ref<Table_Tutorial>& step) {
    const bool onRight = step->guide_type >= FirstRightGuide;
    const List<Ref<GameObject>> guides = onRight ? RightGuides : LeftGuides;
    // Types count from 1 on the left and from 11 on the right: 3 gives left index 2, 12 gives
    // right index 1. A type of 0 gives -1 and shows no one.
    const int guide = step->guide_type - (onRight ? FirstRightGuide : 1);
    if (guides.HasIndex(guide)) guides[guide]->SetActive(true);

    const String text = step->guide_stringkey.IsEmpty() ? "" : TextManager::GetText(step->guide_stringkey);
    // Without text the speaker stands there with no bubble.
    if (text.IsEmpty()) return;
    (onRight ? RightSpeechText : LeftSpeechText)->SetText(text);
    (onRight ? RightSpeech : LeftSpeech)->SetActive(true);
}

// Leaves the black alone, as each caller decides about it separately. The pointer is null until a
// step has named one.
void UITutorial::HideStep() {
    for (const Ref<GameObject>& part : {LeftSpeech, RightSpeech, NextButton, Shield, _currentTutorialUI})
        if (part) part->SetActive(false);
    for (const Ref<GameObject>& guide : LeftGuides) guide->SetActive(false);
    for (const Ref<GameObject>& guide : RightGuides) guide->SetActive(false);
}

bool UITutorial_Pointer::IsLost() const {
    // A pointer without a target is never lost and stays where it was laid out.
    return !Target.IsEmpty() && !(_target && _target->IsActiveInTree());
}

void UITutorial_Pointer::OnEnable() {
    _target = nullptr; // another screen may have come in front since
}

void UITutorial_Pointer::OnLateFrame() {
    // Searched again each frame until found; meanwhile the pointer keeps its last place.
    if (IsLost()) _target = FindTarget(Scenes::GetAllRoots(), Strings::Split(Target, "/"), 0);
    if (!_target) return;

    const Ref<Transform> target = _target->GetTransform();
    const bool hasSize = Size.x > 0;
    const Vector2 size = hasSize ? Size : target->GetSize();
    const Vector2 pivot = hasSize ? Vector2{0.5f, 0.5f} : target->GetPivot();
    // The lower corner relative to the target's pivot: 100 by 40 with a centred pivot and no
    // offset gives (-50, -20).
    const Vector2 corner = Offset - Vector2{size.x * pivot.x, size.y * pivot.y};
    // Goes by way of the screen, since target and pointer may lie under different canvases with
    // different scales.
    const auto here = [&](Vector2 point) {
        return Canvas::ScreenToLocal(GetGameObject()->GetParent(), Canvas::LocalToScreen(_target, point));
    };
    const Vector2 low = here(corner), high = here(corner + size);
    GetTransform()->SetAnchoredPosition((low + high) * 0.5f);
    // The margin is added on both sides, so a width of 100 becomes 116.
    GetTransform()->SetSize(
        {std::abs(high.x - low.x) + 2 * PointerMargin, std::abs(high.y - low.y) + 2 * PointerMargin});
}

void UITutorial_Button_Next::OnEnable() {
    // The button is used again for later steps, and each showing allows one click.
    ResetFirstClick();
}

void UITutorial_Button_Next::OnFirstClickImpl() {
    SendMessage(Event_Tutorial_OnClick_Touch);
}

void UITutorial_Button_Press::OnPress() {
    OnClickAudio();
    SendMessage(Event_Tutorial_Press_Touch);
}

void UITutorial_Button_Detail::OnPress() {
    _heldSeconds = 0;
}

void UITutorial_Button_Detail::OnRelease() {
    // Letting go early empties the count, so the next press starts from 0.
    _heldSeconds.reset();
}

void UITutorial_Button_Detail::OnFrame() {
    // Time is added only while a press is held.
    if (!_heldSeconds || (*_heldSeconds += Time::GetDelta(Clock::Real)) <= HoldSeconds) return;
    _heldSeconds.reset();
    GetGameObject()->SetActive(false);
    SendMessage(Event_Tutorial_OnClick_Touch);
}
