/*
 * Checks when the ready screen recommends a character for a stage and when it dims the start
 * button. The fixture builds the component from a small inline template and turns its three
 * visible parts into one string, which the tests compare.
 */
#include "game/battle/screens/ready/UICommonSDReadyBattle_RecommendMode.h"
#include "game/core/SaveManager.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/StageTables.h"
#include "tests/support/Players.h"
#include "tests/support/Screens.h"
#include "tests/support/Templates.h"

namespace {

class RecommendMode : public testing::Test {
protected:
    static Ref<Table_Stage> Expecting(int characterID) {
        const auto stage = New<Table_Stage>();
        stage->id = 1012;
        stage->need_character_id = characterID;
        return stage;
    }

    // Every part but the last brings its own trailing space, so a lone portrait reads "portrait "
    // and nothing at all reads "".
    std::string Shown() const {
        return std::string(mode->RecommendCharacter->IsActive() ? "portrait " : "") +
               (mode->Fingers->IsActive() ? "finger " : "") + (mode->StartButtonDim->IsActive() ? "dim" : "");
    }

    const Ref<Data_User> user = DemoPlayer();
    const Ref<UICommonSDReadyBattle_RecommendMode> mode =
        Instantiate<UICommonSDReadyBattle_RecommendMode>(TemplateFrom(R"({
        "UICommonSDReadyBattle_RecommendMode": {}, "+Fingers": { "active": false }, "+StartButtonDim": {},
        "+RecommendCharacter": { "+RecommendCharacterSlot": { "template": "UI/Widgets/CharacterSlot" } },
    })"));
};

} // namespace

TEST_F(RecommendMode, DimsTheStartWhileTheTeamLacksTheCharacter) {
    // No character and an unknown one show nothing. Character 5 is missing from team 0; character
    // 4 is in team 0 but not in team 1, and the finger stays away there because the stage was
    // cleared.
    const struct {
        int character;
        int team;
        int clears;
        const char* shown;
    } cases[] = {{0, 0, 0, ""},
                 {999, 0, 0, ""},
                 {5, 0, 0, "portrait finger dim"},
                 {4, 0, 0, "portrait "},
                 {4, 1, 1, "portrait dim"}};
    for (const auto& each : cases) {
        user->SetStageState(1012, each.clears);
        mode->CheckRecommendCharacter(Expecting(each.character), user, each.team);
        EXPECT_EQ(Shown(), each.shown) << each.character;
    }
    EXPECT_EQ(mode->GetNeedCharacterID(), 4);
}

TEST_F(RecommendMode, TheFirstShowingComesOnceForAStage) {
    mode->SetStageInfo(Expecting(5), user);
    EXPECT_EQ(Shown(), "portrait finger ");
    // A new row object with the same id counts as the same stage, because the id is what gets
    // saved.
    mode->SetStageInfo(Expecting(5), user);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(SaveManager::GetString(SaveManager::Key::StageRecommendCharacter), "1012");
}
