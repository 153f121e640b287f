/*
 * Sends the game's packets to the server one at a time and turns each answer into messages for the
 * rest of the game. `OnMessage` queues a packet, `SendNextPacket` takes the first one when nothing
 * is under way, and `Serve` sees it through and asks for the next. In between, `HttpRequest` or
 * `LocalRequest` fetches the answer and `ResponseCallback` reports it by its status. The address
 * must be set before anything goes out over the network, which setting it does for packets that
 * waited. Maintenance and a lost connection stop the handling of further messages.
 */
#include "game/net/NetworkController.h"

#include "engine/device/Device.h"
#include "engine/net/HttpRequest.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/Settings.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/CryptoUtility.h"
#include "game/net/ErrorCode.h"
#include "game/net/SampleAnswers.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using namespace Network;

namespace {

constexpr int HttpOk = 200;
// Of the statuses that an answer can have, this is the only one that is tried again.
constexpr int HttpBadGateway = 502;
constexpr float RetrySeconds = 1;

// Version parts 1, 7 and 4 give "101007004": a leading 1, then two, three and three digits. A part
// that is no number counts as 0.
String VersionHeader() {
    const auto number = [](const String& text) { return Strings::ParseInt(text).value_or(0); };
    return Format("1{0:D2}{1:D3}{2:D3}", number(GameDefine::MainVersion), number(GameDefine::SubVersion),
                  number(GameDefine::PatchVersion));
}

/// The fields behind the first read "1.7.4 mirel=1". One that does not is passed over.
int ServerTypeOfThisVersion(const List<String>& fields) {
    for (int index = 1; index < fields.Count(); ++index) {
        const List<String> pair = Strings::Split(fields[index], "=");
        if (pair.Count() != 2 || pair[0] != GameDefine::Version) continue;
        // The first readable match wins, so a later field for the same version has no effect.
        // Without a match the live server is used.
        if (const std::optional<int> type = Strings::ParseInt(pair[1])) return *type;
    }
    return NetworkController::ServerType_Live;
}

} // namespace

String NetworkController::Server_Live() {
    return Settings::GameServer("live");
}

String NetworkController::Server_Beta() {
    return Settings::GameServer("beta");
}

String NetworkController::Server_Alpha() {
    return Settings::GameServer("alpha");
}

String NetworkController::ChooseAddress(const String& live, const String& beta, const String& alpha) {
    switch (GameDefine::Instance()->ServerType) {
    case ServerType_Alpha: return alpha;
    case ServerType_Beta: return beta;
    // A type that is neither alpha nor beta counts as live.
    default: return live;
    }
}

String NetworkController::GetVersionText() {
    const int type = GameDefine::Instance()->ServerType;
    // Version 1.7.4 reads "v1.7.4B" on beta, "v1.7.4A" on alpha and "v1.7.4" otherwise.
    return "v" + GameDefine::Version + (type == ServerType_Beta ? "B" : type == ServerType_Alpha ? "A" : "");
}

String NetworkController::UserID() {
    return SaveManager::GetString(SaveManager::Key::UserID);
}

String NetworkController::Credential() {
    return SaveManager::GetString(SaveManager::Key::Credential);
}

// Forgets the stored login. `ResponseCallback` does this for status 401 before it reports the
// error, so `ReportError` already looks at the credential after the removal.
void NetworkController::SoftResetUserId() {
    SaveManager::DeleteKey(SaveManager::Key::UserID);
    SaveManager::DeleteKey(SaveManager::Key::Credential);
}

void NetworkController::OnDestroyImpl() {
    // `Serve` runs apart from this component but uses its members, so it has to be stopped before
    // they are gone.
    ForgetPackets();
}

