#pragma once

#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class Data_Card;

/// The slots into which one side puts its cards for a team turn, one for each fighter. When all are taken, the cards go
/// to the side's team.
class UIBattleCardSlotController : public MessageListener {
public:
    Ref<GameObject> InputBlock; // may be none
    Ref<GameObject> Window;

    /// During automatic play, the side's action and a reset, only `force` changes it.
    void SetEnableInputBlock(bool enable, bool force);
    void UpdateSlotCount();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual void CheckSlotFullAndAction(bool forceCheck);
    virtual void UpdateSlotCountImpl();

    /// -1 when all are taken.
    virtual int GetEmptySlotIndex() const;

    void AddCharacter(const Ref<BattleCharacter>& character);
    bool IsOwnGroup(const Any& groupID) const;
    bool IsOwn(const Ref<Data_Card>& card) const;

    /// Logs it when there is none.
    bool CheckEmptySlot() const;
    void TellEmptySlot();
    void HandOver(const List<Ref<Data_Card>>& cards);

    bool _slotAction = false; // the side acts, or takes its cards back
    int _groupID = 0;
    int _maxSlotCount = 0;
    bool _enabled = false; // it is this side's turn
    bool _autoPlay = false;
    bool _turnPlay = false; // the choosing is over
    List<Ref<BattleCharacter>> _characters;

private:
    void OnBeginTeamTurn(bool own);
};
