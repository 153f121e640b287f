/*
 * Builds objects from JSON templates and checks the values, references and events that the copies
 * receive. Most tests turn a text into a template with TemplateFrom, which names it Test, and copy
 * it with Instantiate; others write files and load them by path. A copy is built and woken alone,
 * then put under its parent, which explains the paths in the journal. The tests on faults show
 * that a bad entry is logged and left out while the rest of the copy is still made.
 */
#include <gmock/gmock.h>

#include "tests/engine/scene/fixtures/Smithy.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"
#include "tests/support/TempContent.h"
#include "tests/support/Templates.h"

using namespace Sample;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Template, ACopyComesAliveOnItsOwnUnderItsNameAndIsThenAttached) {
    const auto parent = GameObject::Create("Parent");
    parent->SetLayer(5);
    // The copy still gets its Create hooks, because it wakes before it meets this inactive parent.
    parent->SetActive(false);
    parent->GetTransform()->SetLocalPosition({100, 0, 0});

    const auto gem = Instantiate<Gem>(TemplateFrom(R"({
        "position": [7, 8], "tag": "Precious", "Sample.Gem": {},
        "+On": { "Sample.Gem": {} },
        "+Off": { "active": false, "layer": 3, "Sample.Gem": {}, "+Deep": {} },
    })"),
                                      parent, "Mine");

    // The path lacks Parent because the copy is not attached yet; Off is inactive and gets no
    // Create.
    EXPECT_EQ(Probe::TakeJournal(), "Mine.Create Mine/On.Create");
    EXPECT_EQ(gem->GetGameObject()->GetPath(), "Parent/Mine");
    EXPECT_EQ(gem->GetGameObject()->GetTag(), "Precious");
    // The template's position is local to the parent: 100 + 7 = 107.
    EXPECT_EQ(gem->GetTransform()->GetPosition(), (Vector3{107, 8, 0}));
    // On states no layer and takes the parent's 5, while Deep takes the 3 that Off above it
    // states.
    EXPECT_EQ(parent->FindDescendant("On")->GetLayer(), 5);
    EXPECT_EQ(parent->FindDescendant("Deep")->GetLayer(), 3);
}

TEST(Template, FillsEveryKindOfValue) {
    const auto gem = Instantiate<Gem>(TemplateFrom(R"({ "Sample.Gem": {
        "Worth": 12, "Words": "ruby", "Setting": "Gold", "Tint": "#FF0000 50%", "Stretch": [2, 3], "Rim": [4, 8],
        "Aim": 6, "Steps": [3, 1], "Shades": { "Silver": "#00000000" }, "Shine": 9, // a property
    }})"));

    EXPECT_EQ(gem->Worth, 12);
    EXPECT_EQ(gem->Words, "ruby");
    EXPECT_EQ(gem->Setting, Metal::Gold);
    EXPECT_EQ(gem->Tint, (Color{1, 0, 0, 0.5f}));
    // Short forms are filled up: two numbers leave the third part at 1, two insets repeat as 4, 8,
    // 4, 8, and a single 6 serves for both parts of Aim.
    EXPECT_EQ(gem->Stretch, (Vector3{2, 3, 1}));
    EXPECT_EQ(gem->Rim, (Insets{4, 8, 4, 8}));
    EXPECT_EQ(gem->Aim, (Vector2{6, 6}));
    EXPECT_THAT(gem->Steps, ElementsAre(3, 1));
    EXPECT_EQ(gem->Shades[Metal::Silver], Color::Clear);
    // Shine is no plain field, so its value is read back through the getter.
    EXPECT_EQ(gem->GetShine(), 9);
}

TEST(Template, ListsRecordsAndReferencesAreEachCopysOwn) {
    const Template original = TemplateFrom(R"({
        "Sample.Gem": { "Steps": [1], "Twin": "Cup", "Prizes": [{ "Name": "cup", "Shown": "Cup" }, null] },
        "+Cup": { "Sample.Gem": {} },
    })");
    const auto first = Instantiate<Gem>(original);
    // Changes the first copy's list and record, which would show in the second if the two shared
    // them with each other or with the template.
    first->Steps.Add(2);
    first->Prizes[0]->Count = 5;

    const auto second = Instantiate<Gem>(original);
    const Ref<GameObject> cup = second->GetGameObject()->FindChild("Cup");
    EXPECT_THAT(second->Steps, ElementsAre(1));
    EXPECT_EQ(second->Prizes[0]->Count, 1);
    // The name Cup leads to the Cup inside the same copy, not to the one of the first copy.
    EXPECT_EQ(second->Prizes[0]->Shown, cup);
    EXPECT_EQ(second->Twin->GetGameObject(), cup);
    // A null in a list keeps its place as an empty reference instead of being dropped.
    EXPECT_FALSE(second->Prizes[1]);
}

