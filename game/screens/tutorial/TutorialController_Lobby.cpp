/*
 * Turns the keys of a tutorial step into messages for the lobby's screens. `BeginStep` keeps each
 * announced step and sends what its start key asks for; a press or click on the overlay does the
 * same with the touch key, each from its own table. Steps that wait end here when a fitting screen
 * is shown, when an event tied to their start key arrives, or when the patience timer runs out.
 * All three send `Call_Tutorial_Next`, and TutorialController does the actual moving on.
 */
#include "game/screens/tutorial/TutorialController_Lobby.h"

#include "game/core/Identifiers.h"
#include "game/core/Type_Navigation.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/MissionPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/bag/UIBag_ListSlot.h"
#include "game/screens/bag/UIBag_SelectedItem.h"
#include "game/tables/GuideTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Affiliation.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using Tutorials = TutorialDataManager;
using Key = TutorialKeys;
using Name = WindowUIName;
using Place = Type_Navigation;

/// What is sent for a key.
struct Reaction {
    const char* key;
    // Sent in the order listed, which matters where one message opens a screen and the next is
    // meant for it.
    std::vector<ScreenMessage> messages;
    // One timing for all the messages of the entry.
    Timing timing = Timing::NextFrame;
};

// Wraps a message so that it is delivered after a screen has been pushed. Each use below directly
// follows the message that opens its screen; placed ahead of it, the argument would have no screen
// to go to.
ScreenMessage Argument(MessageID id, const Any& data) {
    return {Call_UI_MessageAfterPush, New<Msg_DeliveryData>(id, data)};
}

// Many of these keys are listed again in `StepsAwaitingAScreen`: for `event_to_sorvel` the entry
// asks for the screen, and the showing of a screen ends the step. A new key that opens a screen
// usually needs both places, or it ends only by the timer.
std::vector<Reaction> StartReactions() {
    // A key may stand in both tables with different effects: `event_gacha_play` unlocks the input
    // when the step starts and forces the draw when it is touched.
    return {
        {Key::event_to_sorvel, {{Call_Tutorial_ToSorvel}}},
        {Key::event_search_complete, {{Call_Tutorial_Search_ChangeCompleteState}}},
        {Key::event_pvp_rank, {{Call_Tutorial_PvP_RankingUI}}},
        {Key::event_to_guildinfo, {{Call_Tutorial_Guild_ShowInfo}}},
        {Key::event_pvp_team, {{Call_Tutorial_PvP_TeamSettingUI}}},
        {Key::event_search_start, {{Call_Tutorial_Search_Start}}},
        {Key::event_search_open, {{Call_Tutorial_Search_Enter}}},
        {Key::event_gacha_play, {{Call_InputEvent_Unlock}}},
        {Key::event_to_nameinput, {{Call_UI_Push_Popup, Name::ChangeNamePopUp}}, Timing::AtOnce}, // the lobby is free
        {Key::event_search_reward, {{Call_UI_Push, Name::SearchRewardLobby}}},
        {Key::event_to_sorvel_levelup, {{Call_Navigation_Goto, Place::SorvelManagement_Info_Level}}},
        {Key::event_to_sorvel_management, {{Call_MegaMenu_Hide}, {Call_UI_Set, Name::CharacterManagement}}},
        {Key::event_to_story,
         {{Call_MegaMenu_Hide},
          {Call_UI_Set, Name::Story},
          Argument(Event_Story_FilterChange, UIStory_TabControl_StoryFilter::Main)}},
    };
}

