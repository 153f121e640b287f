#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/Execution.h"

namespace Sutrane::Core::Internal {

namespace {

bool IsError(const Any& object) {
    return IsInstance(object, TypeOf<Error>());
}

[[noreturn]] void Throw(const Any& error) {
    error.GetType()->GetOperations().raise(error.GetAddress());
    std::terminate();
}

/// A copy of the error, of its class and with its stack text, whose message begins with the places that it has left.
Any createVirtualMachineException(std::span<const std::string> placesFromWithin, const Any& error) {
    if (placesFromWithin.empty()) return error;
    const FieldInfo& message = *TypeOf<Error>().FindField("_message");
    const Any copy = Clone(error);
    message.Set(copy, fmt::format("{} {}", fmt::join(placesFromWithin.rbegin(), placesFromWithin.rend(), " "),
                                  message.Get(error).ToString()));
    return copy;
}

const ExceptionHandler* getExceptionHandler(const Body& body, const Any& error, int record) {
    for (const ExceptionHandler& handler : body.handlers) {
        const bool catches = handler.CatchType && IsInstance(error, *handler.CatchType);
        if (handler.Protects(record) && (catches || handler.HandlerType == ExceptionHandlerType::Finally))
            return &handler;
    }
    return nullptr;
}

} // namespace

/// As a struct of the nearest class that the registry knows.
Any Execution::BoxCurrentError() {
    try {
        throw;
    } catch (const Error& error) {
        return Types::FindNearest(typeid(error))->Box(&error);
    } catch (const std::exception& error) {
        return Error(error.what());
    }
}

Execution::Handling& Execution::GetHandling() {
    if (_handlings.empty() || _handlings.back().frame != _frame) _handlings.push_back({_frame});
    return _handlings.back();
}

void Execution::DropHandlingsAbove(const Frame* frame) {
    while (!_handlings.empty() && (!frame || _handlings.back().frame > frame)) _handlings.pop_back();
}

bool Execution::Raise(const Any& error) {
    if (!error.GetType()) throw NullReference();
    if (!IsError(error)) throw InvalidCast(fmt::format("{} is no error", error.GetType()->GetName()));
    _raised = error;
    return false;
}

bool Execution::EndFinally(int nextHandler) {
    Handling& handling = GetHandling();
    if (handling.leave == 0) return Raise(std::exchange(handling.unwinding, {}));
    const ExceptionHandler* next = nextHandler >= 0 ? &_frame->body->handlers[nextHandler] : nullptr;
    JumpToRecord(next && !next->Protects(handling.leave) ? next->HandlerStart : std::exchange(handling.leave, 0));
    return true;
}

/// Goes on in the nearest handler, or throws to the compiled caller.
void Execution::Unwind(const Any& error) {
    if (const auto wrapper = error.As<RuntimeException>(); wrapper && IsError(wrapper->Real)) {
        const std::string places[] = {Place(*_frame), Place(*_first)};
        Throw(createVirtualMachineException(std::span(places, _frame == _first ? 1 : 2), wrapper->Real));
    }
    for (std::vector<std::string> left;; --_frame) {
        if (const ExceptionHandler* handler = getExceptionHandler(*_frame->body, error, Record(*_frame)))
            return EnterHandler(*handler, createVirtualMachineException(left, error));
        left.push_back(Place(*_frame));
        if (_frame == _first) Throw(createVirtualMachineException(left, error));
    }
}

/// An error that enters a finally block ends a leave that was under way, or the block's end would swallow it.
void Execution::EnterHandler(const ExceptionHandler& handler, const Any& error) {
    Publish();
    DropHandlingsAbove(_frame);
    _stack.Release(_frame->slots + _frame->body->StackStart());
    Handling& handling = GetHandling();
    handling.caught = error;
    if (handler.HandlerType == ExceptionHandlerType::Catch) {
        Put(_frame->body->StackStart(), Slot::OfObject(error));
    } else {
        handling.unwinding = error;
        handling.leave = 0;
    }
    JumpToRecord(handler.HandlerStart);
}

std::string Execution::Place(const Frame& frame) const {
    return fmt::format("(mi: {}, pc: {})", frame.body - _machine.bodies.data(), Record(frame));
}

} // namespace Sutrane::Core::Internal
