#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Table_Skill_info;

/// A window's question mark. Tabs that have pages of their own send `Call_Help_Index_Change` to that of their window.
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
