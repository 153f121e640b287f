/*
 * Drives objects, frames and scenes through their public calls and compares the order in which
 * hooks run. Probes write their hooks into one shared journal, which TakeJournal returns and
 * empties, so a check sees just what happened since the last take. Functions put into a probe's
 * during map run inside the named hook and let a test interfere at that moment. Destroy and
 * Scenes::Unload finish their work in a later frame, so tests call StepFrames before they look at
 * what is gone, while Scenes::Clear acts at once.
 */
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/scene/Scenes.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

using testing::ElementsAre;

namespace {

/// Root, A and B in a line, not yet awake.
class Tree : public testing::Test {
protected:
    // Drops the entries of the waking itself, so that a test's journal starts with its own
    // actions.
    void Wake() {
        GameObject::Wake({root});
        Probe::TakeJournal();
    }

    // The order of these three matters: members are initialised as declared, and each probe needs
    // its parent to exist.
    Ref<GameObject> root = GameObject::CreateDormant("Root");
    Ref<Probe> a = Probe::Create("A", root);
    Ref<Probe> b = Probe::Create("B", a->GetGameObject());
};

} // namespace

TEST_F(Tree, ComesAliveWithEveryCreateBeforeAnyEnable) {
    const auto off = Probe::Create("Off", root);
    off->GetGameObject()->SetActive(false);
    // The whole tree counts as active before the first Create, so a hook may already rely on its
    // children.
    a->during["Create"] = [&] { EXPECT_TRUE(b->GetGameObject()->IsActiveInTree()); };
    GameObject::Wake({root});
    EXPECT_EQ(Probe::TakeJournal(), "A.Create B.Create A.Enable B.Enable");

    // An object that was inactive at waking gets its Create only now, on its first activation.
    off->GetGameObject()->SetActive(true);
    EXPECT_EQ(Probe::TakeJournal(), "Off.Create Off.Enable");
}

TEST_F(Tree, APartHiddenByItsParentsCreateIsStillCreated) {
    a->during["Create"] = [&] { b->GetGameObject()->SetActive(false); };
    GameObject::Wake({root});
    // Create is settled for B before A's hook hides it; Enable looks at the activity afterwards
    // and is left out.
    EXPECT_EQ(Probe::TakeJournal(), "A.Create B.Create A.Enable");
}

TEST_F(Tree, FollowsTheActivityOfItsParents) {
    Wake();
    const auto hidden = GameObject::Create("Hidden");
    hidden->SetActive(false);
    root->SetParent(hidden);
    EXPECT_EQ(Probe::TakeJournal(), "A.Disable B.Disable");
    // IsActive tells the object's own flag, which a hidden parent does not touch.
    EXPECT_TRUE(a->GetGameObject()->IsActive());

    // Disabled while hidden, A has no Disable to journal here and gets no Enable when the tree
    // shows again.
    a->SetEnabled(false);
    hidden->SetActive(true);
    // Setting the same state twice must not enable B a second time.
    hidden->SetActive(true);
    EXPECT_EQ(Probe::TakeJournal(), "B.Enable");
}

TEST_F(Tree, DestructionComesLateButChildrenAndSearchesKnowAtOnce) {
    Wake();
    const Ref<GameObject> object = a->GetGameObject();
    a->during["LateFrame"] = [] { Probe::Note("still working"); };
    // The children are still attached while their parent's Destroy hook runs.
    a->during["Destroy"] = [&] { EXPECT_EQ(object->GetComponentsInChildren<Probe>().Count(), 2); };
    root->DestroyChildren();
    // A second request for an object already doomed must not run its hooks twice.
    object->Destroy();

    // The reference holds until the frame has done its work, though child counts and searches
    // already leave the object out.
    EXPECT_TRUE(a);
    EXPECT_EQ(root->GetChildCount(), 0);
    EXPECT_FALSE(GameObject::Find("B"));
    EXPECT_FALSE(root->GetComponentInChildren<Probe>(Search::IncludeInactive));
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "still working A.Disable B.Disable A.Destroy B.Destroy");
    EXPECT_FALSE(a || b || object);
}

