/*
 * Chooses what the player sees when the lobby scene receives its user data, and sends requests
 * when the hub comes into view. SetUserData splits the way on the Intro mark in
 * UIStateInfoManager: without it the title opens, with it the stored Battle_Type picks the screen
 * to return to. That store carries a battle's details into this scene, and the return methods read
 * them from there. Separately, OnMessage passes the showing of the lobby to OnHubShown and the
 * event list to OnGameEvents, whose discount ReturnToStage hands on to the stage list.
 */
#include "game/screens/lobby/LobbyScene.h"

#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/start/GameInit.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/RewardPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/screens/story/chapters/ChapterList.h"
#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "game/ui/stack/OpenScreen.h"

namespace {

using State = UIStateInfoManager;
using Key = UIStateInfoManager::Key;
using DungeonTab = UIAstroneDungeon_List_TapAstrone;

constexpr float SecondsUntilStoryReward = 0.15f;

void OpenDungeon(DungeonTab tab) {
    SetScreen(WindowUIName::AstroneDungeon, {{MessageID::Event_AstroneDungeon_ChangedTap_Immedi, tab}});
}

// ReturnToStage calls this when it finds no stage to go back to. After a successful return the
// entries stay in the store until the event list reaches OnGameEvents.
void ForgetStageBattle() {
    State::Remove(Key::Battle_StageInfo);
    State::Remove(Key::Battle_Option);
}

} // namespace

void LobbyScene::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({MessageID::Event_UI_Showed, MessageID::Response_GameEvent_List, MessageID::Response_Net_Packet});
}

void LobbyScene::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_UI_Showed && data.As<String>() == WindowUIName::Lobby) OnHubShown();
    if (msgID == MessageID::Response_GameEvent_List) OnGameEvents(data.As<List<Ref<GameEventInfo>>>());
}

void LobbyScene::OnFirstFrame() {
    State::Remove(Key::Log_StageInfo);
    // GameInit or its cover may be absent, so both are tested before the cover is switched off.
    if (const auto init = GameInit::Instance(); init && init->cover) init->cover->GetGameObject()->SetActive(false);
    TimeManager::SetBaseSpeed(1);
}

void LobbyScene::SetUserData(const Ref<Data_User>& userData) {
    UIBase::SetUserData(userData);
    // OpenTitle sets the mark, so the title opens once and later calls count as a return. A
    // missing Battle_Type is read as None, for which ReturnFrom opens nothing.
    if (State::ContainsKey(Key::Intro))
        ReturnFrom(State::GetInfo(Key::Battle_Type).As<Type_Battle>().value_or(Type_Battle::None));
    else OpenTitle();
    // Removed on both ways, so that a later call without a new battle does not open the old
    // battle's screen again.
    State::Remove(Key::Battle_Type);
}

void LobbyScene::onClickGameNotice() {
    SendMessageImmediate(MessageID::Call_Show_Fix_Bulletin, 0);
}

void LobbyScene::OpenTitle() {
    OpenScreen(WindowUIName::Intro);
    SendMessage(MessageID::Call_Intro_Show);
    State::SetInfo(Key::Intro, true);
}

// The three dungeon battles lead to one screen and differ in the tab sent along: Ether opens Mine,
// Treasure opens Treasure and Fountain opens Health.
void LobbyScene::ReturnFrom(Type_Battle battle) {
    switch (battle) {
    case Type_Battle::Stage: return ReturnToStage();
    case Type_Battle::Ether: return OpenDungeon(DungeonTab::Mine);
    case Type_Battle::Treasure: return OpenDungeon(DungeonTab::Treasure);
    case Type_Battle::Fountain: return OpenDungeon(DungeonTab::Health);
    case Type_Battle::Tower: return SetScreen(WindowUIName::PhantomTower);
    case Type_Battle::FastMission: return SetScreen(WindowUIName::FastMission);
    case Type_Battle::PvP: return SetScreen(WindowUIName::PvP);
    case Type_Battle::PvP3vs3: return SetScreen(WindowUIName::PvP3vs3);
    case Type_Battle::GuildRequest: return ReturnToGuild();
    case Type_Battle::StoryBattle: return ReturnToStory();
    case Type_Battle::None: return;
    }
}

