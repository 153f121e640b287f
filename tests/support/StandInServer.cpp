/*
 * Runs the game server as a child process and steers it through HTTP calls below "/control/". Each
 * public call writes a small JSON body, and `Control` posts it, waits for the answer and gives it
 * back parsed, or throws. The readers then pick what they need out of the untyped JSON with
 * `Member`. Nothing is cached here, so each reading shows the server's state at that moment.
 */
#include "tests/support/StandInServer.h"

#include <curl/curl.h>

#include <charconv>
#include <memory>
#include <sstream>

#include "engine/object/Error.h"
#include "engine/types/Json.h"

namespace {

using JsonRecord = Map<String, Any>;

// Indexed by `Fault::Kind`, so the order must stay that of the enum: `BadGateway` is 2 and finds
// the third name.
constexpr const char* FaultNames[] = {"Closed",      "CutShort", "BadGateway", "Unavailable", "HalfBody",
                                      "WrongCipher", "Code",     "HttpStatus", "Delay"};

// The caller's options go last, behind the fixed ones, so "--content" can stand in the command
// twice.
std::vector<std::string> MakeCommand(const std::vector<std::string>& options) {
    std::vector<std::string> command = {"node",      SOURCE_FOLDER "/demo/server/main.js",       "--port=0", "--seed=1",
                                        "--control", "--content=" BUILD_FOLDER "/content/served"};
    command.insert(command.end(), options.begin(), options.end());
    return command;
}

// The result brings its own quotation marks and escapes, which is why the JSON patterns below have
// none around these places.
std::string Quote(const std::string& text) {
    return Json::Write(String(text)).Str();
}

// Goes one step down. In a record the name is a key; in a list it is an index, and a name that is
// no number leaves -1 and finds nothing. Thus "1" means the key "1" in a record but the second
// element in a list. A value of any other type has no members and gives none.
Any Member(const Any& value, const std::string& name) {
    if (value.Is<JsonRecord>()) {
        const auto record = value.To<JsonRecord>();
        return record.ContainsKey(name) ? record[name] : Any();
    }
    int index = -1;
    std::from_chars(name.data(), name.data() + name.size(), index);
    if (!value.Is<List<Any>>() || index < 0 || index >= value.To<List<Any>>().Count()) return {};
    return value.To<List<Any>>()[index];
}

// The callback through which libcurl hands over the body, in one or more pieces. Its second
// argument is always 1, so `count` is the number of bytes; returning any other number would abort
// the transfer.
size_t Append(char* bytes, size_t, size_t count, void* text) {
    static_cast<std::string*>(text)->append(bytes, count);
    return count;
}

} // namespace

StandInServer::StandInServer(const std::vector<std::string>& options) : _server(MakeCommand(options)) {}

Any StandInServer::GetPlayer(const std::string& path, const std::string& userId) const {
    Any value = Control("player", fmt::format(R"({{"id":{}}})", Quote(userId)));
    std::istringstream names(path);
    // "heroes/1/level" takes three steps, and an empty path none, which leaves the whole player.
    // Once a step finds nothing, the later ones stay at none.
    for (std::string name; std::getline(names, name, '/');) value = Member(value, name);
    return value;
}

int StandInServer::GetNumber(const std::string& path, const std::string& userId) const {
    const Any value = GetPlayer(path, userId);
    return value.IsNone() ? 0 : value.To<int>();
}

void StandInServer::ChangePlayer(const std::string& changes, const std::string& userId) {
    // The changes go in as they are, not quoted, so they must be valid JSON themselves.
    Control("change-player", fmt::format(R"({{"id":{},"changes":{}}})", Quote(userId), changes));
}

void StandInServer::ChangeNewPlayers(const std::string& changes) {
    Control("change-new-players", fmt::format(R"({{"changes":{}}})", changes));
}

void StandInServer::ChangeSettings(const std::string& changes) {
    Control("change-settings", fmt::format(R"({{"changes":{}}})", changes));
}

void StandInServer::SkipTime(int seconds) {
    Control("skip-time", fmt::format(R"({{"seconds":{}}})", seconds));
}

void StandInServer::Push(const std::string& event, const std::string& values) {
    Control("push", fmt::format(R"({{"event":{},"values":{}}})", Quote(event), values));
}

int StandInServer::CountLobbyConnections() const {
    return Control("sockets").To<int>();
}

std::vector<StandInServer::Request> StandInServer::GetRequests(const std::string& path) const {
    std::vector<Request> requests;
    for (const Any& entry : Control("requests").To<List<Any>>()) {
        Request request{.method = Member(entry, "method").To<String>().Str(),
                        .path = Member(entry, "path").To<String>().Str(),
                        .body = Member(entry, "body")};
        // Headers and code can be absent from an entry; the request then keeps its empty map and
        // its empty optional.
        if (const Any headers = Member(entry, "headers"); !headers.IsNone()) request.headers = headers.To<JsonRecord>();
        if (const Any code = Member(entry, "code"); !code.IsNone()) request.code = code.To<int>();
        // The path must match in full: "/user" does not find "/user/login".
        if (path.empty() || request.path == path) requests.push_back(request);
    }
    return requests;
}

void StandInServer::InjectFault(const std::string& path, const Fault& fault) {
    Control("fault",
            fmt::format(R"({{"path":{},"kind":"{}","count":{},"applied":{},"status":{},"seconds":{}}})", Quote(path),
                        FaultNames[fault.kind], fault.count, fault.applied, fault.status, fault.seconds));
}

// Not through `HttpRequest`: waiting for that would move the client's own requests on, between two frames.
Any StandInServer::Control(const std::string& action, const std::string& json) const {
    // The handle is freed on every way out, also when the call throws below.
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    std::string answer;
    curl_easy_setopt(curl.get(), CURLOPT_URL, _server.GetUrl("/control/" + action).c_str());
    curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, 30L);
    // This makes the request a POST. libcurl keeps only the pointer, so `json` has to outlive the
    // transfer.
    curl_easy_setopt(curl.get(), CURLOPT_POSTFIELDS, json.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, Append);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &answer);

    long status = 0;
    const CURLcode result = curl_easy_perform(curl.get());
    curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
    // Without a complete exchange there may be no useful body, so libcurl's own description takes
    // its place in the error. Otherwise the error quotes what the server wrote.
    if (result != CURLE_OK) answer = curl_easy_strerror(result);
    if (result != CURLE_OK || status != 200) throw Error(fmt::format("The server failed at {}: {}", action, answer));
    return Json::Parse(answer);
}
