#pragma once

#include "game/ui/base/UIBase.h"

class Button;

/// Asks the player for a review in the platform's store.
class UIEvaluation : public UIBase {
public:
    Ref<Button> Button_Eavaluation;
    Ref<Button> Button_Exit;

protected:
    void AddMessageListener() override;
    void OnFirstFrame() override;

private:
    void OnClickEvaluation();
    void OnClickExit();
};
