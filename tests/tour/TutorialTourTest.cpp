/*
 * Plays the tutorial and the later guides by doing whatever the guide on the screen asks for.
 * Resume or EnterAtLevel brings a player to a starting point; Follow then steps frames, checks the
 * guide and calls Act, round after round, until a condition holds, and the other following helpers
 * are built on it. Two servers are in play: Resume and EnterAtLevel point the game at `_server`,
 * while tests that only call EnterLobby are checked against `_game.server`.
 */
#include "engine/scene/Scenes.h"
#include "engine/ui/Pointer.h"
#include "game/battle/BattleTypes.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/screens/results/BattleContentOpenCheck.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/MissionPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/tutorial/TutorialController_Lobby.h"
#include "game/screens/tutorial/UITutorial.h"
#include "game/tables/BattleTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/ContentOpening.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Frames.h"
#include "tests/support/Hands.h"
#include "tests/support/LogWatch.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Tables.h"
#include "tests/support/Taps.h"
#include "tests/tour/Steps.h"
#include "tests/tour/Tour.h"

using enum MessageID;

namespace {

Ref<TutorialDataManager> Tutorials() {
    return TutorialDataManager::Instance();
}

// Does not wait as Tap's callers do: the result says whether the target was shown, not whether the
// tap had an effect.
bool TryTap(const String& path) {
    if (!IsShown(path)) return false;
    TapAt(MiddleOf(path));
    return true;
}

class TutorialTour : public Tour {
protected:
    /// Starts the game anew, for a player of level 1 who has come as far as that group.
    void Resume(int group) {
        // The address must be set before the game starts, or it would not log in at `_server`. As
        // that server outlives the restart, Resume can be called again within a test to go on from
        // what it has recorded.
        _game.options.settings.Set("server", _server.GetUrl());
        _game.PlayToTitle();
        Tap("TouchToStart/StartButton");
        ASSERT_TRUE(StepWhileWaiting([] { return Tutorials()->IsTutorialPlay; }));
        TextManager::ChangeLanguage(TextManager::Language::EN, true);
        EXPECT_EQ(Tutorials()->CurrentTutorialID, group);
    }

    /// Logs in one who is through the first groups, and has that level.
    void EnterAtLevel(int level) {
        // 1008 is the mark that FollowThrough(7) waits for, so such a player has the first seven
        // groups behind them.
        _server.ChangeNewPlayers(fmt::format(R"({{"level": {}, "tutorials": [1008]}})", level));
        _game.options.settings.Set("server", _server.GetUrl());
        EnterLobby();
    }

    /// Does what is pointed at until `done` holds. No step may take long.
    void Follow(const std::function<bool()>& done) {
        Ref<Table_Tutorial> step;
        // `moves` counts the rounds spent on one step, not on the whole guide. A round is 15
        // frames, so a step may take 600 rounds, or 9,000 frames, before the test gives up.
        for (int moves = 0; !done(); ++moves) {
            // Remembers the current step and compares it with the one of the round before; a
            // change starts the count again at 0.
            if (std::exchange(step, Tutorials()->CurrentTutorial) != Tutorials()->CurrentTutorial) moves = 0;
            ASSERT_LT(moves, 600) << "held at step " << (step ? step->id : 0);
            for (int frame = 0; frame < 15; ++frame) {
                StepFrames();
                // Checked at each frame, as a gap of a single frame would slip through a check
                // made once a round.
                ExpectNoGap();
            }
            ASSERT_TRUE(StepWhileWaiting([] { return !IsShown("UINetLodingController/InputLock"); }));
            // Skipping a round still counts it, so a scene change that never ends is caught by the
            // limit above.
            if (IsShown("UISceneChangeAction/ScreenFx")) continue;
            // The 15 frames may have changed the step or fulfilled `done`, and a tap now would
            // carry the game past the point the caller waits for.
            if (!Pointer::IsEnabled() || step != Tutorials()->CurrentTutorial || done()) continue;
            if (_takesPictures && step && !step->guide_stringkey.IsEmpty()) {
                // Rounds 0 and 1 of a step with a text pass without a tap; in round 2 it is
                // pictured and then acted on.
                if (moves < 2) continue; // reading
                // `_seen` outlives a single Follow, so a step that is under way when the next
                // Follow begins is not pictured twice.
                if (std::exchange(_seen, step) != step) LookAtStep();
            }
            Act();
        }
    }

