/*
 * Keeps a Socket.IO connection to the lobby server and translates between it and the game's
 * messages. A connect message first asks for a guild token, and the token's arrival opens the
 * socket and registers the push handlers. Requests go through Send, wait in a slot for their kind,
 * and return through OnCallback, which reports the packet by message. Pushes run through a table
 * of handlers that update _userData or _guildData, or pass the content on. ReportSuccess reuses
 * some of these handlers for answers, so changing one can affect both paths.
 */
#include "game/net/lobby/NetworkController_Lobby.h"

#include "engine/anim/Tween.h"
#include "engine/device/Device.h"
#include "engine/net/SocketIO.h"
#include "engine/object/Enum.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/core/LogManager.h"
#include "game/core/Settings.h"
#include "game/core/TextManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/core/start/InitMgr.h"
#include "game/net/ErrorCode.h"
#include "game/net/NetworkController.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/records/ShopRecords.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/ui/dialogs/Dialogs.h"

using namespace Network;

namespace {

// Limits how long an unanswered request may block the player's input. The request itself is not
// cancelled when this runs out.
constexpr float LongestHoldSeconds = 20;

/// Where the text of a push is written down.
enum class Noted { Always, OnMobile, InEngineLog };

// InEngineLog writes on any platform but to the engine's log. OnMobile writes nothing at all when
// the device is not a mobile one.
void Note(Noted where, const String& payload) {
    const String line = "[RES][SOCKET.IO] " + payload;
    if (where == Noted::InEngineLog) Log::Write(LogLevel::Info, line);
    else if (where == Noted::Always || Device::IsMobile()) LogManager::Log_ServerResponse(line);
}

/// What the server sends wrongly is logged under a label, and changes nothing more.
void Labelled(const char* label, auto action) {
    // Catches Error alone, so another exception type passes through. Whatever the action did
    // before it threw stays done.
    try {
        action();
    } catch (const Error& error) {
        LogManager::LogError(label + error.GetMessage());
    }
}

// The packet must be of the guild or the lobby kind, since whatever is not a guild packet is read
// as a lobby packet.
String NameOf(const Ref<ChannelPacket>& packet) {
    if (const auto guild = packet.As<GuildPacket_Base>()) return EnumName(guild->PacketID);
    return EnumName(packet.As<LobbyPacket_Base>()->PacketID);
}

MessageID ErrorMessageOf(const Ref<ChannelPacket>& packet) {
    return packet.As<GuildPacket_Base>() ? MessageID::Response_Net_GuildError : MessageID::Response_Net_LobbyError;
}

// The caller decides how a value becomes text: Send passes ToString for the log,
// ReadAcknowledgement passes Json::Write for text that is parsed again.
String JoinedByCommas(const List<Any>& values, auto write) {
    List<String> texts;
    for (const Any& value : values) texts.Add(write(value));
    return Strings::Join(texts, ",");
}

// Works on a copy because RemoveAt would otherwise change the caller's list; const on a List does
// not stop that. The list must have a first element, which ReadAcknowledgement has checked before
// it calls.
List<Any> BehindFirst(const List<Any>& values) {
    const List<Any> rest = values.Copy();
    rest.RemoveAt(0);
    return rest;
}

// Gives an empty Any for an empty list, so a handler can test for a missing first argument without
// checking the count.
Any FirstOf(const List<Any>& arguments) {
    return arguments.IsEmpty() ? Any() : arguments.First();
}

// Takes the first argument that is a map, wherever it stands: from "x", {...} it reads the second.
// The untyped map is written to JSON and parsed again to get a typed Record. Throws when there is
// no map, so callers run inside Labelled.
template <class Record>
Ref<Record> FirstRecordOf(const List<Any>& arguments) {
    const Any record = arguments.Find([](const Any& argument) { return argument.Is<Map<String, Any>>(); });
    if (!record) throw FormatError("the record is missing");
    return Json::Read<Record>(Json::Write(record));
}

// Uses the same round trip through JSON as FirstRecordOf, but for a whole array in one go.
template <class Record>
List<Ref<Record>> RecordsOf(const Any& array) {
    return Json::Read<List<Ref<Record>>>(Json::Write(array));
}

} // namespace

