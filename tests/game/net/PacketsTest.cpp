/*
 * Checks the packet classes without a network: each test builds a packet, looks at its path or
 * request text, or feeds it an answer as text and reads the parsed response. The two sweeping
 * tests take their packets from MakeAllPackets and derive sample data from the reflected field
 * types, so a field added to a record is covered without a change here. The guild packets at the
 * end work differently, with a list of request values and an answer that is a row of values.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/object/Enum.h"
#include "engine/types/Json.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/packets/UserPackets.h"
#include "tests/game/net/AllPackets.h"
#include "tests/support/LogWatch.h"

using namespace Network;

namespace {

/// JSON for a value of the type in which no two numbers or texts are alike, and nothing is as a new record has it.
Any SampleOf(const TypeInfo& type, int& counter) {
    // The counter is shared through the whole recursion, so a number or text that ends up in the
    // wrong field cannot pass for the right one.
    switch (type.GetKind()) {
    case TypeKind::Bool: return true;
    case TypeKind::Int32: return ++counter;
    case TypeKind::String: return fmt::format("text {}", ++counter);
    case TypeKind::Optional: return SampleOf(*type.GetElement(), counter);
    // Elements of a braced list are evaluated left to right, so with the counter at 0 a list of
    // integers becomes [1,2].
    case TypeKind::List: return List<Any>{SampleOf(*type.GetElement(), counter), SampleOf(*type.GetElement(), counter)};
    case TypeKind::Map: return Map<String, Any>{{"key", ++counter}};
    default: break;
    }
    // A kind not handled above must be a registered record, as its fields are listed by
    // reflection.
    EXPECT_TRUE(type.IsRegistered()) << type.GetFullName();
    const Map<String, Any> record;
    for (const FieldInfo* field : type.GetFields()) record.Add(field->GetName(), SampleOf(field->GetType(), counter));
    return record;
}

String SampleJsonOf(const FieldInfo& field) {
    // Counting starts anew for each field, so one field's sample does not depend on what was
    // sampled before.
    int counter = 0;
    return Json::Write(SampleOf(field.GetType(), counter));
}

} // namespace

TEST(Packets, EachIdHasTheClassOfItsNameAndARouteOfItsOwn) {
    // Each packet strikes its id off this list. An id claimed by two packets fails at the second
    // removal, and ids without a packet remain for the check at the end.
    const List<PacketID> unused = EnumValues<PacketID>();
    std::set<String> routes;
    for (const Ref<Packet_Base>& packet : MakeAllPackets()) {
        SCOPED_TRACE(packet->GetType().GetName());
        EXPECT_EQ("Packet_" + EnumName(packet->PacketID), String(packet->GetType().GetName()));
        EXPECT_TRUE(unused.Remove(packet->PacketID));
        EXPECT_TRUE(routes.insert(packet->WebRequest + " " + packet->WebPath).second);

        // The argument shows up in the path as 7, a digit the pattern for fixed parts does not
        // allow, so it cannot be mistaken for one. With an argument, /gacha/7/free matches and
        // /gacha/free does not.
        const bool takesArgument = !packet->GetType().GetConstructors().front().GetParameters().empty();
        EXPECT_THAT(packet->WebPath.Str(),
                    testing::MatchesRegex(takesArgument ? "(/[a-z1-]+)+/7(/[a-z1-]+)*" : "(/[a-z1-]+)+"));
    }
    using enum PacketID;
    // A new id without a packet appears here in enum order and fails the test until it has a
    // packet or is listed.
    EXPECT_THAT(unused, testing::ElementsAre(Begin, RankEquipmentAutoEquip, RankEquipmentCombine, RankEquipmentEnhance,
                                             RankEquipmentEquip, RankEquipmentRankUpgrade, GM_EQUIPMENT, End));
}

TEST(Packets, EveryFieldOfEveryRequestAndAnswerTravels) {
    ExpectError("AccountGuest error"); // their samples have a code
    ExpectError("AccountNimbla error");
    for (const Ref<Packet_Base>& packet : MakeAllPackets()) {
        SCOPED_TRACE(packet->GetType().GetName());
        EXPECT_FALSE(packet->ResponseData());
        const String answer = SampleJsonOf(*packet->GetType().FindField("Response"));
        packet->SetResponseJsonText(answer);
        // Comparing text with text also catches a field that was dropped, renamed or written in
        // another order.
        EXPECT_EQ(Json::Write(packet->ResponseData()), answer);

        const FieldInfo* field = packet->GetType().FindField("Request");
        // A packet without a Request field still has to send an empty object.
        const String request = field ? SampleJsonOf(*field) : "{}";
        Json::Fill(request, packet->RequestData());
        EXPECT_EQ(packet->RequestJsonText(), request);
    }
}

TEST(Packets, RequestsAreCompactAsciiWithNullForNoValue) {
    const auto completion = New<Packet_StageComplete>(1011);
    // star is set to 0 and must be written as such, while the untouched playtime becomes null. The
    // inner map keeps the order of insertion, phase2 before phase1.
    completion->Request->star = 0;
    completion->Request->custom.Set("round_num", Map<String, String>{{"phase2", "3"}, {"phase1", "4"}});
    EXPECT_EQ(completion->RequestJsonText(),
              R"({"star":0,"playtime":null,"token":"","skills":[],"final_skill_id":null,)"
              R"("custom":{"round_num":{"phase2":"3","phase1":"4"}}})");

    const auto name = New<Packet_Name>();
    // Everything outside plain ASCII is escaped, as are < and the delete character. The emoji
    // U+1F600 needs a surrogate pair: less 0x10000 it is 0xF600, which splits into 0x3D and 0x200,
    // giving D83D and DE00.
    name->Request->name = "<é\"\n😀\x7F";
    EXPECT_EQ(name->RequestJsonText(), R"({"name":"\u003C\u00E9\"\n\uD83D\uDE00\u007F"})");

    // A record of another packet's type leaves the request null instead of being sent under the
    // wrong name.
    name->SetRequestData(completion->Request);
    EXPECT_FALSE(name->Request);
    name->SetRequestData(New<Packet_Name::Request_Name>());
    EXPECT_EQ(name->RequestJsonText(), R"({"name":""})");
}

TEST(Packets, AnswersKeepNoValueAndZeroApart) {
    const auto draw = New<Packet_Gacha>(1);
    // Names match by case, so "Heart" does not set heart, and unknown members are skipped with all
    // they contain. An explicit null clears items, while rewards and gacha, which are not
    // mentioned, keep their initial objects.
    draw->SetResponseJsonText(R"({"gold":0,"cash":null,"Heart":5,"unknown":[{}],"items":null})");
    EXPECT_EQ(draw->Response->gold, 0);
    EXPECT_EQ(draw->Response->cash, std::nullopt);
    EXPECT_EQ(draw->Response->heart, std::nullopt);
    EXPECT_FALSE(draw->Response->items);
    EXPECT_TRUE(draw->Response->rewards && draw->Response->gacha);
}

TEST(Packets, NullAmongRecordsIsLeftOutUnlessTheOthersNeedTheirPlaces) {
    const auto mail = New<Packet_GiftList>();
    // The gifts shrink from three entries to one. In rewards the position counts, so null becomes
    // a record with amount 0 and the second reward stays at index 1.
    mail->SetResponseJsonText(R"({"gifts":[null,{"_id":"a","rewards":[null,{"amount":2}]},null]})");
    ASSERT_EQ(mail->Response->gifts.Count(), 1);
    ASSERT_EQ(mail->Response->gifts[0]->rewards.Count(), 2);
    EXPECT_EQ(mail->Response->gifts[0]->rewards[0]->amount, 0);
    EXPECT_EQ(mail->Response->gifts[0]->rewards[1]->amount, 2);
}

TEST(Packets, AnAnswerThatDoesNotFitFailsAsAWhole) {
    // 2147483648 is one more than a 32-bit integer holds. In the case with "2", gold is valid, yet
    // no half-filled response may remain.
    for (const char* text : {"", "null", "[]", R"({"gold":1,"cash":"2"})", R"({"gold":2147483648})", R"({"gold":1)"}) {
        const auto draw = New<Packet_Gacha>(1);
        EXPECT_THROW(draw->SetResponseJsonText(text), FormatError) << text;
        EXPECT_FALSE(draw->Response) << text;
    }

    const auto logout = New<Packet_UserLogout>();
    logout->SetResponseJsonText(""); // there is nothing that could be missing
    EXPECT_TRUE(logout->Response);
}

TEST(Packets, AnIdFromTheServerStaysOnePieceOfThePath) {
    EXPECT_EQ(New<Packet_GiftReceive>("5f3a09")->WebPath, "/gifts/5f3a09");
    // The slashes and the question mark are escaped, so the id can neither add path segments nor
    // start a query.
    EXPECT_EQ(New<Packet_GiftReceive>("../user/logout?")->WebPath, "/gifts/..%2Fuser%2Flogout%3F");
    EXPECT_EQ(New<Packet_GachaFree>(-3)->WebPath, "/gacha/-3/free");
}

TEST(Packets, ARefusedAccountIsLogged) {
    // The error is logged while the answer is being read, so it has to be announced first.
    ExpectError("AccountGuest error: code:1003, status:-1011, msg:86400");
    New<Packet_Guest>()->SetResponseJsonText(R"({"code":1003,"status":-1011,"message":"86400"})");
    ExpectError("AccountNimbla error: code:7, status:0, msg:");
    New<Packet_AccountNimbla>()->SetResponseJsonText(R"({"code":7})");
}

TEST(GuildPackets, RecordsTravelAsOneTextAndConditionsAsTwoValues) {
    const auto guild = New<GuildPacket_Create::Request_Create>();
    guild->name = "A";
    guild->message = "";
    guild->user_level = 30;
    const auto create = New<GuildPacket_Create>();
    create->SetRequestObject_Create(guild);
    // The whole record is one string inside the list, whereas the search condition below adds its
    // two fields as separate values.
    EXPECT_THAT(
        create->RequestObjects,
        testing::ElementsAre(Any(R"({"name":"A","message":"","notice":null,"is_public":false,"user_level":30})")));

    const auto search = New<GuildPacket_GuildSearchCondition>();
    search->SetReuqsetObject_SearchCondition(New<GuildPacket_GuildSearchCondition::Request_SearchCondition>());
    EXPECT_EQ(Json::Write(search->RequestObjects), "[false,0]");
}

TEST(GuildPackets, OnlyTheFirstValueOfAnAnswerIsRead) {
    // The answer is a row of values without enclosing brackets. With null or no text the Guild
    // object still exists and has an empty name.
    for (const auto& [text, name] : {std::pair{R"({"name":"Moths"},250)", String("Moths")}, {"null", {}}, {"", {}}}) {
        const auto login = New<GuildPacket_LogIn>();
        login->SetResponseJsonText(text);
        EXPECT_EQ(login->Response->Guild->name, name) << text;
    }
    // One entry that is not a record voids the whole list: [{},1] gives 0 guilds, not 1.
    for (const auto& [text, count] : {std::pair{"[{},{}],1", 2}, {"[]", 0}, {"[{},1]", 0}, {"{}", 0}, {"", 0}}) {
        const auto search = New<GuildPacket_GuildSearch>();
        search->SetResponseJsonText(text);
        EXPECT_EQ(search->Response->Guilds.Count(), count) << text;
    }
}
