#pragma once

#include "engine/math/Geometry.h"
#include "game/ui/controls/UIButtonBase.h"

class Label;
class Table_Tutorial;

/// What lies over the screens during a tutorial: the guide with a bubble, and the step's pointer.
class UITutorial : public MessageListener {
public:
    // By `guide_type`: from 1, and from 11.
    List<Ref<GameObject>> LeftGuides;
    List<Ref<GameObject>> RightGuides;
    Ref<GameObject> LeftSpeech;
    Ref<GameObject> RightSpeech;
    Ref<Label> LeftSpeechText;
    Ref<Label> RightSpeechText;
    Ref<GameObject> NextButton; // may be none
    /// The pointers, named as `guide_ui` names them, and the cover "black".
    Ref<GameObject> Tutorials;
    /// Keeps touches away in a step that only waits: every screen that opens unlocks the input.
    Ref<GameObject> Shield;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowStep(const Ref<Table_Tutorial>& step);
    void ShowGuide(const Ref<Table_Tutorial>& step);
    void HideStep();

    Ref<Table_Tutorial> _tutorialData;
    Ref<GameObject> _currentTutorialUI;
    Ref<GameObject> _blackUI;
    bool _blackReady = false; // the cover stays until the story is there
    int _tutorialIndex = 0;
};

/// Keeps its object over a part of a screen. Without that part it stays where it is, and its button still works.
class UITutorial_Pointer : public Component {
public:
    /// The name of an active object or of its sprite, with names from above it where needed: "Site1/Enter".
    String Target;
    /// A rectangle of this size, so far from the target's pivot; without a size, the target's own.
    Vector2 Size;
    Vector2 Offset;

    /// Whether it has a target that is nowhere to be seen.
    bool IsLost() const;

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    Ref<GameObject> _target;
};

/// Answers one click each time it is shown.
class UITutorial_Button_Next : public UIButtonBase {
protected:
    void OnEnable() override;
    void OnFirstClickImpl() override;
};

class UITutorial_Button_Press : public UIButtonBase {
public:
    void OnPress();
};

/// Has to be held for a moment.
class UITutorial_Button_Detail : public MessageListener {
public:
    static constexpr float HoldSeconds = 0.5f;

    void OnPress();
    void OnRelease();

protected:
    void OnFrame() override;

private:
    std::optional<float> _heldSeconds;
};
