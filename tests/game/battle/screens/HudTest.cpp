/*
 * Plays battles through bus messages, taps and stepped frames, and checks what the battle's
 * screens show of them. Most tests share a fixture that logs in, starts a battle and waits for the
 * player's turn; they then send a message on the bus, or hand it to one listener with
 * DirectMessage, and step time before reading widgets by name. A parameterised test plays a battle
 * to defeat once per language and checks that the texts fit. The last two build their own
 * surroundings, for the question of who begins and for the loading of a story battle.
 */
#include "engine/anim/Skeleton.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/screens/bars/InfoBars.h"
#include "game/battle/screens/bars/UIBattleHpBar.h"
#include "game/battle/screens/detail/SkillLists.h"
#include "game/battle/screens/directions/StageDirections.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/LayerInfo.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StoryTables.h"
#include "tests/support/Battle.h"
#include "tests/support/Game.h"
#include "tests/support/Hands.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using enum MessageID;

namespace {

// The battle is built by the member initialisers and then played on in the constructor body, so
// each test starts at the player's turn with two frames stepped for the bars to settle.
class Hud : public testing::Test {
protected:
    Hud() {
        TextManager::ChangeLanguage(TextManager::Language::EN, true);
        battle.PlayToPlayersTurn();
        StepFrames(2);
    }

    // The two frames let the bars take in the condition, so callers can read widgets straight
    // away.
    static void Apply(const Ref<Msg_BattleCharacterCondition>& request) {
        Send(Call_Battle_SetCharacterContition, request);
        StepFrames(2);
    }

    // The strength counts in hundredths of a percent and loses its fraction when shown: 1550
    // appears as "15%" in the detail view.
    static void Strengthen(const Ref<BattleCharacter>& hero, const String& name) {
        Apply(New<Msg_BattleCharacterCondition_Stat>(name, Type_Condition::attack_up, hero, hero, 1550, false, 4, ""));
    }

    // Matches by the fighter object itself, so it also tells apart two fighters with the same
    // data. It needs an active BarController, and it suits only fighters whose bar is of the
    // normal kind.
    static Ref<UIBattleCharacterInfoBar_Normal> BarOf(const Ref<BattleCharacter>& fighter) {
        const auto bars = FindActive("BarController")->GetComponent<BattleCharacterInfoBarController>()->InfoBars();
        return bars.Find([&](const auto& bar) { return bar->Character() == fighter; })
            .As<UIBattleCharacterInfoBar_Normal>();
    }

