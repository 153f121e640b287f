/*
 * Applies the server's answers about the account, its characters, missions, exploration and mail
 * to the local user data. A handler copies the fields of one answer into the user, and many then
 * count an achievement or send tracking and analytics events. Some of them read what a screen
 * noted in the analytics manager before its request, such as the item, the story or the building,
 * so that note has to be in place before the answer is applied. The table at the end ties packet
 * IDs to handlers, and the controller's entry point passes the packet to that table.
 */
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/RankingPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/answers/Applier.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"

using namespace Network;

namespace {

// Episode numbers below this one are named after the main story: 99 gives a "Main" name, while 100
// is looked up as a character's story.
constexpr int FirstCharacterStoryID = 100;

/// "Main3" or "CharacterID12"; none for a character's story whose character is unknown.
String NameStoryOf(int episodeID) {
    // The search does not stop at the first match, so the last row that lists the episode wins,
    // and the row stays null if there is none. Whole entries between the "#" signs are compared:
    // "11#12" matches episode 12 but not episode 1.
    Ref<Table_Story> story;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Story>())
        if (Strings::Split(row->story_low_num, "#").Contains(FormatValue(episodeID))) story = row;
    // A main episode always gets a name, even without a row: it is then "Main0".
    if (episodeID < FirstCharacterStoryID)
        return Format("{0}{1}", GameAnalyticsManager::Event2::Main, story ? story->id : 0);
    // The image is the only link from a story to its character, so a story without a row or an
    // image has no name. The caller tests for this with IsNone.
    if (!story || story->image.IsEmpty()) return nullptr;

    // Several characters may share an image key; the last one in the table is used. With the ids 5
    // and 12 the result is "CharacterID12". An id below 1 counts as unknown.
    const auto characters = Table_Manager::Instance()->GetDataList(&Table_Character::image_key, story->image);
    if (characters.IsEmpty() || characters.Last()->id < 1) return nullptr;
    return Format("{0}{1}", GameAnalyticsManager::Event2::CharacterID, characters.Last()->id);
}

/// The profile, the mail, exploration, and the lists and rewards that belong to no other family.
struct Account : Internal::Applier {
    void SetName(Packet_Name::Encrypted& answer) {
        user.SetName(answer.name);
        Track("name_completion");
    }

    void SetPortrait(Packet_ProfileHero::Encrypted& answer) { user.SetMainZovurariID(answer.profile_hero_id); }
    void SetMessage(Packet_ProfileMessage::Encrypted& answer) { user.SetMessage(answer.profile_message); }
    void SetAttendance(UserAttendanceInfo& answer) { user.SetAttendanceInfo(&answer); }
    void WatchAdvertisement(Packet_UserAdvertisement::Encrypted& answer) { user.SetActivityInfo(answer.activity); }
    void CorrectBalances(UserInfoRewardRelated& answer) { SetReward(answer); }

    void SetTeams(Packet_Team::Encrypted& answer) {
        // The position in the answer is the team's number, so the order of the list matters.
        for (int index = 0; index < answer.teams.Count(); ++index) user.UpdateTeamData(index, answer.teams[index]);
        // Sent once, after the loop, so that the message goes out when all the teams of the answer
        // have been updated.
        controller.SendMessage(MessageID::Event_InfoUpdate_AllyTeam, &user);
        Track("use_team_arrange");
    }

    // Spreads one answer over many separate parts of the user. Nothing is reported from here,
    // since these are current values and not gains.
    void CheckDaily(Packet_UserCheckDaily::Encrypted& answer) {
        user.SetHeartInfo(answer.heart, answer.heart_next_regen_seconds);
        user.SetItems(answer.items, false);
        for (const auto& world : answer.worlds) user.SetWorldInfo(world);
        user.SetPvPTicket(answer.ticket);
        user.SetPvP3vs3Ticket(answer.ticket2);
        user.SetAstronTicket(answer.astron_pass);
        user.SetEventDailyPoint(answer.daily_point);
        user.SetDailyPlayGuildStage(answer.daily_play_guild_stage);
        user.SetDailyPlayEventStage(answer.daily_play_event_stage);
        user.SetLustrelPassPoint(answer.s_pass_point);
        user.SetLustrelPassRewardIDs(answer.s_pass_reward_ids);
        user.SetLustrelPassPremiumRewardIDs(answer.s_pass_premium_reward_ids);
        user.SetSubscriptionInfos(answer.subscriptions);
        user.SetActivityInfo(answer.activity);
        user.SetRankingInfo(answer.ranking);
        user.SetGiftCount(answer.gift_count);
    }

