#pragma once

#include "game/ui/base/UIBase.h"

class Button;
class Data_Character;
class Label;
class UICommonSDImage;
class UITeamWindow_CharacterInfo;
class UITeamWindow_SlotInfo;
class UITeamWindow_TeamInfo;

/// One place on the board. At rest a tap opens the edit panel of its character; while a character is being placed, a
/// tap chooses it as the target.
class UITeamCharacterSlot : public UIBase {
public:
    Ref<UICommonSDImage> CharRenderImage;
    Ref<GameObject> Change; // it can be chosen
    Ref<GameObject> Normal; // this and the next two: what the character stands on
    Ref<GameObject> Leader;
    Ref<GameObject> Empty;
    Ref<GameObject> CharacterEdit; // the slots share one
    Ref<Label> Level1;
    Ref<Label> Level2;
    Ref<Button> SelectionButton;
    Ref<Button> TeamEditButton;

    void Set(const Ref<UITeamWindow_SlotInfo>& slotInfo);
    void UpdateSlot();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const Ref<UITeamWindow_CharacterInfo>& character);
    void LoadFigure();
    void SetChoosable(bool choosable);
    void SetEditable(bool editable);
    void OnClickSelection();
    void Choose();
    void OnClickEdit();

    Ref<UITeamWindow_SlotInfo> _slotInfo;
    Ref<UITeamWindow_CharacterInfo> _currentCharacterInfo; // the one that is drawn
    bool leaderChangeMode = false;
    bool _init = false; // the screen has been shown; no figure is loaded before
};

/// The board, on which the team stands. It changes nothing itself.
class UITeamCharacterPlacement : public UIBase {
public:
    List<Ref<UITeamCharacterSlot>> SlotList;
    Ref<GameObject> Placement;
    Ref<Button> CloseButton; // ends the placing

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowTeam(const Ref<UITeamWindow_TeamInfo>& team);
    void OnClickClose();

    Ref<Data_Character> _selectedCharacter;
};

/// Dims and covers the rest of the screen while a character is placed or edited.
class UITeamBackground : public MessageListener {
public:
    Ref<GameObject> BlurBackGround;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
