/*
 * Drives the developers' battle tool from its saved set-up file to whole battles played through
 * its windows, keys and debug menu. The first tests work on the set-up, the shortcuts, the tool's
 * texts and the battle commands without the tool's scene. The BattleTestScene tests write a
 * set-up, start the game in that scene and then alternate between input and waiting for a message
 * on the game's bus, whose counts and payloads they check. Teams appear there as numbers: 2 for
 * the allies, 4 for arena opponents and 8 for monsters.
 */
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/TextInput.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/Data_Option.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/devtools/battle/GameTestToolTextManager.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/devtools/battle/Test_UI.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/Battle.h"
#include "tests/support/FullDisk.h"
#include "tests/support/Game.h"
#include "tests/support/Overlays.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Screens.h"
#include "tests/support/Session.h"
#include "tests/support/TempFolder.h"
#include "tests/support/WorkingFolder.h"

using enum MessageID;
using testing::ElementsAre;
using testing::HasSubstr;
using SavedSetUp = Tool_GameTestSaveData;

namespace {

// Goes through the real file and the shared Test_Manager, so the file and the loaded data stay in
// place for whatever the test does next.
Ref<SavedSetUp> LoadSetUp(const String& json) {
    Files::WriteText(SavedSetUp::FileSavePath(), json);
    Test_Manager::Instance()->Load();
    return Test_Manager::Instance()->TestData;
}

/// The tool as a developer starts it.
class BattleTestScene : public testing::Test {
protected:
    // The set-up has to be on disk before the game starts, because the tool reads it on the way
    // in; a none String writes no file and leaves the tool to its defaults. A failed ASSERT leaves
    // only this method, not the test that called it. Pass as begun a message that the chosen play
    // type sends once its battle is under way.
    void Launch(const String& setUp, MessageID begun) {
        if (!setUp.IsNone()) Files::WriteText(SavedSetUp::FileSavePath(), setUp);
        game.options.firstScene = "BattleTestScene";
        game.Start();
        ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Event_Login_SyncEnd) > 0; }));
        SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
        PlayUntil(begun);
        StepSeconds(2);
    }

    // Waits for a new message: those counted before the call do not end the wait, so one sent
    // during the preceding tap would be missed. Running out of time throws, which ends the whole
    // test and not just this helper.
    void PlayUntil(MessageID id) {
        const int before = game.bus.Count(id);
        if (!StepUntil([&] { return game.bus.Count(id) > before; }, 40)) throw Error("There comes no " + EnumName(id));
    }

    /// The server refuses the result.
    static void EndStage(const String& button) {
        // Announced first, since the refusal is logged while the frames below run. The last tap
        // closes the menu that F12 opened.
        ExpectError("[RES] Error:-2");
        PressKey(KeyCode::F12);
        StepFrames(2);
        TapOverlay(button);
        TapOverlay("x");
    }

    /// The test then begins anew.
    void LeaveResult(const std::string& picture) {
        ASSERT_TRUE(StepWhileWaiting([] { return IsShown("WayOut"); }));
        StepSeconds(2);
        TakePicture("devtools/" + picture);
        Tap("WayOut");
        // The count covers the whole game, the first login included, so a test can call this only
        // once.
        EXPECT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Event_Login_SyncEnd) == 2; }));
    }

    Ref<BattleCharacter> Last(MessageID created) const { return game.bus.Last(created).As<BattleCharacter>(); }

    // Declared before the game, so the working folder is set before the game is built and is given
    // back only after the game is gone.
    WorkingFolder workspace{SOURCE_FOLDER "/demo/workspace"};
    Game game;
};

} // namespace

