/*
 * Times how long the notice badges take to follow one change of the player's data. A veteran
 * player is built whose data gives the searches no early end, a ContentNoticeController is put
 * into the world, and the introduction and the first user data are sent ahead of the timing. The
 * timed loop then sends the same update message again and again. The figure allows a tenth of a
 * frame.
 */
#include "engine/scene/GameObject.h"
#include "game/core/SaveManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/records/MissionRecords.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/MissionTables.h"
#include "game/tables/StoryTables.h"
#include "game/ui/badges/ContentNoticeController.h"
#include "tests/bench/Figures.h"
#include "tests/bench/LargePlayer.h"
#include "tests/support/Frames.h"
#include "tests/support/Tables.h"

namespace {

constexpr int AchievementTypes = 38;
constexpr int Achievements = 1000;

/// The dearest case: every character is ready to awaken and has a story, and all rewards have been taken, so that no
/// search ends early.
Ref<Data_User> MakeVeteran(const PlayerAnswers& answers) {
    const Ref<Data_User> user = MakePlayer(answers);
    for (const int item : user->Items.Keys()) user->SetItem(item, 10000);

    std::string stories = "id,image,story_type,story_low_num,low_condition";
    for (const auto& character : user->Zovuraris) {
        const int id = character->ID();
        character->Level = character->MaxLevel;
        character->Avatar = 1;
        // The format sets a digit behind the id, which gives the same numbers as the sums below:
        // id 12 yields 121#122#123 here and the reward ids 121, 122 and 123 there.
        stories += fmt::format("\n{0},{1},2,{0}1#{0}2#{0}3,0#0#0", id, character->ResourceKey());
        user->StoryRewardIds.AddRange({id * 10 + 1, id * 10 + 2, id * 10 + 3});
    }
    SetTable<Table_Story>({stories});

    std::string achievements = "id,achievement_type,achievement_count";
    for (int id = 1; id <= Achievements; ++id) {
        // The types go round from 1 to 38: id 37 gets type 38, id 38 starts again with 1, and id
        // 1000 gets 1 + 12 = 13.
        achievements += fmt::format("\n{},{},{}", id, 1 + id % AchievementTypes, id);
        // A lifetime of 1000 reaches even the largest achievement_count in the table, which is
        // that of id 1000.
        user->GetAchievementInfo(1 + id % AchievementTypes)->lifetime = Achievements;
        user->CompleteAchievements.Add(id);
    }
    SetTable<Table_Achievement>({achievements});
    return user;
}

void BadgesAfterAChange(benchmark::State& state) {
    // The world has to stand before the player and the tables are made, because its constructor
    // shuts the engine down. As the first local it is also destroyed last.
    const LargePlayer large;
    const Ref<Data_User> user = MakeVeteran(large.answers);
    GameObject::Create("Notices")->AddComponent<ContentNoticeController>();
    MessageManager::SendMessageImmediate(MessageID::Call_Intro_Show);
    MessageManager::SendMessageImmediate(MessageID::Event_Info_UserData, user);

    for (auto _ : state) MessageManager::SendMessageImmediate(MessageID::Event_InfoUpdate_UserData, user);

    if (SaveManager::GetStringList(SaveManager::Key::ReadyAwakeZovuraris).Count() != user->Zovuraris.Count())
        state.SkipWithError("not every character is ready to awaken");
}
BENCHMARK(BadgesAfterAChange);

const Figure figure = Figure::Within("BadgesAfterAChange", FrameSeconds / 10);

} // namespace
