/*
 * Covers the reflection layer from lookup to call: finding types by name, walking bases, reading
 * fields and properties, choosing overloads and creating objects. Values cross as Any and are
 * checked against the declared type at each step, with a distinct error for a wrong type, a
 * missing member and a null object. Calls by name rank the overloads first and then go through the
 * same MethodInfo that a direct Invoke uses.
 */
#include "engine/types/Types.h"

#include <gmock/gmock.h>

#include "engine/object/Enum.h"
#include "engine/scene/GameObject.h"
#include "tests/engine/types/fixtures/Market.h"

using namespace Sample;
using testing::ElementsAre;

namespace {

// The vector is a copy, so this form suits calls whose changed arguments do not matter; TryHaggle
// below needs its own array.
Any Call(const Any& self, std::string_view method, std::vector<Any> arguments = {}) {
    return CallByName(self, method, arguments);
}

// Adds nothing and lives in an unnamed namespace, so whatever reflection finds on it must come
// from Market.
class SecretMarket : public Market {};

} // namespace

// A Ref shares the type of the class it points to, and long long is the same type as Int64.
// Template arguments are written out with their own full names.
TEST(Types, AreFoundAndNamedAsFilesWriteThem) {
    const struct {
        const TypeInfo& type;
        const char* name;
        const char* fullName;
    } cases[] = {
        {TypeOf<int>(), "Int32", "Int32"},
        {TypeOf<long long>(), "Int64", "Int64"},
        {TypeOf<String>(), "String", "String"},
        {TypeOf<Ref<Hero>>(), "Hero", "Sample.Hero"},
        {TypeOf<Hero::Stats>(), "Stats", "Sample.Hero+Stats"},
        {TypeOf<Rarity>(), "Rarity", "Sample.Rarity"},
        {TypeOf<Map<String, List<Ref<Hero>>>>(), "Map<String, List<Hero>>", "Map<String, List<Sample.Hero>>"},
        {TypeOf<Callback<bool(int&, String)>>(), "Callback<Boolean(Int32&, String)>",
         "Callback<Boolean(Int32&, String)>"},
    };
    for (const auto& [type, name, fullName] : cases) {
        EXPECT_EQ(type.GetName(), name);
        EXPECT_EQ(type.GetFullName(), fullName);
        // Compares addresses: the name must lead back to the one TypeInfo, not to an equal copy.
        EXPECT_EQ(Types::Find(fullName), &type) << fullName;
    }
    // The short name is not enough; the namespace is part of the key.
    EXPECT_EQ(Types::Find("Hero"), nullptr);
    EXPECT_EQ(TypeOf<Hero::Stats>().GetOuter(), &TypeOf<Hero>());
    EXPECT_EQ(TypeOf<Hero>().GetModule(), "Game");
    EXPECT_EQ(TypeOf<GameObject>().GetModule(), "Engine");
}

TEST(Types, KnowBasesAndInterfacesAndSkipClassTemplates) {
    EXPECT_TRUE(TypeOf<Market>().IsA(TypeOf<Stall>()));
    EXPECT_TRUE(TypeOf<Market>().IsA(TypeOf<IGreeter>()));
    EXPECT_FALSE(TypeOf<Stall>().IsA(TypeOf<IGreeter>()));
    // The template between the two is passed over as a base, yet its GetUnitPrice can still be
    // called on the next line.
    EXPECT_EQ(TypeOf<AppleStall>().GetBase(), &TypeOf<Stall>());
    EXPECT_EQ(Call(New<AppleStall>(), "GetUnitPrice"), 3);
    EXPECT_EQ(TypeOf<Market>().FindMethods("GetPrice")[0]->GetOverridden(), TypeOf<Stall>().FindMethods("GetPrice")[0]);
}

// The class is known by its own name, while its inherited field and method work as they do on a
// Market.
TEST(Types, AClassLocalToASourceFileHasItsBasesMembers) {
    const Any market = New<SecretMarket>();
    EXPECT_EQ(market.GetType()->GetName(), "SecretMarket");
    EXPECT_EQ(Call(market, "Greet", {"you"}), "Market greets you");
    EXPECT_EQ(market.GetType()->FindField("Sign")->Get(market), "Market");
}

