/*
 * Answers the game's bridge messages as a publisher's SDK would, with sheets for the player and
 * orders sent to a server. HandleCall is registered with NativeCode and passes texts to
 * HandleMessage or HandleSyncMessage; Perform carries out the method and Answer sends the result
 * back as JSON, to an event's subscribers or to a callback id. Faults and preset answers are
 * looked up before the built-in behaviour. Login, purchases, refusals and web pages answer only
 * after their sheet has closed, so replies can arrive in another order than the calls.
 */
#include "demo/native/StandInSdk.h"

#include "demo/native/Sheet.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/NativeCode.h"
#include "engine/files/Cipher.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/RunInstance.h"
#include "engine/types/Json.h"

namespace {

using Members = Map<String, Any>;

// The order matters, since the numbers 0 to 3 are what the messages carry as their type.
enum Type { Call, Listen, Unlisten, Occurrence };

constexpr int Unsupported = 100;
// The synchronous failure in HandleSyncMessage spells out the same 5 in its text, so the two have
// to change together.
constexpr int Spoilt = 5;

constexpr auto Done = R"({"code": 0})";
constexpr auto User = R"({"userId": "1", "userType": 1, "isGuest": true})";

/// The calls that are answered by an event, since the player has a say in them.
constexpr std::pair<const char*, const char*> Events[] = {
    {"requestLogin", "requestLoginResult"},
    {"requestBind", "requestBindResult"},
    {"requestPay", "requestBuyProductResult"},
    {"requestShowWebViewWithCallbackController", "requestExitResult"},
    {"requestShareContent", "requestShareContentResult"},
};

/// The synchronous calls whose value never changes.
constexpr std::pair<const char*, const char*> Values[] = {
    {"requestRegisterExperiment", "true"}, {"requestGetExperiment", R"("[]")"},   {"getChannel", R"("stand-in")"},
    {"getChannelOp", R"("stand-in")"},     {"getNimblaVersion", R"("2.10.0.0")"}, {"requestBind", "0"},
};

/// By their place: before the login, or on the lobby's board, which shows the last one first.
constexpr std::pair<int, const char*> Bulletins[] = {
    {6,
     "<h2>Welcome, traveller</h2><p>The lanterns are lit and the village is waiting for you.</p><p>Touch the title "
     "to <b>sign in</b>. The village remembers its guests, so on this device you always go on where you left off.</p>"
     "<p>Later news is pinned to the <b>board</b> in the village square.</p>"},
    {10, "<h2>The store is open</h2><p>Everything in it is <b>free</b> here, whatever the price on the shelf says.</p>"
         "<ul><li>What you buy waits in the shop's <b>locker</b> until you collect it.<li>The first purchase of each "
         "pack of diamonds counts twice.<li>Some bundles can be had only once.</ul>"},
    {10,
     "<h2>News from the village</h2><ul><li>The <b>pedlar</b> has new wares every four hours.<li>The <b>caverns</b> "
     "are open to all who dare.<li>The <b>guilds</b> are looking for members.<li>One <b>calling</b> a day is on the "
     "house.</ul><p>Close this note to read the next.</p>"},
};

// A key without a row gives a null String, which callers test with IsNone or pass on as a missing
// event name.
String Find(std::span<const std::pair<const char*, const char*>> table, const String& key) {
    const auto row = std::ranges::find_if(table, [&](const auto& row) { return key == row.first; });
    return row == table.end() ? nullptr : row->second;
}

Any Member(const Any& object, const String& key) {
    return object.As<Members>().Get(key);
}

// Nothing is stored: the same device secret gives the same token in every run. Credit sends the
// very token that Login hands to the game, which ties an order to the account.
String Token() {
    return Md5Hex(ToBytes("account of " + Device::GetSecret()));
}

String OpenId() {
    return Md5Hex(ToBytes("open id of " + Device::GetUniqueId()));
}

// The doubled braces are fmt's way to write a single one. User is inserted as an argument, so its
// own braces stay as they are.
String Login() {
    return fmt::format(R"({{"code": 0, "token": "{}", "sdkOpenId": "{}", "userInfo": {}}})", Token(), OpenId(), User);
}

// The code and message are set after the details have been given, so they have the last word on
// those two keys.
String Refusal(int code, const String& message, const Members& details = {}) {
    details.Set("code", code);
    details.Set("message", message);
    return Json::Write(details);
}

String BulletinsOf(const Any& scene) {
    const List<Members> items;
    // Scene 10 yields the second and third bulletins in table order, scene 6 the first one.
    // Another scene gives an empty list, still with code 0.
    for (const auto& [place, html] : Bulletins)
        if (scene == Any(place))
            items.Add({{"scene", place}, {"content", html}, {"expireTime", std::numeric_limits<int64_t>::max()}});
    return fmt::format(R"({{"code": 0, "bulletin": {{"bulletinItems": {}}}}})", Json::Write(items));
}

// Asks for the instance on each call instead of keeping one, because the registration outlasts a
// run and the instance does not. An asynchronous message returns null here and gets its reply
// through Answer.
String HandleCall(const String& method, const String& text) {
    if (method == "handleMsgFromZemraSync") return StandInSdk::Instance()->HandleSyncMessage(text);
    if (method != "handleMsgFromZemra") throw MissingMember("The SDK has no method " + method);
    StandInSdk::Instance()->HandleMessage(text);
    return nullptr;
}

// Registers the class during static initialization. The comma operator gives the variable a value,
// as a call needs some declaration to stand in at namespace scope.
[[maybe_unused]] const bool provided =
    (NativeCode::Provide("com.veltora.gantrel.Gantrel", {nullptr, HandleCall}), true);

} // namespace

