#include "engine/anim/Skeleton.h"

#include "engine/Engine.h"
#include "engine/anim/BoneFollower.h"
#include "engine/ui/Canvas.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/Probe.h"
#include "tests/support/TempFolder.h"

using testing::ElementsAre;

namespace {

constexpr Color Red = {1, 0, 0}, Green = {0, 1, 0}, Blue = {0, 0, 1};

/// A red body of 40 x 100 on the origin, and from its top a green arm of 60 x 20 to the right.
constexpr const char* Puppet = R"({
    "atlas": "Parts",
    "origin": [200, 300],
    "mix": 0.2,
    "bones": {
        "body": { "joint": [200, 300] },
        "arm": { "parent": "body", "joint": [200, 200] },
        "hand": { "parent": "arm", "position": [60, 0] },
    },
    "slots": {
        "body": {},
        "arm": {},
        "held": { "bone": "hand", "attachment": "tool", "size": 10 },
        "glow": { "bone": "body", "attachment": null, "position": [0, 30], "blend": "Additive" },
    },
    "skins": {
        "tools/hammer": { "held": { "tool": "Blue" } },
        "tools/mallet": { "held": { "tool": { "sprite": "Blue", "size": 30 } } },
        "thin": { "body": { "body": { "scale": [0.5, 1] } } },
    },
    "animations": {
        "Idle": { "bones": { "body": { "move": [[0, [0, 0]], [0.5, [0, 10]], [1, [0, 0]]] } }, "events": [[0.5, "breath"]] },
        "Wave": {
            "bones": { "arm": { "rotate": [[0, 0], [0.5, 90]], "scale": [[0, 1], [0.5, [2, 1], "InQuad"]] } },
            "slots": {
                "arm": { "color": [[0, "#FFFFFF"], [0.5, "#000000"]] },
                "glow": { "attachment": [[0.3, "Blue"]] },
            },
            "events": [[0, "lift"], [0.48, "hit"], [0.5, "top"]],
        },
        "Still": {},
    },
})";

MATCHER_P(IsAt, expected, "") {
    *result_listener << arg.x << ", " << arg.y << ", " << arg.z;
    return (arg - expected).Length() < 0.01f;
}

class Skeletons : public testing::Test {
protected:
    Skeletons() {
        Bitmap parts(110, 100, Green);
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 45; ++x) parts.SetPixel(x, y, Red);
        parts.SavePng(resources.GetPath() / "Parts.png");
        resources.Write("Parts.atlas.json", R"({"Sprites": {
            "body": {"Region": [0, 0, 40, 100], "Pivot": [0.5, 0]},
            "arm": {"Region": [50, 0, 60, 20], "Pivot": [0, 0.5]}}})");
        Bitmap(20, 20, Blue).SavePng(resources.GetPath() / "Blue.png");
        skeleton->SetData(Load("Puppet", Puppet));
    }

    Ref<SkeletonData> Load(const std::string& name, std::string_view text) {
        resources.Write(name + ".skeleton.json", text);
        return SkeletonData::Load(name);
    }

    void KeepJournal() {
        const auto noting = [](std::string what) {
            return [what](const Ref<TrackEntry>& entry) { Probe::Note(entry->GetName() + what); };
        };
        skeleton->Started.Add(object, noting(".start"));
        skeleton->Completed.Add(object, noting(".complete"));
        skeleton->Ended.Add(object, noting(".end"));
        skeleton->Signalled.Add(object, [](const Ref<TrackEntry>&, const String& name) { Probe::Note(name); });
    }

    Vector3 Hand() const { return skeleton->FindBone("hand")->GetPosition(); }

    TempResources resources;
    Ref<GameObject> object = GameObject::Create("Figure");
    Ref<Skeleton> skeleton = object->AddComponent<Skeleton>();
};

} // namespace

