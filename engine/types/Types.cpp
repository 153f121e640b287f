/*
 * Calls methods and callbacks whose signatures are known only at run time, with boxed values. A
 * call by name collects the overloads from the type, adds up a conversion cost for each and
 * invokes the cheapest. Callbacks go both ways: `MakeCallback` wraps a function on boxed values as
 * a callback of a given type, and `InvokeCallback` unboxes values to call one.
 */
#include "engine/types/Types.h"

#include "engine/types/Arguments.h"

namespace {

// A cost from here on means that the method cannot take the arguments. Real sums have to stay
// below it.
constexpr int Unfit = 1'000'000;

// The sum over all parameters. An `out` parameter costs nothing, whatever is given for it, and a
// left-out argument costs 1 if there is a default. One Int32 for (Int32, Single with a default)
// costs 0 + 1 = 1.
int CallCost(const MethodInfo& method, std::span<const Any> arguments) {
    const std::span<const ParameterInfo> parameters = method.GetParameters();
    if (arguments.size() > parameters.size()) return Unfit;
    int cost = 0;
    for (size_t i = 0; i < parameters.size() && cost < Unfit; ++i) {
        if (parameters[i].out) continue;
        if (i < arguments.size()) cost += ConversionCost(arguments[i], *parameters[i].type).value_or(Unfit);
        else cost += parameters[i].defaultValue ? 1 : Unfit;
    }
    return cost;
}

Any Call(const TypeInfo& type, const Any& self, std::string_view name, std::span<Any> arguments) {
    std::vector<const MethodInfo*> overloads = type.FindMethods(name);
    // Without an object, instance methods must go before the choice, or one could win over a
    // static method that can be called.
    if (!self.GetType()) std::erase_if(overloads, [](const MethodInfo* method) { return !method->IsStatic(); });
    if (const MethodInfo* method = ChooseOverload(overloads, arguments)) return method->Invoke(self, arguments);

    std::vector<std::string> given;
    for (const Any& argument : arguments) given.push_back(argument.GetType() ? argument.GetType()->GetName() : "none");
    throw MissingMember(fmt::format("{} has no method {}({})", type.GetFullName(), name, fmt::join(given, ", ")));
}

class BoxingBody final : public CallbackBody {
public:
    BoxingBody(const TypeInfo& type, const Object* owner, std::function<Any(std::span<Any>)> function)
        : CallbackBody(owner), _type(type), _function(std::move(function)) {}

    // The raw arguments are boxed for the function, and what it wrote is put back before the
    // answer goes into the caller's `result`.
    void Call(void* const* arguments, void* result) override {
        Internal::BoxedArguments boxed(_type.GetParameters(), arguments);
        const Any answer = _function(boxed.GetValues());
        boxed.WriteBack();
        _type.GetElement()->Unbox(answer, result);
    }

private:
    const TypeInfo& _type;
    std::function<Any(std::span<Any>)> _function;
};

} // namespace

// Lower is better, and the steps rank the conversions: 0 for the same type, small numbers for
// close ones, 20 for a fraction to an integer and 50 for `Any`, which takes everything.
std::optional<int> ConversionCost(const Any& value, const TypeInfo& type) {
    const TypeInfo* from = value.GetType();
    if (from == &type) return 0;
    switch (type.GetKind()) {
    case TypeKind::Any: return 50;
    case TypeKind::Optional: {
        // None fits an empty optional at cost 1. An Int32 costs 1 for an optional Int32 and 2 + 1
        // = 3 for an optional Single.
        const std::optional<int> inner = from ? ConversionCost(value, *type.GetElement()) : 0;
        return inner ? std::optional(*inner + 1) : std::nullopt;
    }
    case TypeKind::Struct: return from && from->IsA(type) ? std::optional(1) : std::nullopt;
    default: break;
    }
    // Tries the value itself, not just its type, on storage that is thrown away.
    if (!type.TryUnbox(value, TypedValue(type).GetAddress())) return std::nullopt;
    if (!from) return 1;
    if (type.IsNumber() && from->IsNumber())
        return type.IsInteger() == from->IsInteger() ? 1 : type.IsInteger() ? 20 : 2;
    if (type.GetKind() != TypeKind::Class) return 3;
    // The direct base costs 2 and the one above it 3, so the closest class wins. An interface is
    // not in this chain, so the count then runs to the root.
    int distance = 1;
    for (const TypeInfo* base = from; base && base != &type; base = base->GetBase()) ++distance;
    return distance;
}

// The first of equal cost wins, so the order of `overloads` matters. Null if none fits.
const MethodInfo* ChooseOverload(std::span<const MethodInfo* const> overloads, std::span<const Any> arguments) {
    const MethodInfo* best = nullptr;
    int bestCost = Unfit;
    for (const MethodInfo* method : overloads) {
        const int cost = CallCost(*method, arguments);
        if (cost >= bestCost) continue;
        best = method;
        bestCost = cost;
    }
    return best;
}

Any CallByName(const Any& self, std::string_view method, std::span<Any> arguments) {
    if (!self.GetType()) throw NullReference();
    return Call(*self.GetType(), self, method, arguments);
}

Any CallByName(const TypeInfo& type, std::string_view staticMethod, std::span<Any> arguments) {
    return Call(type, nullptr, staticMethod, arguments);
}

Any MakeCallback(const TypeInfo& type, const Object* owner, std::function<Any(std::span<Any>)> function) {
    if (type.GetKind() != TypeKind::Callback) throw InvalidCast(fmt::format("{} is no callback", type.GetName()));
    // A value of a callback type is a handle to its body, so `Box` gets the address of the handle.
    const RefBase body = New<BoxingBody>(type, owner, std::move(function));
    return type.Box(&body);
}

// A callback that is none does nothing and gives none.
Any InvokeCallback(const Any& callback, std::span<Any> arguments) {
    if (!callback.GetType()) return {};
    const TypeInfo& type = *callback.GetType();
    if (type.GetKind() != TypeKind::Callback) throw InvalidCast(fmt::format("{} is no callback", type.GetName()));

    const Internal::UnboxedArguments unboxed(type.GetParameters(), arguments);
    const TypedValue result(*type.GetElement());
    callback.AsObject().As<CallbackBody>()->CallIfOwned(unboxed.GetAddresses(), result.GetAddress());
    unboxed.WriteBack();
    return result.Box();
}