TEST(Template, AFieldHoldsAnotherByPathOrInPlaceOrItself) {
    const TempContent content;
    content.Write("resources/Tale.txt", "Once");
    content.Write("resources/Parts/Ring.template.json", R"({ "Sample.Gem": { "Tales": ["Tale"] } })");
    content.Write("resources/Shop.template.json", R"({
        "Sample.Mould": { "Casting": "Parts/Ring" },
        "Sample.Mould#2": { "Casting": { "look": "Dear" } },
        "Sample.Mould#3": { "Casting": "Shop" },
        "Sample.Mould#4": { "Casting": null },
        "looks": { "Dear": { "Sample.Gem": { "Worth": 99 } } },
    })");
    // The packing has to succeed before Template::Load can find the files.
    ASSERT_THAT(content.Pack().faults, IsEmpty());

    // The numbered keys give one object four components of the same class, found in the order of
    // the file.
    const List<Ref<Mould>> moulds = Instantiate(Template::Load("Shop"))->GetComponents<Mould>();
    EXPECT_EQ(Instantiate<Gem>(moulds[0]->Casting)->Tales[0]->GetText(), "Once");
    // The name is the last part of the path Parts/Ring.
    EXPECT_EQ(moulds[0]->Casting.GetName(), "Ring");
    // The look Dear is written out in the same file, under looks.
    EXPECT_EQ(Instantiate<Gem>(moulds[1]->Casting)->Worth, 99);
    // A template may name itself: the field holds the template and not a copy, so loading does not
    // go round forever.
    EXPECT_EQ(moulds[2]->Casting, Template::Load("Shop"));
    EXPECT_FALSE(moulds[3]->Casting);
}

TEST(Template, WhatIsMissingGivesNone) {
    EXPECT_FALSE(Template::Load("Nowhere"));
    ExpectError("no template to copy under Parent");
    EXPECT_FALSE(Instantiate<Gem>(Template(), GameObject::Create("Parent")));
    ExpectError("The template Test has no Gem");
    // The template can be copied, but the caller asks for a Gem, so the result is none.
    EXPECT_FALSE(Instantiate<Gem>(TemplateFrom("{}")));
}

TEST(Template, ACopyForADestroyedParentDoesNotStayBehindAsARoot) {
    const auto parent = GameObject::Create("Parent");
    parent->Destroy();
    StepFrames();
    // The copy is already made when it is to be attached, so the message speaks of moving, and the
    // copy is gone after the frame.
    ExpectError("Late cannot move under a destroyed object");
    const auto late = Instantiate(TemplateFrom("{}"), parent, "Late");
    StepFrames();
    EXPECT_FALSE(late);
}

TEST(Template, EachFaultIsLoggedOnceAndTheRestIsMade) {
    ExpectError({"Test.template.json", "Test, Sample.Jem", "no component"});
    ExpectError({"Test.template.json", "Test/Stone, Sample.Gem.Worth", "a text where Int32"});
    ExpectError({"Test.template.json", "Test/Stone, Sample.Gem.Tales", "no TextAsset \"Lost\""});
    const Template original = TemplateFrom(R"({
        "Sample.Jem": {},
        "+Stone": { "Sample.Gem": { "Worth": "much", "Tales": ["Lost"], "Words": "kept" } },
    })");
    // Two copies are made, yet each fault above is expected just once.
    for (int copy = 0; copy < 2; ++copy) EXPECT_EQ(Instantiate(original)->GetComponentInChildren<Gem>()->Words, "kept");

    ExpectError({"Test, Sample.Gem.Shine", "that dull"});
    // The value -1 fails in the property itself, and Worth after it is still set.
    EXPECT_EQ(Instantiate<Gem>(TemplateFrom(R"({ "Sample.Gem": { "Shine": -1, "Worth": 2 } })"))->Worth, 2);
}

