/*
 * Tests the album of characters and the view of a single one. The album part checks what can be
 * claimed, how paging follows the filter, and how recruiting and rewards turn a server answer into
 * a shown reward. The view part checks voices, story, skills and clips, mostly by sending another
 * character to a view that is already open. Requests are answered by hand with Answer, so each
 * test decides what the server says, and the outcome is read from the texts or from the last
 * payload on the bus.
 */
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/collection/UICollection_SlotSorvel.h"
#include "game/screens/collection/view/ViewTabs.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Reveal.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"

using enum MessageID;
using namespace Network;
using testing::ElementsAre;

namespace {

const ScreenSample view(WindowUIName::Collection_CharacterInfo, [](const Ref<Data_User>& user) -> List<ScreenMessage> {
    return {{Call_CollectionCharacterInfo_SetZovurariData, user->GetZovurari(1)}};
});

/// She owns 1 to 5 and has pieces of 6. With the grades rising, the album begins with 2, 3, 4, 5 and 1.
class Collection : public OfflineScreen {
protected:
    // Sort is pressed once to get the rising order. The tests rely on it, because they address the
    // entries by position.
    void OpenAlbum() {
        stage.Open(WindowUIName::Collection);
        Click({"Sort"});
    }

    void View(const Ref<Data_Character_Zovurari>& character) {
        stage.Open(WindowUIName::Collection_CharacterInfo, {{Call_CollectionCharacterInfo_SetZovurariData, character}});
    }

    // Makes a character straight from the table, apart from those the player holds. Level 0 stands
    // for one she does not own, and level 1 for one she does.
    static Ref<Data_Character_Zovurari> Character(int id, int level) {
        const auto character = New<Data_Character_Zovurari>(Table_Manager::Instance()->GetData<Table_Character>(id));
        character->SetLevel(level);
        return character;
    }

    // Reads the character from the last message to the view, so it needs at least one such message
    // on the bus.
    int Viewed() const {
        return bus.Last(Call_CollectionCharacterInfo_SetZovurariData).As<Data_Character_Zovurari>()->ID();
    }

    /// Kind, id and count.
    std::vector<int> ShownReward() const {
        // Looks at the first reward alone and needs a reward dialog to have been asked for.
        const auto reward = bus.Last(Call_Popup_ShowDialog_Reward).As<Msg_Popup_Reward>()->Rewards.First();
        return {reward->Currency, reward->ItemID, reward->Count};
    }

    void WatchRecruit() {
        stage.PressBack(); // which must not close the album under it
        WatchReveal("Reveal");
        stage.Settle();
    }
};

} // namespace

TEST_F(Collection, TheAlbumListsEveryoneWithWhatCanBeClaimed) {
    // Character 2 has enough pieces for a copy, 3 has a reward waiting, and 4 has already taken
    // the same reward, so it shows a mark instead.
    user->GetZovurari(2)->SetPiece(55);
    user->GetZovurari(3)->SetAwake(5);
    user->GetZovurari(4)->SetAwake(5);
    user->GetZovurari(4)->SetAwakeReward(true);
    OpenAlbum();
    EXPECT_EQ(TextOf("TMP_Count"), "5/12");
    // Three entries make a row. Characters 2, 3 and 4 fill Slot_0, so 5 and 1 are the first two of
    // Slot_1.
    EXPECT_EQ(TextOf("Slot_0/Entry1/TMP_PieceCount"), "55/40");
    EXPECT_EQ(TextOf("Slot_1/Entry2/TMP_PieceCount"), "0/40");
    for (const char* shown :
         {"Slot_0/Entry1/GetSorvel", "Slot_0/Entry2/Reward", "Slot_0/Entry3/Mark", "Slot_1/Entry1/Enable"})
        EXPECT_TRUE(IsShown(shown)) << shown;
    for (const char* hidden :
         {"Slot_0/Entry1/Enable", "Slot_0/Entry3/Reward", "Slot_1/Entry1/GetSorvel", "Slot_2/Entry3"})
        EXPECT_FALSE(IsShown(hidden)) << hidden;
}