String NetworkController_Lobby::Server_Live() {
    return Settings::LobbyServer("live");
}

String NetworkController_Lobby::Server_Beta() {
    return Settings::LobbyServer("beta");
}

String NetworkController_Lobby::Server_Alpha() {
    return Settings::LobbyServer("alpha");
}

void NetworkController_Lobby::OnDestroyImpl() {
    // The member is cleared before Close runs, so whatever Close sets off already finds
    // HasConnection false.
    if (_lobbySocket) std::exchange(_lobbySocket, nullptr)->Close();
}

void NetworkController_Lobby::AddMessageListener() {
    MessageListener::AddMessageListener();
    // A message handled in OnMessage has to be listed here as well as having its case there.
    AddListener({MessageID::Event_InfoUpdate_UserData, MessageID::Call_Net_Connect_Lobby,
                 MessageID::Response_Net_Packet, MessageID::Call_Net_Disconnect_Lobby, MessageID::Request_Net_Guild,
                 MessageID::Request_Net_Lobby, MessageID::Event_Net_UpdateServerURL,
                 MessageID::Event_Net_SetLobbyServerURL});
}

void NetworkController_Lobby::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_InfoUpdate_UserData:
        // Data of another type leaves the known user in place. Handlers such as OnGoldUpdate send
        // this same message with _userData itself, in which case the assignment changes nothing.
        if (const auto user = data.As<Data_User>()) _userData = user;
        break;
    case MessageID::Call_Net_Connect_Lobby: AskForToken(); break;
    case MessageID::Response_Net_Packet:
        // The token test comes first, so the answer to some other packet does not use up the flag.
        // Clearing the flag in the same step lets one request open one connection.
        if (const auto token = data.As<Packet_GuildToken>(); token && std::exchange(_isRequestConnect, false))
            Connect(token->Response->lobby_server_token);
        break;
    case MessageID::Call_Net_Disconnect_Lobby:
        if (_lobbySocket) _lobbySocket->Close(); // and held, since it still owes word of what was open
        break;
    // Data of the wrong type casts to null, which Send ignores.
    case MessageID::Request_Net_Guild: Send(data.As<GuildPacket_Base>()); break;
    case MessageID::Request_Net_Lobby: Send(data.As<LobbyPacket_Base>()); break;
    case MessageID::Event_Net_UpdateServerURL:
        // The address is read when Connect makes a socket, so a change here does not move a
        // connection that already stands.
        _lobbySocketIOServerUri =
            NetworkController::ChooseAddress(Server_Live(), Server_Beta(), Server_Alpha()) + "/lobby/";
        break;
    case MessageID::Event_Net_SetLobbyServerURL: _lobbySocketIOServerUri = data.As<String>() + "/lobby/"; break;
    default: break;
    }
}

bool NetworkController_Lobby::HasConnection() const {
    return _lobbySocket && !_lobbySocket->IsClosed();
}

// Starts the two-step connection; Connect follows from OnMessage once the token is there.
void NetworkController_Lobby::AskForToken() {
    if (HasConnection()) return;
    SendMessage(MessageID::Request_Net_Packet, New<Packet_GuildToken>());
    // Without this flag OnMessage ignores an arriving token. Two calls before an answer send two
    // requests but share one flag, so the first token connects and the second is passed over.
    _isRequestConnect = true;
}

// Checks again for a connection, since one may have come about between asking for the token and
// getting it.
void NetworkController_Lobby::Connect(const String& token) {
    if (HasConnection()) return;
    _lobbySocket = New<SocketIO>(_lobbySocketIOServerUri, Map<String, String>{{"token", token}});
    _lobbySocket->Connected.Add(this, [this] { SendMessage(MessageID::Event_Net_LobbyServerConnected); });
    _lobbySocket->Disconnected.Add(this, [this] { SendMessage(MessageID::Event_Net_LobbyServerDisconnected); });
    _lobbySocket->Failed.Add(this, [this](const String& reason) {
        LogManager::LogError(Format("Looby server Error: {0}", reason));
        SendMessage(MessageID::Event_Net_LobbyError);
    });
    // Handlers are registered on the socket object, so each new socket needs them again.
    ListenToPushes();
}

