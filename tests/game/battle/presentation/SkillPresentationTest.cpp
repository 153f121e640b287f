/*
 * Plays the active and awaken skills of heroes and monsters in small battles and checks that
 * something is seen and heard when they land. CheckSkills sets up one battle for an actor and
 * hands its skills one by one to CheckSkill, which steps frame by frame until HasLanded and then
 * measures the sound and counts the effect messages. The skills share that battle, so each must be
 * played to its end and the fighters reset before the next.
 */
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/core/Data_Option.h"
#include "game/core/SaveManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/Battle.h"
#include "tests/support/Fighting.h"
#include "tests/support/Frames.h"
#include "tests/support/Listening.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using enum MessageID;

namespace {

constexpr int Stage = 1011;
constexpr int Slime = 10000;
constexpr int Health = 500'000;

/// At either speed, for each has its own sounds. At the raised one the cards are of the highest rank.
class SkillPresentation : public testing::TestWithParam<bool> {
protected:
    SkillPresentation() {
        LogInOffline();
        DataManager_CharacterFx::Instance()->Init();
        SaveManager::SetInt(SaveManager::Key::InGame_SpeedUp, GetParam());
        AddSound();
        const auto effectsOnly = New<Data_Option>();
        // Music or a voice would otherwise raise the measured peak and hide a missing effect
        // sound.
        effectsOnly->Mute_BGM = effectsOnly->Mute_Voice = true;
        Send(Event_Option_Data, effectsOnly);
    }

    void CheckSkills(int heroID, int monsterID, int side) {
        // Leaves a single monster on the stage, so the first fighter on either side is the one
        // meant.
        SetTable<Table_Stage_enemy_placement>(
            {"stage_id,wave,enemy_id,level,enemy_formation_info", fmt::format("{},1,{},1,4.4", Stage, monsterID)});
        Battle battle(TeamOf({heroID}, 1), Stage);
        battle.PlayToPlayersTurn();
        const auto actor = battle.fighters->GetCharacterList(side).First();
        for (const Type_Skill type : {Type_Skill::Active, Type_Skill::Awaken})
            for (const Ref<Data_Skill>& skill : actor->Data->GetSkillDataByType(type)) CheckSkill(battle, actor, skill);
    }

private:
    void CheckSkill(Battle& battle, const Ref<BattleCharacter>& actor, const Ref<Data_Skill>& skill) {
        SCOPED_TRACE(fmt::format("skill {} of {}", skill->ID(), actor->Data->ResourceKey()));
        // Undoes what the previous skill left behind. Health is set to half of its maximum, which
        // leaves room for healing as well as damage, and HasLanded compares against this same
        // value.
        for (const auto& fighter : battle.fighters->GetAllCharacterList()) {
            fighter->RemoveCondition(Type_Condition::freezing);
            SetHealth(fighter, Health, 2 * Health);
        }
        Play(actor, skill, skill->Type == Type_Skill::Active && GetParam() ? 3 : 1);

        // What the wind-up has shown and played does not count.
        const auto foe = battle.fighters->GetCharacterList(actor->EnemyGroupIDFlag).First();
        // Runs at least one frame. Each pass drops the earlier messages and sounds before
        // stepping, so what remains afterwards belongs to the frame of the landing.
        for (int frames = 0; frames == 0 || !HasLanded(battle.bus, foe); ++frames) {
            ASSERT_LT(frames, 1000);
            battle.bus.Clear();
            Send(Call_Audio_StopAllFx);
            StepFrames();
        }
        EXPECT_GT(MeasurePeak(Listen(0.15f)), 0.15f);
        const int bursts = battle.bus.Count(Event_BattleSound_SkillProjectileCollision);
        // A projectile's burst counts as something seen, even if no effect was requested by
        // message.
        EXPECT_GT(battle.bus.Count(Call_Battle_SpawnFx) + bursts, 0);
        battle.PlayUntil(Event_Battle_SkillActionEnd);
        StepSeconds(0.3f);
    }

    // A skill has landed once the foe has lost health or a condition was given, which covers
    // skills without damage. atk_suck_blood does not count, as it comes ahead of the blow itself.
    static bool HasLanded(const BusLog& bus, const Ref<BattleCharacter>& foe) {
        const auto given = bus.Last(Event_Battle_ConditionAppy).As<CharacterCondition_Base>();
        const bool isPreparation = given && given->ConditionType == Type_Condition::atk_suck_blood;
        return foe->CurrentHp() < Health || (given && !isPreparation);
    }
};

} // namespace

TEST_P(SkillPresentation, EverySkillOfAHeroIsSeenAndHeardAsItLands) {
    for (const auto& hero : Table_Manager::Instance()->GetDataList<Table_Character>())
        CheckSkills(hero->id, Slime, CharacterGroupID::Ally);
}

TEST_P(SkillPresentation, EverySkillOfAMonsterIsSeenAndHeardAsItLands) {
    for (const auto& monster : Table_Manager::Instance()->GetDataList<Table_Enemy>())
        CheckSkills(1, monster->id, CharacterGroupID::Monster);
}

INSTANTIATE_TEST_SUITE_P(, SkillPresentation, testing::Bool(),
                         [](const auto& info) { return info.param ? "Fast" : "Normal"; });
