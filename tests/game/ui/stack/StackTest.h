/*
 * Provides the content, the stage and the helpers on which the tests of the screen stack are
 * built. BareScreens writes small templates, packs them, and then links the rest of the demo's
 * resources in beside them, so a bare screen wins wherever both have the same path. StackTest
 * opens its screens from this content and describes the stack as one line of text that tests can
 * compare.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/anim/Skeleton.h"
#include "engine/files/Resources.h"
#include "engine/ui/Pointer.h"
#include "game/ui/stack/UILoader.h"
#include "tests/support/Probe.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/TempContent.h"
#include "tests/support/Templates.h"

/// The demo's content, with bare screens in place of the real ones. "UISlow" and "UIStory" have a slow direction,
/// "UIProbe" keeps a journal.
class BareScreens : public TempContent {
public:
    BareScreens() {
        for (const char* name :
             {"UIA", "UIB", "UIC", "UILobby", "UIWorld", "UIStage", "UIMail", "UIAchievement", "UIShop", "UITutorial",
              "UISearchRewardLobby", "UIFastMission", "UICharacterInfo", "UICharacterManagement", "UIInGamePause",
              "UIBattleResult_Success", "UIPvPBattleResult_Success", "UIStoryViewer"})
            Add(name, "");
        Add("UISlow", R"("Sample.SlowDirection": { "Ignores": [] })");
        Add("UIStory", R"("Sample.SlowDirection": { "Ignores": [] })");
        Add("UIProbe", R"("Sample.Screen": {})");

        // Read before Pack(), because GetFolder() names the packed folder afterwards and the
        // demo's path would be lost.
        const std::filesystem::path demo = Resources::GetFolder();
        EXPECT_THAT(Pack().faults, testing::IsEmpty());
        for (const auto& entry : std::filesystem::recursive_directory_iterator(demo)) {
            const std::filesystem::path link = Resources::GetFolder() / entry.path().lexically_relative(demo);
            if (entry.is_directory()) create_directories(link);
            else if (!exists(link)) create_symlink(entry.path(), link);
        }
    }

    /// One more bare screen, also in place of a real one.
    void AddCopy(const std::string& name) const {
        // create_symlink fails on a name that is taken, so the old entry has to go first. Removing
        // a name that does not exist does no harm.
        Remove(name);
        create_symlink(PackedFile("UIA"), PackedFile(name));
    }

    void Remove(const std::string& name) const { std::filesystem::remove(PackedFile(name)); }

private:
    static std::filesystem::path PackedFile(const std::string& name) {
        return Resources::GetFolder() / "UI" / (name + ".template.json");
    }

    // The components are pasted in behind a comma, so an empty string leaves a trailing comma in
    // the object, which the packer accepts.
    void Add(const std::string& name, const std::string& components) {
        Write("resources/UI/" + name + ".template.json", R"({ "anchor": "fill", "Graphic": {}, )" + components + "}");
    }
};

class StackTest : public testing::Test {
protected:
    /// The screens that exist, oldest first; those that are switched off stand in brackets.
    std::string Screens() const {
        std::vector<std::string> names;
        for (const Ref<GameObject>& screen : stage.GetScreens()) {
            // Drops the number from the name, "UIA_3" to "UIA", so two copies of one window read
            // the same.
            const std::string name = UILoader::GetWindowName(screen->GetName());
            names.push_back(screen->IsActive() ? name : "(" + name + ")");
        }
        return fmt::format("{}", fmt::join(names, " "));
    }

    void Close() {
        CloseScreen();
        stage.Settle();
    }

    /// Gives the scene a loader that covers each change of a window.
    Ref<UILoader> UseTransition() {
        // The old loader is destroyed and given a frame to go before the new one is made, so that
        // the two never share the scene.
        stage.scene->FindChild("UILoader")->Destroy();
        StepFrames();
        return Instantiate(TemplateFrom(R"({
            "name": "Transition", "anchor": "fill",
            "+UILoader": { "anchor": "fill", "UILoader": { "ScreenFx": "ScreenFx", "Loading": "Loading" } },
            "+ScreenFx": { "look": "Curtain" }, "+Loading": { "active": false },
        })"),
                           stage.scene)
            ->GetComponentInChildren<UILoader>();
    }

    // Must stay above the stage: members are built in this order and destroyed in reverse, so the
    // content is there for as long as the stage is.
    BareScreens content;
    ScreenStage stage;
};