TEST(TestSetUp, FillsWhatTheFileLacksAndReadsItsOwnBack) {
    // Holds gaps of several kinds: missing keys, an empty list, a member with only an ID. The
    // value of AIFile2 contains a quote, a brace, a comma, a colon and a backslash, which the
    // writer must not take for structure when it lays out the lines.
    const auto setUp = LoadSetUp(
        R"({"MapName": "Map_Beach", "AIFile2": "a\"{,:\\", "AllyTeamList": [], "Option": {"PlayType": "AITest"},
        "EnemyTeamList": [{"TestCharacters": [{"ID": 7}]}], "MonsterTeamList": [{"TestCharacterInfo": []}]})");
    EXPECT_EQ(setUp->AllyTeamList.Count(), 3);
    EXPECT_EQ(setUp->GetEnemyTeamInfo(0)->TestCharacters.Count(), 1);
    EXPECT_EQ(setUp->GetMonsterTeamInfo(0)->TestCharacterInfo.First()->PosX, 2);
    EXPECT_FALSE(setUp->GetMonsterTeamInfo(1));

    setUp->Save();
    const String saved = Files::ReadText(SavedSetUp::FileSavePath());
    EXPECT_THAT(saved.Str(), testing::StartsWith(R"({
    "MapName": "Map_Beach",
    "AIFile1": "",
    "AIFile2": "a\"{,:\\",
)"));
    EXPECT_THAT(saved.Str(), HasSubstr(R"( {"ID": 1, "Level": 1, "PosX": 2, "PosY": 3, "PassiveIDs": null})"));
    EXPECT_THAT(saved.Str(), HasSubstr(R"( "KeyCode": "R",)"));
    // Reading a saved file and saving it again must change no character.
    LoadSetUp(saved)->Save();
    EXPECT_EQ(Files::ReadText(SavedSetUp::FileSavePath()), saved);

    ExpectError("tool_data_v2.txt");
    {
        // The disk is short of room only inside this block. Save then logs an error that names the
        // file, and the former contents survive whole instead of being cut off.
        const FullDisk disk(100);
        setUp->Save();
    }
    EXPECT_EQ(Files::ReadText(SavedSetUp::FileSavePath()), saved);

    // Damaged text does not throw, and the set-up held since the first load keeps its map and its
    // three enemy teams.
    LoadSetUp("{ damaged");
    EXPECT_EQ(setUp->EnemyTeamList.Count(), 3);
    EXPECT_EQ(setUp->MapName, Name_IngameBackground::Map_Beach);
}

TEST(TestSetUp, FiresOneShortcutAFrame) {
    const auto tool = Test_Manager::Instance();
    std::vector<int> slots;
    // This handler must not run: Load drops the handlers added before it, so they have to be added
    // again after each Load. The null entry in the list is passed over.
    tool->AddShortcutsFunc(Test_Manager::FuncType::Death, {nullptr, [&](int, int, int) { ADD_FAILURE(); }});
    tool->Load();
    tool->AddShortcutsFunc(Test_Manager::FuncType::Death,
                           {nullptr, [&](int, int slot, int) { slots.push_back(slot); }});

    // Both keys go down before the first frame, yet one call comes in two frames: the second key
    // is not kept for later. The call is for slot 1, while R alone fells slot 3 in the skill test
    // below, so the order of the presses does not decide.
    for (const KeyCode key : {KeyCode::R, KeyCode::W}) Input::Post({.kind = InputEvent::Kind::KeyDown, .key = key});
    for (int frame = 0; frame < 2; ++frame) {
        StepFrames();
        tool->CheckShortcuts();
    }
    EXPECT_THAT(slots, ElementsAre(1));
}

TEST(ToolTexts, AreReadUpToTheFirstFaultyLine) {
    const TempFolder folder;
    const WorkingFolder workspace(folder.GetPath());
    // The columns are key, Korean and Chinese, and a fourth is ignored. The second line has an
    // unknown key, where reading stops, so OptionLanguage stays empty although its own line is
    // sound. Changing the language later picks the other column without a new Load.
    folder.Write("Assets/Editor/Tool/GameTest/GameTestToolText.csv",
                 "GameOptionSpeed,속도,速度,more\r\nNoKey,a,b\r\nOptionLanguage,언어,语言");
    const auto options = New<Data_Option>();
    EXPECT_EQ(options->_textOptionPlaySpeed(), "");

    ExpectError("NoKey");
    GameTestToolTextManager::Instance()->Load();
    EXPECT_EQ(options->_textOptionPlaySpeed(), "速度");
    EXPECT_EQ(options->_textOptionLanguage(), "");
    GameTestToolTextManager::Instance()->SetBaseLanguage(SystemLanguage::Korean);
    EXPECT_EQ(options->_textOptionPlaySpeed(), "속도");
}

