/*
 * Turns JSON answers into records and breaks error text into a name, a reason and a stack for a
 * report. A failed parse goes through Report to the exception callback, and the caller still gets
 * a record. The three format methods differ in where the parts come from, but all send their stack
 * through StacktraceFormat. No state is kept here; the callback is looked up at each report.
 */
#include "game/sdk/quillon/SdkUtil.h"

#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/sdk/quillon/ModuleManagers.h"

namespace Quillon {

namespace {

/// Splits "Name: detail". The name is the first word, up to its last colon.
bool SplitAtName(const String& text, String& name, String& detail) {
    // Searching back from the first blank keeps colons inside the name: "A::B: bad: x" gives
    // "A::B" and "bad: x". On failure the outputs are untouched, so callers can set defaults
    // first.
    const std::string& whole = text.Str();
    const size_t colon = whole.rfind(':', whole.find_first_of(" \t\r\n"));
    if (colon == whole.npos || colon == 0) return false;
    name = whole.substr(0, colon);
    detail = Strings::Trim(whole.substr(colon + 1));
    return true;
}

String WithoutNamespace(const std::string& name) {
    const size_t dot = name.rfind('.');
    return dot == name.npos || dot == 0 ? name : name.substr(dot + 1);
}

// "Foo:Bar() (at /home/x/Assets/A.cs:12)" becomes "Foo.Bar() (at /Assets/A.cs:12)". Unless both
// marks are found past the first character, every colon becomes a dot.
String FormatFrame(const String& line) {
    const int at = Strings::IndexOf(line, "(at");
    const int path = Strings::IndexOf(Strings::ToLower(line), "/assets/");
    if (at < 1 || path < 1) return Strings::Replace(line, ":", ".");
    return Strings::Replace(Strings::Left(line, at), ":", ".") + "(at " + Strings::Substring(line, path);
}

/// A plain number would stay at 0, which is success.
bool HasEmptyCode(const String& json) {
    const auto members = Json::Parse(json).As<Map<String, Any>>();
    return members.ContainsKey("code") && !members["code"];
}

} // namespace

Ref<Object> SdkUtil::ToObject(const String& json, const Ref<Object>& blank) {
    try {
        // Filling a fresh record keeps a half-read answer out of `blank`, which is what the caller
        // gets on failure.
        const Ref<Object> record = blank->GetType().Create().AsObject();
        Json::Fill(json, record);
        if (HasEmptyCode(json)) throw FormatError("The answer's code is null");
        return record;
    } catch (const Error& error) {
        Report(error);
        if (const auto answer = blank.As<CallbackResult>()) {
            answer->code = CallbackResult::Unreadable;
            answer->message = "unreadable answer";
        }
        return blank;
    }
}

// With no callback set, the error is dropped.
void SdkUtil::Report(const Error& error) {
    if (const auto receiver = QuillonMgr::instance()->exceptionCallback)
        receiver->onQLExceptionCallback(New<QLExeption>(error));
}

void SdkUtil::ExceptionReportFormat(const String& condition, const String& stackTrace, Out<String> name,
                                    Out<String> reason, Out<String> stack) {
    name = "Zemra0";
    reason = condition;
    if (Strings::Contains(condition, "Exception")) SplitAtName(condition, name, reason);
    stack = StacktraceFormat(stackTrace);
}

void SdkUtil::ErrorReportFormat(const String& condition, const String& stackTrace, Out<String> name, Out<String> reason,
                                Out<String> stack) {
    const String opening = "Unhandled Exception:";
    const String traceback = "stack traceback:";
    String frames = stackTrace;
    String detail;
    // Stays empty unless a name is found, and the last step then puts in "Zemra4".
    name = nullptr;
    reason = condition;

    if (condition.Str().starts_with(opening.Str()) &&
        SplitAtName(Strings::Trim(Strings::Substring(condition, opening.Length())), name, detail)) {
        name = WithoutNamespace(name.Str());
        reason = detail;
        // "bad at A.B () at C.D ()" gives the reason "bad" and the frames "A.B ()" and "C.D ()",
        // added after those passed in.
        if (const int at = Strings::IndexOf(detail, " at "); at > 0) {
            reason = Strings::Left(detail, at);
            String calls = Strings::Replace(Strings::Substring(detail, at + 3), " at ", "\n");
            for (const char* noise : {"in <filename unknown>:0", "[0x00000]"})
                calls = Strings::Replace(calls, noise, "");
            frames += "\n" + Strings::Trim(calls);
        }
        const bool isScript = name == "LuaScriptException" && Strings::Contains(detail, ".lua");
        // Searches the full detail again, so for scripts this reason replaces the one set above.
        if (const int at = Strings::IndexOf(detail, traceback); isScript && at > 0) {
            reason = Strings::Left(detail, at);
            frames += "\n" + Strings::Trim(
                                 Strings::Replace(Strings::Substring(detail, at + traceback.Length()), " [", " \n["));
        }
    }
    if (name.IsEmpty()) name = "Zemra4";
    stack = StacktraceFormat(frames);
}

void SdkUtil::SystemExceptionFormat(const Any& args, Out<String> name, Out<String> reason, Out<String> stack) {
    name = reason = stack = nullptr;
    // The type check is what makes the cast below valid; derived errors pass too.
    if (!args || !args.GetType()->IsA(TypeOf<Error>())) return;
    const auto& error = *static_cast<const Error*>(args.GetAddress());
    name = args.GetType()->GetName();
    reason = error.GetMessage();
    // Done first because FormatFrame would turn "A::B" into "A..B".
    stack = StacktraceFormat(Strings::Replace(error.GetStackText(), "::", "."));
}

String SdkUtil::StacktraceFormat(const String& stackTrace) {
    // Only empty input gives "Empty"; a trace whose lines are all left out gives an empty string.
    if (stackTrace.IsEmpty()) return "Empty";
    String frames = "";
    for (const String& written : Strings::Split(stackTrace, "\n")) {
        const std::string line = Strings::Trim(written);
        const bool isNoise = line.starts_with("System.Collections.Generic.") || line.starts_with("ShimEnumerator") ||
                             Strings::Contains(line, "..ctor");
        if (!line.empty() && !isNoise) frames += FormatFrame(line) + "\n";
    }
    return frames;
}

} // namespace Quillon