Ref<StandInSdk> StandInSdk::Instance() {
    return RunInstance<StandInSdk>();
}

void StandInSdk::Spoil(const String& method, Fault fault) {
    _faults.Set(method, fault);
}

// Removes the fault because Perform and HandleSyncMessage look at faults first and would never
// reach the answer. Spoil needs no such step.
void StandInSdk::SetAnswer(const String& method, const String& json) {
    _faults.Remove(method);
    _answers.Set(method, json);
}

// The caller has no callback id, so without a subscription Answer has nowhere to send the event
// and drops it.
void StandInSdk::Emit(const String& event, const String& json) {
    Answer({.event = event}, json);
}

void StandInSdk::HandleMessage(const String& text) {
    // Raised before parsing, so listeners also get the messages that the source check below turns
    // away.
    Heard(text);
    const Any message = Json::Parse(text);
    if (Member(message, "source") != Any(1)) return;
    const String target = Member(message, "target").ToString();
    const int type = Member(message, "type").To<int>();
    // Listening removes the old entry before adding a new one. Two Listen messages for one target
    // thus leave one entry, and a single Unlisten ends it.
    if (type == Listen || type == Unlisten) _subscriptions.Remove(target);
    if (type == Listen) _subscriptions.Add(target);
    if (type == Call) Perform(target, Member(message, "param"), {Find(Events, target), Member(message, "callback_id")});
}

String StandInSdk::HandleSyncMessage(const String& text) {
    Heard(text);
    const String method = Member(Json::Parse(text), "target").ToString();
    // A method from the Events table does its work here as well. A synchronous requestBind opens
    // its sheet and returns the value 0 at once, while the outcome follows as requestBindResult.
    if (const String event = Find(Events, method); !event.IsNone()) Perform(method, nullptr, {.event = event});
    if (const Fault* fault = _faults.Find(method))
        return *fault == Fault::Silence    ? ""
               : *fault == Fault::Nonsense ? "<html>"
                                           : R"({"code": 5, "failMsg": "spoilt"})";
    // The value is spliced in unquoted, so ValueOf must return JSON text. After a login,
    // requestLoginState gives {"code": 0, "value": true}.
    return fmt::format(R"({{"code": 0, "value": {}}})", ValueOf(method));
}

// Before the login, requestSdkOpenId and getLoginResultSync pass their conditions by, find no row
// in Values and end as the JSON word null.
String StandInSdk::ValueOf(const String& method) {
    if (_answers.ContainsKey(method)) return _answers[method];
    if (method == "requestDeviceId") return Json::Write(Device::GetUniqueId());
    if (method == "requestLoginState") return Json::Write(_loggedIn);
    if (method == "requestSdkOpenId" && _loggedIn) return Json::Write(OpenId());
    if (method == "getLoginResultSync" && _loggedIn) return Login();
    const String value = Find(Values, method);
    return value.IsNone() ? "null" : value;
}

