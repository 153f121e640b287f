/*
 * Edits teams on the team screen and checks the board, the strip of characters and the packets
 * that would save the result. A case opens the screen for the stage teams, or leaves an arena's
 * data in UIStateInfoManager first, which turns the same screen to that arena. Edits change the
 * board at once but reach the server only on saving, on changing teams or on closing, and the
 * player's own data follow the server's answer. Boards and packets are both written in the form
 * "1* 2 0 4", so that they can be compared as text.
 */
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamCharacterList.h"
#include "game/screens/teams/UITeamWindow.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Templates.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using Key = UIStateInfoManager::Key;

namespace {

/// "1* 2 0 4": the slots, with a star on the leader.
std::string Describe(const List<int>& ids, int leader) {
    // An empty slot gets no star even if the leader is 0 as well: slots 0 5 0 0 under leader 5
    // give "0 5* 0 0", and an empty team gives four plain zeros.
    std::vector<std::string> slots;
    for (const int id : ids) slots.push_back(fmt::format("{}{}", id, id && id == leader ? "*" : ""));
    return fmt::format("{}", fmt::join(slots, " "));
}

// This form reads a team as it travels in the packets; Board reads the one the screen announces.
std::string Describe(const Ref<TeamInfo>& team) {
    return Describe(team->hero_ids, team->leader_hero_id);
}

/// She owns 1 to 5. Her first team is 1* 2 3 4; her attack teams of the group arena are 1* 2, 3* 4 and 5*.
class TeamScreen : public OfflineScreen {
protected:
    void Open() { stage.Open(WindowUIName::Team_Main); }

    // The arena's data must be in place before the screen opens, because that is how it learns
    // whose teams to edit.
    void OpenGroupArena() {
        UIStateInfoManager::SetInfo(Key::TeamUI_PvP3vs3_Data, user->PvP3vs3Data);
        Open();
    }

    void Tell(MessageID message, const Any& data = nullptr) {
        Send(message, data);
        stage.Settle();
    }

    // Reads the team last announced on the bus, so unsaved edits are included. The screen must
    // have announced one before this is called.
    std::string Board() const {
        const auto team = bus.Last(Event_Team_UpdateTeamInfo).As<UITeamWindow::TeamInfo>();
        return Describe(team->CharacterIDs(), team->LeaderID());
    }

    // Gives the ids in the order of the strip, which changes with sorting, filtering and
    // membership.
    static std::vector<int> Strip() {
        std::vector<int> ids;
        for (const auto& card : FindActive("Strip")->GetComponentsInChildren<UITeamCharacterListSlot>())
            ids.push_back(card->GetInfo()->ZovurariData->ID());
        return ids;
    }

    // The slot is looked up anew each time, since sorting moves the cards. With the strip at 1 4 2
    // 3 5, character 5 is in Slot_4. The id has to be in the strip, or the name points one past
    // the last card.
    static String Card(int id) {
        const std::vector<int> ids = Strip();
        return fmt::format("Strip/Slot_{}", std::ranges::find(ids, id) - ids.begin());
    }

    // Places count from 1, from left to right as Describe writes them. A card is picked first and
    // its place second; for an edit the member's menu has to open before its button can be
    // clicked.
    void Place(int id, int place) { Click({Card(id), fmt::format("Place{}/SelectionButton", place)}); }
    void Edit(int place, const String& button) { Click({fmt::format("Place{}/TeamEditButton", place), button}); }

    void Rename(const String& name) {
        Tap("Team1/TeamNameInput");
        // Eight backspaces empty the field only for names of up to eight letters; a longer one
        // would leave a rest in front of the new name.
        for (int letter = 0; letter < 8; ++letter) PressKey(KeyCode::Backspace);
        TypeText(name);
        PressKey(KeyCode::Return);
        stage.Settle();
    }

    /// The attack teams of the group arena as the rest of the game sees them.
    std::vector<std::string> OwnSide() const {
        std::vector<std::string> teams;
        // The leader is followed without a check, so each of these teams must have one.
        for (const auto& team : user->PvP3vs3Data->AttackTeams)
            teams.push_back(Describe(team->ZovurariIDs, team->Leader()->ID()));
        return teams;
    }

    std::vector<std::string> SavedSide() const {
        std::vector<std::string> teams;
        // Looks at the latest request only, so at least one must have been sent.
        for (const auto& team : Sent<Packet_GroupArenaTeams>().Last()->Request->teams) teams.push_back(Describe(team));
        return teams;
    }
};

} // namespace