TEST(Types, FieldsComeInOrderWithMixedInOnesFlat) {
    std::vector<std::string> names;
    // The order matters because JSON is written in it. The field code comes from a mixed-in part
    // and stands in the list like the roster's own.
    for (const FieldInfo* field : TypeOf<Roster>().GetFields()) names.push_back(field->GetName());
    EXPECT_THAT(names, ElementsAre("code", "gold", "serial", "heroes", "titles", "flags", "ratio", "extra", "default"));
}

TEST(Types, FieldsAreReadAndWrittenWithTheirTypesChecked) {
    const auto hero = New<Hero>();
    const TypeInfo& type = hero->GetType();
    type.FindField("level")->Set(hero, 12);
    // A number is accepted for an enum, and 200 is the value of Unique.
    type.FindField("rarity")->Set(hero, 200);
    EXPECT_EQ(hero->level, 12);
    EXPECT_EQ(hero->rarity, Rarity::Unique);
    // Reflection reaches the private field, unlike JSON, which leaves it out.
    EXPECT_EQ(type.FindField("_secret")->Get(hero), 7);

    EXPECT_THROW(type.FindField("level")->Set(hero, "twelve"), InvalidCast);
    EXPECT_THROW(type.FindField("mentor")->Set(hero, New<Market>()), InvalidCast);
    EXPECT_THROW(type.FindField("level")->Get(New<Market>()), InvalidCast);
    EXPECT_THROW(type.FindField("level")->Get(nullptr), NullReference);
    // The refused writes above must have left the old value in place.
    EXPECT_EQ(hero->level, 12);

    // A static field has no object, so null is correct here, while the same null on an instance
    // field throws NullReference.
    TypeOf<Market>().FindField("Opened")->Set(nullptr, 3);
    EXPECT_EQ(Market::Opened, 3);
    EXPECT_EQ(TypeOf<Market>().FindField("MostGoods")->Get(nullptr), 99);
    EXPECT_THROW(TypeOf<Market>().FindField("MostGoods")->Set(nullptr, 1), ArgumentError);
}

TEST(Types, GetterAndSetterMakeAProperty) {
    const auto object = GameObject::Create("Thing");
    // The property name is the method name without Get, Set or Is: LocalScale joins GetLocalScale
    // and SetLocalScale, and Active joins IsActive and SetActive.
    TypeOf<Transform>().FindProperty("LocalScale")->Set(object->GetTransform(), Vector3{2, 3, 4});
    TypeOf<GameObject>().FindProperty("Active")->Set(object, false);
    EXPECT_EQ(object->GetTransform()->GetLocalScale(), (Vector3{2, 3, 4}));
    EXPECT_FALSE(object->IsActive());
    EXPECT_EQ(TypeOf<GameObject>().FindProperty("ChildCount"), nullptr);
}

TEST(Types, APropertyCanBeReadAndWrittenWithoutBoxes) {
    const Ref<Transform> transform = GameObject::Create("Thing")->GetTransform();
    Vector2 size = {3, 4};
    // Write and Read take bare addresses, so the caller must supply a variable of exactly the
    // property's type: a Vector2 for Size, a float for Height.
    TypeOf<Transform>().FindProperty("Size")->Write(*transform, &size);
    float height = 0;
    TypeOf<Transform>().FindProperty("Height")->Read(*transform, &height);
    // Height is the second component of the size just written, 4.
    EXPECT_EQ(height, 4);
}

// Numbers may be converted when no exact overload exists: int64_t and an enum go to int, a double
// to float. An AppleStall falls back to its base, while a Market takes its own overload before
// that of Stall. A bool is not treated as a number and finds no match.
TEST(Types, ACallByNameTakesTheOverloadThatFitsBest) {
    const auto market = New<Market>();
    const std::pair<Any, const char*> cases[] = {
        {1, "int"},    {int64_t(1), "int"},          {1.5, "float"},    {Rarity::Rare, "int"},
        {"x", "text"}, {New<AppleStall>(), "stall"}, {market, "market"}};
    for (const auto& [argument, chosen] : cases) EXPECT_EQ(Call(market, "Describe", {argument}), chosen);
    EXPECT_THROW(Call(market, "Describe", {true}), MissingMember);
    EXPECT_THROW(Call(market, "Nothing"), MissingMember);
    // Overloads are numbered from 0 in the order of declaration.
    EXPECT_EQ(TypeOf<Market>().FindMethods("Describe")[2]->GetOverloadNumber(), 2);
}

