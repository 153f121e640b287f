#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/TypeInfo.h"
#include "engine/scene/Component.h"

class Graphic;
class Image;
class Skeleton;
class Sprite;
class Story_Position;

/// One speaker's place in a scripted scene. It shows a character as a still body with a face that can change, or as a
/// skeleton. The emotions "none" and "" stand for the default face.
class UICommonMoveImage : public Component {
public:
    Ref<GameObject> Window; // holds the character; hidden while there is none

    String ImageKey() const;
    /// What `SetEmotion` last put on. It is empty after a load, whatever face that came with.
    String EmotionKey() const;
    bool SpriteExist() const;
    /// True while a character is shown.
    bool EmptyCheck() const;
    /// What a step is to fade or tint: the body, else the skeleton. `emotionObj` gets the face.
    Ref<Graphic> GetTargetObject(Out<Ref<Image>> emotionObj) const;

    /// Puts the widget back in its place with another character. Nothing happens for the one that is shown.
    void SetIllustration(const String& imageKey, bool isFlip, const String& emotion);
    /// A hidden widget loads when it is next shown.
    void SetImage(const String& resourceName, const String& emotion);
    void SetEmotion(const String& emotion);
    void SetFlip(bool flip);
    /// Who is not speaking turns grey.
    void SetColorActive(bool isActive);
    void InitPosition();
    /// Places the still character anew, if the record is its own.
    void ModifyStoryPosition(const Ref<Story_Position>& pos);
    void RemoveTarget();

    /// Nothing happens for a resource without a skeleton.
    void LoadSpineCharacter(const String& resourceName);
    /// Without a skeleton, it waits for the next one.
    void SetAnimation(const String& animationName, bool loop);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void LoadNormalCharacter(const String& resourceName, const String& emotion);
    /// Logs an emotion that the character lacks.
    Ref<Sprite> FindFace(const String& resourceName, const String& emotion) const;
    void Place(Vector3 position, Vector3 growth);

    Ref<Skeleton> _skeletonAnimation;
    String _readyAnimationName;
    bool _readyAnimationLoop = false;

    Ref<Image> _normalIllustration;
    Ref<Image> _normalIllustrationFace;
    String _imageKey = "";
    String _emotionKey = "";

    // The load that waits for the widget to be shown.
    bool _loadDelay = false;
    String _characterResourceName;
    String _readyEmotion;
    bool _readyFlip = false;

    std::optional<Vector2> _oriPos; // none before the widget was first shown
};