    void SetCharacters(Packet_Heroes::Encrypted& answer) {
        user.SetZovurariInfos(answer.heroes, false);
        // Passes the total read back from the user, so it has to come after the new list is set.
        Count(Type_Achievement::Zovuraris, user.ZovurariCount());
    }

    void Recruit(Packet_HeroRecruit::Encrypted& answer) { user.SetZovurariInfo(answer.hero, true); }

    void TakeAwakeReward(Packet_HeroAwakeReward::Encrypted& answer) {
        user.SetZovurariInfo(answer.hero, true);
        user.SetDiamond(answer.cash);
        analytics.AddResource_Reward(answer.rewards, Reason::Book);
    }

    // Takes the whole packet and not just the answer, because the amounts used stand only in the
    // request. Potions of 3 and 2 are counted and reported as two separate entries.
    void FeedPotions(Packet_HeroConsumable& packet) {
        user.SetZovurariInfo(packet.Response->hero, true);
        user.SetItems(packet.Response->items, false);
        for (const auto& potion : packet.Request->items) {
            Count(Type_Achievement::Potion, potion->quantity);
            analytics.DesignEvent_Item(potion->item_id, potion->quantity);
        }
    }

    void UseItem(Packet_ItemUse::Encrypted& answer) {
        user.SetDiamond(answer.cash);
        user.SetAstronTicket(answer.astron_pass);
        user.SetItems(answer.items, false);
        analytics.DesignEvent_Item(ID_Item::IngameSkillCardAgain, 1);

        // Takes the noted item and resets the note to 0 in one step, so that a later answer does
        // not report the same item again unless a screen notes it anew.
        const int itemID = std::exchange(analytics.Request_ItemID, 0);
        // Both ends are included, so an ID placed between these two would also have its gold
        // reported as spent on a character's level.
        if (itemID >= ID_Item::Exp_Regent_2 && itemID <= ID_Item::Exp_Regent_5) {
            analytics.RemoveResource(Currency::Gold, GoldSpent(), ItemType::Manager, Reason::CharacterLevelup);
        } else if (itemID == ID_Item::IngameSkillCardAgain) {
            // A recall is paid with diamonds or with the item. If 30 diamonds were spent, 30 are
            // reported and the event names RecallMeteor. If none were spent, the amount of 0 is
            // below the reporting minimum and the event names RecallItem.
            analytics.RemoveResource(Currency::Meteor, DiamondsSpent(), ItemType::Play, Reason::BattleRecall);
            analytics.DesignEvent(Event1::Battle, DiamondsSpent() > 0 ? Event2::RecallMeteor : Event2::RecallItem,
                                  "On");
        }
    }

    void TakeLevelReward(Packet_LevelReward::Encrypted& answer) {
        user.SetLevelReward(answer.level_reward);
        SetReward(answer);
        Track("activity_level");
        analytics.AddResource_Reward(answer.rewards, Reason::AccountLevel);
        // The label carries the value from the answer: a level reward of 5 is sent as "get5".
        analytics.DesignEvent(Event1::Event, Event2::AccountLevelUp, Format("get{0}", answer.level_reward));
    }

