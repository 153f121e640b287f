/*
 * Fills the character and reward slots with values and checks which parts are shown, which sprites
 * and texts they carry and what a tap sends. The shown parts are compared as one string of child
 * names, so a part too many fails as surely as one that is missing. A slot is often filled several
 * times in a row, which also proves that nothing of the previous content stays behind.
 */
#include "game/content/ResourceLoad.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Tables.h"

using enum MessageID;
using FxGrade = UICommonRewardSlot::Type_FxGrade;

namespace {

// Puts both groups into one string with a bar between: "Burst5|Glow5" for one of each, "Burst3|"
// without an after-effect and "|" for none at all.
std::string ShownEffects(const Ref<UICommonRewardSlot>& slot) {
    return ShownChildren(slot->Window->FindChild("Fxs")) + "|" + ShownChildren(slot->Window->FindChild("AfterFxs"));
}

} // namespace

TEST(CharacterSlot, ShowsOnlyWhatTheCharacterHas) {
    AllowMissingContent();
    const auto slot = ShowWidget<UICommonCharacterSlot>("CharacterSlot");
    const auto parts = [&] { return ShownChildren(slot->GetGameObject()); };
    EXPECT_EQ(parts(), "SlotGround GradeFrame");

    slot->Set(50, 5, 2, 3, "kaida", true);
    EXPECT_EQ(parts(),
              "SlotGround CharacterImage LevelWindow GradeFrame GradeMark AwakenMark RebirthWindow LeaderMark");
    EXPECT_EQ(slot->Level->GetText(), "50");
    EXPECT_EQ(slot->CharacterImage->Sprite, ResourceLoad::GetCharacterPotraitImage("kaida"));
    // Grade 5 uses the sprite at index 4, and awakening 2 the one at index 1: the values count
    // from 1, the arrays from 0.
    EXPECT_EQ(slot->GradeFrame->Sprite, slot->GradeFrameSprites[4]);
    EXPECT_EQ(slot->AwakenMark->Sprite, slot->AwakenSprites[1]);
    EXPECT_EQ(ShownChildren(slot->RebirthWindow), "Rebirth1 Rebirth2 Rebirth3");

    // The short form must clear the marks, rebirths and leader sign of the fill before it. Level 0
    // hides the level window, and the frame goes back to the first sprite.
    slot->Set(0, "pip");
    EXPECT_EQ(parts(), "SlotGround CharacterImage GradeFrame");
    EXPECT_EQ(slot->GradeFrame->Sprite, slot->GradeFrameSprites[0]);

    // A 9 lies beyond the sprites for grade and awakening, so the frame and both marks are hidden
    // instead of reading past the arrays. The rebirth window stays.
    slot->Set(1, 9, 9, 9, "nobody", false);
    EXPECT_EQ(parts(), "SlotGround CharacterImage LevelWindow RebirthWindow");

    slot->SetDead(true);
    // Blanking takes the character's parts away but leaves the sign for dead on.
    slot->SetBlank();
    EXPECT_EQ(parts(), "SlotGround Dead GradeFrame");
}

TEST(CharacterSlot, ATeamFilledWhileHiddenKeepsItsMembers) {
    const auto team =
        MakeWidget<UICommonTeamInfo>(R"({ "+Team": { "template": "UI/Widgets/TeamInfo", "active": false } })");
    // Of these indices only 3 is one of the four slots; -1 and 4 must be passed over. The fill
    // happens before the team is first switched on, so it also has to survive the start of the
    // widgets.
    for (const int index : {-1, 3, 4}) team->Set(index, 7, 3, 0, 0, "rowan", false);
    team->GetGameObject()->SetActive(true);
    for (int index = 0; index < 4; ++index) EXPECT_EQ(IsShown(team->InfoSlots[index]->CharacterImage), index == 3);
}

TEST(RewardSlot, WritesTheCount) {
    const auto slot = ShowWidget<UICommonRewardSlot>("RewardSlot");
    // A count of 1 is written only with smallVisible and a 0 only with zeroVisible, then in red. A
    // negative count stays blank even with both flags set, and 12345 needs neither flag and gets
    // its comma.
    const struct {
        int count;
        bool zeroVisible, smallVisible;
        const char* seen;
        Color color = Color::White;
    } cases[] = {{1, false, false, ""}, {1, false, true, "1"}, {0, true, true, "0", {1, 0, 0, 1}},
                 {0, false, true, ""},  {-3, true, true, ""},  {12345, false, false, "12,345"}};
    for (const auto& c : cases) {
        // One slot serves all the cases, so the red of the written 0 must be taken back by the
        // next fill.
        slot->Set(ID_Currency::Gold, 0, c.count, c.zeroVisible, c.smallVisible);
        EXPECT_EQ(slot->Count->IsEnabled() ? slot->Count->GetText() : "", c.seen) << c.count;
        EXPECT_EQ(slot->Count->GetColor(), c.color) << c.count;
    }
}

