/*
 * Checks a pool that hands out copies of named templates and takes them back for reuse. The
 * fixture gives each test a new pool that knows one template, Spark. Tests spawn and despawn
 * copies and then look at identity, activity and parent, since getting the very same object again
 * is what proves reuse. Delays and destruction need frames to pass before their effect can be
 * seen.
 */
#include "game/content/ObjectSpawnPool.h"

#include "engine/task/Time.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempContent.h"
#include "tests/support/Templates.h"

namespace {

class SpawnPool : public testing::Test {
protected:
    void SetUp() override {
        pool = GameObject::Create("Pool")->AddComponent<ObjectSpawnPool>();
        pool->AddObject("Spark", TemplateFrom(R"({"tag": "spark"})"));
    }

    Ref<ObjectSpawnPool> pool;
};

TEST_F(SpawnPool, HandsOutAFreeCopyAgain) {
    pool->ReParentTranform = GameObject::Create("Stage");
    const auto first = pool->Spawn("Spark");
    const auto second = pool->Spawn();
    EXPECT_NE(first, second);
    EXPECT_EQ(first->GetParent(), pool->ReParentTranform);
    EXPECT_THAT(pool->SpawnList(), testing::ElementsAre(first, second));

    pool->Despawn(first);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(pool->SpawnCount(), 1);
    EXPECT_EQ(pool->Spawn("Spark"), first);
    EXPECT_TRUE(first->IsActive());
    // A copy used again sits under the pool's own object, while the newly made one went to
    // ReParentTranform.
    EXPECT_EQ(first->GetParent(), pool->GetGameObject());

    second->SetActive(false); // still its user's
    // Being inactive does not make a copy free; only giving it back to the pool does.
    EXPECT_NE(pool->Spawn("Spark"), second);
}

TEST_F(SpawnPool, PreloadsTheTemplatesOfItsScene) {
    // The null entry in the list must be passed over, which leaves one template and thus two
    // preloaded copies, inactive until they are spawned.
    const auto preset = Instantiate<ObjectSpawnPool>(TemplateFrom(
        R"({"ObjectSpawnPool": {"ObjectList": [null, {"name": "Dust"}], "PreloadCount": 2, "ReParentTranform": null}})"));
    const auto made = preset->GetGameObject()->GetChildren();
    ASSERT_EQ(made.Count(), 2);
    EXPECT_FALSE(made[0]->IsActive());
    EXPECT_EQ(preset->Spawn("Dust"), made[0]);
}

TEST_F(SpawnPool, KeepsTheFirstTemplateOfANameAndNoMissingOne) {
    // Adding a known name reports success but keeps the template already there.
    EXPECT_TRUE(pool->AddObject("Spark", TemplateFrom(R"({"tag": "other"})")));
    EXPECT_EQ(pool->Spawn("Spark")->GetTag(), "spark");

    const TempContent content;
    content.Write("resources/Fx/Smoke.template.json", "{}");
    content.Pack();
    pool->AddObject("Smoke", "Fx/");
    pool->AddObject("Fog", "Fx/");
    ExpectError("AddObject:Fog");
    EXPECT_FALSE(pool->AddObject("Fog", Template()));
    EXPECT_TRUE(pool->Spawn("Smoke"));
    EXPECT_FALSE(pool->Spawn("Fog"));
}

TEST_F(SpawnPool, TheLastDelayCountsInRealTime) {
    // With game time standing still, only a countdown in real time can run out.
    Time::SetScale(0);
    const auto copy = pool->Spawn();
    pool->Despawn(copy, 0.2f);
    // The second call replaces the first: at 0.4 s the copy is still active although 0.2 s has
    // passed, and by 0.6 s it is gone.
    pool->Despawn(copy, 0.5f);
    StepSeconds(0.4f);
    EXPECT_TRUE(copy->IsActive());
    StepSeconds(0.2f);
    EXPECT_FALSE(copy->IsActive());
}

TEST_F(SpawnPool, AnEarlierDelayDoesNotTakeACopyFromItsNextUser) {
    const auto copy = pool->Spawn();
    for (const bool all : {false, true}) {
        // The countdown is still pending when the copy is given back by other means and handed out
        // again. If it were not cancelled, it would switch the copy off under its new user.
        pool->Despawn(copy, 0.1f);
        if (all) pool->DespawnAll();
        else pool->Despawn(copy, 0);
        ASSERT_EQ(pool->Spawn(), copy);
        StepSeconds(0.2f);
        EXPECT_TRUE(copy->IsActive());
    }
}

TEST_F(SpawnPool, GoesOnPastACopyThatWasDestroyedElsewhere) {
    pool->PreSpawn("Spark", 2);
    const auto made = pool->GetGameObject()->GetChildren();
    made[0]->Destroy();
    StepFrames();
    EXPECT_EQ(pool->Spawn(), made[1]);

    made[1]->Destroy();
    StepFrames();
    // A copy destroyed while in use still counts as spawned until DespawnAll clears the books.
    EXPECT_EQ(pool->SpawnCount(), 1);
    pool->DespawnAll();
    EXPECT_EQ(pool->SpawnCount(), 0);
}

TEST_F(SpawnPool, DestroysTheIdleCopiesOrAll) {
    pool->AddObject("Idle", TemplateFrom("{}"));
    pool->AddObject("Unused", TemplateFrom("{}"));
    pool->PreSpawn("Idle", 1);
    pool->PreSpawn("Spark", 2);
    const auto busy = pool->Spawn("Spark");

    // Removes the copies not in use, and with them the template Idle, whose only copy was free.
    // Unused never had a copy and stays known.
    pool->DeactiveDestroyAll();
    EXPECT_THAT(pool->GetGameObject()->GetChildren(), testing::ElementsAre(busy));
    EXPECT_FALSE(pool->ContainsObject("Idle"));
    EXPECT_TRUE(pool->ContainsObject("Unused"));

    pool->DestroyAll();
    StepFrames();
    EXPECT_FALSE(busy);
    EXPECT_EQ(pool->SpawnCount(), 0);
    // DestroyAll removes the copies in use too but keeps the template, so spawning goes on.
    EXPECT_TRUE(pool->Spawn("Spark"));
}

} // namespace
