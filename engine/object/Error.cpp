#include "engine/object/Error.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <cstdlib>

#include "engine/object/Ref.h"

namespace {

constexpr int DeepestStack = 32;

std::string Demangle(const char* symbol) {
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : symbol;
}

/// Functions private to a source file have no name at run time; their offset is what addr2line takes.
std::string DescribeCall(void* returnAddress) {
    Dl_info place{};
    if (!dladdr(returnAddress, &place)) return fmt::format("{}", returnAddress);
    if (place.dli_sname) return Demangle(place.dli_sname);
    const std::string_view file = place.dli_fname;
    return fmt::format("{}+{:#x}", file.substr(file.rfind('/') + 1),
                       static_cast<char*>(returnAddress) - static_cast<char*>(place.dli_fbase));
}

std::string DescribeInner(const std::exception_ptr& inner) {
    try {
        std::rethrow_exception(inner);
    } catch (const Error& error) {
        return error.ToString();
    } catch (const std::exception& error) {
        return error.what();
    }
}

} // namespace

Error::Error(const String& message) : Error(message, nullptr) {}

Error::Error(const String& message, std::exception_ptr inner)
    : _message(message), _inner(std::move(inner)), _returnAddresses(DeepestStack) {
    _returnAddresses.resize(backtrace(_returnAddresses.data(), DeepestStack));
}

String Error::GetStackText() const {
    std::string text = _foreignCalls;
    for (void* address : _returnAddresses) {
        const std::string call = DescribeCall(address);
        if (!call.starts_with("Error::Error")) text += fmt::format("  at {}\n", call);
    }
    return text;
}

void Error::PrependStackText(const String& calls) {
    _foreignCalls = calls + (calls.Str().ends_with('\n') ? "" : "\n") + _foreignCalls;
}

String Error::ToString() const {
    const std::string text = fmt::format("{}: {}", Demangle(typeid(*this).name()), _message);
    return _inner ? text + " <- " + DescribeInner(_inner) : text;
}

void Internal::ThrowNullReference() {
    throw NullReference();
}
