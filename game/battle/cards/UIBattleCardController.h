#pragma once

#include "engine/object/Callback.h"
#include "engine/scene/Template.h"
#include "game/battle/cards/CardAutoPlay.h"
#include "game/battle/cards/CardDrag.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class BattleCharacterController;
class BoltMacro_Func_AI;
class CharacterCondition_Base;
class Data_Card;
class Data_Skill;
class Data_Stage;
class Data_Team_Enemy;
class Data_Team_Zovurari;
class UISkillCard;

/// One side's hand of cards: it deals them, merges equal neighbours, lets them be dragged and taken, and asks the
/// side's AI for them during automatic play.
///
/// Deals, merges and deaths overlap in time, so every delayed step looks at the hand anew.
class UIBattleCardController : public MessageListener, protected CardDrag {
public:
    /// How likely one skill of one fighter is to be drawn.
    class CardRateInfo : public Object {
    public:
        Ref<BattleCharacter> Character;
        Ref<Data_Skill> SkillData;
        int Rate = 0;
    };

    Template SkillCardObject;
    Ref<Transform> ReadyBeginPos; // the deck
    Ref<GameObject> BlockRoot;    // holds the cards
    Ref<GameObject> InputBlock;
    Ref<BattleCharacterController> CharacterController;

    /// The hand itself: an entry for each of the eight places, none for an empty one.
    List<Ref<UISkillCard>> ActiveCardList() const;

    void AddCharacter(const Ref<BattleCharacter>& character);
    void UpdateCardCount();

    /// During automatic play and while a side acts, only `force` changes it.
    void SetEnableInputBlock(bool enable, bool force);
    void SetEnableCardList(bool enable);
    void SetEnableAutoPlay(bool enable);

    void CreateFristCard();

    /// Deals so many random cards, and then goes on as a regular deal. False if there was no room.
    bool IssueAddCards(int issueCount, const Callback<void()>& endCallBack);

    /// -1 when the hand is full.
    int GetCardBarEmptyIndex() const;
    Ref<Data_Card> GetRandomCardData();

    /// With `resetIssue` the card brings its own locks.
    void CreateCard(int index, const Ref<Data_Card>& cardData, float delay, bool onlyCardBack, bool enable,
                    bool resetIssue);

    void ReadyAwakenSkill(const Ref<BattleCharacter>& character);
    void RemoveReadyAwakenSkill(const Ref<BattleCharacter>& character);

    /// Merges equal neighbours. `moveControl` tells that the player's doing, not a deal, has brought them together.
    void CheckLink(const Callback<void()>& callBack, bool moveControl);

    /// Closes the gaps, and merges what meets.
    void UpdateCardList(const Callback<void()>& callBack = nullptr);
    void SelectionCard(const Ref<Data_Card>& cardData, const Callback<void()>& callback);

    /// The others make room at once; the card itself stays where it is on the screen.
    void MoveCard(int startIndex, int endIndex);
    void EndDrag_Normal();
    void EndDrag_Tutorial();

    /// Whether any neighbours would merge.
    bool CheckLink_Tutorial();

    void SetAIMacro(const String& fileName);
    void StartAutoSelect();
    void AutoSelect(int emptySlot);

    /// Asks the AI anew for the target of a card that it chose; none for any other card.
    Ref<BattleCharacter> GetAITargetResearch(const Ref<Data_Card>& cardData);

protected:
    using CardSource = Callback<Ref<Data_Card>()>;

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

    virtual void UpdateImpl();
    virtual void SetEnableAutoPlayImpl(bool enable);
    virtual void CreateFristCardImpl();
    virtual Ref<Data_Card> GetReadyAwakenSkill();

    /// Without `force` it gives way to an extra deal, which ends as a regular one anyway.
    virtual bool IssueCards(bool force, const Callback<void()>& endCallBack);
    virtual void UpdateCardCountImpl();

    /// The first card of the highest rank that is not locked.
    virtual Ref<Data_Card> GetAutoSelectionSkillCard();

    /// The place of the card that a tutorial wants in this slot, or -1 to let the AI choose.
    virtual int GetScriptedPlace(int slot) const;