TEST(Template, APackedFileThatIsDamagedOrOutOfDateDoesNoHarm) {
    const TempResources resources;
    // Broken JSON, an object in place of the list of parts, a number in place of a part, and a
    // part whose component has no class.
    for (const char* damaged : {"[{", "{}", "[3]", R"([{"name": "A", "parent": 0, "components": [{}]}])"}) {
        resources.Write("Damaged.template.json", damaged);
        ExpectError("Damaged.template.json");
        EXPECT_FALSE(Template::Load("Damaged")) << damaged;
    }

    // This is the packed form: a list of parts whose components name their class and hold their
    // values, with references given as part numbers.
    resources.Write("Old.template.json", R"-([{"name": "Old", "components": [
        {"class": "Transform", "values": {}}, {"class": "Gone", "values": {"A": 1}},
        {"class": "Sample.Gem", "values": {"Weight": 1, "Twin": 99, "Worth": 4, "Polished": [
            {"target": 3, "class": "Sample.Gem", "method": "Crack", "signature": "Void Sample.Gem.Crack()", "passes": 0}]}}]}])-");
    ExpectError("Old.template.json: Old, Gone: there is no such component");
    ExpectError("Old, Sample.Gem.Weight: there is no such field");
    ExpectError("Old, Sample.Gem.Twin: there is no part 99");
    ExpectError("Old, Sample.Gem.Polished: there is no method");
    // Four entries no longer match the classes or the parts; Worth does and is still filled.
    EXPECT_EQ(Instantiate<Gem>(Template::Load("Old"))->Worth, 4);
}

TEST(Template, EventsCallTheOverloadThatTheirArgumentFits) {
    // Each pair holds the calls as written in the template and the journal expected once Shine is
    // set to 7. A bare Take passes on that 7, while an argument in brackets is fixed and picks the
    // overload. Without a path the receiver is sought upwards from Stone, which has no Smith, so
    // Near answers before the root. The quoted text holds a dot and brackets to show that they do
    // not split the call.
    const std::pair<const char*, const char*> cases[] = {
        {R"-("Take")-", "Near.int:7"},
        {R"-("Rest")-", "Near.Rest"},
        {R"-("Take(-2)")-", "Near.int:-2"},
        {R"-("Take(0.5)")-", "Near.float:0.5"},
        {R"-("Take('a.b(c)')")-", "Near.text:a.b(c)"},
        {R"-("Take(Gold)")-", "Near.metal:Gold"},
        {R"-("Take(Stone)")-", "Near.gem:Stone"},
        {R"-(["Aside.Rest()", "Test:Sample.Smith.Take"])-", "Aside.Rest Test.int:7"},
        {R"-("Work(1)")-", "Near.Done"},
        {R"-(["Off.SetActive(true)", "Off.Destroy"])-", "Test/Off.Create Test/Off.Destroy"},
    };
    for (const auto& [calls, journal] : cases) {
        const auto root = Instantiate(TemplateFrom(R"({
            "Sample.Smith": {},
            "+Near": { "Sample.Smith": {}, "+Stone": { "Sample.Gem": { "Polished": )" +
                                                   std::string(calls) + R"(, "Shine": 1 } } },
            "+Aside": { "Sample.Smith": {} },
            "+Off": { "active": false, "Sample.Gem": {} },
        })"));
        // The template sets Shine to 1, but filling a value must not call the receivers; the take
        // also clears the journal for the event.
        EXPECT_EQ(Probe::TakeJournal(), "Test/Near/Stone.Create") << "a value of the template is no event";
        root->GetComponentInChildren<Gem>()->SetShine(7);
        // Destroying Off takes a frame to finish, so the journal is complete only after this.
        StepFrames();
        EXPECT_EQ(Probe::TakeJournal(), journal) << calls;
    }
}

TEST(Template, AnEventSkipsAReceiverThatIsDestroyed) {
    const auto gem = Instantiate<Gem>(TemplateFrom(R"({ "Sample.Gem": { "Polished": "Rest" }, "Sample.Smith": {} })"));
    const auto smith = gem->GetComponent<Smith>();
    smith->Destroy();
    StepFrames();
    gem->SetShine(1);
    // Rest would have left an entry after Test.Create.
    EXPECT_EQ(Probe::TakeJournal(), "Test.Create");
}