TEST(BattleCommands, CastTheirConditionsOnWhoeverStands) {
    using enum Type_Condition;
    using Fighters = BattleCharacterController;
    // The last argument, 3 in the loop below, is read by each command in its own way: as turns,
    // gauge pieces or card ranks. Rows whose line ends at the colon check the label only. atOnce
    // marks commands that send their condition within the call; the others send it in the next
    // frame.
    const struct {
        void (Fighters::*command)(int, int, int);
        Type_Condition condition;
        const char* line;
        bool atOnce = false;
    } cases[] = {
        {&Fighters::Test_Freeze, freezing, "빙결:3턴"},
        {&Fighters::Test_Stun, stun, "스턴:3턴"},
        {&Fighters::Test_Hax, hax, "변이:3턴"},
        {&Fighters::Test_Defile, block_recovery_value, "부패:3턴"},
        {&Fighters::Test_BlockAttack, block_attack, "공격 스킬 봉쇄:3턴"},
        {&Fighters::Test_BlockRecovery, block_recovery, "회복 스킬 봉쇄:3턴"},
        {&Fighters::Test_BlockAwaken, block_awaken, "필살기 봉쇄:3턴"},
        {&Fighters::Test_DotFire, burn_dot, "화상:3턴"},
        {&Fighters::Test_AttackDown, attack_down, "Attack Down:"},
        {&Fighters::Test_Purify, clear_debuff, "정화:", true},
        {&Fighters::Test_DotHeal, recovery_dot, "도트 회복:3턴", true},
        {&Fighters::Test_AttackUp, attack_up, "Attack Up:"},
        {&Fighters::Test_AwakeGageUp, awaken_gage_up, "궁극 게이지 Up:3갯수"},
        {&Fighters::Test_AwakeGageDown, awaken_gage_down, "궁극 게이지 Down:3갯수"},
        {&Fighters::Test_CardRankUp, skill_rank_up, "카드랭크 Up:3등급"},
        {&Fighters::Test_CardRankDown, skill_rank_down, "카드랭크 Down:3등급"},
        {&Fighters::Test_ImmunCondition, immun_condition, "디버프 면역:3턴"},
        {&Fighters::Test_Devine, shield_devine, "무적:3턴"},
    };
    LogInOffline();
    LogManager::Instance()->Init();
    Battle battle(TeamOf({1, 2, 3, 4}, 10), 1011);
    battle.PlayToPlayersTurn();
    Fighters& fighters = *battle.fighters;
    const auto ally = battle.Ally(1);

    const int health = ally->CurrentHp();
    // The groups are bits, so 2 | 8 strikes allies and monsters in one call. For the ally, 30 lost
    // and 10 healed leave 20 missing.
    fighters.Test_Damage(2 | 8, 1, 30);
    fighters.Test_Heal(2, 1, 10);
    EXPECT_EQ(ally->CurrentHp(), health - 20);

    for (const auto& c : cases) {
        SCOPED_TRACE(c.line);
        // Without this, the count and the first payload below could belong to the command before.
        battle.bus.Clear();
        (fighters.*c.command)(2, 1, 3);
        EXPECT_EQ(battle.bus.Count(Call_Battle_SetCharacterContition) > 0, c.atOnce);
        StepFrames();
        const auto cast =
            battle.bus.Payloads(Call_Battle_SetCharacterContition).at(0).As<Msg_BattleCharacterCondition>();
        EXPECT_EQ(cast->ConditionType, c.condition);
        EXPECT_EQ(cast->Target, ally);
        EXPECT_THAT(LogManager::Instance()->GetLog().Str(),
                    HasSubstr(fmt::format("2/{}/{}", ally->Data->Name(), c.line)));
    }
    EXPECT_TRUE(ally->HasCondition(shield_devine));

    fighters.Test_Death(2, 0, 0);
    StepFrames(2);
    battle.bus.Clear();
    // Nobody stands at these places: the first ally has just died, slot 9 does not exist, and
    // groups 1 and 4 are not in this battle. The command must then do nothing.
    for (const auto [group, slot] : {std::pair(2, 0), {2, 9}, {1, 1}, {4, 1}}) fighters.Test_Stun(group, slot, 1);
    StepFrames();
    EXPECT_EQ(battle.bus.Count(Call_Battle_SetCharacterContition), 0);
}

