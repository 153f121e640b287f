/*
 * Checks how the lobby screen shows the player and what it asks of the rest of the game. The tests
 * change the shared user record, deliver server answers or tap buttons, then compare the widgets
 * or the messages caught by a BusLog. A log sees only the ids it was made for, and several
 * requests go out a frame late, so the helpers step frames before they read it. What has been
 * shown in this run is remembered outside the screen, in UIStateInfoManager and SaveManager, so
 * the order of the steps within a test matters.
 */
#include "engine/text/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollBar.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/records/UserRecords.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/screens/events/EventController.h"
#include "game/screens/lobby/ArenaButtonInfos.h"
#include "game/screens/lobby/LobbyButtons.h"
#include "game/screens/lobby/UILobbyUserInfo.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "tests/game/screens/lobby/LocalTime.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"
#include "tests/support/Templates.h"

using enum MessageID;
using testing::ElementsAre;
using testing::IsEmpty;

// The members are set up before the constructor's body runs: first the login, then the lobby, and
// only then the clock and the message with the user. The lobby is therefore already listening when
// its data arrives.
class UILobbyTest : public testing::Test {
protected:
    UILobbyTest() {
        // Ten in the morning in a zone nine hours ahead, which is 01:00 UTC on the same day.
        SetLocalTime(10);
        Send(Event_Info_UserData, _user);
    }

    /// What a showing of the lobby asks for.
    std::vector<MessageID> Show(const char* screen = "UILobby") {
        // The expected lists are compared in order, so they also fix that the connection is asked
        // for before anything is opened.
        const BusLog bus{Call_Net_Connect_Lobby, Call_Event_Show, Call_UI_Push_Popup};
        Send(Event_UI_Showed, screen);
        StepFrames();
        return bus.Ids();
    }

    /// The ids of those that pop up.
    std::vector<String> AnswerNotices(const std::string& notices) {
        const BusLog bus{Call_UI_Push_Popup, Call_Message_Delay};
        Deliver(New<Network::Packet_Notices>(), R"({"notices": [)" + notices + "]}");
        StepFrames();
        // No message at all is the normal result when there is nothing to offer. Anything else
        // must be the full pair checked below.
        if (bus.All().empty()) return {};

        // The popup is pushed first and its list follows as a delayed message, because the popup
        // has to exist before it can receive the list.
        EXPECT_THAT(bus.Ids(), ElementsAre(Call_UI_Push_Popup, Call_Message_Delay));
        EXPECT_EQ(bus.Last(Call_UI_Push_Popup), Any("UINotice_Popup"));
        const auto delivery = bus.Last(Call_Message_Delay).As<Msg_DeliveryData>();
        EXPECT_EQ(delivery->SendMessageID, Event_Notice_Popup);
        std::vector<String> ids;
        for (const auto& check : delivery->SendMessageData.As<List<Ref<UINoticePopup::NoticeCheck>>>())
            ids.push_back(check->NoticeInfo->_id);
        return ids;
    }

    // Only a and b can pop up: pageless has no page to open, and quiet does not ask for a popup.
    static constexpr auto Notices = R"(
        {"_id": "a", "popup": true, "content_url": "http://a"}, {"_id": "pageless", "popup": true},
        {"_id": "quiet", "content_url": "http://q"}, {"_id": "b", "popup": true, "content_url": "http://b"})";

    const Ref<Data_User> _user = LogInOffline();
    const Ref<GameObject> _lobby = ShowTemplate("UI/UILobby");
};

TEST_F(UILobbyTest, ShowsThePlayerAndFollowsChanges) {
    const auto card = _lobby->GetComponentInChildren<UILobbyUserInfo>();
    EXPECT_EQ(card->UserName->GetText(), "Wren");
    EXPECT_EQ(card->UserLevel->GetText(), "12");
    EXPECT_EQ(card->UserPower->GetText(), GameUtil::ToPowerText(_user->Power()));

    _user->UserName = "<b>Wick";
    // A quarter of the way to the next level, so the bar should measure 0.25.
    _user->Exp = _user->MaxExp() / 4;
    _user->RankingInfo->user_grade = 9;
    _user->SubscriptionInfos = {New<Network::SubscriptionInfo>()};
    Send(Event_InfoUpdate_UserData, _user);
    // The name is shown with its markup as plain characters, since players choose it themselves.
    EXPECT_EQ(card->UserName->GetText(), "<b>Wick");
    EXPECT_NEAR(card->ExpBar->Bar->GetSize(), 0.25f, 0.01f);
    EXPECT_EQ(card->AccountRankGradeIcon->Sprite->GetName(), "icon_medal_4");
    EXPECT_TRUE(card->Subscription->IsActive());

    _user->SubscriptionInfos.Clear();
    // A user without ranking data is possible, and the update must get through without it.
    _user->RankingInfo = nullptr;
    Send(Event_InfoUpdate_UserData, _user);
    EXPECT_FALSE(card->Subscription->IsActive());
}