    // Members are initialised in the order of their declaration, so the login is over before the
    // battle is built. Keep this one first.
    const Ref<Data_User> user = LogInOffline();
    Battle battle{TeamOf({1, 2, 3, 4}, 3), 1022};
};

TEST_F(Hud, ABarShowsALossAtOnceAndItsTrailFollowsOnRealTime) {
    const auto hero = battle.Ally(0);
    const Ref<UIBattleHpBar> bar = BarOf(hero)->HpBar1;
    const float full = bar->Bar->GetWidth();
    // With the game paused, whatever still moves below has to run on real time.
    TimeManager::Pause();
    // Multiplying before dividing keeps the rounding of whole numbers to a single point at most:
    // with 1005 health the loss is 603, which leaves 402.
    hero->AddHP(-hero->MaxHp() * 6 / 10, nullptr);
    StepSeconds(0.25f);
    EXPECT_NEAR(bar->Bar->GetWidth(), full * 0.4f, 0.5f);
    EXPECT_EQ(bar->Bars[0]->Sprite, bar->BarSprites[1]);
    EXPECT_EQ(bar->DamageBar->GetWidth(), full);
    // Together with the quarter second above this makes 0.95 seconds since the loss, by when the
    // trail has caught up with the bar.
    StepSeconds(0.7f);
    EXPECT_EQ(bar->DamageBar->GetWidth(), bar->Bar->GetWidth());

    // Healing by the whole maximum from 40% would overshoot to 140%; both the cap and the trail's
    // jump are covered by the comparison with the full width.
    hero->AddHP(hero->MaxHp(), nullptr);
    StepFrames();
    EXPECT_EQ(bar->DamageBar->GetWidth(), full);
}

TEST_F(Hud, TheShieldsLayoutLastsAsLongAsAnyShieldAndKeepsTheHealth) {
    const auto hero = battle.Ally(0);
    const auto bar = BarOf(hero);
    for (const char* name : {"first", "second"})
        Apply(New<Msg_BattleCharacterCondition_Shield>(name, Type_Condition::shield_damage, hero, hero, 100, 5, ""));
    hero->AddHP(-hero->MaxHp() / 2, nullptr);
    // The second shield is the last condition applied, so the last payload is its own. Sending it
    // back as unapplied reports the end of one shield while the first must still hold the layout.
    const auto shields = battle.bus.Payloads(Event_Battle_ConditionAppy);
    Send(Event_Battle_ConditionUnapplied, shields.back());
    StepFrames();
    EXPECT_TRUE(bar->ShieldBarWindow->IsActive());

    hero->RemoveCondition(Type_Condition::shield_damage);
    StepFrames();
    EXPECT_TRUE(bar->NormalBarWindow->IsActive());
    // The loss of half the health came while the shield layout was up, so this shows that the
    // normal bar has kept up although it was not the one on view.
    EXPECT_NEAR(bar->HpBar1->FillAmount(), 0.5f, 0.01f);
}

TEST_F(Hud, ConditionsThatDoNotFitTakeTurnsAndLiftTheComingCards) {
    const auto monster = battle.Monster(0);
    const auto bar = BarOf(monster);
    const float rest = bar->PrevCardsTransform->GetLocalPosition().y;
    // Collects the sizes of the active pages over 70 frames instead of looking once, since pages
    // that take turns are not on view together. A set drops the repeats, so only the different
    // sizes remain.
    const auto pagesSeen = [&] {
        std::set<int> sizes;
        for (int frame = 0; frame < 70; ++frame, StepFrames())
            for (const auto& page : bar->ConditionPageList)
                if (page->IsActive()) sizes.insert(page->GetChildCount());
        return sizes;
    };
    // Six conditions with names of their own, "0" to "5", fill exactly one page.
    for (int count = 0; count < 6; ++count) Strengthen(monster, std::to_string(count));
    EXPECT_EQ(pagesSeen(), std::set{6});
    EXPECT_EQ(bar->PrevCardsTransform->GetLocalPosition().y, rest + 48);
    Strengthen(monster, "seventh");
    // The seventh opens a second page, so sizes 6 and 1 both turn up. The extra parentheses keep
    // the preprocessor from taking the comma in the braces for one between macro arguments.
    EXPECT_EQ(pagesSeen(), (std::set{1, 6}));
}

TEST_F(Hud, MonstersShowTheirComingCardsUntilTheyHavePlayedThem) {
    const auto shown = [&] {
        int count = 0;
        for (int index = 0; index < 3; ++index)
            count += BarOf(battle.Monster(index))->PrevCardsTransform->GetComponentsInChildren<Image>().Count();
        return count;
    };
    EXPECT_GT(shown(), 0);
    // Filling all four slots completes the player's choice and lets the turn go on.
    for (int slot = 1; slot <= 4; ++slot) Tap(fmt::format("Slot{}/Place", slot));
    // The first turn to end is not the monsters', so this plays on until the payload of the last
    // such event names their group.
    do battle.PlayUntil(Event_Battle_EndTeamTurn);
    while (battle.bus.Last(Event_Battle_EndTeamTurn).As<int>() != CharacterGroupID::Monster);
    EXPECT_EQ(shown(), 0);
}

TEST_F(Hud, TheBossBarServesOneBossAfterTheOther) {
    const auto bar = FindActive("BossBar")->GetComponent<UIBattleCharacterInfoBar_Boss>();
    // Both rounds use the same bar object, so the second one shows that nothing of the first boss
    // is left in it.
    for (int round = 0; round < 2; ++round) {
        const auto boss = battle.Monster(0).As<BattleCharacterMonster>();
        // The stage's monster is made a boss by hand, before the bar hears of it, because the bar
        // is handed the fighter itself in the message.
        boss->BossType = Type_Boss::Main;
        bar->DirectMessage(Event_Battle_CreatedMonster, nullptr, boss);
        bar->DirectMessage(Event_Battle_AllMonsterAearDirectionEnd, nullptr, nullptr);
        StepSeconds(0.6f);
        EXPECT_EQ(TextOf("BossNameText"), boss->Data->Name());
        // A full bar is 4 narrower than its frame. In the second round this also proves that the
        // bar was filled again after the first boss died.
        EXPECT_EQ(bar->HpBar1->Bar->GetWidth(), bar->HpBar1->GetTransform()->GetWidth() - 4);
        boss->ForceDeath();
        StepSeconds(1);
        EXPECT_FALSE(IsShown("BossNameText"));
    }
}

TEST_F(Hud, TheTotalCountsOneCardsDamageToTheOtherSide) {
    const auto counter = FindActive("DamageDealt")->GetComponent<MessageListener>();
    // Gives one blow to the counter and reports what it shows 0.4 seconds later, with "hidden"
    // standing for no sum at all.
    const auto hit = [&](const Ref<BattleCharacter>& target, int damage) {
        const auto info = New<Msg_BattleDamgeInfo>();
        info->Target = target;
        info->Damage = damage;
        counter->DirectMessage(Event_Battle_CharacterSkillDamage, nullptr, info);
        StepSeconds(0.4f);
        return IsShown("DamageDealt/Sum") ? TextOf("DamageDealt/Sum") : "hidden";
    };
    EXPECT_EQ(hit(battle.Monster(0), 1200), "1,200");
    EXPECT_EQ(hit(battle.Ally(0), 50), "hidden");
    // The sum goes on from the monsters' earlier blow, 1200 + 800; the 50 dealt to the ally hid it
    // but was neither added nor a reason to start again.
    EXPECT_EQ(hit(battle.Monster(1), 800), "2,000");
    counter->DirectMessage(Event_Battle_EndTurn, nullptr, nullptr);
    // The end of the turn has cleared the sum, otherwise this would read "2,007".
    EXPECT_EQ(hit(battle.Monster(1), 7), "7");
}

TEST_F(Hud, TheRewardCounterAddsUpGoldAndGivesEachGradeOfBoxOneSlot) {
    const auto counter = FindActive("RewardInfo")->GetComponent<MessageListener>();
    const auto monster = battle.Monster(0).As<BattleCharacterMonster>();
    monster->RewardGold = 400;
    // One monster is reported dead four times, so the gold adds up to 4 * 400. Grade 0 stands for
    // no box, and grade 2 comes twice to show that equal boxes share a slot.
    for (const int grade : {2, 0, 1, 2}) {
        monster->RewardBoxGrade = grade;
        counter->DirectMessage(Event_Battle_DeadMonster, nullptr, monster);
    }
    EXPECT_EQ(TextOf("RewardInfo/GoldValue"), "1,600");
    // The two counts are joined as text: "2" for the boxes of grade 2 and "1" for that of grade 1.
    EXPECT_EQ(TextOf("Box1/Count") + TextOf("Box2/Count"), "21");
    EXPECT_FALSE(IsShown("Box3"));
    StepSeconds(0.5f);
    TakePicture("hud/boxes");
}

TEST_F(Hud, TheMegaphoneStaysWithTheFirstSpeakerUntilItHasPlayed) {
    // A megaphone still playing from the battle's start would keep both speakers below out, so the
    // test first waits for it to close.
    ASSERT_TRUE(StepUntil([] { return !IsShown("Megaphone/Window"); }));
    Send(Call_Battle_ShowMegaphone, battle.Ally(0));
    Send(Call_Battle_ShowMegaphone, battle.Ally(3));
    StepSeconds(0.4f);
    TakePicture("hud/megaphone");
    // Only the horizontal place is compared; it tells the first speaker from the second, whose
    // request came while the window was taken.
    const Vector3 mouth =
        battle.Ally(0).As<BattleCharacterSpine>()->GetBoneWorldPosition(BattleCharacterSpine::Bone_Head_Front);
    EXPECT_NEAR(FindActive("Megaphone/Window")->GetTransform()->GetPosition().x, mouth.x, 0.01f);
    EXPECT_TRUE(StepUntil([] { return !IsShown("Megaphone/Window"); }));
}

TEST_F(Hud, ThePausePopupGivesBackItsOwnPauseOnceHoweverItIsClosed) {
    Tap("SpeedUp");
    EXPECT_EQ(Time::GetScale(), 1.4f);
    for (const bool byKey : {false, true}) {
        Tap("Buttons/Pause");
        // The popup is asked for a second time while it is already opening. It may still hold only
        // one pause, which the counting below brings to light.
        Send(Show_Battle_Pause);
        StepSeconds(1);
        EXPECT_EQ(Time::GetScale(), 0);
        EXPECT_FALSE(IsShown("SkipMatch"));

        // Two pauses are now held, the popup's and this one. Closing the popup must leave one, so
        // the scale stays 0; the Resume below then leaves none and the chosen 1.4 comes back. A
        // popup that gave back two would fail at the first of these checks, one that had taken two
        // at the second.
        TimeManager::Pause(); // somebody else's
        byKey ? PressKey(KeyCode::Escape) : Tap("Resume");
        StepSeconds(1);
        EXPECT_FALSE(IsShown("Resume"));
        EXPECT_EQ(Time::GetScale(), 0);
        TimeManager::Resume();
        EXPECT_EQ(Time::GetScale(), 1.4f);
    }
}

TEST_F(Hud, NothingPausesABattleThatIsDecided) {
    battle.SetAutoPlay(true);
    battle.PlayUntil(Event_Battle_EnterLastPhase);
    battle.PlayToPlayersTurn();
    // The list is copied because a death may change it while the loop is still running.
    for (const auto& monster : battle.fighters->GetCharacterList(CharacterGroupID::Monster).Copy())
        monster->ForceDeath();
    StepFrames();
    Send(Show_Battle_Pause); // before anybody has been told
    battle.PlayUntil(Event_Battle_BeginFinishAction);
    // Each round looks for the popup before it presses the key, so the effect of the last press is
    // covered by the battle going on to its success.
    for (int press = 0; press < 3; ++press) {
        StepSeconds(1);
        EXPECT_FALSE(IsShown("GiveUp"));
        PressKey(KeyCode::Escape);
    }
    battle.PlayUntil(Event_Battle_GameResult_Success);
}

TEST_F(Hud, TheTipHoldsTheGameUntilItIsTappedAndComesOnce) {
    const auto tip = FindActive("Overlay/Tooltip")->GetComponent<MessageListener>();
    // Marks the tip as not yet shown, whatever was saved before.
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 0);
    tip->DirectMessage(Event_Battle_StagePhaseNumber, nullptr, 1);
    StepSeconds(0.8f);
    EXPECT_EQ(Time::GetScale(), 0);
    Tap("Tooltip/Window");
    // Back at 1, which means that the tip took a single pause and returned it.
    EXPECT_EQ(Time::GetScale(), 1);
    tip->DirectMessage(Event_Battle_StagePhaseNumber, nullptr, 2);
    EXPECT_EQ(Time::GetScale(), 1);
}