TEST_F(Collection, TheViewPagesThroughTheFilteredAlbum) {
    // Puts character 1 on the saved list of new ones, which gives its entry the mark that viewing
    // has to remove.
    SaveManager::AddStringListItem(SaveManager::Key::NewZovuraris, "1");
    OpenAlbum();
    Click({"House1"});
    EXPECT_TRUE(IsShown("Entry1/New"));
    const int listed = Table_Manager::Instance()->GetDataList(&Table_Character::affiliation, 1).Count();

    Click({"Entry1/Button_Info"});
    EXPECT_EQ(Viewed(), 1);
    EXPECT_FALSE(IsShown("Choose"));
    // One step for each character of the house must lead back to the start. If paging left the
    // filter, the same number of steps would end at somebody else.
    for (int step = 0; step < listed; ++step) Click({"Next"});
    EXPECT_EQ(Viewed(), 1);
    // One step back from the first entry has to wrap around to the last.
    Click({"Previous"});
    EXPECT_TRUE(IsShown("Tales/Dim"));

    stage.PressBack();
    EXPECT_FALSE(IsShown("Entry1/New"));
}

TEST_F(Collection, PiecesBecomeANewCharacterOrASpareCopy) {
    // 80 pieces are enough for two recruits of 40: the first brings the character, the second a
    // spare copy.
    user->GetZovurari(6)->SetPiece(80);
    OpenAlbum();
    for (const auto& [avatar, kind] : {std::pair(0, ID_Currency::Zovurari), {1, ID_Currency::ZovurariAvatar}}) {
        Click({"GetSorvel"});
        EXPECT_EQ(Sent<Packet_HeroRecruit>().Count(), avatar + 1);
        // The answer sets the pieces that are left. 40 - 40 * 0 = 40 allows the second round, and
        // 40 - 40 * 1 = 0 ends it.
        Answer<Packet_HeroRecruit>(
            fmt::format(R"({{"hero":{{"hero_id":6, "level":1, "avatar":{}, "soul":{}, "skill_levels":[1,1,1]}}}})",
                        avatar, 40 - 40 * avatar));
        WatchRecruit();
        EXPECT_THAT(ShownReward(), ElementsAre(kind, 6, 1));
        stage.PressBack();
    }
    // The spare copy does not count as another character, so five have become six and not seven.
    EXPECT_EQ(TextOf("TMP_Count"), "6/12");
}

TEST_F(Collection, EachRewardShowsItsOwnDiamonds) {
    for (const int id : {2, 3}) user->GetZovurari(id)->SetAwake(5);
    OpenAlbum();
    // The answer carries the new total and not the gain, so the screen has to subtract. After the
    // first reward the total is 1400, and 1450 - 1400 = 50 for the second. Showing the total, or
    // the first gain again, would fail.
    for (const auto& [id, cash, gain] : {std::tuple(2, 1400, 100), {3, 1450, 50}}) {
        Click({fmt::format("Slot_0/Entry{}/Reward", id - 1)});
        Answer<Packet_HeroAwakeReward>(fmt::format(
            R"({{"cash":{}, "hero":{{"hero_id":{}, "level":60, "awake":5, "awake_reward":true, "skill_levels":[1,1,1]}}}})",
            cash, id));
        stage.Settle();
        EXPECT_THAT(ShownReward(), ElementsAre(ID_Currency::Diamond, 0, gain));
        stage.PressBack();
    }
}

TEST_F(Collection, TheVoicesComeInTurnAndBeginAgain) {
    // A "#" parts two lines within one cell, so "hm#oh" gives two. The login line "hello" is not
    // among those the portrait speaks.
    SetTable<Table_Voice>({"id,ingame_hit,ui_login,ui_base,etc_intro\n1,ouch,hello,hm#oh,me"});
    View(user->GetZovurari(1));
    // Nineteen taps bring five lines, so most taps start none. There are four different lines, and
    // the fifth one shows that the round begins again.
    for (int tap = 0; tap < 19; ++tap) Click({"Portrait/Voice"});
    std::vector<std::string> lines;
    for (const Any& line : bus.Payloads(Call_Audio_Voice_LastOne))
        if (!line.ToString().IsEmpty()) lines.push_back(line.ToString());
    EXPECT_THAT(lines, ElementsAre("ouch", "hm", "oh", "me", "ouch"));
}

