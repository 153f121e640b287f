/*
 * Covers a stage battle while it is set up. A story episode is first made into a team and a stage,
 * then sent on as Call_Battle_LoadingStart, which this object also hears, so both kinds of battle
 * end up in Load. Load waits in real time, because the game is paused, and hands the battle over
 * behind the picture. Lift then removes the cover and gives the input back; the two test messages
 * go to Lift directly.
 */
#include "game/battle/screens/directions/UIBattleStageLoading.h"

#include "engine/math/Random.h"
#include "engine/ui/Image.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr int StoryAwaken = 5;

/// More than any team has, so that the monsters begin.
constexpr int OverwhelmingPower = 10'000'000;

/// None for an id without a row.
Ref<Data_Character_Zovurari> MakeStoryHero(const Ref<Table_Stage_story>& battle, int id, int passiveID) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(id);
    if (!row) return nullptr;
    const int level = battle->sorvl_set_lv;
    const int skillLevel = battle->sorvl_set_skill_lv;
    const auto hero = New<Data_Character_Zovurari>(row, level, level, battle->sorvl_set_equipment_grade, 0,
                                                   battle->sorvl_set_rebirth_grade, StoryAwaken, skillLevel, skillLevel,
                                                   skillLevel, 0, 0, true);
    const List<Ref<Data_Skill>> passives = hero->GetSkillDataByType(Type_Skill::Passive);
    // The story's passive takes the place of the hero's first one; a hero without passives goes
    // without it.
    if (!passives.IsEmpty()) passives.First()->SetSkillID(passiveID);
    return hero;
}

Ref<Data_Team_Zovurari> MakeStoryTeam(const Ref<Table_Stage_story>& battle) {
    const List<int> ids = {battle->sorvl_set_1_id, battle->sorvl_set_2_id, battle->sorvl_set_3_id,
                           battle->sorvl_set_4_id};
    // Read by the same slot as `ids`. If the second id has no row, the list below gets three
    // heroes, and the third slot still gets the third passive.
    const List<int> passives = {battle->sorvl_set_1_passive_add, battle->sorvl_set_2_passive_add,
                                battle->sorvl_set_3_passive_add, battle->sorvl_set_4_passive_add};
    List<Ref<Data_Character_Zovurari>> heroes;
    for (int slot = 0; slot < ids.Count(); ++slot)
        if (const auto hero = MakeStoryHero(battle, ids[slot], passives[slot])) heroes.Add(hero);

    const auto team = New<Data_Team_Zovurari>(0, "", ids.First(), ids);
    team->SetZovurariList(heroes);
    team->PlayReady();
    return team;
}

} // namespace

void UIBattleStageLoading::AwakeImpl() {
    UIBattlePictureLoading::AwakeImpl();
    LoadingImage->Sprite =
        ResourceLoad::GetUIResourceImage(fmt::format("{}{}", LoadingImageName, Random::Range(1, LoadingImageCount)));
}

void UIBattleStageLoading::AddMessageListener() {
    UIBattlePictureLoading::AddMessageListener();
    AddListener({Call_StoryBattle_LoadingStart, Call_Test_Battle_SkillTestReady, Call_Test_Battle_AITestReady});
}

void UIBattleStageLoading::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattlePictureLoading::OnMessage(msgID, sender, data);
    // Told by the type of the data rather than by the id. The loading message sent from there
    // carries a Msg_BattleStageReady, so it does not enter this branch again.
    if (const auto episode = data.As<Table_Story_low>()) StartStoryBattle(episode);
    if (msgID == Call_Test_Battle_SkillTestReady || msgID == Call_Test_Battle_AITestReady) Lift();
}

Task UIBattleStageLoading::Load(Any ready) {
    co_await RealSeconds(0.1f);
    FadeIn();
    // Twice the 0.1 s of the fade, so the picture is fully there before the stage is set up.
    co_await RealSeconds(0.2f);
    SendMessageImmediate(Call_Battle_Stage_Ready, ready);
    co_await NextFrame();
    SendMessage(Call_Audio_PlayBGM, Audio::Battle_Dungeon);
    SendMessageImmediate(Call_Audio_LoadAudioReset);
    co_await RealSeconds(0.2f);
    co_await FadeOut();
    Lift();
}

void UIBattleStageLoading::Lift() {
    // The test messages come here without a ResumeGame, so a pause that is held then ends with the
    // destruction of this object.
    GetGameObject()->Destroy();
    SendMessageImmediate(Call_Battle_LoadingEnd);
    ReleaseInput();
}

void UIBattleStageLoading::StartStoryBattle(const Ref<Table_Story_low>& episode) {
    const auto battle = Table_Manager::Instance()->GetData<Table_Stage_story>(episode->stage_story_id);
    // Without a row no loading message goes out, so neither the pause nor the hold on the input
    // begins.
    if (!battle) return Log::Error("stage_story_id:{}", episode->stage_story_id);
    const auto ready = New<Msg_BattleStageReady>();
    ready->AllyTeamData = MakeStoryTeam(battle);
    // A nonzero `stage_set_turn_frist` gives the stage a power of 10,000,000, which puts the
    // monsters first; otherwise the power is 0.
    ready->StageData =
        New<Data_Stage>(battle->stage_enemy_placement_id, battle->stage_set_map, battle->stage_set_ai_phase,
                        battle->stage_set_turn_frist != 0 ? OverwhelmingPower : 0, battle->stage_set_lv,
                        battle->stage_set_skill_lv, 0, Type_Stage::StoryStage);
    SendMessage(Call_Battle_LoadingStart, ready);
}