TEST_F(TeamScreen, PlacingSwappingAndReleasingKeepOneLeader) {
    Open();
    // Character 1 is already on the board, so it trades places with 3 and takes its star along.
    // Character 5 is new: it replaces 1 and inherits the lead.
    Place(1, 3);
    EXPECT_EQ(Board(), "3 2 1* 4");
    Place(5, 3);
    EXPECT_EQ(Board(), "3 2 5* 4");
    EXPECT_EQ(bus.Count(Call_Audio_Voice_One), 1) << "only a newcomer speaks";

    // Releasing the leader hands the star to the first member left, here 3, and the gap raises the
    // warning.
    Edit(3, "Release");
    EXPECT_EQ(Board(), "3* 2 0 4");
    EXPECT_TRUE(IsShown("Team1/WarningMark"));
    Edit(4, "Lead");
    // Moving into an empty place is a trade with nothing: 2 goes to the third place and leaves a 0
    // behind.
    Edit(2, "Move");
    Click({"Place3/SelectionButton"});
    EXPECT_EQ(Board(), "3 0 2 4*");

    for (const int place : {1, 3, 4}) Edit(place, "Release");
    EXPECT_EQ(Board(), "0 0 0 4*") << "the last one stays";
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);
}

TEST_F(TeamScreen, TheTutorialPlacesACharacterAndALeaderIsChosenOnTheBoard) {
    Open();
    // The 4 is a position in the strip and not an id: it is character 5 who arrives on the board,
    // while 4 keeps its place.
    Tell(Call_Tutorial_SelectCharacter, 4);
    Tell(Call_Tutorial_SetPlacement);
    Tell(Event_Team_StartLeaderChange);
    Click({"Place3/SelectionButton"});
    EXPECT_EQ(Board(), "1 2 5* 4");
    EXPECT_FALSE(IsShown("LeaderChangeInputLock"));
}

TEST_F(TeamScreen, APickCanBeTakenBack) {
    Open();
    // A pick can be dropped by either of the two close buttons. Both must clear the blur and the
    // mark on the card, and since the team is unchanged, saving stays disabled.
    for (const char* close : {"Board/CloseButton", "Pick/CloseButton"}) {
        Click({Card(5), close});
        EXPECT_FALSE(IsShown("BlurBackGround"));
        EXPECT_FALSE(IsShown(Card(5) + "/Selection"));
    }
    EXPECT_TRUE(IsShown("Save/Disable"));
}

TEST_F(TeamScreen, ATapBesideAMembersButtonsPutsThemAway) {
    Open();
    Click({"Place1/TeamEditButton"});
    TapAt({100, 400});
    stage.Settle();
    EXPECT_FALSE(IsShown("CharacterEdit"));
    EXPECT_FALSE(IsShown("BlurBackGround"));
    EXPECT_EQ(Board(), "1* 2 3 4");
}

TEST_F(TeamScreen, TheAutomaticChoiceTakesTheStrongestWithTheSturdiestInFront) {
    Open();
    // The second team starts empty, so the hint is shown until the choice has filled it.
    Click({"Team2"});
    EXPECT_TRUE(IsShown("team_how_to_fill"));
    Click({"Auto"});
    EXPECT_FALSE(IsShown("team_how_to_fill"));
    const auto members = bus.Last(Event_Team_UpdateTeamInfo).As<UITeamWindow::TeamInfo>()->GetMembers();
    ASSERT_EQ(members.Count(), 4);
    EXPECT_TRUE(members.First()->Leader);
    // Five characters compete for four places. Each member being stronger than 5 proves that the
    // weakest was left out; the defence must then not rise from one slot to the next.
    for (int slot = 0; slot < 4; ++slot) {
        EXPECT_GT(members[slot]->ZovurariData->Power, user->GetZovurari(5)->Power);
        if (slot > 0)
            EXPECT_GE(members[slot - 1]->ZovurariData->DefenceAbility_UI(),
                      members[slot]->ZovurariData->DefenceAbility_UI());
    }
}

TEST_F(TeamScreen, OfTheFirstFourCompanionsTheBearLeadsAndTheThiefStandsLast) {
    // With all four at the same level, the order depends on the characters' own values and not on
    // who was trained most.
    for (const int id : {1, 2, 3, 4}) user->GetZovurari(id)->SetLevel(5);
    Open();
    Click({"Auto"});
    EXPECT_EQ(Board(), "3* 1 4 2");
}

