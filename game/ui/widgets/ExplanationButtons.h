#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Table_Skill_info;

/// A screen's question mark. A screen whose tabs have pages of their own sends `Call_Help_Index_Change`.
class UICommonHelpButton : public UIButtonBase {
public:
    int HelpIndex = 1; // the page

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

/// Opens the explanation of the conditions that a skill brings about.
class UICommonAbnormalStateButton : public UIButtonBase {
public:
    /// Hides the button for a skill without conditions, and for none.
    void SetConditionInfo(const Ref<Table_Skill_info>& table);

protected:
    void OnClickImpl() override;

private:
    bool HasConditions() const;

    Ref<Table_Skill_info> _info;
};
