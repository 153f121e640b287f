#pragma once

#include "game/core/bus/MessageListener.h"

/// Lets the back key press its object's button while that is shown. It belongs on the button that closes a panel within
/// a screen, since the key would else close the screen.
class BackKeyButton : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    /// For the key; panels may share an object's name.
    String GetEntry() const;
};