    /// Between two steps a tap would reach the screens beneath.
    void ExpectNoGap() {
        const Ref<Table_Tutorial> step = Tutorials()->CurrentTutorial;
        // While the pointer is disabled no tap can land, so a step that is not yet announced does
        // no harm.
        if (!Tutorials()->IsTutorialPlay || !step || !Pointer::IsEnabled()) return;
        // The guide has caught up when the last step announced on the bus is the current one.
        EXPECT_EQ(_game.bus.Last(Event_Tutorial_CurrentInfo), step) << "step " << step->id << " is still to be shown";
        if (step->start_event_key == "to_nameinput") EXPECT_TRUE(IsShown("ChangeButton2"));
    }

    // Relies on Follow having stored the step in `_seen`. Besides taking the picture, it checks
    // that each pointer on the screen has found its target.
    void LookAtStep() {
        Look(_seen->guide_stringkey.Str());
        for (const auto& pointer : Scenes::FindComponents<UITutorial_Pointer>())
            EXPECT_FALSE(pointer->IsLost()) << "step " << _seen->id << " points at no " << pointer->Target.Str();
    }

    // Runs from wherever the player is to the end of the group: FollowThrough(5) called in group 2
    // plays 2 to 5, and then waits until the server holds 1006.
    void FollowThrough(int group) {
        Follow([=] { return Tutorials()->FirstTutorialType > group; });
        ExpectRecorded(group + 1);
    }

    void ExpectRecorded(int group) {
        // The server may be told only after the screen has moved on, hence the wait instead of a
        // single look.
        EXPECT_TRUE(StepWhileWaiting([&] {
            return _server.GetPlayer("tutorials").As<List<Any>>().Exists([=](const Any& id) {
                return id.As<int>() == 1000 + group;
            });
        }));
    }

    // Does one thing a call, the first in this order that the screen asks for, and Follow calls
    // again for the next. If nothing matches, it does nothing and the step is waited out.
    static void Act() {
        if (IsShown("TutorialTouch")) return Tap("TutorialTouch");
        if (TryTap("Stage/TextBox")) return;
        if (IsShown("TutorialHold")) {
            PressOn("TutorialHold");
            StepSeconds(0.7f);
            return ReleasePointer();
        }
        if (IsShown("ChangeButton2")) {
            StepSeconds(0.5f);
            Tap("Input");
            TypeText("Tallow");
            Tap("ChangeButton2");
            // Without this wait the next round could find the button still there and type the name
            // a second time.
            ASSERT_TRUE(StepWhileWaiting([] { return !IsShown("ChangeButton2"); }));
            return;
        }
        if (IsShown("TutorialDrag")) {
            PressOn("TutorialDrag");
            StepSeconds(0.3f);
            MovePointer({0, -100}, 20);
            return ReleasePointer();
        }
        if (IsShown("card_drag")) {
            // What lies on top at the slot must belong to the guide, so the drag is tried only
            // after looking at what a finger would hit there.
            const List<Ref<GameObject>> hits = Pointer::Raycast(MiddleOf("Slot1/Place"));
            EXPECT_TRUE(hits.First()->IsWithin(FindActive("card_drag"))) << "a blank slot would pass the turn";
            return DragCard(3, 2);
        }
        const Ref<Table_Tutorial> step = Tutorials()->CurrentTutorial;
        if (step && step->guide_ui == "free") PlayFreely();
    }

    // Plays where the guide leaves the choice to the player, one tap a call. Buttons that lead on
    // come before the cards; without a hand of cards it taps near the middle of the screen.
    static void PlayFreely() {
        for (const char* button : {"OKButton", "WayOut", "EndTutorial", "Button_Exit", "Button_SKip", "Hero1"})
            if (TryTap(button)) return;
        if (!IsShown("AllyHand")) return TapAt({640, 400});
        const int place =
            PlayersHand()->ActiveCardList().FindIndex([](const auto& card) { return card && !card->IsLock(); });
        // If each card is missing or locked, the index is negative and the call passes without a
        // tap.
        if (place >= 0) TryTap(CardAt(place));
    }

