#pragma once

#include "engine/math/Color.h"
#include "engine/scene/GameObject.h"

class Image;
class Label;

/// A place on the road of the first scene.
class WelcomePlace : public Object {
public:
    String Name;
    String OtherNames;
    String Story;
    Color Flame;
};

/// The row of one place, with its lantern dark or lit.
class WelcomeLantern : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> Name;
    Ref<Label> OtherNames;
    Ref<GameObject> LitMark;

    void Show(const Ref<WelcomePlace>& place, const Callback<void(const Ref<WelcomePlace>&)>& clicked);
    void Light();
    bool IsLit() const;

    void OnClick();

private:
    Ref<WelcomePlace> _place;
    Callback<void(const Ref<WelcomePlace>&)> _clicked;
};
