/*
 * Tests the mail popup against scripted server answers. The fixture fixes the clock, opens the
 * popup and answers its list request with three mails; the tests then tap, grant or refuse, and
 * read back the rows in view, the ids requested and the reward dialogs. Claims go out one request
 * at a time, so Grant and Fail must be called in the order of the requests they answer.
 */
#include "engine/text/DateTime.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/screens/mail/UIMailMessage.h"
#include "tests/game/screens/missions/RewardScreens.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The times left sit on the rounding edges: 90000 s is 25 h and reads "1 d 1 h", 86400 s still
// reads "24 h", and 59 s is rounded up to "1 h".
constexpr char ThreeMails[] = R"({"gifts": [
    {"_id": "a", "subject": "<b>First", "expires": 90000, "rewards": [{"type": 2, "amount": 5}]},
    {"_id": "b", "expires": 86400, "rewards": [{"type": 1, "amount": 1}, {"type": 2, "amount": 1},
                                               {"type": 3, "amount": 1}, {"type": 11, "amount": 1}]},
    {"_id": "c", "expires": 59}]})";

class Mail : public RewardScreens {
protected:
    Mail() {
        WallClock::Set(DateTime::FromParts(2030, 1, 1));
        stage.OpenAsPopup(WindowUIName::Mail);
        Answer<Packet_GiftList>(ThreeMails);
    }

    Texts Mails() const {
        return Describe<UIMailMessage>([](auto& row) { return row.MailID.Str(); });
    }

    Texts Asked() const {
        Texts ids;
        for (const auto& packet : Sent<Packet_GiftReceive>()) ids.push_back(packet->Id);
        return ids;
    }

    void TapMail(int index) {
        stage.scene->GetComponentsInChildren<UIMailMessage>()[index]->OnClick();
        StepFrames(2);
    }

    void Grant(const String& id, int gold) {
        Answer<Packet_GiftReceive>(
            fmt::format(R"({{"deleted_gift_id": "{}", "rewards": [{{"type": 2, "amount": {}}}]}})", id, gold));
    }

    // The text and code are put on the latest packet before Refuse, so that the screen finds them
    // there when it handles the failure.
    void Fail(int code) {
        Sent<Packet_GiftReceive>().Last()->Error = "No.";
        Sent<Packet_GiftReceive>().Last()->ResponseCode = code;
        Refuse<Packet_GiftReceive>();
    }
};

} // namespace

TEST_F(Mail, ShowsEachWithItsTimeAndAsksAgainOnANewDay) {
    EXPECT_THAT(
        Describe<UIMailMessage>([](auto& row) {
            return row.TimeRemaining->GetText().Str() + " " + Shown({row.MailReceive1, row.MailReceive2});
        }),
        ElementsAre("Expires in 1 d 1 h MailReceive1", "Expires in 24 h MailReceive1", "Expires in 1 h MailReceive2"));

    Send(Response_Net_Packet, New<Packet_UserCheckDaily>());
    StepFrames(2);
    ASSERT_EQ(Sent<Packet_GiftList>().Count(), 2);
    Answer<Packet_GiftList>(R"({"gifts": []})");
    EXPECT_THAT(Mails(), IsEmpty());
    EXPECT_TRUE(IsShown("NoMail"));
}

TEST_F(Mail, OneIsAskedForOnceAndAgainAfterARefusal) {
    TapMail(0);
    TapMail(0);
    Fail(-3);
    TapMail(0);
    Grant("a", 5);
    EXPECT_THAT(Asked(), ElementsAre("a", "a"));
    EXPECT_THAT(Mails(), ElementsAre("b", "c"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x5"));
}

TEST_F(Mail, AnExpiredOneIsNeverAskedFor) {
    WallClock::Advance(TimeSpan::FromSeconds(60));
    TapMail(2);
    EXPECT_THAT(Mails(), ElementsAre("a", "b"));

    // By now 172860 s have passed, more than the 90000 s of "a", so ClaimAll finds nothing to
    // request, yet both rows stay.
    WallClock::Advance(TimeSpan::FromDays(2));
    Click({"ClaimAll"});
    EXPECT_THAT(Mails(), ElementsAre("a", "b"));
    EXPECT_THAT(Asked(), IsEmpty());
}

TEST_F(Mail, AllAreAskedForOnceWhateverHappensMeanwhileAndShareOneDialog) {
    Click({"ClaimAll"});
    // This answers the request for "a" with an id that is not in the list, and a fresh list
    // arrives before the run is over. The run still goes on to "b" and "c". Only "c" leaves the
    // list, and 5 + 7 are added up to one "2x12".
    Grant("another", 5);
    Answer<Packet_GiftList>(ThreeMails);
    Fail(-3);
    Grant("c", 7);

    EXPECT_THAT(Asked(), ElementsAre("a", "b", "c"));
    EXPECT_THAT(Mails(), ElementsAre("a", "b"));
    EXPECT_THAT(RewardDialogs(), ElementsAre("2x12"));
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_Error), 0);
    EXPECT_EQ(bus.Last(Call_Net_Error_PopupEnable), Any(true));
}

TEST_F(Mail, WhenAllFailTheFirstFailureIsShown) {
    Click({"ClaimAll"});
    ExpectError("No.");
    // Each pass fails the request that followed the previous failure; the dialog keeps -3, the
    // first code.
    for (const int code : {-3, -4, -5}) Fail(code);
    ASSERT_EQ(bus.Count(Call_Popup_ShowDialog_Error), 1);
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_Error).As<Msg_Popup>()->Value1.ToString(), "code:-3");
}

TEST_F(Mail, ClosedInTheMiddleItGivesTheNetworkItsDialogsBack) {
    Click({"ClaimAll"});
    EXPECT_EQ(bus.Last(Call_Net_Error_PopupEnable), Any(false));
    ClickMeanwhile("PopupClose");
    EXPECT_EQ(bus.Last(Call_Net_Error_PopupEnable), Any(true));
}
