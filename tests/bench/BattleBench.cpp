#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/draw/Renderer.h"
#include "engine/files/Resources.h"
#include "engine/scene/Scenes.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/AudioController.h"
#include "game/core/UIStateInfoManager.h"
#include "game/tables/StageTables.h"
#include "tests/bench/Figures.h"
#include "tests/bench/World.h"
#include "tests/support/Battle.h"
#include "tests/support/Fighting.h"
#include "tests/support/Game.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"
#include "tests/support/Tables.h"

using enum MessageID;

namespace {

constexpr int FirstStage = 1011;

double ResidentMegabytes() {
    malloc_trim(0);
    double total = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * getpagesize() / (1 << 20);
}

/// The first minute of four against four on automatic play, with all that comes before the graphics card.
void BattleFrames(benchmark::State& state) {
    constexpr int Frames = 3600;
    const World world;
    LogInOffline();
    DataManager_CharacterFx::Instance()->Init();
    AddSound();
    SetTable<Table_Stage_enemy_placement>({"stage_id,wave,enemy_id,level,enemy_formation_info", "1011,1,10002,60,2.2",
                                           "1011,1,10005,60,2.8", "1011,1,10004,60,6.2", "1011,1,10008,60,6.8"});
    Battle battle(TeamOf({13, 6, 30, 34}, 30, 3), FirstStage);
    battle.SetAutoPlay(true);
    Renderer::PaintFrame(); // as the game has done all along, behind the cover

    double sum = 0, slowest = 0;
    int frames = 0, cards = 0;
    for (auto _ : state) {
        for (; frames < Frames && battle.bus.Count(Event_Battle_BeginFinishAction) == 0; ++frames) {
            cards += battle.bus.Count(Event_Battle_UseCard);
            battle.bus.Clear();
            const double start = CpuMilliseconds();
            StepFrames();
            benchmark::DoNotOptimize(Renderer::PaintFrame());
            const double spent = CpuMilliseconds() - start;
            sum += spent;
            slowest = std::max(slowest, spent);
        }
    }
    if (cards == 0) state.SkipWithError("nobody has fought");
    state.counters = {{"BattleFrames", frames}, {"MeanBattleFrameMs", sum / frames}, {"SlowestBattleFrameMs", slowest}};
}
BENCHMARK(BattleFrames)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);

const Figure meanFrame = Figure::AtMost("MeanBattleFrameMs", FrameSeconds * 75);
const Figure slowestFrame = Figure::AtMost("SlowestBattleFrameMs", FrameSeconds * 1000);

/// The pool of sound sources grows to its limit in whichever battle is the loudest.
void FillSoundPool() {
    for (const Ref<GameObject>& root : Scenes::GetAllRoots())
        if (const auto audio = root->GetComponentInChildren<AudioController>())
            audio->GetComponent<ObjectSpawnPool>()->PreSpawn(AudioController::AudioSourceObjectName,
                                                             AudioController::SOUND_PLAY_LIMIT_COUNT + 1);
}

/// Until the cover lifts from the battle that follows so many.
void RepeatBattles(Game& game, int count) {
    const auto comes = [&](MessageID msgID) {
        const bool came = game.bus.Count(msgID) > 0;
        game.bus.Clear(); // or the log would keep every payload alive
        return came;
    };
    for (int battle = 0; battle < count; ++battle) {
        if (!StepUntil([&] { return comes(Event_Battle_GameResult_Success); }, 600) ||
            !StepWhileWaiting([&] { return comes(Call_Battle_LoadingEnd); }))
            throw Error("The automatic repeat has stopped");

        // The run's totals are meant to grow, by an entry for each kind of reward.
        UIStateInfoManager::Remove(UIStateInfoManager::Key::StageAutoNextPlayReward);
    }

    // Which effects the last battle has left loaded is a matter of chance.
    const float scale = Time::GetScale();
    Time::SetScale(0);
    StepSeconds(31);
    Resources::ReleaseUnused();
    Time::SetScale(scale);
}

/// What the real game holds after 50 battles of automatic repeat, against what it held after 5.
void RepeatedBattles(benchmark::State& state) {
    const World world;
    Game game;
    game.server.ChangeNewPlayers(R"({"heart": 5000})");
    game.PlayToLobby();
    FillSoundPool();

    // Its pictures stay from the first condition on, and in which battle that comes is a matter of chance.
    const Template conditionIcon = Template::Load("UI/Battle/ConditionIcon");
    Instantiate(conditionIcon)->Destroy();

    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::StageAutoNextPlay, true);
    StartStage(game, FirstStage);

    for (auto _ : state) {
        // The first rest lets go of atlases of which templates still hold a few sprites, and those then stand twice.
        RepeatBattles(game, 2);
        RepeatBattles(game, 3);
        const int objects = CountObjects();
        const double memory = ResidentMegabytes();
        RepeatBattles(game, 45);
        state.counters = {{"Objects", objects},
                          {"ObjectsGained", CountObjects() - objects},
                          {"Megabytes", memory},
                          {"MemoryGainedPercent", (ResidentMegabytes() / memory - 1) * 100}};
    }
}
BENCHMARK(RepeatedBattles)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);

const Figure objects = Figure::AtMost("ObjectsGained", 0);
const Figure memory = Figure::AtMost("MemoryGainedPercent", 5);

} // namespace
