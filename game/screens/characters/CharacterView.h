#pragma once

#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/controls/UIButtonBase.h"

/// A part of a screen that shows one character. It keeps the character that is announced, and draws itself anew
/// whenever that or the player's data changes, also while hidden.
template <class Base>
class ShowsCharacter : public Base {
protected:
    using Base::Base;

    void AddMessageListener() override {
        Base::AddMessageListener();
        this->AddListener(CharacterMessages());
        this->AddListener(MessageID::Event_CharacterInfo_UserData);
    }

    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override {
        Base::OnMessage(msgID, sender, data);
        // A tab's page is made after the screen has been given the player's data.
        if (msgID == MessageID::Event_CharacterInfo_UserData) this->_userData = data.As<Data_User>();
        const Ref<Data_Character_Zovurari> character = data.As<Data_Character_Zovurari>();
        if (!character || !CharacterMessages().Contains(msgID)) return;
        _currentZovurari = character;
        OnCharacter();
    }

    void UpdateUserData(const Ref<Data_User>&) override {
        if (_currentZovurari) UpdateInfo();
    }

    /// Those of the information screen; a part of another screen names its own.
    virtual List<MessageID> CharacterMessages() const {
        return {MessageID::Event_CharacterInfo_ZovurariData, MessageID::Event_CharacterInfo_SetZovurariData};
    }

    /// A character has been announced, perhaps the same again.
    virtual void OnCharacter() { UpdateInfo(); }

    /// Draws `_currentZovurari`, which is there.
    virtual void UpdateInfo() {}

    Ref<Data_Character_Zovurari> _currentZovurari;
};

class CharacterView : public ShowsCharacter<UIBase> {};
class CharacterButton : public ShowsCharacter<UIButtonBase> {};
