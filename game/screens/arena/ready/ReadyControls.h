#pragma once

// What the player can do on the screens before an arena's battle.

#include "game/battle/arena/ArenaEntry.h"
#include "game/screens/arena/teams/ArenaTeamOrder.h"
#include "game/ui/controls/SendButton.h"

class UIReadyPvP_Button_BattleStart : public ArenaChallengeButton {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

class UIReadyPvP_Button_TeamSetting : public ArenaPart<UIButtonBase> {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Ref<Data_PvPEnemy> _enemyData;
};

class UIReadyPvP_Button_Close : public SendButton<UIReadyPvP_Button_Close, MessageID::Call_UI_Pop> {};

class UIReadyPvP3vs3_Button_BattleStart : public GroupTwin<UIReadyPvP_Button_BattleStart> {};
class UIReadyPvP3vs3_Button_TeamSetting : public GroupTwin<UIReadyPvP_Button_TeamSetting> {};
class UIReadyPvP3vs3_Button_Close : public SendButton<UIReadyPvP3vs3_Button_Close, MessageID::Call_UI_Pop> {};

/// One of the player's three teams, to be taken hold of.
class UIReadyPvP3vs3TeamSlot : public MessageListener {
public:
    void OnPress();
};

/// Saves the order into which the player drags the attack teams. It holds only once the server has it.
class UIReadyPvP3vs3TeamSlotController : public ArenaTeamOrder {
public:
    static constexpr float CheckChanageSpace = 55;
    static constexpr float MaxPosY = 105;
    static constexpr float MinPosY = -MaxPosY;

    List<Ref<Transform>> AllySlots;

    UIReadyPvP3vs3TeamSlotController() : ArenaTeamOrder(MaxPosY, CheckChanageSpace) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnMoved(int from, int to) override;

private:
    void OnSaveEnded();

    Ref<PendingRequest> _save = New<PendingRequest>();
};
