#pragma once

#include "game/ui/controls/SendButton.h"

class UITeamWindow_SlotInfo;

/// A button of the panel that opens over a member of the team. It closes the panel, and then does its work.
class CharacterEditButton : public UIButtonBase {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

    /// The slot is filled.
    virtual void Edit(const Ref<UITeamWindow_SlotInfo>& slot) = 0;

private:
    Ref<UITeamWindow_SlotInfo> _slotInfo;
};

class UITeam_Button_CharacterDetail : public CharacterEditButton {
protected:
    void Edit(const Ref<UITeamWindow_SlotInfo>& slot) override;
};

class UITeam_Button_CharacterRelease : public CharacterEditButton {
protected:
    void Edit(const Ref<UITeamWindow_SlotInfo>& slot) override;
};

class UITeam_Button_LeaderChange : public CharacterEditButton {
protected:
    void Edit(const Ref<UITeamWindow_SlotInfo>& slot) override;
};

class UITeam_Button_PlacementChange : public CharacterEditButton {
protected:
    void Edit(const Ref<UITeamWindow_SlotInfo>& slot) override;
};

class UITeam_Button_CharacterEditEnd
    : public SendButton<UITeam_Button_CharacterEditEnd, MessageID::Event_Team_Click_EndCharacterEdit> {};
class UITeam_Button_LeaderChangeClose
    : public SendButton<UITeam_Button_LeaderChangeClose, MessageID::Event_Team_EndLeaderChange> {};