TEST_F(Hud, TheDetailViewShowsAHeldFighterAndPutsItBack) {
    const auto hero = battle.Ally(0);
    const Vector3 place = hero->GetTransform()->GetLocalPosition();
    // Taken before the view opens, so that the same object can be followed to the view's layer and
    // back to its parent.
    const Ref<GameObject> bar = BarOf(hero)->GetGameObject();
    Strengthen(hero, "");
    HoldFighter(hero);
    EXPECT_EQ(TextOf("Character/Name"), hero->Data->Name());
    // Only the attack was strengthened, so only the attack has an addition; the defence field
    // stays empty.
    EXPECT_THAT(TextOf("AttackAbility_Add"), testing::StartsWith("+"));
    EXPECT_EQ(TextOf("DefenceAbility_Add"), "");
    EXPECT_EQ(bar->GetLayer(), LayerInfo::Detail02);

    const auto items = FindActive("ZovurariSkill")->GetComponentsInChildren<UIBattleDetailInfo_SkillListItem>();
    ASSERT_EQ(items.Count(), 7);
    // Kept for comparison, since clicking another skill has to replace this text by a different
    // one that is not empty either.
    const std::string firstRank = TextOf("SkillInfo");
    items[2]->OnClick();
    FindActive("Buffs/Content")->GetComponentInChildren<UIButtonBase>()->OnClick();
    StepFrames(4);
    EXPECT_NE(TextOf("SkillInfo"), firstRank);
    EXPECT_NE(TextOf("SkillInfo"), "");
    EXPECT_THAT(TextOf("ui_battle_tap_condition"), testing::HasSubstr("15%"));
    EXPECT_EQ(FindActive("Debuffs/Content")->GetChildCount(), 0);

    PressKey(KeyCode::Escape);
    StepSeconds(1);
    EXPECT_FALSE(IsShown("Character/Name"));
    EXPECT_EQ(hero->GetTransform()->GetLocalPosition(), place);
    EXPECT_EQ(hero->GetGameObject()->GetLayer(), LayerInfo::Player);
    EXPECT_EQ(bar->GetParent(), FindActive("BarController"));

    // Monsters go through the same view, and opening it again also shows that the first closing
    // left it usable.
    HoldFighter(battle.Monster(0));
    EXPECT_NE(TextOf("SkillInfo"), "");
}

