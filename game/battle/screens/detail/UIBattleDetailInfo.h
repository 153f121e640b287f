#pragma once

#include "engine/math/Color.h"
#include "game/ui/controls/SendButton.h"

class BattleCharacter;
class Label;

/// The window of the detail view. The conditions stand on the side that the fighter leaves free.
class UIBattleDetailInfo : public UIBase {
public:
    Ref<GameObject> LeftCondition;
    Ref<GameObject> RightCondition;
    Ref<GameObject> LeftFx;
    Ref<GameObject> RightFx;
    Ref<GameObject> ZovurariSkill;
    Ref<GameObject> MonsterSkill;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIBattleDetailInfo_Button_Close : public SendButton<UIBattleDetailInfo_Button_Close, MessageID::Call_UI_Pop> {};

/// A part of that window, which fills itself when it is told the fighter.
class UIBattleDetailInfo_Panel : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual void Fill(const Ref<BattleCharacter>& character);
};

/// Name, health and stats, with what the battle has added to them or taken away.
class UIBattleDetailInfo_Character : public UIBattleDetailInfo_Panel {
public:
    List<Color> HpColors; // high, middling, low
    Color GreenColor;
    Color RedColor;

    Ref<Label> Level;
    Ref<Label> Name;
    Ref<Label> CurHp;
    Ref<Label> MaxHp;
    Ref<Label> AttackAbility;
    Ref<Label> AttackAbility_Add;
    Ref<Label> DefenceAbility;
    Ref<Label> DefenceAbility_Add;
    Ref<Label> CriticalAbility;
    Ref<Label> CriticalAbility_Add;

    void SetValue(const Ref<Label>& valueText, const Ref<Label>& addedText, int value, int currentValue);

protected:
    void Fill(const Ref<BattleCharacter>& character) override;
};
