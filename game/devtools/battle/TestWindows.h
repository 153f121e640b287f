#pragma once

#include "engine/scene/Template.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

// The windows over a test battle. They reach it by messages alone.

class BattleCharacter;
class Button;
class Label;
class TextInput;

/// Has any fighter use any of its skills at once, and passes the turn by hand.
class Test_UI_SkillTest_Window : public MessageListener {
public:
    Template SkillSlotObject;
    Ref<GameObject> Disable; // covers the buttons while a skill runs
    Ref<Transform> AllyTransform;
    Ref<Transform> MonsterTransform;
    Ref<Label> TurnButtonText;
    Ref<Label> SkillLevelText;
    Ref<Label> CardRankText;
    Ref<TextInput> SkillLevel;
    Ref<TextInput> CardRank;

    Ref<Transform> CreateButtonSlot(const Ref<BattleCharacter>& battleCharacter);
    /// Ends the turn of the side that has it.
    void UpdateTurn();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void AddFighter(const Ref<BattleCharacter>& fighter, bool ally);
    int GetTurnGroupID() const;

    bool _allyTurn = true;
    int _allyGroupID = 0;
    int _enemyGroupID = 0;
};

/// One fighter's row in that window.
class Test_UI_SkillTest_Slot : public MessageListener {
public:
    static constexpr int MaxSkill = 2;
    static constexpr int MaxAwakenSkill = 1;

    Ref<Label> CharacterName;
    List<Ref<GameObject>> SkillButtonList;
    List<Ref<GameObject>> AwakenSkillButtonList;
    List<Ref<Label>> SkillTexts;
    List<Ref<Label>> SpecialSkillTexts;

    void Set(const Ref<Test_UI_SkillTest_Window>& skillTest_Window, const Ref<BattleCharacter>& character);
    // `index` counts from 1.
    void OnClickSkill(int index);
    void OnClickAwakenSkill(int index);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UseSkill(Type_Skill type, int index);

    Ref<BattleCharacter> _character;
    Ref<BattleCharacter> _targetCharacter; // a monster has none
    Ref<Test_UI_SkillTest_Window> _skillTest_Window;
};

/// Steps the card AI. The battle only answers to ending the turn, and to using the cards once the slots are full.
class Test_UI_Test_Window : public MessageListener {
public:
    Ref<Label> AutoPlayText;
    List<Ref<Button>> Buttons;    // those that automatic play locks
    List<Ref<Label>> ButtonTexts; // automatic play, deal, use, end the turn

    void OnClickOne();
    void OnClickUse();
    void OnClickNextTurn();
    void OnClickAutoPlay();
    void OnClickShowEnemyCards();
    void UpdateButtons();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    int _currentTurnGroupID = 0;
    bool _autoPlay = false;
    bool _first = false; // the first deal is over
};
