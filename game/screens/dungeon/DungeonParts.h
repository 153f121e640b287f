#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"
#include "game/ui/navigation/ScreenTabs.h"

// The small parts of the dungeon's screen, and its popup.

class Image;
class Label;
class Sprite;

/// Gives the image of its object the picture of the ladder that is shown.
class UIAstroneDungeon_BackGround : public MessageListener {
public:
    /// The template gives the picture of the entrances; those of the ladders are added.
    List<Ref<Sprite>> Sprits_Astrone;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Image> _image_Back;
};

/// The entrance of one ladder.
class UIAstroneDungeon_Button_Tab : public UIButtonBase {
public:
    UIAstroneDungeon_List_TapAstrone TapIndex = UIAstroneDungeon_List_TapAstrone::None;
    Ref<Label> CurrentFloor;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;
};

/// The charges that the player holds.
class UIAstroneDungeon_KeyCount : public UIBase {
public:
    Ref<Label> TMP_Count;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

/// Offers to spend a charge when no play is left.
class UIAstroneDungeon_Popup : public UIBase {
public:
    Ref<Label> TMP_Amount;
    Ref<Button> ButtonCancle;
    Ref<Button> ButtonOK;

    void OnClickOK();
    void OnClickCancel();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    Ref<PendingRequest> _charge = New<PendingRequest>();
};

/// Does nothing: the sheet before the battle shows the team.
class UIAstroneDungeon_TeamInfo : public UIBase {};