// The whole table is built anew for each touch, so the packets and the stage row are made even
// when another key is wanted. Entries must therefore do nothing by being constructed; only the
// sending may have an effect.
std::vector<Reaction> TouchReactions() {
    // Used for the stage that is pointed out and for the packet that starts the battle, so that
    // both name the same one.
    constexpr int Stage = TutorialController_Lobby::TutorialStage3ID;
    constexpr int HelpTopic = 22;
    // The three material steps differ only in the number they send, 1 to 3.
    constexpr MessageID Material = Event_Workshop_ZovurariProduction_Click_SelectedMaterial;
    return {
        {Key::event_gacha_ui, {{Call_UI_Push, Name::Gacha}}},
        {Key::event_gacha_play, {{Call_Gacha_Force, List<int>{Tutorials::Zovurari_Lenna}}}},
        {Key::event_gacha_back, {{Call_UI_Pop}}},
        {Key::event_gacha_1, {{Call_MegaMenu_Show}}},
        {Key::event_gacha_2, {{Call_Navigation_Goto, Place::Bag}}},
        {Key::event_gacha_4, {{Event_Bag_TypeChange, UIBag_ListSlot::TabType::Use}}},
        {Key::event_gacha_5, {{Call_Tutorial_SelectionGachaTicket}}},
        {Key::event_gacha_6, {{Event_Bag_NaviTag_Change, UIBag_SelectedItem::NaviTag::Use}}},
        {Key::event_gacha_7, {{Call_Navigation_Goto, Place::Gacha}}},
        {Key::event_gacha_8,
         {{Call_Tutorial_PlayGacha, TutorialController_Lobby::TutorialGachaTableID}, {Call_UI_Pop_Tutorial}}},

        {Key::event_team_ui, {{Call_UI_Push, Name::Team_Main}}},
        {Key::event_team_selection, {{Call_Tutorial_SelectCharacter, 3}}},
        {Key::event_team_placement, {{Call_Tutorial_SetPlacement}}},
        {Key::event_team_back, {{Call_UI_Pop}}},

        {Key::event_world_ui, {{Call_UI_Push, Name::World}}},
        {Key::event_local_ui,
         {{Call_UI_Push, Name::Stage},
          Argument(Event_Stage_Tutorial, Table_Manager::Instance()->GetData<Table_Stage>(Stage))}},
        {Key::event_stage_ui, {{Event_Stage_Tutorial_Info}}},
        {Key::event_stage_battlebutton, {{Request_Net_Packet, New<Network::Packet_StageStart>(Stage)}}},

        {Key::event_search_2, {{Call_Tutorial_Search_SelectErica}}},
        {Key::event_search_3, {{Call_Tutorial_Search_SelectEricaNext}}},
        {Key::event_search_5, {{Call_Tutorial_Search_Unselect}}},
        {Key::event_search_9, {{Call_Tutorial_Search_Complete}}},
        {Key::event_search_10,
         {{Call_Popup_HideLastPopup}, {Event_Popup_CloseRewardDialog}, {Call_UI_Tutorial_MoveToLobbyCanvas}}},
        {Key::event_search_14, {{Call_UI_Pop}}},
        {Key::event_search_17,
         {{Call_UI_Push_Popup, Name::Help}, Argument(Event_Help_Tab_Change, HelpTopic)},
         Timing::AtOnce},

        {Key::event_story_play_1, {{Call_Tutorial_Story_FirstChapter}}},
        {Key::event_story_play_2, {{Call_Tutorial_Story_PlayStory}}},
        {Key::event_to_sorvel_levelup_3, {{Event_CharacterInfo_ChangedTap, UICharacterInfoTap_Tap::Level}}},
        {Key::event_use_potion, {{Call_Tutorial_UserPotion}}},

        {Key::event_house_1, {{Event_Workshop_Affiliation_Click_Tap, Type_Affiliation::Dornmark}}},
        {Key::event_house_2, {{Event_Workshop_Affiliation_Click_Tap, Type_Affiliation::Rosemary}}},
        {Key::event_house_3, {{Call_Tutorial_AffiliationRune}}},
        {Key::event_to_production_1, {{Call_Navigation_Goto, Place::SorvelProduction}}},
        {Key::event_production_1, {{Call_Tutorial_Recruit_Slot1}}},
        {Key::event_production_2, {{Event_Workshop_ZovurariProduction_Click_SelectedAffiliation, 4}}},
        {Key::event_production_3, {{Material, 1}}},
        {Key::event_production_4, {{Material, 2}}},
        {Key::event_production_5, {{Material, 3}}},
        {Key::event_production_6, {{Event_Workshop_ZovurariProduction_Click_Product}}},
        {Key::event_production_7, {{Call_Tutorial_Recruit_Slot2}}},
        {Key::event_production_9, {{Event_Workshop_ZovurariProduction_Click_RecentHistory}}},
        {Key::event_to_grind_1, {{Call_MegaMenu_Show}}},
        {Key::event_to_grind_2, {{Call_Navigation_Goto, Place::Research}}},

        {Key::event_achievement_1, {{Call_MegaMenu_Show}}},
        {Key::event_achievement_7, {{Call_Navigation_Goto, Place::Achievement}}},
        {Key::event_account_1, {{Call_UI_Push_Popup, Name::UserInfo}}},
        {Key::event_account_7,
         {{Call_UI_Push_Popup, Name::RankBoard}, Argument(Request_Net_Packet, New<Network::Packet_Achievements>())}},
        {Key::event_account_9, {{Call_UI_Pop}}},
        {Key::event_account_10, {{Call_UI_Pop}}},
        {Key::event_account_11, {{Call_UI_Push_Popup, Name::LobbyChange}}},

        {Key::event_pvp_rankclose, {{Call_UI_Pop}}},
        {Key::event_3vs3pvp_3, {{Call_Tutorial_ToPvP3vs3Team}}},
        {Key::event_3v3pvp_drag1, {{Call_Tutorial_PvP3vs3Drag1}}, Timing::AtOnce},
        {Key::event_3v3pvp_drag2, {{Call_Tutorial_PvP3vs3Drag2}}, Timing::AtOnce},
        {Key::event_3vs3pvp_8, {{Call_UI_Pop}}},
        {Key::event_3vs3pvp_9, {{Event_PvP3vs3_Click_Fight, 0}}, Timing::AtOnce},
    };
}

