/*
 * Assembles a patch from text, writes it to bytes, loads it and runs its bodies. The source is
 * split into statements and each of those into words; a leading dot marks a change to the file's
 * tables or handlers, and other statements add instructions to the current body. Names may be used
 * before they are defined, so operands that depend on them are queued and filled in after the last
 * statement. Run loads the patch first if nothing has, and finds the body by the name map that the
 * assembler left.
 */
#include "tests/support/Patch.h"

#include <bit>

#include "engine/object/Enum.h"
#include "engine/types/Types.h"
#include "game/hotpatch/file/SimpleSerializer.h"
#include "game/hotpatch/machine/EvaluationStackOperation.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"
#include "tests/support/PatchWriter.h"

namespace {

using Sutrane::Core::Code;
using Sutrane::Core::ExceptionHandlerType;
using File = Sutrane::Core::Shared::PatchFile;
using Names = std::map<std::string, int>;

std::string Trim(std::string_view text) {
    const size_t first = text.find_first_not_of(' ');
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(' ') + 1 - first));
}

/// At the separators that stand in no brackets and no quotes; empty pieces are dropped.
std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string> pieces(1);
    int depth = 0;
    bool quoted = false;
    for (const char letter : text) {
        quoted ^= letter == '"';
        if (!quoted) depth += (letter == '(' || letter == '[') - (letter == ')' || letter == ']');
        // The ">" of "->" closes no bracket. Split at spaces, "CallExtern Shop->Buy(Int32,
        // String&)" gives two pieces, as the inner space stands at depth 1.
        if (!quoted) depth += (letter == '<') - (letter == '>' && !pieces.back().ends_with('-'));
        if (!quoted && depth == 0 && separators.find(letter) != separators.npos) pieces.emplace_back();
        else pieces.back() += letter;
    }
    for (std::string& piece : pieces) piece = Trim(piece);
    std::erase(pieces, "");
    return pieces;
}

int Find(const Names& names, const std::string& name) {
    if (!names.contains(name)) throw ArgumentError("the patch's text does not define " + name);
    return names.at(name);
}

/// A record whose lists are all there.
template <class Record>
Ref<Record> Make() {
    // Each field of list kind gets an empty list of its own type, so Append can add to it at once.
    const Ref<Record> record = New<Record>();
    for (const FieldInfo* field : TypeOf<Record>().GetFields())
        if (field->GetType().GetKind() == TypeKind::List) field->Set(record, field->GetType().Create());
    return record;
}

template <class Record>
Record& Append(const List<Ref<Record>>& list) {
    // The list holds references, so the record keeps its address when the list grows; queued fills
    // rely on this.
    list.Add(Make<Record>());
    return *list.Last();
}

// Works for one source and one file. References to records, name maps and bodies are caught in the
// queue, so what they point to must stay put until Run has ended.
class Assembler {
public:
    Assembler(File& file, Names& methods) : _file(file), _methods(methods) {}

    void Run(std::string_view source) {
        for (const std::string& statement : Split(source, ";\n")) {
            _words = Split(statement, " ");
            while (!_words.empty() && _words[0].ends_with(':')) DefineLabel();
            if (_words.empty()) continue;
            if (_words[0].starts_with('.')) Directive();
            else Instruction(ParseEnum<Code>(_words[0]));
        }
        // Only now are all labels, bodies, classes and locals known; a name still missing throws
        // here, not at the line that used it.
        for (const auto& fill : _later) fill();
    }

private:
    struct Method {
        Ref<File::MethodBodyInfo> body;
        Names labels;
        Names locals;
    };

    /// For what names something that may be defined further down.
    void Later(int& place, std::function<int()> value) {
        _later.push_back([&place, value] { place = value(); });
    }

    // Holds the map by reference, to see names added later, but the name by value, since the words
    // change with the next statement.
    std::function<int()> Named(const Names& names, std::string name) {
        return [&names, name] { return Find(names, name); };
    }

    int Number(size_t word) const { return int(std::stoll(_words.at(word), nullptr, 0)); }

    int Option(const std::string& name, int otherwise) const {
        const auto word = std::ranges::find(_words, name);
        return word == _words.end() ? otherwise : Number(word - _words.begin() + 1);
    }

