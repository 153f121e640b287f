/*
 * Plays a short battle and checks what its fighters show and sound: figure and condition effects,
 * projectiles, floating texts, hits, skills and entrances. Begin has to run before the helpers are
 * used, because it creates the battle and fills in hero and monster. The helpers send messages as
 * the game does. The tests then step time and look at the pooled objects under "Stage" or at the
 * messages recorded on the bus. Waits are chosen to fall just before or just after a known moment,
 * so changing a duration usually means changing the waits beside it.
 */
#include "engine/anim/Bone.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/BattleCharacterAppearDirectionController.h"
#include "game/battle/presentation/BattleCharacterTextController.h"
#include "game/battle/presentation/BattleProjectil.h"
#include "game/battle/presentation/CelAniSkipManager.h"
#include "game/battle/presentation/effects/BattleCharacterCharacterFx.h"
#include "game/battle/presentation/effects/BattleEffectController.h"
#include "game/battle/presentation/effects/Fx_Base.h"
#include "game/battle/presentation/sounds/BattleCharacterSoundController.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/skills/Data_Projectile.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/Battle.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"
#include "tests/support/TempFolder.h"

using enum MessageID;
using testing::ElementsAre, testing::UnorderedElementsAre;

namespace {

class FighterPresentation : public testing::Test {
protected:
    /// `effects` takes the place of the hero's file in "Data/Fx".
    void Begin(const String& effects = nullptr) {
        // The replacement rows go in after Load and before the battle is built, so the hero's
        // figure starts out with them.
        LogInOffline();
        DataManager_CharacterFx::Instance()->Load();
        if (!effects.IsEmpty()) DataManager_CharacterFx::Instance()->Reload("sd_ally_rowan_normal", effects);
        battle.emplace(TeamOf({1, 34}, 1), 1011);
        battle->PlayToPlayersTurn();
        StepSeconds(3);
        hero = battle->Ally(0);
        monster = battle->Monster(0);
        // Drops what the opening of the battle sent, so that counts in a test start from zero.
        battle->bus.Clear();
    }

    // Ends the battle while hero and monster are still held. Left to the destructor, members would
    // go in reverse order, and these two references would be released before the battle.
    void TearDown() override { battle.reset(); }

    // Searches below "Stage" on each call and gives the first match, so it needs a running battle.
    template <class T>
    static Ref<T> OnStage() {
        return GameObject::Find("Stage")->GetComponentInChildren<T>();
    }

    // Collects the spawned effects of that name, passing over empty entries in the pool's list.
    // The result is a snapshot: call it again after stepping time to see what has come or gone.
    static List<Ref<GameObject>> Effects(const String& name) {
        const List<Ref<GameObject>> found;
        for (const auto& effect : OnStage<BattleEffectController>()->GetComponent<ObjectSpawnPool>()->SpawnList())
            if (effect && effect->GetName() == name) found.Add(effect);
        return found;
    }

    // Takes the first match, so wait until the effect has been spawned before asking for its
    // place.
    static Ref<Transform> PlaceOf(const String& effect) { return Effects(effect).First()->GetTransform(); }

    static std::vector<std::string> TextsInView() {
        std::vector<std::string> texts;
        for (const auto& label : OnStage<BattleCharacterTextController>()->GetComponentsInChildren<Label>())
            texts.push_back(label->GetText());
        return texts;
    }

    // The hero fills both fighter parameters, so the stun lands on the hero. The name "daze" is
    // what a figure effect can be linked to.
    void Stun() {
        Send(Call_Battle_SetCharacterContition,
             New<Msg_BattleCharacterCondition_Control>("daze", Type_Condition::stun, hero, hero, 2, ""));
    }

