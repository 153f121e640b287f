#pragma once

#include "engine/scene/GameObject.h"
#include "game/screens/lobby/background/Type_LobbyDay.h"

class LobbyBackground_Base;

/// Something in a background that follows the part of the day. It must be switched on in the template to be found.
class LobbyBackgroundObjectBase : public Component {
public:
    void Set(const Ref<LobbyBackground_Base>& controller);

    /// At once.
    void SetDay(Type_LobbyDay day);
    void ChangeDay(Type_LobbyDay changeDay, float changeDuration);

    // Both run the last change again; the second is for a clip's event.
    void Change();
    void EndChanged();

    /// Moves on by so many seconds, besides the frames.
    virtual void ManualUpdate(float deltatime);

protected:
    virtual void SetImpl(Type_LobbyDay day);
    virtual void ChangeDayImpl(Type_LobbyDay changeDay, float changeDuration);

    Type_LobbyDay _currentDay = Type_LobbyDay::None;
    Ref<LobbyBackground_Base> _controller;

private:
    Type_LobbyDay _changeDay = Type_LobbyDay::None;
    float _changeDuration = 0;
};
