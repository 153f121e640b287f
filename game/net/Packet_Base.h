#pragma once

#include "engine/object/Any.h"

namespace Internal {
Ref<Object> ReadAnswer(const String& jsonText, const TypeInfo& record);
}

namespace Network {

enum class PacketID; // its header is only for those who name a member, since each new request changes it

/// One request to the game server and its answer. It is posted with `Request_Net_Packet`, and the same object comes
/// back with `Response_Net_Packet` or `Response_Net_Error`.
class Packet_Base : public Object {
public:
    /// The base of the request records, and itself the record of every request without fields.
    class Request : public Object {};

    Network::PacketID PacketID{};
    String WebRequest; // the HTTP method
    String WebPath;    // below the API address
    String Error = ""; // the text that the player is shown for a failed request
    int ResponseCode = 1;

    // The two records, for code that does not know the packet's class.
    virtual Ref<Request> RequestData() const;
    virtual Ref<Object> ResponseData() const;

    /// A record of another packet's class leaves none.
    virtual void SetRequestData(const Ref<Request>& request);

    String RequestJsonText() const;

    /// Throws `FormatError`, and changes nothing, for a text that does not read as the answer record.
    virtual void SetResponseJsonText(const String& jsonText);

protected:
    Packet_Base() = default;
    Packet_Base(Network::PacketID id, const String& method, const String& path);

    /// Puts the argument in the place of "{}". A text is escaped, so that it stays one piece of the path.
    static String PathWith(const String& pattern, int argument);
    static String PathWith(const String& pattern, const String& argument);
};

/// A packet is its route and two fields: `Response`, which is none until the answer has come, and `Request`, which a
/// request without fields leaves out.
///
///     const auto packet = New<Packet_Gacha>(gachaId);
///     packet->Request->count = 10;
///     SendMessage(MessageID::Request_Net_Packet, packet);
template <class Self>
class Packet : public Packet_Base {
public:
    Ref<Request> RequestData() const override {
        if constexpr (requires(Self& self) { self.Request.Get(); }) return static_cast<const Self&>(*this).Request;
        else return Packet_Base::RequestData();
    }

    Ref<Object> ResponseData() const override { return static_cast<const Self&>(*this).Response; }

    void SetRequestData(const Ref<Request>& request) override {
        if constexpr (requires(Self& self) { self.Request.Get(); })
            static_cast<Self&>(*this).Request = Any(request).As<decltype(Self::Request)>();
    }

    void SetResponseJsonText(const String& jsonText) override {
        using Answer = decltype(Self::Response);
        static_cast<Self&>(*this).Response = Answer::Unchecked(Internal::ReadAnswer(jsonText, TypeOf<Answer>()));
    }

protected:
    using Packet_Base::Packet_Base;
};

} // namespace Network
