/*
 * Drives the buttons that follow an arena result: the way back and the offer of a revenge match.
 * Both learn from messages what they need: the kind of game decides where the first one leads, and
 * the result gives the second one its player and opponent. A press on revenge only opens a
 * question. The diamonds and the ticket are checked when the player says yes, and only then does a
 * packet go to Challenge.
 */
#include "game/battle/arena/results/ArenaResultButtons.h"

#include "engine/ui/Label.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

// Without server settings the price is 0. The label and the check in OnAnswer both ask here, so
// they follow the same rule.
int GetRevengeCost() {
    const auto settings = GameDefine::Instance()->ServerSetting;
    return settings ? settings->arena_revenge_cash : 0;
}

// A result without PvPData carries its opponent directly. Otherwise the opponent is looked up by
// EnemyUserID in the player's own list of enemies.
Ref<Data_PvPEnemy> GetOpponent(const Msg_PvPBattleResultInfo& result) {
    if (!result.PvPData) return result.PvPEnemyData;
    return result.PvPData->Enemies.Find([&](const auto& enemy) { return enemy->UserID == result.EnemyUserID; });
}

} // namespace

void UIPvPBattleResult_Button_Ok::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_PvPBattle_GameResult_Info, Event_PvPBattle_QuickGameResult_Info, Response_Net_Error});
}

void UIPvPBattleResult_Button_Ok::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Event_PvPBattle_GameResult_Info) _gameType = TypeGame::NormalGame;
    // An error message that carries the quick game's packet counts as a quick game too. Without
    // this test the button would stay on NormalGame and load the lobby instead of closing the
    // screen.
    if (msgID == Event_PvPBattle_QuickGameResult_Info || data.As<Network::Packet_PvP_Quick>())
        _gameType = TypeGame::QuickGame;
}

void UIPvPBattleResult_Button_Ok::OnFirstClickImpl() {
    if (_gameType == TypeGame::QuickGame) CloseScreen();
    else SendMessage(Call_Scene_Load, SceneName::LobbyScene);
}

void UIPvPBattleResult_Button_Revenge::AwakeImpl() {
    ArenaChallengeButton::AwakeImpl();
    Cost->SetText(GameUtil::NumberToText(GetRevengeCost()));
}

void UIPvPBattleResult_Button_Revenge::AddMessageListener() {
    ArenaChallengeButton::AddMessageListener();
    AddListener(Event_PvPBattle_GameResult_Info);
}

void UIPvPBattleResult_Button_Revenge::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    if (_pvp3vs3 && msgID == Event_PvPBattle_LoadingReady) LogManager::Log("Event_PvPBattle_LoadingReady");
    ArenaChallengeButton::OnMessage(msgID, sender, data);
    const auto result = data.As<Msg_PvPBattleResultInfo>();
    if (!result) return;
    // A result without user data must not wipe out the data the button already has.
    if (result->UserData) _userData = result->UserData;
    _enemyData = GetOpponent(*result);
    // With no opponent to fight again, the whole button disappears.
    GetGameObject()->SetActive(bool(_enemyData));
}

void UIPvPBattleResult_Button_Revenge::OnClickImpl() {
    if (!_userData || !_enemyData) return;
    const auto question = New<Msg_Popup>();
    question->Title = TextManager::GetText("ui_revenge");
    question->Text = TextManager::GetText("ui_revenge_try");
    question->YesText = TextManager::GetText("ui_ok");
    question->NoText = TextManager::GetText("ui_cancel");
    question->CallBack = {this, &UIPvPBattleResult_Button_Revenge::OnAnswer};
    SendMessageImmediate(Call_Popup_ShowDialog_YesNo, question);
}

void UIPvPBattleResult_Button_Revenge::OnAnswer(bool yes, int) {
    if (!yes) return;
    // The price itself is enough: at a price of 10, 9 diamonds lead to the dialog and 10 go on to
    // the ticket check.
    if (_userData->Diamond < GetRevengeCost()) return SendMessageImmediate(Call_Popup_ShowDialog_LackDiamond);
    if (!ArenaEntry::CheckTicket(_userData, _pvp3vs3)) return;

    if (_pvp3vs3) Challenge(Against<Network::Packet_GroupArenaRevenge>());
    else Challenge(Against<Network::Packet_PvP_BattleRevenge>());
}