void NetworkController::AddMessageListener() {
    MessageListener::AddMessageListener();
    // Each message that `OnMessage` reacts to needs its place here, including the end of a scene
    // change, which is handled before the switch.
    AddListener({MessageID::Request_Net_Packet, MessageID::Response_Net_Packet, MessageID::Call_Net_ServerSetting,
                 MessageID::Call_Net_Error_PopupEnable, MessageID::Event_Net_UpdateServerURL,
                 MessageID::Event_Net_SetServerURL, MessageID::Event_Exception_NullReferenceException,
                 MessageID::Event_SceneChange_End, MessageID::Call_Scene_Reset});
}

void NetworkController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The scene that was told to show the maintenance may have been on its way out.
    if (_serverMaintenance && msgID == MessageID::Event_SceneChange_End) ShowMaintenance();
    // Maintenance, a lost connection or a reported null reference closes this gate for all the
    // cases below. The maintenance window above is outside it, so that it can be shown again.
    if (_serverMaintenance || _connectionLost || !_enable) return;

    switch (msgID) {
    case MessageID::Request_Net_Packet:
        // A logout does not wait for the first address: before that, there is no session to end.
        if (data.As<Packet_UserLogout>() && NetworkMode && _sereverAPIURL.IsEmpty()) break;
        if (const auto packet = data.As<Packet_Base>()) {
            // Input is held from the moment of queueing, not of sending. Paths that end without an
            // answer must release the packet themselves, as `Serve` and `LocalRequest` do.
            InputEventController::HoldForRequest(packet);
            _packetQueue.Add(packet);
            SendNextPacket();
        }
        break;
    case MessageID::Response_Net_Packet:
        // `_init` lets only the first answer after `AskForSetting` choose the server; later
        // settings do not move the game to another address.
        if (const auto setting = data.As<Packet_Setting>(); setting && !_init)
            ChooseServerType(setting->Response->client_custom_data);
        break;
    case MessageID::Call_Net_ServerSetting: AskForSetting(); break;
    // Data that holds no bool leaves the flag as it was.
    case MessageID::Call_Net_Error_PopupEnable: _errorPopupEnable = data.As<bool>().value_or(_errorPopupEnable); break;
    case MessageID::Event_Net_UpdateServerURL:
        SetServer(ChooseAddress(Server_Live(), Server_Beta(), Server_Alpha()));
        break;
    case MessageID::Event_Net_SetServerURL:
        SetServer(data.As<String>());
        LogManager::Log("NetCtrler.SetAPIUrl=" + _sereverAPIURL);
        break;
    case MessageID::Event_Exception_NullReferenceException: _enable = false; break;
    case MessageID::Call_Scene_Reset: ForgetPackets(); break;
    default: break;
    }
}

// The settings are asked of the live server, whatever type was chosen before. `_init` is cleared
// first so that the answer is accepted, and the address is set before the request so that it can
// go out.
void NetworkController::AskForSetting() {
    _init = false;
    SetServer(Server_Live());
    SendMessageImmediate(MessageID::Request_Net_Packet, New<Packet_Setting>());
}

// The text has fields parted by "#", as in "0#1.7.4=1", and `fields[0]` is read without a test, so
// the split must give at least one field.
void NetworkController::ChooseServerType(const String& customData) {
    _init = true;
    const List<String> fields = Strings::Split(customData, "#");
    // Both the server's flag and the mark saved on the device are needed. The type is then left
    // alone, and the address stays as it is until a message sets another.
    if (fields[0] == "1" && SaveManager::GetInt(SaveManager::Key::Developer) == 1)
        return SendMessage(MessageID::Call_Logo_ShowServerSelection);

    GameDefine::Instance()->ServerType = ServerTypeOfThisVersion(fields);
    if (!customData.IsEmpty()) LogManager::Log("NetworkController.OnMsg: Event_Net_UpdateServerURL 1");
    SendMessage(MessageID::Event_Net_UpdateServerURL);
}

void NetworkController::SetServer(const String& address) {
    // `HttpRequest` appends the packet's path directly behind this.
    _sereverAPIURL = address + "/api";
    // Packets may have been queued while there was no address, and nothing else would start them
    // now.
    SendNextPacket();
}