    /// Plays the guide of a row of `Table_Contents_enter_info`, as a battle's result starts it.
    void FollowGuide(int row, Type_Navigation place) {
        SCOPED_TRACE(row);
        SetScreen(WindowUIName::Collection); // nobody is taken to where they are
        WaitFor("PicturesTab");
        StepSeconds(0.5f);
        ASSERT_TRUE(GoToGuide(row, place));
        FollowToItsEnd();
    }

    void FollowOpening(int content) {
        OpenContent(Table_Manager::Instance()->GetData<Table_Contents_open_info>(content));
        FollowToItsEnd();
    }

    void FollowFirstVisit(Type_Navigation place) {
        Send(Call_Navigation_Goto, place);
        FollowToItsEnd();
    }

    /// Of a guide that is about to begin.
    void FollowToItsEnd() {
        // Follow would return at once if the guide had not begun, and the test would pass without
        // playing it.
        ASSERT_TRUE(StepWhileWaiting([] { return Tutorials()->IsTutorialPlay; }));
        Follow([] { return !Tutorials()->IsTutorialPlay; });
        ExpectFree();
    }

    static void ExpectFree() {
        // The guide's layer may take a while to go and the pointer to come back, so both are
        // awaited together.
        EXPECT_TRUE(StepWhileWaiting([] { return Pointer::IsEnabled() && !IsShown("UITutorial"); }));
        EXPECT_FALSE(Tutorials()->IsTutorialPlay);
    }

    StandInServer _server{{"--newcomer"}};
    // Switched off, Follow acts without the reading pause, and the pointer check in LookAtStep is
    // left out too.
    bool _takesPictures = true;
    Ref<Table_Tutorial> _seen;
};

} // namespace

TEST_F(TutorialTour, ANewcomerFromTheTitleToTheFreeLobby) {
    Resume(1);
    FollowThrough(1);
    EXPECT_EQ(_game.bus.Count(Event_Battle_DeadAlly), 4);
    EXPECT_EQ(_game.bus.Count(Event_Battle_SkillAwakenActionBegin), 2);

    FollowThrough(5);
    EXPECT_EQ(_server.GetNumber("teams/0/hero_ids/2"), 4);
    EXPECT_EQ(_server.GetNumber("stages/90002/victory"), 1);
    EXPECT_EQ(_game.bus.Last(Event_Battle_CelAnimation_End).ToString(), "movie_tutorial_end");

    Follow([] { return IsShown("bag_use"); });
    EXPECT_EQ(_server.GetPlayer("name").ToString(), "Tallow");
    // Escape in the middle of the guide must not close the bag, so its tab is still expected a
    // second later.
    PressKey(KeyCode::Escape);
    StepSeconds(1);
    EXPECT_TRUE(IsShown("UseTab"));
    FollowThrough(7);
    ExpectFree();
    // The condition itself plays: each try makes a free move, steps ten frames and then gives the
    // value of the last expression, whether the exit is shown.
    ASSERT_TRUE(StepWhileWaiting([] { return PlayFreely(), StepFrames(10), IsShown("Button_Exit"); }));
    EXPECT_EQ(_server.GetNumber("items/6005"), 0);

    StepSeconds(2);
    Tap("Button_Exit");
    StepSeconds(1);
    PressKey(KeyCode::Escape);
    WaitFor("Calling");
    StepSeconds(1);
    Look("free");
}

TEST_F(TutorialTour, TheDreamsBossHasItsTurnHoweverLongTheLastBlowLasts) {
    _takesPictures = false;
    Resume(1);
    Follow([&] { return _game.bus.Count(Event_Battle_AllMonsterDead) > 0; });
    // From the last monster's fall until the boss's step, time runs twenty times slower, which
    // stretches the blow far beyond its usual length.
    Time::SetScale(0.05f);
    Follow([] { return Tutorials()->IsAtStep("stage1_boss"); });
    Time::SetScale(1);
    Follow([] { return !Tutorials()->IsAtStep("stage1_boss"); });
    EXPECT_EQ(_game.bus.Count(Event_Battle_DeadAlly), 3);
}