TEST_F(TeamScreen, TheStripShowsTheMembersFirstInTheChosenOrder) {
    CharacterOrder::SetFavorite(5, true);
    Open();
    // Character 5 is a favourite but no member, and stays behind the four members under either
    // order.
    EXPECT_THAT(Strip(), ElementsAre(1, 4, 2, 3, 5));
    Click({"Sort", "Order"});
    EXPECT_THAT(Strip(), ElementsAre(4, 2, 3, 1, 5));
    Click({"Favorites"});
    EXPECT_THAT(Strip(), ElementsAre(5));

    // Stepping on ignores the filter: the strip shows 5 alone, but the next one is taken from the
    // whole order 4 2 3 1 5, which starts over at 4.
    Tell(Event_CharacterInfo_NextCharacter, user->GetZovurari(5));
    EXPECT_EQ(bus.Last(Event_CharacterInfo_ZovurariData).As<Data_Character_Zovurari>()->ID(), 4);
}

TEST_F(TeamScreen, ATeamIsSavedWhenItIsLeftChangedAndWhenTheScreenCloses) {
    Open();
    Click({"Team2"});
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);

    // The second team was empty, so its only member becomes leader. Going back to the first team
    // sends it, with the index counted from 0.
    Place(5, 2);
    Click({"Team1"});
    ASSERT_EQ(Sent<Packet_Team>().Count(), 1);
    EXPECT_EQ(Sent<Packet_Team>().Last()->Request->index, 1);
    EXPECT_EQ(Describe(Sent<Packet_Team>().Last()->Request->team), "0 5* 0 0");
    Answer<Packet_Team>("{}");

    Place(5, 4);
    Tell(Call_UI_Pop);
    ASSERT_EQ(Sent<Packet_Team>().Count(), 2);
    EXPECT_EQ(Describe(Sent<Packet_Team>().Last()->Request->team), "1* 2 3 5");
}

TEST_F(TeamScreen, NothingLooksSavedThatTheServerLacks) {
    Open();
    Click({"Save"});
    EXPECT_EQ(bus.Count(Request_Net_Packet), 0);

    Place(5, 4);
    // Saving is disabled as soon as the request is out, before the server has agreed. A refusal
    // has to enable it again, or the second click could send nothing.
    Click({"Save"});
    EXPECT_TRUE(IsShown("Save/Disable"));
    Refuse<Packet_Team>();
    Click({"Save"});
    EXPECT_EQ(Sent<Packet_Team>().Count(), 2);
    Answer<Packet_Team>(R"({"teams":[{"hero_ids":[1,2,3,5],"leader_hero_id":1}]})");
    // After the accepted save nothing is pending, so changing teams must not send the same team
    // again.
    Click({"Team2"});
    EXPECT_EQ(Sent<Packet_Team>().Count(), 2);
    EXPECT_EQ(TextOf("Team1/TeamPower"), GameUtil::ToPowerText(user->GetTeamByIndex(0)->Power()));
}

TEST_F(TeamScreen, OnlyAProperNewNameIsSent) {
    Open();
    // Blanks alone are dropped silently, while a space within a name raises a message; one toast
    // after two attempts shows the difference. The old name stays in both cases.
    for (const char* name : {"  ", "a b"}) {
        Rename(name);
        EXPECT_EQ(TextOf("Team1/TeamName"), Text("ui_common_1"));
    }
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 1);
    EXPECT_EQ(LastToast(), Text("ui_change_name_error2"));

    Rename("idiot!");
    EXPECT_EQ(LastToast(), Text("ui_contain_slang"));

    // Outer spaces are trimmed before sending. Once the server has confirmed "Owls", entering it
    // again is no change and sends nothing.
    Rename(" Owls ");
    Answer<Packet_Team>(R"({"teams":[{"name":"Owls", "hero_ids":[1,2,3,4]}]})");
    Rename("Owls");
    ASSERT_EQ(Sent<Packet_Team>().Count(), 1);
    EXPECT_EQ(Sent<Packet_Team>().Last()->Request->team->name, "Owls");
}

TEST_F(TeamScreen, RenamingAnotherTeamLeavesTheBoardAlone) {
    Open();
    Click({"Team2"});
    // The board shows the second team, which is empty. The request must carry the members of the
    // team being renamed, or the new name would wipe out its line-up.
    Tell(Call_Team_ChangeTeamName, Json::Read<Msg_User_ChangedTeamName>(R"({"TeamIndex":0, "TeamName":"Owls"})"));
    const auto request = Sent<Packet_Team>().Last()->Request;
    EXPECT_EQ(request->index, 0);
    EXPECT_EQ(request->team->name, "Owls");
    EXPECT_EQ(Describe(request->team), "1* 2 3 4");
}

