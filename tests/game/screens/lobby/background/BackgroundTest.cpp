/*
 * Builds lobby backgrounds from templates written in the test, stops the device's clock at chosen
 * hours and checks which parts, pictures and positions result. Source writes a template, ShowAt
 * brings it up at an hour, and Seen lists what is switched on. A test then moves the clock and
 * calls ChangeCheck, or lets time pass, to reach the next part. The later tests cover the objects
 * in the scenery and the controller that builds, keeps and hides a background as screens come and
 * go.
 */
#include "engine/draw/SpriteRenderer.h"
#include "game/core/SaveManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/lobby/background/LobbyBackgroundController.h"
#include "game/screens/lobby/background/LobbyBackgroundObjectBase.h"
#include "game/screens/lobby/background/LobbyBackground_Base.h"
#include "game/tables/LobbyTables.h"
#include "tests/game/screens/lobby/LocalTime.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"
#include "tests/support/TempContent.h"
#include "tests/support/Templates.h"

using enum MessageID;
using Day = Type_LobbyDay;

namespace {

// Three groups for each part: the part at rest, the way into it, and the way out of it.
const std::vector<std::string> FiveParts = {
    "Dawn",      "NightToDawn",        "FromDawn",      "Morning", "DawnToMorning",      "FromMorning",
    "Afternoon", "MorningToAfternoon", "FromAfternoon", "Evening", "AfternoonToEvening", "FromEvening",
    "Night",     "EveningToNight",     "FromNight",
};
// Backgrounds with two parts have no Morning or Evening at rest, yet their ways in are still named
// after those parts.
const std::vector<std::string> TwoParts = {"Afternoon", "MorningToAfternoon", "FromAfternoon",
                                           "Night",     "EveningToNight",     "FromNight"};

/// Each group is one object of its own name; `objects` stand beside them.
std::string Source(const std::string& kind, const std::vector<std::string>& groups, const std::string& objects = "") {
    // Kind 01 has five starting hours; every other kind gets two, at 6 and 18.
    const bool five = kind == "01";
    std::string fields =
        five ? R"("DawnTime": 5, "MorningTime": 8, "AfternoonTime": 12, "EveningTime": 17, "NightTime": 20,)"
             : R"("AfternoonTime": 6, "NightTime": 18,)";
    std::string children;
    for (const std::string& group : groups) {
        // A group field lists object names, and here it lists one child that bears the group's own
        // name. What Seen returns can therefore be read as the names of the groups that are on.
        fields += fmt::format(R"("{0}": ["{0}"],)", group);
        children += fmt::format(R"("+{}": {{}},)", group);
    }
    // Without groups the two parts still exist but hold no objects, as a background that loads a
    // scene for each part needs.
    if (groups.empty()) fields += R"("Afternoon": [], "Night": [],)";
    // The children end in a comma even when no objects follow, so the template reader has to
    // accept a trailing one. CloudDurationList has a single entry, which the cloud test relies on.
    return fmt::format(R"({{ "LobbyBackground_{}": {{ {} "CloudDurationList": [2] }}, "+Scenery": {{ {} {} }} }})",
                       kind, fields, children, objects);
}

// The clock is set before the background is made, since both the setup and Show may read it. The
// frames in between let the components start.
Ref<LobbyBackground_Base> ShowAt(int hour, const std::string& source) {
    SetLocalTime(hour);
    const auto background = Instantiate<LobbyBackground_Base>(TemplateFrom(source));
    StepFrames();
    background->Show();
    return background;
}

/// The names of what is switched on in the scenery.
std::string Seen(const Ref<Component>& background) {
    // Looks only at the direct children of Scenery, the first child, and gives their names in
    // template order. An empty result means that everything is off.
    std::string names;
    for (const Ref<GameObject>& child : background->GetGameObject()->GetChild(0)->GetChildren())
        if (child->IsActiveInTree()) names += (names.empty() ? "" : " ") + child->GetName().Str();
    return names;
}

Ref<GameObject> PartOf(const Ref<Component>& background, const String& name) {
    return background->GetGameObject()->FindDescendant(name);
}

// A renderer without a sprite gives an empty name, so nothing shown can be compared like a
// picture.
std::string PictureOf(const Ref<SpriteRenderer>& renderer) {
    return renderer->Sprite ? renderer->Sprite->GetName() : "";
}

// The file can be loaded only after the content has been packed, so Pack has to follow the last
// write.
void WriteBackground(const TempContent& content, const std::string& name, const std::string& source) {
    content.Write("resources/LobbyBackgrounds/LobbyBackground_" + name + ".template.json", source);
}

// A picture that changes needs two renderers: New shows the current one, and Old holds the one
// that is fading out.
constexpr auto Renderers = R"("+New": { "SpriteRenderer": {} }, "+Old": { "SpriteRenderer": {} })";

} // namespace