    /// The first place is at `firstX`, and each further one to the left of it.
    void LayOutPlaces(float firstX, float space);

    /// Fills the free places until `nextCard` gives none, merges, and calls `dealAgain` for the places that this has
    /// freed. Gives false, and calls nothing, when it has dealt no card.
    bool DealRound(const CardSource& nextCard, const Callback<void()>& dealAgain, bool enable = false);
    void EndDeal(const Callback<void()>& endCallBack = nullptr);

    /// A round, and regular deals after it. False if there was no room.
    bool DealUntilFull(const CardSource& nextCard, const Callback<void()>& endCallBack);

    /// A waiting awakening card, else a random one.
    Ref<Data_Card> DrawCard();

    /// None once the count is used up.
    Ref<Data_Card> DrawCountedCard(int& randomCardsLeft);

    /// Deals what `QueueTutorialCard` has lined up.
    void DealTutorialCards();
    void QueueTutorialCard(const Ref<BattleCharacter>& character, int activeSkillIndex, int rank = 1);

    /// The cards in their order, without the empty places.
    List<Ref<UISkillCard>> GetCards() const;
    void RemoveCard(const Ref<UISkillCard>& card);
    void RemoveAllCards();
    bool IsOwnGroup(const Any& groupID) const;

    bool _nonAnimation = false;
    int _groupID = 0;
    int _enemyGroupIDFlag = 0;
    bool _onlyCardBack = false;
    List<Vector3> _activePosList;
    List<Ref<UISkillCard>> _activeCardList;
    float _autoSelectionInterval = 0.3f;
    int _maxSkillCardCount = 0;
    int _maxSkillIssueCardCount = 0; // random cards in one deal; only monsters are held to it
    bool _firstCardIssue = true;
    float _currentCardSpace = 0;
    Ref<Data_Stage> _stageData;
    bool _autoPlayEnable = false;
    Ref<BoltMacro_Func_AI> _aiMacro;
    bool _turnPlay = false;  // a team turn is under way
    bool _turnAction = true; // false only while this side chooses its cards
    bool _allDead = false;
    bool _issueAddCards = false;

    /// The next turn waits for this hand. A deal that only follows a death is nobody's cue.
    bool _awaited = false;
    Ref<Data_Team_Zovurari> _allyTeam;
    Ref<Data_Team_Enemy> _enemyTeam;
    List<Ref<BattleCharacter>> _characterList;

private:
    void TakeTeams(const Any& ready);
    void OnFirstCardIssue();
    void OnBeginCardIssue(bool own);
    void OnBeginTeamTurn(bool own);
    void OnBeginTeamAction(bool own);
    void OnDead(const Ref<BattleCharacter>& character);
    void CancelAwakenCard(const Ref<BattleCharacter>& character);
    void ApplyLock(const Ref<CharacterCondition_Base>& condition, bool applied);
    void ChangeLevels(const Ref<BattleCharacter>& character, int addLevel);
    void EndBattle();

    List<Ref<UISkillCard>> GetCardsOf(const Ref<BattleCharacter>& character) const;
    int SumConditionValues(Type_Condition condition, const String& logText) const;
    void AdaptRates();
    Ref<CardRateInfo> PickRate() const;
    bool WouldBeThirdInARow(int skillID) const;

    /// True if the card at `index` has gone into the one before it; else both stay, and the first is full.
    bool Merge(int index);
    void ShowMerged(const Ref<UISkillCard>& card);
    void MoveCardsToPlaces();

    /// At once in a hand without animation.
    void WhenMoved(float seconds, const Callback<void()>& callback);

    void BeginDrag(const Ref<UISkillCard>& card);
    void FollowDrag();

    List<Ref<BattleCharacter>> _readyAwakenCharacterList;
    List<Ref<CardRateInfo>> _cardRateInfo;
    List<Ref<CardRateInfo>> _cardRateCheckInfo; // the draws of this deal
    List<Ref<CharacterCondition_Base>> _cardLockConditions;
    List<Ref<Data_Card>> _tutorialCards;
    int _blockNumber = 0;
    Ref<CardAutoPlay> _autoPlay = New<CardAutoPlay>();
};