TEST_F(BattleTestScene, PlaysAnySkillAndPassesTheTurnByHand) {
    Launch(nullptr, Event_Battle_Encounter);
    EXPECT_TRUE(Files::Exists(SavedSetUp::FileSavePath()));
    const auto monster = Last(Event_Battle_CreatedMonster);
    EXPECT_EQ(std::tuple(monster->Data->ID(), monster->SlotX, monster->SlotY), std::tuple(10000, 2, 2));
    TakePicture("devtools/skill-test");

    // A rank that is no number logs an error and plays nothing, which the count of exactly one
    // skill confirms further down.
    FindActive("CardRank")->GetComponent<TextInput>()->SetText("x");
    ExpectError("no whole number");
    Tap("MonsterTransform/Skill1");
    FindActive("CardRank")->GetComponent<TextInput>()->SetText("2");
    FindActive("SkillLevel")->GetComponent<TextInput>()->SetText("3");
    Tap("MonsterTransform/Skill1");
    PlayUntil(Event_Battle_EndTurn);
    ASSERT_EQ(game.bus.Count(Event_Battle_ActionSkill), 1);
    EXPECT_EQ(game.bus.Last(Event_Battle_ActionSkill).As<Msg_BattleSkill>()->CardRank, 2);
    EXPECT_GT(game.bus.Count(Event_Battle_CharacterSkillDamage), 0);

    for (int turn = 0; turn < 2; ++turn) {
        Tap("TurnButton");
        StepSeconds(2);
    }
    // Each tap passes the turn once, first to the monsters and then back to the allies. No other
    // turn may have been announced before.
    EXPECT_THAT(game.bus.Payloads(Event_Battle_BeginTeamTurn), ElementsAre(Any(8), Any(2)));

    PressKey(KeyCode::R);
    StepFrames(3);
    EXPECT_EQ(Last(Event_Battle_DeadAlly)->SlotIndex, 3);

    PressKey(KeyCode::F12);
    StepFrames(2);
    TakePicture("devtools/debug-menu");
    TapOverlay("Stat");
    EXPECT_THAT(LogManager::Instance()->GetLog().Str(), HasSubstr("/Stat:hp "));
    TapOverlay("UI off");
    EXPECT_FALSE(IsShown("HudCamera"));
    TapOverlay("UI on");
    EXPECT_TRUE(IsShown("HudCamera"));
}

TEST_F(BattleTestScene, AimsAnAwakenSkillAndPlaysASkillAtAKey) {
    // An ID of 0 leaves a slot empty, so the only ally is also the last one created. For a skill
    // shortcut the Turn field carries the card rank, and Skill2 is the skill at index 1.
    Launch(R"({"Option": {"Invincibility_Enemy": true}, "AllyTeamList": [{"TestCharacters": [
                  {"ID": 1}, {"ID": 0}, {"ID": 0}, {"ID": 0}]}],
               "Shortcuts": {"ShortcutsInfoList": [{"KeyCode": "K", "FuncType": "Skill2", "Turn": 3}]}})",
           Event_Battle_Encounter);
    const auto monster = Last(Event_Battle_CreatedMonster);
    const auto used = [&] { return game.bus.Last(Event_Battle_ActionSkill).As<Msg_BattleSkill>(); };
    for (int turn = 0; turn < 2; ++turn) {
        Tap("TurnButton");
        StepSeconds(2);
    }
    // Aims by tapping the middle of the monster's collider as the main camera shows it, so the
    // awaken skill below has a chosen target.
    TapAt(
        Camera::GetMain()->WorldToScreen(WithZ(monster->GetComponentInChildren<BoxCollider>()->GetBounds().Center())));
    StepFrames(2);
    Tap("AllyTransform/Awaken1");
    PlayUntil(Event_Battle_SkillAwakenActionBegin);
    EXPECT_EQ(used()->Target, monster);
    EXPECT_FALSE(IsShown("SkillTestWindow"));
    PlayUntil(Event_Battle_EndTurn);
    EXPECT_TRUE(IsShown("SkillTestWindow"));

    PressKey(KeyCode::K);
    PlayUntil(Event_Battle_EndTurn);
    EXPECT_EQ(used()->SkillData, Last(Event_Battle_CreatedAlly)->Data->GetSkillDataByIndex(1));
    EXPECT_EQ(used()->CardRank, 3);
}

