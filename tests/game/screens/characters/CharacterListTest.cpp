/*
 * Checks the character list, the information screen opened from it, the picture viewer and a
 * single profile choice. The fixture gives five demo characters known levels and rebirths before a
 * screen opens, so the expected card orders can be worked out by hand. Most tests open the list,
 * press a card to put the information screen on top, and go back to see what the list has taken
 * over. Favourites and new marks are set through CharacterOrder and SaveManager instead of the
 * player's data.
 */
#include "engine/ui/Image.h"
#include "game/core/SaveManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/characters/info/UICharacterInfo_IllustMode.h"
#include "game/screens/characters/list/UIChangeHero_ListItem.h"
#include "game/screens/characters/list/UICharacterManagement_List.h"
#include "game/screens/characters/list/UICharacterManagement_ListItem.h"
#include "tests/game/screens/characters/CharacterPages.h"
#include "tests/support/Players.h"
#include "tests/support/Screens.h"

using enum MessageID;
using testing::ElementsAre;

namespace {

const ScreenSample info(WindowUIName::CharacterInfo, WithCharacter(Event_CharacterInfo_ZovurariData));
// The viewer is opened with the character's resource key, not with the character itself.
const ScreenSample viewer(WindowUIName::CharacterInfo_IllustMode,
                          [](const Ref<Data_User>& user) -> List<ScreenMessage> {
                              return {{Call_CharacterInfo_SetIllust, user->GetZovurari(1)->ResourceKey()}};
                          });

/// Rowan is SR, Moss and Tansy are R, Pip and Bramble N; Quill is not owned.
class CharacterList : public testing::Test {
protected:
    CharacterList() {
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        TutorialDataManager::Instance()->SetTutorials({105, 111}); // or a first visit asks the server
        // The cards show these IDs as Rowan 1, Pip 2, Bramble 3, Moss 4 and Tansy 5.
        for (const auto [id, level, rebirth] : {std::array{1, 5, 0}, {2, 9, 1}, {3, 7, 1}, {4, 7, 0}, {5, 7, 2}}) {
            user->GetZovurari(id)->Level = level;
            user->GetZovurari(id)->Rebirth = rebirth;
        }
    }

    std::vector<std::string> Cards() const {
        std::vector<std::string> names;
        for (const auto& card : FindActive("Cards")->GetComponentsInChildren<UICharacterManagement_ListItem>())
            names.push_back(TextOf(card->GetGameObject()->GetName() + "/Name"));
        return names;
    }

    void Press(const String& path) {
        Tap(path);
        stage.Settle();
    }

    const Ref<Data_User> user = DemoPlayer();
    ScreenStage stage{user};
    BusLog bus;
};

} // namespace

// Ties on level or rebirth go to the grade, which turns with the direction, and then to the ID,
// which does not: ascending by rebirth, Moss (R) comes before Rowan (SR) at 0, while Pip (2) stays
// before Bramble (3) at 1. Ties on grade go to the level first, so ascending puts Bramble at 7
// before Pip at 9.
TEST_F(CharacterList, SortsByEachKeyInBothDirectionsAndEqualsByID) {
    stage.Open(WindowUIName::CharacterManagement);
    const struct {
        const char* button;
        const char* shown;
        std::vector<std::string> cards;
    } steps[] = {
        {"SortType", "hero_sort_level", {"Pip", "Moss", "Tansy", "Bramble", "Rowan"}},
        {"SortType", "hero_sort_rebirth", {"Tansy", "Pip", "Bramble", "Rowan", "Moss"}},
        {"Order", "Order/Up", {"Moss", "Rowan", "Pip", "Bramble", "Tansy"}},
        {"SortType", "hero_sort_grade", {"Bramble", "Pip", "Moss", "Tansy", "Rowan"}},
        {"Order", "Order/Down", {"Rowan", "Moss", "Tansy", "Pip", "Bramble"}},
    };
    // The steps build on each other: the direction turned in the third still holds when the fourth
    // changes the key.
    for (const auto& [button, shown, cards] : steps) {
        Press(button);
        EXPECT_TRUE(IsShown(shown)) << shown;
        EXPECT_EQ(Cards(), cards) << shown;
    }
}

