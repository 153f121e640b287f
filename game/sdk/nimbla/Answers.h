#pragma once

#include "game/sdk/nimbla/GLog.h"
#include "game/sdk/nimbla/InnerTools.h"
#include "game/sdk/quillon/records/CallbackResult.h"

namespace Nimbla {

// What the services share in turning the native side's answers into their own.

/// A native code, and the service's code for it.
using CodePair = std::pair<int, int>;

/// 0 stays, and a code that is not listed becomes `otherwise`. The native code is kept as `ExtraCode1`.
Ref<Result> Translate(int code, const String& message, std::span<const CodePair> codes, int otherwise);

/// From the name of a field to that of its source, where the two differ by more than their case.
using Renames = std::initializer_list<std::pair<const char*, const char*>>;

/// A record or list of another type, filled field by field and all the way down. None stays none.
Any CopyAs(const TypeInfo& type, const Any& source, Renames renames);

template <class T>
auto CopyAs(const Any& source, Renames renames = {}) {
    return CopyAs(TypeOf<T>(), source, renames).template To<T>();
}

/// For a number that must be a member from `first` to `last`.
template <class Enum>
Enum Within(int number, Enum first, Enum last, Enum otherwise) {
    return int(first) <= number && number <= int(last) ? Enum(number) : otherwise;
}

/// Calls the game; an error of its callback is logged, and goes no further.
template <class Handler, class... Values>
void Tell(const Handler& callback, const Values&... values) {
    try {
        callback(values...);
    } catch (const Error& error) {
        GLog::LogException(error);
    }
}

/// Tells the callback an answer's result and these of its fields.
template <class Record, class Handler, class... Fields>
Quillon::Reply<Record> Forward(const Handler& callback, Fields... fields) {
    return {nullptr, [=](const Ref<Record>& answer) {
                Tell(callback, InnerTools::ConvertToResult(answer), (*answer).*fields...);
            }};
}

/// The same by way of `InnerTools::SafeInvoke`, for which a missing callback is an error. A field may be a function.
template <class Record, class Handler, class... Fields>
Quillon::Reply<Record> ForwardSafely(const Handler& callback, Fields... fields) {
    const auto forward = [=](const Ref<Record>& answer) {
        const auto action = New<AnswerAction>();
        action->answer = answer;
        if (callback)
            action->callback = {
                nullptr, [=] { callback(InnerTools::ConvertToResult(answer), std::invoke(fields, *answer)...); }};
        InnerTools::SafeInvoke(action, false);
    };
    return {nullptr, forward};
}

} // namespace Nimbla
