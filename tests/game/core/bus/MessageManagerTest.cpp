/*
 * Sets out the rules of the message bus. SendMessage posts for the next frame,
 * SendMessageImmediate delivers before it returns, and the delayed forms wait on the game's clock
 * or the real one. Handlers are looked up when a delivery begins, in the order in which they were
 * added, and that set holds until the delivery ends. The fixture notes what arrives in one list,
 * so the tests can check order as well as content. The last tests guard the message list and the
 * joining of rewards.
 */
#include "game/core/bus/MessageManager.h"

#include <gmock/gmock.h>

#include "engine/types/Types.h"
#include "game/core/bus/MessageController.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/messages/Msg_Popup.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Payloads.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Two messages that take any text.
constexpr MessageID Ping = MessageID::Event_SceneChange_Start;
constexpr MessageID Pong = MessageID::Event_SceneChange_End;

class Bus : public testing::Test {
protected:
    // Passes each message to a function, so that a test can decide what the listener does without
    // a class of its own.
    class Ear : public MessageListener {
    public:
        std::function<void(MessageID, const Any&)> hear;

    protected:
        void OnMessage(MessageID msgID, const Any& sender, const Any& data) override { hear(msgID, data); }
    };

    /// Notes "name:payload" for each message, then does what it is told to.
    Ref<Ear> Listen(std::string name, MessageID id, std::function<void()> then = [] {}) {
        const Ref<Ear> ear = GameObject::Create(name)->AddComponent<Ear>();
        // Copies the name and the action, since the listener outlives the call to Listen.
        ear->hear = [=, this](MessageID, const Any& data) {
            _heard.push_back(name + ":" + data.ToString().Str());
            then();
        };
        ear->AddListener(id);
        return ear;
    }

    // Empties the list as well, so each check sees only what arrived since the one before.
    std::vector<std::string> TakeHeard() { return std::exchange(_heard, {}); }

private:
    std::vector<std::string> _heard;
};

} // namespace

TEST_F(Bus, APostedMessageComesNextFrameToThoseWhoListenByThen) {
    const Ref<Ear> leaving = Listen("leaving", Ping);
    Listen("hidden", Ping)->GetGameObject()->SetActive(false);
    // A destroyed listener must drop out without being removed by hand, while the hidden one goes
    // on hearing.
    leaving->GetGameObject()->Destroy();
    StepFrames();

    MessageManager::SendMessage(Ping, "1");
    MessageManager::SendMessage(Ping, "2");
    // Added after the sending but before the delivery, so it hears both messages. Listen has
    // registered it already; the second call must not make it hear them twice.
    Listen("late", Ping)->AddListener(Ping);
    EXPECT_THAT(TakeHeard(), IsEmpty());
    StepFrames();
    EXPECT_THAT(TakeHeard(), ElementsAre("hidden:1", "late:1", "hidden:2", "late:2"));
}

TEST_F(Bus, ADeliveryNestsAndKeepsTheHandlersThatItBeganWith) {
    Ref<Ear> second;
    Listen("first", Ping, [&] {
        // The second listener still hears "a", because the delivery began with it, and the new one
        // does not. The inner message is delivered on the spot, so it comes before "second:a".
        second->RemoveMessageListener();
        Listen("new", Ping);
        MessageManager::SendMessageImmediate(Pong, "inner");
    });
    second = Listen("second", Ping);
    Listen("third", Pong);

    MessageManager::SendMessageImmediate(Ping, "a");
    EXPECT_THAT(TakeHeard(), ElementsAre("first:a", "third:inner", "second:a"));
    MessageManager::SendMessageImmediate(Ping, "b");
    // The handler has added another "new" by now, but only the one from the first round was there
    // when "b" began.
    EXPECT_THAT(TakeHeard(), ElementsAre("first:b", "third:inner", "new:b"));
}

TEST_F(Bus, DelaysFollowTheirClockAndOutliveTheirSenderAndAReset) {
    const Ref<Ear> sender = Listen("old", Ping);
    sender->SendMessageDelay(Ping, "game", 0.5f);
    sender->SendMessageDelayRealtime(Ping, "real", 0.5f);
    // A negative delay means the next frame.
    sender->SendMessageDelayRealtime(Ping, "soon", -1);
    // Neither clearing the bus nor losing the sender takes back a delayed message; it goes to
    // whoever listens when it is due.
    MessageManager::Instance()->Clear();
    sender->GetGameObject()->Destroy();
    Listen("new", Ping);

    // Game time now stands still, so after 1.4 seconds only the real-time messages have come. The
    // other still has its full 0.5 seconds to wait and arrives within the last 0.6.
    Time::SetScale(0);
    StepSeconds(0.4f);
    EXPECT_THAT(TakeHeard(), ElementsAre("new:soon"));
    StepSeconds(1);
    EXPECT_THAT(TakeHeard(), ElementsAre("new:real"));
    Time::SetScale(1);
    StepSeconds(0.6f);
    EXPECT_THAT(TakeHeard(), ElementsAre("new:game"));
}

