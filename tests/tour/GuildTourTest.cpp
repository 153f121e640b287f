/*
 * Plays the guild pages from founding and joining to handing over, leaving and deleting, with a
 * battle for a request in between. The fixture's helpers start at the login and end inside a
 * guild, and the tests go on from there by pressing buttons and reading the chat log. OtherPlayer
 * adds a second person, who speaks to the same server over a connection of their own. Since
 * answers and log lines arrive in their own time, the tests wait for them by stepping the game
 * instead of reading at once.
 */
#include "engine/net/SocketIO.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Json.h"
#include "engine/ui/Label.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/SaveManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "tests/support/Battle.h"
#include "tests/support/Differences.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

class GuildTour : public Tour {
protected:
    // The press gives the field the focus that TypeText needs. Nothing is sent yet: the caller
    // presses Return or a button.
    void Write(const String& path, const String& text) {
        Press({path});
        TypeText(text);
    }

    // Waits until the server counts one lobby connection before the guild page is opened, so that
    // the page does not start without its line. Returns nothing, because ASSERT_TRUE can only be
    // used in a void function.
    void EnterGuild() {
        EnterLobby();
        ASSERT_TRUE(StepWhileWaiting([&] { return _game.server.CountLobbyConnections() == 1; }));
        Press({"Dock/Guild"});
    }

    // Logs in and founds a guild, ending on the joined page with the player as its master. The
    // last button is named with its popup, as the button that opened the form is also called
    // CreateButton.
    void Found() {
        EnterGuild();
        Press({"CreateButton"});
        Write("Fields/GuildName", "Moths");
        Write("Fields/GuildIntroduction", "Drawn to any light.");
        Write("Fields/GuildNotice", "Donate before you doze.");
        Press({"Terms/NextShapeButton"});
        Look("founding");
        Press({"PopupBody/CreateButton"});
        WaitFor("JoinedTab");
    }

    // Joins a guild from the search results. JoinedTab follows the application without anybody
    // accepting it, so this suits only a guild that lets everyone in.
    void JoinLamplit() {
        EnterGuild();
        Look("search");
        Press({"ConditionSearchButton"});
        Look("results");
        Press({"Slot_0/ButtonJoint"});
        Look("visit");
        Press({"ApplyJoin", "YesButton"});
        WaitFor("JoinedTab");
    }

    // Escape closes what the reward has opened. The second before it lets that window appear, and
    // the one after it lets the window go.
    void TakeReward(const String& button) {
        Press({button});
        StepSeconds(1);
        PressKey(KeyCode::Escape);
        StepSeconds(1);
    }

    // Compares only the end of a line, so whatever stands before the words does not matter. The
    // labels are collected anew on each look, since the line may be added while waiting.
    // HistoryList has to be on the screen, or there is nothing to search.
    void ExpectInLog(const std::string& words) {
        const auto isThere = [&] {
            return FindActive("HistoryList")->GetComponentsInChildren<Label>().Exists([&](const Ref<Label>& label) {
                return label->GetText().Str().ends_with(words);
            });
        };
        EXPECT_TRUE(StepWhileWaiting(isThere)) << words;
    }
};

/// Somebody else on the same server, who has nothing but a line to the lobby.
class OtherPlayer {
public:
    // The digest is entered for the given user first and the line opened second, so that the
    // server can already match the token when the connection comes in. The doubled braces are
    // those of fmt and end up as single ones.
    OtherPlayer(StandInServer& server, const std::string& userId) {
        server.ChangePlayer(fmt::format(R"({{"lobby_tokens": ["{}"]}})", TokenDigest), userId);
        _line = New<SocketIO>(server.GetUrl() + "/lobby/", Map<String, String>{{"token", "other"}});
    }

    /// Gives the acknowledgement: the code, and what follows it.
    List<Any> Ask(const String& command, const List<Any>& arguments) {
        // Copies of a List share their contents, so what the callback adds to its own copy is seen
        // here. That copy also stays valid if an answer comes after this function has given up and
        // thrown.
        const List<String> answers;
        _line->Emit(command, arguments, {nullptr, [answers](const String& payload) { answers.Add(payload); }});
        if (!StepWhileWaiting([&] { return !answers.IsEmpty(); })) throw Error("No answer to " + command);
        return Json::Parse(answers.First()).To<List<Any>>();
    }

private:
    // Belongs to the token that the constructor sends; the two have to be changed together.
    static constexpr char TokenDigest[] =
        "d9298a10d1b0735837dc4bd85dac641b0f3cef27a47e5d53a54f2f3f5b2fcffa"; // of "other"