// Does nothing while a packet is under way, so it may be called after any change. An inactive
// object or a missing address leaves the queue untouched for the next call. `Serve` may end before
// `Tasks::Run` returns, and has then already asked for the next packet; the handle is stored only
// while its task runs, so it cannot replace that of the newer one.
void NetworkController::SendNextPacket() {
    if (!GetGameObject()->IsActiveInTree() || _packetQueue.IsEmpty() || _currentPacket) return;
    if (NetworkMode && _sereverAPIURL.IsEmpty()) return LogManager::LogError("URL NULL");

    // Set before the task starts, since `Serve` clears it at its end and this method tests it.
    _currentPacket = _packetQueue.First();
    _packetQueue.RemoveAt(0);
    // The token is filled in on sending, not on queueing, so a completion that waited behind its
    // own start still gets it. The exchange empties it, so each token goes out with one completion
    // only.
    if (const auto completion = _currentPacket.As<Packet_StageComplete>())
        completion->Request->token = std::exchange(_currentPlayStageToken, "");

    // Not a task of this component: that would stop, with its packet in flight, when the object is switched off.
    if (const TaskHandle serving = Tasks::Run(Serve(_currentPacket)); serving.IsRunning()) _serving = serving;
}

/// A request under way still reaches the server, but its answer must not reach the game that a reset begins anew.
void NetworkController::ForgetPackets() {
    // The task is stopped first, so that it cannot go on to report its answer or take another
    // packet.
    _serving.Stop();
    _currentPacket = nullptr;
    _packetQueue.Clear();
}

// The packet is taken by value because the coroutine outlives the call that started it and must
// keep it alive.
Task NetworkController::Serve(Ref<Packet_Base> packet) {
    try {
        co_await (NetworkMode ? HttpRequest(packet) : LocalRequest(packet));
    } catch (const std::exception& error) {
        Log::Exception(error);
        // The failure ends here. If it left the coroutine, `_currentPacket` would stay set and the
        // queue would stand still; and as no answer will be announced, the input has to be
        // released.
        InputEventController::Release(packet);
    }
    _currentPacket = nullptr;
    SendNextPacket();
}

Task NetworkController::HttpRequest(Ref<Packet_Base> packet) {
    const String url = _sereverAPIURL + packet->WebPath;
    // An attempt may have arrived and only its answer be lost. So the server must answer a repeated request from
    // memory, instead of doing it again.
    for (int attempt = 0; attempt < _kRetryCount; ++attempt) {
        // Each attempt gets a new request, with the same address but headers and body made afresh.
        const auto request = MakeRequest(url, packet);
        co_await request->Send();
        if (!request->HasAnswer()) {
            LogManager::Log(Format("NetworkError: err[{0}], url[{1}]", request->GetError(), url));
        } else if (request->GetStatus() != HttpBadGateway) {
            String message;
            const int status = ReadAnswer(request, packet, message);
            // Any status but 502 is final, even 500, and is reported without another attempt.
            // `message` is filled only for maintenance.
            ResponseCallback(status, packet, message);
            co_return;
        }
        // Reached after a missing answer or a 502. The wait also follows the last attempt, so
        // three attempts would take at least three seconds before the connection counts as lost.
        co_await RealSeconds(RetrySeconds);
    }
    ReportLostConnection();
}

Task NetworkController::LocalRequest(Ref<Packet_Base> packet) {
    // Waiting a frame keeps the answer from arriving inside the call that sent the packet, as with
    // a real server.
    co_await NextFrame();
    LogManager::Log_ServerRequest(
        Format("[LOCAL REQ] [{0}]{1}\n{2}", packet->WebRequest, packet->WebPath, packet->RequestJsonText()));
    const String answer = SampleAnswers::Find(packet->PacketID);
    // Without a sample no message is sent at all; only the input is released, and `Serve` goes on
    // to the next packet.
    if (answer.IsNone()) co_return InputEventController::Release(packet);
    packet->SetResponseJsonText(answer);
    ResponseCallback(ErrorCode::kSuccess, packet, nullptr);
}

