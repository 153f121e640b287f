/*
 * Takes the less common shapes of class through reflection, replacement and JSON: template
 * singletons, inherited constructors, derived interfaces, nested private types and mixed-in parts.
 * Most tests do the same thing by name and by compiled call and expect one result. The fixture
 * types share static state, which the tests read and set through their fields.
 */
#include <gmock/gmock.h>

#include "engine/scene/GameObject.h"
#include "engine/types/Json.h"
#include "engine/types/Replacements.h"
#include "engine/types/Types.h"
#include "tests/engine/types/fixtures/Guild.h"

using namespace Sample::Town::Hall;
using testing::ElementsAreArray;

namespace {

// Takes the arguments by value because a call by name needs a span it may write to. Changes to
// them are lost when the helper returns.
Any Call(const Any& self, std::string_view method, std::vector<Any> arguments = {}) {
    return CallByName(self, method, arguments);
}

// Answers each call with one stored value, whatever the method and its arguments are.
class Giving final : public Replacement {
public:
    explicit Giving(Any result) : _result(std::move(result)) {}

    Any Call(const MethodInfo&, const Any&, std::span<Any>) override { return _result; }

private:
    Any _result;
};

// Picks the first method with that name, and at(0) throws if there is none.
template <class Class>
void Replace(std::string_view name, Any result) {
    Replacements::Install(*TypeOf<Class>().FindMethods(name).at(0), ReplacementLayer::Patch, New<Giving>(result));
}

} // namespace

TEST(Shapes, EachSingletonHasItsOwnStaticMembers) {
    const auto treasury = GameObject::Create("Treasury")->AddComponent<Treasury>();
    EXPECT_EQ(TypeOf<Treasury>().FindField("_instance")->Get(nullptr), treasury);
    // Creating the treasury must not fill the archive's instance, although both get that member
    // from one template.
    EXPECT_EQ(CallByName(TypeOf<Archive>(), "GetInstance"), nullptr);
    TypeOf<Treasury>().FindField("_calls")->Set(nullptr, 4);
    // The call counts itself, so 4 becomes 5, which shows that the field and the compiled code use
    // the same variable.
    EXPECT_EQ(Call(treasury, "CountCalls"), 5);

    Replace<Treasury>("GetInstance", nullptr);
    EXPECT_FALSE(Treasury::GetInstance());
}

TEST(Shapes, ConstructorsAreInheritedThroughATemplateFromAnAbstractClass) {
    Any rank[] = {7};
    // The rank passes through the inherited constructor, while the title keeps its default.
    const auto doorman = Types::Find("Sample.Town.Hall.Doorman")->Create(rank).As<Post>();
    EXPECT_EQ(doorman->rank, 7);
    EXPECT_EQ(doorman->title, "member");
    EXPECT_EQ(TypeOf<Post>().FindMethods("Send")[0]->Invoke(doorman), Order::Leave);
    EXPECT_TRUE(TypeOf<Doorman>().Create());
    // Post is abstract, so it offers no constructor to reflection even though Doorman inherits
    // from it.
    EXPECT_THROW(TypeOf<Post>().Create(), MissingMember);
}

TEST(Shapes, AnInterfaceMayDeriveFromAnother) {
    const auto guild = New<Guild>();
    EXPECT_TRUE(TypeOf<Guild>().IsA(TypeOf<INamed>()));
    // GetName is declared in the base interface, yet a lookup on the derived one finds it too.
    EXPECT_EQ(TypeOf<IRanked>().FindMethods("GetName").at(0)->Invoke(guild), "Guild");
    EXPECT_EQ(TypeOf<IRanked>().FindMethods("GetRank").at(0)->Invoke(guild), 3);
    Replace<Guild>("GetName", "Other");
    EXPECT_EQ(Ref<INamed>(guild)->GetName(), "Other");
}

TEST(Shapes, PrivateNestedTypesAreRegistered) {
    // A plus sign separates a nested type from its outer type in the full name.
    const Any secret = Call(Types::Find("Sample.Town.Hall.Guild+Spy")->Create(), "Tell");
    EXPECT_EQ(Json::Write(secret, {.enumsAsNames = true}), R"({"mood":"Angry"})");
}

TEST(Shapes, StaticConstantsCanBeRead) {
    const std::pair<const char*, Any> cases[] = {
        {"MostMembers", 30}, {"Motto", "Together"}, {"BannerSize", Vector2{2, 3}}};
    for (const auto& [name, value] : cases) {
        const FieldInfo* field = TypeOf<Guild>().FindField(name);
        // ASSERT ends the test here, because the next line would follow a null pointer.
        ASSERT_TRUE(field && field->IsReadOnly()) << name;
        EXPECT_EQ(field->Get(nullptr), value);
    }
}

TEST(Shapes, FieldsOfDeclaredOptionalAndComposedTypesGoThroughJson) {
    const char* text = R"({"coins":1,"content":2,"charter":null,"season":3,"lastOrder":-1,)"
                       R"("purses":{"Join":{"coins":4}}})";
    // Comparing with the input also fixes the field order, the plain number for an order outside
    // the named ones, and the enum name used as a map key.
    EXPECT_EQ(Json::Write(Json::Read<Guild>(text)), text);
}

TEST(Shapes, ACallByNameTakesTheDefaultsThatACompiledCallTakes) {
    const auto guild = New<Guild>();
    // Measured against the compiled call instead of written values, so the defaults may change
    // without touching this test.
    EXPECT_THAT(Call(guild, "Plain").To<List<Any>>(), ElementsAreArray(guild->Plain()));
    EXPECT_THAT(Call(guild, "Composed").To<List<Any>>(), ElementsAreArray(guild->Composed()));
}

TEST(Shapes, SmallValuesCrossInRegistersBothWays) {
    const auto guild = New<Guild>();
    EXPECT_EQ(Call(guild, "Reverse", {Order::Join}), Order::Leave);
    // Null stands for an optional without a value, both as argument and as result.
    EXPECT_EQ(Call(guild, "Reverse", {nullptr}), nullptr);
    EXPECT_EQ(Call(guild, "Merge", {Purse{1}, Purse{2}}).To<Purse>().coins, 3);
    Replace<Guild>("Reverse", Order::Leave);
    Replace<Guild>("Merge", Purse{9});
    // The by-name calls covered the way in; after replacing, a compiled call has to receive the
    // boxed result in its native form.
    EXPECT_EQ(guild->Reverse(std::nullopt), Order::Leave);
    EXPECT_EQ(guild->Merge({}, {}).coins, 9);
}

TEST(Shapes, AMixedInMethodIsReplacedOnlyWhereItsObjectIsKnown) {
    const auto guild = New<Guild>();
    guild->content = 6;
    EXPECT_EQ(Call(guild, "Spend", {2}), -2);
    EXPECT_EQ(Call(guild, "Peek"), 6);

    // The same compiled body also runs on a bare purse, and on a pouch at another place in its object.
    EXPECT_THROW(Replace<Guild>("Spend", 0), ArgumentError);
    EXPECT_THROW(Replace<Pedlar>("Peek", 0), ArgumentError);
    // On the purse itself the object is known, and the guild's call reaches the same body, so it
    // sees the 77 as well.
    Replace<Purse>("Spend", 77);
    EXPECT_EQ(guild->Spend(1), 77);
}
