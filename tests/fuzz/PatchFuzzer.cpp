// What this finds is mended, and its input added to corpus.zip, which the ordinary tests run.

#include <random>

#include "engine/object/Log.h"
#include "engine/types/Members.h"
#include "game/hotpatch/code/Code.h"
#include "game/hotpatch/file/SimpleSerializer.h"
#include "tests/support/PatchTrial.h"
#include "tests/support/PatchWriter.h"

using Sutrane::Core::Shared::PatchFile;

extern "C" size_t LLVMFuzzerMutate(uint8_t* bytes, size_t size, size_t room);

namespace {

/// Changes a patch as records, since few changes to its bytes get past the reader, and fewer past the verifier.
class Mutation {
public:
    explicit Mutation(unsigned seed) : _chance(seed) {}

    int Below(int limit) { return int(_chance() % limit); }

    void Change(const Ref<PatchFile>& file) {
        const auto body = Pick(file->MethodBodies);
        if (body && body->Instructions.Count() > 1 && Below(4) > 0) ChangeInstructions(*file, body->Instructions);
        else ChangeAnything(file);
    }

    void Cross(const PatchFile& file, const PatchFile& other) {
        const auto to = Pick(file.MethodBodies);
        const auto from = Pick(other.MethodBodies);
        if (!to || !from || to->Instructions.IsEmpty() || from->Instructions.IsEmpty()) return;
        int at = 1 + Below(to->Instructions.Count());
        for (int index = Below(from->Instructions.Count()), left = Below(6);
             left >= 0 && from->Instructions.HasIndex(index); --left)
            to->Instructions.Insert(at++, from->Instructions[index++]);
    }

private:
    template <class T>
    T Pick(const List<T>& items) {
        return items.IsEmpty() ? T() : items[Below(items.Count())];
    }

    int Number() {
        constexpr int Edges[] = {INT_MIN, INT_MAX, 0xFFFF, 0x10000, 0x10001, 0x20001, 10240, 1 << 26};
        return Below(8) == 0 ? Edges[Below(std::size(Edges))] : Below(10) - 3;
    }

    /// A new one, or the like of one that the patch has, whose ids are sound.
    Ref<PatchFile::InstructionInfo> Instruction(const PatchFile& file) {
        const auto body = Pick(file.MethodBodies);
        if (const auto model = body && Below(2) ? Pick(body->Instructions) : nullptr)
            return New<PatchFile::InstructionInfo>(*model);
        const auto made = New<PatchFile::InstructionInfo>();
        made->OpCode = Below(int(Sutrane::Core::Code::StackSpace) + 1);
        made->Operand = Below(2) ? 0 : Number();
        return made;
    }

    void ChangeInstructions(const PatchFile& file, const List<Ref<PatchFile::InstructionInfo>>& records) {
        const int at = 1 + Below(records.Count() - 1);
        switch (Below(5)) {
        case 0: return records.RemoveAt(at);
        case 1: return records.Insert(at, Instruction(file));
        case 2: return std::swap(records[at], records[1 + Below(records.Count() - 1)]);
        case 3: records[at] = Instruction(file); return;
        default:
            if (records[at]) records[at]->Operand = Number();
        }
    }

    /// Walks down from a record to one number, text or list.
    void ChangeAnything(const Any& record) {
        const auto fields = record.GetType()->GetFields();
        const FieldInfo& field = *fields[Below(int(fields.size()))];
        ChangeValue(field.GetType(), field.GetAddress(record));
    }

    void ChangeValue(const TypeInfo& type, void* address) {
        const Any value = type.Box(address);
        if (type == TypeOf<int>()) return type.Unbox(Number(), address);
        if (type == TypeOf<bool>()) return type.Unbox(!value.To<bool>(), address);
        if (type == TypeOf<String>()) return type.Unbox(Name(value.ToString()), address);
        if (type.GetKind() == TypeKind::Class && value) return ChangeAnything(value);

        const Ref<UntypedList> list = value.As<UntypedList>();
        if (!list || list->Count() == 0) return;
        const int at = Below(list->Count());
        const Any item = type.GetElement()->Box(list->ItemAddress(at));
        if (Below(8) == 0) list->RemoveAt(at);
        else if (Below(8) == 0) type.GetElement()->Unbox(item, list->InsertDefault(list->Count()));
        else ChangeValue(*type.GetElement(), list->ItemAddress(at));
    }

    std::string Name(std::string name) {
        constexpr const char* Types[] = {"Void",
                                         "Boolean",
                                         "Char",
                                         "SByte",
                                         "UInt64",
                                         "Single",
                                         "String",
                                         "Error",
                                         "Task",
                                         "Object",
                                         "Routine",
                                         "System.Object",
                                         "System.Type",
                                         "Smithy.Point",
                                         "Smithy.Edge",
                                         "Smithy.Seal",
                                         "Smithy.Forge",
                                         "Nullable<Int32>",
                                         "List<Any>",
                                         "Smithy.Point[]",
                                         "Map<String, Int32>",
                                         "Callback<Void(Int32)>",
                                         "Sutrane.Core.RuntimeException",
                                         "Sutrane.Core.AnonymousStorey"};
        if (Below(3) > 0) return Types[Below(std::size(Types))];
        const size_t size = name.size();
        name.resize(size + 16);
        name.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(name.data()), size, name.size()));
        return name;
    }

    std::minstd_rand _chance;
};

Ref<PatchFile> Read(const uint8_t* bytes, size_t size) {
    try {
        return Sutrane::Core::PatchTranslator::LoadPatchFromByte(Bytes(bytes, bytes + size));
    } catch (const Error&) {
        return nullptr;
    }
}

/// 0 if there is no room for it.
size_t Write(const Ref<PatchFile>& file, uint8_t* bytes, size_t room) {
    const Bytes written = WriteObjectGraph(file);
    return written.View().size() <= room ? std::ranges::copy(written.View(), bytes).out - bytes : 0;
}

} // namespace

// Objects of a patch can hold each other in rings, which nothing collects.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=0:quarantine_size_mb=32";
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    Log::SetConsoleEnabled(false);
    TryPatch(Bytes(bytes, bytes + size));
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* bytes, size_t size, size_t room, unsigned seed) {
    Mutation mutation(seed);
    const Ref<PatchFile> file = mutation.Below(6) > 0 ? Read(bytes, size) : nullptr;
    if (!file) return LLVMFuzzerMutate(bytes, size, room);
    for (int changes = mutation.Below(2); changes >= 0; --changes) mutation.Change(file);
    return Write(file, bytes, room);
}

extern "C" size_t LLVMFuzzerCustomCrossOver(const uint8_t* first, size_t firstSize, const uint8_t* second,
                                            size_t secondSize, uint8_t* bytes, size_t room, unsigned seed) {
    const Ref<PatchFile> file = Read(first, firstSize);
    const Ref<PatchFile> other = Read(second, secondSize);
    if (!file || !other) return 0;
    Mutation(seed).Cross(*file, *other);
    return Write(file, bytes, room);
}