TEST_F(Skeletons, TheDataTellsWhatItHolds) {
    const Ref<SkeletonData> data = skeleton->GetData();
    EXPECT_THAT(data->GetAnimationNames(), ElementsAre("Idle", "Wave", "Still"));
    EXPECT_FALSE(data->HasAnimation("wave"));
    EXPECT_EQ(data->GetDuration("Wave"), 0.5f);
    EXPECT_EQ(data->GetBounds(), (Rect{-20, 0, 80, 110}));
    EXPECT_FALSE(skeleton->FindBone("tail"));
}

TEST_F(Skeletons, AreDrawnAsTheyArePosedAndDressed) {
    object->SetParent(GameObject::Create("Canvas")->AddComponent<Canvas>()->GetGameObject());
    const Picture atRest = TakePicture("skeleton-at-rest");
    EXPECT_EQ(atRest.BoundsOf(IsColor(Red)), (Rect{-20, 0, 40, 100}));
    EXPECT_EQ(atRest.BoundsOf(IsColor(Green)), (Rect{0, 90, 60, 20}));
    EXPECT_EQ(atRest.Count(IsColor(Blue)), 0);

    skeleton->CombineSkins({"tools/hammer", "thin", "unknown", "tools/mallet"});
    skeleton->Play("Wave");
    StepSeconds(0.5f);
    const Picture waving = TakePicture("skeleton-waving");
    EXPECT_EQ(waving.BoundsOf(IsColor(Red)), (Rect{-10, 0, 20, 100}));
    EXPECT_EQ(waving.BoundsOf(IsColor(Blue)), (Rect{-15, 190, 30, 60}));
    EXPECT_EQ(waving.Count(IsColor(Green)), 0);
    EXPECT_THAT(waving.At(0, 30), IsColor({1, 0, 1}));

    skeleton->SetSkin("");
    skeleton->SetColor({0.5f, 1, 1});
    EXPECT_THAT(TakePicture("skeleton-tinted").At(-15, 60), IsColor({0.5f, 0, 0}));
}

TEST_F(Skeletons, BonesAreKnownInTheFigureAndInTheWorld) {
    skeleton->InWorldUnits = true;
    object->GetTransform()->SetPosition({5, 0, -1});
    object->GetTransform()->SetLocalScale({-1, 1, 1});
    const Ref<Bone> hand = skeleton->FindBone("hand");
    EXPECT_THAT(hand->GetWorldPosition(), IsAt(Vector3{4.4f, 1, -1}));
    EXPECT_NEAR(skeleton->GetBounds().height, 1.1, 1e-5);

    skeleton->Play("Wave");
    StepSeconds(0.25f);
    EXPECT_NEAR(hand->GetRotation(), 45, 0.01);
    EXPECT_NEAR(hand->GetScale().x, 1.25, 1e-4);
    EXPECT_THAT(hand->GetWorldPosition(), IsAt(Vector3{4.47f, 1.53f, -1}));

    object->Destroy();
    StepFrames();
    EXPECT_EQ(hand->GetWorldPosition(), Vector3());
}

TEST_F(Skeletons, AFollowerStandsOnItsBoneInTheSameFrame) {
    const auto near = GameObject::Create("Near", object)->AddComponent<BoneFollower>();
    near->SetBoneName("hand");
    EXPECT_THAT(near->GetTransform()->GetLocalPosition(), IsAt(Vector3{60, 100}));

    const auto far = GameObject::Create("Far", near->GetGameObject())->AddComponent<BoneFollower>();
    far->SetBoneName("arm");
    skeleton->Play("Wave");
    StepSeconds(0.5f);
    EXPECT_THAT(near->GetTransform()->GetPosition(), IsAt(Vector3{0, 220}));
    EXPECT_THAT(far->GetTransform()->GetPosition(), IsAt(Vector3{0, 100}));
}