TEST(LobbyBackground, ShowsThePartOfTheDevicesHour) {
    // A part begins exactly at its hour: 7 is still Dawn and 8 is Morning. Hour 3, before the
    // first start, shows Afternoon here, whereas SetDayRange(3) gives Night in the next test.
    const std::pair<int, const char*> five[] = {
        {3, "Afternoon"},  {5, "Dawn"},     {7, "Dawn"},   {8, "Morning"},
        {12, "Afternoon"}, {17, "Evening"}, {20, "Night"}, {23, "Night"},
    };
    for (const auto& [hour, part] : five) EXPECT_EQ(Seen(ShowAt(hour, Source("01", FiveParts))), part) << hour;

    // With two parts the night runs over midnight, so 0 and 5 are Night and 6 is the first hour of
    // Afternoon.
    const std::pair<int, const char*> two[] = {
        {0, "Night"}, {5, "Night"}, {6, "Afternoon"}, {17, "Afternoon"}, {18, "Night"}};
    for (const auto& [hour, part] : two) {
        EXPECT_EQ(Seen(ShowAt(hour, Source("02", TwoParts))), part) << hour;
        const auto background = ShowAt(23 - hour, Source("03", TwoParts));
        background->SetDayRange(hour);
        EXPECT_EQ(Seen(background), part) << hour;
    }
}

TEST(LobbyBackground, KnowsTheNextHourAndThePartOfAGivenOne) {
    const auto five = ShowAt(12, Source("01", FiveParts));
    const auto two = ShowAt(12, Source("02", TwoParts));
    // Each row holds a part, then the hour that ends it with five parts and with two. Night wraps
    // round to the first start of the day, 5 or 6. A part that the background lacks, or None,
    // gives 0.
    const std::tuple<Day, int, int> nextHours[] = {
        {Day::Dawn, 8, 0}, {Day::Afternoon, 17, 18}, {Day::Evening, 20, 0}, {Day::Night, 5, 6}, {Day::None, 0, 0},
    };
    for (const auto& [day, ofFive, ofTwo] : nextHours) {
        EXPECT_EQ(five->GetNextHour(day), ofFive);
        EXPECT_EQ(two->GetNextHour(day), ofTwo);
    }
    // A given hour is not sorted like the clock's: 6 is Night here, although Dawn starts at 5 and
    // the clock shows it at 7.
    for (const auto& [hour, part] : {std::pair(3, "Night"), {8, "Morning"}, {6, "Night"}, {19, "Evening"}}) {
        five->SetDayRange(hour);
        EXPECT_EQ(Seen(five), part) << hour;
    }
}

TEST(LobbyBackground, PassesThroughTheGroupsOfATransition) {
    for (const std::string& source : {Source("01", FiveParts), Source("02", TwoParts)}) {
        const auto background = ShowAt(13, source);
        // The hour still belongs to the part on show, so this check must start nothing.
        background->ChangeCheck(false);
        EXPECT_EQ(Seen(background), "Afternoon");

        SetLocalTime(21);
        background->ChangeCheck(false);
        StepSeconds(0.9f);
        // The way out of the old part and the way into the new one are on together for about a
        // second, and the new part at rest replaces them between 0.9 and 1.1 seconds. The way in
        // is named after the new part alone: EveningToNight is used although the change starts
        // from Afternoon.
        EXPECT_EQ(Seen(background), "FromAfternoon EveningToNight");
        StepSeconds(0.2f);
        EXPECT_EQ(Seen(background), "Night");
        background->HideImpl();
        EXPECT_EQ(Seen(background), "");
    }
}