    // Fires from hero to monster with 7 damage and a linear flight of 0.5 seconds ending at x 4.
    // The projectile is fetched as the last entry of the spawn list right after sending, which
    // relies on the message being handled at once and on new spawns being added at the end.
    Ref<BattleProjectil> Shoot(const String& name, float arcHeight, Type_Attack attack = Type_Attack::Physical) {
        const auto shot = New<Data_Projectile_Target>();
        shot->Attacker = hero;
        shot->Target = monster;
        shot->Damage = 7;
        shot->AttackType = attack;
        shot->Duration = 0.5f;
        shot->MoveEase = Ease::Linear;
        shot->EndPosition = {4, 0};
        shot->ArcHeight = arcHeight;
        const auto request = New<Msg_BattleShotArrow>();
        request->ProjectileData = shot;
        request->ObjectName = name;
        Send(Call_Battle_ShotArrow, request);
        return OnStage<BattleProjectilController>()
            ->GetComponent<ObjectSpawnPool>()
            ->SpawnList()
            .Last()
            ->GetComponent<BattleProjectil>();
    }

    void Say(const Ref<BattleCharacter>& fighter, Type_BattleText type, const String& text) {
        const auto request = New<Msg_BattleCharacterText>();
        request->Target = fighter;
        request->TextType1 = type;
        request->Text1 = text;
        Send(Call_Battle_CharacterText, request);
    }

    // Optional because Begin creates it, after the effect rows have been replaced.
    std::optional<Battle> battle;
    Ref<BattleCharacter> hero;
    Ref<BattleCharacter> monster;
};

} // namespace

TEST_F(FighterPresentation, EffectsWaitForTheirFrameAndLoopsOutlastOnlyAnimationsThatNameThem) {
    // The fifth value of a row is the frame at which the effect starts, and the three values after
    // the bone name are its offset. Frame 15 falls between the checks at 0.4 and 0.6 seconds;
    // frame 40 is still to come when "Win" is broken off.
    Begin("AlwaysTrack,2,0,cd_hidden,0,1,Fix_Body,0,0,0,0,0,0,1,1,1,0\n"
          "Win,0,0,cd_burning,0,0,,0,0,0,0,0,0,1,1,1,1\n"
          "Win,0,1,fx_heal,15,0,,0,0,0,0,0,0,1,1,1,1\n"
          "Win,0,2,fx_nova,40,0,,0,0,0,0,0,0,1,1,1,1\n"
          "Lose,0,0,cd_burning,0,0,,0,2,0,0,0,0,1,1,1,1\n"
          "Skill_1,0,0,fx_ice,0,0,,0,0,0,0,0,0,1,1,1,1\n"
          "Skill_1_grade2,0,0,fx_flame,0,0,,0,0,0,0,0,0,1,1,1,1\n");
    hero->PlayAnimation("Win");
    StepSeconds(0.4f);
    EXPECT_EQ(Effects("fx_heal").Count(), 0);
    StepSeconds(0.2f);
    EXPECT_EQ(Effects("fx_heal").Count(), 1);

    // The ticket tells one use of a pooled effect from the next. An unchanged ticket after the
    // switch to "Lose" shows that the flames ran on and were not spawned afresh.
    const auto flames = Effects("cd_burning").First()->GetComponent<Fx_Base>();
    const int ticket = flames->GetTicket();
    hero->PlayAnimation("Lose");
    StepSeconds(1.5f);
    EXPECT_EQ(flames->GetTicket(), ticket);
    // The running effect takes over the offset of the new animation's row: y goes from 0 in "Win"
    // to 2 in "Lose".
    EXPECT_EQ(flames->GetTransform()->GetLocalPosition().y, 2);
    // "Win" lasted 0.6 seconds and "Lose" has now run for 1.5, so the nova would have appeared by
    // now if leaving "Win" had not cancelled it.
    EXPECT_EQ(Effects("fx_nova").Count(), 0);

    // With grade 2 the rows of "Skill_1_grade2" are used in place of those of "Skill_1", hence
    // fx_flame and no fx_ice. The burning loop ends too, as the new rows don't name it.
    hero->GetComponent<BattleCharacterCharacterFx>()->ReadyCharacterFx(0, 2, "Skill_1");
    StepFrames();
    EXPECT_EQ(Effects("cd_burning").Count() + Effects("fx_ice").Count(), 0);
    EXPECT_EQ(Effects("fx_flame").Count(), 1);

    // The start of an awaken action clears the effects of the current animation, while the
    // "AlwaysTrack" effect stays.
    Send(Event_Battle_SkillAwakenActionBegin);
    EXPECT_EQ(Effects("fx_flame").Count(), 0);
    EXPECT_EQ(Effects("cd_hidden").Count(), 1);
}

