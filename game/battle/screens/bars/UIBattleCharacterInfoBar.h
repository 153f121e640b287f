#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class CharacterCondition_Base;
class Data_Card;
class Label;
class UIBattleConditionIcon;
class UIBattleHpBar;

/// How one fighter is doing: health and shield, awaken gauge, conditions, and the cards that a monster is about to
/// play.
class UIBattleCharacterInfoBar : public MessageListener {
public:
    static constexpr float ConditionHeight = 24; // of a line of icons
    static constexpr int ConditionColPerLine = 3;

    Ref<GameObject> FullGageFx;
    Ref<GameObject> BarWindow;
    Ref<Transform> ConditionWindow;
    Ref<Transform> PrevCardsTransform; // a child with an image for each card; none on a boss's bar without them
    Ref<GameObject> SkillGageWindow;

    /// A slot for each point. Its first child is the lit pip, and that one's first child, if any, a flash.
    Ref<Transform> SkillGage;
    Color NomalSkillGageColor;
    Color FullSkillGageColor;
    Template ConditionIconObject;
    Ref<Label> Level; // may be none

    // Health without a shield, and with one.
    Ref<GameObject> NormalBarWindow;
    Ref<GameObject> ShieldBarWindow;
    Ref<UIBattleHpBar> HpBar1;
    Ref<UIBattleHpBar> HpBar2;
    Ref<UIBattleHpBar> ShieldBar;

    Ref<BattleCharacter> Character() const;
    void SetCharacter(const Ref<BattleCharacter>& character);
    void SetEnableHpAndCondition(bool enable);

    /// Keeps the cards above the conditions.
    void UpdatePrevCardPos();
    void UpdatePrevCard(bool rankUpAndDownAction, bool rankUp);

    void SetShiledWindow(bool on);
    void UpdateShieldValue(const Ref<CharacterCondition_Base>& condition);

    /// Shows as many slots as the gauge has points.
    void UpdateGageBack();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

    virtual void SetCharacterImpl(const Ref<BattleCharacter>& character);
    virtual void ConditionAppyImpl(const Ref<CharacterCondition_Base>& condition);
    virtual void ConditionUnappliedImpl(const Ref<CharacterCondition_Base>& condition);
    virtual void UpdateConditionPage();
    virtual void LateUpdateImpl();

    /// Makes room for the shield's bar, or takes that room back.
    virtual void UpdateBarPosition(bool shield);

    /// Its fighter has fallen.
    virtual void End();

    /// True also while its fighter is gone and the bar has not noticed yet.
    bool IsBound() const;

    /// Back to how it was before it had a fighter.
    void Unbind();
    void ShowGage(int points, bool full);

    Ref<BattleCharacter> _character;
    List<Ref<UIBattleConditionIcon>> _conditionIconList;
    Ref<UIBattleHpBar> _currentHpBar;
    bool _headFixed = true;
    bool _enableHpAndCondition = true;
    bool _shieldApplied = false;

private:
    void AddCondition(const Ref<CharacterCondition_Base>& condition);
    void RemoveCondition(const Ref<CharacterCondition_Base>& condition);
    void ChangeCards(const Ref<Data_Card>& card, bool chosen);
    void ShowCards(bool show);

    int _checkHP = 0; // as last drawn
    List<Ref<Data_Card>> _selectionCards;
    Vector3 _prevCardsLocalPosition;
};
