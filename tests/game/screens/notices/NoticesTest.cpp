/*
 * Tests the notice board and the pile of notice popups. The board is fed a scripted list, and what
 * counts as read is checked in the saved data as well as by the marks on screen. The pile gets its
 * notices by message and is taken down one by one, while the screen beneath has to stay.
 */
#include "game/core/SaveManager.h"
#include "game/net/packets/MailPackets.h"
#include "game/screens/notices/UINoticePopup.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

List<Ref<UINoticePopup::NoticeCheck>> Offers(std::initializer_list<const char*> ids) {
    List<Ref<UINoticePopup::NoticeCheck>> offers;
    for (const char* id : ids) {
        offers.Add(New<UINoticePopup::NoticeCheck>());
        offers.Last()->NoticeInfo = New<NoticeInfo>();
        // Only the id is filled in; it is what the daily stop saves.
        offers.Last()->NoticeInfo->_id = id;
    }
    return offers;
}

const ScreenSample popup(WindowUIName::NoticePopup, [](const Ref<Data_User>&) -> List<ScreenMessage> {
    return {{Event_Notice_Popup, Offers({"welcome"})}};
});

class NoticeScreens : public OfflineScreen {
protected:
    static List<String> Read() { return SaveManager::GetStringList(SaveManager::Key::ReadNotice); }
};

} // namespace

TEST_F(NoticeScreens, APageCountsAsReadOnceItIsOpenedEvenIfItNeverArrives) {
    stage.Open(WindowUIName::Notice);
    Answer<Packet_Notices>(R"({"notices": [{"_id": "a", "category": "notice", "subject": "<b>First</b>"},
        {"_id": "b", "category": "event"}, {"_id": "c", "category": "notice"}, {"_id": "d", "category": "other"}]})");
    // The board opens on the event category, so "b" is read without a tap and is the only slot.
    EXPECT_THAT(Read(), ElementsAre("b"));
    EXPECT_FALSE(IsShown("Slot_1"));

    Click({"GeneralTab"});
    EXPECT_THAT(Read(), ElementsAre("b", "a"));
    EXPECT_EQ(TextOf("Slot_0/On/Subject"), "<b>First</b>");
    EXPECT_FALSE(IsShown("Slot_0/Mark"));
    EXPECT_TRUE(IsShown("Slot_1/Mark"));

    bus.Clear();
    // Three taps load two pages, because a second tap on the open notice does nothing. "a" is
    // opened again but not saved twice.
    Click({"Slot_1", "Slot_1", "Slot_0"});
    EXPECT_THAT(Read(), ElementsAre("b", "a", "c"));
    EXPECT_EQ(bus.Count(Call_Corvane_Event), 2);
    EXPECT_TRUE(IsShown("ImageRect")) << "and only one";
}

TEST_F(NoticeScreens, ThePileIsClosedFromTheTopAndTakesNothingElseWithIt) {
    stage.Open(WindowUIName::Bag);
    const auto pile = stage.OpenAsPopup(WindowUIName::NoticePopup, {{Event_Notice_Popup, Offers({"a", "b", "c"})}});
    // The last child lies on top. It is renamed so that the path below finds the button of "c" and
    // not that of another notice.
    pile->FindChild("Window")->GetChild(2)->SetName("Top");
    Click({"Top/Button_DailyStop"});
    EXPECT_THAT(SaveManager::GetStringList(SaveManager::Key::NoShowNoticeIDs), ElementsAre("c"));
    stage.PressBack();
    EXPECT_EQ(pile->FindChild("Window")->GetChildCount(), 1);

    // The first message closes "a", the last one, and with it the popup. The second must not pop
    // the Bag as well, hence one pop and one screen left.
    Send(Call_Notice_ClosePopup);
    Send(Call_Notice_ClosePopup);
    stage.Settle();
    EXPECT_EQ(bus.Count(Call_UI_Pop), 1);
    EXPECT_EQ(stage.GetScreens().Count(), 1);
}
