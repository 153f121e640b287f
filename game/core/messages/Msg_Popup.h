#pragma once

#include "engine/object/Any.h"

class Data_Skill;

/// A dialog's answer: `yes` for the confirming button, and not for the other one, the back key or a forced close.
using PopupResult = Callback<void(bool yes, int index)>;

/// Asks for a dialog.
class Msg_Popup : public Object {
public:
    String Title;
    String Text;
    String YesText; // empty leaves the dialog its own
    String NoText;
    PopupResult CallBack;
    Any Value1; // an error dialog's code line, or a price
    Any Value2;
    int CurrenchID = 0; // the price's kind
    int ItemID = 0;

    String ToString() const override;
};

/// Asks for the dialog that shows what the player has been given.
class Msg_Popup_Reward : public Object {
public:
    class Item : public Object {
    public:
        int Currency = 0;
        int ItemID = 0;
        int Count = 0;
    };

    String Title;
    List<Ref<Item>> Rewards;
    bool countBelowOneVisible = true; // a count of 1 or less is shown too

    /// Adds to the item of the same kind and id, unless it is to stand separately. An amount of 0 is left out.
    void AddRewardInfo(int type, int id, int amount, bool isSeparation);
};

/// Asks whether the player wants to pay for something.
class Msg_Popup_Charge : public Object {
public:
    String Title;
    String Text;
    int CurrencyID = 0;
    int Cost = 0;
    PopupResult CallBack;
};

/// Asks for the dialog that explains a skill.
class Msg_Popup_DetailView : public Object {
public:
    bool OnlyMaxLevelInfo = false;
    bool LevelUpInfo = false;
    Ref<Data_Skill> SkillData;
};
