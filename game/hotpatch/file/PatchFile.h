#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Sutrane::Core::Shared {

/// A patch as its file holds it. The records name one another by their places in the lists of this one.
///
/// The names of the classes and fields are those in the file.
class PatchFile : public Object {
public:
    class InstructionInfo : public Object {
    public:
        int OpCode = 0;
        int Operand = 0;
    };

    /// A start is part of its range, an end is not.
    class ExceptionHandlerInfo : public Object {
    public:
        int HandlerType = 0;
        int CatchTypeId = 0; // -1 catches everything
        int TryStart = 0;
        int TryEnd = 0;
        int HandlerStart = 0;
        int HandlerEnd = 0;
    };

    class MethodBodyInfo : public Object {
    public:
        List<Ref<InstructionInfo>> Instructions = nullptr;
        List<Ref<ExceptionHandlerInfo>> ExceptionHandlers = nullptr; // the first that fits is taken
    };

    class ParameterInfo : public Object {
    public:
        String GenericTypeName; // of a generic instance, with "!!0" for its first type argument; goes before the id
        int ExternalTypeId = 0;
    };

    class MethodSignatureInfo : public Object {
    public:
        String AssemblyName; // read only for a method that is replaced
        bool IsGenericInstance = false;
        int DeclaringTypeId = 0;
        String MethodName;
        List<int> GenericArgTypeIds = nullptr;
        List<Ref<ParameterInfo>> Parameters = nullptr;
    };

    class ExternalFieldInfo : public Object {
    public:
        int ExternalTypeId = 0;
        String FieldName;
    };

    class NewStaticFieldInfo : public Object {
    public:
        int ExternalTypeId = 0;
        int DeclaringTypeCtorBodyId = 0; // negative for none
    };

    class AnonymousSlotInfo : public Object {
    public:
        int ExternalInterfaceId = 0;
        List<int> ImplementMethodBodyIds = nullptr;
    };

    class VirtualMethodInfo : public Object {
    public:
        int MethodId = 0; // -1 where nothing is overridden
    };

    class AnonymousTypeInfo : public Object {
    public:
        List<int> FieldExternalTypeIds = nullptr; // positive: a value of that type less 1; -2: an object; else a number
        int CtorMethodBodyId = 0;
        int CtorParameterCount = 0;
        List<Ref<AnonymousSlotInfo>> Slots = nullptr;
        List<Ref<VirtualMethodInfo>> VirtualTable = nullptr; // Equals, Finalize, GetHashCode, ToString, then its own
    };

    class NewMethodInfo : public Object {
    public:
        Ref<MethodSignatureInfo> Signature;
        int MethodBodyId = 0;
    };

    static constexpr uint64_t ExpectedMagic = 317431043901;

    uint64_t Magic = 0;
    List<String> InterfaceBridgeTypeListName = nullptr;
    List<String> WrappersManagerTypeListName = nullptr;
    List<String> IdMapAssemblyQualifierListName = nullptr;
    List<String> ExternalTypes = nullptr;
    List<String> StringConstants = nullptr;
    List<String> NewClasses = nullptr;
    List<Ref<MethodBodyInfo>> MethodBodies = nullptr;
    List<Ref<MethodSignatureInfo>> ExternalMethods = nullptr;
    List<Ref<ExternalFieldInfo>> ExternalFields = nullptr;
    List<Ref<NewStaticFieldInfo>> NewStaticFields = nullptr;
    List<Ref<AnonymousTypeInfo>> AnonymousTypes = nullptr;
    List<Ref<NewMethodInfo>> InterpretMethods = nullptr;
};

} // namespace Sutrane::Core::Shared