TEST(RewardSlot, ChoosesThePictureAndThePlateByKind) {
    // Grade 3 of rowan has a plate sprite, at index 2. Grade 9 of pip is out of range on purpose
    // and must leave the plate without a sprite.
    SetTable<Table_Character>({"id,image_key,image_id,grade", "1,rowan,1,3", "2,pip,2,9"});
    const auto slot = ShowWidget<UICommonRewardSlot>("RewardSlot");
    const auto show = [&](int kind, int id) {
        slot->Set(kind, id, 1);
        return ShownChildren(slot->Window);
    };
    EXPECT_EQ(show(ID_Currency::ZovurariPiece, 1), "AfterFxs ZovuryeImage Count Fxs");
    EXPECT_EQ(slot->ZovuryeImage->Sprite, ResourceLoad::GetZovurariPieceImage("rowan"));
    EXPECT_EQ(slot->ZovuryeImageGrade->Sprite, slot->Sprites_Grade[2]);
    EXPECT_EQ(show(ID_Currency::Zovurari, 1), "AfterFxs CharacterSlot Count Fxs");
    EXPECT_EQ(show(ID_Currency::Gold, 0), "AfterFxs Back Icon Count Fxs");
    // There is no character 77 in the table, so the slot falls back to the plain plate without a
    // picture.
    EXPECT_EQ(show(ID_Currency::Zovurari, 77), "AfterFxs Back Count Fxs");
    EXPECT_EQ(show(ID_Currency::ImmediatelyBox, 1), "AfterFxs Back Count Fxs");

    show(ID_Currency::ZovurariAvatar, 2);
    EXPECT_EQ(slot->ZovuryeImage->Sprite, ResourceLoad::GetZovurariTokenImage("pip"));
    EXPECT_FALSE(slot->ZovuryeImageGrade->Sprite);

    // This choice must outlast the next fill, which would otherwise bring the plate back for gold.
    slot->SetEnableBack(false);
    EXPECT_EQ(show(ID_Currency::Gold, 0), "AfterFxs Icon Count Fxs");
}

TEST(RewardSlot, FilledWhileHiddenItKeepsItsPlate) {
    const auto slot =
        MakeWidget<UICommonRewardSlot>(R"({ "+Slot": { "template": "UI/Widgets/RewardSlot", "active": false } })");
    // A piece has a plate of its own and hides Back. Since this happens before the slot is first
    // switched on, the hidden state must not be mistaken for the slot's own setting, or gold would
    // be left without its plate.
    slot->Set(ID_Currency::ZovurariPiece, 1, 5);
    slot->GetGameObject()->SetActive(true);
    slot->Set(ID_Currency::Gold, 0, 5);
    EXPECT_TRUE(IsShown(slot->Back));
}

TEST(RewardSlot, AppearsAfterItsDelayAlsoWhilePaused) {
    const auto slot = ShowWidget<UICommonRewardSlot>("RewardSlot");
    const BusLog bus;
    Time::SetScale(0);
    // Position 3 appears between 0.25 and 0.35 seconds after the call. Game time stands still
    // here, so the delay must not depend on it.
    slot->PlayAnimation(3, FxGrade::Epic);
    StepSeconds(0.25f);
    EXPECT_FALSE(IsShown(slot->Window));
    StepSeconds(0.1f);
    EXPECT_TRUE(IsShown(slot->Window));
    EXPECT_EQ(ShownEffects(slot), "Burst5|Glow5");
    StepSeconds(0.5f);
    // The entrance scales the window, and it has to end at exactly full size.
    EXPECT_EQ(slot->Window->GetTransform()->GetLocalScale().x, 1);
    EXPECT_EQ(bus.Count(Call_Audio_PlayFX), 1);

    // None still gets a burst but no glow, Noraml adds the glow, and the cast value 7 matches no
    // effect and shows nothing.
    const std::pair<FxGrade, const char*> grades[] = {{FxGrade::None, "Burst3|"},
                                                      {FxGrade::Noraml, "Burst3|Glow3"},
                                                      {FxGrade::Unique, "Burst4|Glow4"},
                                                      {FxGrade(7), "|"}};
    for (const auto& [grade, effects] : grades) {
        slot->Set(ID_Currency::Gold, 0, 1);
        // Position 0 has no delay, so the effects are checked without stepping time.
        slot->PlayAnimation(0, grade);
        EXPECT_EQ(ShownEffects(slot), effects);
    }
}

TEST(RewardSlot, MarksTheNextRewardWithOneEffect) {
    const auto slot = ShowWidget<UICommonRewardSlot>("RewardSlot");
    // Off before it was ever on, then on twice, then off. The effect is made once and reused: two
    // children remain, the window and the effect, which is switched off.
    for (const bool enable : {false, true, true, false}) slot->EnableRewardFX(enable);
    EXPECT_EQ(slot->GetGameObject()->GetChildCount(), 2);
    EXPECT_EQ(ShownChildren(slot->GetGameObject()), "Window");

    ExpectError("EnableRewardFX NULL!!");
    const auto bare = ShowWidget<UICommonRewardSlot>("RewardSlot");
    // With no effect object to copy, the call must report the expected error and carry on.
    bare->FxRewardGetObject = nullptr;
    bare->EnableRewardFX(true);
}

TEST(RewardSlot, ATapAsksForTheExplanationOfAllButBoosters) {
    const auto slot = ShowWidget<UICommonRewardSlot>("RewardSlot");
    const BusLog bus{Call_UI_Push_Popup, Call_UI_MessageAfterPush};
    slot->Set(ID_Currency::Booster, 1, 1);
    Tap("RewardSlot");
    // Waits before looking, so that a message sent with a delay would be caught as well.
    StepSeconds(0.6f);
    EXPECT_TRUE(bus.All().empty());

    slot->Set(ID_Currency::Item, 1001, 1);
    Tap("RewardSlot");
    EXPECT_EQ(bus.Last(Call_UI_Push_Popup), Any("UIItemInfo"));
    // The popup is asked for by name only; what it should explain travels in this second message,
    // which is delivered after the push.
    const auto asked = bus.Last(Call_UI_MessageAfterPush).As<Msg_DeliveryData>()->SendMessageData.As<Msg_ItemInfo>();
    // The currency kind Item arrives as the number 6, next to the item's own id.
    EXPECT_EQ(std::pair(asked->CurrentcyID, asked->ItemID), std::pair(6, 1001));
}