TEST_F(FighterPresentation, EffectsStandOnBonesTargetsAndSides) {
    // The sixth value chooses the place: 2 is a bone of the figure itself, 3 a bone of its target,
    // 4 the middle of the hero's side and 5 the middle of the monster's side. The last value
    // decides, among other things, whether the effect follows: cd_burning with 0 does, cd_chilled
    // with 1 stays where it began.
    Begin("Win,0,0,cd_burning,0,2,arm_right,0,0,0,0,0,0,1,1,1,0\n"
          "Win,0,1,cd_chilled,0,2,arm_right,0,0,0,0,0,10,1,1,1,1\n"
          "Win,0,2,cd_frozen,0,2,arm_right,1,0,0,0,0,0,2,2,1,2\n"
          "Win,0,3,fx_ice,0,3,Fix_Body,0,1,0,0,0,0,1,1,1,0\n"
          "Win,0,4,cd_ward,0,4,,0,0,0,0,0,0,1,1,1,0\n"
          "Win,0,5,cd_taunt,0,5,,0,0,0,0,0,0,1,1,1,0\n");
    const auto away = [](const String& effect, Vector3 point) {
        return (PlaceOf(effect)->GetPosition() - point).XY().Length();
    };
    const Ref<Bone> arm = hero.As<BattleCharacterSpine>()->GetBone("arm_right");
    // The target has to be set before the animation starts, since fx_ice is placed on the target's
    // bone.
    hero->SkillController->SetTarget(monster);
    hero->PlayAnimation("Win");
    ASSERT_TRUE(StepUntil([] { return !Effects("cd_burning").IsEmpty(); }));
    // The arm's place and turn are noted in the step in which the effects appear, as the reference
    // for those that must stay behind.
    const Vector3 start = arm->GetWorldPosition();
    const float startTurn = arm->GetRotation();
    EXPECT_LT(away("fx_ice", monster.As<BattleCharacterSpine>()->GetBoneWorldPosition("Fix_Body") + Vector3{0, 1}),
              0.01f);

    StepSeconds(0.4f);
    // Unless the arm has turned noticeably, an effect that follows it could not be told from one
    // that stands still.
    ASSERT_GT(std::abs(arm->GetRotation() - startTurn), 5);
    EXPECT_LT(away("cd_burning", arm->GetWorldPosition()), 0.01f);
    // Angles may differ by whole turns: 350 and -10 are 360 apart, and the remainder makes that 0.
    EXPECT_NEAR(std::remainder(PlaceOf("cd_burning")->GetRotation().z - arm->GetRotation(), 360), 0, 0.1f);
    EXPECT_LT(away("cd_chilled", start), 0.01f);
    // The row adds 10 degrees to the turn the arm had at the start.
    EXPECT_NEAR(std::remainder(PlaceOf("cd_chilled")->GetRotation().z - startTurn, 360), 10, 0.1f);
    EXPECT_LT(away("cd_frozen", start + Vector3{1, 0}), 0.01f);

    // The fighter serves as a yardstick here. Once it is moved to the middle of its side, its own
    // position is where the effect should be, and no frame runs between the move and the check.
    for (const auto& [effect, fighter] : {std::pair("cd_ward", hero), {"cd_taunt", monster}}) {
        fighter->GetTransform()->SetLocalPosition(GameUtil::GetCharacterLocalPosition(4, 4)); // the middle of its side
        EXPECT_LT(away(effect, fighter->GetTransform()->GetPosition()), 0.01f) << effect;
    }
}

