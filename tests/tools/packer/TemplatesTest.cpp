/*
 * Turns JSON templates into object trees and checks where the rectangles lie, which objects the
 * references are bound to and what shared looks contribute. The first tests make a template
 * straight from a text, whose root is called "Test". Those on the Looks fixture write the text as
 * template A beside shared looks, pack the folder and then load it, so they can also compare the
 * faults. Object paths are compared as text, which shows at once where a wrong reference has led.
 */
#include <gmock/gmock.h>

#include "tests/engine/scene/fixtures/Smithy.h"
#include "tests/support/TempContent.h"
#include "tests/support/Templates.h"

using namespace Sample;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// "Root(A B(C))".
std::string Outline(const Ref<GameObject>& object) {
    std::vector<std::string> children;
    for (const Ref<GameObject>& child : object->GetChildren()) children.push_back(Outline(child));
    return object->GetName() + (children.empty() ? "" : fmt::format("({})", fmt::join(children, " ")));
}

std::string PathOf(const Ref<Component>& component) {
    // A reference that was left empty gives a text too, so it can be compared like the others.
    return component ? component->GetGameObject()->GetPath().Str() : "none";
}

// A content folder with shared looks that templates can build on. Two of them are wrong on
// purpose: Crowned names an object that does not exist, and Doll contains itself. That does not
// disturb the other tests, since a look is checked only where it is used.
class Looks : public testing::Test {
protected:
    Looks() {
        content.Write("looks/Palette.json", R"({ "Blood": "#FF0000" })");
        // Ruby builds on Stone, and a Ruby is the Lock in the Lid of each Box. The shortcut price
        // sets two values at once: Worth by way of Stone's own shortcut, and Shine directly.
        // "inside" names the child that takes in whatever a user of the look adds; in Chest it
        // leads to Inner, and from there on to the Tray.
        content.Write("looks/Jewels.looks.json", R"({
            "Stone": {
                "Sample.Gem": { "Worth": 5, "Words": "stone" },
                "shortcuts": { "worth": "Sample.Gem.Worth" },
            },
            "Ruby": { "look": "Stone", "Sample.Gem": { "Tint": "Blood" } },
            "Box": {
                "+Lid": { "+Lock": { "look": "Ruby" } },
                "+Tray": {},
                "inside": "Tray",
                "shortcuts": { "price": ["/Lock.worth", "/Lock.Sample.Gem.Shine"] },
            },
            "Chest": { "+Inner": { "look": "Box" }, "inside": "Inner" },
            "Crowned": { "Sample.Crown": { "Band": "Nowhere", "Jewel": null, "Points": [] } },
            "Doll": { "+Inner": { "look": "Doll" } },
        })");
    }

    std::vector<std::string> FaultsOf(std::string_view source) {
        // Replaces the previous A, so a test can try many sources in one folder and each run tells
        // the faults of the latest only.
        content.Write("resources/A.template.json", source);
        return content.Pack().faults;
    }

    Ref<GameObject> Make(std::string_view source) {
        // EXPECT, as gtest allows ASSERT only in functions that return nothing.
        EXPECT_THAT(FaultsOf(source), IsEmpty());
        return Instantiate(Template::Load("A"));
    }

    TempContent content;
};

} // namespace

TEST(Placement, PutsTheRectangleWhereItsKeysSay) {
    // The parent is 200 x 100 with y upwards. Margins are left, top, right, bottom: bottom-right
    // with [1, 2, 3, 4] gives x = 200 - 20 - 3, moved by -10 to 167, and y = 4. Without a pivot
    // the rectangle lies against the edge it is anchored to; a pivot of 0.5 puts its centre there,
    // so x = 190. Four anchor numbers are the lower left and upper right corners as fractions. In
    // the last case the new anchor drops the look's margin and position, but its height of 10
    // stays: y = 50 - 5.
    const std::pair<std::string, Rect> cases[] = {
        {R"("size": [20, 10], "position": [5, 5])", {95, 50, 20, 10}},
        {R"("size": 20, "anchor": "top-left", "margin": [3, 4])", {3, 76, 20, 20}},
        {R"("anchor": "bottom-right", "size": 20, "margin": [1, 2, 3, 4], "position": [-10, 0, 5])", {167, 4, 20, 20}},
        {R"("anchor": "right", "size": 20, "pivot": 0.5)", {190, 40, 20, 20}},
        {R"("anchor": "fill", "margin": [1, 2, 3, 4], "pivot": [0, 1])", {1, 4, 196, 94}},
        {R"("anchor": "fill-top", "height": 30, "margin": 5)", {5, 65, 190, 30}},
        {R"("anchor": "fill-height", "width": 30)", {85, 0, 30, 100}},
        {R"("anchor": [0.5, 0, 1, 0.5])", {100, 0, 100, 50}},
        {R"("size": [20, 10], "scale": 2, "rotation": 90)", {90, 30, 20, 40}},
        {R"("anchor": "left", "width": 40, "look": "Corner")", {0, 45, 40, 10}},
    };
    for (const auto& [keys, expected] : cases) {
        const auto root = Instantiate(TemplateFrom(R"({
            "looks": { "Corner": { "anchor": "top-left", "size": 10, "margin": 8, "position": [1, 1] } },
            "size": [200, 100], "pivot": [0, 0], "+Child": {)" +
                                                   keys + "}}"));
        const Ref<Transform> child = root->GetChild(0)->GetTransform();
        // Goes through the world so that scale and rotation count. The result is rounded because a
        // turn by 90 degrees does not come out in whole numbers.
        const auto corner = [&](Vector2 local) {
            const Vector3 world = child->ToWorld(WithZ(local));
            return Vector2{std::round(world.x), std::round(world.y)};
        };
        // Built from two opposite corners in either order, because after the quarter turn the
        // local minimum is no longer the lower left one.
        EXPECT_EQ(Rect::Between(corner(child->GetRect().Min()), corner(child->GetRect().Max())), expected) << keys;
    }
}