/// Each of these ends a step of a new player's tutorials.
constexpr const char* FirstTutorialScreens[] = {Name::Gacha, Name::Team_Main,   Name::World,
                                                Name::Stage, Name::Stage_Ready, Name::Bag};

/// Steps of the other tutorials that any screen ends.
constexpr const char* StepsAwaitingAScreen[] = {
    Key::event_to_3v3pvp_team,  Key::event_to_sorvel,      Key::event_to_lobbychange,
    Key::event_to_3v3pvp_ready, Key::event_to_production,  Key::event_to_grind,
    Key::event_pvp_rank,        Key::event_to_guildinfo,   Key::event_to_story,
    Key::event_to_account_rank, Key::event_to_achievement, Key::event_to_account,
    Key::event_pvp_team,        Key::event_search_start,   Key::event_show_production_latestlist,
    Key::event_search_open,     Key::event_search_reward,  Key::event_to_sorvel_management,
};

// Does not stop at the first match, so two entries with one key would both be sent, in table
// order. A key that is not in the table sends nothing, which is normal for steps handled
// elsewhere, such as those that play a story.
void React(const std::vector<Reaction>& reactions, const String& key) {
    for (const Reaction& reaction : reactions) {
        if (key != reaction.key) continue;
        for (const auto& [id, data] : reaction.messages) SendTimed(reaction.timing, id, data);
    }
}

} // namespace

void TutorialController_Lobby::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Tutorial_CurrentInfo, Event_Tutorial_Press_Touch, Event_Tutorial_OnClick_Touch, Event_UI_Showed,
                 Call_Popup_ShowDialog_Reward, Event_Tutorial_NameChangeEnd, Event_CharacterInfo_ChangedTap});
}

void TutorialController_Lobby::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Screens, rewards and tabs send these events in ordinary play too, where they must not press
    // or end anything.
    if (!Tutorials::Instance()->IsTutorialPlay) return;
    switch (msgID) {
    case Event_Tutorial_CurrentInfo: return BeginStep(data.As<Table_Tutorial>());
    // Both give the same reaction, but TutorialController moves on only for the click. After a
    // press the step stays current until something else ends it.
    case Event_Tutorial_Press_Touch:
    case Event_Tutorial_OnClick_Touch:
        if (_currentTutorial) React(TouchReactions(), _currentTutorial->touch_event_key);
        return;
    case Event_UI_Showed: return OnScreenShown(data.ToString());
    case Call_Popup_ShowDialog_Reward: return OnRewardsShown();
    case Event_Tutorial_NameChangeEnd: return EndStep(Key::event_to_nameinput);
    // The touch reaction for `event_to_sorvel_levelup_3` sends this event as well; the check of
    // the start key in `EndStep` keeps it from ending that step.
    case Event_CharacterInfo_ChangedTap: return EndStep(Key::event_to_sorvel_levelup);
    default: return;
    }
}