TEST_F(FighterPresentation, AFiguresOwnEffectComesAndGoesWithItsCondition) {
    Begin("Dazed,1,0,cd_burning,0,0,,0,0,0,0,0,0,1,1,1,1\n");
    const auto link = New<Msg_BattleCharacterConditionFx>();
    link->Target = hero;
    link->ConditionName = "daze";
    link->CharacterFxName = "Dazed";
    Send(Call_Battle_SetCharacterContitionFx, link);
    // The second round shows that the effect can come back after it has ended. In each round two
    // stuns give one effect, the awaken action does not clear it, and a single removal ends it.
    for (int round = 0; round < 2; ++round) {
        Stun();
        Stun();
        Send(Event_Battle_SkillAwakenActionBegin);
        StepFrames(3);
        EXPECT_EQ(Effects("cd_burning").Count(), 1);
        hero->RemoveCondition(Type_Condition::stun);
        StepFrames(3);
        EXPECT_EQ(Effects("cd_burning").Count(), 0);
    }
}

TEST_F(FighterPresentation, AnEffectThatThePoolHasHandedOnIsLeftAlone) {
    Begin("Win,0,0,fx_ice,0,0,,0,0,0,0,0,0,1,1,1,3\n");
    hero->PlayAnimation("Win");
    StepSeconds(2);
    const auto request = New<Msg_BattleFX>();
    request->FXName = "fx_ice";
    // Without automatic ending, the effect can only become inactive if something else stops it,
    // such as the hero still acting on an effect it used earlier.
    request->AutoDestroy = false;
    const Ref<Fx_Base> next = OnStage<BattleEffectController>()->PlayFx(request);
    StepSeconds(2);
    EXPECT_TRUE(next->GetGameObject()->IsActive());
    EXPECT_EQ(next->GetTransform()->GetPosition(), Vector3());
}

TEST_F(FighterPresentation, AConditionShowsOneEffectForAsLongAsItLasts) {
    Begin();
    Stun();
    Stun();
    StepFrames(3);
    ASSERT_EQ(Effects("cd_stun").Count(), 1);
    EXPECT_LT((Effects("cd_stun").First()->GetTransform()->GetPosition() - hero->HeadPos->GetPosition()).Length(),
              0.1f);

    // Stunning and removing within the same frame must leave nothing behind, even with an effect
    // already showing.
    Stun();
    hero->RemoveCondition(Type_Condition::stun);
    StepFrames(3);
    EXPECT_EQ(Effects("cd_stun").Count(), 0);

    // The loaded row is changed in place, so the next stun asks for a start effect that gives an
    // error. The lasting cd_stun has to appear all the same.
    Table_Manager::Instance()->GetData(&Table_Condition_info::condition_enum_name, "stun")->resource_start_name =
        "cd_puff";
    ExpectError("cd_puff");
    Stun();
    StepFrames(3);
    const Ref<GameObject> stars = Effects("cd_stun").First();
    hero->GetGameObject()->Destroy();
    StepFrames();
    // The effect object has to outlive the hero and merely become inactive; destroying it together
    // with the hero would make the first half of this check fail.
    EXPECT_TRUE(stars && !stars->IsActive());
}

TEST_F(FighterPresentation, ProjectilesDealTheirDamageOnArrival) {
    Begin();
    // Damage and hit sound are separate matters: pj_poison deals its 7 without a sound, and an
    // attack of type None gives neither.
    const std::tuple<const char*, float, Type_Attack, int, int> shots[] = {
        // name, arc, attack; damage, hit sounds
        {"pj_arrow", 0, Type_Attack::Physical, 7, 1},
        {"pj_poison", 1.5f, Type_Attack::Magical, 7, 0},
        {"pj_beam", 0, Type_Attack::Magical, 7, 1},
        {"pj_bolt", 0, Type_Attack::None, 0, 0},
    };
    for (const auto& [name, arc, attack, damage, sounds] : shots) {
        SCOPED_TRACE(name);
        battle->bus.Clear();
        const int health = monster->CurrentHp();
        const Ref<BattleProjectil> projectile = Shoot(name, arc, attack);
        // Half of the 0.5 second flight, where the arc is at its highest and no damage has been
        // dealt yet.
        StepSeconds(0.25f);
        EXPECT_NEAR(projectile->GetTransform()->GetPosition().y, arc, 0.1f);
        EXPECT_EQ(monster->CurrentHp(), health);

        // At 0.55 seconds the projectile has just arrived.
        StepSeconds(0.3f);
        EXPECT_EQ(monster->CurrentHp(), health - damage);
        EXPECT_EQ(battle->bus.Count(Event_BattleSound_SkillHit), sounds);
        EXPECT_NEAR(projectile->CollisionFx->GetTransform()->GetPosition().x, 4, 0.01f);
        StepSeconds(2.2f);
        EXPECT_FALSE(projectile->GetGameObject()->IsActive());
    }

    battle->bus.Clear();
    Shoot("pj_arrow", 0);
    // With the target gone in mid-flight the projectile still bursts at its end, but there is no
    // hit to be heard.
    monster->GetGameObject()->Destroy();
    StepSeconds(0.6f);
    EXPECT_EQ(battle->bus.Count(Event_BattleSound_SkillProjectileCollision), 1);
    EXPECT_EQ(battle->bus.Count(Event_BattleSound_SkillHit), 0);
}

