#include "game/hotpatch/load/PatchLoader.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/GameLog.h"
#include "game/hotpatch/code/Translator.h"
#include "game/hotpatch/code/Verifier.h"
#include "game/hotpatch/machine/Array.h"

namespace Sutrane::Core::Internal {

namespace {

using Shared::PatchFile;

constexpr std::string_view Module = WrappersManager::InjectedModule;

template <class... Arguments>
[[noreturn]] void Refuse(fmt::format_string<Arguments...> why, Arguments&&... arguments) {
    throw PatchError("SutraneError: " + fmt::format(why, std::forward<Arguments>(arguments)...));
}

template <class... Arguments>
void Note(fmt::format_string<Arguments...> what, Arguments&&... arguments) {
    GameLog::Log("SutraneError: " + fmt::format(what, std::forward<Arguments>(arguments)...));
}

/// Every list and every record must be there; only a text may be none.
void RequireWhole(const Any& part, const TypeInfo& type, std::string_view name) {
    if (!type.IsHandle()) return;
    if (!part) Refuse("the patch lacks {}", name);
    if (type.GetKind() == TypeKind::List) {
        const Array items(part);
        for (int i = 0; i < items.Count(); ++i) RequireWhole(items.Get(i), items.GetElement(), name);
    }
    for (const FieldInfo* field : type.GetFields()) RequireWhole(field->Get(part), field->GetType(), field->GetName());
}

const Ref<PatchFile>& Checked(const Ref<PatchFile>& file) {
    if (file && file->Magic != PatchFile::ExpectedMagic)
        Refuse("instruction magic not match, expect {}, but got {}", PatchFile::ExpectedMagic, file->Magic);
    RequireWhole(file, TypeOf<PatchFile>(), "its root");
    return file;
}

/// Whether one of the names is that of the module's part. The others are logged.
bool FindPart(const List<String>& names, std::string_view part, std::string_view complaint) {
    bool found = false;
    for (const String& name : names) {
        if (NamesPartOfModule(name, part, Module)) found = true;
        else Note("{} [{}]", complaint, name);
    }
    return found;
}

} // namespace

PatchLoader::PatchLoader(const Ref<PatchFile>& file)
    : _file(Checked(file)), _hasBridge(FindPart(file->InterfaceBridgeTypeListName, "InterfaceBridge",
                                                "assembly may be not injected yet, cann't find")),
      _signatures(file->ExternalTypes) {
    for (int id = 0; id < file->ExternalTypes.Count(); ++id)
        _machine->externTypes.push_back(_signatures.GetType(id).type);
    for (const auto& method : file->ExternalMethods) _machine->externMethods.push_back(_signatures.readMethod(*method));
    for (const String& text : file->StringConstants) _machine->internStrings.push_back(text);
    ReadBodies();
    ReadFields();
    ReadAnonymousTypes();
    ReadManagers();
    VerifyBodies();
    ReadReplacements();
    CheckNewClasses();
}

Ref<VirtualMachine> PatchLoader::Install() {
    const auto& managers = _machine->wrappersManagerList;
    const auto manager = std::ranges::find_if(managers, &std::optional<WrappersManager>::has_value);
    if (manager == managers.end()) return _machine;

    (*manager)->Install(*_machine, _wrappers);
    for (const WrappersManager::Wrapper& wrapper : _wrappers)
        GameLog::Log(
            fmt::format("SutraneProcess patchFunction [{}] in assembly [{}]", wrapper.method->GetName(), Module));
    return _machine;
}

void PatchLoader::ReadBodies() {
    for (const auto& info : _file->MethodBodies) {
        Body& body = _machine->bodies.emplace_back();
        _machine->cctorsBegun.emplace_back();
        for (const auto& record : info->Instructions) body.records.push_back({Code(record->OpCode), record->Operand});
        for (const auto& handler : info->ExceptionHandlers) {
            const auto kind = ExceptionHandlerType(handler->HandlerType);
            const TypeInfo* caught = nullptr;
            if (kind == ExceptionHandlerType::Catch)
                caught = handler->CatchTypeId == -1 ? &TypeOf<Any>() : _signatures.GetType(handler->CatchTypeId).type;
            body.handlers.push_back({caught, kind, handler->TryStart, handler->TryEnd, handler->HandlerStart});
        }
    }
}

void PatchLoader::ReadFields() {
    for (const auto& info : _file->ExternalFields) {
        const TypeInfo* type = _signatures.GetType(info->ExternalTypeId).type;
        const FieldInfo* field = type ? type->FindField(info->FieldName) : nullptr;
        if (!type) Note("can not load field 0 in externTypes [{}]", _signatures.GetName(info->ExternalTypeId));
        else if (!field) Refuse("can not load field [{}] of {}", info->FieldName, type->GetFullName());
        _machine->fieldInfos.push_back(field);
    }
    for (const auto& info : _file->NewStaticFields) {
        const TypeInfo* type = _signatures.GetType(info->ExternalTypeId).type;
        _machine->staticFields.push_back({type, info->DeclaringTypeCtorBodyId, type ? DefaultOf(*type) : Any()});
    }
}

void PatchLoader::ReadAnonymousTypes() {
    for (const auto& info : _file->AnonymousTypes) {
        AnonymousStoreyInfo& type = _machine->anonymousStoreyInfos.emplace_back();
        type.FieldTypes.assign(info->FieldExternalTypeIds.begin(), info->FieldExternalTypeIds.end());
        type.CtorId = info->CtorMethodBodyId;
        type.CtorParamNum = info->CtorParameterCount;
        type.Slots = readSlotInfo(info->Slots);
        for (const auto& method : info->VirtualTable) type.VTable.push_back(method->MethodId);

        for (const int field : type.FieldTypes)
            if (field > 0) _signatures.GetType(field - 1);
        if (type.CtorParamNum < 0) Refuse("a constructor takes {} arguments", type.CtorParamNum);
        if (type.VTable.size() < AnonymousStoreyInfo::OverrideCount) Refuse("a virtual table is too short");
        for (const std::vector<int>& methods : {type.VTable, type.Slots})
            for (const int method : methods)
                if (method != -1 && size_t(method) >= _machine->bodies.size()) Refuse("there is no method {}", method);
    }
}

std::vector<int> PatchLoader::readSlotInfo(const List<Ref<PatchFile::AnonymousSlotInfo>>& slots) const {
    std::vector<int> methodIds(slots.IsEmpty() ? 0 : AnonymousStorey::BridgeSlotCount, -1);
    for (const auto& slot : slots) {
        const String& name = _signatures.GetName(slot->ExternalInterfaceId);
        const TypeInfo* interface = _signatures.GetType(slot->ExternalInterfaceId).type;
        const auto first = interface && _hasBridge ? AnonymousStorey::FirstBridgeSlot(*interface) : std::nullopt;
        if (!first) Refuse("can not find id for {}", name);
        if (slot->ImplementMethodBodyIds.View().size() != interface->GetDeclaredMethods().size())
            Refuse("invalid length of methodId array for {}", name);
        std::ranges::copy(slot->ImplementMethodBodyIds, methodIds.begin() + *first);
    }
    return methodIds;
}

/// One that is missing keeps its place, since instructions name the others by theirs.
void PatchLoader::ReadManagers() {
    for (const String& name : _file->WrappersManagerTypeListName) {
        std::optional<WrappersManager>& manager = _machine->wrappersManagerList.emplace_back();
        if (NamesPartOfModule(name, "WrappersManagerImpl", Module)) manager.emplace(std::string(Module));
        else if (!ResolveType(name).type) Note("cann't find WrappersManagerImpType [{}]", name);
        else Note("cann't create WrappersManager [{}], Activator.CreateInstance return null", name);
    }
}

void PatchLoader::VerifyBodies() {
    const int count = int(_machine->bodies.size());
    for (int method = 0; method < count; ++method) VerifyRecords(*_machine, method);
    for (int method = 0; method < count; ++method) Translate(_machine->bodies[method], VerifyFlow(*_machine, method));

    for (const VirtualMachine::StaticField& field : _machine->staticFields)
        if (field.cctor >= 0) RequireBody(field.cctor, 0, false);
    for (const AnonymousStoreyInfo& type : _machine->anonymousStoreyInfos)
        RequireBody(type.CtorId, size_t(type.CtorParamNum) + 1, false);

    _machine->listTypes.resize(_machine->externTypes.size());
    for (const Body& body : _machine->bodies)
        for (const Step& step : body.steps)
            if (step.GetCode() == Code::Newarr && _machine->externTypes[step.operand] &&
                !_machine->listTypes[step.operand])
                _machine->listTypes[step.operand] = FindListOf(*_machine->externTypes[step.operand]);
}

void PatchLoader::ReadReplacements() {
    const bool hasIdMap = FindPart(_file->IdMapAssemblyQualifierListName, "IdMap", "cann't find idMapType:");
    for (const auto& info : _file->InterpretMethods) {
        const std::shared_ptr<const ReflectionMethodInvoker> found = _signatures.readMethod(*info->Signature);
        if (!found || !found->compiled) Refuse("there is no method [{}] to replace", info->Signature->MethodName);
        const MethodInfo& method = *found->compiled;
        if (!hasIdMap || !WrappersManager::CanReplace(method))
            Refuse("cann't find id field: {}, for {}", WrappersManager::KeyOf(method), method.ToString());
        RequireBody(info->MethodBodyId, found->CountSlots(false), found->Pushes(false));
        if (info->Signature->AssemblyName.Str() == Module) _wrappers.push_back({&method, info->MethodBodyId});
    }
}

void PatchLoader::CheckNewClasses() const {
    for (const String& name : _file->NewClasses)
        if (const TypeInfo* type = ResolveType(name).type)
            throw PatchError(fmt::format("SutraneError {} class is expected to be a new class , but it already exists ",
                                         type->GetFullName()));
}

void PatchLoader::RequireBody(int methodId, size_t argumentCount, bool hasResult) const {
    if (size_t(methodId) >= _machine->bodies.size()) Refuse("there is no method {}", methodId);
    if (!_machine->bodies[methodId].Fits(argumentCount, hasResult))
        Refuse("method {} does not fit a call with {} arguments and {} result", methodId, argumentCount,
               hasResult ? "a" : "no");
}

} // namespace Sutrane::Core::Internal
