#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class Label;
class Table_Character;
class Table_Gacha_custom_group;
class Table_Gacha_step_sorvel_rate;

// A share runs from 0 to 1.

class UIGachaPercentage_Grade : public MessageListener {
public:
    Ref<Label> TMP_Grade;
    Ref<Label> TMP_Percent;

    void SetGradePercent(const String& grade, float value);
};

class UIGachaPercentage_Slot : public MessageListener {
public:
    List<Ref<Label>> Names;
    List<Ref<Label>> Percents;
    Ref<GameObject> Pickup;

    void SetInfo(const String& key, float value, bool pickup);
};

/// The chances of a gacha, by grade and by character.
class UIGachaPercentage : public UIBase {
public:
    class RateInfo : public Object {
    public:
        Ref<Table_Character> Sorvel;
        int Rate = 0; // a weight
        bool Recommend = false;
    };

    List<Ref<UIGachaPercentage_Grade>> Grades; // from UR down to R
    Template Slot;
    Ref<Transform> Items;

    void SetGachaPercentage(int id);

    /// Without the characters of the other groups.
    void SetCustomGachaPercentage(const Ref<Table_Gacha_custom_group>& group);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const List<Ref<Table_Gacha_step_sorvel_rate>>& rows);
    void ShowGrades(const List<Ref<RateInfo>>& rates);
    void ShowCharacters(const List<Ref<RateInfo>>& rates);
};
