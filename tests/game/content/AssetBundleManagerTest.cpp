/*
 * Checks when asset bundles are opened, how long they stay open and how assets inside are found.
 * Each test writes zip files into the writable folder under the bundle's name, calls Init, which
 * has to precede any load, and tells old content from new by the text of one entry.
 */
#include "game/content/AssetBundleManager.h"

#include <gtest/gtest.h>

#include "engine/draw/Texture.h"
#include "engine/files/Folders.h"
#include "engine/files/TextAsset.h"
#include "engine/files/Zip.h"
#include "game/player/resources/Data_Asset.h"
#include "tests/support/Frames.h"

namespace {

// The folders skill and skills differ by one letter, so a folder search by bare prefix would pick
// up ice as well.
void StoreBundle(const String& name, const String& text) {
    Files::WriteBytes(Files::Join(Folders::GetWritable(), name),
                      Zip::Write({{"assets/skill/fire.txt", ToBytes(text)},
                                  {"assets/skill/broken.png", ToBytes("no picture")},
                                  {"assets/skills/ice.txt", ToBytes("ice")}}));
}

} // namespace

TEST(AssetBundleManager, OpensABundleOnceItIsThereAndKeepsItUntilAReset) {
    const auto bundles = AssetBundleManager::Instance();
    StoreBundle("early", "first");
    EXPECT_FALSE(bundles->LoadAssetBundle("early")) << "before Init";

    bundles->Init({});
    EXPECT_FALSE(bundles->Load("fx", "fire"));
    // The miss just before must not be remembered, or the bundle would stay unknown after it
    // appears.
    StoreBundle("fx", "first");
    const auto first = bundles->Load<TextAsset>("fx", "fire");
    StoreBundle("fx", "second");
    EXPECT_EQ(bundles->Load<TextAsset>("fx", "assets/skill/fire.txt")->GetText(), "first");

    bundles->UnloadAllAssetBunles();
    // The name with the suffix leads to the same bundle as plain fx.
    EXPECT_EQ(bundles->Load<TextAsset>("fx_high_", "fire")->GetText(), "second");
    EXPECT_EQ(first->GetText(), "first");
}

TEST(AssetBundleManager, LoadsByKindByFolderAndInTheBackground) {
    const auto bundles = AssetBundleManager::Instance();
    bundles->Init({});
    StoreBundle("fx", "fire");
    EXPECT_FALSE(bundles->Load<Texture>("fx", "fire"));

    const auto skills = bundles->LoadAll<TextAsset>("fx", "skill");
    ASSERT_EQ(skills.Count(), 2);
    EXPECT_EQ(skills[0]->GetName(), "fire");
    // An entry that cannot be loaded as text keeps its place in the list as null.
    EXPECT_FALSE(skills[1]);

    const auto request = bundles->LoadAsync("fx", "ice");
    ASSERT_TRUE(StepUntil([&] { return request->IsDone(); }));
    EXPECT_EQ(request->asset->GetName(), "ice");
    EXPECT_FALSE(bundles->LoadAsync("absent", "ice"));
}
