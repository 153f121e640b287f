#pragma once

#include "engine/scene/Component.h"

class Button;
class Data_Skill_Zovurari;
class Image;
class Label;

/// A skill that has just gained a level, in a list.
class UILabSkillTrainingCompleteSlot : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> Name;
    Ref<Label> BeforeLevel;
    Ref<Label> AfterLevel;
    Ref<::Button> Button;

    void Set(const Ref<Data_Skill_Zovurari>& skill);
    /// Shows what the level has changed.
    void OnClick();

protected:
    void OnCreate() override;

private:
    Ref<Data_Skill_Zovurari> _skillData;
};