// Registers one callback per table row. A new push needs a row with its event name, handler, log
// choice and error label, and no other wiring.
void NetworkController_Lobby::ListenToPushes() {
    using Self = NetworkController_Lobby;
    struct Push {
        const char* event;
        void (Self::*handler)(const List<Any>&);
        Noted noted;
        const char* label;
    };
    static constexpr Push Pushes[] = {
        {"guild", &Self::OnGuildInfo, Noted::OnMobile, "OnGuildInfo:"},
        {"user.gold", &Self::OnGoldUpdate, Noted::OnMobile, "OnGoldUpdate:"},
        {"user.cash", &Self::OnCashUpdate, Noted::OnMobile, "OnCashUpdate:"},
        {"user.pcash", &Self::OnPCashUpdate, Noted::OnMobile, "OnPCashUpdate:"},
        {"user.items", &Self::OnItems, Noted::OnMobile, "OnItems:"},
        {"group_arena.ration", &Self::OnGroupArenaRating, Noted::OnMobile, "Log_ServerResponse:"},
        {"vaults", &Self::OnVaults, Noted::Always, "OnVaults:"},
        {"guild-histories", &Self::OnGuildHistories, Noted::InEngineLog, "OnGuildHistories:"},
        {"guild-history", &Self::OnGuildHistory, Noted::InEngineLog, "OnGuildHistory:"},
        {"guild-restrict", &Self::OnGuildRestrict, Noted::OnMobile, "OnGuildRestrict:"},
        {"guild:total_exp", &Self::OnGuildTotalExp, Noted::Always, "OnGuildTotalExp:"},
        {"urgent-message", &Self::OnEmergencyMessage, Noted::Always, "OnEmgergencyMessage:"},
        {"game-notice", &Self::OnNoticeMessage, Noted::OnMobile, "OnEmgergencyMessage:"},
        {"setting", &Self::OnSetting, Noted::Always, "OnSetting:"},
        {"kickoff", &Self::OnKickoff, Noted::Always, "OnKickoff:"},
    };
    for (const Push& push : Pushes) {
        // The raw text is noted before the handler runs, so a push that cannot be read is still
        // logged as far as its Noted value allows. The handler's Error is caught here, and later
        // pushes are unaffected.
        const auto handle = [this, push](const String& payload, const List<Any>& arguments) {
            Note(push.noted, payload);
            Labelled(push.label, [&] { (this->*push.handler)(arguments); });
        };
        _lobbySocket->On(push.event, Callback(this, handle));
    }
}

// Ends in one of three ways: no connection gives an immediate error message, a filled slot leads
// to Drop, and otherwise the packet is emitted and occupies its slot until acknowledged.
void NetworkController_Lobby::Send(const Ref<ChannelPacket>& packet) {
    if (!packet) return;
    if (!HasConnection()) return SendMessage(MessageID::Response_Net_Error, packet);
    // The reference names the member itself, so the callbacks below, which capture it, still reach
    // the right slot after this method has returned.
    Ref<ChannelPacket>& slot = packet.As<GuildPacket_Base>() ? _currentGuildPaket : _currentPaket;
    if (slot) return Drop(packet, slot);

    const String arguments = JoinedByCommas(packet->RequestObjects, [](const Any& value) { return value.ToString(); });
    LogManager::Log_ServerRequest(Format("[REQ] [SOCKET.IO][{0}] {1}\n{2}", NameOf(packet), packet->Path, arguments));

    // Screens answer the channel's error message with a new request; without a connection that would never end.
    const MessageID unanswered = _lobbySocket->IsConnected() ? ErrorMessageOf(packet) : MessageID::Response_Net_Error;
    const auto acknowledged = [this, &slot, packet, unanswered](const String& payload) {
        // The slot is freed before any message goes out, so a screen that reacts with a new
        // request of the same kind is not dropped.
        slot = nullptr;
        // This code stands until ReadAcknowledgement replaces it, so an unreadable answer is
        // reported as an unknown error.
        packet->ResponseCode = ErrorCode::kUnknownError;
        // A payload of none means that no answer came, and the packet then ends with the message
        // chosen when it was sent.
        if (payload.IsNone()) SendMessage(unanswered, packet);
        else OnCallback(packet, payload);
    };
    _lobbySocket->Emit(packet->Path, packet->RequestObjects, Callback(this, acknowledged));
    slot = packet;
    InputEventController::HoldForRequest(packet);
    // The comparison tells whether this very packet is still waiting. If it was answered after 3
    // seconds and another took the slot at 10, the timer at 20 finds a different packet and does
    // nothing.
    After(this, LongestHoldSeconds, Clock::Real, [this, &slot, packet] {
        if (slot == packet) LetPlayerGoOn(packet);
    });
}