    int Type(const String& name) {
        // Each type name is listed once, and later uses share its index.
        if (!_file.ExternalTypes.Contains(name)) _file.ExternalTypes.Add(name);
        return _file.ExternalTypes.IndexOf(name);
    }

    Ref<File::MethodSignatureInfo> Signature(const std::string& text) {
        int depth = 0;
        size_t open = text.size();
        // Walks back from the last ")" to the bracket that opens it, so brackets inside the
        // parameters do not mislead. For "Strings::Trim(String)" it stops at 13; with the
        // separator at 7 the name is the 4 letters from 9, "Trim".
        do depth += (text.at(--open) == ')'), depth -= (text[open] == '(');
        while (depth > 0);
        const size_t arrow = std::min(text.find("::"), text.find("->"));
        // With no separator the text is a constructor: "Hero(String)" gives the type Hero and the
        // name ".ctor".
        const std::string name = arrow == text.npos ? ".ctor" : text.substr(arrow + 2, open - arrow - 2);
        const size_t generic = name.find('[');

        const auto signature = Make<File::MethodSignatureInfo>();
        signature->AssemblyName = "Game";
        signature->DeclaringTypeId = Type(text.substr(0, std::min(arrow, open)));
        signature->MethodName = name.substr(0, generic);
        signature->IsGenericInstance = generic != name.npos;
        if (signature->IsGenericInstance)
            for (const std::string& type : Split(name.substr(generic + 1, name.size() - generic - 2), ","))
                signature->GenericArgTypeIds.Add(Type(type));
        for (const std::string& type : Split(text.substr(open + 1, text.size() - open - 2), ",")) {
            // A type parameter such as "!!0" is kept by its name and is not listed as a type.
            if (type.find("!!") != type.npos) Append(signature->Parameters).GenericTypeName = type;
            else Append(signature->Parameters).ExternalTypeId = Type(type);
        }
        return signature;
    }

    void BeginMethod(const std::string& name) {
        _methods[name] = _file.MethodBodies.Count();
        Method& method = _bodies.emplace_back(Method{&Append(_file.MethodBodies)});
        // Each body opens with StackSpace, whose operand packs the locals above 16 bits of stack.
        // Two named locals and the defaults give 2 << 16 | 16, or 131088. The options are read
        // now, while their words are there, but named locals are counted at the end.
        Later(Emit(Code::StackSpace), [&method, locals = Option("locals", 0), stack = Option("stack", 16)] {
            return (locals + int(method.locals.size())) << 16 | stack;
        });
    }

    Method& Current() {
        if (_bodies.empty()) BeginMethod("Main");
        return _bodies.back();
    }

    // The index of the next instruction. StackSpace has index 0, so a label at the top of a body
    // is 1.
    int Here() { return Current().body->Instructions.Count(); }

    void DefineLabel() {
        Current().labels[_words[0].substr(0, _words[0].size() - 1)] = Here();
        _words.erase(_words.begin());
    }

    void Directive() {
        const std::string& name = _words[0];
        if (name == ".method") return BeginMethod(_words.at(1));
        if (name == ".catch" || name == ".finally") return Handler(name == ".catch");
        if (name == ".replace") {
            File::NewMethodInfo& replaced = Append(_file.InterpretMethods);
            replaced.Signature = Signature(_words.at(1));
            // Taken before BeginMethod adds the body, so the count is the index that body will
            // get.
            replaced.MethodBodyId = _file.MethodBodies.Count();
            BeginMethod(replaced.Signature->MethodName);
        } else if (name == ".static") {
            _statics[_words.at(1)] = _file.NewStaticFields.Count();
            File::NewStaticFieldInfo& field = Append(_file.NewStaticFields);
            field.ExternalTypeId = Type(_words.at(2));
            field.DeclaringTypeCtorBodyId = -1;
            if (_words.size() > 3) Later(field.DeclaringTypeCtorBodyId, Named(_methods, _words[3]));
        } else if (name == ".class") {
            _classes[_words.at(1)] = _file.AnonymousTypes.Count();
            _file.NewClasses.Add(_words[1]);
            File::AnonymousTypeInfo& type = Append(_file.AnonymousTypes);
            Later(type.CtorMethodBodyId, Named(_methods, _words.at(2)));
            type.CtorParameterCount = Number(3);
            while (type.VirtualTable.Count() < 4) Append(type.VirtualTable).MethodId = -1;
        } else {
            ClassMember(*_file.AnonymousTypes.Last());
        }
    }