TEST_F(Tree, WhatOnDestroyMovesOutLivesOnAndWhatItPutsInGoesToo) {
    Wake();
    Ref<GameObject> latecomer;
    a->during["Destroy"] = [&] {
        // Out of the doomed tree, B is active again, hence B.Enable at the end of the journal
        // instead of B.Destroy.
        b->GetGameObject()->SetParent(nullptr);
        latecomer = GameObject::Create("Latecomer", root);
    };
    root->Destroy();
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "A.Disable B.Disable A.Destroy B.Enable");
    EXPECT_TRUE(b);
    EXPECT_FALSE(latecomer);
}

TEST_F(Tree, WhatWasNeverCreatedGetsNoOnDestroy) {
    // Hidden before the waking, B never gets Create, and so neither Disable nor Destroy.
    b->GetGameObject()->SetActive(false);
    Wake();
    root->DestroyAfter(0.5f);
    StepSeconds(0.5f);
    EXPECT_EQ(Probe::TakeJournal(), "A.Disable A.Destroy");
}

TEST_F(Tree, AComponentCanGoAlone) {
    Wake();
    const Ref<GameObject> object = a->GetGameObject();
    a->Destroy();
    EXPECT_FALSE(object->GetComponent<Probe>());
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "A.Disable A.Destroy");
    EXPECT_TRUE(object && b && !a);
}

TEST_F(Tree, ADestroyedObjectStaysReadableUntilItsSceneIsUnloaded) {
    Wake();
    const Ref<GameObject> object = a->GetGameObject();
    const Map<Ref<Probe>, int> scores = {{a, 7}};
    a->journalsFrames = true;
    root->Destroy();
    StepFrames();

    // A destroyed component compares equal to null, yet its fields can be read while its scene
    // stands.
    EXPECT_EQ(a, nullptr);
    EXPECT_TRUE(a->journalsFrames);
    EXPECT_EQ(a->GetGameObject()->GetName(), "A");
    ExpectError("SetActive on the destroyed object A");
    object->SetActive(false);

    Scenes::Unload(Scenes::GetActive()->GetName());
    StepFrames();
    // With the scene gone, access through the reference throws instead of touching freed memory.
    EXPECT_THROW(a->journalsFrames = false, NullReference);
    EXPECT_FALSE(Any(a).As<Probe>());
    // As a map key the reference keeps its identity, so the entry is still found.
    EXPECT_EQ(scores[a], 7);
}

TEST_F(Tree, WhatIsMadeUnderADestroyedObjectDoesNotStayBehindAsARoot) {
    root->Destroy();
    StepFrames();
    ExpectError("Late cannot be made under a destroyed object");
    const auto late = GameObject::Create("Late", root);
    StepFrames();
    // The object is made all the same, so the caller gets no null at once, but it is gone after
    // the frame.
    EXPECT_FALSE(late);
}

TEST_F(Tree, CannotBeMadeIntoARing) {
    ExpectError("Root cannot move under itself");
    root->SetParent(b->GetGameObject());
    EXPECT_FALSE(root->GetParent());
}

TEST(GameObject, SiblingsAreReorderedAndFoundByPath) {
    const auto list = GameObject::Create("List");
    for (const char* name : {"a", "b", "c", "d"}) GameObject::Create("Icon", GameObject::Create(name, list));
    list->FindChild("d")->MoveToFirst();
    list->FindChild("a")->MoveToLast();
    // The order goes from abcd to dabc, then dbca, then dcba.
    list->FindChild("c")->SetSiblingIndex(1);

    String order;
    for (const auto& child : list->GetChildren()) order += child->GetName();
    EXPECT_EQ(order, "dcba");
    EXPECT_EQ(list->FindChild("b/Icon")->GetPath(), "List/b/Icon");
    // The search takes the first Icon in the present order, and d now stands in front.
    EXPECT_EQ(list->FindDescendant("Icon")->GetPath(), "List/d/Icon");
    EXPECT_THROW(list->GetChild(4), IndexOutOfRange);
}