TEST_F(UILobbyTest, ShowsTheGradesOfTheArenas) {
    const auto single = _lobby->GetComponentInChildren<UILobbyArenaButtonInfo>();
    const auto group = _lobby->GetComponentInChildren<UILobby3vs3ArenaButtonInfo>();
    const auto iconOf = [](const Ref<Image>& image) { return image->IsRunning() ? image->Sprite->GetName() : ""; };
    _user->PvPData->Rating = 1180;

    // Grade 0 hides both the icon and the points. Grade 900 has no icon, but its points stay. The
    // group arena keeps grade 10 throughout, so a mix-up of the two records would show.
    for (const auto& [grade, icon] : {std::pair(4, "icon_grade_1"), {0, ""}, {5, "icon_grade_2"}, {900, ""}}) {
        _user->PvPData->Grade = grade;
        _user->PvP3vs3Data->Grade = 10;
        Send(Event_InfoUpdate_UserData, _user);
        EXPECT_EQ(iconOf(single->GradeIcon), icon);
        EXPECT_EQ(single->GradePoint->IsRunning(), grade != 0);
        EXPECT_EQ(iconOf(group->GradeIcon), "icon_grade_3");
    }
    // The loop ends on grade 900, where the points are still visible, and 1180 is written with a
    // thousands separator.
    EXPECT_EQ(single->GradePoint->GetText(), "1,180P");
}

TEST_F(UILobbyTest, GreetsWithEventsAndNoticesOnceNothingElseComesFirst) {
    EXPECT_THAT(Show("UIWorld"), IsEmpty());

    _user->WelcomeBackReward = 7;
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    // The tutorial comes before the waiting reward: the connection is made, but nothing opens.
    EXPECT_THAT(Show(), ElementsAre(Call_Net_Connect_Lobby));
    TutorialDataManager::Instance()->IsTutorialPlay = false;
    // A waiting reward opens its popup at each showing and holds the events back without using
    // them up.
    for (int time = 0; time < 2; ++time) EXPECT_THAT(Show(), ElementsAre(Call_Net_Connect_Lobby, Call_UI_Push_Popup));
    EXPECT_THAT(AnswerNotices(Notices), IsEmpty());

    _user->WelcomeBackReward = 0;
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    // Notices refused because of a reward or a tutorial do not use up the run's one check, so the
    // same answer is still offered further down.
    EXPECT_THAT(AnswerNotices(Notices), IsEmpty());
    TutorialDataManager::Instance()->IsTutorialPlay = false;

    EXPECT_THAT(Show(), ElementsAre(Call_Net_Connect_Lobby, Call_Event_Show));
    EXPECT_THAT(AnswerNotices(Notices), ElementsAre("a", "b"));
    // Events and notices have both had their turn in this run, so from here on a showing only
    // connects.
    EXPECT_THAT(Show(), ElementsAre(Call_Net_Connect_Lobby));
    EXPECT_THAT(AnswerNotices(Notices), IsEmpty());
}

TEST_F(UILobbyTest, LeavesOutDeclinedNoticesUntilAnotherDay) {
    using Key = SaveManager::Key;
    // It is 15 May 2024, 10:00. A check earlier on that day keeps the declined a out. One second
    // before midnight is another day, and so is the same date a year earlier, so the whole date
    // counts and not just the day. Text that is no date is treated as another day.
    const std::pair<const char*, std::vector<String>> cases[] = {
        {"2024-05-15 00:00:01", {"b"}},
        {"2024-05-14 23:59:59", {"a", "b"}},
        {"2023-05-15 10:00:00", {"a", "b"}},
        {"soon", {"a", "b"}},
    };
    for (const auto& [lastCheck, offered] : cases) {
        // Forgets that this run has already checked; without it, only the first case would be
        // offered anything.
        UIStateInfoManager::Clear();
        SaveManager::SetString(Key::LastLoginTime, lastCheck);
        // Put in again for each case, so that no case depends on what the one before left in the
        // list.
        SaveManager::AddStringListItem(Key::NoShowNoticeIDs, "a");
        EXPECT_EQ(AnswerNotices(Notices), offered) << lastCheck;
        // The clock stands still, so the saved time can be compared exactly.
        EXPECT_EQ(DateTime::Parse(SaveManager::GetString(Key::LastLoginTime)), DateTime::Now());
    }

    // An empty answer uses up the run's check, but does not count as the day's.
    UIStateInfoManager::Clear();
    SaveManager::DeleteKey(Key::LastLoginTime);
    AnswerNotices("");
    EXPECT_FALSE(SaveManager::HasKey(Key::LastLoginTime));
    EXPECT_THAT(AnswerNotices(Notices), IsEmpty());
}

