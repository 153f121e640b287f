/*
 * Builds a figure from up to three skeletons and treats them as one for animation, flip, tint and
 * fade. `SetSDCharacter` clears the old figure and then loads the new one, or stores its names
 * until `OnEnable` if the widget is hidden. The main skeleton decides whether the widget counts as
 * empty and which animation counts as current. Each load passes through `RemoveSDCharacter`, which
 * resets the shared state.
 */
#include "game/ui/figures/UICommonSDImage.h"

#include "engine/anim/Skeleton.h"
#include "engine/anim/Tween.h"
#include "engine/scene/GameObject.h"
#include "game/content/ResourceLoad.h"
#include "game/ui/figures/Figure.h"

bool UICommonSDImage::IsEmpty() const {
    return !_skeletonAnimation;
}

Ref<Transform> UICommonSDImage::SkeletonTransform() const {
    return IsEmpty() ? nullptr : _skeletonAnimation->GetTransform();
}

Ref<Bone> UICommonSDImage::GetBone(const String& boneName) const {
    return IsEmpty() ? nullptr : _skeletonAnimation->FindBone(boneName);
}

void UICommonSDImage::SetSDCharacter(int index, const String& resourceName, const String& subResourceName1,
                                     const String& subResourceName2) {
    // Only the main name is compared, so other sub-resources alone do not cause a reload. A figure
    // that still waits does not count as loaded, and a new request replaces it.
    if (!IsEmpty() && resourceName == _loadedCharacterResourceName) return;
    RemoveSDCharacter();
    LoadOrDeferSDCharacter(index, resourceName, subResourceName1, subResourceName2);
}

void UICommonSDImage::LoadOrDeferSDCharacter(int index, const String& resourceName, const String& subResourceName1,
                                             const String& subResourceName2) {
    _loadDelay = !GetGameObject()->IsActiveInTree();
    if (!_loadDelay) return LoadSDCharacter(index, resourceName, subResourceName1, subResourceName2);
    _loadReadyCharacterResourceName = resourceName;
    _loadReadyCharacterSubResourceName1 = subResourceName1;
    _loadReadyCharacterSubResourceName2 = subResourceName2;
}

void UICommonSDImage::OnEnable() {
    if (!_loadDelay) return;
    // The index is not stored, and the load does not read it, so 0 serves.
    LoadSDCharacter(0, String(_loadReadyCharacterResourceName), String(_loadReadyCharacterSubResourceName1),
                    String(_loadReadyCharacterSubResourceName2));
}

void UICommonSDImage::LoadSDCharacter(int index, const String& resourceName, const String& subResourceName1,
                                      const String& subResourceName2) {
    // Also clears `_loadDelay`, so the next enable does not load again.
    RemoveSDCharacter();
    const Ref<SkeletonData> behind = ResourceLoad::GetCharacterSkeletion(subResourceName1);
    const Ref<SkeletonData> main = ResourceLoad::GetCharacterSkeletion(resourceName);
    const Ref<SkeletonData> inFront = ResourceLoad::GetCharacterSkeletion(subResourceName2);
    // All data is checked before a skeleton is created, so no partial figure appears. An empty
    // sub-resource name means that the part is not wanted; a name without data ends the load with
    // the widget empty.
    if (!main || (!behind && !subResourceName1.IsEmpty()) || (!inFront && !subResourceName2.IsEmpty())) return;

    // Each new figure becomes the last child of `Window`, so the order of creation puts them from
    // back to front.
    if (behind) _skeletons.Add(Figure::Create(behind, subResourceName1, Window));
    _skeletonAnimation = Figure::Create(main, resourceName, Window);
    _skeletons.Add(_skeletonAnimation);
    if (inFront) _skeletons.Add(Figure::Create(inFront, subResourceName2, Window));
    // Recorded only after success, so a failed character can be asked for again.
    _loadedCharacterResourceName = resourceName;

    SetAnimation(Figure::RestingAnimation, true);
    SetColor(_currentColor);
    // The skeletons are created with alpha 0 and would stay unseen without this.
    ShowSD();
    Window->SetActive(true);
}

void UICommonSDImage::RemoveSDCharacter() {
    for (const Ref<Skeleton>& skeleton : _skeletons) {
        // The window may be shown again, with the next figure, before this one has gone.
        skeleton->GetGameObject()->SetActive(false);
        skeleton->GetGameObject()->Destroy();
    }
    _skeletons.Clear();
    _skeletonAnimation = nullptr;
    // Otherwise the next figure would skip an animation of the same name and never start it.
    _currentAnimation = "";
    _loadedCharacterResourceName = "";
    _loadDelay = false;
    Window->SetActive(false);
}

void UICommonSDImage::ShowSD() {
    for (const Ref<Skeleton>& skeleton : _skeletons)
        Tween::Fade(skeleton, 1, Figure::FadeInDuration).WithEase(Figure::FadeInEase).WithClock(Clock::Real);
}

void UICommonSDImage::SetAnimation(const String& animationName, bool loop) {
    if (animationName == _currentAnimation) return;
    for (const Ref<Skeleton>& skeleton : _skeletons) {
        if (!skeleton->GetData()->HasAnimation(animationName)) continue;
        skeleton->ClearTracks();
        skeleton->Play(animationName, loop);
        // Only the main skeleton settles the current name. If it lacks the animation, the old name
        // stays, and asking again restarts the animation on the other skeletons that have it.
        if (skeleton == _skeletonAnimation) _currentAnimation = animationName;
    }
}

void UICommonSDImage::SetFlip(bool flip) {
    // Unlike the tint, the flip is not kept, so a figure loaded later needs it set again.
    for (const Ref<Skeleton>& skeleton : _skeletons) Figure::SetFlip(skeleton->GetGameObject(), flip);
}

void UICommonSDImage::SetColor(Color color) {
    // Kept even while the widget is empty, for `LoadSDCharacter` to put on the next figure.
    _currentColor = color;
    for (const Ref<Skeleton>& skeleton : _skeletons) skeleton->Tint = color;
}

void UICommonSDImage::ResetColor() {
    SetColor(Color::White);
}

void UICommonSDImage::OnFrame() {
    for (const Ref<Skeleton>& skeleton : _skeletons) Figure::KeepMovingWhilePaused(skeleton);
}
