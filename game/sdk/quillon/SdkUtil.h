#pragma once

#include "engine/object/Log.h"
#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

class SdkUtil {
public:
    static constexpr auto ZemraTag = "Quillon Zemra";

    /// Never none. What cannot be read is reported, and gives a blank record with the code `Unreadable`.
    template <class T>
    static Ref<T> ToObject(const String& json) {
        return ToObject(json, New<T>()).template As<T>();
    }
    static Ref<Object> ToObject(const String& json, const Ref<Object>& blank);

    /// An error of the callback is reported, and goes no further.
    template <class T>
    static void InvokeAction(const Reply<T>& callback, const Ref<T>& res) {
        try {
            callback(res);
        } catch (const Error& error) {
            Report(error);
        }
    }

    // These three take an error apart for a report.
    static void ExceptionReportFormat(const String& condition, const String& stackTrace, Out<String> name,
                                      Out<String> reason, Out<String> stack);
    static void ErrorReportFormat(const String& condition, const String& stackTrace, Out<String> name,
                                  Out<String> reason, Out<String> stack);
    /// All are none unless `args` holds an `Error`.
    static void SystemExceptionFormat(const Any& args, Out<String> name, Out<String> reason, Out<String> stack);

    /// Leaves out constructors and the inside of collections, and keeps a colon only before a line's number.
    static String StacktraceFormat(const String& stackTrace);

private:
    /// To `QuillonMgr::exceptionCallback`.
    static void Report(const Error& error);
};

} // namespace Quillon