TEST(LobbyBackground, LoadsASceneForEachPart) {
    const TempContent content;
    for (const std::string kind : {"Beach", "Halloween"}) {
        // No groups, because the pictures come from separate templates named after the background
        // and the part.
        WriteBackground(content, kind, Source(kind, {}));
        for (const char* part : {"Afternoon", "Night"}) WriteBackground(content, kind + part, "{}");
    }
    content.Pack();

    for (const std::string name : {"LobbyBackground_Beach", "LobbyBackground_Halloween"}) {
        // One minute before the night begins at 18, so the first scene is the one for Afternoon.
        SetLocalTime(17, 59);
        const auto background = Instantiate<LobbyBackground_Base>(Template::Load("LobbyBackgrounds/" + name));
        StepFrames();
        // Held across Show: the reference would turn false if the showing destroyed the scene and
        // loaded it again.
        const Ref<GameObject> first = PartOf(background, name + "Afternoon");
        background->Show();
        StepFrames();
        EXPECT_TRUE(first) << "the showing keeps the scene of the same part";

        SetLocalTime(18);
        background->ChangeCheck(false);
        StepSeconds(0.9f);
        // Unlike groups, scenes have no way in or out. The old one stays until the second is over
        // and is then exchanged.
        EXPECT_EQ(Seen(background), name + "Afternoon");
        StepSeconds(0.2f);
        EXPECT_EQ(Seen(background), name + "Night");

        SetLocalTime(6);
        // With true the change is made at once, so no time is stepped before the check.
        background->ChangeCheck(true);
        EXPECT_EQ(Seen(background), name + "Afternoon");
    }
}

TEST(LobbyBackgroundObjects, ASpriteFadesToThePictureOfTheNewPartOrToNothing) {
    // The list has one entry for each part in the order of the day, so the third is Afternoon and
    // the fourth Evening.
    const auto background = ShowAt(12, Source("01", FiveParts,
                                              fmt::format(R"("+Sky": {{ {}, "LobbyBackgroundObjectSprite":
        {{ "CrossFade": true, "ImageNameList": ["", "", "sky_afternoon", "sky_evening", ""] }} }})",
                                                          Renderers)));
    const auto shown = PartOf(background, "New")->GetComponent<SpriteRenderer>();
    const auto old = PartOf(background, "Old")->GetComponent<SpriteRenderer>();
    EXPECT_EQ(PictureOf(shown), "sky_afternoon");
    EXPECT_FALSE(old->IsRunning());

    SetLocalTime(17);
    background->ChangeCheck(false);
    // Both renderers are about half visible after 0.3 seconds, so the fade is shorter than the
    // second that a change of part takes.
    StepSeconds(0.3f);
    EXPECT_EQ(PictureOf(shown), "sky_evening");
    // Old has taken over the previous picture, so that New can fade in over it. Once the fade is
    // done, Old is switched off again.
    EXPECT_EQ(PictureOf(old), "sky_afternoon");
    EXPECT_NEAR(shown->GetAlpha(), 0.5f, 0.1f);
    EXPECT_NEAR(old->GetAlpha(), 0.5f, 0.1f);
    StepSeconds(1);
    EXPECT_EQ(shown->GetAlpha(), 1);
    EXPECT_FALSE(old->IsRunning());

    SetLocalTime(20);
    background->ChangeCheck(false);
    StepSeconds(0.5f);
    // When no picture follows, the last one must stay through the change and go only at its end,
    // between 0.5 and 1.1 seconds.
    EXPECT_EQ(PictureOf(shown), "sky_evening");
    StepSeconds(0.6f);
    EXPECT_EQ(PictureOf(shown), "");

    // A fade that is under way must not spoil a part that is set outright.
    SetLocalTime(12);
    background->ChangeCheck(false);
    SetLocalTime(20);
    background->ChangeCheck(false);
    // Two changes are under way at this point. The 1.2 seconds that follow outlast both, so a late
    // step of either would show up as a wrong picture or an alpha below 1.
    background->SetDay(Day::Evening, true);
    StepSeconds(1.2f);
    EXPECT_EQ(PictureOf(shown), "sky_evening");
    EXPECT_EQ(shown->GetAlpha(), 1);
}