TEST_F(TutorialTour, QuitAtEachGroupItGoesOnFromThere) {
    _takesPictures = false;
    for (int group = 1; group <= 7; ++group) {
        SCOPED_TRACE(group);
        Resume(group);
        FollowThrough(group);
        // A failed ASSERT inside Resume or Follow only leaves that helper, so the loop has to stop
        // by itself.
        if (HasFailure()) return;
    }
    _game.PlayToLobby();
    ExpectFree();
}

TEST_F(TutorialTour, ARefusedBattleLetsThePlayerGo) {
    _takesPictures = false;
    _server.ChangeNewPlayers(R"({"tutorials": [1005]})");
    Resume(5);
    // Set once the group has begun but before its battle is asked for; the two log lines must be
    // announced before they appear.
    _server.InjectFault("/stage/v1/90002", {.kind = StandInServer::Fault::Code, .status = -3});
    ExpectError("[RES] Error:-3");
    ExpectError("code:-3");
    Follow([] { return IsShown("OKButton"); });
    ExpectFree();
    // The refused group does not count as done.
    EXPECT_EQ(Tutorials()->FirstTutorialType, 5);
}

TEST_F(TutorialTour, ARefusedVictoryStillEndsWithTheFilm) {
    _takesPictures = false;
    _server.ChangeNewPlayers(R"({"tutorials": [1005]})");
    Resume(5);
    // The battle has to be under way first, as here only its completion is refused.
    Follow([] { return IsShown("redeal"); });
    _server.InjectFault("/stage/v1/90002/complete", {.kind = StandInServer::Fault::Code, .status = -3});
    ExpectError("[RES] Error:-3");
    ExpectError("code:-3");
    FollowThrough(6);
}

TEST_F(TutorialTour, KeysThatNoRowOfTheDemoHas) {
    _takesPictures = false;
    _server.ChangeNewPlayers(R"({"tutorials": [1002]})");
    Resume(2);
    Follow([] { return IsShown("foe") && Pointer::IsEnabled(); });
    StepFrames(2); // the server is told of the step
    WaitFor("foe");
    ShowOKDialog("Over the guide");
    WaitFor("OKButton");
    StepSeconds(0.5f);
    TakePicture("dialog-over-guide");
    Tap("OKButton");
    StepSeconds(0.5f);

    // Changes the row in the loaded table, so the very next tap carries the new key. It is
    // expected to choose index 2, the third monster in the list.
    Tutorials()->CurrentTutorial->touch_event_key = "stage2_selectslime1";
    Tap("TutorialTouch");
    StepSeconds(1);
    const auto monsters =
        Scenes::FindComponents<BattleCharacterController>().First()->GetCharacterList(CharacterGroupID::Monster);
    EXPECT_EQ(_game.bus.Last(Event_Battle_SetTarget).As<Msg_BattleTarget>()->Target, monsters[2]);

    const Any secondCard = PlayersHand()->ActiveCardList()[1]->CardData;
    // The slots in these keys count from 1, so slot 2 is the card at index 1.
    Send(Event_Tutorial_TouchEvent, String("select_cardslot2"));
    StepFrames(2);
    EXPECT_EQ(_game.bus.Last(Event_Battle_SelectionCard), secondCard);

    // Between two stories the cover hides the scene, until the second one is on the screen.
    const auto next = Table_Manager::Instance()->GetData<Table_Tutorial>(Tutorials()->CurrentTutorial->id + 1);
    next->start_event_key = "story";
    next->story = "tutorial_waking";
    Tutorials()->CurrentTutorial->touch_event_key = "black";
    // Cleared so that the last screen announced, checked below, can only come from this story.
    _game.bus.Clear();
    Send(Event_Story_ScenarioEnd);
    // No frame is stepped after the message, so the cover has to be up at once.
    ASSERT_TRUE(IsShown("black"));
    ASSERT_TRUE(StepUntil([] { return !IsShown("black"); }));
    EXPECT_EQ(_game.bus.Last(Event_UI_Showed).ToString(), WindowUIName::StoryViewer);
}