TEST_F(Skeletons, TellWhatHappensInOrder) {
    KeepJournal();
    const Ref<TrackEntry> idle = skeleton->Play("Idle", true);
    StepSeconds(2);
    EXPECT_EQ(Probe::TakeJournal(), "Idle.start breath Idle.complete breath Idle.complete");

    const Ref<TrackEntry> wave = skeleton->Play("Wave");
    EXPECT_EQ(Probe::TakeJournal(), "Idle.end Wave.start");
    skeleton->Advance(3);
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "lift hit top Wave.complete");
    EXPECT_EQ(skeleton->GetCurrent(), wave);
    EXPECT_NEAR(wave->GetTime(), 4, 1e-4);
    EXPECT_NEAR(idle->GetTime(), 2, 1e-4);
    EXPECT_THAT(Hand(), IsAt(Vector3{0, 220}));

    wave->SetTime(0);
    EXPECT_THAT(Hand(), IsAt(Vector3{60, 100}));
    StepSeconds(0.5f);
    EXPECT_EQ(Probe::TakeJournal(), "lift hit top Wave.complete");
}

TEST_F(Skeletons, QueuedEntriesFollowEachCompletion) {
    KeepJournal();
    skeleton->Queue("Idle", true);
    skeleton->Queue("Wave");
    skeleton->QueueEmpty();
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "Idle.start breath Idle.complete Idle.end Wave.start");
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "lift hit top Wave.complete Wave.end .start .complete");
    EXPECT_THAT(Hand(), IsAt(Vector3{60, 100}));

    skeleton->Queue("Wave");
    skeleton->Queue("Idle");
    skeleton->Play("Still", true);
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), ".end Wave.start Wave.end Still.start Still.complete");
}

TEST_F(Skeletons, MixIntoTheNextAnimationAndLayTracksOverEachOther) {
    skeleton->Play("Wave");
    StepSeconds(0.5f);
    skeleton->Play("Still");
    EXPECT_NEAR(skeleton->FindBone("arm")->GetRotation(), 90, 0.01);
    StepSeconds(0.15f);
    EXPECT_NEAR(skeleton->FindBone("arm")->GetRotation(), 22.5, 0.01);

    skeleton->Play("Idle", true);
    skeleton->Play("Wave", false, 2);
    StepSeconds(0.5f);
    EXPECT_THAT(Hand(), IsAt(Vector3{0, 230}));
    skeleton->ClearTracks();
    StepSeconds(0.1f);
    EXPECT_THAT(Hand(), IsAt(Vector3{0, 230}));
    skeleton->ResetPose();
    EXPECT_THAT(Hand(), IsAt(Vector3{60, 100}));
}

TEST_F(Skeletons, FollowTheirClockAndScalesAndKeepTheirPlaceWhileHidden) {
    const Ref<TrackEntry> entry = skeleton->Play("Idle", true);
    entry->SetTimeScale(3);
    skeleton->TimeScale = 0.5f;
    StepSeconds(1);
    EXPECT_NEAR(entry->GetTime(), 1.5, 1e-4);

    object->SetActive(false);
    StepSeconds(1);
    object->SetActive(true);
    Time::SetScale(0);
    StepSeconds(1);
    skeleton->Advance(1);
    EXPECT_NEAR(entry->GetTime(), 3, 1e-4);

    skeleton->Clock = Clock::Real;
    object->SetActive(false);
    object->SetActive(true);
    StepSeconds(1);
    EXPECT_NEAR(entry->GetTime(), 4.5, 1e-4);
}

TEST_F(Skeletons, AnAnimationStretchedOverNoTimeCompletes) {
    KeepJournal();
    for (const float scale : {INFINITY, NAN}) {
        skeleton->Play("Wave")->SetTimeScale(scale);
        StepFrames();
        EXPECT_THAT(Probe::TakeJournal(), testing::EndsWith("hit top Wave.complete"));
    }
}

TEST_F(Skeletons, WhatIsMissingCompletesOnceAfterAQuarterSecond) {
    AllowMissingContent();
    KeepJournal();
    for (const bool hasData : {true, false}) {
        skeleton->ClearTracks();
        if (!hasData) skeleton->SetData(nullptr);
        skeleton->Play("in", true);
        Probe::TakeJournal();
        StepFrames(14);
        EXPECT_EQ(Probe::TakeJournal(), "");
        StepFrames();
        EXPECT_EQ(Probe::TakeJournal(), "in.complete");
        StepSeconds(1);
        EXPECT_EQ(Probe::TakeJournal(), "");
    }
}

