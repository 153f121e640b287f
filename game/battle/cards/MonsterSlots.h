#pragma once

#include "engine/scene/Template.h"
#include "game/battle/cards/UIBattleCardSlotController.h"

class BattleCharacterMonster;
class CharacterCondition_Base;
class Msg_BattleSkillCardLevelUpDown;

/// The cards that one monster has chosen, face down above its head. They stand in the slots' window, which is shut
/// while the player chooses: what the player goes by is the monster's bar.
class UIBattleCardSlotGroup_Monster : public MessageListener {
public:
    Template MonsterSlotObject;
    Ref<Transform> LayoutTransform;

    Ref<BattleCharacterMonster> Monster() const;

    /// The list is that of all monsters, and goes on changing.
    void Set(const Ref<BattleCharacterMonster>& monster, const List<Ref<Data_Card>>& selectionCardList);
    void Show();
    void Reset();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    Ref<BattleCharacterMonster> _monster;
    List<Ref<Data_Card>> _selectionCardList;
    List<Ref<GameObject>> _slots;
};

/// The monsters' slots are only a list, filled before their turn and handed over as that begins.
class UIBattleCardSlotController_Monster : public UIBattleCardSlotController {
public:
    Template MonsterSlotGroupObject;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void CheckSlotFullAndAction(bool forceCheck) override;
    int GetEmptySlotIndex() const override;

private:
    void AddMonster(const Ref<BattleCharacterMonster>& monster);
    void RemoveMonster(const Ref<BattleCharacterMonster>& monster);
    void AddCard(const Ref<Data_Card>& card);
    void RemoveCard(int index);
    void RemoveBlockedCards(const Ref<CharacterCondition_Base>& condition);
    void RemoveAwakenCard(const Ref<BattleCharacter>& monster);
    void ChangeLevels(const Ref<Msg_BattleSkillCardLevelUpDown>& change);
    void StartOverWithoutCards();

    List<Ref<UIBattleCardSlotGroup_Monster>> _monsterSlotGroups;
    List<Ref<Data_Card>> _selectionCardList; // none for a move, a blank and a card that was taken away
};
