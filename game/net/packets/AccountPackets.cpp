/*
 * Logs refused guest and AccountNimbla logins as soon as their answers are set, with code 0
 * counting as accepted.
 */
#include "game/net/packets/AccountPackets.h"

#include "game/core/LogManager.h"

namespace Network {

namespace {

void LogRefusal(std::string_view request, const AccountInfo& answer) {
    if (answer.code == 0) return;
    LogManager::LogError(
        fmt::format("{} error: code:{}, status:{}, msg:{}", request, answer.code, answer.status, answer.message));
}

} // namespace

void Packet_Guest::SetResponseJsonText(const String& jsonText) {
    // Has to come first, since LogRefusal reads the Response that this call fills.
    Packet::SetResponseJsonText(jsonText);
    LogRefusal("AccountGuest", *Response);
}

void Packet_AccountNimbla::SetResponseJsonText(const String& jsonText) {
    Packet::SetResponseJsonText(jsonText);
    LogRefusal("AccountNimbla", *Response);
}

} // namespace Network