TEST_F(BattleTestScene, BeginsAnewWhenASkillTestIsDecidedOrGivenUp) {
    // The shortcut names no function; the one filled in strikes the monsters' group and decides
    // the battle.
    Launch(R"({"Shortcuts": {"ShortcutsInfoList": [{"KeyCode": "K", "GroupID": 8}]}})", Event_Battle_Encounter);
    PressKey(KeyCode::K);
    PlayUntil(Call_Scene_Reset);
    ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Event_Battle_Encounter) == 2; }));
    StepSeconds(2);

    PressKey(KeyCode::F12);
    StepFrames(2);
    TapOverlay("Battle Lose");
    PlayUntil(Call_Scene_Reset);
    ASSERT_TRUE(StepWhileWaiting([&] { return game.bus.Count(Event_Battle_Encounter) == 3; }));
    StepSeconds(2);

    // Only the last button may reset the scene. With the two resets above that makes three, and a
    // reset from any earlier button would raise the count.
    for (const char* button : {"Buttons/AutoPlay", "RepeatButton", "Buttons/Pause", "GiveUp"}) {
        Tap(button);
        StepSeconds(1);
    }
    EXPECT_EQ(game.bus.Count(Call_Scene_Reset), 3);
}

TEST_F(BattleTestScene, StepsTheAIThroughARound) {
    Launch(R"({"Option": {"PlayType": "AITest", "Invincibility_Ally": true}, "ToolLanguage": "Korean"})",
           Event_Battle_BeginTeamTurn);
    TakePicture("devtools/ai-test");
    // Auto play is on at first, so this tap turns it off, and NextTurn then ends no turn. The
    // second tap below turns it on again.
    Tap("AITestWindow/AutoPlay");
    EXPECT_EQ(TextOf("AITestWindow/AutoPlay/Caption"), "자동 전투 Off");
    Tap("NextTurn");
    EXPECT_EQ(game.bus.Count(Event_Battle_EndTeamTurn), 0);

    Tap("AITestWindow/AutoPlay");
    Tap("NextTurn");
    PlayUntil(Event_Battle_ActionSkill);
    EXPECT_EQ(game.bus.Last(Event_Battle_ActionSkill).As<Msg_BattleSkill>()->Character,
              Last(Event_Battle_CreatedMonster));
    PlayUntil(Event_Battle_BeginTeamTurn);
    EXPECT_EQ(game.bus.Last(Event_Battle_BeginTeamTurn), Any(2));
}

TEST_F(BattleTestScene, PlaysATestStageWithTheSetTeam) {
    // The # separates the phases of the battle: phase 0 gets the named AI and phase 1 an empty
    // name. Three slots are empty, so one ally is created, and it leads because LeaderSlotIndex
    // counts from 0.
    Launch(
        R"({"MapName": "Map_Beach", "Option": {"PlayType": "TestStage", "TestStage_PhaseAiType": "ai_pve_enemy_base#"},
               "AllyTeamList": [{"LeaderSlotIndex": 1, "TestCharacters": [
                   {"ID": 0}, {"ID": 13, "Level": 30, "Active1SkillLevel": 5}, {"ID": 0}, {"ID": 0}]}]})",
        Event_Battle_BeginTeamTurn);
    const auto stage = game.bus.Last(Call_Battle_Stage_Ready).As<Msg_BattleStageReady>()->StageData;
    EXPECT_EQ(stage->MapName, "Map_Beach");
    EXPECT_EQ(stage->GetPhaseMonsterAIMacroFileName(1), "");
    ASSERT_EQ(game.bus.Count(Event_Battle_CreatedAlly), 1);
    const auto ally = Last(Event_Battle_CreatedAlly);
    EXPECT_EQ(std::tuple(ally->Data->ID(), ally->Data->Level, ally->IsLeader), std::tuple(13, 30, true));

    EndStage("Battle Lose");
    LeaveResult("test-stage-end");
}