TEST_F(TutorialTour, TheGuidesAfterALostBattle) {
    EnterLobby();
    const int potions = _game.server.GetNumber("items/1001");
    FollowGuide(ID_EnterTutorial::LobbyToPotion, Type_Navigation::Lobby);
    FollowGuide(ID_EnterTutorial::LobbyToPotion2, Type_Navigation::SorvelManagement);
    // The two guides together use up two potions, counted from what the player held before.
    EXPECT_EQ(_game.server.GetNumber("items/1001"), potions - 2);
}

TEST_F(TutorialTour, TheGuidesOfTheLevels) {
    EnterLobby();
    FollowGuide(ID_EnterTutorial::NicknameAndThema, Type_Navigation::Lobby);
    FollowGuide(ID_EnterTutorial::LobbyToProduction, Type_Navigation::Lobby);
    EXPECT_TRUE(_game.server.GetPlayer("productions/0/order"));
    FollowGuide(ID_EnterTutorial::LobbyToGrind, Type_Navigation::Lobby);
    FollowGuide(ID_EnterTutorial::LobbyToStory, Type_Navigation::Lobby_MegaMenu);
    WaitFor("Talk");
}

TEST_F(TutorialTour, TheGuidesOfAFirstVisit) {
    EnterAtLevel(2);
    FollowFirstVisit(Type_Navigation::SorvelProduction);
    EXPECT_TRUE(_server.GetPlayer("productions/0/order")) << "a newcomer has what one lantern takes";
    FollowFirstVisit(Type_Navigation::SorvelManagement_Info_Level);
    EXPECT_EQ(_server.GetNumber("items/1001"), 9);
    FollowFirstVisit(Type_Navigation::Story);
    WaitFor("Talk");
}

TEST_F(TutorialTour, TheFirstExpeditionIsBackAtOnceAndForNothing) {
    EnterAtLevel(4);
    const int diamonds = _server.GetNumber("cash");
    FollowOpening(ID_UnlockTutorial::Search);
    EXPECT_GT(_server.GetNumber("worlds/1/progress"), 0);
    EXPECT_EQ(_server.GetNumber("cash"), diamonds);
    EXPECT_EQ(TextOf("On/Caption"), "Buildings");
}

TEST_F(TutorialTour, TheGuideToTheMissionsWaitsForTheNextStage) {
    EnterLobby();
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::TutorialReady_AchievementAndMission, 0);
    // Only makes the guide ready. It has to come up by itself once the taps below have led into
    // the stage.
    Tutorials()->Set(Table_Manager::Instance()
                         ->GetData<Table_Contents_enter_info>(ID_EnterTutorial::AchievementAndMission)
                         ->enter_tutorial_id);
    for (const char* button : {"Worlds/World1", "Site2/Enter", "Slot_5/Button_Enter"}) Choose(button);
    WaitFor("TutorialTouch");
    FollowToItsEnd();
}

TEST_F(TutorialTour, TheRunesAndTheGuildAreIntroduced) {
    EnterAtLevel(20);
    FollowOpening(ID_UnlockTutorial::Affiliation);
    EXPECT_TRUE(IsShown("Study"));

    // The guide is set before going there, but the player must first find and join a guild by
    // hand.
    Tutorials()->SetContentOpenTutorial(ID_UnlockTutorial::Guild);
    Send(Call_Navigation_Goto, Type_Navigation::Guild);
    for (const char* button : {"ConditionSearchButton", "Slot_0/ButtonJoint", "ApplyJoin", "YesButton"}) Choose(button);
    FollowToItsEnd();
}

TEST_F(TutorialTour, TheArenasAreIntroducedWhenTheyOpen) {
    EnterAtLevel(20);
    FollowOpening(ID_UnlockTutorial::PvP);
    FollowOpening(ID_UnlockTutorial::PvP3vs3);
    EXPECT_NE(_server.GetNumber("arenas/group/attack/0/hero_ids/0"), 1) << "the strongest was dealt first, and dragged";
    EXPECT_TRUE(IsShown("StartBattle"));
}

