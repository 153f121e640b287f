/*
 * Shows the production slots, collects them together and presents the characters that come out. An
 * answer to a completion, for one slot or for all, is turned by KeepResults into a waiting list.
 * The next update of the characters then tells which of them are new, and Reveal plays the
 * presentation and opens the reward dialog after it. So the answer has to be handled before the
 * update, or there is nothing to reveal. The picture beside the slots follows the same mode
 * messages on its own.
 */
#include "game/screens/workshop/production/UIRecruit_SlotMode.h"

#include "engine/anim/Tween.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/screens/workshop/production/UIRecruitSlot.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

void UIRecruit_SlotMode::AwakeImpl() {
    UIBase::AwakeImpl();
    CharacterProduction->GetGameObject()->SetActive(false);
}

void UIRecruit_SlotMode::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(
        {Event_Workshop_ZovurariProduction_Click_SlotMode, Event_Workshop_ZovurariProduction_Click_ProdctionMode,
         Event_Workshop_ZovurariProduction_Click_BatchComplete, Event_InfoUpdate_Zovuraris, Response_Net_Packet});
}

void UIRecruit_SlotMode::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_ZovurariProduction_Click_SlotMode: return Window->SetActive(true);
    case Event_Workshop_ZovurariProduction_Click_ProdctionMode: return Window->SetActive(false);
    case Event_Workshop_ZovurariProduction_Click_BatchComplete: return BatchComplete();
    case Response_Net_Packet:
        // Answers are taken from the general message rather than a request's callback, so
        // completions sent by a single slot are presented here too.
        if (const auto one = data.As<Network::Packet_ResearchHeroComplete>())
            KeepResults({OrDefault(one->Response->research_hero_result)});
        if (const auto all = data.As<Network::Packet_ResearchHeroCompleteAll>())
            KeepResults(all->Response->research_hero_results);
        break;
    case Event_InfoUpdate_Zovuraris:
        // Characters can be updated for other reasons; without waiting results there is nothing to
        // present.
        if (const auto update = data.As<Msg_ZovurariInfos>(); update && !_resultInfos.IsEmpty()) Reveal(update);
        break;
    default: break;
    }
}

// Adds up what finishing each slot now would cost. Slots that are not producing add 0, so prices
// of 30, 0 and 45 ask for 75. A total of 0 needs no consent and is sent right away.
void UIRecruit_SlotMode::BatchComplete() {
    int price = 0;
    for (const Ref<UIRecruitSlot>& slot : ZovurariProductionSlotList) price += slot->GetHurryPrice();
    if (price < 1) return NetSendProductionBatchComplete();
    UIRecruitSlot::AskToHurry(_userData, price, {this, &UIRecruit_SlotMode::NetSendProductionBatchComplete});
}

void UIRecruit_SlotMode::NetSendProductionBatchComplete() {
    // Sends nothing while every slot is empty. No callback is needed, as OnMessage picks up the
    // answer.
    if (_userData->ZovurariProductionList.Exists([](const auto& slot) { return !slot->IsEmpty; }))
        _request->Send(New<Network::Packet_ResearchHeroCompleteAll>(), nullptr);
}

// Replaces whatever was still waiting. A result whose character is not in the table is skipped and
// will not be presented.
void UIRecruit_SlotMode::KeepResults(const List<Ref<Network::ResearchHeroResultInfo>>& results) {
    _resultInfos = {};
    for (const auto& result : results) {
        const auto row = Table_Manager::Instance()->GetData<Table_Character>(result->hero_id);
        if (!row) continue;
        const auto info = New<UIWorkshopZovurariPieceSlot::SlotInfo>();
        info->ZovurariID = row->id;
        info->ZovurariResourceKey = row->image_key;
        info->ZovurariName = TextManager::GetText(row->name);
        info->ZovurariGrade = row->grade;
        _resultInfos.Add(info);
    }
}

void UIRecruit_SlotMode::Reveal(const Ref<Msg_ZovurariInfos>& update) {
    const auto rewards = New<Msg_Popup_Reward>();
    rewards->Title = TextManager::GetText("ui_lab_vp_complete");
    rewards->countBelowOneVisible = false;

    using CharInfo = UICommonGachaCharacterProduction::CharInfo;
    List<Ref<CharInfo>> characters;
    // A copy, because the loop removes ids from it and the update belongs to other listeners as
    // well.
    const List<int> newcomers = update->NewZovuraris.Copy();
    // Empties the waiting list while taking it, so a later update does not present the same
    // characters again.
    for (const auto& result : std::exchange(_resultInfos, {})) {
        // If 7 is listed once as new and came out twice, the first removal succeeds and gives the
        // character, while the second fails and gives the avatar item.
        const bool isNew = newcomers.Remove(result->ZovurariID); // the second of a kind is a copy
        rewards->AddRewardInfo(isNew ? ID_Currency::Zovurari : ID_Currency::ZovurariAvatar, result->ZovurariID, 1,
                               true);
        characters.Add(New<CharInfo>(Table_Manager::Instance()->GetData<Table_Character>(result->ZovurariID), isNew));
    }

    // Runs when the presentation ends. The dialog is requested at once, before the presentation is
    // hidden.
    const Callback<void()> onEnd(this, [this, rewards] {
        SendMessageImmediate(Call_Popup_ShowDialog_Reward, rewards);
        CharacterProduction->GetGameObject()->SetActive(false);
    });
    CharacterProduction->GetGameObject()->SetActive(true);
    CharacterProduction->Set(characters, onEnd, false);
}

void UIRecruit_LeftInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_ZovurariProduction_Click_SlotMode,
                 Event_Workshop_ZovurariProduction_Click_ProdctionMode,
                 Event_Workshop_ZovurariProduction_ResearchStart});
}

void UIRecruit_LeftInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Workshop_ZovurariProduction_Click_SlotMode) ShowMode(false);
    if (msgID == Event_Workshop_ZovurariProduction_Click_ProdctionMode) ShowMode(true);
    if (msgID != Event_Workshop_ZovurariProduction_ResearchStart) return;
    StartFx->SetActive(true);
    // The effect is switched off by this timer and not by a message, so it also ends if the mode
    // changes meanwhile.
    After(this, 1, Clock::Game, &UIRecruit_LeftInfo::HideFx);
}

void UIRecruit_LeftInfo::SetUserData(const Ref<Data_User>&) {
    UpdateEmptyInfo();
}

void UIRecruit_LeftInfo::UpdateUserData(const Ref<Data_User>&) {
    UpdateEmptyInfo();
}

void UIRecruit_LeftInfo::ShowMode(bool production) {
    Empty->SetActive(!production);
    Production->SetActive(production);
    Notice->SetActive(production);
    // Must come after the switch above, since UpdateEmptyInfo reads the mode from whether
    // `Production` is active.
    UpdateEmptyInfo();
}

void UIRecruit_LeftInfo::UpdateEmptyInfo() {
    // A mode message may come before the user data. Beside the materials the picture is hidden,
    // and ShowMode catches up on the way back.
    if (!_userData || Production->IsActive()) return;
    // A slot is in use when it is neither empty nor locked, whether it is still producing or
    // finished.
    EmptyNorne->SetActive(
        _userData->ZovurariProductionList.Exists([](const auto& slot) { return !slot->IsEmpty && !slot->IsLock; }));
}

void UIRecruit_LeftInfo::HideFx() {
    StartFx->SetActive(false);
}
