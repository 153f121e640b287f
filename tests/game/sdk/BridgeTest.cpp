/*
 * Tests the bridge that exchanges JSON messages with the phone's native side, and the managers
 * built on it for switches, logs and error reports. Calls go out as texts that the tests compare
 * letter by letter, and answers come back through HandleMsgFromiOSNative, matched to their callers
 * by callback_id. What the callers hear is gathered in one list, so that a single comparison shows
 * order, repetition and silence. Events and work from other threads wait for the next frame, so
 * those tests step frames before they look.
 */
#include <gmock/gmock.h>

#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/types/Members.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/bridge/Loom.h"
#include "game/sdk/managers/ReportManagers.h"
#include "game/sdk/quillon/InvokeClassStaticMethodResult.h"
#include "game/sdk/quillon/ModuleManagers.h"
#include "game/sdk/quillon/SdkUtil.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Phone.h"

using namespace GantrelLib;
using Quillon::SdkUtil;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class Bridge : public testing::Test, protected Phone {
protected:
    Bridge() { native->Spoil("ask", StandInSdk::Fault::Silence); }

    // Turns each outcome into one line: the name with the data, with code and text, or with
    // "late".
    Ref<BridgeCallBack> Waiter(const String& name) {
        const auto waiter = New<BridgeCallBack>();
        waiter->OnSuccess = {nullptr, [=, this](const Any& data) { heard.push_back(name + " " + Json::Write(data)); }};
        waiter->OnFailed = {nullptr, [=, this](int code, const String& text) {
                                heard.push_back(Format("{0} {1} {2}", name, code, text));
                            }};
        waiter->OnTimeout = {nullptr, [=, this] { heard.push_back(name + " late"); }};
        return waiter;
    }

    /// Gives the call's id.
    Any Ask(const String& name, int64_t timeout = 0) {
        Gantrel::Call("ask", nullptr, Waiter(name), timeout);
        // The id is taken from the last text sent, so it has to be read before anything else goes
        // out.
        return Json::Parse(texts.Last()).As<Members>()["callback_id"];
    }

    // The rest is pasted in as raw JSON, which lets a test add several fields or break the message
    // on purpose.
    static void Answer(const Any& id, const String& rest) {
        Gantrel::HandleMsgFromiOSNative(Format(R"({{"source":1,"callback_id":{0},{1}}})", id, rest));
    }

    std::vector<std::string> heard;
};

} // namespace

TEST_F(Bridge, WritesEachKindOfMessageInItsForm) {
    // The message ids are taken from the clock, so stopping it at 42 makes the texts predictable.
    WallClock::Set(DateTime{42});
    Gantrel::Call("requestSDKInit", Members{{"name", "灯"}});
    ASSERT_EQ(texts.Count(), 1) << "this one does not ask the switch";
    EXPECT_EQ(
        texts.Last(),
        R"({"zemra_sdk_ver":1,"msg_id":42,"source":1,"type":0,"target":"requestSDKInit","param":{"name":"\u706F"}})");
    // A call without parameters leaves out "param" altogether, and this form has "type" before
    // "source". The comparison is of plain text, so the order of the fields counts.
    Gantrel::CallSync("now", nullptr);
    EXPECT_EQ(texts.Last(), R"({"zemra_sdk_ver":1,"msg_id":42,"type":0,"source":1,"target":"now"})");

    // A request for an unknown name is sent back with its own fields plus code 100, so that the
    // native side is not left waiting.
    Gantrel::HandleMsgFromiOSNative(R"({"msg_id":3,"source":2,"type":0,"target":"x","callback_id":9})");
    EXPECT_EQ(texts.Last(),
              R"({"zemra_sdk_ver":1,"msg_id":3,"source":2,"type":0,"target":"x","callback_id":9,"code":100,)"
              R"("failMsg":"There is No Api Named[x],Are you had registered?","data":null})");
    const auto echo = New<BridgeAPI>();
    echo->OnCallBridgeAPI = {
        nullptr, [](const Ref<GantrelContext>& context, const Any& param) { context->CallBackResult(param); }};
    Gantrel::RegisterAPI("x", echo);
    Gantrel::HandleMsgFromiOSNative(R"({"source":2,"target":"x","param":[1]})");
    EXPECT_THAT(texts.Last().Str(), testing::EndsWith(R"("code":0,"failMsg":null,"data":[1]})"));

    texts.Clear();
    Gantrel::RegisterEvent("tick");
    // Nobody on the native side listens yet, so this event is dropped. The message of type 1
    // subscribes, and only the second event is sent.
    Gantrel::SendEvent("tick", 1);
    Gantrel::HandleMsgFromiOSNative(R"({"source":2,"type":1,"target":"tick"})");
    Gantrel::SendEvent("tick", 2);
    EXPECT_THAT(
        texts,
        ElementsAre(
            R"({"zemra_sdk_ver":1,"msg_id":42,"type":3,"target":"tick","data":2,"code":0,"failMsg":null,"source":1})"));
}