TEST_F(Skeletons, HandlersMayDoAnythingToTheFigure) {
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { skeleton->Play("Still"); }, "hit Wave.end Still.start Still.complete"},
        {[&] { skeleton->ClearTracks(); }, "hit Wave.end"},
        {[&] { object->SetActive(false); }, "hit top Wave.complete"},
        {[&] { skeleton->SetData(nullptr); }, "hit Wave.end"},
        {[&] { throw Error("clumsy"); }, "hit top Wave.complete"},
        {[&] { object->Destroy(); }, "hit top Wave.complete"},
    };
    ExpectError("clumsy");
    for (const auto& [action, expected] : cases) {
        object = GameObject::Create("Figure");
        skeleton = object->AddComponent<Skeleton>();
        skeleton->SetData(SkeletonData::Load("Puppet"));
        skeleton->Play("Wave");
        StepSeconds(0.45f);
        KeepJournal();
        skeleton->Signalled.Add(object, [&action](const Ref<TrackEntry>&, const String& name) {
            if (name == "hit") action();
        });
        Engine::Step(0.1f);
        StepSeconds(1);
        EXPECT_EQ(Probe::TakeJournal(), expected);
    }
}

TEST_F(Skeletons, EveryHandlerHearsOfACompletionBeforeWhatFollowsFromIt) {
    skeleton->Completed.Add(object, [&](const Ref<TrackEntry>&) { skeleton->Play("Still"); });
    skeleton->Play("Still");
    KeepJournal();
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "Still.complete Still.end Still.start");

    ExpectError({"Figure", "without end"});
    skeleton->Ended.Add(object, [&](const Ref<TrackEntry>&) { skeleton->Play("Still"); });
    StepFrames();
}

TEST_F(Skeletons, BeginWithWhatTheirTemplateSays) {
    const auto copy = GameObject::CreateDormant("Copy");
    skeleton = copy->AddComponent<Skeleton>();
    skeleton->StartAnimation = "Idle";
    skeleton->Loops = true;
    skeleton->SetSkin("thin");
    skeleton->SetData(SkeletonData::Load("Puppet"));
    GameObject::Wake({copy});
    EXPECT_EQ(skeleton->GetBounds().x, -10);
    StepSeconds(1.5f);
    EXPECT_THAT(Hand(), IsAt(Vector3{60, 110}));
}

TEST_F(Skeletons, AFaultyFileIsReportedWithItsPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {R"([])", "an object is expected"},
        {R"({"bones": {"a": {"parent": "a"}}})", "bones.a.parent: there is no bone"},
        {R"({"bones": {"a": {"position": [1, 2, 3]}}})", "bones.a.position"},
        {R"({"slots": {"hat": {}}})", "slots.hat: there is no bone"},
        {R"({"skins": {"red": {"hat": {}}}})", "skins.red.hat: there is no such slot"},
        {R"({"bones": {"a": {}}, "animations": {"Run": {"bones": {"a": {"turn": []}}}}})", "Run.bones.a.turn"},
        {R"({"animations": {"Run": {"events": [[-1, "hit"]]}}})", "Run.events[0][0]"},
    };
    for (const auto& [text, reason] : cases) {
        ExpectError({"Faulty.skeleton.json", reason});
        EXPECT_FALSE(Load("Faulty", text)) << text;
    }

    ExpectError({"Bald.skeleton.json", "slots.hat", "no sprite"});
    const auto bald = Load("Bald", R"({"bones": {"hat": {}}, "slots": {"hat": {}, "Blue": {"bone": "hat"}}})");
    EXPECT_EQ(bald->GetBounds(), (Rect{-10, -10, 20, 20}));
}