Ref<HttpRequest> NetworkController::MakeRequest(const String& url, const Ref<Packet_Base>& packet) const {
    // The leading `::` names the engine's class, since inside this class `HttpRequest` is the
    // coroutine.
    const auto request = New<::HttpRequest>(packet->WebRequest, url);
    request->StallSeconds = INFINITY; // giving up would send again what may have arrived, and pay twice
    request->AddHeader("X-QX-id", UserID());
    request->AddHeader("X-QX-credential", Credential());
    request->AddHeader("X-QX-channel", "google");
    request->AddHeader("X-QX-version", VersionHeader());
    request->AddHeader("X-QX-os", Device::GetOperatingSystem());

    // A request without fields is sent with no body at all.
    if (const String json = packet->RequestJsonText(); json != "{}") {
        // The encrypted text is itself wrapped in a small JSON object, which is why the content
        // type is still JSON.
        const RequestBody_ body{CryptoUtility::Encrypt(json, Settings::BodyKey(), _encryptionIV)};
        request->SetBody(ToBytes(Json::Write(body)), "application/json");
    }
    return request;
}

// Joins two statuses into one. An HTTP status other than 200 and 503 is returned as it is and the
// body is not read. Otherwise the status in the body counts: HTTP 200 with -102 inside gives -102,
// which is also put into the packet. A 503 is read on because its body may bring a text for the
// player.
int NetworkController::ReadAnswer(const Ref<::HttpRequest>& answer, const Ref<Packet_Base>& packet,
                                  Out<String> message) {
    const int httpStatus = answer->GetStatus();
    if (httpStatus != HttpOk) LogManager::LogError(Format("HTTP status code: {0}/{0}", httpStatus));
    if (httpStatus != HttpOk && httpStatus != ErrorCode::kServerMaintenance) return httpStatus;

    // This stands until the body has been understood, so an `Error` while reading or deciphering
    // leaves it in force.
    int status = ErrorCode::kUnknownError;
    try {
        const auto body = Json::Read<ResponseBody_>(answer->GetText());
        if (body.status == ErrorCode::kServerMaintenance) message = ReadMaintenanceMessage(body.encrypted);
        if (body.status != ErrorCode::kSuccess) {
            status = body.status;
            if (httpStatus == HttpOk) LogManager::LogError(Format("[RES] Error:{0}", status));
        } else if (httpStatus == HttpOk) {
            packet->SetResponseJsonText(Decipher(body.encrypted));
            // Set only after the packet has taken the text, so that an answer it cannot read does
            // not count as a success.
            status = ErrorCode::kSuccess;
        }
    } catch (const Error& error) {
        LogManager::LogError(Format("[RES] Unreadable answer to {0}: {1}", packet->WebPath, error.GetMessage()));
    }
    if (httpStatus == HttpOk) packet->ResponseCode = status;
    return status;
}

String NetworkController::Decipher(const String& encrypted) const {
    // An answer may come without content; it then gives an empty text and nothing is deciphered.
    return encrypted.IsEmpty() ? "" : CryptoUtility::Decrypt(encrypted, Settings::BodyKey(), _encryptionIV);
}

/// None when there is no readable one: the maintenance is certain even so.
String NetworkController::ReadMaintenanceMessage(const String& encrypted) const {
    try {
        return Json::Parse(Decipher(encrypted)).As<Map<String, Any>>().Get("message").As<String>();
    } catch (const FormatError&) {
        // `ReportMaintenance` puts the game's own text in place of this one.
        return nullptr;
    }
}