TEST_F(BattleTestScene, PlaysAStageOfTheTables) {
    Launch(R"({"Option": {"PlayType": "Normal", "StageID": 1011}})", Event_Battle_BeginTeamTurn);
    EXPECT_EQ(game.bus.Last(Call_Battle_Stage_Ready).As<Msg_BattleStageReady>()->StageData->StageID, 1011);
    EXPECT_FALSE(IsShown("SkillTestWindow") || IsShown("AITestWindow"));

    EndStage("Battle Win");
    LeaveResult("stage-test-end");
}

TEST_F(BattleTestScene, FightsTheSetOpponentsInTheArena) {
    // The one opponent is the whole of group 4, so the shortcut at K is enough to decide the
    // match.
    Launch(R"({"MapName": "Map_Arena", "Option": {"PlayType": "PvPTest"}, "EnemyTeamList": [{"TestCharacters": [
                  {"ID": 5, "Level": 3, "Active1SkillLevel": 4}, {"ID": 0}]}],
               "Shortcuts": {"ShortcutsInfoList": [{"KeyCode": "K", "GroupID": 4}]}})",
           Event_Battle_BeginTeamTurn);
    TakePicture("devtools/arena-test");
    ASSERT_EQ(game.bus.Count(Event_Battle_CreatedEnemy), 1);
    const auto opponent = Last(Event_Battle_CreatedEnemy);
    EXPECT_EQ(opponent->Data->GetSkillDataByIndex(0)->Level, 4);

    Tap("NextTurn");
    PlayUntil(Event_Battle_ActionSkill);
    PlayUntil(Event_Battle_BeginTeamTurn);
    PressKey(KeyCode::K);
    Tap("AITestWindow/Use");
    PlayUntil(Event_PvPBattle_GameResult_Info);
    LeaveResult("arena-test-end");
}

TEST_F(BattleTestScene, PlaysAnOpponentsSkillInTheArena) {
    Launch(R"({"Option": {"PlayType": "PvPSkillTest"}, "EnemyTeamList": [{"TestCharacters": [{"ID": 5}]}]})",
           Event_Battle_Encounter);
    Tap("MonsterTransform/Skill1");
    PlayUntil(Event_Battle_EndTurn);
    TakePicture("devtools/arena-skill-test");
    for (int turn = 0; turn < 2; ++turn) {
        Tap("TurnButton");
        StepSeconds(3);
    }
    // The same buttons serve the arena, but the other side now reports itself as 4 instead of 8.
    EXPECT_THAT(game.bus.Payloads(Event_Battle_BeginTeamTurn), ElementsAre(Any(4), Any(2)));
}

TEST(BackgroundTestScene, RollsTheChosenMapBy) {
    LaunchOptions options;
    // This scene runs without the Game helper, so the test hands over the user folder itself and
    // has to call End.
    options.userFolder = Folders::GetUser();
    options.firstScene = "BackgroundTestScene";
    options.settings.Set("map", "Map_Snowfield");
    Application::Start(options);
    StepSeconds(5);
    EXPECT_NEAR(FindActive("CameraTarget")->GetTransform()->GetPosition().x, 40, 0.3f);
    EXPECT_TRUE(OverlayShows("16.7 ms (60 fps)"));
    EXPECT_GT(TakePicture("devtools/background").At(0, -200).b, 0.6f);
    Application::End();
}