    void ClassMember(File::AnonymousTypeInfo& type) {
        if (_words[0] == ".field") {
            _fields[_words.at(1)] = type.FieldExternalTypeIds.Count();
            const std::string& kind = _words.at(2);
            // A number is 0 and an object -2; other types are stored one up, so the type with
            // index 0 becomes 1 and is not taken for a number.
            type.FieldExternalTypeIds.Add(kind == "number" ? 0 : kind == "object" ? -2 : Type(kind) + 1);
        } else if (_words[0] == ".virtual") {
            while (type.VirtualTable.Count() <= Number(1)) Append(type.VirtualTable).MethodId = -1;
            Later(type.VirtualTable[Number(1)]->MethodId, Named(_methods, _words.at(2)));
        } else if (_words[0] == ".implements") {
            File::AnonymousSlotInfo& slot = Append(type.Slots);
            slot.ExternalInterfaceId = Type(_words.at(1));
            // Given its full length before the addresses of its entries are queued, since a
            // growing list could move them.
            slot.ImplementMethodBodyIds = List<int>::Filled(int(_words.size()) - 2);
            for (size_t i = 2; i < _words.size(); ++i)
                Later(slot.ImplementMethodBodyIds[int(i) - 2], Named(_methods, _words[i]));
        } else {
            throw ArgumentError("no such directive: " + _words[0]);
        }
    }

    void Handler(bool catches) {
        File::ExceptionHandlerInfo& handler = Append(Current().body->ExceptionHandlers);
        handler.HandlerType = int(catches ? ExceptionHandlerType::Catch : ExceptionHandlerType::Finally);
        handler.CatchTypeId = catches && _words.at(1) != "*" ? Type(_words[1]) : -1;
        // A catch names its type first, so its three labels start one word later than those of a
        // finally.
        size_t word = catches ? 2 : 1;
        for (int* place : {&handler.TryStart, &handler.TryEnd, &handler.HandlerStart})
            Later(*place, Named(Current().labels, _words.at(word++)));
    }

    /// Gives the place of the operand.
    int& Emit(Code code) {
        File::InstructionInfo& record = Append(Current().body->Instructions);
        record.OpCode = int(code);
        return record.Operand;
    }

    // The constant fills a record of its own after the instruction: 0x100000002 gives the operand
    // 1 and the opcode 2.
    void EmitWide(uint64_t bits) { Emit(Code(bits)) = int(bits >> 32); }

    // A jump counts from the instruction itself: from index 10 to a label at 7 it is -3.
    std::function<int()> Distance(int from, const std::string& label) {
        return [target = Named(Current().labels, label), from] { return target() - from; };
    }

    int External(const std::string& text) {
        _file.ExternalMethods.Add(Signature(text));
        return _file.ExternalMethods.Count() - 1;
    }

    void Field(int& operand, const std::string& text, const Names& own) {
        const size_t colons = text.find("::");
        // The patch's own fields are stored as the complement, 0 as -1 and 1 as -2, which keeps
        // them apart from the program's fields, whose indexes start at 0.
        if (colons == text.npos) return Later(operand, [index = Named(own, text)] { return ~index(); });
        operand = _file.ExternalFields.Count();
        File::ExternalFieldInfo& field = Append(_file.ExternalFields);
        field.ExternalTypeId = Type(text.substr(0, colons));
        field.FieldName = text.substr(colons + 2);
    }

    void Constant(int& operand, const std::string& text) {
        const size_t colons = text.find("::");
        if (text.starts_with('@')) Later(operand, Named(_methods, text.substr(1)));
        else if (colons == text.npos) operand = Number(1);
        else operand = ParseEnum(*Types::Find(text.substr(0, colons)), text.substr(colons + 2)).To<int>();
    }

    void EmitTable(int& operand, int at) {
        operand = int(_words.size()) - 1;
        for (int index = 0; index < operand; ++index) {
            // Each record holds two distances, the even one in the opcode and the odd one in the
            // operand. Three targets need two records, and all distances count from the Switch.
            if (index % 2 == 0) Emit(Code::Nop);
            File::InstructionInfo& pair = *Current().body->Instructions.Last();
            Later(index % 2 == 0 ? pair.OpCode : pair.Operand, Distance(at, _words[index + 1]));
        }
    }

