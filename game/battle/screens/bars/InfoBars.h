#pragma once

#include "game/battle/screens/bars/UIBattleCharacterInfoBar.h"

/// The bar that floats above a fighter's head. Conditions that do not fit take turns, page by page.
class UIBattleCharacterInfoBar_Normal : public UIBattleCharacterInfoBar {
public:
    static constexpr int MaxConditionPageChild = 6;
    static constexpr float ConditionPageChangeIterval = 0.5f; // game seconds
    static constexpr float RebirthMarkHeight = 20;

    List<Ref<GameObject>> ConditionPageList;
    Ref<Transform> RebirthMarks; // a child for each; may be none

    void AllOffConditionPage();
    void RotationConditionpage();

protected:
    void AwakeImpl() override;
    void SetCharacterImpl(const Ref<BattleCharacter>& character) override;
    void UpdateConditionPage() override;
    void LateUpdateImpl() override;
    void UpdateBarPosition(bool shield) override;

private:
    /// The first, in place of one that is empty.
    void ShowConditionPage(int page);

    bool _rotationCondition = false;
    int _currentConditionPage = 0;
    float _rotationConditionCheckDuration = 0;
    float _shieldUIYDiff = 0; // how much higher the bars reach with a shield
    Vector3 _originRebirthMarksLocalPosition;
    Vector3 _originConditionWindowLocalPosition;
};

/// The large bar at the top of the screen, which each main or raid boss takes over when it comes.
class UIBattleCharacterInfoBar_Boss : public UIBattleCharacterInfoBar {
public:
    static constexpr float ShieldDiff = 12;

    Ref<Label> BossLevelText;
    Ref<Label> BossNameText;

    // With the conditions, these move down for a shield.
    Ref<Transform> AwakePointBar;
    Ref<Transform> BossNameWindow;

    static bool Serves(const Ref<BattleCharacter>& character);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateBarPosition(bool shield) override;
    void End() override;

private:
    void TakeOver(const Ref<BattleCharacter>& boss);

    bool _lowered = false;
};

/// Gives every fighter that has no boss bar a floating one, below its own object.
class BattleCharacterInfoBarController : public MessageListener {
public:
    static constexpr int PreloadCount = 15;

    Template HPBarObject;
    Template NormalBossHPBarObject;

    /// Those of the living.
    List<Ref<UIBattleCharacterInfoBar>> InfoBars() const;
    void AddCharacter(const Ref<BattleCharacter>& character);

    /// Draws the bars of those who stand nearer in front.
    void SortInfoBar();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<GameObject> TakeBarObject(const Ref<BattleCharacter>& character);

    int index = 0; // the bars given out so far
    List<Ref<UIBattleCharacterInfoBar>> _infoBarList;
    List<Ref<GameObject>> _infoBarObjects; // made ahead, and not given out yet
};
