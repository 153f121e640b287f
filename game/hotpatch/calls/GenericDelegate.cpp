#include "game/hotpatch/calls/GenericDelegate.h"

#include <map>
#include <mutex>

#include "engine/types/Arguments.h"
#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

/// Serves every signature: the arguments come boxed.
class GenericDelegate final : public CallbackBody {
public:
    struct Method {
        Ref<VirtualMachine> machine;
        int methodId = -1;
        std::shared_ptr<const ReflectionMethodInvoker> compiled;
        Dispatch dispatch = Dispatch::Virtual;

        bool operator==(const Method&) const = default;
    };

    GenericDelegate(const TypeInfo& type, const Any& target, Method method)
        : CallbackBody(target.AsObject().Identity()), _type(type), _target(target), _method(std::move(method)) {}

    void Call(void* const* arguments, void* result) override {
        ThreadStackInfo::Stack().RequireNativeRoom(); // a callback may lead straight to the next, and that to the next
        ::Internal::BoxedArguments boxed(_type.GetParameters(), arguments);
        const Any answer = _method.compiled ? _method.compiled->call(_target, boxed.GetValues(), _method.dispatch)
                                            : _method.machine->Invoke(_method.methodId, _target, _type.GetParameters(),
                                                                      boxed.GetValues(), *_type.GetElement());
        boxed.WriteBack();
        _type.GetElement()->Unbox(answer, result);
    }

    bool SameTarget(const CallbackBody& other) const override {
        const auto* twin = dynamic_cast<const GenericDelegate*>(&other);
        if (!twin) return CallsSameMethod(other);
        if (twin->_method != _method) return false;
        return GetOwner().Identity() ? GetOwner() == other.GetOwner() : twin->_target == _target;
    }

    const void* FindMethodBody() const override {
        const MethodInfo* method = _method.compiled ? _method.compiled->compiled : nullptr;
        const bool isOfOwner =
            method && !method->IsStatic() && GetOwner() && _target.GetType()->IsA(method->GetDeclaringType());
        return isOfOwner ? method->FindBodyFor(_target, _method.dispatch) : nullptr;
    }

private:
    const TypeInfo& _type;
    const Any _target;
    const Method _method;
};

/// The signatures that need no wrappers manager: up to four objects, and an object or nothing as the result.
bool IsGenericShape(const TypeInfo& type) {
    const auto isObject = [](const ParameterInfo& parameter) {
        return !parameter.byReference && !IsValueType(*parameter.type);
    };
    return type.GetParameters().size() <= 4 && !IsValueType(*type.GetElement()) &&
           std::ranges::all_of(type.GetParameters(), isObject);
}

GenericDelegate::Method Interpreted(const TypeInfo& type, const Any& target, int methodId, VirtualMachine& machine,
                                    int managerIndex) {
    const size_t argumentCount = type.GetParameters().size() + (target.GetType() ? 1 : 0);
    const bool fits = size_t(methodId) < machine.bodies.size() &&
                      machine.bodies[methodId].Fits(argumentCount, type.GetElement()->GetKind() != TypeKind::Void);
    if (!fits || !(WrappersManager::At(machine, managerIndex) || IsGenericShape(type)))
        throwRuntimeException(InvalidProgram("no closure wrapper for " + type.GetName()));
    return {&machine, methodId};
}

GenericDelegate::Method Compiled(const TypeInfo& type, const Slot& method) {
    const Ref<MethodPointer> pointer = method.entry.As<MethodPointer>();
    if (!pointer || pointer->method->parameters.size() != type.GetParameters().size())
        throw ArgumentError(fmt::format("the method does not fit {}", type.GetName()));
    return {.compiled = pointer->method, .dispatch = pointer->dispatch};
}

} // namespace

Any NewDelegate(const TypeInfo& type, const Any& target, const Slot& method, VirtualMachine& machine,
                int managerIndex) {
    const bool interpreted = method.Type == ValueType::Integer;
    const RefBase body = New<GenericDelegate>(
        type, target,
        interpreted ? Interpreted(type, target, method.Value1, machine, managerIndex) : Compiled(type, method));
    return type.Box(&body);
}

const TypeInfo& CallbackOn(const TypeInfo& item, int count, const TypeInfo& result) {
    static std::mutex mutex;
    static std::map<std::tuple<const TypeInfo*, int, const TypeInfo*>, const TypeInfo*> known;
    const std::scoped_lock lock(mutex);
    const TypeInfo*& type = known[{&item, count, &result}];
    const std::vector<std::string> names(count, item.GetFullName());
    if (!type) type = Types::Find(fmt::format("Callback<{}({})>", result.GetFullName(), fmt::join(names, ", ")));
    if (!type)
        type = &::Internal::MakeType(
            "Callback", {TypeKind::Callback, &result, nullptr, std::vector<ParameterInfo>(count, {.type = &item})},
            ::Internal::HandleOperations());
    return *type;
}

} // namespace Sutrane::Core::Internal