// A fault or a preset answer returns before the built-in behaviour. A preset answer for
// requestLogin or requestLogout therefore leaves _loggedIn as it was.
void StandInSdk::Perform(const String& method, const Any& param, const Caller& caller) {
    if (const Fault* fault = _faults.Find(method)) {
        if (*fault == Fault::Failure) Answer(caller, Refusal(Spoilt, "spoilt"), Spoilt);
        // This has to be valid JSON, because Answer parses the data before it sends it. The
        // synchronous road can return text that is no JSON at all.
        if (*fault == Fault::Nonsense) Answer(caller, R"({"code": "fine"})");
        return;
    }
    if (_answers.ContainsKey(method)) return Answer(caller, _answers[method]);

    const Any data = Member(param, "data");
    if (method == "requestLogout") _loggedIn = false;
    if (method == "requestSDKInit" || method == "checkUpgrade" || method == "requestLogout")
        return Answer(caller, Done);
    if (method == "requestBulletins") return Answer(caller, BulletinsOf(Member(data, "scene")));
    if (method == "requestLogin") return LogIn(caller);
    if (method == "requestPay") return Sell(Member(data, "productId").ToString(), caller);
    if (method == "requestBind")
        return Decline("Link an account", "The stand-in knows no other platform to link this account to.", -1304,
                       caller);
    if (method == "requestShareContent")
        return Decline("Share", "The stand-in knows no app to share with.", 1001, caller);
    if (method.Str().starts_with("requestShowWebView")) {
        // The caller is captured by value: the sheet closes long after Perform has returned, when
        // the Caller it was given is gone.
        const auto closed = [this, caller](bool) { Answer(caller, Done); };
        return Sheet::Browse(Member(data, "title").ToString(), Member(data, "url").ToString(), {this, closed});
    }
    // The code goes out twice, in the data and as the bridge's own. An event message carries only
    // the data, so the refusal must hold it too.
    Answer(caller, Refusal(Unsupported, "the stand-in cannot do that"), Unsupported);
}

// The subscription is looked up when the answer is sent, not when the call came in. If the game
// unsubscribes while a sheet is open, the answer goes to the callback id, if there is one. An
// unsupported call with a callback gets source 1, type 0, code 100 and a failMsg taken from the
// data's message.
void StandInSdk::Answer(const Caller& caller, const String& json, int code) {
    Members message{{"native_sdk_ver", 1}, {"data", Json::Parse(json)}};
    if (_subscriptions.Contains(caller.event)) {
        message.Add("source", 2);
        message.Add("type", int(Occurrence));
        message.Add("target", caller.event);
    } else if (caller.callbackId) {
        message.Add("source", 1);
        message.Add("type", int(Call));
        message.Add("callback_id", caller.callbackId);
        message.Add("code", code);
        if (code != 0) message.Add("failMsg", Member(message["data"], "message"));
    } else {
        return;
    }
    NativeCode::SendToObject("Gantrel", "HandleMsgFromNative", Json::Write(message));
}

void StandInSdk::Decline(const String& title, const String& reason, int code, const Caller& caller) {
    // Either way of closing leads to the refusal. Its code stands in the data alone; the bridge's
    // own code stays 0.
    Sheet::Tell(title, reason, {this, [=, this](bool) { Answer(caller, Refusal(code, reason)); }});
}

void StandInSdk::LogIn(const Caller& caller) {
    const auto closed = [this, caller](bool agreed) {
        // Or-ing keeps an earlier login: a player who is signed in and dismisses a second question
        // gets code -1 but stays signed in.
        _loggedIn |= agreed;
        Answer(caller, agreed ? Login() : Refusal(-1, "cancelled"));
    };
    Sheet::Ask("Sign in",
               "This stands in for the publisher's account service. It has one guest account for this device.",
               "Play as guest", {this, closed});
}

void StandInSdk::Sell(const String& productId, const Caller& caller) {
    const auto closed = [this, productId, caller](bool agreed) {
        if (agreed) Tasks::Run(Credit(productId, caller));
        else Answer(caller, Refusal(206, "cancelled", {{"productId", productId}}));
    };
    Sheet::Ask("Test purchase", "Product: " + productId + "\nThis is no real store. No money is charged.",
               "Take for free", {this, closed});
}

// The parameters are taken by value so that they live in the coroutine's frame. References could
// dangle once it is suspended at co_await.
Task StandInSdk::Credit(String productId, Caller caller) {
    const auto request =
        New<HttpRequest>("POST", Application::GetSetting("server", "http://127.0.0.1:7307") + "/publisher/orders");
    request->SetBody(ToBytes(Json::Write(Members{{"token", Token()}, {"productId", productId}})), "application/json");
    co_await request->Send();

    // Stays empty when the reply is no JSON, and the game then gets code 203 instead of an order.
    Any orderId;
    try {
        orderId = Member(Json::Parse(request->GetText()), "orderId");
    } catch (const FormatError&) {}
    Answer(caller, orderId ? Json::Write(Members{{"code", 0}, {"orderId", orderId}, {"productId", productId}})
                           : Refusal(203, "the server has not credited it", {{"productId", productId}}));
}
