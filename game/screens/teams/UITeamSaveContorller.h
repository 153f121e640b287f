#pragma once

#include "game/ui/controls/UIButtonBase.h"

/// Knows whether the board holds a change that the server lacks, so that a team is saved on leaving it only then.
class UITeamSaveContorller : public MessageListener {
public:
    bool HasChange() const;
    void CallSave();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool _enableSave = false;
};

/// Lights up while there is such a change, and has it saved.
class UITeam_Button_TeamSettingSaveButton : public UIButtonBase {
public:
    Ref<UITeamSaveContorller> SaveController;
    Ref<GameObject> Disable;

protected:
    void vUpdate() override;
    void OnClickImpl() override;
};
