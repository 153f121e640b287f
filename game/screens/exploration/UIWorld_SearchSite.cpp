/*
 * Shows one world's expedition site in one of four states: locked, ready to search, searching or
 * complete. SetSearchInfo chooses the state from the world data, and OnFrame then counts down a
 * local copy of the seconds. Clicks and tutorial messages lead to the same requests. The answer to
 * a completion is not handled where it is sent: it comes back through OnMessage, which opens the
 * result if the world is this one.
 */
#include "game/screens/exploration/UIWorld_SearchSite.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameFormula.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/world/Data_World.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/StageTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

constexpr int TutorialWorldID = 1;
// An index into Sprites_Emblem, which therefore needs at least five entries.
constexpr int LockEmblem = 4;

} // namespace

void UIWorld_SearchSite::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Search->Clicked.Add(this, &UIWorld_SearchSite::OnClickSearch);
    Button_Complete->Clicked.Add(this, &UIWorld_SearchSite::OnClickComplete);
    Button_ImmediComplete->Clicked.Add(this, &UIWorld_SearchSite::OnclickImmediComplete);
    Button_Lock->Clicked.Add(this, &UIWorld_SearchSite::OnClickLock);
}

// The site does not count while it is hidden.
void UIWorld_SearchSite::OnEnable() {
    if (_isSearching) SetSearchInfo(_info);
}

void UIWorld_SearchSite::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Response_Net_Packet, Call_Tutorial_Search_Enter, Call_Tutorial_Search_ChangeCompleteState,
                 Call_Tutorial_Search_Complete});
}

// Until SetSearchInfo has run there is no world to compare with, so messages are dropped. The
// tutorial's steps are followed only by the site of its own world.
void UIWorld_SearchSite::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!_info) return;
    if (const auto packet = data.As<Network::Packet_WorldSearchComplete>()) OnCompleted(packet);
    else if (_info->WorldTable->id == TutorialWorldID) FollowTutorial(msgID);
}

void UIWorld_SearchSite::FollowTutorial(MessageID step) {
    switch (step) {
    case Call_Tutorial_Search_Enter: return OnClickSearch();
    case Call_Tutorial_Search_ChangeCompleteState:
        // Setting the time to 0 in the world data, not just here, makes the redraw below arrive at
        // the complete state.
        _info->WorldData->SetSearchRemainingTime(0);
        return SetSearchInfo(_info);
    case Call_Tutorial_Search_Complete: return RequestCompletion(true);
    default: break;
    }
}

void UIWorld_SearchSite::SetSearchInfo(const Ref<SearchInfo>& info) {
    _info = info;
    // Cleared first, so that the early returns below leave no countdown running from an earlier
    // world.
    _isSearching = false;
    const Ref<Table_World> world = info->WorldTable;
    TMP_Name->SetText(NumberedWorldName(world));
    Image_Mark->Sprite = SpriteOfStep(Sprites_Emblem, world->local_affiliation);
    if (!info->WorldData) return;
    TMP_Percent->SetText(Format("{0}%", info->WorldData->Progress));

    // Without such a stage the state objects stay as they are. IsOpen would call this world closed
    // and could show it as locked.
    if (!FindLastStage(world->id, Type_Stage::Beginner)) return;
    // The guide sends a first party before the land is open.
    if (Expeditions::IsOpen(info->UserData, world) || !info->WorldData->IsSearchEmpty())
        ShowTime(info->WorldData->SearchRemainingTime());
    else ShowLocked();
}

// Replaces the emblem and percentage that SetSearchInfo has just set, so it must run after them.
void UIWorld_SearchSite::ShowLocked() {
    ShowState(Lock, "ui_search_impossible");
    Image_Mark->Sprite = Sprites_Emblem[LockEmblem];
    TMP_Percent->SetText("0%");
    TMP_Time->SetText("--:--:--");
}

// Below 0 no party is out, and the full duration is shown instead: 90 minutes in the table become
// 5400 seconds. At 0 the party is back, and the countdown stops.
void UIWorld_SearchSite::ShowTime(int seconds) {
    _searchTime = seconds;
    _isSearching = seconds > 0;
    TMP_Time->SetText(GameUtil::ToTimeString_Type1(seconds < 0 ? _info->WorldTable->local_search_time * 60 : seconds));
    if (seconds < 0) return ShowState(Search, "ui_search_time");

    // Kept for OnCompleted, which needs the party even if the world data's list has changed by
    // then.
    _heroIDList = _info->WorldData->SearchHeroIDList.Copy();
    if (_isSearching) ShowState(ImmediComplete, "ui_searching");
    else ShowState(Complete, "ui_search_complete");
}

// The object to show must be one of these four, as the others are switched off by comparison with
// it. Colors_Text needs two entries, the second for the locked state.
void UIWorld_SearchSite::ShowState(const Ref<GameObject>& shown, const String& statusKey) {
    for (const Ref<GameObject>& state : {Complete, ImmediComplete, Search, Lock}) state->SetActive(state == shown);
    TMP_Status->SetText(TextManager::GetText(statusKey));
    TMP_Status->SetColor(Colors_Text[shown == Lock ? 1 : 0]);
}

void UIWorld_SearchSite::OnFrame() {
    if (!_isSearching) return;
    _deltaTime += Time::GetDelta();
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    // With 1 second left this calls ShowTime(0), which switches to the complete state and ends the
    // counting.
    ShowTime(_searchTime - 1);
}

void UIWorld_SearchSite::OnClickSearch() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Only the daily limit is tested, not IsOpen, so the tutorial can reach the set-up of a land
    // that is still closed.
    if (Expeditions::MayStartAnother(_info->UserData)) Expeditions::OpenSetUp(_info->WorldTable);
}

void UIWorld_SearchSite::OnClickLock() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    ShowToast(TextManager::GetText(_info->WorldTable->reserch_limit_string));
}

void UIWorld_SearchSite::OnClickComplete() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    RequestCompletion(false);
}

void UIWorld_SearchSite::OnclickImmediComplete() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const int price = GameFormula::GetImmediatelyCompleteDiaValue(_searchTime);
    const auto offer =
        Expeditions::MakeOffer("ui_immediate_commit", "ui_search_immedi_complete", ID_Currency::Diamond, price);
    // The price is captured by value, so the amount offered and the amount compared stay equal
    // while _searchTime goes on falling. Diamonds are read when the player answers, and exactly
    // the price is enough.
    offer->CallBack = {this, [this, price](bool yes, int) {
                           if (!yes) return;
                           if (_info->UserData->Diamond < price) ShowToast(TextManager::GetText("ui_popup_lackdia"));
                           else RequestCompletion(true);
                       }};
    SendMessage(Call_Popup_ShowDialog_ImmediatelyComplete, offer);
}

void UIWorld_SearchSite::RequestCompletion(bool useCash) {
    const auto packet = New<Network::Packet_WorldSearchComplete>(_info->WorldTable->id);
    if (useCash) packet->Request->use_cash = true;
    // No callback is given, because OnMessage picks up the answer; adding one that opens the
    // result would show it twice.
    _completion->Send(packet, nullptr);
}

// Answers for other worlds arrive here too and are told apart by id. The exchange hands the party
// over and leaves the list empty, so it is not shown again with a later result.
void UIWorld_SearchSite::OnCompleted(const Ref<Network::Packet_WorldSearchComplete>& packet) {
    if (OrDefault(packet->Response->world)->world_id != _info->WorldTable->id) return;
    Expeditions::OpenResult(packet, _info->WorldTable, _info->WorldData, std::exchange(_heroIDList, {}));
}