TEST_F(CharacterList, PagesThroughTheFavouritesAndDropsOneWhenTheScreenCloses) {
    stage.Open(WindowUIName::CharacterManagement);
    Press("Favorites");
    EXPECT_TRUE(IsShown("EmptyNotice"));
    // Turns the filter off again, so that the next press builds the list with the three new
    // favourites.
    Press("Favorites");
    for (const int id : {1, 2, 5}) CharacterOrder::SetFavorite(id, true);
    Press("Favorites");

    Press("Slot_2");
    EXPECT_EQ(TextOf("Nameplate/Name"), "Pip");
    // The favourites run Rowan, Tansy, Pip by grade. Pip is the last, so the next one wraps round
    // to Rowan, and two steps back from there pass Pip and reach Tansy.
    Press("Following");
    EXPECT_EQ(TextOf("Nameplate/Name"), "Rowan");
    Press("Previous");
    Press("Previous");
    EXPECT_EQ(TextOf("Nameplate/Name"), "Tansy");

    Press("Favorite");
    EXPECT_TRUE(IsShown("Favorite/Off"));
    // Tansy is no longer a favourite but keeps her place in the paging while the screen is open;
    // only the list beneath drops her on return.
    Press("Previous");
    Press("Following");
    EXPECT_EQ(TextOf("Nameplate/Name"), "Tansy");
    stage.PressBack();
    EXPECT_THAT(Cards(), ElementsAre("Rowan", "Pip"));
}

TEST_F(CharacterList, OfTwoCardsTappedAtOnceOneOpens) {
    stage.Open(WindowUIName::CharacterManagement);
    for (const int framesBetween : {0, 1}) {
        for (const char* card : {"Slot_2", "Slot_0"}) {
            // Calls the handler directly, so that the second card can be clicked in the same frame
            // as the first, or one frame later. The first click wins: two screens are the list and
            // one information screen, showing Tansy from Slot_2.
            FindActive(card)->GetComponent<UICharacterManagement_ListItem>()->OnClick();
            if (card == std::string("Slot_2")) StepFrames(framesBetween);
        }
        stage.Settle();
        EXPECT_EQ(stage.GetScreens().Count(), 2);
        EXPECT_EQ(TextOf("Nameplate/Name"), "Tansy");
        stage.PressBack();
    }
}

TEST_F(CharacterList, ANewCharacterIsMarkedUntilItHasBeenSeen) {
    SaveManager::AddStringListItem(SaveManager::Key::NewZovuraris, "1");
    // ID 1 is Rowan in Slot_0 and ID 4 is Moss in Slot_1; Tansy in Slot_2 has no entry and serves
    // as the counterexample.
    SaveManager::AddStringListItem(SaveManager::Key::ReadyAwakeZovuraris, "4");
    stage.Open(WindowUIName::CharacterManagement);
    EXPECT_TRUE(IsShown("Slot_0/WarningMark"));
    EXPECT_FALSE(IsShown("Slot_2/WarningMark"));

    Send(Call_Tutorial_ToSorvel);
    stage.Settle();
    EXPECT_EQ(bus.Count(Call_ContentNotice_Update), 1);
    EXPECT_FALSE(IsShown("AwakenTab/WarningMark"));
    Press("Following");
    EXPECT_TRUE(IsShown("AwakenTab/WarningMark"));
    EXPECT_FALSE(IsShown("RebirthTab/WarningMark"));

    stage.PressBack();
    // Seeing Rowan cleared the new mark. Moss was seen too, but readiness to awaken is not used up
    // by looking.
    EXPECT_FALSE(IsShown("Slot_0/WarningMark"));
    EXPECT_TRUE(IsShown("Slot_1/WarningMark"));
}