TEST_F(TeamScreen, TheLeadersSkillWaitsForItsAwakening) {
    const int step = GameUtil::GetAwakeFromEnableAbility(Type_OpenAbility_Awake::LeaderSkill);
    // Only character 2 is awakened far enough. Under leader 1 the notice names the step still
    // needed; once 2 leads, the skill is described instead.
    user->GetZovurari(2)->SetAwake(step);
    Open();
    EXPECT_EQ(TextOf("LeaderSkillNotice"), Text("ui_awken_limit_leaderskill", step));
    Edit(2, "Lead");
    EXPECT_NE(TextOf("LeaderSkillExplication"), "");
    EXPECT_FALSE(IsShown("LockLeaderSkill"));
}

TEST_F(TeamScreen, AStageTeamIsCopiedIntoTheArenasDefence) {
    UIStateInfoManager::SetInfo(Key::TeamUI_PvP_Data, user->PvPData);
    Open();
    EXPECT_FALSE(IsShown("StageTeamLeftSlots"));
    // Slot 1 of this arena is the defence, so the stage team picked from the list replaces 3 1 5
    // and is saved under that type when the screen closes.
    Tell(Event_PvPTeam_SelectedTeamSlot, 1);
    EXPECT_EQ(Board(), "3* 1 5 0");

    stage.OpenAsPopup(WindowUIName::Team_List);
    Click({"Teams/Slot_0"});
    Tell(Call_UI_Pop);
    ASSERT_EQ(bus.Count(Request_Net_Packet), 1);
    EXPECT_EQ(Sent<Packet_PvP_Teams>().Last()->Type, "defense");
    EXPECT_EQ(Describe(Sent<Packet_PvP_Teams>().Last()->Request->team), "1* 2 3 4");
    // The arena's data are taken away on closing; left behind, they would make the next opening
    // edit the arena again.
    EXPECT_FALSE(UIStateInfoManager::ContainsKey(Key::TeamUI_PvP_Data));
}

TEST_F(TeamScreen, InTheGroupArenaACharacterStandsInOneTeamAndNoTeamIsEmptied) {
    OpenGroupArena();
    EXPECT_THAT(Strip(), ElementsAre(1, 2, 4, 3, 5));
    EXPECT_TRUE(IsShown(Card(3) + "/Second"));
    // Character 5 is the only member of the third team, so it cannot be picked: moving it would
    // leave that team empty.
    Click({Card(5)});
    EXPECT_EQ(bus.Count(Event_Team_SelectCharacter), 0);

    // Taking 3 into the first team leaves 4 alone in the second, which locks 4 from then on and
    // makes it leader there.
    Place(3, 4);
    EXPECT_TRUE(IsShown(Card(4) + "/PvP3vs3Disable"));
    Edit(2, "Lead");
    // The third team is selected and moved to the front; the other two shift back by one, and the
    // board goes on showing the team that was moved.
    Tell(Event_PvP3vs3Team_SelectedTeamSubSlot, 2);
    Tell(Event_PvP3vs3Team_Changed_TeamSlotButton, 0);
    EXPECT_THAT(SavedSide(), ElementsAre("5* 0 0 0", "1 2* 0 3", "0 4* 0 0"));
    EXPECT_EQ(Sent<Packet_GroupArenaTeams>().Last()->Type, "attack");
    EXPECT_EQ(Board(), "5* 0 0 0");
}

TEST_F(TeamScreen, InTheGroupArenaCopiesAndTheAutomaticChoiceSpareTheOtherTeams) {
    OpenGroupArena();
    Tell(Event_PvP3vs3Team_SelectedTeamSubSlot, 2);
    // The members of stage team 0 all belong to the first two arena teams, and stage team 1 has
    // none, so neither copy may change the third team.
    for (const int team : {0, 1}) { // all taken, and empty
        Tell(Event_TeamList_SelectedTeamData, user->GetTeamByIndex(team));
        EXPECT_EQ(Board(), "5* 0 0 0");
    }
    Click({"Auto"});
    EXPECT_EQ(Board(), "5* 0 0 0");

    Tell(Event_PvP3vs3Team_SelectedTeamSubSlot, 1);
    // From 1* 2 3 4 the second team may take only its own 3 and 4, which keep the places they have
    // in the copy. Leader 1 belongs elsewhere, so 3 leads.
    Tell(Event_TeamList_SelectedTeamData, user->GetTeamByIndex(0));
    Tell(Event_PvP3vs3Team_SelectedTeamSlot, 1);
    EXPECT_THAT(SavedSide(), ElementsAre("1* 2 0 0", "0 0 3* 4", "5* 0 0 0"));
}