TEST_F(FighterPresentation, TheTextsOfOneFighterComeOneAfterTheOther) {
    Begin();
    Say(hero, Type_BattleText::PhysicalDamage, "1");
    Say(hero, Type_BattleText::Recovery, "2");
    Say(monster, Type_BattleText::Dodge, "3");
    Say(monster, Type_BattleText::Immun, "4");
    StepFrames(2);
    // Each fighter has its own queue, so the first text of both shows at once while "2" and "4"
    // wait.
    EXPECT_THAT(TextsInView(), UnorderedElementsAre("1", "3"));
    monster->GetGameObject()->Destroy();
    StepSeconds(0.65f);
    // The second text joins while the first is still in view, and a recovery gets "+ " put in
    // front. "3" outlives its fighter, but the waiting "4" is dropped with it.
    EXPECT_THAT(TextsInView(), UnorderedElementsAre("1", "+ 2", "3"));
    StepSeconds(1.2f);
    EXPECT_EQ(OnStage<BattleCharacterTextController>()->GetComponent<ObjectSpawnPool>()->SpawnCount(), 0);
}

TEST_F(FighterPresentation, HitsSoundByTheirNumberAndMissesCount) {
    Begin();
    // Gives the pitch in hundredths, or 0 when no sound was requested. Clearing the bus first
    // keeps an earlier hit's sound from being read again.
    const auto pitchOfHit = [&](bool lands) {
        const auto hit = New<Msg_BattleSoundSkillHit>();
        hit->Target = monster;
        hit->Hit = lands;
        battle->bus.Clear();
        Send(Event_BattleSound_SkillHit, hit);
        const auto sound = battle->bus.Last(Call_Audio_PlaySound).As<Msg_BattlePlaySound>();
        return sound ? int(std::round(sound->Pitch * 100)) : 0;
    };
    const auto skill = New<Msg_BattleReadySkillSound>();
    skill->Character = hero;
    skill->SkillData = hero->Data->GetSkillDataByID(101);
    // Outside a skill, before its begin and after its end, a hit makes no sound.
    EXPECT_EQ(pitchOfHit(true), 0);

    Send(Event_BattleSound_SkillBegin, skill);
    // The braces guarantee that the four calls run from left to right. The miss is silent but
    // still uses up the second place, so the next hit gets the third pitch, 120.
    EXPECT_THAT((std::array{pitchOfHit(true), pitchOfHit(false), pitchOfHit(true), pitchOfHit(true)}),
                ElementsAre(100, 0, 120, 100));
    Send(Event_BattleSound_SkillEnd);
    EXPECT_EQ(pitchOfHit(true), 0);
}

