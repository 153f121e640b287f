#pragma once

// The opponents that an arena offers.

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/controls/UIButtonBase.h"

class UIPvP3vs3UserInfo;
class UIPvPUserInfo;

/// One opponent. It stays empty until the server has told the arena's state.
class ArenaEnemySlot : public ArenaPart<UIBase> {
public:
    int Index = 0; // among the opponents
    Ref<GameObject> Window;
    Ref<Image> RankGradeIcon;
    Ref<Image> Illust;
    Ref<GameObject> FightButton;

    /// None when there are too few.
    Ref<Data_PvPEnemy> GetEnemy() const;

    void UpdateOpponentSlot();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void Init() override;

    virtual void ShowEnemy(const Ref<Data_PvPEnemy>& enemy) = 0;
    void ShowIllust(const String& resourceKey);

private:
    void OpenReadyScreen();

    String _illustKey; // of the picture that is shown
};

/// Offers a quick game in place of the fight where the player is clearly the stronger.
class UIPvPEnemySlot : public ArenaEnemySlot {
public:
    Ref<GameObject> SweepButton;
    Ref<UIPvPUserInfo> PvPUserInfo;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void ShowEnemy(const Ref<Data_PvPEnemy>& enemy) override;

private:
    void PlayQuickGame();
};

class UIPvP3vs3EnemySlot : public GroupTwin<ArenaEnemySlot> {
public:
    Ref<UIPvP3vs3UserInfo> PvPUserInfo;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void ShowEnemy(const Ref<Data_PvPEnemy>& enemy) override;
};

/// Is greyed out once its opponent has been fought.
class ArenaEnemyButton : public UIButtonBase {
public:
    Ref<ArenaEnemySlot> Slot;
    Ref<GameObject> Disable;

    void UpdateState();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Notes the slot's place for the analytics, and tells the slot.
    void Choose(MessageID click);
};

class UIPvPEnemySlot_Button_FightButton : public ArenaEnemyButton {
protected:
    void OnClickImpl() override;
};

class UIPvPEnemySlot_Button_SweepButton : public ArenaEnemyButton {
protected:
    void OnClickImpl() override;
};

class UIPvP3vs3EnemySlot_Button_Fight : public ArenaEnemyButton {
protected:
    void OnClickImpl() override;
};