TEST_F(TeamScreen, AnEditOfTheGroupArenaReachesThePlayersTeamsWithTheServersAnswer) {
    const std::vector<std::string> before = OwnSide();
    OpenGroupArena();
    Place(3, 4);
    EXPECT_EQ(TextOf("Attack2/Power"), GameUtil::ToPowerText(user->GetZovurari(4)->Power)) << "the tabs show the edit";
    Tell(Event_PvP3vs3Team_Changed_TeamSlotButton, 2);
    // The saved order exists only on the screen so far. The player's teams stay as they were, both
    // while the request is out and after its refusal.
    EXPECT_EQ(OwnSide(), before);
    Refuse<Packet_GroupArenaTeams>();
    EXPECT_EQ(OwnSide(), before);

    Tell(Call_UI_Pop);
    EXPECT_THAT(SavedSide(), ElementsAre("0 4* 0 0", "5* 0 0 0", "1* 2 0 3"));
    // The answer holds a single team, unlike the three requested, which proves that the player's
    // data are taken from the answer and not from the request.
    Answer<Packet_GroupArenaTeams>(
        R"({"group_pvp_user":{"attack_teams":[{"hero_ids":[0,4,0,0],"leader_hero_id":4}]}})");
    EXPECT_THAT(OwnSide(), ElementsAre("0 4* 0 0"));
}

TEST(TeamSaving, TheServerTakesTheTeamsOfBothArenas) {
    Session game;
    ScreenStage stage;
    const BusLog bus{Response_Net_Packet};
    const auto chooseAutomatically = [&](Key key, const Any& arena) {
        UIStateInfoManager::SetInfo(key, arena);
        stage.Open(WindowUIName::Team_Main);
        Tap("Auto");
        stage.Settle();
        // The answers are counted before closing, because closing is what sends the team; the wait
        // then ends with the first answer that comes after it.
        const int answers = bus.Count(Response_Net_Packet);
        CloseScreen();
        ASSERT_TRUE(StepWhileWaiting([&] { return bus.Count(Response_Net_Packet) > answers; }));
        stage.Settle();
    };

    chooseAutomatically(Key::TeamUI_PvP_Data, game.User()->PvPData);
    EXPECT_TRUE(game.User()->PvPData->AttackTeam->ZovurariIDs.Contains(8));
    chooseAutomatically(Key::TeamUI_PvP3vs3_Data, game.User()->PvP3vs3Data);
    const auto saved = bus.Last(Response_Net_Packet).As<Packet_GroupArenaTeams>();
    EXPECT_EQ(Describe(saved->Response->group_pvp_user->attack_teams[0]), Describe(saved->Request->teams[0]));
}

TEST_F(TeamScreen, AMembersCardFollowsOnlyTheTeamOfItsIndex) {
    Instantiate(TemplateFrom(R"({
        "UITeamManagementTeamCharSlot": { "SlotButton": null },
        "+EnableWindow": {
            "active": false,
            "+CharacterImage": { "Image": {} }, "+LeaderMark": { "active": false },
            "+CharacterGrade": { "look": "Text" }, "+CharacterPower": { "look": "Text" }, "+CharacterName": { "look": "Text" },
        },
    })"));
    // The slot has no index set and so belongs to team 0. Its window starts hidden, so the first
    // check shows only that another team does not open it; the last one, after it has been shown,
    // proves that an unknown index closes it.
    Send(Event_Info_UserData, user);
    Tell(Event_Team_SelectedTeamSlot, 1);
    EXPECT_FALSE(IsShown("Test/EnableWindow"));

    Tell(Event_Team_SelectedTeamSlot, 0);
    EXPECT_EQ(TextOf("Test/CharacterName"), user->GetZovurari(1)->Name());
    EXPECT_EQ(TextOf("Test/CharacterPower"), GameUtil::ToPowerText(user->GetZovurari(1)->Power));
    EXPECT_TRUE(IsShown("Test/LeaderMark"));

    Tell(Event_Team_SelectedTeamSlot, 99);
    EXPECT_FALSE(IsShown("Test/EnableWindow"));
}
