/*
 * Sends emergency and notice messages to the controller of the banner template and watches its
 * labels and backgrounds. An emergency ends by itself after a span of scaled time, while a notice
 * stays until an empty text comes. The tests raise the time scale so that this span passes in few
 * steps.
 */
#include "game/core/services/EmergenceMessageController.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/bus/MessageManager.h"
#include "tests/support/Screens.h"

namespace {

bool IsShown(const Ref<Label>& label) {
    return label->IsRunning() && label->GetAlpha() == 1;
}

} // namespace

TEST(Banners, AnEmergencyStaysForThirtyGameSeconds) {
    const auto banners = ShowTemplate("UI/Banners")->GetComponent<EmergenceMessageController>();
    EXPECT_FALSE(IsShown(banners->Text_EmerMessage));
    Time::SetScale(10);
    // At scale 10 each step is 29 game seconds. The second text is still there 58 seconds after
    // the first, so a new message must start the thirty seconds afresh.
    for (const char* text : {"First", "Second"}) {
        MessageManager::SendMessageImmediate(MessageID::Event_Net_EmergencyMessage, text);
        StepSeconds(2.9f);
    }
    Time::SetScale(0);
    StepSeconds(1);
    EXPECT_TRUE(IsShown(banners->Text_EmerMessage));
    EXPECT_EQ(banners->Text_EmerMessage->GetText(), "Second");

    // Scale 0 used up nothing, so 29 plus 2 game seconds now pass the limit.
    Time::SetScale(10);
    StepSeconds(0.2f);
    EXPECT_FALSE(banners->Image_EmerBackground->IsRunning());
}

TEST(Banners, ANoticeFitsItsTextAtOnceAndStaysUntilItIsWithdrawn) {
    const auto banners = ShowTemplate("UI/Banners")->GetComponent<EmergenceMessageController>();
    const auto height = [&] { return banners->Image_NoticeBackground->GetTransform()->GetHeight(); };
    MessageManager::SendMessageImmediate(MessageID::Event_Net_NoticeMessage, "Short");
    const float oneLine = height();
    // No frame is stepped before the height is read, so the background must grow while the message
    // is handled.
    MessageManager::SendMessageImmediate(MessageID::Event_Net_NoticeMessage,
                                         "The lantern festival begins tonight! Every stage along the forest road gives "
                                         "twice the gold until the last lantern has gone out.");
    EXPECT_GT(height(), oneLine + 20);

    Time::SetScale(100);
    StepSeconds(1);
    EXPECT_TRUE(IsShown(banners->Text_NoticeMessage));
    banners->SetEmergencyMessage("The server rests for maintenance in ten minutes.");
    StepFrames();
    TakePicture("banners");

    MessageManager::SendMessageImmediate(MessageID::Event_Net_NoticeMessage, "");
    EXPECT_FALSE(banners->Image_NoticeBackground->IsRunning());
}
