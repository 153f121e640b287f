/*
 * Shows a speaker inside `Window`, as a body picture with a face on top or as a skeleton.
 * `SetIllustration` removes the old character, then loads the new one at once or, if the widget is
 * hidden, stores the request for `OnEnable` to carry out. Skeletons come in separately through
 * `LoadSpineCharacter`, which leaves a still picture in place. Where both exist, flips go to the
 * skeleton, while `GetTargetObject` prefers the picture.
 */
#include "game/ui/figures/UICommonMoveImage.h"

#include "engine/anim/Skeleton.h"
#include "engine/anim/Tween.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/ui/figures/Figure.h"

namespace {

constexpr Vector2 PictureSize = {1000, 1000};

bool IsDefaultFace(const String& emotion) {
    return emotion.IsEmpty() || emotion == "none";
}

void FadeIn(const Ref<Graphic>& graphic) {
    // The real clock lets the fade run while game time stands still.
    Tween::Fade(graphic, 1, Figure::FadeInDuration).WithEase(Figure::FadeInEase).WithClock(Clock::Real);
}

Ref<Image> AddPicture(const String& name, const Ref<Sprite>& sprite, const Ref<GameObject>& parent) {
    const Ref<Image> picture = GameObject::Create(name, parent)->AddComponent<Image>();
    picture->GetGameObject()->SetLayer(parent->GetLayer());
    picture->Sprite = sprite;
    picture->TakesTouches = false;
    picture->SetAlpha(0);
    FadeIn(picture);
    return picture;
}

} // namespace

void UICommonMoveImage::OnCreate() {
    _oriPos = GetTransform()->GetAnchoredPosition();
}

void UICommonMoveImage::OnEnable() {
    // Clears the flag as it reads it, so that later enables do not load again.
    if (!std::exchange(_loadDelay, false)) return;
    LoadNormalCharacter(_characterResourceName, _readyEmotion);
    // The flip comes after the load, since it needs a picture to turn.
    SetFlip(_readyFlip);
}

void UICommonMoveImage::OnFrame() {
    Figure::KeepMovingWhilePaused(_skeletonAnimation);
}

String UICommonMoveImage::ImageKey() const {
    return _imageKey;
}

String UICommonMoveImage::EmotionKey() const {
    return _emotionKey;
}

bool UICommonMoveImage::SpriteExist() const {
    return _normalIllustration && _normalIllustration->Sprite;
}

bool UICommonMoveImage::EmptyCheck() const {
    return _normalIllustration || _skeletonAnimation;
}

Ref<Graphic> UICommonMoveImage::GetTargetObject(Out<Ref<Image>> emotionObj) const {
    // The face is none when only a skeleton is shown.
    emotionObj = _normalIllustrationFace;
    if (_normalIllustration) return _normalIllustration;
    return _skeletonAnimation;
}

void UICommonMoveImage::SetIllustration(const String& imageKey, bool isFlip, const String& emotion) {
    // The key is set even while a load waits, so a repeat of it is ignored then too, along with
    // its new flip and emotion.
    if (imageKey == _imageKey) return;
    RemoveTarget();
    // Must follow `RemoveTarget`, which empties the key.
    _imageKey = imageKey;
    SetImage(imageKey, emotion);
    // Must follow `SetImage`, which resets the waiting flip to false. On a hidden widget there is
    // nothing to turn yet, so `SetFlip` stores the value for `OnEnable`.
    SetFlip(isFlip);
    InitPosition();
}

void UICommonMoveImage::SetImage(const String& resourceName, const String& emotion) {
    _loadDelay = !GetGameObject()->IsActiveInTree();
    if (!_loadDelay) return LoadNormalCharacter(resourceName, emotion);
    _characterResourceName = resourceName;
    _readyEmotion = emotion;
    _readyFlip = false;
}

void UICommonMoveImage::LoadNormalCharacter(const String& resourceName, const String& emotion) {
    _emotionKey = "";
    Ref<Sprite> body = ResourceLoad::GetNPCCharacterImage(resourceName);
    if (!body) body = ResourceLoad::GetCharacterFullIllustImage(resourceName);
    if (!body) {
        // Without the key, `SetIllustration` can try the same character again.
        _imageKey = "";
        return;
    }

    _normalIllustration = AddPicture(resourceName, body, Window);
    // The face is a child of the body, so it moves, flips and is destroyed with it.
    _normalIllustrationFace =
        AddPicture(resourceName, FindFace(resourceName, emotion), _normalIllustration->GetGameObject());
    if (const Ref<Story_Position> place = StoryManager::Instance()->GetStory_Position(resourceName))
        Place(place->Posistion, place->Scale);
    else Place({}, {});
    Window->SetActive(true);
}