void LobbyScene::ReturnToStage() {
    const auto played = State::GetInfo(Key::Battle_StageInfo).As<Data_Stage>();
    // Only the StageID is taken from the stored stage; the record itself is looked up in the
    // present user data. No stored stage and an id without a record both give null and lead to the
    // plain lobby.
    const Ref<Data_Stage> stage = played ? _userData->GetStageData(played->StageID) : nullptr; // with the victory
    if (!stage) {
        ForgetStageBattle();
        return SetScreen(WindowUIName::Lobby);
    }

    const auto world = New<UIStage_List_WorldInfo>();
    world->WorldID = stage->WorldID;
    // Null until OnGameEvents has met a running discount.
    world->EventInfo = _eventInfo;
    const auto entry = UIStage_List_Item_StageInfo::Describe(_userData, stage);

    const List<ScreenMessage> messages = {{MessageID::Event_StageLobby_Enter, world}};
    // A stage with no successor adds no messages of its own unless it is a boss stage, and then
    // the stage list opens just at its world. The added messages stand behind
    // Event_StageLobby_Enter in the list.
    if (entry->IsBossStage || GameUtil::GetNextStageData(_userData, stage->StageID))
        messages.AddRange(entry->GetMessagesToOpen());
    SendMessage(MessageID::Call_ChangeAction_Show); // the stage list lifts it
    SetScreen(WindowUIName::Stage, messages);
}

void LobbyScene::ReturnToGuild() {
    // A missing index counts as request 0.
    const int request = State::GetInfo(Key::Battle_GuildRequestIndex).As<int>().value_or(0);
    SendMessage(MessageID::Call_ChangeAction_Show);
    SetScreen(WindowUIName::Guild, {{MessageID::Call_Guild_Request, request}});
}

void LobbyScene::ReturnToStory() {
    const auto episode = State::GetInfo(Key::Battle_StoryLowTableData).As<Table_Story_low>();
    const bool isWon = State::GetInfo(Key::Battle_StoryLowTableResult).As<bool>().value_or(false);
    // Both entries are removed before the episode is tested, so even a failed return leaves
    // nothing for the next story battle to pick up.
    State::Remove(Key::Battle_StoryLowTableData);
    State::Remove(Key::Battle_StoryLowTableResult);
    if (!episode) {
        LogManager::LogError("StoryBattle NULL");
        return SetScreen(WindowUIName::Lobby);
    }

    OpenChapterOf(episode);
    // The chapter opens after a defeat too. The claim needs a victory and an id not yet in
    // StoryRewardIds, so winning a rewarded episode again claims nothing.
    if (isWon && !_userData->StoryRewardIds.Contains(episode->id)) ClaimReward(episode);
}

void LobbyScene::OpenChapterOf(const Ref<Table_Story_low>& episode) {
    const auto chapter = New<UIStory_List_ItemChapter_ChapterInfo>();
    chapter->UserData = _userData;
    chapter->Story = Table_Manager::Instance()->GetDataList<Table_Story>().Find([&](const Ref<Table_Story>& row) {
        // The column holds episode ids parted by "#", and whole parts are compared: in "11#12"
        // episode 12 is found, while episode 1 is not.
        return Strings::Split(row->story_low_num, "#").Contains(std::to_string(episode->id));
    });
    SetScreen(WindowUIName::Story, {{MessageID::Event_Story_FilterChange, UIStory_TabControl_StoryFilter::Main},
                                    {MessageID::Event_Story_ChapterSeleclt, chapter}});
}

void LobbyScene::ClaimReward(const Ref<Table_Story_low>& episode) {
    SendMessage(MessageID::Call_Corvane_Event_StoryCompletion, episode->id);
    // Set before the delayed request, so the id is in place by the time the packet leaves. The
    // completion message above does not wait for that delay.
    GameAnalyticsManager::Instance()->StoryID = episode->id;
    SendMessageDelay(MessageID::Request_Net_Packet, New<Network::Packet_UserStories>(episode->id),
                     SecondsUntilStoryReward);
}

// The first showing follows the login, which has just brought the day up to date.
void LobbyScene::OnHubShown() {
    // With the Init mark set, the first showing asks for the notices alone; the mark is then gone,
    // so the second showing sends the daily check and after it the notices.
    if (!State::ContainsKey(Key::Init))
        SendMessage(MessageID::Request_Net_Packet, New<Network::Packet_UserCheckDaily>());
    State::Remove(Key::Init);
    // UILobbyUserInfo listens for the answer and builds its notice list from it.
    SendMessage(MessageID::Request_Net_Packet, New<Network::Packet_Notices>());
    SendMessage(MessageID::Call_ContentNotice_Update);
}

void LobbyScene::OnGameEvents(const List<Ref<GameEventInfo>>& events) {
    // The first match wins. Without one, _eventInfo keeps its earlier value.
    const Ref<GameEventInfo> discount = events.Find([](const Ref<GameEventInfo>& event) {
        return event->IsActive() && event->EventInfo->type == int(Type_GameEvent::HeartReduce);
    });
    if (discount) _eventInfo = discount->EventInfo;
    ForgetStageBattle();
}
