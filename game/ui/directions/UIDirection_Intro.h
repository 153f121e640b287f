#pragma once

#include "game/ui/stack/UIDirection_Base.h"

class Button;
class Label;

/// The title screen's invitation to touch it, and the way on from there once the player is logged in.
class UIDirection_Intro : public UIDirection_Base {
public:
    Ref<Label> TouchToStart;
    Ref<::Button> Button; // its object is on only while a touch is awaited

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Pulse(bool brighter);
    /// To the first tutorial, or else to the lobby.
    void MoveOn();

    bool _next = false; // the way on has been taken
};