// The Crown's three fields are not given, so each looks for an object of its own name. The root is
// itself called Band and is nearer than the one in Front. Tiara's Jewel would be the nearest but
// belongs to Tiara's own Crown. Of the others, the Gem in Front is three levels down and the one
// in Furthest four, so Front wins.
TEST(References, AreBoundByNameNearestFirstButNotInsideAnotherOwner) {
    const auto crown = Instantiate<Crown>(TemplateFrom(R"({
        "name": "Band", "Sample.Crown": {},
        "+Tiara": { "Sample.Crown": { "Band": ".", "Points": [] }, "+Jewel": { "Sample.Gem": {} } },
        "+Far": { "+Further": { "+Furthest": { "+Jewel": { "Sample.Gem": {} } } } },
        "+Front": { "+Jewel": { "+Jewel": { "name": "Star", "Sample.Gem": {} } }, "+Band": {} },
        "+Points": { "+Point08..10": { "Sample.Gem": {} } },
    })"));
    EXPECT_EQ(PathOf(crown->Band), "Band");
    EXPECT_EQ(PathOf(crown->Jewel), "Band/Front/Jewel/Star");
    // "+Point08..10" makes three objects and keeps the leading zero. A list takes the children of
    // the object that has its name.
    ASSERT_EQ(crown->Points.Count(), 3);
    EXPECT_EQ(PathOf(crown->Points[0]), "Band/Points/Point08");
    EXPECT_EQ(PathOf(crown->Points[2]), "Band/Points/Point10");
}

TEST(References, AFieldNamedLikeItsClassFallsBackOnTheOwnObject) {
    const auto own = Instantiate<Clasp>(TemplateFrom(R"({ "Sample.Clasp": {}, "Sample.Gem": {} })"));
    EXPECT_EQ(PathOf(own->Gem), "Test");
    // A child called Gem comes before the component on the object itself.
    const auto named =
        Instantiate<Clasp>(TemplateFrom(R"({ "Sample.Clasp": {}, "Sample.Gem": {}, "+Gem": { "Sample.Gem": {} } })"));
    EXPECT_EQ(PathOf(named->Gem), "Test/Gem");
}

TEST(References, APathNamesAnObjectOutright) {
    const auto root = Instantiate(TemplateFrom(R"({
        "+Head": { "Sample.Crown": { "Jewel": "Right/Stone", "Band": "..", "Points": ["Stone", null, "Left/Stone"] },
                   "+Jewel": { "Sample.Gem": {} }, "+Stone": { "Sample.Gem": {} } },
        "+Left": { "+Stone": { "Sample.Gem": {} }, "Sample.Crown": { "Jewel": null, "Band": ".", "Points": "." } },
        "+Right": { "+Deep": { "+Stone": { "Sample.Gem": {} } } },
    })"));
    const List<Ref<Crown>> crowns = root->GetComponentsInChildren<Crown>();
    EXPECT_EQ(PathOf(crowns[0]->Jewel), "Test/Right/Deep/Stone");
    EXPECT_EQ(PathOf(crowns[0]->Band), "Test");
    EXPECT_EQ(PathOf(crowns[0]->Points[0]), "Test/Head/Stone");
    EXPECT_EQ(PathOf(crowns[0]->Points[1]), "none");
    // "." as a list takes the children of Left, and the only one is the Stone that Head named by
    // its path.
    EXPECT_THAT(crowns[1]->Points, ElementsAre(crowns[0]->Points[2]));
}