TEST(LobbyBackgroundObjects, TheCatDrawsAPoseAndKeepsItIntoTheNight) {
    const auto background = ShowAt(9, Source("01", FiveParts,
                                             fmt::format(R"("+Cat": {{ {}, "LobbyBackgroundObjectCat": {{
        "AfternoonImageNameList": ["cat_sitting_afternoon", "cat_asleep_afternoon"],
        "NightImageNameList": ["cat_sitting_night", "cat_asleep_night"] }} }})",
                                                         Renderers)));
    const auto cat = PartOf(background, "Cat")->GetComponent<LobbyBackgroundObjectBase>();
    const auto shown = PartOf(background, "New")->GetComponent<SpriteRenderer>();
    // Nine is Morning, for which the cat has no list, so it shows nothing.
    EXPECT_EQ(PictureOf(shown), "");

    std::set<std::string> days;
    // The pose is drawn at random. If both are equally likely, twenty draws miss one of them about
    // once in 500,000 runs.
    for (int draw = 0; draw < 20; ++draw) {
        cat->SetDay(Day::Afternoon);
        const std::string afternoon = PictureOf(shown);
        // The night list is read at the position drawn for the afternoon, so the two lists have to
        // name the same poses in the same order.
        cat->ChangeDay(Day::Night, 1);
        days.insert(afternoon + " " + PictureOf(shown));
    }
    // The set is sorted, hence asleep before sitting. A cat that changed its pose at nightfall
    // would add a third entry.
    EXPECT_THAT(
        days, testing::ElementsAre("cat_asleep_afternoon cat_asleep_night", "cat_sitting_afternoon cat_sitting_night"));
}

TEST(LobbyBackgroundObjects, CloudsDriftLeftAndComeBackUnlessTheyHaveNoSpeed) {
    // Drifting uses the list's only entry, 2. Still asks for entry 1, which does not exist, and so
    // has no speed.
    const auto background = ShowAt(12, Source("02", TwoParts, R"(
        "+Drifting": { "LobbyBackgroundObjectCloud": { "_originPos1": [-13.9, 1, 2], "_originPos2": [3, 0, 0] }, "+A": {}, "+B": {} },
        "+Still": { "LobbyBackgroundObjectCloud": { "Index": 1, "_originPos1": 5 }, "+C": {}, "+D": {} })"));
    const auto placeOf = [&](const char* name) { return PartOf(background, name)->GetTransform()->GetLocalPosition(); };

    // At 2 units a second, 0.1 seconds take A from -13.9 to about -14.1. That is past the left
    // edge, so it comes back at 14 with its height and depth unchanged.
    PartOf(background, "Drifting")->GetComponent<LobbyBackgroundObjectBase>()->ManualUpdate(0.1f);
    EXPECT_EQ(placeOf("A"), (Vector3{14, 1, 2}));
    StepSeconds(1);
    // B has moved for 1.1 seconds in all: 3 - 2 x 1.1 = 0.8. The tolerance covers the odd frame.
    EXPECT_NEAR(placeOf("B").x, 0.8f, 0.05f);
    EXPECT_EQ(placeOf("C"), Vector3());
}

TEST(LobbyBackgroundObjects, TheWheelFollowsTheClockExceptInTheEvening) {
    const std::string source = Source("01", FiveParts, R"("+Wheel": { "+Sun": {}, "+Moon": {},
        "LobbyBackgroundObjectSunMoon": { "ShowSun": -90, "HideSun": -240, "ShowMoon": -250, "HideMoon": -361 } })");
    // The wheel turns back 15 degrees an hour: 360 - 12 x 15 = 180 at noon and 165 an hour later,
    // 30 at 22 and then 15. At 6 and at 18 it holds still, and 18 has an angle of its own, 106,
    // where the clock would give 90.
    const struct {
        int hour;
        float angle, anHourLater;
        bool sun, moon;
    } cases[] = {{6, 270, 270, false, false},
                 {12, 180, 165, true, false},
                 {18, 106, 106, true, true},
                 {22, 30, 15, false, true}};

    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.hour);
        const auto background = ShowAt(expected.hour, source);
        const auto wheel = PartOf(background, "Wheel")->GetTransform();
        EXPECT_EQ(PartOf(background, "Sun")->IsActive(), expected.sun);
        EXPECT_EQ(PartOf(background, "Moon")->IsActive(), expected.moon);

        // The clock jumps an hour, but the wheel looks at it only about every 30 seconds: after 29
        // it has not moved, after 31 it has.
        SetLocalTime(expected.hour + 1);
        StepSeconds(29);
        EXPECT_NEAR(wheel->GetLocalRotation().z, expected.angle, 0.01f);
        StepSeconds(2);
        EXPECT_NEAR(wheel->GetLocalRotation().z, expected.anHourLater, 0.01f);
    }
}