TEST_F(Hud, TheDetailViewExplainsEachKindOfConditionWithItsNumbers) {
    using enum Type_Condition;
    const auto hero = battle.Ally(0);
    const auto endurance = New<Msg_BattleCharacterCondition_Mix>("", mix_stat_def_up, hero, hero, 5, "", "", "", "");
    // A mixed condition carries its parts in itself, so they have to be added before it is sent.
    endurance->Add(defence_physical_up, 2400);
    Apply(endurance);
    Apply(New<Msg_BattleCharacterCondition_Additive>("", damage_down, hero, hero, 3190, false, 4, ""));
    Apply(New<Msg_BattleCharacterCondition_Shield>("", shield_damage, hero, hero, 777, 3, ""));
    Apply(New<Msg_BattleCharacterCondition_Dot>("", recovery_dot, hero, hero, 88, false, 2, ""));
    Apply(New<Msg_BattleCharacterCondition_Posture>("", reflect, hero, hero, 1500, 6, ""));
    // The view is opened after all five conditions are in place, so their signs stand in the order
    // of application, which the expected list relies on.
    HoldFighter(hero);

    std::vector<std::string> explanations;
    for (const auto& sign : FindActive("Buffs/Content")->GetComponentsInChildren<UIButtonBase>()) {
        sign->OnClick();
        StepFrames(2);
        explanations.push_back(TextOf("ui_battle_tap_condition"));
    }
    using testing::ContainsRegex;
    // Each pattern looks for the strength first and the duration after it. Percentages lose their
    // fraction: 2400 reads 24%, 3190 reads 31% and not 32%. The shield's 777 and the recovery's 88
    // are plain points, and of the reflection only the duration is checked.
    EXPECT_THAT(explanations,
                testing::ElementsAre(ContainsRegex("24%.*5"), ContainsRegex("31%.*4"), ContainsRegex("777.*3"),
                                     ContainsRegex("88.*2"), ContainsRegex("6")));
    EXPECT_THAT(explanations, testing::Each(testing::Not(testing::HasSubstr("@"))));
}