TEST_F(Looks, BuildOnEachOtherAndAreOverriddenByEachUserAlone) {
    const List<Ref<Gem>> gems = Make(R"({
        "+Dear": { "price": 70, "look": "Box", "/Lock": { "Sample.Gem": { "Words": "mine" } } },
        "+Plain": { "look": "Box" },
    })")
                                    ->GetComponentsInChildren<Gem>();
    EXPECT_EQ(std::tuple(gems[0]->Worth, gems[0]->GetShine(), gems[0]->Words), std::tuple(70, 70, String("mine")));
    EXPECT_EQ(std::tuple(gems[1]->Worth, gems[1]->GetShine(), gems[1]->Words), std::tuple(5, 0, String("stone")));
    EXPECT_EQ(gems[0]->Tint, (Color{1, 0, 0, 1}));
}

TEST_F(Looks, AShortcutAddsAComponentOnlyWhenItIsUsed) {
    const auto root = Make(R"({
        "looks": { "Ring": { "+Seat": {}, "shortcuts": { "stone": ["/Seat.name", "/Seat.Sample.Gem{}"] } } },
        "+Bare": { "look": "Ring" }, "+Set": { "look": "Ring", "stone": "Opal" },
    })");
    const List<Ref<Gem>> gems = root->GetComponentsInChildren<Gem>();
    ASSERT_EQ(gems.Count(), 1);
    EXPECT_EQ(PathOf(gems[0]), "A/Set/Opal");
}

TEST_F(Looks, ARangeInAListIsCountedOutInItsPlace) {
    const auto root = Make(R"({
        "Sample.Crown": { "Band": ".", "Jewel": null, "Points": [null, "Seat09..10/Stone", "Seat08/Stone"] },
        "+Seat08..10": { "+Stone": { "Sample.Gem": {} } },
    })");
    const List<Ref<Gem>> gems = root->GetComponentsInChildren<Gem>();
    // The gems are in tree order: 08, 09, 10. The list is null, then the range 09 and 10 in the
    // place where it stood, then 08, hence the indices 1, 2, 0.
    EXPECT_THAT(root->GetComponent<Crown>()->Points.View(), ElementsAre(Ref<Gem>(), gems[1], gems[2], gems[0]));
}

TEST_F(Looks, TakeChildrenInsideAndGiveUpWhatIsNotWanted) {
    const auto root = Make(R"({
        "look": "Chest", "+Coin1..2": {}, "/": { "+Label": {} }, "/Lid": { "+Hinge": {} },
        "+Open": { "look": "Box", "/Lid": null }, "/Lock": { "Sample.Gem": null },
    })");
    EXPECT_EQ(Outline(root), "A(Inner(Lid(Lock Hinge) Tray(Coin1 Coin2 Open(Tray))) Label)");
    EXPECT_FALSE(root->GetComponentInChildren<Gem>());
}

TEST_F(Looks, AnotherTemplateIsWorkedInWithItsOwnLooksAndShortcuts) {
    // Small exists only within this template but builds on the shared Stone. The shortcut worth
    // leads to the Jewel and there to Stone's shortcut of the same name, so 8 replaces the 5 that
    // Stone gives.
    content.Write("resources/Parts/Ring.template.json", R"({
        "looks": { "Small": { "look": "Stone" } },
        "+Jewel": { "look": "Small" }, "shortcuts": { "worth": "/Jewel.worth" },
    })");
    const auto root = Make(R"({ "+Left": { "template": "Parts/Ring", "worth": 8 } })");
    EXPECT_EQ(Outline(root), "A(Left(Jewel))");
    EXPECT_EQ(root->GetComponentInChildren<Gem>()->Worth, 8);
}