    Ref<SocketIO> _line;
};

} // namespace

TEST_F(GuildTour, FoundsAGuildAndRunsIt) {
    Found();
    Write("Input_Chat", "Is anybody there?");
    PressKey(KeyCode::Return);
    ExpectInLog("Is anybody there?");

    Press({"Donate"});
    Look("donation");
    TakeReward("Kind2/Button_Donation");
    Press({"PopupClose"});
    // Attendance's preview is closed before the one for diligence is opened, so the picture shows
    // only the second.
    Press({"Attendance/Preview", "PopupClose", "Diligence/Preview"});
    Look("preview");
    Press({"PopupClose"});
    TakeReward("RewardAttendance");
    TakeReward("Mission1/Reward");
    EXPECT_EQ(TextOf("GuildExp"), "40 / 500");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());

    Press({"ButtonGuildInfo", "ConfirmWaiting"});
    Look("applicants");
    Press({"Slot_0/ButtonAccept", "ButtonAllReject"});
    // The count falls only when the server has answered, and the member list opened next should
    // already hold the accepted applicant.
    ASSERT_TRUE(StepWhileWaiting([] { return TextOf("WaitingCount") == "0/30"; }));
    Press({"ButtonGuildMember", "Slot_1/Modify"});
    Look("member");
    Press({"MendateSubOwner", "YesButton"});
    WaitFor("SubOwnerMark");

    Press({"ModifyNotice"});
    Write("Input", "Welcome, all!");
    Press({"ButtonChange", "ModifySetting", "NextLimitButton"});
    Look("terms");
    Press({"ButtonSaveSetting"});
    EXPECT_EQ(TextOf("JoinLimit"), "From level 10");
    EXPECT_EQ(TextOf("About/GuildNotice"), "Welcome, all!");
    Press({"PopupClose"});
    StepSeconds(3);
    EXPECT_FALSE(IsShown("ButtonGuildInfo/Mark"));
    Look("hall");
    LookOnOtherScreens("hall");

    // The member is exiled before the guild is deleted, because a guild with others in it cannot
    // be deleted, as the next test shows.
    Press({"ButtonGuildInfo", "Slot_1/Modify", "ButtonExile", "YesButton", "DeleteGuild", "YesButton"});
    WaitFor("UnJoinedTab");
    EXPECT_EQ(_game.server.GetPlayer("guild_id"), Any(""));
}

TEST_F(GuildTour, HandsTheGuildOverAndLeavesIt) {
    Found();
    // Slot_1 is rejected before Slot_0 is accepted, so the first removal does not shift the slot
    // that is pressed next. Of three applicants one is then left, hence "1/30".
    Press({"ButtonGuildInfo", "ConfirmWaiting", "Slot_1/ButtonReject", "Slot_0/ButtonAccept", "ButtonGuildMember"});
    EXPECT_EQ(TextOf("WaitingCount"), "1/30");
    Press({"DeleteGuild", "OKButton"});
    // The game turns the wish down by itself with a dialog: no request may have reached the
    // server.
    EXPECT_THAT(_game.server.GetRequests("guild/delete"), testing::IsEmpty()) << "while there are others";

    Press({"Slot_1/Modify", "MendateSubOwner", "YesButton", "Slot_1/Modify", "Demote", "YesButton"});
    ExpectInLog("Osier is no longer an officer.");
    EXPECT_FALSE(IsShown("SubOwnerMark"));
    // Osier was demoted just before, so the promotion is repeated on the way to becoming master.
    Press({"Slot_1/Modify", "MendateSubOwner", "YesButton", "Slot_1/Modify", "MendateOwner", "YesButton"});
    ExpectInLog("Osier is the new master.");
    EXPECT_EQ(TextOf("OwnerName"), "Osier");
    // The player is an ordinary member now and may not change the others.
    EXPECT_FALSE(IsShown("Modify"));

    Press({"SecessionGuild", "YesButton"});
    WaitFor("UnJoinedTab");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}

