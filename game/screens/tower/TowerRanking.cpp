/*
 * Shows the tower's ranking. Waking sends the request, and the answer is turned into numbered
 * lines for the list. The player's own line is picked out of them by user id, or made up from the
 * user data when it is not there. List lines and own line both go through ShowRanker, which fills
 * the labels and chooses the background.
 */
#include "game/screens/tower/TowerRanking.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/RankingPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Showing.h"

namespace {

using Line = UIPhantomTower_Ranking_Item::Info;

// Places in `RankBacks`.
constexpr int NumberedBack = 3;
constexpr int UnrankedBack = 4;

String PowerText(int power) {
    return Format("{0} : {1}", TextManager::GetText("ui_power"), GameUtil::ToPowerText(power));
}

Ref<Line> MakeLine(const Ref<Network::TowerRankerInfo>& ranker, int rank) {
    const auto line = New<Line>();
    line->RankerInfo = ranker;
    line->Rank = rank;
    // Without a table row for the hero the line is still made, and only its ImageKey stays unset.
    if (const auto hero = Table_Manager::Instance()->GetData<Table_Character>(ranker->profile_hero_id))
        line->ImageKey = hero->image_key;
    return line;
}

} // namespace

void UIPhantomTower_Ranking_Item::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    if (const auto info = _data.As<Info>()) ShowRanker(info);
}

void UIPhantomTower_Ranking_Item::SetMyRankInfo(const Ref<Info>& info) {
    UserImage->SetEnabled(true);
    if (info) return ShowRanker(info);

    const auto self = New<Network::TowerRankerInfo>();
    self->name = _userData->UserName;
    self->guild_name = _userData->GuildName;
    self->tower_level = _userData->TowerClearedLevel;
    self->profile_hero_id = _userData->ProfileHeroID;
    ShowRanker(MakeLine(self, 0));
    // This has to follow ShowRanker, which has just written a power from the attack_power that was
    // never filled in.
    TMP_Power->SetText("-"); // only the ranking knows with what power a floor was cleared
}

void UIPhantomTower_Ranking_Item::ShowRanker(const Ref<Info>& info) {
    // Ranks 1 to 3 give places 0 to 2, and rank 4 and all beyond give 3. Rank 0, which the made-up
    // line carries, gives 4.
    const int back = info->Rank < 1 ? UnrankedBack : std::min(info->Rank - 1, NumberedBack);
    ShowOnly(RankBacks, back);
    if (back == NumberedBack) Rank->SetText(GameUtil::ToNumberText(info->Rank));

    const Ref<Network::TowerRankerInfo> ranker = info->RankerInfo;
    Text_Name->SetText(ranker->name);
    Text_GuildName->SetText(ranker->guild_name);
    ClearFloor->SetText(Format(TextManager::GetText("ui_floor"), ranker->tower_level));
    TMP_Power->SetText(PowerText(ranker->attack_power));
    UserImage->Sprite = ResourceLoad::GetCharacterPotraitImage(info->ImageKey);
}

void UIPhantomTower_Ranking_List::AwakeImpl() {
    UIListVertical::AwakeImpl();
    const auto packet = New<Network::Packet_RankingTower>();
    // The lambda holds the packet as well, so the response it reads still exists when the answer
    // arrives.
    _request->Send(packet, {this, [this, packet] { ShowRanking(packet->Response->tower_rankers); }});
}

void UIPhantomTower_Ranking_List::ShowRanking(const List<Ref<Network::TowerRankerInfo>>& rankers) {
    if (rankers.IsEmpty()) return RankEmpty->SetActive(true);
    List<Ref<Line>> lines;
    // The rank is the place in the answer, so the server's order counts: with two lines already
    // added, the next one gets 3.
    for (const auto& ranker : rankers) lines.Add(MakeLine(ranker, lines.Count() + 1));
    // Find gives null when no line carries the player's id, and SetMyRankInfo takes that as not
    // being ranked.
    MyRankInfo->SetMyRankInfo(
        lines.Find([&](const auto& line) { return line->RankerInfo->user_id == _userData->UserId(); }));
    CreateSlots(lines);
}

void UIPhantomTower_Ranking_List::CreateSlots(const List<Ref<Line>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIPhantomTower_RankUserInfo::Set(const String& name, int level, int power) {
    Name->SetText(name);
    Level->SetText(FormatValue(level));
    Power->SetText(PowerText(power));
}
