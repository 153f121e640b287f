#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class Button;
class InducementPurchaseChecker;
class Label;
class UICommonRewardSlot;
class UIString;

/// The popup of the offer for a first purchase. It closes when that is sold or its time is up.
class UIFirstPurchase : public UIBase {
public:
    Ref<Transform> PareList;
    Template Pre_Slot;
    Ref<Label> TMP_Time;
    Ref<Label> TMP_Discount;
    Ref<Label> TMP_Cost;
    Ref<UIString> DialogText;
    Ref<Button> Button_Buy;

    // The opening clip calls these two; the first starts the countdown.
    void ShowItems();
    void ShowDialog();
    void OnClickBuy();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void CloseIfOver();
    void ShowTime();

    Ref<InducementPurchaseChecker> _info;
    bool _isOver = false;
    bool _isInFront = false; // an item's popup may lie on it
    int _leftSecond = 0;
    bool _isLeftTime = false;
    float _deltaTime = 0;
};

class UIFirstPurchase_Item : public MessageListener {
public:
    Ref<UICommonRewardSlot> Slot;

    void Set(int type, int id, int amount);
};

/// The lobby's button to that offer, for as long as it runs.
class UILobby_FirstPurchase : public UIBase {
public:
    Ref<GameObject> FirstButton;
    Ref<Button> Button_First;
    Ref<Label> TMP_Time;

    /// Also forgets an offer that is over.
    void CheckInducement();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnFrame() override;

private:
    void SetLeftTime(int seconds);

    Ref<InducementPurchaseChecker> _info;
    float _deltaTime = 0;
    int _leftTime = 0;
};
