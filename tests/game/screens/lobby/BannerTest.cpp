/*
 * Swipes, taps and waits on the banner carousel of the lobby and answers its picture requests by
 * hand. The fixture shows the carousel, then sends it a user and four notices, while a bus log
 * records what it asks for. The tests read that log to learn where a tap leads and which picture
 * is wanted.
 */
#include <gmock/gmock.h>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Texture.h"
#include "engine/ui/RawImage.h"
#include "game/core/messages/Msg_WebImage.h"
#include "game/net/packets/MailPackets.h"
#include "game/screens/lobby/banner/UILobby_Banner.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

using enum MessageID;

namespace {

class LobbyBanner : public testing::Test {
protected:
    LobbyBanner() {
        Send(Event_Info_UserData, user);
        Deliver(New<Network::Packet_Notices>(),
                R"({"notices": [{"image_url": "a.png", "game_link": 1}, {"game_link": 9},
            {"image_url": "b.png", "game_link": 2}, {"image_url": "c.png", "game_link": 3}]})");
    }

    int TapAndFollow() {
        Tap("Carousel");
        StepFrames();
        return bus.Last(Call_Navigation_Goto).To<int>();
    }

    const Ref<Data_User> user = LogInOffline();
    BusLog bus;
    const Ref<UILobby_Banner> carousel = ShowTemplate("UI/Camp/Carousel")->GetComponent<UILobby_Banner>();
};

} // namespace

TEST_F(LobbyBanner, MovesByItselfAndBySwipesAndLeadsWhereTheCentrePoints) {
    // The notice without a picture (link 9) is left out. The other three and an entry that leads
    // to 53 make four, in the ring 53, 1, 2, 3.
    EXPECT_EQ(carousel->LayOutNavi->GetGameObject()->GetChildCount(), 4);
    EXPECT_EQ(TapAndFollow(), 53);
    StepSeconds(5);
    EXPECT_EQ(TapAndFollow(), 1);
    // Starting at 1: -50 moves on to 2, 30 is too short to move, 50 goes back to 1, 60 to 53, and
    // the last 60 wraps round to 3.
    for (const auto& [pixels, target] : {std::pair(-50.f, 2), {30.f, 2}, {50.f, 1}, {60.f, 53}, {60.f, 3}}) {
        bus.Clear();
        Drag("Carousel", {pixels, 0});
        EXPECT_EQ(bus.Count(Call_Navigation_Goto), 0);
        EXPECT_EQ(TapAndFollow(), target);
    }
    StepSeconds(0.3f);
    for (int slot = 0; slot < 3; ++slot)
        EXPECT_FLOAT_EQ(carousel->Banners[slot]->GetTransform()->GetLocalPosition().x, 240 * (slot - 1));
}

TEST_F(LobbyBanner, APictureThatComesLateDoesNotLandOnAnotherBanner) {
    const auto late = bus.Payloads(Request_Web_Image).front().As<Msg_WebImage>();
    ASSERT_EQ(late->URL, "c.png");
    const Ref<RawImage> slot = carousel->Banners[0]->RawImage_Banner;
    // The swipe gives the image another banner, so the answer for "c.png" must be dropped and only
    // the newest request may fill it.
    Drag("Carousel", {-60, 0});
    late->CallBack(New<Texture>(Bitmap(1, 1)));
    EXPECT_FALSE(slot->Texture);
    bus.Last(Request_Web_Image).As<Msg_WebImage>()->CallBack(New<Texture>(Bitmap(1, 1)));
    EXPECT_TRUE(slot->Texture);
}