Ref<Sprite> UICommonMoveImage::FindFace(const String& resourceName, const String& emotion) const {
    // The default face is looked up among the NPC images first, and its absence is not logged. A
    // named emotion tries the character images first and is logged if both lack it.
    if (IsDefaultFace(emotion)) {
        const Ref<Sprite> face = ResourceLoad::GetEmotionNPCCharacterImage(resourceName, "");
        return face ? face : ResourceLoad::GetCharacterEmotionImage(resourceName, "");
    }
    Ref<Sprite> face = ResourceLoad::GetCharacterEmotionImage(resourceName, emotion);
    if (!face) face = ResourceLoad::GetEmotionNPCCharacterImage(resourceName, emotion);
    if (!face) LogManager::LogError("!! Wrong Emotion Key !! ResourceKey : " + _imageKey + " / EmotionKey :" + emotion);
    return face;
}

void UICommonMoveImage::Place(Vector3 position, Vector3 growth) {
    _normalIllustration->GetTransform()->SetLocalPosition(position);
    // Growth is added to the size, not multiplied: (200, 100) gives a picture of 1200 by 1100, and
    // zero growth leaves 1000 by 1000.
    _normalIllustration->GetTransform()->SetSize(PictureSize + growth.XY());
    _normalIllustrationFace->GetTransform()->SetSize(PictureSize + growth.XY());
}

void UICommonMoveImage::SetEmotion(const String& emotion) {
    if (!_normalIllustrationFace) return;
    const Ref<Sprite> face = FindFace(_imageKey, emotion);
    // Without a default face, both the picture and the key stay as they are.
    if (!face && IsDefaultFace(emotion)) return;
    if (face) _normalIllustrationFace->Sprite = face;
    // Holds a name only if that face was found; a failed lookup keeps the old face but empties the
    // key.
    _emotionKey = face && !IsDefaultFace(emotion) ? emotion : "";
}

void UICommonMoveImage::SetFlip(bool flip) {
    if (_skeletonAnimation) Figure::SetFlip(_skeletonAnimation->GetGameObject(), flip);
    else if (_normalIllustration) Figure::SetFlip(_normalIllustration->GetGameObject(), flip);
    else _readyFlip = flip;
}

void UICommonMoveImage::SetColorActive(bool isActive) {
    const float grey = isActive ? 1 : 0.5f;
    if (_normalIllustration) {
        // Carries over the present alpha, so a tint in the middle of a fade does not make the
        // picture jump to opaque.
        const Color color = {grey, grey, grey, _normalIllustration->GetAlpha()};
        _normalIllustration->SetColor(color);
        _normalIllustrationFace->SetColor(color);
    }
    if (_skeletonAnimation) _skeletonAnimation->SetColor({grey, grey, grey, _skeletonAnimation->GetAlpha()});
}

void UICommonMoveImage::InitPosition() {
    if (_oriPos) GetTransform()->SetAnchoredPosition(*_oriPos);
}

void UICommonMoveImage::ModifyStoryPosition(const Ref<Story_Position>& pos) {
    if (_normalIllustration && pos->Key == _imageKey) Place(Vector3{1, 1, 1} + pos->Posistion, pos->Scale);
}

void UICommonMoveImage::RemoveTarget() {
    if (_skeletonAnimation) _skeletonAnimation->GetGameObject()->Destroy();
    if (_normalIllustration) _normalIllustration->GetGameObject()->Destroy();
    _skeletonAnimation = nullptr;
    _normalIllustration = _normalIllustrationFace = nullptr;
    _readyAnimationName = "";
    _imageKey = "";
    // Cancels a load that waits, or the next enable would bring the removed character back.
    _loadDelay = false;
    Window->SetActive(false);
}

void UICommonMoveImage::LoadSpineCharacter(const String& resourceName) {
    const Ref<SkeletonData> data = ResourceLoad::GetCharacterSkeletion(resourceName);
    // Leaves before anything is destroyed, so the skeleton on show survives a failed load.
    if (!data) return;
    if (_skeletonAnimation) _skeletonAnimation->GetGameObject()->Destroy();
    _skeletonAnimation = Figure::Create(data, resourceName, Window);
    FadeIn(_skeletonAnimation);
    // An animation asked for before the skeleton existed takes the place of the resting one.
    if (_readyAnimationName.IsEmpty()) SetAnimation(Figure::RestingAnimation, true);
    else SetAnimation(_readyAnimationName, _readyAnimationLoop);
    Window->SetActive(true);
}

void UICommonMoveImage::SetAnimation(const String& animationName, bool loop) {
    // Play before the next line: `LoadSpineCharacter` passes `_readyAnimationName` itself by
    // reference, and that line empties it.
    if (_skeletonAnimation) _skeletonAnimation->Play(animationName, loop);
    _readyAnimationName = _skeletonAnimation ? "" : animationName;
    _readyAnimationLoop = loop;
}