TEST_F(Hud, TheFighterOfTheDetailViewStandsInItsLightOnEveryScreen) {
    const auto hero = battle.Ally(0);
    // An ordinary wide screen, a nearly square one and an extra wide one. The fighter is placed by
    // a camera and the light by the layout, so they could drift apart when the proportions change.
    for (const auto& [width, height] : {std::pair(1280, 720), {1024, 768}, {1560, 720}}) {
        Display::SetNativeSize(width, height);
        StepFrames(2);
        HoldFighter(hero);
        const auto camera = FindActive("DetailCamera")->GetComponent<Camera>();
        const Vector2 feet = camera->WorldToScreen(hero->GetTransform()->GetPosition());
        EXPECT_LT((feet - MiddleOf("LeftFx")).Length(), 10) << width;
        PressKey(KeyCode::Escape);
        // Gives the view time to close, so that the next size opens it afresh.
        StepSeconds(1);
    }
}

TEST_F(Hud, TheDetailViewShowsAGiantWhole) {
    const auto giant = battle.Monster(0);
    // Scaled from its present size, so a monster that is already larger than normal still becomes
    // three times as big.
    giant->GetTransform()->SetLocalScale(giant->GetTransform()->GetLocalScale() * 3);
    Send(Call_Tutorial_ShowDetailView, giant);
    StepSeconds(1);
    const auto camera = FindActive("DetailCamera")->GetComponent<Camera>();
    // A monster stands in the right-hand light, an ally in the left-hand one. The feet must stay
    // there however far the giant has been shrunk or moved.
    EXPECT_LT((camera->WorldToScreen(giant->GetTransform()->GetPosition()) - MiddleOf("RightFx")).Length(), 10);
    // Screen heights grow upwards, so the head has to end more than 44 below the middle of the
    // name.
    EXPECT_LT(camera->WorldToScreen(giant->HeadPos->GetPosition()).y, MiddleOf("Character/Name").y - 44);
}

