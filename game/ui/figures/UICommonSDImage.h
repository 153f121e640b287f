#pragma once

#include "engine/anim/Tween.h"
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

class Bone;
class Skeleton;

/// A character's small animated figure, standing on the widget's position. It may be made of three skeletons: the
/// main one, one behind it and one in front.
class UICommonSDImage : public Component {
public:
    Ref<GameObject> Window; // holds the skeletons; hidden while there are none

    bool IsEmpty() const;
    /// Of the main skeleton; both are none while the widget is empty.
    Ref<Transform> SkeletonTransform() const;
    Ref<Bone> GetBone(const String& boneName) const;

    /// Nothing happens if that main skeleton is shown already. `index` is the caller's own.
    void SetSDCharacter(int index, const String& resourceName, const String& subResourceName1 = nullptr,
                        const String& subResourceName2 = nullptr);
    /// A hidden widget loads when it is next shown.
    void LoadOrDeferSDCharacter(int index, const String& resourceName, const String& subResourceName1,
                                const String& subResourceName2);
    /// If one of the skeletons is missing, none is shown.
    void LoadSDCharacter(int index, const String& resourceName, const String& subResourceName1,
                         const String& subResourceName2);
    /// Also forgets a figure that waits to be loaded. The tint stays.
    void RemoveSDCharacter();

    /// Fades the figure in.
    void ShowSD();
    /// For each skeleton that has it. The animation that is playing does not start anew.
    void SetAnimation(const String& animationName, bool loop);
    void SetFlip(bool flip);
    /// Holds for later figures too.
    void SetColor(Color color);
    void ResetColor();

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    List<Ref<Skeleton>> _skeletons;   // from back to front
    Ref<Skeleton> _skeletonAnimation; // the main one
    String _currentAnimation = "";
    String _loadedCharacterResourceName = "";

    bool _loadDelay = false;
    String _loadReadyCharacterResourceName;
    String _loadReadyCharacterSubResourceName1;
    String _loadReadyCharacterSubResourceName2;

    Color _currentColor;
};
