#pragma once

#include "engine/anim/Tween.h"
#include "game/ui/controls/SendButton.h"

class Sprite;

/// One holder's share in the pause of the game. Taking or giving it up twice counts once, so it never ends the pause of
/// another. Whoever has one gives it up when destroyed.
class HeldPause : public Object {
public:
    /// Whether that has changed anything.
    bool Hold(bool hold);

private:
    bool _held = false;
};

/// Stops the battle for as long as the pause popup is open. One that is decided cannot be paused any more.
class UIBattlePauseWindow : public MessageListener {
protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool _pvp3vs3Play = false;
    bool _isDecided = false;
    Ref<HeldPause> _pause = New<HeldPause>();
};

class UIBattlePause_Button_Lobby : public SendButton<UIBattlePause_Button_Lobby, MessageID::Event_Battle_Click_Exit> {};
class UIBattlePause_Button_Option : public PopupButton<UIBattlePause_Button_Option, WindowUIName::Setting> {};

class UIBattlePause_Button_Close : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// Gives up one match of the group arena, and is shown only there.
class UIBattlePause_Button_PvP3vs3Skip : public UIButtonBase {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstClickImpl() override;
};

/// Stops a player's very first battle to show how cards are played, until it is tapped.
class UIBattleTooltip : public UIButtonBase {
public:
    Ref<Sprite> Sprite_Tooltip;
    Ref<GameObject> Window;
    Ref<Image> Tooltip;

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Tween _tween; // until it is shown
    Ref<HeldPause> _pause = New<HeldPause>();
};