// Gives the input back but leaves the slot filled, so the late answer can still arrive. Until
// then, further requests of the kind go to Drop.
void NetworkController_Lobby::LetPlayerGoOn(const Ref<ChannelPacket>& overdue) {
    InputEventController::Release(overdue);
    SendMessageImmediate(MessageID::Event_Net_GuildError, overdue);
    ShowToast(TextManager::GetText("server_no_answer"));
}

// Stays silent while the open packet still holds the input. Once LetPlayerGoOn has released it, a
// new request can come from the player, who then gets an error message and a toast.
void NetworkController_Lobby::Drop(const Ref<ChannelPacket>& packet, const Ref<ChannelPacket>& open) {
    LogManager::Log("delay packet");
    if (InputEventController::IsHeldBy(open)) return; // the screens have asked, and not the player
    SendMessage(MessageID::Response_Net_Error, packet);
    ShowToast(TextManager::GetText("server_no_answer"));
}

void NetworkController_Lobby::OnCallback(const Ref<ChannelPacket>& packet, const String& payload) {
    if (Device::IsMobile())
        LogManager::Log_ServerResponse(Format("[RES][SOCKET.IO][{0}] {1}", NameOf(packet), payload));

    // Stays null if ReadAcknowledgement throws, which is how the check below recognizes an
    // unreadable answer.
    List<Any> values = nullptr;
    Labelled("OnCallback:", [&] { values = ReadAcknowledgement(packet, payload); });
    if (!values) return SendMessage(MessageID::Response_Net_Error, packet);

    // An Error in the follow-up work is logged, but a message already sent stands. For a guild
    // packet, Response_Net_Guild goes out before its values are used.
    Labelled("OnCallback:", [&] {
        if (packet->ResponseCode != ErrorCode::kSuccess) ReportRefusal(packet);
        else if (const auto guildPacket = packet.As<GuildPacket_Base>()) ReportSuccess(guildPacket, values);
        else SendMessage(MessageID::Response_Net_Lobby, packet);
    });
}

// Expects an array that starts with a whole-number code. From [7,{"a":1}] it takes code 7 and the
// values {"a":1}.
List<Any> NetworkController_Lobby::ReadAcknowledgement(const Ref<ChannelPacket>& packet, const String& payload) {
    const auto acknowledgement = Json::Parse(payload).As<List<Any>>();
    // An empty array fails here too, since FirstOf then gives an empty Any that is no int.
    if (!FirstOf(acknowledgement).Is<int>()) throw FormatError("the acknowledgement has no code");

    const int code = acknowledgement.First().To<int>();
    const List<Any> values = BehindFirst(acknowledgement);
    // The values are joined without brackets, so a single record becomes plain JSON such as
    // {"a":1}. On a refusal the packet gets no answer text.
    if (code == ErrorCode::kSuccess)
        packet->SetResponseJsonText(JoinedByCommas(values, [](const Any& value) { return Json::Write(value); }));
    // Set after the text has been taken in, so if that step throws, the packet keeps the unknown
    // error rather than claiming success.
    packet->ResponseCode = code;
    return values;
}

