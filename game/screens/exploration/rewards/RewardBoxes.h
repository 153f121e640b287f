#pragma once

#include "game/ui/base/UIBase.h"

// Slots for boxes that open after a while. The server has no such boxes yet, so nothing fills the slots.

class Button;
class Data_BoxSlot;
class Image;
class Label;
class Msg_Popup_Reward;
class Skeleton;
class TrackEntry;

class UISearchReward_FreeBox : public MessageListener {
public:
    Ref<Image> Image_Box;
    Ref<Button> Button_Reward;
    Ref<GameObject> Enable;
    Ref<GameObject> Disable;

    void SetFreeBoxInfo(const Ref<Data_BoxSlot>& slot);
    void OnClickReward();

protected:
    void AwakeImpl() override;

private:
    Ref<Data_BoxSlot> _info;
};

/// One slot, with the countdown of its box.
class UISearchReward_List_ItemBox : public UIBase {
public:
    Ref<GameObject> Empty;
    Ref<GameObject> Lock;
    Ref<GameObject> Enable; // there is a box; with it one of the next three is shown
    Ref<GameObject> Open;
    Ref<GameObject> ImmediOpen;
    Ref<GameObject> Reward;
    Ref<Image> Image_Box;
    Ref<Label> TMP_UnLockLevel;
    Ref<Label> TMP_Time;
    Ref<Button> Button_Open;
    Ref<Button> Button_ImmediOpen;
    Ref<Button> Button_Reward;
    Ref<Button> Button_UnLock;

    void SetBoxInfo(const Ref<Data_BoxSlot>& slot);
    void OnClickReward();
    void OnClickOpen();
    /// For keys.
    void OnClickImmediOpen();
    /// For diamonds.
    void OnClickUnLock();

protected:
    void AwakeImpl() override;
    void OnFrame() override;

private:
    void ShowTime();

    Ref<Data_BoxSlot> _info;
    bool _isActivating = false;
    int _time = 0; // seconds left
    float _deltaTime = 0;
};

/// The slots, and the keys that the player holds.
class UISearchReward_ListBox : public UIBase {
public:
    Ref<Label> TMP_KeyValue;
    Ref<UISearchReward_FreeBox> FreeBox;
    List<Ref<UISearchReward_List_ItemBox>> Boxes;
    Ref<GameObject> DirectionWindow;
    Ref<Skeleton> OpenSpine;

    void SetBoxList();
    /// By the box's rarity, from 1.
    Task ShowBoxOpenDirection(int number);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void OnBoxOpened(const Ref<TrackEntry>& entry);

    int _openBoxGrade = 0;
    Ref<Msg_Popup_Reward> _rewardMsg;
};
