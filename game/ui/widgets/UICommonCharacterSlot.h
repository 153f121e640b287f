#pragma once

#include "engine/object/List.h"
#include "engine/scene/Component.h"

class Image;
class Label;
class Sprite;

/// A character's square portrait, with its grade, level, awakening and rebirths.
class UICommonCharacterSlot : public Component {
public:
    Ref<GameObject> LevelWindow;
    Ref<Label> Level;
    Ref<Image> CharacterImage;
    Ref<Image> GradeFrame;
    Ref<Image> GradeMark;
    Ref<Image> AwakenMark;
    Ref<GameObject> RebirthWindow; // with a child for each rebirth
    Ref<GameObject> LeaderMark;
    Ref<GameObject> Selection; // may be none
    Ref<GameObject> Dead;
    // From 1 on; what lies beyond gets no picture. An empty slot has the first frame.
    List<Ref<Sprite>> GradeFrameSprites;
    List<Ref<Sprite>> GradeMarkSprites;
    List<Ref<Sprite>> AwakenSprites;

    /// What is 0 is not shown.
    void Set(int level, int grade, int awaken, int rebirth, const String& resourceKey, bool leader);
    void Set(int grade, const String& resourceKey);
    void SetBlank();
    // Filling and emptying leave these two alone.
    void SetDead(bool dead);
    void SetSelection(bool selection);

protected:
    void OnCreate() override;

private:
    bool _isInit = false; // it has been filled, perhaps before it was first shown
};

/// The portraits of one team. An index without a slot is ignored.
class UICommonTeamInfo : public Component {
public:
    List<Ref<UICommonCharacterSlot>> InfoSlots;

    void Set(int index, int level, int grade, int awaken, int rebirth, const String& resourceKey, bool leader);
    void SetBlank(int index);
};