void TutorialController_Lobby::BeginStep(const Ref<Table_Tutorial>& step) {
    if (!step) return;
    _currentTutorial = step;
    // Reset for each announced step, as otherwise `EndStep` would work only for the first one.
    _stepEnded = false;
    React(StartReactions(), step->start_event_key);

    // A timer still running belongs to the step before.
    _patience.Stop();
    // Steps with a pointer or a story wait for the player as long as it takes. The ones timed here
    // are those for which TutorialController locks the input, so if their screen never came, the
    // player could do nothing about it.
    if (step->guide_ui.IsEmpty() && step->story.IsEmpty()) AwaitScreen();
}

// Starts the full count again, dropping what has run so far.
void TutorialController_Lobby::AwaitScreen() {
    _patience.Stop();
    // The step is captured by value and compared when the time is up, so a timer that outlives its
    // step does not skip the one after it.
    _patience = After(this, PatienceSeconds, Clock::Real, [this, step = _currentTutorial] {
        if (Tutorials::Instance()->CurrentTutorial == step) SendMessage(Call_Tutorial_Next);
    });
}

// Restarts the count in every frame in which a request is open, so it effectively runs from the
// answer: if that comes after 5 seconds, the step is passed at about 13, not at 8.
void TutorialController_Lobby::OnFrame() {
    // The server may take its time, and the screen comes after its answer.
    if (_patience.IsPlaying() && InputEventController::IsRequestOpen()) AwaitScreen();
}

void TutorialController_Lobby::OnScreenShown(const String& screen) {
    constexpr auto MissionGuideWaits = UIStateInfoManager::Key::TutorialReady_AchievementAndMission;
    if (screen == Name::Stage_Ready && UIStateInfoManager::ContainsKey(MissionGuideWaits)) {
        // Removed before the table is asked, so the mark is used up even if there is no row to
        // start from.
        UIStateInfoManager::Remove(MissionGuideWaits);
        if (!Table_Manager::Instance()->GetData<Table_Contents_enter_info>(ID_EnterTutorial::AchievementAndMission))
            return;
        // The order matters: the input is locked and the overlay is up before the start announces
        // a step. All three are immediate, so nothing comes between them.
        for (const MessageID id : {Call_InputEvent_Lock, Call_UI_Push_Tutorial, Call_Tutorial_TutorialStart})
            SendMessageImmediate(id);
        return;
    }

    // Ids below End belong to a new player's tutorials, where the name of the screen decides:
    // World ends a step, Help does not. In the others the name is ignored and only the key of the
    // current step counts.
    const bool isFirst = Tutorials::Instance()->CurrentTutorialID < int(Tutorials::ID_FirstTutorial::End);
    const bool ends = isFirst
                          ? std::ranges::any_of(FirstTutorialScreens, [&](const char* name) { return screen == name; })
                          : std::ranges::any_of(StepsAwaitingAScreen, Tutorials::IsAtStep);
    // Immediate, so the position has moved by the time this returns, and another screen shown in
    // the same frame is judged against the new step.
    if (ends) SendMessageImmediate(Call_Tutorial_Next);
}

void TutorialController_Lobby::OnRewardsShown() {
    // Rewards shown at any other step leave the overlay where it is. The touch reaction for
    // `event_search_10` later sends it back to the lobby's canvas.
    if (!Tutorials::IsAtStep(Key::event_search_complete_reward)) return;
    SendMessageImmediate(Call_UI_Tutorial_MoveToGlobalCanvas); // above the dialog
    EndStep(Key::event_search_complete_reward);
}

void TutorialController_Lobby::EndStep(const String& startKey) {
    // The key is tested first, so an event meant for another step does not use up `_stepEnded`.
    // The flag is needed because the message is not immediate: until it is handled, the step still
    // counts as current.
    if (Tutorials::IsAtStep(startKey) && !std::exchange(_stepEnded, true)) SendMessage(Call_Tutorial_Next);
}