void NetworkController_Lobby::ReportSuccess(const Ref<GuildPacket_Base>& packet, const List<Any>& values) {
    SendMessage(MessageID::Response_Net_Guild, packet);
    switch (packet->PacketID) {
    case GuildPacketID::Create:
        OnGuildInfo(values);
        // The second value is the cash that remains after the founding. It is wrapped in a list of
        // its own because OnCashUpdate reads the first argument: from guild, 350 it gets {350}.
        OnCashUpdate({values[1].To<int>()});
        SendMessage(MessageID::Call_Corvane_Event, "guild_Create");
        break;
    // The answer has the same layout as the guild-histories push, with the entries in second
    // place.
    case GuildPacketID::LogIn: OnGuildHistories(values); break;
    case GuildPacketID::Leave:
        // Sets the same waiting time as OnGuildRestrict, but without sending
        // Event_Net_UpdateGuildRestrict.
        if (_userData) _userData->SetTimeLeftUntilGuildRestrict(values.First().To<int>());
        break;
    default: break;
    }
}

// Known refusals get their own dialog or toast and then the general Response_Net_Error. Other
// codes get the error dialog and the channel's own error message instead.
void NetworkController_Lobby::ReportRefusal(const Ref<ChannelPacket>& packet) {
    switch (packet->ResponseCode) {
    case ErrorCode::kNotEnoughHeart: SendMessageImmediate(MessageID::Call_Popup_ShowDialog_LackHeart); break;
    case ErrorCode::kNotEnoughCash: SendMessageImmediate(MessageID::Call_Popup_ShowDialog_LackDiamond); break;
    case ErrorCode::kNotEnoughGold: SendMessageImmediate(MessageID::Call_Popup_ShowDialog_LackGold); break;
    case ErrorCode::kNameAlreadyTaken:
        // A lobby packet with this code gets no toast, just the general error message below.
        if (packet.As<GuildPacket_Base>()) ShowToast(TextManager::GetText("ui_tbt_guild_name_taken"), Timing::AtOnce);
        break;
    default:
        const String text = ErrorCode::GetText(packet->ResponseCode);
        SendMessage(ErrorMessageOf(packet), packet);
        ShowErrorDialog(text, packet->ResponseCode, nullptr, Timing::AtOnce);
        // Returning here keeps Response_Net_Error from being sent as a second ending for the same
        // packet.
        return LogManager::Log_ServerResponse(text);
    }
    SendMessage(MessageID::Response_Net_Error, packet);
}

void NetworkController_Lobby::OnGuildInfo(const List<Any>& arguments) {
    // Read before _guildData is touched, so a missing record throws and leaves the known guild as
    // it was.
    const auto guild = FirstRecordOf<GuildInfo>(arguments);
    if (!_guildData) _guildData = New<Data_Guild>();
    _guildData->Set(guild);
    SendMessage(MessageID::Event_Net_UpdateGuildData, _guildData);
}

void NetworkController_Lobby::OnGoldUpdate(const List<Any>& arguments) {
    // No user is known until Event_InfoUpdate_UserData has brought one, and a push before that is
    // ignored.
    if (!FirstOf(arguments) || !_userData) return;
    _userData->SetGold(arguments.First().To<int>());
    SendMessage(MessageID::Event_InfoUpdate_UserData, _userData);
}

void NetworkController_Lobby::OnCashUpdate(const List<Any>& arguments) {
    if (!FirstOf(arguments) || !_userData) return;
    // What the server calls cash is kept as diamonds, and pcash likewise as PDiamond.
    _userData->SetDiamond(arguments.First().To<int>());
    SendMessage(MessageID::Event_InfoUpdate_UserData, _userData);
}

void NetworkController_Lobby::OnPCashUpdate(const List<Any>& arguments) {
    if (!FirstOf(arguments) || !_userData) return;
    _userData->SetPDiamond(arguments.First().To<int>());
    SendMessage(MessageID::Event_InfoUpdate_UserData, _userData);
}

