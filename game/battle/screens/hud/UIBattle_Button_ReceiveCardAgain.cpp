/*
 * Swaps the player's hand for a new one during their own turn, up to `MaxCount` times in a battle.
 * Battle messages keep the flags current, and a click reads them in order: covered or still
 * waiting, used up, cards already placed, then payment. Paying with the item and paying with
 * diamonds end in the same request, whose success callback has the new hand dealt and counts the
 * use.
 */
#include "game/battle/screens/hud/UIBattle_Button_ReceiveCardAgain.h"

#include "game/battle/BattleTypes.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

void UIBattle_Button_ReceiveCardAgain::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    Disable->SetActive(false);
    UpdateType();
}

void UIBattle_Button_ReceiveCardAgain::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Call_PvPBattle_Ready, Call_Battle_Tutorial_Ready, Call_Battle_Stage_Ready, Event_Battle_BeginTeamTurn,
                 Event_Battle_BeginTeamAction, Event_Battle_SelectionCard, Event_Battle_MoveCard,
                 Event_Battle_SelectionBlankSlot_On, Event_Battle_SelectionBlankSlot_Off,
                 Call_Battle_SelectionCardReset, Event_Battle_ReceiveCardAgainEnd, Event_Battle_AutoPlay,
                 Call_Tutorial_CardAgain});
}

void UIBattle_Button_ReceiveCardAgain::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_PvPBattle_Ready:
    case Call_Battle_Tutorial_Ready:
    case Call_Battle_Stage_Ready:
        // The count belongs to one battle, so it starts over here and `UpdateType` must follow to
        // clear the marks and enable the button again.
        _count = 0;
        UpdateType();
        if (!_userData) SendMessage(Call_Info_UserData);
        break;
    case Event_Battle_BeginTeamTurn:
        // The turn of another group changes nothing here, neither the visibility nor the flags.
        if (data.As<int>() != CharacterGroupID::Ally) break;
        Show(true);
        // A new turn begins with no card chosen and no blank slot, the same state that a reset of
        // the selection leaves.
        [[fallthrough]];
    case Call_Battle_SelectionCardReset:
        _selectionCard = false;
        _lockCard = 0;
        break;
    case Event_Battle_BeginTeamAction: Show(false); break;
    case Event_Battle_SelectionCard:
    case Event_Battle_MoveCard: _selectionCard = true; break;
    // This is a counter and not a flag because several slots can be blank at once: after two On
    // and one Off it is 1, and a click is still refused.
    case Event_Battle_SelectionBlankSlot_On: ++_lockCard; break;
    case Event_Battle_SelectionBlankSlot_Off: --_lockCard; break;
    case Event_Battle_ReceiveCardAgainEnd: _receiveRequest = false; break;
    case Event_Battle_AutoPlay:
        Disable->SetActive(data.As<bool>() == true && !TutorialDataManager::Instance()->IsTutorialPlay);
        break;
    case Call_Tutorial_CardAgain:
        // The tutorial deals without a request or payment, yet the use still counts towards
        // `MaxCount`.
        if (TutorialDataManager::Instance()->IsTutorialPlay) ReceiveCardAgain();
        break;
    default: break;
    }
}

// Under a hidden parent the first frame may come only after the first turn has begun.
void UIBattle_Button_ReceiveCardAgain::OnFirstFrame() {
    Show(_shown);
}

void UIBattle_Button_ReceiveCardAgain::Show(bool show) {
    // Remembered so that `OnFirstFrame` can apply the latest state again. Until a turn has begun
    // it is false, and the first frame hides the button.
    _shown = show;
    GetGameObject()->SetActive(show);
}

void UIBattle_Button_ReceiveCardAgain::UpdateType() {
    _enable = _count < MaxCount;
    // With `_count` at 2, the marks of children 0 and 1 are on and that of child 2 is off, while
    // `_enable` is still true because 2 < 3.
    for (int use = 0; use < Count->GetChildCount(); ++use) Count->GetChild(use)->GetChild(0)->SetActive(use < _count);
}

void UIBattle_Button_ReceiveCardAgain::OnClickImpl() {
    // `_receiveRequest` stays set from the request until the deal has ended, so a second click in
    // between cannot pay again.
    if (Disable->IsActive() || _receiveRequest) return;
    if (!_enable) return ShowToast(TextManager::GetText("ui_ingame_receivecardagain_notice3"), Timing::AtOnce);
    if (_selectionCard || _lockCard > 0)
        return ShowToast(TextManager::GetText("ui_ingame_receivecardagain_notice1"), Timing::AtOnce);
    // An owned item is used without asking. The dialog about diamonds comes up only when there is
    // none.
    if (_userData->GetItemCount(ID_Item::IngameSkillCardAgain) > 0) return RequestReceiveCardAgain();

    ShowYesNoDialog(TextManager::GetText("ui_ingame_receivecardagain_notice2"),
                    {this, &UIBattle_Button_ReceiveCardAgain::PayWithDiamonds}, nullptr, Timing::AtOnce);
}

void UIBattle_Button_ReceiveCardAgain::PayWithDiamonds() {
    // The balance is only compared here, and nothing is deducted on this side.
    if (_userData->Diamond >= GameDefine::InGame_ReceiveCardAgain_Diamon) RequestReceiveCardAgain();
    else SendMessageImmediate(Call_Popup_ShowDialog_LackDiamond);
}

void UIBattle_Button_ReceiveCardAgain::RequestReceiveCardAgain() {
    _receiveRequest = true;
    GameAnalyticsManager::Instance()->Request_ItemID = ID_Item::IngameSkillCardAgain;
    const auto packet = New<Network::Packet_ItemUse>(ID_Item::IngameSkillCardAgain);
    packet->Request->quantity = 1;
    // A failed request must clear the flag, or the button would ignore later clicks. After a
    // success it stays set until `Event_Battle_ReceiveCardAgainEnd`.
    _payment->Send(packet, {this, &UIBattle_Button_ReceiveCardAgain::ReceiveCardAgain},
                   {this, [this] { _receiveRequest = false; }});
}

void UIBattle_Button_ReceiveCardAgain::ReceiveCardAgain() {
    SendMessageImmediate(Event_Battle_ResetCardList);
    SendMessage(Call_Battle_ReceiveCardAgain);
    ++_count;
    UpdateType();
}