    void TakePremiumLevelReward(Packet_UserLevelPremiumReward::Encrypted& answer) {
        user.SetLevelPRewardIds(answer.level_preward_ids);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::AccountLevelPass);
    }

    void TakeDungeonReward(Packet_AstronReward::Encrypted& answer) {
        user.SetAstronProgress(answer.astron_progress);
        user.SetDiamond(answer.cash);
    }

    void TakeWelcomeBackReward(Packet_UserWalcomBackReward::Encrypted& answer) {
        user.SetWelcomeBackReward(answer.welcome_back_reward);
        SetReward(answer);
    }

    void TakeStoryReward(Packet_UserStories::Encrypted& answer) {
        user.SetStoryRewardIds(answer.story_reward_ids);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::StoryShow);
        // Only this event depends on the name; the rewards are reported above in any case. Story
        // 101 of character 12 gives the steps "CharacterID12" and "SubStory101". EnumName turns
        // the first step into text, because the overload that takes enums could not accept the
        // composed name.
        if (const String story = NameStoryOf(analytics.StoryID); !story.IsNone())
            analytics.DesignEvent(EnumName(Event1::Story), story, Format("SubStory{0}", analytics.StoryID));
    }

    void TakeRankingReward(Packet_UserRankingReward::Encrypted& answer) {
        user.SetRankingInfo(answer.ranking);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::AccountRank);
    }

    void StartExploration(Packet_WorldSearchStart::Encrypted& answer) {
        user.SetWorldInfo(answer.world);
        user.SetActivityInfo(answer.activity);
    }

    void CompleteExploration(Packet_WorldSearchComplete::Encrypted& answer) {
        user.SetWorldInfo(answer.world);
        // The position is the building's number, and a null entry is skipped without moving the
        // others: if only the second of three is null, buildings 0 and 2 are updated.
        for (int index = 0; index < answer.buildings.Count(); ++index)
            if (const auto& building = answer.buildings[index]) user.SetBuilding(index, building->level, building->exp);
        SetReward(answer);
        Count(Type_Achievement::WorldSearch);
        Track(Format("search_Complete_{0}", OrDefault(answer.world)->world_id));
        analytics.AddResource_Reward(answer.rewards, Reason::LocalSearch);
    }

    void TakeWorldReward(Packet_WorldReward::Encrypted& answer) {
        user.SetWorldInfo(answer.world);
        SetReward(answer);
    }

    void TakeBuildingReward(Packet_BuildingReward::Encrypted& answer) {
        user.SetActivityInfo(answer.activity);
        SetReward(answer);
        analytics.AddResource_Reward(answer.rewards, Reason::LocalBuilding);

        // The order is the meaning of BuildingIndex: 0 is Treasure and 3 is Spring. Reordering the
        // entries would send events under the wrong building.
        constexpr Event2 Buildings[] = {Event2::Treasure, Event2::Remains, Event2::Hangar, Event2::Spring};
        // An index outside 0 to 3 sends no event, though the rewards have already been applied and
        // reported. std::ssize gives a signed count, which compares cleanly with the int.
        if (const int index = analytics.BuildingIndex; index >= 0 && index < std::ssize(Buildings))
            analytics.DesignEvent(Event1::SearchReward, Buildings[index], "On");
    }

    void SetAchievements(Packet_Achievements::Encrypted& answer) {
        user.SetAchievementInfos(answer.achievements);
        Count(Type_Achievement::AccountLevel, user.Level);
    }

    void ClaimStageMissions(Packet_StageMissions::Encrypted& answer) {
        user.SetCompleteStageMissions(answer.complete_stage_missions);
        SetReward(answer);
    }

    void ClaimStageMission(Packet_StageMission::Encrypted& answer) {
        // Shares the state and reward steps with the answer for several missions, which requires
        // this answer type to remain usable as that one. Only the single claim is tracked and
        // reported.
        ClaimStageMissions(answer);
        Track("mission_Complete");
        analytics.AddResource_Reward(answer.rewards, Reason::Mission);
    }

    void SetEventMissions(Packet_EventMissions::Encrypted& answer) { user.SetEventMissionInfos(answer.event_missions); }

    // The table also uses this handler for PacketID::EventMission, so a change here affects both
    // kinds of claim.
    void ClaimEventMissions(Packet_EventMissionAllReceive::Encrypted& answer) {
        user.SetEventMissionInfos(answer.event_missions);
        SetReward(answer);
    }

    void NoteNotices(Packet_Notices::Encrypted& answer) {
        // Without a list the stored ids are left as they are.
        if (!answer.notices) return;
        // The ids below are added to a stored list, so the old one is removed first; otherwise ids
        // from earlier answers would remain in it.
        SaveManager::DeleteKey(SaveManager::Key::NewNotice);
        for (const auto& notice : answer.notices)
            SaveManager::AddStringListItem(SaveManager::Key::NewNotice, notice->_id);
    }

    void CountGifts(Packet_GiftList::Encrypted& answer) { user.SetGiftCount(answer.gifts.Count()); }

    void ReceiveGift(Packet_GiftReceive::Encrypted& answer) {
        SetReward(answer);
        // The count is lowered here by one for each answer, so 5 becomes 4. A gift list or a daily
        // check later replaces it with the server's figure.
        user.SetGiftCount(user.GiftCount - 1);
        Track("open_mailbox");
        analytics.AddResource_Reward(answer.rewards, Reason::Mail);
    }
};

} // namespace

