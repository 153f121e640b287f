/*
 * Tests renaming a player and the history page of the user's profile. A name is typed, checked on
 * the device and sent only if it passes; the server's answer or refusal then decides whether the
 * popup closes. The history part derives its texts from the stored user ID and the characters
 * owned.
 */
#include "engine/device/Device.h"
#include "engine/text/DateTime.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextInput.h"
#include "game/core/SaveManager.h"
#include "game/net/ErrorCode.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/TutorialDataManager.h"
#include "tests/support/OfflineScreen.h"

using enum MessageID;
using namespace Network;

namespace {

class Profile : public OfflineScreen {
protected:
    void Enter(const String& name, const String& button = "ChangeButton1") {
        FindActive("Input")->GetComponent<TextInput>()->SetText(name);
        Click({button});
    }
};

} // namespace

TEST_F(Profile, NamesAreCheckedOnTheDeviceInOrder) {
    stage.Open(WindowUIName::ChangeNamePopUp);
    // Blanks around a name are cut off first, so " Wren " is the present name. One character is
    // too few and nine are too many, a blank inside is refused, and slang is found within a word
    // whatever its case.
    const std::pair<const char*, const char*> refusals[] = {
        {"   ", "ui_please_inputname"},         {" Wren ", "ui_same_name"},         {"A", "ui_change_name_error1"},
        {"Ninechars", "ui_change_name_error1"}, {"Al Bo", "ui_change_name_error2"}, {"MyIDIOT", "ui_contain_slang"},
    };
    for (const auto& [name, key] : refusals) {
        Enter(name);
        EXPECT_EQ(LastToast().Str(), Text(key)) << name;
    }
    EXPECT_TRUE(Sent<Packet_Name>().IsEmpty());
    // Eight characters, though ten bytes in UTF-8, so the length must be counted in characters.
    Enter(" 灯Lantern ");
    EXPECT_EQ(Sent<Packet_Name>().Last()->Request->name, "灯Lantern");
}

TEST_F(Profile, ANameThatIsTakenRenamesNobody) {
    stage.Open(WindowUIName::UserInfo);
    Click({"Rename"});
    Enter("Ember");
    // The code is set before the refusal is delivered, because it selects the toast. The popup
    // stays open, so another name can follow.
    Sent<Packet_Name>().Last()->ResponseCode = ErrorCode::kNameAlreadyTaken;
    Refuse<Packet_Name>();
    EXPECT_EQ(LastToast().Str(), Text("ui_change_name_error3"));
    EXPECT_EQ(Sent<Packet_Name>().Count(), 1);

    Enter("Cinder");
    Answer<Packet_Name>(R"({"name": "Cinder"})");
    stage.Settle();
    EXPECT_EQ(stage.GetScreens().Count(), 1);
    EXPECT_EQ(TextOf("Who/Name"), "Cinder");
}

TEST_F(Profile, TheTutorialTakesThePresentNameTooAndGoesOn) {
    // Outside the tutorial "Wren" is refused as the same name; here it is sent, and the answer
    // lets the tutorial go on.
    TutorialDataManager::Instance()->IsTutorialPlay = true;
    stage.Open(WindowUIName::ChangeNamePopUp);
    Enter("Wren", "ChangeButton2");
    Answer<Packet_Name>(R"({"name": "Wren"})");
    EXPECT_EQ(bus.Count(Event_Tutorial_NameChangeEnd), 1);
}

TEST_F(Profile, TheHistoryTellsWhenTheAccountWasMadeAndCountsOnlyWhoIsOwned) {
    WallClock::Set(DateTime::UtcNow(), TimeSpan::FromHours(9));
    TextManager::ChangeLanguage(TextManager::Language::EN, false);
    // The first eight hex digits are the creation time in seconds: 5e5afb00 is 1583020800,
    // midnight UTC on 2020-03-01, which the nine-hour offset turns into 09:00.
    SaveManager::SetString(SaveManager::Key::UserID, "5e5afb00aaaaaaaaaaaaaaaa");
    stage.Open(WindowUIName::UserInfo);
    EXPECT_TRUE(FindActive("Illustration/Face")->GetComponent<Image>()->Sprite);
    Click({"Copy", "HistoryTab"});
    EXPECT_EQ(Device::GetClipboard(), "5e5afb00aaaaaaaaaaaaaaaa");
    EXPECT_EQ(TextOf("AccountCreateDate"), "2020-03-01 09 : 00");
    EXPECT_EQ(TextOf("HaveSorvel"), "5/12");

    // An ID that does not begin with such a time leaves the date blank once the page is told to
    // refresh.
    SaveManager::SetString(SaveManager::Key::UserID, "guest");
    Send(Event_InfoUpdate_UserData, user);
    EXPECT_EQ(TextOf("AccountCreateDate"), "");
}
