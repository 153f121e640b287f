#include "game/sdk/quillon/InvokeClassStaticMethodResult.h"

#include "engine/types/Types.h"
#include "game/sdk/bridge/BridgeMsg.h"

using GantrelLib::LogUtils;

namespace {

const TypeInfo* FindClass(const String& className) {
    const TypeInfo* type = Types::Find(className);
    return type && type->GetKind() == TypeKind::Class && !type->IsInterface() ? type : nullptr;
}

const MethodInfo* FindMethod(const TypeInfo& type, const String& name, const List<String>& argsType) {
    const auto typeName = [](const ParameterInfo& parameter) { return String(parameter.type->GetFullName()); };
    for (const MethodInfo* method : type.FindMethods(name))
        if (method->IsPublic() &&
            (!argsType || std::ranges::equal(method->GetParameters(), argsType.View(), {}, typeName)))
            return method;
    for (const char* prefix : {"Get", "Is"})
        if (const auto getters = type.FindMethods(prefix + name); type.FindProperty(name) && !getters.empty())
            return getters[0];
    return nullptr;
}

} // namespace

bool InvokeClassStaticMethodResult::existClass(const String& className) {
    return FindClass(className);
}

String InvokeClassStaticMethodResult::getAssemblyOfClass(const String& className) {
    const TypeInfo* type = FindClass(className);
    return type ? String(type->GetModule()) : nullptr;
}

List<Ref<InvokeClassStaticMethodResult>>
InvokeClassStaticMethodResult::InvokeMethod(const String& className, const Any& obj, const String& methodName,
                                            const List<String>& argsType, bool throwExceptions,
                                            const List<Any>& parameters) {
    const TypeInfo* type = FindClass(className);
    const MethodInfo* method = type ? FindMethod(*type, methodName, argsType) : nullptr;
    if (!method) {
        LogUtils::E(type ? "invoke method failed:" + methodName : "not find class:" + className);
        return {};
    }
    const auto result = New<InvokeClassStaticMethodResult>();
    result->Namespace = type->GetNamespace();
    result->Class = type->GetName();
    result->Method = methodName;
    result->Void = method->GetResult().GetKind() == TypeKind::Void;
    try {
        if (method->IsStatic() || obj)
            result->Return = method->Invoke(method->IsStatic() ? Any() : obj, parameters.View());
    } catch (const Error& error) {
        if (throwExceptions) throw;
        result->Exception = error;
    }
    return {result};
}