TEST(Frame, HooksRunInTheirOrderAndAnErrorEndsOnlyItsOwn) {
    const auto a = Probe::Create("A");
    const auto b = Probe::Create("B");
    a->journalsFrames = b->journalsFrames = true;
    a->during["Frame"] = [] {
        Probe::Create("New")->journalsFrames = true;
        // Using an empty reference throws, which ends A's Frame hook but neither B's nor A's
        // LateFrame.
        Ref<Probe>()->journalsFrames = true;
    };
    Probe::TakeJournal();

    ExpectError("NullReferenceException");
    Engine::Step(Time::FixedStep);
    // New is created in the midst of A.Frame, gets no Frame in this round, but has its FirstFrame
    // before the LateFrame hooks.
    EXPECT_EQ(Probe::TakeJournal(), "A.FirstFrame B.FirstFrame A.Step B.Step A.Frame New.Create New.Enable B.Frame "
                                    "New.FirstFrame A.LateFrame B.LateFrame New.LateFrame");
}

TEST(Frame, StepsFollowGameTimeAndALongFrameCountsATenthOfASecond) {
    int steps = 0;
    Probe::Create("A")->during["Step"] = [&] { ++steps; };
    Engine::Step(30);
    // The 30 seconds count as 0.1, which holds five fixed steps.
    EXPECT_EQ(steps, 5);

    Time::SetScale(0);
    StepSeconds(1);
    EXPECT_EQ(steps, 5);
    // The real clock also took the long frame as 0.1 and then ran on for 1 second, though the
    // scale of 0 stopped the steps.
    EXPECT_NEAR(Time::GetNow(Clock::Real), 1.1, 1e-4);
}

TEST(Scenes, OfTwoWithOneNameTheOldestIsUnloadedAndTheNewestFound) {
    const Ref<Scene> first = Scenes::Create("Battle");
    const auto fighter = GameObject::Create("Fighter");
    const Ref<Scene> second = Scenes::Create("Battle");
    EXPECT_EQ(Scenes::Find("Battle"), second);

    const Ref<Operation> unloading = Scenes::Unload("Battle");
    EXPECT_FALSE(unloading->IsDone());
    StepFrames();
    EXPECT_TRUE(unloading->IsDone());
    EXPECT_FALSE(first || fighter);
    EXPECT_EQ(Scenes::GetActive(), second);
}

TEST(Scenes, EachLifetimeOutlastsWhatItSays) {
    const auto root = GameObject::Create("Root");
    const auto nested = GameObject::Create("Nested", root);
    const auto service = GameObject::Create("Service");
    const auto bus = GameObject::Create("Bus", service);
    nested->SetLifetime(Lifetime::AcrossLoads);
    service->SetLifetime(Lifetime::AcrossLoads);
    bus->SetLifetime(Lifetime::WholeRun);
    // A longer lifetime does not detach the object by itself; only the clearing of its parent
    // makes it a root.
    EXPECT_EQ(nested->GetParent(), root);

    Scenes::Clear(Lifetime::Scene);
    // Bus is not listed because its parent Service outlasts this clearing too.
    EXPECT_THAT(Scenes::GetAllRoots(), ElementsAre(service, nested));
    Scenes::Clear(Lifetime::AcrossLoads);
    EXPECT_THAT(Scenes::GetAllRoots(), ElementsAre(bus));
    EXPECT_FALSE(root || nested || service);
}

TEST(Scenes, UnloadingFreesObjectsThatHoldEachOther) {
    struct Friend : Component {
        Ref<Friend> other;
    };
    // Lets leftovers of earlier work go first, or they would spoil the count taken next.
    StepFrames();
    const int before = CountObjects();
    Scenes::Create("Ring");
    {
        // The inner block ends the local reference before the unloading, so only the two
        // components still hold each other, a ring that plain reference counting would never free.
        const auto a = GameObject::Create("A")->AddComponent<Friend>();
        a->other = GameObject::Create("B")->AddComponent<Friend>();
        a->other->other = a;
    }
    Scenes::Unload("Ring");
    StepFrames();
    EXPECT_EQ(CountObjects(), before);
}
