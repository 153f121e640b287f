#pragma once

#include "game/battle/cards/UIBattleCardController.h"

class UIBattleCardSlotController_Row;

/// A hand of heroes: face up, and able to go back to what it was when the turn began.
class UIBattleCardController_FaceUp : public UIBattleCardController {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    void SaveCards();

private:
    void OnEndedCardIssue();
    void RestoreCards();

    List<Ref<Data_Card>> _saveCardList;
};

/// The player's hand.
class UIBattleCardController_Ally : public UIBattleCardController_FaceUp {
public:
    Ref<GameObject> EnemyTurnNotice;
    Ref<UIBattleCardSlotController_Row> Slots;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetEnableAutoPlayImpl(bool enable) override;
    void CreateFristCardImpl() override;

private:
    void BeginOwnTurn();
    void ReceiveCardAgain();
    void DealTutorialAwakenCard();

    int _beginCardCount = 0; // those that a new deal replaces
};

/// The hand of the opponent in an arena.
class UIBattleCardController_Enemy : public UIBattleCardController_FaceUp {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void SetEnableAutoPlayImpl(bool enable) override;

private:
    bool _autoPlaying = false;
    String _aiFileName = "";
};

/// The monsters' hand, which nobody sees. They choose their cards right after each deal, so that the player knows what
/// is coming.
class UIBattleCardController_Monster : public UIBattleCardController {
public:
    static constexpr int BossMinCardCount = 3;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void CreateFristCardImpl() override;
    bool IssueCards(bool force, const Callback<void()>& endCallBack) override;
    void UpdateCardCountImpl() override;
    int GetScriptedPlace(int slot) const override;

private:
    void OnEmptySlot(int groupID, int emptySlot);

    bool _checkfirstCardIssue = false;
    bool _bossEnable = false; // a boss is alive
    int _currentPhaseNumber = 0;
};
