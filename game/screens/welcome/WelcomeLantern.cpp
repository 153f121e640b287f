/*
 * Fills one row with a place, fades its icon to that place's flame colour and hands the place back
 * on a click; `Show` has to come first, since lighting and clicking use what it stores.
 */
#include "game/screens/welcome/WelcomeLantern.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

void WelcomeLantern::Show(const Ref<WelcomePlace>& place, const Callback<void(const Ref<WelcomePlace>&)>& clicked) {
    _place = place;
    _clicked = clicked;
    Name->SetText(place->Name);
    OtherNames->SetText(place->OtherNames);
}

void WelcomeLantern::Light() {
    LitMark->SetActive(true);
    Tween::Property(Icon, &Image::GetColor, &Image::SetColor, _place->Flame, 0.4f);
}

bool WelcomeLantern::IsLit() const {
    // The mark itself is the lit state, so no separate flag can drift from it.
    return LitMark->IsActive();
}

void WelcomeLantern::OnClick() {
    _clicked(_place);
}