void NetworkController::ResponseCallback(int status, const Ref<Packet_Base>& packet, const String& message) {
    if (status == ErrorCode::kUnauthorized) SoftResetUserId();
    // The codes named here have a reaction of their own; everything else, HTTP statuses such as
    // 429 and 500 included, goes to `ReportError`.
    switch (status) {
    case ErrorCode::kSuccess: return ReportSuccess(packet);
    case ErrorCode::kServerMaintenance: return ReportMaintenance(message);
    case ErrorCode::kNotEnoughPCash: return ReportLack(MessageID::Call_Popup_ShowDialog_LackPDiamond, packet);
    case ErrorCode::kNotEnoughHeart: return ReportLack(MessageID::Call_Popup_ShowDialog_LackHeart, packet);
    case ErrorCode::kNotEnoughCash: return ReportLack(MessageID::Call_Popup_ShowDialog_LackDiamond, packet);
    // No dialog is shown for this one, so the reaction is left to whoever listens for the error.
    case ErrorCode::kNameAlreadyTaken: return SendMessage(MessageID::Response_Net_Error, packet);
    default: return ReportError(status, packet);
    }
}

void NetworkController::ReportSuccess(const Ref<Packet_Base>& packet) {
    // Kept for the `Packet_StageComplete` that follows. A start without a stage clears an older
    // token.
    if (const auto start = packet.As<Packet_StageStart>())
        _currentPlayStageToken = start->Response->stage ? start->Response->stage->token : "";
    // Sent before the answer itself, so that the player's data can be brought up to date first.
    SendMessage(MessageID::Response_Net_UserDataUpdate, packet);
    SendMessage(MessageID::Response_Net_Packet, packet);
}

void NetworkController::ReportMaintenance(const String& message) {
    if (std::exchange(_serverMaintenance, true)) return; // the requests that were waiting get the same answer
    InputEventController::ClearWayForLastDialog();
    // Kept in a member because `OnMessage` shows the window again after a scene change.
    _maintenanceText = message.IsEmpty() ? TextManager::GetErrorText(ErrorCode::kServerMaintenance) : message;
    ShowMaintenance();
    SendMessageImmediate(MessageID::Event_Net_ServiceMaintenance);
}

void NetworkController::ShowMaintenance() const {
    OpenPopup(WindowUIName::Inspection, {{MessageID::Event_Inspection_SetInfo, _maintenanceText}}, Timing::AtOnce);
}

void NetworkController::ReportLack(MessageID dialog, const Ref<Packet_Base>& packet) {
    // The flag silences only the dialog. The error message is sent either way, so that the sender
    // of the packet learns of the refusal.
    if (_errorPopupEnable) SendMessageImmediate(dialog);
    SendMessage(MessageID::Response_Net_Error, packet);
}

void NetworkController::ReportError(int code, const Ref<Packet_Base>& packet) {
    // The text is set before the message goes out, so that listeners find it in the packet.
    packet->Error = ErrorCode::GetText(code);
    SendMessage(MessageID::Response_Net_Error, packet);
    // Nobody gets past the logo and the title without the server's settings.
    const bool endsGame = packet.As<Packet_Setting>() && Credential().IsEmpty();
    if (_errorPopupEnable) ErrorCode::ShowDialog(code, packet->Error, endsGame);
    LogManager::Log_ServerResponse(packet->Error);
}

void NetworkController::ReportLostConnection() {
    // Whatever waits or comes later may build on the request that is lost.
    _connectionLost = true;
    // `Serve` asks for the next packet as soon as this returns, and must find none.
    _packetQueue.Clear();
    InputEventController::ClearWayForLastDialog();

    const auto dialog = New<Msg_Popup>();
    dialog->Text = TextManager::GetText("ui_check_network");
    dialog->YesText = TextManager::GetText("ui_ok");
    dialog->NoText = TextManager::GetText("ui_cancel");
    // Both arguments are ignored: however the dialog is answered, the game quits.
    dialog->CallBack = {nullptr, [](bool, int) { GameUtil::ApplicationQuit(); }};
    SendMessage(MessageID::Call_Popup_ShowDialog_OK, dialog);
}
