/*
 * Times two ways of turning one JSON text into a WideRecord. ReadByHand parses with Boost.JSON and
 * copies the members one after the other, while Json::Read is given nothing but the type and the
 * text. Before its timed loop the second benchmark writes both records back and compares them with
 * the text, so the two times stand for the same result. The figure at the end allows the generic
 * reader 1.5 times the time of the hand-written one.
 */
#include <boost/json/monotonic_resource.hpp>
#include <boost/json/parse.hpp>

#include "engine/types/Json.h"
#include "tests/bench/Figures.h"
#include "tests/bench/fixtures/WideRecord.h"

using Sample::WideRecord;
namespace json = boost::json;

namespace {

// RecordByFields compares the output of Json::Write with this text character by character, so an
// added space or a member out of order here makes that benchmark report an error.
constexpr char Text[] =
    R"({"id":1042,"user_id":77,"level":58,"exp":129400,"grade":4,"awaken":2,"rebirth":1,"attack":3120,"defence":940,)"
    R"("health":18800,"speed":112,"critical":1500,"skill1":7,"skill2":5,"skill3":3,"weapon":20031,"gold":1250000,)"
    R"("cash":0,"heart":null,"ticket":5,"name":"Ira","title":"Keeper of the Northern Gate","guild":"Lanterns",)"
    R"("created_at":"2024-05-01T09:30:00+09:00","updated_at":"2024-06-11T21:02:44+09:00","locked":true,)"
    R"("favourite":false,"serial":90071992547409,"rate":0.125,"runes":[3,1,4,1,5]})";

template <class T>
void Take(const json::value& value, T& field) {
    // For an integer T, to_number throws when the value does not fit exactly, so a number is not
    // silently cut short.
    field = value.to_number<T>();
}

// The template above would fit a bool just as well; C++ prefers the plain function when both match
// equally.
void Take(const json::value& value, bool& field) {
    field = value.as_bool();
}

void Take(const json::value& value, std::optional<int>& field) {
    field = value.to_number<int>();
}

void Take(const json::value& value, String& field) {
    field = std::string(value.as_string().data(), value.as_string().size());
}

void Take(const json::value& value, List<int>& field) {
    field = {};
    for (const json::value& item : value.as_array()) field.Add(item.to_number<int>());
}

Ref<WideRecord> ReadByHand() {
    unsigned char room[4096];
    // The parsed tree goes into the stack buffer first and onto the heap only when 4096 bytes do
    // not suffice. The resource is declared before the document because it must outlive it.
    json::monotonic_resource memory(room);
    const json::value document = json::parse(Text, &memory);
    const json::object& members = document.as_object();
    const auto take = [&](json::string_view name, auto& field) {
        // A member that is absent or null leaves the field as New made it, which is what happens
        // to "heart" here.
        if (const json::value* value = members.if_contains(name); value && !value->is_null()) Take(*value, field);
    };

    const Ref<WideRecord> made = New<WideRecord>();
    WideRecord& record = *made;
    take("id", record.id);
    take("user_id", record.user_id);
    take("level", record.level);
    take("exp", record.exp);
    take("grade", record.grade);
    take("awaken", record.awaken);
    take("rebirth", record.rebirth);
    take("attack", record.attack);
    take("defence", record.defence);
    take("health", record.health);
    take("speed", record.speed);
    take("critical", record.critical);
    take("skill1", record.skill1);
    take("skill2", record.skill2);
    take("skill3", record.skill3);
    take("weapon", record.weapon);
    take("gold", record.gold);
    take("cash", record.cash);
    take("heart", record.heart);
    take("ticket", record.ticket);
    take("name", record.name);
    take("title", record.title);
    take("guild", record.guild);
    take("created_at", record.created_at);
    take("updated_at", record.updated_at);
    take("locked", record.locked);
    take("favourite", record.favourite);
    take("serial", record.serial);
    take("rate", record.rate);
    take("runes", record.runes);
    return made;
}

void RecordByHand(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(ReadByHand());
}
BENCHMARK(RecordByHand);

void RecordByFields(benchmark::State& state) {
    if (Json::Write(Json::Read<WideRecord>(Text)) != Text || Json::Write(ReadByHand()) != Text)
        state.SkipWithError("the two readers do not give the same record");
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read<WideRecord>(Text));
}
BENCHMARK(RecordByFields);

const Figure figure = Figure::Against("RecordByFields", "RecordByHand", 1.5);

} // namespace
