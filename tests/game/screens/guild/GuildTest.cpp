/*
 * Plays the guild screens through two channels: guild requests are picked from the bus and ended
 * by hand, while missions, donations and battles use ordinary packets. A GuildSketch describes a
 * guild in a few words and is turned into what the server would send, either as the answer to a
 * request or as an unasked update. Most tests open the guild window, change the guild from outside
 * or press buttons, and then compare toasts, visible parts and the requests sent. Because nothing
 * is answered by itself, late, failed and doubled answers can be put in any order.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/TextInput.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/guild/Data_Guild.h"
#include "game/screens/guild/GuildParts.h"
#include "game/screens/guild/info/GuildSettings.h"
#include "game/screens/guild/requests/UIGuildRequest_List.h"
#include "game/screens/guild/search/UIGuild_Create.h"
#include "game/tables/GuideTables.h"
#include "game/tables/GuildTables.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"

using enum MessageID;
using namespace Network;

namespace {

/// Users are named by their ids; "Me" stands for the player. The owner counts among the managers.
struct GuildSketch {
    String owner = "Me";
    // An owner other than the player should be listed here as well. Leaving "Me" out is how the
    // tests tell the game that the player is no longer in the guild.
    List<String> members = {"Me", "Ash"};
    List<String> managers;
    List<String> waiting;
    int exp = 3200;
    // The level asked of those who want to join, not that of the guild or its members.
    int level = 10;

    Ref<GuildInfo> ToInfo(const Ref<Data_User>& player) const {
        // "Me" becomes the real id of the logged-in player, since the game finds out the player's
        // role by comparing ids. Other names serve as their own ids.
        const auto idOf = [&](const String& name) { return name == "Me" ? player->UserId() : name; };
        const auto userOf = [&](const String& name) {
            const auto user = New<GuildUser>();
            // The assignment yields the name that was just set, so name and id come from the same
            // word.
            user->user_id = idOf(user->name = name);
            user->level = user->profile_hero_id = 3;
            return user;
        };
        const auto info = New<GuildInfo>();
        info->guild_id = "g1";
        // The open tag is there on purpose: the name has to be shown as text and must not act as
        // markup.
        info->name = "<b>Moths";
        info->message = "Come in";
        info->notice = "Wipe your feet";
        info->user_level = level;
        info->total_exp = exp;
        info->owner_id = idOf(owner);
        // The owner goes in first, so `managers` in a sketch lists just the officers besides the
        // owner.
        info->managers = {info->owner_id};
        for (const String& name : managers) info->managers.Add(idOf(name));
        for (const String& name : members) info->members.Add(userOf(name));
        for (const String& name : waiting) info->waiting_members.Add(userOf(name));
        return info;
    }

    // Passes through Data_Guild::Set, so an update and an answer to a request are built from the
    // same description.
    Ref<Data_Guild> ToData(const Ref<Data_User>& player) const {
        const auto guild = New<Data_Guild>();
        guild->Set(ToInfo(player));
        return guild;
    }
};

const ScreenSample info(WindowUIName::InfoGuild, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    return {{Event_Guild_Popup, GuildSketch{.members = {"Me", "Ash", "Birch"}, .managers = {"Ash"}}.ToData(user)}};
});
const ScreenSample requests(WindowUIName::GuildRequest, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    return {{Event_Guild_Request_Enter, GuildSketch().ToData(user)}};
});
const ScreenSample window(WindowUIName::Guild, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    TutorialDataManager::Instance()->SetEnterTutorial(ID_EnterTutorial::GuildJoin);
    return {{Event_Net_UpdateGuildData, GuildSketch().ToData(user)}};
});
const ScreenSample editor(WindowUIName::GuildChangePopup, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_Guild_ChangeInfo, New<UIGuild_Popup_Change::ChangeInfo>()}};
});

class GuildScreens : public OfflineScreen {
protected:
    GuildScreens() {
        // With the guild tutorial in this list, its help does not open over the window when the
        // player has a guild. The last test empties the list to see that help.
        TutorialDataManager::Instance()->SetTutorials(
            {TutorialDataManager::Tutorial_Enter + ID_EnterTutorial::GuildJoin});
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        // The tests reckon with these two limits: two free battles a day and three donations.
        GameDefine::Instance()->ServerSetting->guild_stage_free_play = 2;
        GameDefine::Instance()->ServerSetting->guild_daily_donation_limit = 3;
    }

    template <class Packet>
    List<Ref<Packet>> Emitted() const {
        List<Ref<Packet>> packets;
        // Looks only at the guild channel, so packets sent in the ordinary way are not found here.
        // The order is kept, and Last() is the newest request.
        for (const Any& request : bus.Payloads(Request_Net_Guild))
            if (const Ref<Packet> packet = request.As<Packet>()) packets.Add(packet);
        return packets;
    }

    /// Ends the latest request of its kind with that message.
    template <class Packet>
    void End(MessageID outcome = Response_Net_Guild) {
        // A test that expects content fills in the packet's Response first. At least one such
        // request must have been sent, and an older one can be ended a second time, which some
        // tests use for late answers.
        Send(outcome, Emitted<Packet>().Last());
        stage.Settle();
    }

    // Sends the guild as the server does when something has changed, without any request before
    // it.
    void Push(const GuildSketch& guild) {
        Send(Event_Net_UpdateGuildData, guild.ToData(user));
        stage.Settle();
    }

    /// Over another screen, which a pop too many would close.
    void OpenWindow(const std::optional<GuildSketch>& guild, const List<ScreenMessage>& messages = {}) {
        // The bag lies below, so a count of one screen later means that the guild's screens have
        // closed and this one has not.
        stage.Open(WindowUIName::Bag);
        stage.Open(WindowUIName::Guild, messages);
        // Without a sketch the sign-in is answered with no guild, and the window shows what is for
        // players who have none.
        if (guild) Emitted<GuildPacket_LogIn>().Last()->Response->Guild = guild->ToInfo(user);
        End<GuildPacket_LogIn>();
    }

    void OpenInfo(const GuildSketch& guild) {
        OpenWindow(guild);
        Click({"ButtonGuildInfo"});
    }

    static void Write(const String& path, const String& text) {
        // Sets the text directly, so it can also hold what a player could not type into the field.
        FindActive(path)->GetComponent<TextInput>()->SetText(text);
    }
};

} // namespace

TEST_F(GuildScreens, TheActionsFollowTheRole) {
    OpenInfo({});
    // The owner may do everything but leave, an officer may confirm applicants and leave, and a
    // plain member may only leave.
    const std::pair<GuildSketch, const char*> roles[] = {
        {{}, "ConfirmWaiting ModifyNotice ModifySetting DeleteGuild Modify "},
        {{.owner = "Ash", .managers = {"Me"}}, "ConfirmWaiting SecessionGuild "},
        {{.owner = "Ash"}, "SecessionGuild "},
    };
    for (const auto& [guild, expected] : roles) {
        // The open window has to follow each update in place; it is not opened again between the
        // roles.
        Push(guild);
        std::string shown;
        for (const char* part : {"ConfirmWaiting", "ModifyNotice", "ModifySetting", "DeleteGuild", "SecessionGuild",
                                 "ApplyJoin", "Modify"})
            if (IsShown(part)) shown += std::string(part) + " ";
        EXPECT_EQ(shown, expected);
    }

    Push({.members = {"Ash", "Birch", "Cedar", "Me"}, .managers = {"Cedar"}, .exp = 99'999});
    // The list does not keep the order in which members are sent. The owner comes last and is
    // shown first, and the officer Cedar moves ahead of Birch.
    EXPECT_EQ(TextOf("Slot_0/Name") + TextOf("Slot_1/Name") + TextOf("Slot_2/Name"), "MeAshCedar");
    EXPECT_EQ(TextOf("GuildExt"), "MAX");
}

TEST_F(GuildScreens, AFailedSignInSaysSoLiftsTheCurtainAndIsMadeUpFor) {
    stage.Open(WindowUIName::Guild, {{Call_Guild_Request, 1}});
    // A failure must still end the waiting: the curtain is lifted once, and the window does not
    // ask again of its own accord.
    End<GuildPacket_LogIn>(Response_Net_Error);
    EXPECT_TRUE(IsShown("Unreachable"));
    EXPECT_EQ(bus.Count(Call_ChangeAction_Hide), 1);
    EXPECT_EQ(Emitted<GuildPacket_LogIn>().Count(), 1);

    // The news of a connection is what gives the sign-in its second chance. It is answered without
    // a guild, hence the tab for players who have not joined.
    Send(Event_Net_LobbyServerConnected);
    StepFrames();
    End<GuildPacket_LogIn>();
    EXPECT_TRUE(IsShown("UnJoinedTab"));
    EXPECT_FALSE(IsShown("Unreachable"));
}

TEST_F(GuildScreens, AnOverdueAnswerLeavesTheScreensUsableAndStillCounts) {
    stage.Open(WindowUIName::Guild, {{Call_Guild_Request, 1}});
    // Here the request has run out of time, which is told by another message than a refusal.
    End<GuildPacket_LogIn>(Event_Net_GuildError);
    EXPECT_TRUE(IsShown("Unreachable"));
    EXPECT_EQ(bus.Count(Call_ChangeAction_Hide), 1);
    Emitted<GuildPacket_LogIn>().Last()->Response->Guild = GuildSketch().ToInfo(user);
    // Ends the same packet once more, now with a guild. The late answer replaces the notice that
    // the guild cannot be reached.
    End<GuildPacket_LogIn>();
    EXPECT_TRUE(IsShown("JoinedTab"));

    Click({"ButtonGuildInfo", "ModifySetting"});
    Tap("ButtonSaveSetting");
    StepFrames(2);
    End<GuildPacket_Edit>(Event_Net_GuildError);
    // Input is free as soon as the time has run out, and the answer that still comes afterwards is
    // reported as a success.
    EXPECT_TRUE(Pointer::IsEnabled());
    End<GuildPacket_Edit>();
    EXPECT_EQ(LastToast().Str(), Text("ui_alarm_modified_guild"));
}

TEST_F(GuildScreens, BeingExpelledClosesTheGuildsScreensAndNoOthers) {
    // Two ways to be deep in the guild's screens: its info, and its shop with two more popups
    // above. All of them have to go, however many lie on top of each other.
    const std::function<void()> roads[] = {
        [&] { Click({"ButtonGuildInfo"}); },
        [&] {
            Send(Call_Guild_Shop);
            stage.Settle();
            stage.OpenAsPopup(WindowUIName::ShopTradePopup);
            stage.OpenAsPopup(WindowUIName::NumberPad);
        },
    };
    for (const auto& open : roads) {
        OpenWindow(GuildSketch{.owner = "Ash"});
        open();
        // The player is missing from the members, which is how an expulsion looks from here.
        Push({.owner = "Ash", .members = {"Ash"}});
        stage.Settle();
        EXPECT_EQ(stage.GetScreens().Count(), 1);
        EXPECT_EQ(LastToast().Str(), Text("ui_alarm_kick_guild"));
        EXPECT_TRUE(user->GuildName.IsEmpty());
        // Closes the bag, so that the second way starts from the same empty stage.
        stage.PressBack();
    }
}

TEST_F(GuildScreens, LeavingIsToldOnlyWhenItHasHappenedAndIsNoExpulsion) {
    const GuildSketch without = {.owner = "Ash", .members = {"Ash"}};
    OpenInfo({.owner = "Ash"});
    Click({"SecessionGuild", "YesButton"});
    // The refused request must not be announced as a departure. Afterwards the info is opened anew
    // from the window before the second try.
    End<GuildPacket_Leave>(Response_Net_GuildError);
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 0);

    Click({"ButtonGuildInfo", "SecessionGuild", "YesButton"});
    // The update without the player arrives once before the answer and once after it. Neither may
    // count as an expulsion, and the two must not lead to a second toast.
    Push(without);
    End<GuildPacket_Leave>();
    Push(without);
    EXPECT_EQ(bus.Count(Call_Popup_ShowToast), 1);
    EXPECT_EQ(LastToast().Str(), Text("ui_alarm_leave_guild"));
    EXPECT_TRUE(IsShown("UnJoinedTab"));
}

TEST_F(GuildScreens, RefusingAllGoesOneByOneAndPastThoseWhomTheServerKeeps) {
    const auto lastRefused = [&] { return Emitted<GuildPacket_Refuse>().Last()->RequestObjects[0].ToString(); };
    OpenInfo({.waiting = {"X", "Y", "Z"}});
    Click({"ConfirmWaiting", "ButtonAllReject"});
    // X is gone while its request is still open. The next name has to wait for the answer, not for
    // the update.
    Push({.waiting = {"Y", "Z"}});
    EXPECT_EQ(Emitted<GuildPacket_Refuse>().Count(), 1) << "the channel would drop a second";
    End<GuildPacket_Refuse>();
    EXPECT_EQ(lastRefused(), "Y");

    End<GuildPacket_Refuse>(Response_Net_GuildError);
    // Y was not refused, so the list on the device may be out of date. The guild is asked for
    // first, and no further refusal goes out until it has come.
    EXPECT_EQ(Emitted<GuildPacket_Refuse>().Count(), 2);
    Emitted<GuildPacket_GuildInfo>().Last()->Response->Guild = GuildSketch{.waiting = {"Y", "Z"}}.ToInfo(user);
    End<GuildPacket_GuildInfo>();
    // Y is still waiting according to the server, but it has had its turn. Without that memory the
    // refusals would go round on Y for ever.
    EXPECT_EQ(lastRefused(), "Z");

    End<GuildPacket_Refuse>();
    Push({.waiting = {"Y"}});
    // The round covers those who were waiting when the button was pressed. Who applies later
    // stays, and the count remains at X, Y and Z.
    Push({.waiting = {"Y", "Latecomer"}});
    EXPECT_EQ(Emitted<GuildPacket_Refuse>().Count(), 3);
}

TEST_F(GuildScreens, ARefusedEditFreesTheInputAndAsksForTheGuildOnce) {
    OpenInfo({});
    Click({"ModifySetting", "NextLimitButton"});
    for (const MessageID failure : {Response_Net_Error, Response_Net_GuildError}) {
        // The second save is possible only if the first failure has released the input.
        Tap("ButtonSaveSetting");
        StepFrames(2);
        End<GuildPacket_Edit>(failure);
    }
    // One step of the arrow leads from level 10 to 30. The choice survives the failures, and the
    // other fields are sent along unchanged.
    EXPECT_EQ(Emitted<GuildPacket_Edit>().Last()->RequestObjects[0],
              Any(R"({"is_public":false,"user_level":30,"message":"Come in","notice":"Wipe your feet"})"));
    End<GuildPacket_GuildInfo>(Response_Net_GuildError);
    // Two failed edits share one request for the guild, and the failure of that request does not
    // start another.
    ASSERT_EQ(Emitted<GuildPacket_GuildInfo>().Count(), 1);

    Emitted<GuildPacket_GuildInfo>().Last()->Response->Guild = GuildSketch().ToInfo(user);
    End<GuildPacket_GuildInfo>();
    EXPECT_FALSE(IsShown("ApplyJoin")) << "the owner is no applicant";
}

TEST_F(GuildScreens, ALimitThatIsNotOnOfferStaysUntilAnotherIsChosen) {
    // 25 is none of the levels that the arrows lead to. Changing the shape must send it back as it
    // was; the limit's own arrow then gives 10.
    OpenInfo({.level = 25});
    for (const auto& [arrow, level] : {std::pair("NextShapeButton", 25), {"NextLimitButton", 10}}) {
        Click({"ModifySetting", arrow});
        Tap("ButtonSaveSetting");
        StepFrames(2);
        // The comma belongs to the pattern, so that a longer number with the same beginning does
        // not match.
        EXPECT_THAT(Emitted<GuildPacket_Edit>().Last()->RequestObjects[0].ToString().Str(),
                    testing::HasSubstr(fmt::format(R"("user_level":{},)", level)));
        End<GuildPacket_Edit>();
    }
}

TEST_F(GuildScreens, ANewIntroductionIsCheckedAndLeavesTheRestAsItIs) {
    OpenInfo({});
    Click({"ModifyMessage"});
    Write("Input", "No idiots");
    Click({"ButtonChange"});
    EXPECT_EQ(LastToast().Str(), Text("ui_contain_slang"));

    Write("Input", "Fly with us");
    Click({"ButtonChange"});
    // The count is one, so the text with the forbidden word was stopped on the device.
    ASSERT_EQ(Emitted<GuildPacket_Edit>().Count(), 1);
    // The edit carries all settings of the guild, so the three that were not touched must be
    // repeated with their old values.
    EXPECT_EQ(Emitted<GuildPacket_Edit>().Last()->RequestObjects[0],
              Any(R"({"is_public":false,"user_level":10,"message":"Fly with us","notice":"Wipe your feet"})"));
    End<GuildPacket_Edit>();
    EXPECT_FALSE(IsShown("ButtonChange"));
    EXPECT_TRUE(IsShown("ModifyMessage"));
}

TEST_F(GuildScreens, ASearchTakesNamesOfTwoToEightCharactersOrTheChosenTerms) {
    OpenWindow(std::nullopt);
    // Lengths of 1, 2, 8 and 9 characters, of which the middle two pass. The Chinese name has two
    // characters but six bytes in UTF-8, so counting bytes would still pass here but would
    // miscount longer names.
    for (const char* name : {"A", "灯笼", "Nightowl", "Nightowls"}) {
        Write("ByName/GuildName", name);
        Click({"NameSearchButton"});
        // The first name sends nothing, and then there is no packet that could be ended.
        if (!Emitted<GuildPacket_GuildSearch>().IsEmpty()) End<GuildPacket_GuildSearch>(Response_Net_GuildError);
    }
    EXPECT_EQ(Emitted<GuildPacket_GuildSearch>().Count(), 2);

    // The limit starts at "any level", so one step back wraps to the highest, 70. The shape
    // changes to false.
    Click({"NextShapeButton", "PreLimitButton", "ConditionSearchButton"});
    EXPECT_THAT(Emitted<GuildPacket_GuildSearchCondition>().Last()->RequestObjects,
                testing::ElementsAre(Any(false), Any(70)));
}

TEST_F(GuildScreens, TheBackKeyLeavesTheResultsBeforeTheScreen) {
    OpenWindow(std::nullopt);
    Click({"ConditionSearchButton"});
    Emitted<GuildPacket_GuildSearchCondition>().Last()->Response->Guilds = {New<SearchGuildInfo>()};
    End<GuildPacket_GuildSearchCondition>();
    EXPECT_TRUE(IsShown("SearchWindow"));
    // The first press goes back from the results to the search, the second closes the window and
    // leaves the bag.
    stage.PressBack();
    EXPECT_TRUE(IsShown("UnJoindWindow"));
    stage.PressBack();
    EXPECT_EQ(stage.GetScreens().Count(), 1);
}

TEST_F(GuildScreens, AnOverdueAnswerAboutAnotherGuildIsNotShownAndMakesWayForTheRightOne) {
    const auto openAnother = [&](const String& id) {
        stage.OpenAsPopup(WindowUIName::InfoGuild, {{Event_Guild_Popup, id}});
        return Emitted<GuildPacket_GuildInfo>().Last();
    };
    const auto overdue = openAnother("g0");
    // ToInfo gives every guild the id "g1", here too, although "g0" was asked for. The window
    // therefore has to judge by the request that is answered and cannot rely on the id inside the
    // answer.
    overdue->Response->Guild = GuildSketch{.owner = "Ash", .members = {"Ash"}}.ToInfo(user);
    stage.PressBack();
    const auto dropped = openAnother("g1");
    // The second question fails while the first is still unanswered. The late answer to the first
    // then opens nothing but lets the window ask for "g1" once more, with a new packet.
    Send(Response_Net_Error, dropped);
    Send(Response_Net_Guild, overdue);
    stage.Settle();
    EXPECT_FALSE(IsShown("MainWindow"));

    const auto repeated = Emitted<GuildPacket_GuildInfo>().Last();
    EXPECT_NE(repeated, dropped);
    EXPECT_EQ(repeated->RequestObjects[0], Any("g1"));
    repeated->Response->Guild = overdue->Response->Guild;
    End<GuildPacket_GuildInfo>();
    EXPECT_TRUE(IsShown("MainWindow"));
}

TEST_F(GuildScreens, AnApplicationIsCheckedOnTheDevice) {
    stage.OpenAsPopup(WindowUIName::InfoGuild, {{Event_Guild_Popup, "g1"}});
    Emitted<GuildPacket_GuildInfo>().Last()->Response->Guild =
        GuildSketch{.owner = "Ash", .members = {"Ash"}}.ToInfo(user);
    End<GuildPacket_GuildInfo>();
    // Stops the clock, so that no second is lost between setting the time and the toast: 3,725
    // seconds are 1 hour, 2 minutes and 5 seconds.
    WallClock::Set(DateTime::UtcNow());
    user->SetTimeLeftUntilGuildRestrict(3725);
    Click({"ApplyJoin"});
    EXPECT_EQ(LastToast().Str(), Text("ui_left_guild_restrict_time", 1, 2, 5));

    user->SetTimeLeftUntilGuildRestrict(0);
    // One level below the 10 that the guild asks for brings up a notice with an OK button; with
    // exactly 10 the question to confirm appears.
    user->Level = 9;
    Click({"ApplyJoin", "OKButton"});
    user->Level = 10;
    Click({"ApplyJoin"});
    // The name is still readable, but its opening bracket has been changed, so the text can no
    // longer start a tag.
    EXPECT_THAT(TextOf("DialogFrame/Text"),
                testing::AllOf(testing::HasSubstr("b>Moths"), testing::Not(testing::HasSubstr("<b>"))));
    Click({"YesButton"});
    EXPECT_EQ(Emitted<GuildPacket_Join>().Count(), 1);
}

TEST_F(GuildScreens, AFoundingIsCheckedOnTheDevice) {
    OpenWindow(std::nullopt);
    user->Level = 9;
    Click({"CreateButton"});
    // The bag and the guild window; the form did not open for a player of level 9.
    EXPECT_EQ(stage.GetScreens().Count(), 2);
    user->Level = 10;
    Click({"CreateButton"});

    // The rows show the order of the checks: 299 diamonds are reported although the name is empty
    // too, and 300 are enough. Then come the empty name, the name that is too short, the forbidden
    // word in the notice and the markup in the name.
    const std::tuple<int, const char*, const char*, const char*> forms[] = {
        {299, "", "", "ui_popup_lackdia"},         {300, "", "", "ui_fail_create_guild_1"},
        {300, "A", "", "ui_fail_create_guild_2"},  {300, "Moths", "No idiots", "ui_contain_slang"},
        {300, "<b>", "", "ui_change_name_error2"},
    };
    for (const auto& [diamonds, name, notice, key] : forms) {
        user->Diamond = diamonds;
        Write("Fields/GuildName", name);
        Write("Fields/GuildNotice", notice);
        // The window below has a CreateButton as well, so the path names the popup's own.
        Click({"PopupBody/CreateButton"});
        EXPECT_EQ(LastToast().Str(), Text(key));
    }
    EXPECT_TRUE(Emitted<GuildPacket_Create>().IsEmpty());

    // While the form is open another guild takes the player in. The form closes, and since Ash is
    // the owner the toast speaks of joining.
    Push({.owner = "Ash"});
    EXPECT_EQ(stage.GetScreens().Count(), 2);
    EXPECT_THAT(LastToast().Str(), testing::HasSubstr(Text("ui_alarm_join_guild"))) << "accepted, not founded";
}

TEST_F(GuildScreens, TheLoneLimitSelectorGoesRoundBothWays) {
    const Ref<GameObject> root = GameObject::Create("Limits");
    const auto selector = New<UIGuild_JoinLimit>();
    // The parts are in place before the selector is attached, so no step of it can run without its
    // buttons and label.
    selector->PreButton = GameObject::Create("Previous", root)->AddComponent<Button>();
    selector->NextButton = GameObject::Create("Next", root)->AddComponent<Button>();
    selector->LimitText = GameObject::Create("Text", root)->AddComponent<Label>();
    root->Attach(selector);
    // One step back from the first entry reaches the last, level 70, and one step on returns to
    // "Any level".
    selector->PreButton->Clicked();
    EXPECT_EQ(selector->LimitText->GetText(), "From level 70");
    selector->NextButton->Clicked();
    EXPECT_EQ(selector->LimitText->GetText(), "Any level");
}

TEST_F(GuildScreens, TheLogShowsWhatOthersWroteAsItIsHoweverLong) {
    OpenWindow(GuildSketch());
    // The entry's id 60000000 is read as hexadecimal seconds. The clock stands 25 hours after it,
    // which is shown as one day.
    WallClock::Set(DateTime::FromUnixSeconds(0x60000000 + 25 * 3600));
    const auto tell = [](const String& json) {
        Send(Event_Net_UpdateGuildHistory, Json::Read<GuildHistoryInfo>(json));
        StepFrames();
        return FindActive("HistoryList/Content")->GetChildren().Last();
    };
    const auto line =
        tell(R"({"_id": "60000000", "action": "chat", "message": "<b>a\nb", "source_user": {"name": "Ash"}})");
    // The line break becomes a blank that does not break, so a message stays one paragraph, and
    // the tag appears as written.
    EXPECT_EQ(TextOf("Friend/Text_History"), "Ash: <b>a\u00A0b");
    EXPECT_EQ(TextOf("Friend/TMP_LastTime"), "1 d ago");

    tell(R"({"action": "depromote", "source_user": {"name": "Ash"}, "target_user": {"name": "Osier"}})");
    EXPECT_EQ(TextOf("Negative/Text_History"), "Ash: Osier is no longer an officer.");
    // An id that is no time leaves the time empty, and neither the unknown action nor the null
    // user may stop the row from being made.
    tell(R"({"_id": "?", "action": "dance", "source_user": null})");
    EXPECT_EQ(TextOf("Positive/TMP_LastTime"), "");
    // The player's own id puts the message into the row for the player. 200 wide letters need
    // several lines, so the row has to grow with its text.
    const auto flood = tell(fmt::format(R"({{"action": "chat", "message": "{}", "source_user": {{"user_id": "{}"}}}})",
                                        std::string(200, 'W'), user->UserId()));
    EXPECT_TRUE(IsShown("Player"));
    EXPECT_GT(flood->GetTransform()->GetHeight(), 3 * line->GetTransform()->GetHeight());
    TakePicture("guild-log");

    for (const char* refused : {"", "Moron"}) {
        Write("Input_Chat", refused);
        Click({"Button_Send"});
    }
    EXPECT_TRUE(Emitted<GuildPacket_Chat>().IsEmpty());
}

TEST_F(GuildScreens, AFloodOfChatPushesOutTheOldestLines) {
    OpenWindow(GuildSketch());
    const auto tell = [](const String& words) {
        const auto entry = New<GuildHistoryInfo>();
        entry->action = "chat";
        entry->message = words;
        return entry;
    };
    List<Ref<GuildHistoryInfo>> entries;
    // Numbered texts make 400 distinct entries, sent in one go as the server's log.
    for (int i = 0; i < 400; ++i) entries.Add(tell(FormatValue(i)));
    Send(Event_Net_UpdateGuildHistories, entries);
    StepFrames(2);
    const Ref<GameObject> rows = FindActive("HistoryList/Content");
    EXPECT_EQ(rows->GetChildCount(), 400) << "the server's log is shown whole";
    // Keeps hold of the old rows, to tell afterwards which of them are gone.
    const List<Ref<GameObject>> before = rows->GetChildren();
    for (int i = 0; i < 3; ++i) Send(Event_Net_UpdateGuildHistory, tell("new"));
    StepFrames(2);
    EXPECT_EQ(rows->GetChildCount(), 400);
    // Three new lines push out the three oldest rows: index 2 is destroyed and index 3 is now the
    // first.
    EXPECT_TRUE(!before[2] && before[3]);
}

TEST_F(GuildScreens, AMissionsRewardIsShownOnceAlsoAfterARefusal) {
    user->GetAchievementInfo(1)->daily = 7;
    OpenWindow(GuildSketch());
    EXPECT_EQ(TextOf("Mission3/ClearCount"), "0/2");
    Click({"Mission1/Reward"});
    // After the refusal the next mission must still be claimable, and the single reward dialog at
    // the end belongs to that one alone.
    Refuse<Packet_GuildDailyMission>();
    Click({"Mission2/Reward"});
    Answer<Packet_GuildDailyMission>(
        R"({"rewards": [{"type": 2, "amount": 3000}], "activity": {"daily_guild_complete_missions": [2]}})");
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Reward), 1);
    EXPECT_TRUE(IsShown("Mission2/Complete"));
    EXPECT_EQ(TextOf("TMP_RatioPrivate"), "30/100");
}

TEST_F(GuildScreens, TheRewardForAllMissionsWaitsForTheLastOfThem) {
    // Three of four missions are done, so the reward for all stays hidden until the first is
    // claimed as well.
    user->ActivityInfo->daily_guild_complete_missions = {2, 3, 4};
    OpenWindow(GuildSketch());
    EXPECT_FALSE(IsShown("RewardPrivete"));
    Click({"Mission1/Reward"});
    Answer<Packet_GuildDailyMission>(R"({"activity": {"daily_guild_complete_missions": [1, 2, 3, 4]}})");
    stage.Settle();
    // Closes what the claimed mission has opened, so that the button below can be pressed.
    stage.PressBack();
    Click({"RewardPrivete"});
    Answer<Packet_GuildMissionReward>(
        R"({"activity": {"daily_guild_complete_missions": [1, 2, 3, 4], "guild_mission_reward": true}})");
    EXPECT_TRUE(IsShown("CompletePrivate"));
}

TEST_F(GuildScreens, ADonationNeedsItsPriceAndOneOfTheDaysTurns) {
    user->Gold = 10'000;
    user->Diamond = 99;
    stage.Open(WindowUIName::GuildDonation);
    const auto dimmed = [] { return std::vector{IsShown("Kind1/Dim"), IsShown("Kind2/Dim"), IsShown("Kind3/Dim")}; };
    // With 10,000 gold and 99 diamonds the first two kinds can be paid for and the third cannot.
    EXPECT_THAT(dimmed(), testing::ElementsAre(false, false, true));
    Click({"Kind1/Button_Donation"});
    // The balance now covers far more, but the day's count has reached the limit of 3 that the
    // fixture set. Turns used up dim all kinds, whatever the player owns.
    Answer<Packet_GuildDonation>(
        R"({"gold": 99999, "cash": 999, "updated_achievements": [{"achievement_type": 39, "daily": 3}]})");
    EXPECT_THAT(dimmed(), testing::Each(true));
}

TEST_F(GuildScreens, TheRequestThatWasPlayedIsChosenAgainEvenIfTheListHasAGap) {
    SetTable<Table_Guild_request_info>(
        {"id,open_guild_lv,stage_id,cost_guild_coin", "1,1,7,20", "2,1,70001,20", "3,3,70002,40"});
    // More battles than the two free ones, so the board must show 0 of 2 and no negative number.
    // From here on a battle costs guild coins.
    user->DailyPlayGuildStage = 5;
    user->GuildCoin = 39;
    OpenWindow(GuildSketch(), {{Call_Guild_Request, 2}});
    EXPECT_EQ(stage.GetScreens().Count(), 3);
    EXPECT_EQ(TextOf("Board/TMP_Count"), "Free today 0/2");
    // The message asked for 2, which is the second slot here. Its battle is stage 70002 at 40
    // coins, so 39 are one too few.
    EXPECT_TRUE(IsShown("Slot_1/Selected"));
    Click({"ButtonStartBattle"});
    EXPECT_EQ(LastToast().Str(), Text("msg_popup_guildcoin_leak"));

    user->GuildCoin = 40;
    Click({"ButtonStartBattle"});
    EXPECT_EQ(TextOf("Price/TMP_Count"), "40");
    Tap("Button_OK");
    StepFrames(2);
    EXPECT_EQ(Sent<Packet_StageStart>().Last()->StageId, 70002);
    Refuse<Packet_StageStart>();
    // A refused start must give the input back, or the player would be stuck in front of the list.
    EXPECT_TRUE(Pointer::IsEnabled());
}

TEST_F(GuildScreens, TheShopThatWasAskedForOpensOnceTheGuildIsKnown) {
    OpenWindow(GuildSketch(), {{Call_Guild_Shop}});
    EXPECT_EQ(bus.Last(Event_UI_Showed), Any(WindowUIName::ShopPopup));
    // A later update of the guild must not open the shop again, so the count stays at one.
    Push({});
    EXPECT_EQ(bus.Count(Event_Shop_Popup_Set_Guild), 1);
}

TEST_F(GuildScreens, AFirstGuildsHelpWaitsUntilTheFormHasClosed) {
    SetTable<Table_Contents_enter_info>({"id,tooltip_id", "7,32"});
    // Now the guild's help has not been seen and is due with the first guild.
    TutorialDataManager::Instance()->SetTutorials({});
    OpenWindow(std::nullopt);
    Click({"CreateButton"});
    // The guild arrives while the form is open. The form closes first, and the help is the last
    // screen to be shown, so it is not closed along with the form.
    Push({});
    EXPECT_EQ(bus.Last(Event_UI_Showed), Any(WindowUIName::Help));
    EXPECT_FALSE(IsShown("Fields"));
}