void NetworkController_Lobby::OnItems(const List<Any>& arguments) {
    // Unlike the currency handlers, this sends no message of its own.
    if (FirstOf(arguments) && _userData) _userData->SetItems(RecordsOf<ItemInfo>(arguments.First()), false);
}

void NetworkController_Lobby::OnGroupArenaRating(const List<Any>& arguments) {
    if (!FirstOf(arguments) || !_userData) return;
    // A user without 3vs3 data keeps no rating from this push, yet the update message is still
    // sent.
    if (_userData->PvP3vs3Data) _userData->PvP3vs3Data->SetRating(arguments.First().To<int>());
    SendMessage(MessageID::Event_InfoUpdate_UserData, _userData);
}

void NetworkController_Lobby::OnVaults(const List<Any>& arguments) {
    if (FirstOf(arguments) && _userData) _userData->VaultData->SetInfos(RecordsOf<VaultInfo>(arguments.First()));
}

void NetworkController_Lobby::OnGuildHistories(const List<Any>& arguments) {
    // The entries are the second argument; the first is skipped. With fewer than two arguments
    // nothing is sent.
    if (arguments.HasIndex(1) && arguments[1])
        SendMessage(MessageID::Event_Net_UpdateGuildHistories, RecordsOf<GuildHistoryInfo>(arguments[1]));
}

// An empty push is ignored, while one that has arguments but no record throws and is logged.
void NetworkController_Lobby::OnGuildHistory(const List<Any>& arguments) {
    if (arguments.IsEmpty()) return;
    SendMessage(MessageID::Event_Net_UpdateGuildHistory, FirstRecordOf<GuildHistoryInfo>(arguments));
}

void NetworkController_Lobby::OnGuildRestrict(const List<Any>& arguments) {
    if (arguments.IsEmpty()) return;
    const int seconds = arguments.First().To<int>();
    // Screens are told even when no user is known yet; the value is then not stored.
    SendMessage(MessageID::Event_Net_UpdateGuildRestrict, seconds);
    if (_userData) _userData->SetTimeLeftUntilGuildRestrict(seconds);
}

void NetworkController_Lobby::OnGuildTotalExp(const List<Any>& arguments) {
    if (arguments.IsEmpty()) return;
    const int exp = arguments.First().To<int>();
    SendMessage(MessageID::Event_Net_UpdateGuildTotalExp, exp);
    if (_userData) _userData->SetGuildTotalExp(exp);
}

void NetworkController_Lobby::OnEmergencyMessage(const List<Any>& arguments) {
    // A null text is ignored here, whereas OnNoticeMessage passes it on.
    if (FirstOf(arguments)) SendMessage(MessageID::Event_Net_EmergencyMessage, arguments.First().To<String>());
}

/// An empty text and a null both withdraw the notice.
void NetworkController_Lobby::OnNoticeMessage(const List<Any>& arguments) {
    if (!arguments.IsEmpty()) SendMessage(MessageID::Event_Net_NoticeMessage, arguments.First().To<String>());
}

// Wraps the pushed settings in a Packet_Setting that was never requested, so receivers can handle
// them like the answer to a packet.
void NetworkController_Lobby::OnSetting(const List<Any>& arguments) {
    if (arguments.IsEmpty()) return;
    const auto packet = New<Packet_Setting>();
    packet->SetResponseJsonText(Json::Write(arguments.First()));
    SendMessage(MessageID::Response_Net_UserDataUpdate, packet);
}

/// Without a code the player is put out all the same, with the general text.
void NetworkController_Lobby::OnKickoff(const List<Any>& arguments) {
    const auto ban = FirstOf(arguments).As<Map<String, Any>>();
    if (!ban) return;
    // A missing field counts as 0: {"punish_code":3} gives 3 and 0.
    InitMgr::OnSDKKickoff(ban.Get("punish_code").As<int>().value_or(0), ban.Get("unpunish_date").As<int>().value_or(0));
}
