/*
 * Loads scenes from packed content and checks when they arrive and what stays beside them. Each
 * test starts with the scene Home, packed and started by SetUp, and an empty journal. Loading
 * calls return an operation at once and do their work during the frames that StepFrames runs;
 * Describe then lists the roots with their scenes, and the journal shows the order of creation and
 * destruction.
 */
#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "tests/engine/scene/fixtures/Smithy.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"
#include "tests/support/TempContent.h"

using testing::IsEmpty;

namespace {

/// The first scene, "Home", stands.
class SceneLoading : public testing::Test {
protected:
    void SetUp() override {
        content.Write("resources/Scenes/Home.scene.json", R"({ "+Hearth": { "Sample.Gem": {} } })");
        content.Write("resources/Scenes/Town.scene.json", R"({
            "+Well": { "Sample.Gem": { "Twin": "Gate" } },
            "+Forge": { "Sample.Smith": {} },
            "+Gate": { "Sample.Gem": {} },
        })");
        // Scenes are read from the packed form, so packing has to come before the start.
        ASSERT_THAT(content.Pack().faults, IsEmpty());
        Scenes::Start("Home");
        StepFrames();
        // Besides checking the start, this empties the journal for the test.
        ASSERT_EQ(Probe::TakeJournal(), "Hearth.Create");
    }

    // Gives the roots in order as scene:name, parted by spaces, such as "Home:Hearth Town:Well".
    static std::string Describe() {
        std::string text;
        for (const Ref<GameObject>& root : Scenes::GetAllRoots())
            text += fmt::format("{}{}:{}", text.empty() ? "" : " ", root->GetScene()->GetName(), root->GetName());
        return text;
    }

    TempContent content;
};

} // namespace

TEST_F(SceneLoading, ASceneComesBesideTheOthersWithWhatItsHooksMake) {
    const Ref<Operation> loading = Scenes::Load("Town");
    EXPECT_FALSE(loading->IsDone());
    EXPECT_EQ(Describe(), "Home:Hearth");

    StepFrames();
    EXPECT_TRUE(loading->IsDone());
    EXPECT_EQ(Probe::TakeJournal(), "Well.Create Gate.Create");
    // Anvil is in no scene file: a hook makes it during the load, and it lands in Town although
    // Home is the active scene.
    EXPECT_EQ(Describe(), "Home:Hearth Town:Well Town:Forge Town:Gate Town:Anvil");
    EXPECT_EQ(Scenes::GetActive()->GetName(), "Home");
    // Well refers to Gate, which comes later in the file, so references are resolved once the
    // objects exist.
    EXPECT_EQ(GameObject::Find("Well")->GetComponent<Sample::Gem>()->Twin->GetGameObject(), GameObject::Find("Gate"));
}

TEST_F(SceneLoading, ASceneInPlaceOfAllComesWhenTheOldAreGone) {
    GameObject::Create("Service")->SetLifetime(Lifetime::AcrossLoads);
    Scenes::LoadInstead("Town");
    StepFrames();
    // Hearth is destroyed before the first Create of Town, so old and new never overlap.
    EXPECT_EQ(Probe::TakeJournal(), "Hearth.Destroy Well.Create Gate.Create");
    // An object that outlasts its scene is listed under the scene Lasting.
    EXPECT_EQ(Describe(), "Lasting:Service Town:Well Town:Forge Town:Gate Town:Anvil");
    EXPECT_EQ(Scenes::GetActive()->GetName(), "Town");
}

TEST_F(SceneLoading, TheFullResetKeepsOnlyWhatLivesForTheWholeRun) {
    GameObject::Find("Hearth")->SetLifetime(Lifetime::AcrossLoads);
    GameObject::Create("Bus")->SetLifetime(Lifetime::WholeRun);
    Scenes::LoadInstead("Town");
    StepFrames();
    Probe::TakeJournal();

    Scenes::Restart();
    StepFrames();
    // The Hearth destroyed here is the one that survived the change to Town; the one created is
    // new, from the starting scene Home.
    EXPECT_EQ(Probe::TakeJournal(), "Well.Destroy Gate.Destroy Hearth.Destroy Hearth.Create");
    EXPECT_EQ(Describe(), "Lasting:Bus Home:Hearth");
}

TEST_F(SceneLoading, AMissingSceneIsLoggedAndChangesNothing) {
    const Ref<Operation> loading = Scenes::LoadInstead("Moon");
    ExpectError("The scene Moon cannot be loaded");
    StepFrames();
    // A failed load still finishes its operation, or whoever waits for it would wait forever.
    EXPECT_TRUE(loading->IsDone());
    // Home stands although it was to be replaced: nothing is cleared for a scene that cannot come.
    EXPECT_EQ(Describe(), "Home:Hearth");
}