TEST_F(Collection, TheStoryButtonSurvivesATapWhileItIsCovered) {
    AllowMissingContent();
    View(Character(8, 0));
    Click({"Tales"});
    EXPECT_EQ(bus.Count(Call_UI_Set), 0);
    // The same open view now gets an owned character. The earlier tap on the covered button must
    // not have used the button up.
    Send(Call_CollectionCharacterInfo_SetZovurariData, user->GetZovurari(1));
    Click({"Tales"});
    EXPECT_EQ(bus.Count(Call_UI_Set), 1);
}

TEST_F(Collection, TheCustomGachaGetsItsPickButton) {
    // The second message turns the popup into a picker: paging disappears and the pick button
    // appears, which stays hidden when the view is opened from the album.
    stage.OpenAsPopup(WindowUIName::Collection_CharacterInfo,
                      {{Call_CollectionCharacterInfo_SetZovurariData, Character(8, 0)},
                       {Call_CollectionCharacterInfo_CustomGacha, 0}});
    EXPECT_FALSE(IsShown("Next"));
    Send(Call_CollectionCharacterInfo_SetZovurariData, Character(13, 0));
    Click({"Choose"});
    EXPECT_EQ(bus.Count(Event_Gacha_OnClick_Character), 1);
}

TEST_F(Collection, SkillsAreShownAtTheirLastLevelAndStayAsTrained) {
    View(user->GetZovurari(1));
    EXPECT_EQ(TextOf("Advantages"), Text("character_rowan_strength"));
    Click({"SkillTab"});
    EXPECT_EQ(TextOf("SkillInfo"), user->GetZovurari(1)->PassiveSkill->Explication());
    // The passive skill, shown first, has its text ready and needs no question to the battle side.
    EXPECT_EQ(bus.Count(Call_Info_GetSkillValue), 0);

    const auto items = FindActive("SkillScroll")->GetComponentsInChildren<UICollection_CharacterInfo_SkillListItem>();
    ASSERT_EQ(items.Count(), 9);
    items[7]->OnClick();
    StepFrames(3);
    const auto request = bus.Last(Call_Info_GetSkillValue).As<Msg_BattleGetSkillValue>();
    // The question is for level 6, the last one, although the player has trained the skill to
    // level 1. The next check makes sure that the player's own skill was not raised for the
    // display.
    EXPECT_THAT((std::array{request->SkillID, request->SkillLevel, request->SkillRank}), ElementsAre(102, 6, 3));
    EXPECT_EQ(user->GetZovurari(1)->Active2Skill->Level, 1);
    // Nobody answers the question here, so the test calls the callback itself to see that the text
    // reaches the view.
    request->Callback("filled in");
    EXPECT_EQ(TextOf("SkillInfo"), "filled in");
}

TEST_F(Collection, AClipPlaysOnlyForItsOwnedCharacterAndAlwaysFreesTheInput) {
    View(Character(8, 0));
    Click({"Clip/Window"});
    EXPECT_EQ(bus.Count(Call_CollectionCharacterInfo_PlayCelAnimation), 0);

    Send(Call_CollectionCharacterInfo_SetZovurariData, Character(8, 1));
    Tap("Clip/Window");
    ASSERT_TRUE(StepUntil([] { return IsShown("CelAnimationImage"); }));
    StepSeconds(0.6f);
    TakePicture("collection-clip");
    // A second clip is asked for while the first is playing. The check of the payloads below shows
    // that it never began.
    Send(Call_CollectionCharacterInfo_PlayCelAnimation, "another");
    ASSERT_TRUE(StepUntil([] { return !IsShown("ClipPlayer/Back"); }));
    stage.Settle();
    EXPECT_THAT(bus.Payloads(Event_Battle_CelAnimation_Begin), ElementsAre(Any("cel_ally_sable_8")));

    // Character 1 is owned as well but has no clip, so the window for it must vanish.
    Send(Call_CollectionCharacterInfo_SetZovurariData, user->GetZovurari(1));
    EXPECT_FALSE(IsShown("Clip/Window"));

    // A clip that cannot be found must still end with the player closed, or its backdrop would
    // stay over the view.
    Send(Call_CollectionCharacterInfo_PlayCelAnimation, "no_such_clip");
    stage.Settle();
    EXPECT_FALSE(IsShown("ClipPlayer/Back"));
}
