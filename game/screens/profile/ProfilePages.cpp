/*
 * Fills the pages that show who the player is and what the player has achieved. Both pages read
 * the shared player data and write it straight into labels, images and bars. They fill themselves
 * when that data is set and again when the language changes, since some of their texts are
 * translated or formatted. The profile also refreshes after the server answers a change of name,
 * greeting or portrait.
 */
#include "game/screens/profile/ProfilePages.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/records/MissionRecords.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

// Divides a grade into the index of its mark: grades 0 to 2 give mark 0, 3 to 5 give mark 1.
constexpr int GradesPerMark = 3;

} // namespace

void UIUserInfo_Profile::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Packet, Event_TextManager_ChangedLanguage});
}

void UIUserInfo_Profile::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Response_Net_Packet) OnAnswer(data);
    if (msgID == Event_TextManager_ChangedLanguage) SetProfile();
}

void UIUserInfo_Profile::OnAnswer(const Any& packet) {
    const bool isGreeting = packet.Is<Network::Packet_ProfileMessage>();
    // Only answers that can change what this page shows lead to a refresh; other packets are
    // ignored.
    if (isGreeting || packet.Is<Network::Packet_Name>() || packet.Is<Network::Packet_ProfileHero>()) SetProfile();
    // Of the three changes, the greeting is the one confirmed by a toast here.
    if (isGreeting) ShowToast(TextManager::GetText("ui_change_greeting"), Timing::AtOnce);
}

void UIUserInfo_Profile::SetUserData(const Ref<Data_User>&) {
    SetProfile();
}

void UIUserInfo_Profile::SetProfile() {
    // A change of language can arrive before the player's data does.
    if (!_userData) return;
    const Data_User& user = *_userData;
    Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(user.ResourceKey());
    Illustration->Sprite = ResourceLoad::GetCharacterFullIllustImage(user.ResourceKey());
    Face->Sprite = ResourceLoad::GetCharacterEmotionImage(user.ResourceKey(), "");
    Level->SetText(Format("Lv{0}", user.Level));
    Name->SetText(user.UserName);
    // A player without a guild gets a dash rather than a blank field.
    Guild->SetText(user.GuildName.IsEmpty() ? "-" : user.GuildName);
    AccoutPower->SetText(FormatValue(user.Power(), "N0"));
    GameID->SetText(user.UserId());
    ExpRatio->SetText(Format("{0} / {1}", user.Exp, user.MaxExp()));
    ExpProgress->SetValue(user.ExpRate());
    GreetingText->SetText(user.Message);
}

// The history

void UIUserInfo_History::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_TextManager_ChangedLanguage);
}

void UIUserInfo_History::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage) SetHistory();
}

void UIUserInfo_History::SetUserData(const Ref<Data_User>&) {
    SetHistory();
}

void UIUserInfo_History::UpdateUserData(const Ref<Data_User>&) {
    SetHistory();
}

void UIUserInfo_History::SetHistory() {
    // The same guard as in the profile: the language message does not depend on the player being
    // known. The helpers below rely on it and use _userData unchecked.
    if (!_userData) return;
    ShowCreation();
    ShowStandings();
    ShowCounters();
    ShowCollection();
}

void UIUserInfo_History::ShowCreation() {
    // The creation time is taken from the user id, which is read as a Unix time. An id that
    // converts to zero seconds has no date to show, so the label is cleared.
    const DateTime created = GameUtil::UnixTimeToDateTime(_userData->UserId());
    if (created.ToUnixSeconds() == 0) return AccountCreateDate->SetText("");
    const DateTime local = created.ToLocal();
    // The date follows the translated pattern, while the hours and minutes are appended in a fixed
    // form.
    AccountCreateDate->SetText(Format(TextManager::GetText("ui_time_year_month_day_hour_min"), local.GetYear(),
                                      local.GetMonth(), local.GetDay()) +
                               local.ToString(" HH : mm"));
}

void UIUserInfo_History::ShowStandings() {
    // Without ranking data a fresh record stands in, so the labels are still written, from its
    // default values.
    const auto ranking = _userData->RankingInfo ? _userData->RankingInfo : New<Network::UserRankingInfo>();
    AccountBestGrade->SetText(GameUtil::UserGradeToText(ranking->best_user_grade));
    AccountBestRanking->SetText(GameUtil::ToRankText(ranking->best_user_rank));
    // The mark follows the present grade, not the best one shown above: grade 7 gives 7 / 3 = 2.
    // If there is no sprite for that index, the images keep the ones they have.
    if (const int mark = ranking->user_grade / GradesPerMark; AccountMark.HasIndex(mark))
        for (const Ref<Image>& image : AccountGradeMark) image->Sprite = AccountMark[mark];

    const Ref<Data_PvP> arena = _userData->PvPData;
    // Without arena data the two arena labels are left as they are.
    if (!arena) return;
    ArenaBestGrade->SetText(GameUtil::PvPGradeToText(arena->BestGrade));
    ArenaBestRanking->SetText(GameUtil::ToRankText(arena->BestRank));
}

void UIUserInfo_History::ShowCounters() {
    using enum Type_Achievement;
    const std::pair<Ref<Label>, Type_Achievement> counters[] = {
        {CreateCount, ZovurariProduction}, {RegretCount, ZovurariGrind},   {ResearchCount, AffiliationRune},
        {ReinforceCount, Enhancement},     {TrainingCount, SkillTraining},
    };
    for (const auto& [label, type] : counters)
        label->SetText(FormatValue(_userData->GetAchievementInfo(int(type))->lifetime, "N0"));

    // The search counter is looked up in the player's list directly, and a missing entry counts as
    // 0.
    const auto searches = _userData->AchievementInfos.Find(
        [](const auto& counter) { return counter->achievement_type == int(WorldSearch); });
    SearchCount->SetText(FormatValue(searches ? searches->lifetime : 0, "N0"));
}

void UIUserInfo_History::ShowCollection() {
    const auto all = Table_Manager::Instance()->GetDataList<Table_Character>();
    // Counts over the table rather than the player's characters, so the owned number can never
    // exceed the total next to it. A character must be present and enabled to count.
    const int owned = std::ranges::count_if(all, [&](const Ref<Table_Character>& row) {
        const Ref<Data_Character_Zovurari> character = _userData->GetZovurari(row->id);
        return character && character->IsEnable();
    });
    HaveSorvel->SetText(Format("{0}/{1}", owned, all.Count()));
    // The cast avoids integer division, which would give 0 for anything short of a full
    // collection: 30 of 120 gives 0.25. An empty table is caught first, as it would divide by
    // zero.
    HaveSorvelRatio->SetValue(all.IsEmpty() ? 0 : float(owned) / all.Count());
}

void UIUserInfo_ExpProgressBar::SetUserData(const Ref<Data_User>& userData) {
    // Takes the same rate that drives the experience bar of the profile.
    ExpFront->FillAmount = userData->ExpRate();
}