TEST_F(Bus, AFailingHandlerEndsOnlyItsOwnDelivery) {
    Listen("failing", Ping, [] { throw Error("out of order"); });
    Listen("behind", Ping);
    Listen("other", Pong);
    // With immediate delivery the exception reaches the sender, and the listener behind the
    // failing one hears nothing.
    EXPECT_THROW(MessageManager::SendMessageImmediate(Ping, "now"), Error);

    // A posted message has no sender waiting, so the error is logged. The rest of that delivery is
    // lost, but the next message goes out.
    ExpectError("out of order");
    MessageManager::SendMessage(Ping, "later");
    MessageManager::SendMessage(Pong, "later");
    StepFrames();
    EXPECT_THAT(TakeHeard(), ElementsAre("failing:now", "failing:later", "other:later"));
}

TEST_F(Bus, RemovesTheLastOfEqualHandlers) {
    int calls = 0;
    const MessageManager::MessageDelegate count(nullptr, [&](MessageID, const Any&, const Any&) { ++calls; });
    MessageManager::Instance()->AddListener(Ping, count);
    // The multiplication shows which handler was removed: with the first one left, 1 * 10 = 10;
    // with the last one left, 0 * 10 + 1 = 1.
    Listen("between", Ping, [&] { calls *= 10; });
    MessageManager::Instance()->AddListener(Ping, count);
    MessageManager::Instance()->RemoveListener(Ping, count);

    MessageManager::SendMessageImmediate(Ping);
    EXPECT_EQ(calls, 10);
}

TEST_F(Bus, TheRelayTakesOneFrameMoreAndSendsAsItself) {
    const auto relay = GameObject::Create("Relay")->AddComponent<MessageController>();
    const BusLog log({Ping});
    // The first frame brings the wrapped message to the relay, which posts its content again; that
    // arrives in the second frame, with the relay as its sender.
    MessageManager::SendMessage(MessageID::Call_Message_Delay, New<Msg_DeliveryData>(Ping, "wrapped"));
    StepFrames();
    EXPECT_EQ(log.Count(Ping), 0);
    StepFrames();
    ASSERT_EQ(log.Last(Ping), Any("wrapped"));
    EXPECT_EQ(log.All().front().sender, Any(relay));
}

TEST_F(Bus, ReportsAPayloadThatItsReceiversWouldIgnore) {
    // The number is not what a scene change takes, so its receivers would do nothing. The report
    // names both the type that was sent and the one expected.
    ExpectError({"Call_Scene_Load carries Int32", "SceneName"});
    MessageManager::SendMessageImmediate(MessageID::Call_Scene_Load, 4);
    ExpectError("Call_Message_Delay carries none");
    MessageManager::SendMessageImmediate(MessageID::Call_Message_Delay);
}

TEST(MessageList, NamesOnlyTypesThatExist) {
    for (const auto& [id, names] : ListedPayloads())
        for (const std::string& name : names)
            EXPECT_TRUE(name == "none" || name.ends_with('>') || Types::Find(name)) << EnumName(id) << ": " << name;
}

TEST(MessageList, KeepsTheNumbersThatPatchesKnow) {
    // A message inserted in the middle would shift the numbers behind it. These checks fail if the
    // free 160 is taken or a later number moves.
    EXPECT_FALSE(IsEnumMember(MessageID(160)));
    EXPECT_EQ(MessageID(159), MessageID::Event_Resolution_ChangedCameraSize);
    EXPECT_EQ(MessageID(869), MessageID::Call_Show_Fix_Bulletin);
}

TEST(RewardMessage, JoinsEqualRewardsUnlessToldNotTo) {
    const auto message = New<Msg_Popup_Reward>();
    message->AddRewardInfo(1, 0, 100, false);
    message->AddRewardInfo(1, 7, 5, false);
    // A count of 0 adds no entry, not even with the flag that asks for one of its own.
    message->AddRewardInfo(2, 0, 0, true);
    message->AddRewardInfo(1, 0, 30, true);
    // Joins the first entry with the same two ids: 100 - 10 = 90. The 30 was added with the flag
    // and stays apart.
    message->AddRewardInfo(1, 0, -10, false);

    std::vector<int> counts;
    for (const auto& item : message->Rewards) counts.push_back(item->Count);
    EXPECT_THAT(counts, ElementsAre(90, 5, 30));
}