TEST_F(TutorialTour, AGroupStartedByHandFillsTheSlotsAndNotesNothing) {
    _takesPictures = false;
    EnterAtLevel(1);
    // Replaces the tutorial with seven steps: group 2 picks card 3, then card 1, confirms and
    // attacks, and group 3 only leads back to the lobby's button.
    SetTable<Table_Tutorial>({"id,tutorial_type,tutorial_id,guide_ui,start_event_key,touch_event_key",
                              "1,1,2,,stage2_loading,", "2,1,2,anywhere,,select_cardslot3",
                              "3,1,2,anywhere,,select_cardslot1", "4,1,2,anywhere,,stage2_slot_lock",
                              "5,1,2,,stage2_attackmonster,", "6,1,3,,,", "7,1,3,calling,,"});
    Table_Manager::Instance()->GetData<Table_Enemy>(10000)->hp = 1'000'000; // no slime falls, or the turn would not end
    Tutorials()->SetTestMode(2);
    Send(Call_Tutorial_FirstTutorialStart_Manual);
    Follow([] { return Tutorials()->CurrentTutorial && Tutorials()->CurrentTutorial->id == 5; });
    ASSERT_TRUE(StepWhileWaiting([&] { return _game.bus.Count(Event_Battle_EndTeamTurn) > 0; }));
    // Two cards were picked, so two skills must have been played.
    EXPECT_EQ(_game.bus.Count(Event_Battle_ActionSkill), 2);
    Follow([] { return IsShown("calling"); });
    // The single entry is the 1008 the player was given at the start; a group started by hand adds
    // none.
    EXPECT_EQ(_server.GetPlayer("tutorials").As<List<Any>>().Count(), 1);
}

TEST_F(TutorialTour, AGuideAwaitsTheAnswerThatBringsItsScreen) {
    EnterLobby();
    SetTable<Table_Tutorial>({"id,tutorial_type,tutorial_id,start_event_key", "1,2,30,search_complete_reward"});
    Tutorials()->Set(30);
    Send(Call_Tutorial_TutorialStart);
    StepSeconds(1);
    ASSERT_TRUE(StepWhileWaiting([] { return !InputEventController::IsRequestOpen(); }))
        << "the server notes the group";
    const auto packet = New<Network::Packet_Achievements>();
    InputEventController::HoldForRequest(packet);
    // An open request stops the guide from giving up, even after twice its patience.
    StepSeconds(2 * TutorialController_Lobby::PatienceSeconds);
    EXPECT_TRUE(Tutorials()->IsTutorialPlay);

    InputEventController::Release(packet);
    // The patience runs anew from the release: one second before its end the guide still waits,
    // and two seconds later, one past the end, it has given up.
    StepSeconds(TutorialController_Lobby::PatienceSeconds - 1);
    EXPECT_TRUE(Tutorials()->IsTutorialPlay);
    StepSeconds(2);
    EXPECT_FALSE(Tutorials()->IsTutorialPlay);
}

TEST_F(TutorialTour, NothingHoldsThePlayerFast) {
    EnterLobby();
    SetTable<Table_Tutorial>({"id,tutorial_type,tutorial_id,guide_ui,start_event_key,touch_event_key,story",
                              "1,2,30,,to_grind,,",  // its screen never comes
                              "2,2,30,potion,,,",    // its target is not there
                              "3,2,30,nowhere,,,",   // nor is its pointer
                              "4,2,30,,story,,lost", // nor its story
                              "5,2,30,anywhere,,story,story_pip"});
    ExpectError("no pointer \"nowhere\"");
    ExpectError("Tutorial File Not Exist");
    for (const int group : {30, 31}) { // the second has no steps
        Tutorials()->Set(group);
        // Locks the input and puts up the guide's layer before the start, so ExpectFree also
        // proves that both are undone when the steps lead nowhere.
        for (const MessageID id : {Call_InputEvent_Lock, Call_UI_Push_Tutorial, Call_Tutorial_TutorialStart}) Send(id);
        Follow([] { return !Tutorials()->IsTutorialPlay; });
        ExpectFree();
    }
    // Playing the steps must leave the table's row as it was loaded.
    EXPECT_EQ(Table_Manager::Instance()->GetData<Table_Tutorial>(5)->touch_event_key, "story");
}
