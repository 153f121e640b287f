/*
 * Checks two records read from literal JSON: a random pick among background pictures kept by stage
 * and layer, and the copying of character effects from one record to another.
 */
#include "game/player/resources/Data_BackgroundResource.h"

#include <set>

#include "engine/types/Json.h"
#include "game/content/Data_Character_Fx.h"

namespace {

TEST(BackgroundList, PicksAmongThePicturesOfOneLayer) {
    const auto list = Json::Read<Data_BackgroundResource>(R"({"ResourceList":[
        {"StageName":"Forest","LayerName":"Far","ResourceList":["a","b"]}, {"StageName":"Forest","LayerName":"Sky"}]})");
    list->Add("Forest", "Far", "c");
    list->Add("Coast", "Far", "d");

    std::set<String> picked;
    // If the three names are equally likely, fifty picks miss a given one with a chance of
    // (2/3)^50, about two in a billion, so the full set can be expected.
    for (int pick = 0; pick < 50; ++pick) picked.insert(list->GetRandomResourceName("Forest", "Far"));
    EXPECT_THAT(picked, testing::ElementsAre("a", "b", "c"));
    EXPECT_EQ(list->GetRandomResourceName("Coast", "Far"), "d");
    EXPECT_TRUE(list->GetRandomResourceName("Forest", "Sky").IsNone());
    EXPECT_TRUE(list->GetRandomResourceName("forest", "Far").IsNone());
}

TEST(CharacterEffects, AreCopiedWithTheirIdsButNotTheirNames) {
    using Fx = Data_Character_Fx;
    const auto source =
        Json::Read<Fx>(R"({"AnimationName":"Win","PlacementType":2,"FxInfoList":[{"ID":4,"FxName":"spark"}]})");
    const auto target = Json::Read<Fx>(R"({"AnimationName":"Idle","FxInfoList":[{},{}]})");
    target->Set(source);
    // Changed only after Set, so the "spark" expected below shows that target holds effect entries
    // of its own.
    source->FxInfoList[0]->FxName = "smoke";

    EXPECT_EQ(target->AnimationName, "Idle");
    EXPECT_EQ(target->PlacementType, Fx::Type_Placement::Always);
    ASSERT_EQ(target->FxInfoList.Count(), 1);
    EXPECT_EQ(target->FxInfoList[0]->ID, 4);
    EXPECT_EQ(target->FxInfoList[0]->FxName, "spark");

    // Copying a single entry drops its ID, 4 becoming 0, whereas Set on the whole record keeps it.
    const auto single = New<Fx::FxInfo>(source->FxInfoList[0]);
    EXPECT_EQ(single->ID, 0);
    EXPECT_EQ(single->FxName, "smoke");
}

} // namespace
