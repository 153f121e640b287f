#pragma once

#include "engine/anim/Tween.h"
#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class BoxCollider;
class Data_Card;

/// The view of one skill card. In a hand it turns the pointer into taps, holds and drags, and tells the bus of them;
/// everywhere else it is only looked at.
class UISkillCard : public MessageListener {
public:
    /// The share of the screen's width beyond which a press becomes a drag.
    static constexpr float MoveSelectionMoveXCheck = 0.03f;

    // Real seconds: a press is neither drag nor hold during the first, and a hold after both.
    static constexpr float MoveStartDelay = 0.1f;
    static constexpr float CardInfoShowDelay = 0.3f;

    static constexpr float NormalScale = 1;
    static constexpr float BigScale = 1.2f; // while dragged

    Ref<GameObject> Front;
    Ref<GameObject> Back;
    Ref<GameObject> Disable; // the cover that dims it
    Ref<GameObject> LockMark;
    Ref<Image> CardImage;
    Ref<Image> CardMark;
    List<Ref<GameObject>> ActiveSkillFrameList; // by rank
    Ref<GameObject> AwakenSkillFrame;
    List<Ref<GameObject>> BackList; // by rank, and last that of awakening skills
    Ref<GameObject> FxParent;
    Ref<Data_Card> CardData; // none for a skill that is not held as a card

    Ref<BattleCharacter> Character() const;
    int SkillID() const;
    Type_Skill SkillType() const;
    int CardLevel() const;
    List<int> LockSkillAttributionList() const;

    /// A condition blocks its kind of skill. It can be dragged and held, but not played.
    bool IsLock() const;
    bool ReadyDestroy() const;

    void Set(const Ref<Data_Card>& cardData, bool onlyCardBack);
    void Set(const Ref<UISkillCard>& card);

    /// For a card that is only looked at.
    void Set(Type_Skill skillType, const String& cardImage, const String& cardIconImage, int rank);
    void UpdateFrameImage();
    void SetFrame(Type_Skill skillType, int rank, const String& skillTypeIcon);

    /// Whether both are the same ordinary skill of the same fighter, whatever their ranks.
    bool IsEquals(const Ref<UISkillCard>& block) const;

    // The rank, without drawing it.
    void SetLink(int link);
    void AddLink(int link);

    /// With effect and sound, even at the limits. Awakening cards have no ranks.
    void SetLevelUpDown(int addLevel);

    // Positions are local.
    void SetReady(Vector3 beginPos);
    void Issue(Vector3 endPos, float duration, float delay, bool enable, bool nonAction);
    float Move(Vector3 movePos, float duration, float delay, const Callback<void()>& completeCallback,
               bool nonAnimation);
    void Stop();

    /// Whether the middle of the other card lies on this one.
    bool Collision(const Ref<UISkillCard>& otherCard) const;

    /// Whether it takes presses, and is shown undimmed.
    void SetEnable(bool enable);
    void SetButtonEnable(bool enable);

    /// A card that is only looked at keeps its cover as it is.
    void SetOnlyViewer(bool viewer);
    void SetDisableOff();

    void SetLockSkillAttribution(const List<int>& lockList);
    void RemoveLockSkillAttribution(const List<int>& lockList);
    void UpdateLockSkillAttribution();

    void SetReadyDestroy();
    void SetDestroy(float delay);

    void OnPress();
    void OnRelease();
    void ShowFx();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void OnPress_Normal();
    void OnPress_TutorialDrag();
    void OnRelease_Normal();
    void OnRelease_TutorialDrag();

    bool TakesInput() const;
    bool BeginPress();

    /// True if it was a tap.
    bool EndPress();
    void CheckDrag();
    void CheckHold();

    void ShowFace(bool back);
    void PlayMoveSound(float toX, float delay);
    void PlayAwakenArrival();
    void SpawnFx(const String& name, bool autoDestroy = true);

    bool _lock = false;
    Ref<BoxCollider> _collider;
    bool _press = false;
    bool _pressCheck = true; // the start delay is running
    float _pressDelay = 0;
    bool _moveSelection = false;        // the press has become a drag
    float _moveSelectionBeginePosX = 0; // in screen pixels
    bool _onlyCardBack = false;
    bool _forceLock = false; // the side's slots are full
    bool _cardInfoShowCheck = false;
    float _cardInfoShowCheckSecond = 0;
    bool _infoLock = false;
    bool _enable = false;
    bool _buttonEnable = false;
    bool _onlyViewer = false;
    bool _destroyReady = false;
    bool _otherCardPress = false;
};
