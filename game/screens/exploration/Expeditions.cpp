/*
 * Holds the rules, texts and popups that the exploration screens share. It keeps no state: each
 * call works from the user and table row it is given, plus the server's daily limit. IsOpen
 * answers silently, while MayEnter and MayStartAnother also show a toast when the answer is no, so
 * they belong behind a player's action and not in a redraw.
 */
#include "game/screens/exploration/Expeditions.h"

#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/net/records/ServerSetting.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/screens/exploration/rewards/UISearchReward.h"
#include "game/screens/world/StageEntry.h"
#include "game/tables/StageTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

namespace {

int DailyLimit() {
    return GameDefine::Instance()->ServerSetting->world_daily_limit;
}

// Held at 0, so 12 expeditions against a limit of 10 leave 0 and not -2.
int LeftToday(const Ref<Data_User>& user) {
    return std::max(DailyLimit() - OrDefault(user->ActivityInfo)->daily_world_count, 0);
}

} // namespace

String Expeditions::CountText(const Ref<Data_User>& user) {
    return Format(TextManager::GetText("ui_search_count"), LeftToday(user), DailyLimit());
}

// The table gives minutes: 45 uses the text for minutes alone, 90 becomes 1 and 30, and 60 becomes
// 1 and 0.
String Expeditions::DurationText(const Ref<Table_World>& world) {
    const int minutes = world->local_search_time;
    return TextManager::GetText("ui_searchtime") + " : " +
           (minutes < 60 ? Format(TextManager::GetText("ui_time_type1_min"), minutes)
                         : Format(TextManager::GetText("ui_time_hour_min"), minutes / 60, minutes % 60));
}

// A world without a last Beginner stage counts as closed. The gate is tested first, so HasCleared
// is never called with null.
bool Expeditions::IsOpen(const Ref<Data_User>& user, const Ref<Table_World>& world) {
    const Ref<Table_Stage> gate = FindLastStage(world->id, Type_Stage::Beginner);
    return gate && user->Level >= world->local_enter_level && HasCleared(user, gate);
}

bool Expeditions::MayEnter(const Ref<Data_User>& user, const Ref<Table_World>& world) {
    if (IsOpen(user, world)) return true;
    ShowToast(TextManager::GetText(world->reserch_limit_string));
    return false;
}

bool Expeditions::MayStartAnother(const Ref<Data_User>& user) {
    if (LeftToday(user) > 0) return true;
    ShowToast(TextManager::GetText("ui_search_count_notice"));
    return false;
}

// The title and the yes button share one text. The caller has to set CallBack before sending the
// offer.
Ref<Msg_Popup> Expeditions::MakeOffer(const String& actionKey, const String& textKey, int currency, int price) {
    const auto offer = New<Msg_Popup>();
    offer->Title = offer->YesText = TextManager::GetText(actionKey);
    offer->Text = TextManager::GetText(textKey);
    offer->NoText = TextManager::GetText("ui_cancel");
    offer->CurrenchID = currency;
    offer->Value1 = price;
    return offer;
}

void Expeditions::OpenSetUp(const Ref<Table_World>& world) {
    OpenPopup(WindowUIName::Search, {{MessageID::Event_Search_Enter, world}});
}

void Expeditions::OpenResult(const Ref<Network::Packet_WorldSearchComplete>& packet, const Ref<Table_World>& row,
                             const Ref<Data_World>& world, const List<int>& members) {
    const auto info = New<UISearchReward::ReSearchInfo>();
    info->packet = packet;
    info->TableWorld = row;
    info->DataWorld = world;
    // An id of 0 marks an empty slot: {12, 0, 7} is passed on as {12, 7}.
    info->ListSearchMember = members.FindAll([](int id) { return id != 0; });
    OpenPopup(WindowUIName::SearchReward, {{MessageID::Event_StageLobby_SearchComplete, info}});
}
