/*
 * Turns request records into JSON text and answer text into typed records, for packets handled
 * without knowledge of their class. An answer is parsed first and then walked in place, so that
 * null records are gone from its lists before a packet stores it. The virtual methods here are the
 * fallbacks for packets that lack the matching record.
 */
#include "game/net/Packet_Base.h"

#include "engine/net/Url.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "engine/types/Members.h"
#include "game/net/records/ArenaRecords.h"
#include "game/net/records/EventRecords.h"
#include "game/net/records/HeroInfo.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/RankingRecords.h"
#include "game/net/records/TeamInfo.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/net/records/WorldRecords.h"

namespace {

/// Of a record that has no id of its own: its place in the list says which it is.
bool CountsByPlace(const TypeInfo& record) {
    using namespace Network;
    // Types are compared by address, so a derived record does not count as its base. A record
    // whose index carries meaning belongs in this list; otherwise a null before it would be
    // removed and shift it down.
    static const TypeInfo* const kinds[] = {
        &TypeOf<BattleHeroInfo>(),   &TypeOf<BattleHeroInfo::Equips>(),
        &TypeOf<BattleTeamInfo>(),   &TypeOf<BingoInfo::Item>(),
        &TypeOf<BuildingInfo>(),     &TypeOf<HeroInfo::Equips>(),
        &TypeOf<PublicHeroInfo>(),   &TypeOf<PublicTeamInfo>(),
        &TypeOf<ResearchHeroInfo>(), &TypeOf<RewardInfo>(),
        &TypeOf<TeamInfo>(),
    };
    return std::ranges::count(kinds, &record) > 0;
}

/// The server may send null among records. It is left out, or an empty record keeps the others in their places.
void CloseGaps(const TypeInfo& type, void* address) {
    // A class field holds a reference, so the address is that of the reference, and the record's
    // runtime type supplies the fields to walk.
    if (type.GetKind() == TypeKind::Class) {
        const auto record = Ref<Object>::Unchecked(*static_cast<RefBase*>(address));
        if (!record) return;
        for (const FieldInfo* field : record->GetType().GetFields())
            CloseGaps(field->GetType(), field->AddressIn(&*record));
    }

    if (type.GetKind() != TypeKind::List || type.GetElement()->GetKind() != TypeKind::Class) return;
    const TypeInfo& element = *type.GetElement();
    const auto list = Ref<UntypedList>::Unchecked(*static_cast<RefBase*>(address));
    // Runs from the back, since a removal moves later entries down: in [a, null, b], b is done
    // before it slides from index 2 to 1.
    for (int index = list ? list->Count() : 0; index-- > 0;) {
        const bool isGap = !Ref<Object>::Unchecked(*static_cast<RefBase*>(list->ItemAddress(index)));
        if (isGap && CountsByPlace(element)) element.TryUnbox(element.Create(), list->ItemAddress(index));
        else if (isGap) list->RemoveAt(index);
        else CloseGaps(element, list->ItemAddress(index));
    }
}

} // namespace

Ref<Object> Internal::ReadAnswer(const String& jsonText, const TypeInfo& record) {
    if (jsonText.IsEmpty() && record.GetFields().empty()) return record.Create().AsObject();
    Ref<Object> answer = Json::Read(jsonText, record).AsObject();
    // Throwing here, before the caller assigns, keeps the packet's `Response` as it was.
    if (!answer) throw FormatError("the answer holds no record");
    CloseGaps(record, &answer);
    return answer;
}

namespace Network {

Packet_Base::Packet_Base(Network::PacketID id, const String& method, const String& path)
    : PacketID(id), WebRequest(method), WebPath(path) {}

Ref<Packet_Base::Request> Packet_Base::RequestData() const {
    return New<Request>();
}

Ref<Object> Packet_Base::ResponseData() const {
    return nullptr;
}

void Packet_Base::SetRequestData(const Ref<Request>& request) {}

String Packet_Base::RequestJsonText() const {
    // The call is virtual, so the derived packet's record is written; a packet whose `Request` is
    // null sends an empty object.
    const Ref<Request> request = RequestData();
    return request ? Json::Write(request) : "{}";
}

void Packet_Base::SetResponseJsonText(const String& jsonText) {}

String Packet_Base::PathWith(const String& pattern, int argument) {
    return PathWith(pattern, std::to_string(argument));
}

String Packet_Base::PathWith(const String& pattern, const String& argument) {
    return Strings::Replace(pattern, "{}", Url::Escape(argument));
}

} // namespace Network
