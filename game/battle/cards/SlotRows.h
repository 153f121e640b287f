#pragma once

#include "game/battle/cards/UIBattleCardSlotController.h"

class Msg_BattleSkillCardLevelUpDown;
class UIBattleCardSlot_Zovurari;

/// The slots of a side of heroes, as a row on the screen. A slot takes a card, pays for moving one, or is left blank.
class UIBattleCardSlotController_Row : public UIBattleCardSlotController {
public:
    static constexpr float SlotMoveDuration = 0.3f;

    List<Ref<UIBattleCardSlot_Zovurari>> CardSlotList;
    Ref<GameObject> ResetButton;
    Ref<GameObject> NoticeText;

    // Where the window stands while cards are chosen, and while they are played.
    Ref<Transform> ReadyTransform;
    Ref<Transform> PlayTransform;

    /// Whether the card lies in a slot, or one is free for it.
    bool HasPlaceFor(const Ref<Data_Card>& card) const;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void CheckSlotFullAndAction(bool forceCheck) override;
    void UpdateSlotCountImpl() override;
    int GetEmptySlotIndex() const override;

    /// Whether the payload names a slot of this row.
    bool IsOwnBlank(const Any& data) const;
    bool AreAllEmpty() const;
    void ResetSlots();

    /// Has the hand restored.
    void TakeCardsBack();

private:
    void BeginChoosing();
    void BeginPlaying();
    bool Holds(const Ref<Data_Card>& card) const;
    void PutCard(const Ref<Data_Card>& card);
    void PutMove();
    void SetBlank(int slot, bool blank);
    void ClearSlotOf(const Ref<Data_Card>& card);
    void ChangeLevels(const Ref<Msg_BattleSkillCardLevelUpDown>& change);

    Ref<BattleCharacter> _targetCharacter;              // the one last chosen on the other side
    List<Ref<UIBattleCardSlot_Zovurari>> _cardSlotList; // those in use this turn
};

/// The player's row.
class UIBattleCardSlotController_Zovurari : public UIBattleCardSlotController_Row {
public:
    Ref<GameObject> Notice1; // asks for cards
    Ref<GameObject> Notice2; // tells that all cards are locked

    void OnClickReset();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowControls();
    void ShowAllLocked(bool locked);

    bool _noticeEnable = false;
    bool _resetButtonEnable = false;
};

/// The row of the opponent in an arena.
class UIBattleCardSlotController_Enemy : public UIBattleCardSlotController_Row {
public:
    void OnClickReset();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
