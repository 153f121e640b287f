#pragma once

#include "engine/scene/Template.h"
#include "game/screens/welcome/WelcomeLantern.h"

class Label;
class ScrollView;
class Skeleton;
class SoundClip;
class SoundSource;

/// The first scene: a keeper who lights the lanterns along a road, one for each tap.
class WelcomeScreen : public Component {
public:
    List<Ref<WelcomePlace>> Places;
    Template Lantern;
    Ref<GameObject> LanternRows;
    Ref<ScrollView> Lanterns;
    Ref<Skeleton> Keeper;
    Ref<GameObject> Bubble;
    Ref<Label> Speech;
    Ref<SoundSource> Effects;
    Ref<SoundClip> ClickSound;
    Ref<SoundClip> LitSound;
    String LitText; // {0} the place, {1} how many burn, {2} how many there are
    String AllLitText;

    void OnClickLight();
    void OnStaffRaised();

protected:
    void OnCreate() override;

private:
    void OnClickLantern(const Ref<WelcomePlace>& place);
    void Say(const String& text);

    List<Ref<WelcomeLantern>> _lanterns;
};