TEST_F(Hud, AHoldThatSlidesOffOrComesOutOfTurnOpensNothing) {
    PressAt(BodyOnScreen(battle.Ally(0)));
    StepSeconds(0.3f);
    // The pointer moves by a distance, not to a place, hence the difference. It leaves the ally
    // after 0.3 seconds, before the hold has opened anything, and then rests on the monster for
    // longer than a hold takes.
    MovePointer(BodyOnScreen(battle.Monster(0)) - BodyOnScreen(battle.Ally(0)));
    StepSeconds(1);
    ReleasePointer();
    // With all slots filled the player's turn is over, so the complete hold that follows comes out
    // of turn. The count at the end covers both attempts.
    for (int slot = 1; slot <= 4; ++slot) Tap(fmt::format("Slot{}/Place", slot));
    HoldFighter(battle.Ally(0));
    EXPECT_EQ(battle.bus.Count(Event_BattleDetail_Show), 0);
}

TEST_F(Hud, TheWipeStaysShutOnlyWhenItIsToldTo) {
    const auto direction = FindActive("InGameUI")->GetComponentInParent<UIBattleStageDirection>();
    // Plays one wipe to its end event and tells whether its effect is still on the screen.
    const auto wipe = [&](MessageID call, const Any& stays, MessageID end) {
        direction->DirectMessage(call, nullptr, stays);
        battle.PlayUntil(end);
        return direction->ScreenFx->GetGameObject()->IsActive();
    };
    // Only this call passes true, so only it leaves the screen covered. The next one has to open
    // that cover again, and the last shuts without staying.
    EXPECT_TRUE(wipe(Call_Battle_ScreenIn, true, Event_Battle_ScreenIn_End));
    TakePicture("hud/wipe");
    EXPECT_FALSE(wipe(Call_Battle_ScreenOut, nullptr, Event_Battle_ScreenOut_End));
    EXPECT_FALSE(wipe(Call_Battle_ScreenIn, nullptr, Event_Battle_ScreenIn_End));
}

class LostBattle : public testing::TestWithParam<TextManager::Language> {
protected:
    // The language goes into the picture's name, as in "hud/blow-EN", so the runs do not overwrite
    // each other.
    static void Look(std::string_view moment) {
        ExpectTextsFit();
        TakePicture(fmt::format("hud/{}-{}", moment, EnumName(GetParam())));
    }
};

TEST_P(LostBattle, ItsTextsFitFromTheBossToTheLastBlow) {
    LogInOffline();
    TextManager::ChangeLanguage(GetParam(), true);
    Battle battle(TeamOf({1, 34, 4, 3}, 30, 5), 1022);
    battle.PlayToPlayersTurn();
    // A fixed hand makes sure that card 0 can be held and that tapping card 2 asks for a target.
    SetHand("a1 b1 C1 d2 D3 b! A1");
    PressOn(CardAt(0));
    StepSeconds(0.7f);
    Look("held-card");
    ReleasePointer();
    TapCard(2);
    Look("whom-to-heal");
    Tap("TargetSelection/Hero1");
    HoldFighter(battle.Ally(1));
    Look("hero");
    PressKey(KeyCode::Escape);
    StepSeconds(1);

    // The message goes to the stage direction alone. It then compares a single fighter of level 1
    // with the stage and lets the enemy begin, while the battle itself goes on with its real team.
    const auto direction = FindActive("InGameUI")->GetComponentInParent<UIBattleStageDirection>();
    const auto weaker = New<Msg_BattleStageReady>();
    weaker->AllyTeamData = TeamOf({2}, 1);
    weaker->StageData = battle.ready->StageData;
    direction->DirectMessage(Call_Battle_Stage_Ready, nullptr, weaker);
    battle.SetAutoPlay(true);
    battle.PlayUntil(Evnet_Battle_TurnDecision);
    StepSeconds(0.6f);
    Look("enemy-first");

    battle.PlayUntil(Event_Battle_CharacterSkillDamage);
    StepSeconds(0.2f);
    Look("blow");
    Display::SetNativeSize(1024, 768);
    StepFrames(2);
    Look("boss-on-a-tablet");
    // The usual size is restored before the defeat is pictured.
    Display::SetNativeSize(1280, 720);
    // Counting down keeps the lower indexes right even if the dead leave the list.
    for (int index = 3; index >= 0; --index) battle.Ally(index)->ForceDeath();
    battle.PlayUntil(Event_Battle_BeginFinishAction);
    StepSeconds(0.8f);
    Look("defeat");
}