TEST_F(Looks, EachFaultIsOneLineWithItsPlace) {
    // In the first case column 10 is the 3, where a colon was due. The second hides a key in a
    // comment and a brace in a string, neither of which may mislead the search for the line. Where
    // looks, templates or shortcuts lead back to themselves, the circle has to end in a fault
    // rather than go on for ever. With two Boxes the name Lock fits two objects at the same
    // distance, and this is a fault, not a choice of the first.
    const std::pair<const char*, const char*> cases[] = {
        {"{\n  \"size\" 3 }", "line 2, column 10"},
        {"{ \"+B\": {}, /* \"x\": */ \"tag\": \"{\\\":\",\n\"+B\": {} }", R"(line 2: "+B" stands twice)"},
        {R"({ "Sample.Gme": {} })", R"(A, Sample.Gme: there is no component "Sample.Gme"; is "Sample.Gem" meant?)"},
        {R"({ "Sample.Prize": {} })", "there is no component"},
        {R"({ "+B": { "ancor": "top" } })", R"(A/B, ancor: there is no key or shortcut "ancor"; is "anchor" meant?)"},
        {R"({ "anchor": "middle" })", R"(there is no anchor "middle")"},
        {R"({ "anchor": "fill-top", "size": 4 })", "A, size: the anchor stretches the width"},
        {R"({ "margin": 4 })", "anchored to no edge"},
        {R"({ "size": [1, 2, 3] })", "[1,2,3] where a list of 2 numbers"},
        {R"({ "scale": 1e99 })", "does not fit Single"},
        {R"({ "layer": 32 })", "no layer 32"},
        {R"({ "+B": 3 })", "A, +B: 3 where { ... } is expected"},
        {R"({ "look": "Rubi" })", R"(there is no look "Rubi"; is "Ruby" meant?)"},
        {R"({ "look": "Doll" })", "A/Inner, look (from the look Doll): the look Doll includes itself"},
        {R"({ "+B": { "template": "A" } })", "the template A includes itself"},
        {R"({ "Sample.Mould": { "Casting": { "template": "A" } } })",
         "Casting: Casting, template: the template A includes"},
        {R"({ "template": "B" })", R"(there is no template "B")"},
        {R"({ "looks": { "Box": {} } })", "Box: a shared look has this name"},
        {R"({ "shortcuts": { "a": "a" }, "a": 1 })", "leads to itself"},
        {R"({ "look": "Box", "/Lok": {} })", R"(there is no object "Lok"; is "Lock" meant?)"},
        {R"({ "look": "Box", "/Lid": { "+Lock": {} } })", "Lock is already there"},
        {R"({ "Sample.Gem": { "worth": 1 } })",
         R"(A, Sample.Gem.worth: there is no public field or property "worth"; is)"},
        {R"({ "Sample.Gem": { "_shine": 1 } })", "no public field"},
        {R"({ "Sample.Gem": { "Worth": null } })", "null where Int32"},
        {R"({ "Sample.Gem": { "Setting": "Gould" } })", R"(there is no Metal "Gould"; is "Gold" meant?)"},
        {R"({ "Sample.Gem": { "Tint": "Blod" } })", R"(there is no colour "Blod")"},
        {R"({ "Sample.Gem": { "Tint": "#12" } })", "neither #RRGGBB"},
        {R"({ "Sample.Gem": { "Aim": [1] } })", "Vector2 has 2 values, not 1"},
        {R"({ "Sample.Gem": { "Prizes": [{}, { "Count": 0.5 }] } })", "Prizes: [1]: Count: a fraction where Int32"},
        {R"({ "Sample.Gem": { "Tales": ["Lost"] } })", R"(A, Sample.Gem.Tales: there is no TextAsset "Lost")"},
        {R"({ "Sample.Mould": {} })", "Casting: no Template is given"},
        {R"({ "Sample.Mould": { "Casting": "B" } })", R"(there is no Template "B")"},
        {R"({ "look": "Crowned" })", R"(Sample.Crown.Band (from the look Crowned): there is no object "Nowhere")"},
        {R"({ "Sample.Crown": { "Band": ".", "Points": [] } })", "Sample.Crown.Jewel: no object is named Jewel"},
        {R"({ "Sample.Crown": { "Band": ".", "Points": [] }, "+Jewel": {} })", "A/Jewel has no Gem"},
        {R"({ "Sample.Crown": { "Band": ".", "Jewel": null }, "+Points": { "+B": {} } })", "A/Points/B has no Gem"},
        {R"({ "Sample.Gem": { "Twin": "Lock" }, "+B1..2": { "look": "Box" } })", "A/B2/Lid/Lock are equally near"},
        {R"({ "Sample.Smith": {}, "Sample.Gem": { "Polished": "Rust" } })", R"(a method "Rust"; is "Rest" meant?)"},
        {R"-({ "Sample.Smith": {}, "Sample.Gem": { "Polished": "Rest(1)" } })-",
         "does not fit Void Sample.Smith.Rest()"},
        {R"-({ "Sample.Smith": {}, "Sample.Gem": { "Polished": "Note('x')" } })-", "does not fit the private"},
    };
    for (const auto& [source, fault] : cases)
        EXPECT_THAT(FaultsOf(source),
                    ElementsAre(AllOf(testing::StartsWith("resources/A.template.json: "), HasSubstr(fault))))
            << source;
}

TEST_F(Looks, AFaultInASharedFileIsToldOnce) {
    content.Write("looks/More.looks.json", R"({ "Box": {} })");
    // A second template, so that a fault told once for each template would appear twice.
    content.Write("resources/B.template.json", "{}");
    EXPECT_THAT(FaultsOf("{}"), ElementsAre("looks/More.looks.json: Box: another file has a look of this name"));

    content.Write("looks/More.looks.json", R"({ "Cup": { })");
    // Cup cannot be found because its file is broken. Only the broken file is named, and the
    // missing look that follows from it is not told as well.
    EXPECT_THAT(FaultsOf(R"({ "look": "Cup" })"), ElementsAre(HasSubstr("looks/More.looks.json: line 1")));
}