TEST_F(Bridge, EachCallGetsItsOwnAnswerOnceAlsoWithinOneTick) {
    // The clock stands still, so both calls are made at the same instant and their ids must differ
    // all the same.
    WallClock::Set(DateTime::UtcNow());
    const Any first = Ask("first");
    const Any second = Ask("second");
    // An answer that cannot be read is logged and must not use up the caller, who still gets the
    // proper answer later.
    for (const char* broken : {R"("code":null)", R"("type":"0")", "}"}) {
        ExpectError("cannot be read");
        Answer(first, broken);
    }
    Answer(first, R"("type":1)");
    EXPECT_THAT(heard, IsEmpty());

    // The answers arrive in reverse order and still find their callers. Each caller is gone after
    // the first one, so the two that follow are not heard.
    Answer(second, R"("code":5,"failMsg":"no")");
    Answer(first, R"("data":{"a":1})");
    Answer(first, R"("data":2)");
    Answer(second, R"("data":2)");
    EXPECT_THAT(heard, ElementsAre("second 5 no", R"(first {"a":1})"));
}

TEST_F(Bridge, ASilentCallTimesOutButNotBecauseTheClockIsSet) {
    // Applies to calls that name no timeout of their own, such as the patient one.
    Gantrel::setCallBackTimeout(600'000);
    WallClock::Set(DateTime::UtcNow());
    const Any patient = Ask("patient");
    // The clock jumps a whole day ahead, far beyond the timeout. The patient call survives, so
    // waiting is not measured by this clock.
    WallClock::Advance(TimeSpan::FromDays(1));
    const Any hasty = Ask("hasty", 1);
    ASSERT_TRUE(StepWhileWaiting([&] { return !heard.empty(); }));
    // Comes after the timeout was reported and is therefore ignored.
    Answer(hasty, R"("data":1)");
    Answer(patient, R"("data":1)");
    EXPECT_THAT(heard, ElementsAre("hasty late", "patient 1"));
}

TEST_F(Bridge, AnEventHasOneListenerUntilThatLeaves) {
    Gantrel::Listen("tick", Waiter("old"));
    // Takes the place of the first listener, whereas the call with false below gives way to the
    // one already there.
    Gantrel::Listen("tick", Waiter("new"));
    Gantrel::Listen("tick", false, Waiter("shy"));
    native->Emit("tick", "1");
    native->Emit("tick", "2");
    EXPECT_THAT(heard, IsEmpty()) << "not before the next frame";
    StepFrames();
    native->Emit("tick", "3");
    // The third event was emitted but not yet delivered when the listener left, so it is lost.
    Gantrel::UnListen("tick");
    StepFrames();
    EXPECT_THAT(heard, ElementsAre("new 1", "new 2"));
}

TEST_F(Bridge, WhatIsSwitchedOffIsAnsweredAtOnceAndNotSentEvenIfThatIsTheLog) {
    // The answer is a JSON string that itself contains a JSON array, hence the two layers of
    // quotes.
    native->SetAnswer("requestGetExperiment", R"("[\"ask\", \"requestQLLog\", \"requestSDKInit\"]")");
    Quillon::QuillonMgr::instance()->Init();
    Quillon::SDKManagement::SDKReportManager::instance()->Init();
    Gantrel::Call("ask", nullptr, Waiter("call"));
    Gantrel::Listen("ask", Waiter("listen"));
    EXPECT_FALSE(Gantrel::CallSync("ask", nullptr));
    // The names are compared with their case, so this one is not switched off. The start of the
    // SDK goes out although it is on the list.
    Gantrel::Call("Ask");
    Gantrel::Call("requestSDKInit");
    EXPECT_THAT(heard, ElementsAre(R"(call {"code":-9999,"message":"method invalid"})", HasSubstr("-9999")));
    // The list is fetched once and then kept for all the calls above.
    EXPECT_EQ(CallsOf("requestGetExperiment").size(), 1u);
    EXPECT_EQ(Take(), "send Ask; send requestSDKInit");
}

TEST_F(Bridge, TheLoomRunsWhatAnyThreadQueuesInOrderAndOutlivesAnError) {
    Loom::Initialize();
    const auto say = [&](const char* word) { return Callback<void()>(nullptr, [=, this] { heard.push_back(word); }); };
    // Queued first but due only after half a second, so it comes last.
    Loom::QueueOnMainThread(say("delayed"), 0.5f);
    std::jthread([&] {
        TaskDispatch::RunOnMainThread(say("one"));
        Loom::QueueOnMainThread({nullptr, [&] {
                                     // Work queued while the queue is being run waits for the next
                                     // frame, which is why this is missing from the first
                                     // comparison.
                                     Loom::QueueOnMainThread(say("next frame"));
                                     throw Error("oops");
                                 }});
        // Must still run in the same frame, although the entry before it throws.
        Loom::QueueOnMainThread(say("two"));
    }).join();
    ExpectError("oops");
    StepFrames();
    EXPECT_THAT(heard, ElementsAre("one", "two"));
    StepSeconds(0.6f);
    EXPECT_THAT(heard, ElementsAre("one", "two", "next frame", "delayed"));
}

TEST_F(Bridge, LogLinesAreForwardedOnceAndErrorsAreReportedFirst) {
    Quillon::QuillonMgr::instance()->Init();
    const auto reports = Quillon::SDKManagement::SDKReportManager::instance();
    Gantrel::checkMethodEnable("any");
    // Before Init a report is dropped, and a second Init must not forward each line twice; the
    // single line taken below shows both.
    reports->SDKLogException("too", "early", "");
    reports->Init();
    reports->Init();
    Log::Warning("low");
    EXPECT_EQ(Take(), R"(send requestQLLog {level:0,content:low:\n})");

    // The report is sent before the log line, whose level is 1 for an error and 2 for an
    // exception. A text with "stack traceback:" is split there into reason and stack, and one that
    // begins with LuaException becomes the stack as a whole.
    const std::tuple<const char*, LogLevel, const char*> cases[] = {
        {"bad", LogLevel::Error, R"({name:Game Error,reason:bad,stack:bad:\nf}; send requestQLLog {level:1,)"},
        {"bad", LogLevel::Exception, "{name:Game Exception,reason:bad,stack:f}; send requestQLLog {level:2,"},
        {"nil stack traceback: g", LogLevel::Error, "{name:Lua Exception,reason:nil ,stack: g}"},
        {"LuaException: nil", LogLevel::Error, "{name:Lua Exception,reason:lua,stack:LuaException: nil}"},
    };
    for (const auto& [line, level, report] : cases) {
        reports->SDKRecordLog(line, "f", level);
        EXPECT_THAT(Take(), HasSubstr(report));
    }
}

TEST(SdkReports, AnErrorIsTakenApart) {
    using Formatter = void (*)(const String&, const String&, String&, String&, String&);
    const std::tuple<Formatter, const char*, const char*, const char*> cases[] = {
        {SdkUtil::ExceptionReportFormat, "Note: all is well", nullptr, "Zemra0|Note: all is well|Empty"},
        {SdkUtil::ExceptionReportFormat, "IOException: a: b\nc ", " A:B () (at x/Assets/A.lua:3)\n\nA..ctor\nC:D:7",
         "IOException|a: b\nc|A.B () (at /Assets/A.lua:3)\nC.D.7\n"},
        {SdkUtil::ErrorReportFormat, "Unhandled Exception: Io.Full: no room at A [0x00000] at B", "f",
         "Full|no room|f\nA\nB\n"},
        {SdkUtil::ErrorReportFormat, "Unhandled Exception: Io.: why", "f", "Zemra4|why|f\n"},
        {SdkUtil::ErrorReportFormat, "Unhandled Exception: LuaScriptException: a.lua stack traceback: [C] [D]", "",
         "LuaScriptException|a.lua |[C]\n[D]\n"},
    };
    // The same three strings serve all cases, so a formatter that failed to set one would show the
    // rest of the case before.
    String name, reason, stack;
    for (const auto& [format, condition, trace, expected] : cases) {
        format(condition, trace, name, reason, stack);
        EXPECT_EQ(name + "|" + reason + "|" + stack, expected);
    }
    SdkUtil::SystemExceptionFormat(FormatError("torn"), name, reason, stack);
    EXPECT_EQ(name + "|" + reason, "FormatError|torn");
}

TEST(SdkClasses, AreFoundAndCalledByName) {
    using Lookup = InvokeClassStaticMethodResult;
    std::vector<std::string> present;
    // Collects the checks by the ending of their names and calls each by name, as a caller without
    // the type would. The result lists those that return true.
    for (const MethodInfo& test : TypeOf<Quillon::QuillonMgr>().GetDeclaredMethods()) {
        if (!test.GetName().ends_with("Work")) continue;
        const auto call =
            Lookup::InvokeMethod("Quillon.QuillonMgr", nullptr, test.GetName(), nullptr, true, {}).First();
        if (call->Return == Any(true)) present.push_back(call->Method);
    }
    EXPECT_THAT(present,
                ElementsAre("IsAdjustWork", "IsPushWork", "IsShareWork", "IsForceUpgradeWork", "IsVexaMonitorWork"));
    EXPECT_FALSE(Lookup::existClass("Nimbla.IPayService"));
    // An unknown method is logged and gives an empty list instead of throwing.
    ExpectError("invoke method failed:Fly");
    EXPECT_TRUE(Lookup::InvokeMethod("Quillon.QuillonMgr", nullptr, "Fly", nullptr, true, {}).IsEmpty());
}