    void Instruction(Code code) {
        using enum Code;
        const int at = Here();
        int& operand = Emit(code);
        if (code == Endfinally) operand = -1;
        if (_words.size() == 1) return;
        const std::string& text = _words[1];
        if (text.starts_with('#')) return void(operand = std::stoi(text.substr(1), nullptr, 0));
        // Relies on the branch codes standing together in the enum, from Br to Blt_Un.
        if (code >= Br && code <= Blt_Un) return Later(operand, Distance(at, text));

        // clang-format off
        switch (code) {
        case Ldloc: case Ldloca: case Stloc:
            operand = Current().locals.try_emplace(text, Current().locals.size()).first->second;
            return;
        case Ldc_I8: return EmitWide(std::stoull(text, nullptr, 0));
        case Ldc_R8: return EmitWide(std::bit_cast<uint64_t>(std::stod(text)));
        case Ldc_R4: operand = std::bit_cast<int>(std::stof(text)); return;
        case Ldstr:
            operand = _file.StringConstants.Count();
            return _file.StringConstants.Add(text.substr(1, text.size() - 2));
        case Switch: return EmitTable(operand, at);
        // Unlike the branches, Leave holds the label's index in the body, not a distance.
        case Leave: return Later(operand, Named(Current().labels, text));
        case Call: case Callvirt:
            // One argument for body 2 gives 1 << 16 | 2, or 65538. The count is read now, the
            // body's index at the end.
            return Later(operand, [method = Named(_methods, text), count = Number(2)] { return count << 16 | method(); });
        case Callvirtvirt: operand = Number(2) << 16 | Number(1); return;
        case Newanon: return Later(operand, Named(_classes, text));
        case Ldftn: case Ldvirtftn: operand = External(text); return;
        case CallExtern: case Newobj:
            operand = External(text);
            // The number of arguments stands from bit 26 up, above the method's index, and "->"
            // adds one for the receiver: "Shop->Buy(Int32)" counts 2.
            operand |= (_file.ExternalMethods.Last()->Parameters.Count() + (text.find("->") != text.npos)) << 26;
            return;
        case Ldfld: case Ldflda: case Stfld: return Field(operand, text, _fields);
        case Ldsfld: case Ldsflda: case Stsfld: return Field(operand, text, _statics);
        case Castclass: case Isinst: case Unbox: case Unbox_Any: case Box: case Newarr: case Ldtoken: case Ldtype:
        case Initobj: case Constrained: operand = Type(text); return;
        default: return Constant(operand, text);
        }
        // clang-format on
    }

    File& _file;
    Names& _methods;
    Names _classes, _fields, _statics;
    // A deque, since queued fills hold references to its elements, and a vector would move them as
    // it grows.
    std::deque<Method> _bodies;
    std::vector<std::string> _words;
    std::vector<std::function<void()>> _later;
};

} // namespace

Patch::Patch(std::string_view source) : file(Make<File>()) {
    file->Magic = 317431043901;
    file->InterfaceBridgeTypeListName = {"InterfaceBridgeGame, Game"};
    file->WrappersManagerTypeListName = {"WrappersManagerImplGame, Game"};
    file->IdMapAssemblyQualifierListName = {"IdMapGame, Game"};
    Assembler(*file, _methods).Run(source);
}

Bytes Patch::ToBytes() const {
    return WriteObjectGraph(file);
}

Patch& Patch::Load() {
    _machine = PatchManager::Load(Sutrane::Core::PatchTranslator::LoadPatchFromByte(ToBytes()));
    return *this;
}

Any Patch::Run(const std::string& method, const std::vector<Any>& arguments) {
    using namespace Sutrane::Core::Internal;
    if (!_machine) Load();
    Call call;
    for (const Any& argument : arguments)
        call.Push(PushObject(argument, argument ? *argument.GetType() : TypeOf<Any>()));
    const Slot result = _machine->Execute(Find(_methods, method), call);
    // Indexed by the slot's type, so the order here must be that of the slot's number types.
    const TypeInfo* numbers[] = {&TypeOf<int>(), &TypeOf<int64_t>(), &TypeOf<float>(), &TypeOf<double>()};
    return ToObject(result, result.IsNumber() ? *numbers[int(result.Type)] : TypeOf<Any>(), *_machine);
}
