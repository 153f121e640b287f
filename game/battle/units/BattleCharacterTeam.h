#pragma once

#include "engine/object/Map.h"
#include "game/battle/units/BattleCharacter.h"

class Msg_BattleCharacterMoveToTarget;
class Msg_BattleResultNetInfo;
class Msg_BattleSeletAllSkillCards;
class UIBattleCardController;

/// One side of a battle. It lines its members up, plays the cards that its side has chosen one after the other, and
/// moves its members where their skills send them.
class BattleCharacterTeam : public MessageListener {
public:
    Ref<Transform> TeamRoot; // the members' parent; mirrored for the side that faces left
    Ref<UIBattleCardController> CardController;

    void AddCharacter(const Ref<BattleCharacter>& character);

    /// Plays the next card, or ends the team's action when none is left.
    void ActionTeam();
    void EndTeam();

    /// Turns the card to a provoker, or has the AI look again where its target is gone or cannot be hurt.
    void CheckTarget(const Ref<Data_Card>& card);

    /// The camera closes in on who fell last; a win is shown in slow motion.
    void PlayFinishAction(bool win);
    void ShowStats();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnDestroyImpl() override;

    /// The next of the cards that are left when a wave has fallen and another is to come.
    virtual void UseRemainingCard();

    /// After a short pause. A card that is left over keeps its target, and is played even by a stunned fighter.
    void PlayCard(const Ref<Data_Card>& card, bool leftOver);

    /// Ends the turn of a card that is not played.
    void SkipCard(const Ref<Data_Card>& card);
    void ChangeStateAll(BattleCharacter::State state);

    /// The end of a walk: here the members come back to after their dashes.
    void TakeStand();
    void RestAfterTeamTurn(const Any& groupID);

    int _groupID = CharacterGroupID::None;
    int _enemyGroupIDFlag = CharacterGroupID::None;
    List<Ref<BattleCharacter>> _teamCharacterList;
    List<Ref<Data_Card>> _selectionCardList; // those still to be played
    Map<int, Vector3> _characterPosList;     // the members' home spots in the world, by slot
    bool _gamePlay = true;                   // the phase is not decided yet

private:
    void TakeCards(const Ref<Msg_BattleSeletAllSkillCards>& selection);
    void UseCard(const Ref<Data_Card>& card, bool leftOver);
    void OnEndTurn();
    void OnDead(const Ref<BattleCharacter>& dead, bool dropCards);
    void OnAllDead(MessageID msgID);
    void ZoomToLastDead(bool win);
    void Move(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move);
    Vector3 GetArrival(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move) const;

    bool _turn = false; // its cards are being played
    bool _allDeadMonster = false;
    bool _allDeadEnemy = false;
    bool _allDeadAlly = false;
    Ref<BattleCharacter> _targetCharacter;
    bool _provocationMode = false;
    bool _lastPhase = false;
    bool _finishAction = false;
    bool _slowMotion = false;
    bool _autoPlay = false;
    Map<int, Vector3> _lastDeadPosList; // by group
};

/// The player's side, which also speaks.
class BattleCharacterTeam_Zovurari : public BattleCharacterTeam {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UseRemainingCard() override;

private:
    /// One of the members, when the battle begins or the team sets out for the next wave.
    void CallOut(bool atStart);
    void SpeakOfResult(const Ref<Msg_BattleResultNetInfo>& result);
    void Speak(const String& voices);

    bool _phaseVoice = false; // somebody has been drawn to speak for this wave
};

/// The opponent in an arena.
class BattleCharacterTeam_Enemy : public BattleCharacterTeam {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class BattleCharacterTeam_Monster : public BattleCharacterTeam {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
