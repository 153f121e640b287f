/*
 * Takes pictures of the battle's maps and effects, one background or one sheet of ten effects at a
 * time. The maps are also checked: the sky camera is painted magenta, so a gap in a background
 * shows as that colour and fails the test.
 */
#include <filesystem>

#include "engine/draw/Camera.h"
#include "engine/files/Resources.h"
#include "game/battle/presentation/stage/BattleStageBackgroundLayerController.h"
#include "game/content/visual/TouchFxContoroller.h"
#include "game/core/GameDefine.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/game/battle/presentation/Stage.h"

using BattleGallery = BattleStageTest;

TEST_F(BattleGallery, EveryMapCoversTheScreen) {
    std::set<std::string> maps = {GameDefine::Resource_Map_Arena};
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Stage>()) maps.insert(row->mapfile_name);
    stage->FindDescendant("SkyCamera")->GetComponent<Camera>()->Background = {1, 0, 1};
    stage->FindDescendant("CameraTarget")->GetTransform()->SetPosition({22.4f, 0});

    const auto background = Find<BattleStageBackgroundLayerController>();
    for (const std::string& map : maps) {
        background->RemoveAllLayerObjects();
        background->CreateBackground(map);
        StepFrames(3);
        EXPECT_EQ(TakePicture("battle-" + map).Count(IsColor({1, 0, 1}, 0.1f)), 0) << map;
    }
}

TEST_F(BattleGallery, EveryEffectShows) {
    constexpr int Columns = 5, PerPicture = 10;
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Resources::GetFolder() / "FX")) {
        // Two extensions are cut off, so fx_heal.a.b becomes fx_heal.
        const std::string name = file.path().stem().stem();
        // A cd_ folder counts as an effect just as a cd_ file does; an fx_ folder does not.
        if (name.starts_with("cd_") || (name.starts_with("fx_") && file.is_regular_file())) names.insert(name);
    }
    names.erase(TouchFxContoroller::ObjectName);
    ASSERT_GT(names.size(), 0u);
    Find<BattleStageBackgroundLayerController>()->CreateBackground("Map_Forest");

    for (auto next = names.begin(); next != names.end();) {
        const auto sheet = GameObject::Create("Sheet");
        const std::string first = *next;
        for (int at = 0; at < PerPicture && next != names.end(); ++at, ++next) {
            const Ref<Msg_BattleFX> request = Effect(*next);
            request->Parent = sheet->GetTransform();
            // Five columns run from -5 to 5 in steps of 2.5. The sixth effect, with at = 5, opens
            // the lower row at x = -5 again.
            request->LocalPosition = {float(at % Columns) * 2.5f - 5, at < Columns ? 2.6f : -0.8f};
            Send(MessageID::Call_Battle_SpawnFx, request);
        }
        StepSeconds(0.15f);
        TakePicture("battle-" + first);
        // The sheet is the parent of its effects, so the next picture starts without them.
        sheet->Destroy();
    }
}
