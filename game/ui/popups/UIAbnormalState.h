#pragma once

#include "game/ui/base/UIBase.h"

class Label;
class Table_Skill_info;

/// The line that explains one condition.
class UIAbnormalState_Slot : public MessageListener {
public:
    Ref<Label> ConditionLabel;

    /// Takes a text key.
    void SetCondition(const String& text);
};

/// The popup that explains the conditions of a skill. It is opened with `Event_Show_Skill_Condition_Info`, and moves
/// in front of the dialogs.
class UIAbnormalState : public UIBase {
public:
    List<Ref<UIAbnormalState_Slot>> Slots; // conditions beyond them are left out

    void SetSkillInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Table_Skill_info> _info;
};