TEST(LobbyBackgroundObjects, TheRiverTakesItsSurfaceOnce) {
    const TempContent content;
    content.Write("resources/LobbyBackRiver.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)");
    // The river needs a packed template, since its surface is a resource that has to be found by
    // name in the same content.
    WriteBackground(
        content, "02",
        Source("02", TwoParts, R"("+River": { "SpriteRenderer": {}, "LobbyBackgroundObjectReflection": {} })"));
    content.Pack();
    const auto background = Instantiate<LobbyBackground_Base>(Template::Load("LobbyBackgrounds/LobbyBackground_02"));
    StepFrames();

    const auto surface = PartOf(background, "River")->GetComponent<SpriteRenderer>();
    EXPECT_EQ(PictureOf(surface), "LobbyBackRiver");
    // Taking the sprite away shows whether Show fetches it a second time. It must not, as the
    // surface is set once at the start.
    surface->Sprite = nullptr;
    background->Show();
    EXPECT_EQ(PictureOf(surface), "");
}

// The controller is a member, so it exists before the constructor's body writes the table, the
// templates and the user's id. All of these have to be in place by the first message a test sends,
// not by the controller's creation.
class LobbyBackgroundControllerTest : public testing::Test {
protected:
    LobbyBackgroundControllerTest() {
        // Row 3 names a template that is never written, to give a choice that cannot be loaded.
        SetTable<Table_Background_img_info>(
            {"index,resource", "1,LobbyBackground_01", "2,LobbyBackground_02", "3,Lost"});
        WriteBackground(_content, "01", Source("01", FiveParts));
        WriteBackground(_content, "02", Source("02", TwoParts));
        _content.Pack();
        SaveManager::SetString(SaveManager::Key::UserID, "wren");
        SetLocalTime(9);
    }

    // Tells apart none, when no background has been built, and an empty string, when one is there
    // but switched off. It also checks that an exchange never leaves two behind.
    std::string Shown() const {
        const auto all = _controller->GetComponentsInChildren<LobbyBackground_Base>(Search::IncludeInactive);
        EXPECT_LE(all.Count(), 1);
        return all.IsEmpty() ? "none" : Seen(all.First());
    }

    const TempContent _content;
    const Ref<LobbyBackgroundController> _controller =
        GameObject::Create("Background")->AddComponent<LobbyBackgroundController>();
};

TEST_F(LobbyBackgroundControllerTest, KeepsTheBackgroundUnderTheScreensThatShowIt) {
    Send(Event_UI_Show, "UISetting");
    EXPECT_EQ(Shown(), "none");
    Send(Event_UI_Show, "UIIntro");
    StepFrames(2);
    EXPECT_EQ(Shown(), "Morning");

    Send(Event_UI_Showed, "UILustrelPass");
    // The announcement of a covering screen changes nothing yet. The background goes only when
    // that screen has been shown, so no gap is seen while it opens.
    Send(Event_UI_Show, "UIWorld");
    EXPECT_EQ(Shown(), "Morning");
    Send(Event_UI_Showed, "UIWorld");
    EXPECT_EQ(Shown(), "");

    SetLocalTime(21);
    Send(Event_UI_Show, "UILobby");
    // On its return the background still has the part it was hidden with, although 21 is Night;
    // the new hour is not applied within the message.
    EXPECT_EQ(Shown(), "Morning");
}

TEST_F(LobbyBackgroundControllerTest, BuildsTheChosenBackgroundOrElseTheFirst) {
    AllowMissingContent();
    // At 9 the first background shows Morning and the second Afternoon, so the part tells which of
    // them was built. Choice 0 has no row and 3 has no template, and both end with the first.
    for (const auto& [choice, part] : {std::pair(2, "Afternoon"), {0, "Morning"}, {2, "Afternoon"}, {3, "Morning"}}) {
        SaveManager::SetInt(SaveManager::Key::Lobby_Image, choice);
        Send(Event_LobbyChange_ChangeBackground);
        Send(Event_LobbyChange_ChangeBackground); // before the first has been shown
        StepFrames(2);
        EXPECT_EQ(Shown(), part) << choice;
    }
}

TEST(LobbyBackgroundController, LocksTheFourthUntilBothCharactersAreOwned) {
    const auto controller = GameObject::Create("Background")->AddComponent<LobbyBackgroundController>();
    EXPECT_FALSE(controller->IsLockBackground(3));
    // No user has arrived yet, and that counts as not owning the characters.
    EXPECT_TRUE(controller->IsLockBackground(4));

    const auto user = MakePlayer(LargeAnswers());
    Send(Event_Info_UserData, user);
    EXPECT_FALSE(controller->IsLockBackground(4));
    // A character at level 0 counts as not owned. No message is sent, so the lock has to be worked
    // out from the user's data at each call.
    user->GetZovurari(71)->Level = 0;
    EXPECT_TRUE(controller->IsLockBackground(4));
}