// A handler above takes effect only through its entry here, so a new packet of this family needs
// both. constinit makes the compiler reject entries that would need code at startup, so the table
// does not depend on the order in which other globals are initialised.
constinit const Internal::AnswerTable Internal::AccountAnswers = {
    {PacketID::Notices, By<&Account::NoteNotices>},
    {PacketID::UserCheckDaily, By<&Account::CheckDaily>},
    {PacketID::Heroes, By<&Account::SetCharacters>},
    {PacketID::HeroRecruit, By<&Account::Recruit>},
    {PacketID::HeroAwakeReward, By<&Account::TakeAwakeReward>},
    {PacketID::HeroConsumable, By<&Account::FeedPotions>},
    {PacketID::Name, By<&Account::SetName>},
    {PacketID::ProfileHero, By<&Account::SetPortrait>},
    {PacketID::ProfileMessage, By<&Account::SetMessage>},
    {PacketID::UserAttendances, By<&Account::SetAttendance>},
    {PacketID::LevelReward, By<&Account::TakeLevelReward>},
    {PacketID::UserLevelPremiumReward, By<&Account::TakePremiumLevelReward>},
    {PacketID::AstronReward, By<&Account::TakeDungeonReward>},
    {PacketID::Team, By<&Account::SetTeams>},
    {PacketID::UserWalcomBackReward, By<&Account::TakeWelcomeBackReward>},
    {PacketID::UserStories, By<&Account::TakeStoryReward>},
    {PacketID::UserAdvertisement, By<&Account::WatchAdvertisement>},
    {PacketID::UserEmergency, By<&Account::CorrectBalances>},
    {PacketID::WorldSearchStart, By<&Account::StartExploration>},
    {PacketID::WorldSearchComplete, By<&Account::CompleteExploration>},
    {PacketID::WorldReward, By<&Account::TakeWorldReward>},
    {PacketID::BuildingReward, By<&Account::TakeBuildingReward>},
    {PacketID::ItemUse, By<&Account::UseItem>},
    {PacketID::Achievements, By<&Account::SetAchievements>},
    {PacketID::StageMissions, By<&Account::ClaimStageMissions>},
    {PacketID::StageMission, By<&Account::ClaimStageMission>},
    {PacketID::EventMissions, By<&Account::SetEventMissions>},
    {PacketID::EventMissionAllReceive, By<&Account::ClaimEventMissions>},
    {PacketID::EventMission, By<&Account::ClaimEventMissions>},
    {PacketID::GiftList, By<&Account::CountGifts>},
    {PacketID::GiftReceive, By<&Account::ReceiveGift>},
    {PacketID::UserRankingReward, By<&Account::TakeRankingReward>},
};

void UserController::OnPacket_Account(const Ref<Packet_Base>& packet) {
    Internal::AccountAnswers.Apply(*this, packet);
}