TEST_F(FighterPresentation, SpeedCutInAndEntranceChooseTheSounds) {
    Begin();
    const auto star = battle->Ally(1);
    SetTable<Table_Stage_enemy_placement>({"enemy_id,appear_direction_macro",
                                           fmt::format("{},Leap", monster->Data->ID()),
                                           fmt::format("{},Crawl", monster->Data->ID())});
    // Each situation gets its own pitch, which lets the tests read back which row was chosen: 300
    // in the row for situation 3 arrives as pitch 0.3, and times 10 that is 3 again. The short
    // first line has to be passed over.
    std::string rows = "too,short\n";
    for (int situation = 1; situation <= 12; ++situation)
        rows += fmt::format("key,{},1,0,1,1,{},0,1000,{},hit_dmg.ogg\n", situation, situation < 9 ? 30 : 42,
                            situation * 100);
    // Uses a new sound controller for each question, so no speed or skill carries over from the
    // one before.
    const auto situationOf = [&](const Ref<BattleCharacter>& fighter, bool fast, MessageID msgID, const Any& data) {
        const auto sounds = GameObject::Create("Sounds")->AddComponent<BattleCharacterSoundController>();
        {
            // The temporary file lasts until the end of this block, so Set has to read it in here.
            const TempResources resources;
            resources.Write("Data/SkillSound/" + std::string(fighter->Data->SkillSoundName()) + ".csv", rows);
            sounds->Set(fighter);
        }
        sounds->DirectMessage(Event_Battle_SetGameSpeedUp, nullptr, fast);
        battle->bus.Clear();
        sounds->DirectMessage(msgID, nullptr, data);
        return int(std::round(battle->bus.Last(Call_Audio_PlaySound).As<Msg_BattlePlaySound>()->Pitch * 10));
    };
    const auto ofSkill = [&](const Ref<BattleCharacter>& fighter, Type_Skill type, bool fast) {
        const auto skill = New<Msg_BattleReadySkillSound>();
        skill->Character = fighter;
        skill->SkillData = fighter->Data->GetSkillDataByType(type).Last();
        return situationOf(fighter, fast, Event_BattleSound_SkillBegin, skill);
    };
    const auto ofEntrance = [&](const String& graph, bool fast) {
        const auto entrance = New<Msg_BattleSoundAppearDirection>();
        entrance->Target = monster;
        entrance->MacroName = graph;
        return situationOf(monster, fast, Event_BattleSound_AppearDirection, entrance);
    };
    // Skills use situations 2 to 4 at normal speed and the same plus 4 when fast: active, awaken
    // with cut-in, awaken without. Setting the skip manager to On moves the star from 3 to 4, or
    // from 7 to 8. Entrances take 9 and 11, plus 1 when fast.
    for (const bool fast : {false, true}) {
        CelAniSkipManager::Instance()->Set(Value_Produce::Off);
        EXPECT_EQ(ofSkill(hero, Type_Skill::Active, fast), fast ? 6 : 2);
        EXPECT_EQ(ofSkill(hero, Type_Skill::Awaken, fast), fast ? 8 : 4); // too low a grade for a cut-in
        EXPECT_EQ(ofSkill(star, Type_Skill::Awaken, fast), fast ? 7 : 3);
        CelAniSkipManager::Instance()->Set(Value_Produce::On);
        EXPECT_EQ(ofSkill(star, Type_Skill::Awaken, fast), fast ? 8 : 4);
        EXPECT_EQ(ofEntrance("Crawl", fast), fast ? 10 : 9);
        EXPECT_EQ(ofEntrance("Leap", fast), fast ? 12 : 11);
    }
}

TEST_F(FighterPresentation, AnEncounterIsAnsweredAlsoWithoutAnEntranceGraph) {
    AllowMissingContent();
    Begin();
    const auto entrance = GameObject::Create("Entrance")->AddComponent<BattleCharacterAppearDirectionController>();
    entrance->Set("nowhere", monster, battle->fighters);
    entrance->DirectMessage(Event_Battle_Encounter, nullptr, nullptr);
    // The begin is answered at once and the end one frame later, so whoever waits for the end is
    // released even though no graph could be played.
    EXPECT_EQ(battle->bus.Count(Event_Battle_MonsterAearDirectionBegin), 1);
    EXPECT_EQ(battle->bus.Count(Event_Battle_MonsterAearDirectionEnd), 0);
    StepFrames();
    EXPECT_EQ(battle->bus.Count(Event_Battle_MonsterAearDirectionEnd), 1);
    EXPECT_EQ(battle->bus.Count(Event_BattleSound_AppearDirection), 0);
}
