#include "game/hotpatch/file/SimpleSerializer.h"

#include "engine/files/Files.h"
#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/file/ObjectGraph.h"

namespace Sutrane::Core {

namespace {

using Graph = Internal::ObjectGraph;
using Kind = Graph::Node::Kind;

constexpr int DeepestNesting = 16; // the records go seven deep; a ring would go on for ever

bool IsList(const Graph::Class& type) {
    return type.library.empty() && type.name.starts_with("System.Collections.Generic.List`1");
}

const Graph::Part& MemberOf(const Graph::Node& record, std::string_view name) {
    const auto member = std::ranges::find(record.type->members, name);
    if (member == record.type->members.end()) throw FormatError(fmt::format("{} lacks {}", record.type->name, name));
    return record.parts[member - record.type->members.begin()];
}

/// Makes the records of a patch from a graph, going by the fields that their classes have.
class Builder {
public:
    explicit Builder(const Bytes& bytes) : _graph(AsText(bytes)) {}

    Any BuildRoot() { return Build(_graph.GetRoot(), TypeOf<Any>(), 0); }

private:
    Any Build(const Graph::Part& part, const TypeInfo& expected, int depth) {
        if (depth > DeepestNesting) throw FormatError("the records of a patch lie too deep within each other");
        const auto build = [&]<class T>(const T& value) -> Any {
            if constexpr (std::is_same_v<T, Graph::Link>) return Build(_graph.Follow(value), expected, depth + 1);
            else return value;
        };
        return std::visit(build, part);
    }

    Any Build(const Graph::Node& node, const TypeInfo& expected, int depth) {
        _graph.Spend(1 + node.text.size() / 8 + node.parts.size());
        if (node.kind == Kind::Text) return ToUtf8(ToUtf16(node.text));
        if (node.kind == Kind::Array) return BuildList(node.parts, expected, depth);
        return IsList(*node.type) ? BuildList(ItemsOf(node), expected, depth) : BuildRecord(node, depth);
    }

    /// A list's array has room to spare behind its items.
    std::span<const Graph::Part> ItemsOf(const Graph::Node& list) {
        const auto* link = std::get_if<Graph::Link>(&MemberOf(list, "_items"));
        const auto* size = std::get_if<int32_t>(&MemberOf(list, "_size"));
        const Graph::Node* array = link ? &_graph.Follow(*link) : nullptr;
        if (!array || array->kind != Kind::Array || !size || size_t(*size) > array->parts.size())
            throw FormatError("a list does not have the items that it counts");
        _graph.Spend(*size);
        return std::span(array->parts).first(*size);
    }

    Any BuildList(std::span<const Graph::Part> items, const TypeInfo& expected, int depth) {
        const TypeInfo& type = expected.GetKind() == TypeKind::List ? expected : TypeOf<List<Any>>();
        const Any list = type.Create();
        const Ref<UntypedList> body = list.AsObject().As<UntypedList>();
        for (const Graph::Part& item : items) Fill(body->InsertDefault(body->Count()), *type.GetElement(), item, depth);
        return list;
    }

    Any BuildRecord(const Graph::Node& node, int depth) {
        const TypeInfo& root = TypeOf<Shared::PatchFile>();
        const TypeInfo* type = node.type->library == SimpleSerializer::Library ? FindClass(*node.type) : nullptr;
        if (!type || (type != &root && type->GetOuter() != &root))
            throw FormatError(fmt::format("{} is no record of a patch", node.type->name));
        const Any record = type->Create();
        for (const FieldInfo* field : type->GetFields())
            Fill(field->GetAddress(record), field->GetType(), MemberOf(node, field->GetName()), depth);
        return record;
    }

    const TypeInfo* FindClass(const Graph::Class& described) {
        const auto [known, isNew] = _classes.try_emplace(&described);
        if (isNew) known->second = Types::Find(described.name);
        return known->second;
    }

    void Fill(void* address, const TypeInfo& type, const Graph::Part& part, int depth) {
        const Any value = Build(part, type, depth);
        const bool converts = type.IsNumber() && value.GetType() != &type;
        if (converts || !type.TryUnbox(value, address))
            throw FormatError(fmt::format("a patch holds something else in the place of a {}", type.GetName()));
    }

    Graph _graph;
    std::unordered_map<const Graph::Class*, const TypeInfo*> _classes;
};

} // namespace

Any SimpleSerializer::DeserializeFromBytes(const Bytes& dumpStr) {
    return Builder(dumpStr).BuildRoot();
}

Any SimpleSerializer::DeserializeFromFile(const String& filePath) {
    if (!Files::Exists(filePath)) throw FileNotFound("Deserialize File not exist: " + filePath);
    return DeserializeFromBytes(Files::ReadBytes(filePath));
}

Ref<Shared::PatchFile> PatchTranslator::LoadPatchFromFile(const String& filePath) {
    return SimpleSerializer::DeserializeFromFile(filePath).To<Shared::PatchFile>();
}

Ref<Shared::PatchFile> PatchTranslator::LoadPatchFromByte(const Bytes& patchContent) {
    return SimpleSerializer::DeserializeFromBytes(patchContent).To<Shared::PatchFile>();
}

} // namespace Sutrane::Core