TEST_F(CharacterList, APageOpensForTheCharacterOfTheMomentAndStaysWhilePaging) {
    stage.Open(WindowUIName::CharacterManagement);
    Press("Slot_0");
    EXPECT_EQ(TextOf("Page1/Critical_Value/StatValue"), "200.00%");
    Press("Following");
    Press("LevelTab");
    EXPECT_EQ(TextOf("Page2/Level"), "7");
    EXPECT_EQ(bus.Last(Call_Help_Index_Change), Any(13));

    bus.Clear();
    // The level page is already open, so pressing its tab again must not start another change of
    // page.
    Press("LevelTab");
    EXPECT_EQ(bus.Count(Call_ChangeAction_Hide), 0);
    Press("Previous");
    EXPECT_EQ(TextOf("Page2/Level"), "5");
    EXPECT_FALSE(IsShown("Page1"));
}

TEST_F(CharacterList, MarksBeyondTheirPicturesAreLeftOut) {
    user->GetZovurari(1)->Awaken = 99;
    user->GetZovurari(1)->Rebirth = 99;
    stage.Open(WindowUIName::CharacterManagement);
    EXPECT_FALSE(IsShown("Slot_0/Awaken"));
    Press("Slot_0");
    // Opens the pages that deal with these values while they are out of range. An awakening
    // without a picture hides its mark, whereas the rebirth still shows the fifth star.
    for (const char* tab : {"EquipmentTab", "AwakenTab", "RebirthTab"}) Press(tab);
    EXPECT_FALSE(IsShown("Nameplate/AwakeMark"));
    EXPECT_TRUE(IsShown("Nameplate/Star5"));
}

TEST_F(CharacterList, TheTextsOfAllPagesFitInEachLanguage) {
    using enum TextManager::Language;
    stage.Open(WindowUIName::CharacterManagement);
    for (const auto language : {CN, EN, KO}) {
        TextManager::ChangeLanguage(language, true);
        Press("Slot_0");
        for (const char* tab : {"LevelTab", "SkillTab", "EquipmentTab", "AwakenTab", "RebirthTab"}) {
            Press(tab);
            TakePicture(fmt::format("characters-{}-{}", tab, EnumName(language)));
            ExpectTextsFit();
        }
        stage.PressBack();
    }
}

TEST_F(CharacterList, TheViewerKeepsItsScaleWithinBounds) {
    stage.Open(WindowUIName::CharacterInfo, {{Event_CharacterInfo_ZovurariData, user->GetZovurari(1)}});
    Press("IllustMode");
    const Ref<Image> picture = stage.GetScreens().Last()->GetComponent<UICharacterInfo_IllustMode>()->Illust;
    EXPECT_TRUE(IsShown("Illust/Face"));
    // The scale is set from outside as a pinch would leave it, and the next frame brings it back
    // between 0.3 and 2: 5 becomes 2, 0.1 becomes 0.3, and 1.5 is left alone.
    for (const auto [pinched, kept] : {std::pair{5.0f, 2.0f}, {0.1f, 0.3f}, {1.5f, 1.5f}}) {
        picture->GetTransform()->SetLocalScale({pinched, pinched, pinched});
        StepFrames();
        EXPECT_EQ(picture->GetTransform()->GetLocalScale().y, kept);
    }
}

TEST_F(CharacterList, AProfileChoiceShowsItsMarksAndAnnouncesItsCharacter) {
    const auto choice = New<UIChangeHero_List_SelectInfo>();
    choice->ZovurariData = user->GetZovurari(4);
    choice->IsEquiped = true;
    // The item is shown by itself and filled by hand, without a list around it.
    ShowTemplate("UI/Characters/ProfileChoice")->GetComponent<UIChangeHero_ListItem>()->Set(0, choice);
    EXPECT_TRUE(IsShown("Equiped"));
    EXPECT_FALSE(IsShown("Selected"));
    Press("ProfileChoice");
    EXPECT_EQ(bus.Last(Evenet_HeroChange_SelectChange), Any(4));
}
