/*
 * Builds the outcome that callbacks receive and renders it as a single line for the log.
 */
#include "game/sdk/nimbla/Result.h"

#include "engine/text/Format.h"

namespace Nimbla {

Result::Result(int errorCode, const String& message) : Error(errorCode), Message(message) {}

// The initialisers follow the order in which the members are declared, not that of the parameters.
// ExtraMessage2 is left at its default.
Result::Result(int errorCode, int extraCode1, int extraCode2, const String& message, const String& extraMessage)
    : Error(errorCode), Message(message), ExtraCode1(extraCode1), ExtraMessage1(extraMessage), ExtraCode2(extraCode2) {}

bool Result::IsSuccess() const {
    return Error == ErrorCode::Success;
}

String Result::ToString() const {
    return Format("ErrorCode:{0}, Message:{1}, ExtraCode1:{2}, ExtraCode2:{3},  ExtraMessage:{4} ", Error, Message,
                  ExtraCode1, ExtraCode2, ExtraMessage1);
}

} // namespace Nimbla