TEST_F(GuildTour, WithdrawsAnApplicationThatNobodyAnswers) {
    EnterGuild();
    Write("GuildName", "mice");
    Press({"NameSearchButton", "Slot_0/ButtonJoint", "ApplyJoin", "YesButton"});
    // Unlike the other guilds joined here, this one leaves the application open, which is what
    // makes it possible to withdraw it.
    WaitFor("Slot_0/Waiting");
    Press({"ButtonConfirmWaiting", "Slot_0/ButtonJoint"});
    Look("applied");
    Press({"CancelJoin", "YesButton"});
    EXPECT_FALSE(IsShown("Slot_0"));
    // With the only application withdrawn, the list of applications is empty, and asking for it
    // again brings up the dialog.
    Press({"SearchAgain", "ButtonConfirmWaiting"});
    EXPECT_EQ(TextOf("DialogFrame/Text"), "No guild was found.");
}

TEST_F(GuildTour, FollowsASecondPlayerAndOutlivesACutLine) {
    Found();
    Press({"ButtonGuildInfo", "ConfirmWaiting"});
    // The applicants' user IDs are not on the screen, so one is taken from the guild data last
    // sent over the bus. OtherPlayer then acts as that very applicant.
    const auto guild = _game.bus.Last(Event_Guild_Popup).As<Data_Guild>();
    OtherPlayer other(_game.server, guild->WaitingMembers.First()->UserID);
    // Clears the old applications, so that the one made below is new and is certain to stand in
    // Slot_0.
    Press({"ButtonAllReject"});
    ASSERT_TRUE(StepWhileWaiting([] { return TextOf("WaitingCount") == "0/30"; }));

    ASSERT_EQ(other.Ask("guild/join", {guild->GuildID})[0], Any(0));
    Press({"Slot_0/ButtonAccept"});
    // The founder and the newly accepted member make two.
    EXPECT_EQ(TextOf("GuildMemberStatus"), "2/30");
    Press({"PopupClose"});
    // The tag is part of the message and has to reach the label unchanged.
    ASSERT_EQ(other.Ask("guild/chat", {"<size=90>Thank you!"})[0], Any(0));
    ExpectInLog("<size=90>Thank you!");

    // What is said while the line is cut is fetched when it is back.
    _game.server.InjectFault("guild/chat", {.kind = StandInServer::Fault::Closed});
    // The player has to speak first: the fault waits for the next guild/chat, and would otherwise
    // strike the other player's line. "Lost" is not expected in the log afterwards.
    Write("Input_Chat", "Lost");
    Press({"Button_Send"});
    ASSERT_EQ(other.Ask("guild/chat", {"Are you still there?"})[0], Any(0));
    ExpectInLog("Are you still there?");
    Write("Input_Chat", "Back again");
    Press({"Button_Send"});
    ExpectInLog("Back again");
    Look("chat");
}

TEST_F(GuildTour, IsLetInByAGuildThatChoosesItsMembers) {
    EnterGuild();
    Write("GuildName", "night");
    Press({"NameSearchButton", "Slot_0/ButtonJoint", "ApplyJoin", "YesButton"});
    // The guild decides by itself, so the test only waits for the joined page.
    WaitFor("JoinedTab");
    EXPECT_EQ(TextOf("Crest/GuildName"), "Nightowl");
    ExpectInLog("Wick is welcome here.");

    Press({"GuildShop"});
    Look("shop");
    PressKey(KeyCode::Escape);
    StepSeconds(1);
    Press({"ButtonGuildInfo", "SecessionGuild", "YesButton"});
    WaitFor("UnJoinedTab");
}

TEST_F(GuildTour, TakesOnARequestAndComesBackToIt) {
    JoinLamplit();
    Press({"Doors/Requests", "Requests/Slot_1"});
    Look("requests");
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
    Tap("ButtonStartBattle");
    ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(Event_Battle_BeginTeamTurn) > 0; }, 60));
    // The allies are felled on purpose, as a defeat is the quickest way through the battle to the
    // button that leaves it.
    const auto fighters = Scenes::FindComponents<BattleCharacterController>().Last();
    for (const Ref<BattleCharacter>& ally : fighters->GetCharacterList(CharacterGroupID::Ally)) ally->ForceDeath();
    WaitFor("Leave");
    StepSeconds(1);
    Tap("Leave");

    // The request chosen before the battle has to be selected again on return.
    WaitFor("Slot_1/Selected");
    StepSeconds(1.5f);
    Look("back");
    Press({"WindowBack"});
    WaitFor("JoinedTab");
    EXPECT_THAT(Differences(_game), testing::IsEmpty());
}
