/*
 * Shows a character either as an instantiated skeleton or as two images, a body and a face.
 * `SetIllustraion` clears both forms, sets the flip, tries the skeleton and falls back to the
 * images. Alpha and colour calls go through `GetShownParts`, so they reach just the form that is
 * on show and are not kept for the next one.
 */
#include "game/ui/figures/UICommonIllustImage.h"

#include "engine/anim/BoneFollower.h"
#include "engine/anim/Skeleton.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"

namespace {

void ShowAtNativeSize(const Ref<Image>& image, const Ref<Sprite>& sprite) {
    image->GetGameObject()->SetActive(true);
    image->Sprite = sprite;
    image->TakeNativeSize();
}

} // namespace

void UICommonIllustImage::SetIllustraion(const String& key, bool isFlip, bool addFollwer, bool onlyIllust) {
    // Both forms go first, so a key without any resource leaves the widget empty rather than with
    // the last character.
    RemoveSpine();
    ImageIllustration->GetGameObject()->SetActive(false);
    ImageIllustrationEmotion->GetGameObject()->SetActive(false);
    SetFilp(isFlip);
    // `onlyIllust` skips the attempt at a moving form; otherwise the still one is loaded only when
    // that attempt returns false.
    if (onlyIllust || !ShowMoving(key, addFollwer)) ShowStill(key);
}

bool UICommonIllustImage::ShowMoving(const String& key, bool addFollwer) {
    const Template moving = ResourceLoad::GetCharacterSpineIllustImage(key);
    if (moving) _spine = Instantiate<Skeleton>(moving, Illustration->GetGameObject());
    if (!_spine) return false;

    // A skeleton without this animation is logged, but still counts as shown, so the still form is
    // not loaded.
    SetAnimation("Idle", true);
    if (addFollwer) {
        _follwer_top = AddFollower("top", "UI_Top");
        _follwer_mid = AddFollower("mid", "UI_Middle");
        _follwer_bottom = AddFollower("bottom", "UI_Bottom");
    }
    return true;
}

void UICommonIllustImage::ShowStill(const String& key) {
    const Ref<Sprite> body = ResourceLoad::GetCharacterFullIllustImage(key);
    if (!body) return LogManager::LogError("Resource is Not Exist [Name : " + key + "]");
    ShowAtNativeSize(ImageIllustration, body);
    ShowAtNativeSize(ImageIllustrationEmotion, ResourceLoad::GetCharacterEmotionImage(key, ""));
}

Ref<Transform> UICommonIllustImage::AddFollower(const String& name, const String& boneName) {
    // The point is a child of the skeleton's object, so its local position is measured from the
    // skeleton, as `AwayFrom` needs.
    const Ref<GameObject> point = GameObject::Create(name, _spine->GetGameObject());
    point->AddComponent<BoneFollower>()->SetBoneName(boneName);
    return point->GetTransform();
}

void UICommonIllustImage::RemoveSpine() {
    if (_spine) _spine->GetGameObject()->Destroy();
    _spine = nullptr;
    // The points belong to the destroyed object, so they are dropped with it. `AwayFrom` relies on
    // this: a point that is set implies a skeleton.
    _follwer_top = _follwer_mid = _follwer_bottom = nullptr;
}

void UICommonIllustImage::SetFilp(bool isFlip) {
    Illustration->SetLocalScale({isFlip ? -1.0f : 1.0f, 1, 0});
}

void UICommonIllustImage::SetAnimation(const String& name, bool isLoop) {
    if (!_spine) return;
    if (_spine->GetData() && _spine->GetData()->HasAnimation(name)) _spine->Play(name, isLoop);
    else LogManager::LogError("Animation not found: " + name);
}

List<Ref<Graphic>> UICommonIllustImage::GetShownParts() const {
    List<Ref<Graphic>> parts;
    if (_spine) parts.Add(_spine);
    for (const Ref<Image>& image : {ImageIllustration, ImageIllustrationEmotion})
        if (image->GetGameObject()->IsActive()) parts.Add(image);
    return parts;
}

void UICommonIllustImage::SetAlpha(float alpha) {
    for (const Ref<Graphic>& part : GetShownParts()) {
        // A fade still running would overwrite the alpha set here.
        Tween::StopAllOf(part);
        part->SetAlpha(alpha);
    }
}

void UICommonIllustImage::SetAlphaByTween(float alpha, float duration, Ease ease, const Callback<void()>& callback) {
    for (const Ref<Graphic>& part : GetShownParts()) {
        Tween::StopAllOf(part);
        // With nothing shown there is no fade, and the callback never comes.
        Tween::Fade(part, alpha, duration).WithEase(ease).OnComplete(callback);
    }
}

void UICommonIllustImage::SetColor(Color color) {
    for (const Ref<Graphic>& part : GetShownParts()) part->SetColor(color);
}

void UICommonIllustImage::ResetColor() {
    SetColor(Color::White);
}

void UICommonIllustImage::AwayFromFollwerTop() {
    AwayFrom(_follwer_top);
}

void UICommonIllustImage::AwayFromFollwerMid() {
    AwayFrom(_follwer_mid);
}

void UICommonIllustImage::AwayFromFollwerBottom() {
    AwayFrom(_follwer_bottom);
}

void UICommonIllustImage::AwayFrom(const Ref<Transform>& follower) {
    // Sets the position outright, so repeated calls do not add up. With a point at (0, 300) and
    // the skeleton at scale 1, the skeleton goes to (0, -300), which brings the point to the
    // parent's origin.
    if (follower) _spine->GetTransform()->SetLocalPosition(-follower->GetLocalPosition());
}
