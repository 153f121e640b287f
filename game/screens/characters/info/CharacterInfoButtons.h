/*
 * Declares four buttons that get their character from `CharacterButton` and add little more than
 * their click.
 */
#pragma once

#include "game/screens/characters/CharacterView.h"

class UICharacterInfo_Button_Favorite : public CharacterButton {
public:
    /* After `UpdateInfo` exactly one of these two is active. */
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    void OnClickImpl() override;
    void UpdateInfo() override;
};

class UICharacterInfo_Button_Next : public CharacterButton {
protected:
    void OnClickImpl() override;
};

class UICharacterInfo_Button_Prev : public CharacterButton {
protected:
    void OnClickImpl() override;
};

class UICharacterInfo_Button_IllustMode : public CharacterButton {
protected:
    void OnClickImpl() override;
};
