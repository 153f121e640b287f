/*
 * Builds one lantern row per place, then lights the rows in order, one per tap on the light
 * button, while the keeper's bubble tells how far the road has come. A tap on a row tells that
 * place's story instead and lights nothing.
 */
#include "game/screens/welcome/WelcomeScreen.h"

#include "engine/anim/Skeleton.h"
#include "engine/anim/Tween.h"
#include "engine/sound/SoundSource.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

void WelcomeScreen::OnCreate() {
    for (const Ref<WelcomePlace>& place : Places) {
        const auto lantern = Instantiate<WelcomeLantern>(Lantern, LanternRows, place->Name);
        lantern->Show(place, Callback(this, &WelcomeScreen::OnClickLantern));
        _lanterns.Add(lantern);
    }
}

void WelcomeScreen::OnClickLight() {
    Effects->PlayOnce(ClickSound);
    Keeper->Play("Light");
    Keeper->Queue("Idle", true);

    // Rows were added in the order of `Places`, so one index serves both lists; -1 means that none
    // is dark.
    const int next = _lanterns.FindIndex([](const Ref<WelcomeLantern>& lantern) { return !lantern->IsLit(); });
    if (next < 0) return Say(AllLitText);

    _lanterns[next]->Light();
    Say(Format(LitText, Places[next]->Name, next + 1, Places.Count()));

    // With five places, the third has index 2 and gives 2 / 4 = 0.5. The lower bound of 1 avoids
    // dividing by zero for a single place.
    const float shareOfRoad = float(next) / float(std::max(Places.Count() - 1, 1));
    Lanterns->StopMovement();
    Tween::Property(Lanterns, &ScrollView::GetVerticalPosition, &ScrollView::SetVerticalPosition, 1 - shareOfRoad,
                    0.3f);
}

void WelcomeScreen::OnStaffRaised() {
    Effects->PlayOnce(LitSound);
}

void WelcomeScreen::OnClickLantern(const Ref<WelcomePlace>& place) {
    Effects->PlayOnce(ClickSound);
    Say(place->Story);
}

void WelcomeScreen::Say(const String& text) {
    Speech->SetText(text);
    Bubble->GetTransform()->SetLocalScale({0.85f, 0.85f, 1});
    Tween::Scale(Bubble->GetTransform(), {1, 1, 1}, 0.25f).WithEase(Ease::OutBack);
}
