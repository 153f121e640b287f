#pragma once

// The buttons that lead on from an arena's result.

#include "game/battle/arena/ArenaEntry.h"
#include "game/core/scenes/SceneName.h"
#include "game/ui/controls/SendButton.h"

/// Back to the arena's screen, which after a quick game still lies below.
class UIPvPBattleResult_Button_Ok : public UIButtonBase {
public:
    enum class TypeGame { NormalGame, QuickGame };

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstClickImpl() override;

private:
    TypeGame _gameType = TypeGame::NormalGame;
};

class UIPvP3vs3BattleResult_Button_GotoLobby
    : public SendButton<UIPvP3vs3BattleResult_Button_GotoLobby, MessageID::Call_Scene_Load, SceneName::LobbyScene> {};

/// Fights the same opponent again, for diamonds and a ticket.
class UIPvPBattleResult_Button_Revenge : public ArenaChallengeButton {
public:
    Ref<Label> Cost;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void OnAnswer(bool yes, int index);
};

class UIPvP3vs3BattleResult_Button_Revenge : public GroupTwin<UIPvPBattleResult_Button_Revenge> {};
