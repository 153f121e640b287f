#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Data_Skill;
class Image;
class UISkillCard;

/// One of a row of skills, of which the chosen one is raised and explained: a card at one rank, or the sign of a
/// passive or a leader skill. Each screen's own class says what a tap sends.
class SkillChoice : public UIButtonBase {
public:
    float SelectionY = 15; // how far `Window` rises
    Ref<Transform> Window;
    Ref<GameObject> Selection;
    Ref<UISkillCard> ActiveSkill;
    Ref<GameObject> PassiveSkill;
    Ref<Image> PassiveIcon;
    Ref<GameObject> LeaderSkill; // none for monsters

    Ref<Data_Skill> SkillData() const;
    int Rank() const; // 0 for a skill without ranks
    bool HasCard() const;

    void Set(const Ref<Data_Skill>& skillData, int rank);
    void SetSelection(bool selection);

private:
    Ref<Data_Skill> _skillData;
    int _rank = 0;
};
