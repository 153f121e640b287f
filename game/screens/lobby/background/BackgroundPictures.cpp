/*
 * Shows the picture for a part of the day and fades to the next. The first renderer holds the
 * current picture, the second the outgoing one during a change. Subclasses only choose the image
 * name, where an empty name means no picture; the reflection stands apart and loads its one sprite
 * a single time.
 */
#include "game/screens/lobby/background/BackgroundPictures.h"

#include "engine/anim/Tween.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/math/Random.h"
#include "game/content/ResourceLoad.h"

namespace {

String NameAt(const List<String>& names, int index) {
    return names.HasIndex(index) ? names[index] : nullptr;
}

} // namespace

void LobbyBackgroundObjectPicture::OnCreate() {
    _renderer1 = GetGameObject()->GetChild(0)->GetComponent<SpriteRenderer>();
    _renderer2 = GetGameObject()->GetChild(1)->GetComponent<SpriteRenderer>();
}

void LobbyBackgroundObjectPicture::SetImpl(Type_LobbyDay day) {
    StopFades();
    const String name = GetImageName(day);
    _renderer1->Sprite = ResourceLoad::GetLobbyBackgroundImage(name);
    _renderer1->SetAlpha(name.IsEmpty() ? 0 : _alpha);
    _renderer2->GetGameObject()->SetActive(false);
}

void LobbyBackgroundObjectPicture::ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) {
    StopFades();
    const String name = GetImageName(changeDay);
    _renderer2->GetGameObject()->SetActive(!name.IsEmpty());
    if (name.IsEmpty()) {
        Tween::Fade(_renderer1, 0, changeDuration).OnComplete(this, [this] { _renderer1->Sprite = nullptr; });
        return;
    }

    // The old sprite moves to the second renderer as the new one takes its place in the first, so
    // only the first has to be known afterwards.
    _renderer2->Sprite = std::exchange(_renderer1->Sprite, ResourceLoad::GetLobbyBackgroundImage(name));
    _renderer1->SetAlpha(0);
    if (CrossFade) {
        _renderer2->SetAlpha(_alpha);
        Tween::Fade(_renderer2, 0, changeDuration);
    }
    Tween::Fade(_renderer1, _alpha, changeDuration).OnComplete(this, [this] {
        _renderer2->GetGameObject()->SetActive(false);
    });
}

void LobbyBackgroundObjectPicture::StopFades() {
    // A fade left running would go on changing the alpha, and its completion could clear the
    // sprite or hide the second renderer in the middle of the next change.
    Tween::StopAllOf(_renderer1);
    Tween::StopAllOf(_renderer2);
}

String LobbyBackgroundObjectSprite::GetImageName(Type_LobbyDay day) const {
    // The value of the day is the index, so the list must keep the order of the enum.
    return NameAt(ImageNameList, int(day));
}

void LobbyBackgroundObjectCat::SetImpl(Type_LobbyDay day) {
    // Drawn here and not in a change of day, so the cat keeps its pose from afternoon to night.
    _currentIndex = Random::Range(0, AfternoonImageNameList.Count());
    LobbyBackgroundObjectPicture::SetImpl(day);
}

String LobbyBackgroundObjectCat::GetImageName(Type_LobbyDay day) const {
    if (day == Type_LobbyDay::Afternoon) return NameAt(AfternoonImageNameList, _currentIndex);
    return day == Type_LobbyDay::Night ? NameAt(NightImageNameList, _currentIndex) : nullptr;
}

void LobbyBackgroundObjectReflection::SetImpl(Type_LobbyDay day) {
    if (std::exchange(_init, true)) return;
    if (const auto surface = GetComponent<SpriteRenderer>()) surface->Sprite = Sprite::Load("LobbyBackRiver");
}

void LobbyBackgroundObjectReflection::ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration) {
    SetImpl(changeDay);
}