INSTANTIATE_TEST_SUITE_P(Hud, LostBattle,
                         testing::Values(TextManager::Language::CN, TextManager::Language::EN,
                                         TextManager::Language::KO),
                         [](const auto& info) { return std::string(EnumName(info.param)); });

TEST(StageDirection, AgainstABossTheMonstersBeginOnlyIfTheyAreStronger) {
    LogInOffline();
    // The stage's power equals the team's in the first round and exceeds it by one in the second.
    // A tie goes to the allies.
    for (const int lead : {0, 1}) {
        const auto team = TeamOf({1, 2, 3, 4}, 30);
        Battle battle(team, New<Data_Stage>(1011, "Map_Forest", "ai_pve_enemy_base#ai_pve_enemy_base",
                                            team->Power() + lead, 1, 1, 0, Type_Stage::Beginner));
        battle.PlayToPlayersTurn();
        EXPECT_EQ(battle.bus.Count(Evnet_Battle_TurnDecision), 0);
        EXPECT_EQ(battle.bus.Count(Event_Battle_BeginePhaseNotice), 1);
        EXPECT_FALSE(IsShown("AutoPlay")); // the stage has no row

        // The decision does not fall in the opening phase, as the count of 0 shows, so the battle
        // plays itself until it does.
        battle.SetAutoPlay(true);
        battle.PlayUntil(Evnet_Battle_TurnDecision);
        battle.PlayUntil(Event_Battle_BeginTeamTurn);
        EXPECT_EQ(battle.bus.Last(Event_Battle_BeginTeamTurn).As<int>(),
                  lead ? CharacterGroupID::Monster : CharacterGroupID::Ally);
    }
}

TEST(StageLoading, PutsAStoryBattleTogetherAndHoldsGameAndInputMeanwhile) {
    ScreenStage stage;
    const auto cover = ShowTemplate("UI/Battle/StageLoading");
    // Has to listen before the loading starts, or the message that carries the finished battle
    // would be missed.
    BusLog bus;
    Send(Call_StoryBattle_LoadingStart, Table_Manager::Instance()->GetData<Table_Story_low>(3));
    StepFrames(2);
    // Somebody else's unlocking must not open the input while the loading still holds it.
    Send(Call_InputEvent_Unlock);
    EXPECT_FALSE(Pointer::IsEnabled());
    EXPECT_EQ(Time::GetScale(), 0);

    // The cover destroys itself when the loading is over, and its reference then tests as empty.
    ASSERT_TRUE(StepUntil([&] { return !cover; }));
    EXPECT_TRUE(Pointer::IsEnabled());
    EXPECT_EQ(Time::GetScale(), 1);
    const auto ready = bus.Last(Call_Battle_Stage_Ready).As<Msg_BattleStageReady>();
    EXPECT_EQ(ready->StageData->StageType, Type_Stage::StoryStage);
    EXPECT_EQ(ready->StageData->PhaseCount(), 3);
    const auto last = ready->AllyTeamData->GetCharacterDataByIndex(3);
    EXPECT_EQ(last->Level, 12);
    EXPECT_EQ(last->CurrentHp, last->MaxHp());
}

} // namespace