TEST_F(UILobbyTest, MarksTheGameEventsThatAreRunning) {
    GameObject::Create("Events")->AddComponent<EventController>();
    const Ref<GameObject> strip = _lobby->FindDescendant("EventUI");
    const auto marksFor = [&](const std::vector<std::pair<int, const char*>>& typesAndEnds) {
        List<String> events;
        for (const auto& [type, end] : typesAndEnds)
            events.Add(fmt::format(R"({{"type": {}, "from": "2024-05-01", "until": "{}"}})", type, end));
        Deliver(New<Network::Packet_GameEvents>(), R"({"game_events": [)" + Strings::Join(events, ",") + "]}");
        // The strip is refreshed by the controller's reply to this request, not by the packet
        // alone.
        Send(Request_GameEvent_List);

        std::vector<String> marks;
        // In the order of the strip's children, not in that of the events.
        for (const Ref<GameObject>& mark : strip->GetChildren())
            if (mark->IsActive()) marks.push_back(mark->GetName());
        return marks;
    };

    // It is 01:00 UTC.
    const auto later = "2024-05-15 01:30";
    // Ends are read as UTC: 01:30 is half an hour away, although the device already shows 10:00.
    // Six events leave two marks, and the end that is no date does not get in the way of the
    // others.
    EXPECT_THAT(marksFor({{1, later}, {4, later}, {0, later}, {9, later}, {2, "never"}, {8, later}}),
                ElementsAre("HeartReduce", "AffiliationResearch"));
    EXPECT_THAT(marksFor({{5, "2024-05-15 00:30"}}), IsEmpty());
    // An event that is over loses its mark but leaves the strip on; only an empty list switches
    // the strip off.
    EXPECT_TRUE(strip->IsActive());
    marksFor({});
    EXPECT_FALSE(strip->IsActive());
}

TEST_F(UILobbyTest, HandsTheChosenWorldToTheMap) {
    const BusLog bus{Call_UI_Push};
    Tap("World2");
    ExpectError("WorldID : 0");
    // World 0 is reported as an error and opens nothing, so the log holds a single push and the
    // stored choice is still 2.
    _lobby->GetComponentInChildren<UILobbyWorldAreaButtons>()->OnClickArea(0);
    StepFrames();
    EXPECT_THAT(bus.Payloads(Call_UI_Push), ElementsAre("UIWorld"));
    EXPECT_EQ(UIStateInfoManager::GetInfo(UIStateInfoManager::Key::SelectedWorldID), Any(2));
}

TEST_F(UILobbyTest, OpensTheRankingOverTheProfile) {
    const BusLog bus{Call_UI_Push_Popup, Call_UI_MessageAfterPush};
    Tap("Rank");
    StepFrames();
    EXPECT_THAT(bus.Payloads(Call_UI_Push_Popup), ElementsAre("UIUserInfo"));
    // The ranking is not pushed directly but handed over as a message to be sent after the
    // profile's push, which is what puts it on top.
    const auto next = bus.Last(Call_UI_MessageAfterPush).As<Msg_DeliveryData>();
    EXPECT_EQ(next->SendMessageID, Call_UI_Push_Popup);
    EXPECT_EQ(next->SendMessageData, Any("UIRankBoard"));
}

TEST(UILobbyCanvas, TakesAnObjectInFront) {
    // Guest starts as child 0, behind Screens. Later children are drawn in front, so the move has
    // to make it child 1.
    const auto canvas = Instantiate(
        TemplateFrom(R"({ "Canvas": {}, "UILobbyCanvas": {}, "+Guest": { "position": [3, 4] }, "+Screens": {} })"));
    const Ref<GameObject> guest = canvas->GetChild(0);
    Send(Call_Canvas_MoveToLobby, guest->GetTransform());
    EXPECT_EQ(canvas->GetChild(1), guest);

    // An object without a parent is taken in as well and keeps its local position of 3, 4.
    guest->SetParent(nullptr);
    Send(Call_Canvas_MoveToLobby, guest->GetTransform());
    EXPECT_EQ(canvas->GetChild(1), guest);
    EXPECT_EQ(guest->GetTransform()->GetLocalPosition(), (Vector3{3, 4, 0}));
}
