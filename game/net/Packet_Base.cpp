#include "game/net/Packet_Base.h"

#include "engine/net/Url.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"

Ref<Object> Internal::ReadAnswer(const String& jsonText, const TypeInfo& record) {
    if (jsonText.IsEmpty() && record.GetFields().empty()) return record.Create().AsObject();
    const Ref<Object> answer = Json::Read(jsonText, record).AsObject();
    if (!answer) throw FormatError("the answer holds no record");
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
