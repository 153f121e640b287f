#pragma once

#include "engine/anim/Ease.h"
#include "engine/math/Color.h"
#include "engine/object/Callback.h"
#include "engine/scene/Component.h"

class Graphic;
class Image;
class Skeleton;

/// A character's large illustration, around the widget's position: the moving one where there is one, else a still
/// body with a face laid over it.
class UICommonIllustImage : public Component {
public:
    Ref<Transform> Illustration; // holds the moving form, and carries the flip
    Ref<Image> ImageIllustration;
    Ref<Image> ImageIllustrationEmotion;

    /// `addFollwer` puts points on the moving form for `AwayFromFollwer...`; `onlyIllust` asks for the still form.
    void SetIllustraion(const String& key, bool isFlip, bool addFollwer, bool onlyIllust);
    /// Takes the moving form away; the still one stays.
    void RemoveSpine();
    void SetFilp(bool isFlip);
    /// Of the moving form. One that it lacks is logged, and it plays on.
    void SetAnimation(const String& name, bool isLoop);

    /// Ends a fade.
    void SetAlpha(float alpha);
    /// Calls back for each part that has faded, so twice for the still form.
    void SetAlphaByTween(float alpha, float duration, Ease ease, const Callback<void()>& callback = nullptr);
    void SetColor(Color color);
    void ResetColor();

    // These move the illustration so that its head, its middle or its feet lie on the widget's position.
    void AwayFromFollwerTop();
    void AwayFromFollwerMid();
    void AwayFromFollwerBottom();

private:
    bool ShowMoving(const String& key, bool addFollwer);
    void ShowStill(const String& key);
    Ref<Transform> AddFollower(const String& name, const String& boneName);
    void AwayFrom(const Ref<Transform>& follower);
    List<Ref<Graphic>> GetShownParts() const;

    Ref<Skeleton> _spine;
    Ref<Transform> _follwer_top;
    Ref<Transform> _follwer_mid;
    Ref<Transform> _follwer_bottom;
};

/// Marks a moving illustration.
class UICommonSpineIllust : public Component {};
