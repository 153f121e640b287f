#include "game/hotpatch/load/Signatures.h"

#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/GameLog.h"
#include "game/hotpatch/calls/Library.h"
#include "game/hotpatch/machine/Array.h"

namespace Sutrane::Core::Internal {

namespace {

constexpr std::string_view BaseCall = "__Base_";

/// "__Base_OnMessage" of a class calls the `OnMessage` that the class's own overrides.
ReflectionMethodInvoker BaseCallStub(const MethodInfo& method) {
    ReflectionMethodInvoker stub = ReflectionMethodInvoker::Of(method);
    stub.compiled = nullptr;
    stub.call = [base = method.GetOverridden()](const Any& self, std::span<Any> arguments, Dispatch) {
        return base->Invoke(self, arguments, Dispatch::Direct);
    };
    return stub;
}

std::vector<ReflectionMethodInvoker> DeclaredMethods(const TypeInfo& type, std::string_view name) {
    std::vector<ReflectionMethodInvoker> found = LibraryMethods(type);
    std::erase_if(found, [&](const ReflectionMethodInvoker& method) { return method.name != name; });
    for (const MethodInfo& method : name == ".ctor" ? type.GetConstructors() : type.GetDeclaredMethods()) {
        if (method.GetName() == name) found.push_back(ReflectionMethodInvoker::Of(method));
        if (name.starts_with(BaseCall) && method.GetName() == name.substr(BaseCall.size()) && method.GetOverridden())
            found.push_back(BaseCallStub(method));
    }
    return found;
}

using TypeArguments = std::vector<const TypeInfo*>;

/// A template has no code for a type that it was not compiled with. Those that matter, such as `GetComponent`, have a
/// twin that takes the names of classes as its first arguments; this makes the instance from that. The twin's list is
/// one of some base, and its `Any` the value itself.
std::optional<ReflectionMethodInvoker> Instantiate(ReflectionMethodInvoker twin, const TypeArguments& types) {
    if (types.empty()) return twin;
    if (twin.parameters.size() < types.size()) return std::nullopt;
    for (size_t i = 0; i < types.size(); ++i)
        if (*twin.parameters[i].type != TypeOf<String>()) return std::nullopt;

    const TypeInfo& type = *types.front();
    const bool givesList = twin.returnType->GetKind() == TypeKind::List;
    if (*twin.returnType == TypeOf<Any>() && IsValueType(type)) twin.returnType = &type;
    twin.parameters.erase(twin.parameters.begin(), twin.parameters.begin() + std::ssize(types));
    twin.compiled = nullptr;
    std::vector<Any> names;
    for (const TypeInfo* argument : types) names.push_back(argument->GetFullName());
    twin.call = [=, &type, listType = givesList ? FindListOf(type) : nullptr,
                 call = twin.call](const Any& self, std::span<Any> arguments, Dispatch dispatch) {
        std::vector<Any> all = names;
        all.insert(all.end(), arguments.begin(), arguments.end());
        const Any result = call(self, all, dispatch);
        std::ranges::copy(std::span(all).last(arguments.size()), arguments.begin());
        return givesList ? Array::Create(type, listType, ItemsOf(result)) : result;
    };
    return twin;
}

/// One of `GenericMethods` as a method of the class whose object it takes, if it takes any.
ReflectionMethodInvoker AsMethodOf(const TypeInfo& owner, ReflectionMethodInvoker method) {
    if (method.parameters.empty() || !owner.IsA(*method.parameters.front().type)) return method;
    method.kind = ReflectionMethodInvoker::Kind::Instance;
    method.declaringType = &owner;
    method.parameters.erase(method.parameters.begin());
    method.call = [call = method.call](const Any& self, std::span<Any> arguments, Dispatch dispatch) {
        std::vector<Any> all = {self};
        all.insert(all.end(), arguments.begin(), arguments.end());
        return call(nullptr, all, dispatch);
    };
    return method;
}

std::vector<ReflectionMethodInvoker> FindInstances(const TypeInfo& type, std::string_view name,
                                                   const TypeArguments& types) {
    std::vector<ReflectionMethodInvoker> found;
    for (const ReflectionMethodInvoker& twin : DeclaredMethods(type, name))
        if (const auto instance = Instantiate(twin, types)) found.push_back(*instance);
    if (const TypeInfo* generic = types.empty() ? nullptr : Types::Find("GenericMethods"))
        for (const ReflectionMethodInvoker& twin : DeclaredMethods(*generic, name))
            if (const auto instance = Instantiate(twin, types)) found.push_back(AsMethodOf(type, *instance));
    return found;
}

/// "!!0" stands for the first type argument.
NamedType ResolvePattern(std::string pattern, const TypeArguments& types) {
    for (size_t i = types.size(); i-- > 0 && pattern.size() <= LongestTypeName;) {
        const std::string mark = fmt::format("!!{}", i);
        for (size_t at = 0; (at = pattern.find(mark, at)) != pattern.npos;) {
            if (pattern.size() > LongestTypeName) return {};
            pattern.replace(at, mark.size(), types[i]->GetFullName());
        }
    }
    return ResolveType(pattern);
}

/// By name, since both kinds of text are "String" to a patch.
bool Matches(const ParameterInfo& parameter, const NamedType& wanted) {
    return wanted.type && parameter.byReference == wanted.byReference &&
           parameter.type->GetFullName() == wanted.type->GetFullName();
}

} // namespace

Signatures::Signatures(const List<String>& externTypeNames) : _names(externTypeNames) {
    for (const String& name : _names)
        if (!_types.emplace_back(ResolveType(name)).type)
            GameLog::Log(fmt::format("SutraneError: can not load type [{}]", name));
}

const NamedType& Signatures::GetType(int id) const {
    GetName(id);
    return _types[id];
}

const String& Signatures::GetName(int id) const {
    if (!_names.HasIndex(id)) throw PatchError(fmt::format("SutraneError: there is no type {}", id));
    return _names[id];
}

bool Signatures::IsResolved(int id, int what) const {
    if (GetType(id).type) return true;
    GameLog::Log(fmt::format("SutraneError: readMethod externType {} is null [{}]", what, GetName(id)));
    return false;
}

std::shared_ptr<const ReflectionMethodInvoker>
Signatures::readMethod(const Shared::PatchFile::MethodSignatureInfo& info) const {
    const bool generic = info.IsGenericInstance;
    if (!IsResolved(info.DeclaringTypeId, generic ? 1 : 4)) return nullptr;
    const TypeInfo& type = *GetType(info.DeclaringTypeId).type;

    TypeArguments types;
    for (const int id : generic ? info.GenericArgTypeIds : nullptr) {
        if (!IsResolved(id, 2)) return nullptr;
        types.push_back(GetType(id).type);
    }
    std::vector<NamedType> wanted;
    for (const auto& parameter : info.Parameters) {
        const bool byText = generic && !parameter->GenericTypeName.IsNone();
        if (!byText && !IsResolved(parameter->ExternalTypeId, generic ? 3 : 5)) return nullptr;
        wanted.push_back(byText ? ResolvePattern(parameter->GenericTypeName, types)
                                : GetType(parameter->ExternalTypeId));
    }

    for (const ReflectionMethodInvoker& method : FindInstances(type, info.MethodName, types))
        if (std::ranges::equal(method.parameters, wanted, Matches))
            return std::make_shared<ReflectionMethodInvoker>(method);
    GameLog::Log(fmt::format("SutraneError: can not load {} [{}] of [{}]", generic ? "generic method" : "method 2",
                             info.MethodName, type.GetFullName()));
    return nullptr;
}

} // namespace Sutrane::Core::Internal