TEST(Types, ArgumentsAndResultsOfEveryKindCrossACall) {
    const auto market = New<Market>("Fair");
    const auto hero = New<Hero>();
    EXPECT_EQ(Call(market, "Promote", {hero, List<int>{1, 2}}), hero);
    // The default attack of 10 grows by the list's 1 and 2, on the same hero that comes back.
    EXPECT_EQ(hero->stats.attack, 13);
    // The colour's components are used as numbers: 1 + 1 * 2, 1 + 0 * 2 and 1 + 0.5 * 2 give 3, 1
    // and 2.
    EXPECT_EQ(Call(market, "Move", {Vector3{1, 1, 1}, Color{1, 0, 0.5f}, 2}), (Vector3{3, 1, 2}));
    EXPECT_EQ(Call(market, "Sum", {-1, 2, 3, 4, 5, 6, 7, 0.5, 0.25, true}), 27.75);
    EXPECT_EQ(Call(New<Market>(), "SignOf", {market}), "Fair");
    // Without arguments the declared defaults fill all parameters; with two given, only the rest
    // are filled, and 0 becomes Common.
    EXPECT_EQ(Call(market, "Announce"), "sale Rare 0.5 0");
    EXPECT_EQ(Call(market, "Announce", {"end", 0}), "end Common 0.5 0");
    EXPECT_EQ(CallByName(TypeOf<Market>(), "GetLimit"), 5);
    // A plain value can be the object of a call too, not just a reference.
    EXPECT_EQ(Call(Vector2{3, 4}, "Length"), 5.0f);
    EXPECT_THROW(Call(market, "Fail"), FormatError);

    // The call writes back into this array: the price drops from 10 to 9, and the null is replaced
    // by the answer.
    Any arguments[] = {10, nullptr};
    EXPECT_EQ(CallByName(market, "TryHaggle", arguments), true);
    EXPECT_THAT(arguments, ElementsAre(Any(9), Any("one off")));
}

TEST(Types, ACallThroughABaseOrAnInterfaceReachesTheOverride) {
    const Any market = New<Market>();
    Any count[] = {2};
    const MethodInfo& price = *TypeOf<Stall>().FindMethods("GetPrice")[0];
    EXPECT_EQ(price.Invoke(market, count), 20);
    // Direct runs the stall's own body and gives 2, where the normal dispatch lands in the
    // market's override and gives 20.
    EXPECT_EQ(price.Invoke(market, count, Dispatch::Direct), 2);

    Any visitor[] = {"me"};
    EXPECT_EQ(TypeOf<IGreeter>().FindMethods("Greet")[0]->Invoke(market, visitor), "Market greets me");
}

TEST(Types, MakeInstancesAndCallbacks) {
    Any sign[] = {"Bazaar"};
    const auto market = Types::Find("Sample.Market")->Create(sign).As<Market>();
    EXPECT_EQ(market->Sign, "Bazaar");
    // The text of an error starts with its type name, which shows that the right class was made.
    EXPECT_EQ(Types::Find("FormatError")->Create(sign).ToString(), "FormatError: Bazaar");
    EXPECT_THROW(TypeOf<IGreeter>().Create(), MissingMember);

    // The callback is built from a runtime type alone. The lambda receives boxed arguments, and
    // its boxed result is turned back into the int that Apply expects: 21 gives 42.
    const Any doubling = MakeCallback(TypeOf<Callback<int(int)>>(), nullptr,
                                      [](std::span<Any> arguments) -> Any { return arguments[0].To<int>() * 2; });
    EXPECT_EQ(Call(market, "Apply", {doubling, 21}), 42);
    Any three[] = {3};
    // Ties the method to this market, so one argument is left: 3 pieces at 10 each are 30.
    EXPECT_EQ(InvokeCallback(Callback(market, &Market::GetPrice), three), 30);
}

TEST(Types, EnumsGoToNamesAndBack) {
    EXPECT_EQ(EnumName(Rarity::Unique), "Unique");
    // A value without a name is written as its number, and parsing accepts numbers as well. Names
    // are matched with their case, so rare fails.
    EXPECT_EQ(EnumName(Rarity(9)), "9");
    EXPECT_EQ(ParseEnum<Rarity>("Rare"), Rarity::Rare);
    EXPECT_EQ(ParseEnum<Rarity>("200"), Rarity::Unique);
    EXPECT_THROW(ParseEnum<Rarity>("rare"), FormatError);
    EXPECT_THAT(EnumValues<Rarity>(), ElementsAre(Rarity::Common, Rarity::Rare, Rarity::Unique));
}
