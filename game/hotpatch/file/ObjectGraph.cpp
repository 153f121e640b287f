#include "game/hotpatch/file/ObjectGraph.h"

#include <cstring>
#include <utility>

namespace Sutrane::Core::Internal {

namespace {

enum class Record : uint8_t {
    Header = 0,
    ClassWithId = 1,
    SystemClassWithMembersAndTypes = 4,
    ClassWithMembersAndTypes = 5,
    Text = 6,
    Array = 7,
    TypedPrimitive = 8,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    ShortNullRun = 13,
    LongNullRun = 14,
    PrimitiveArray = 15,
    ObjectArray = 16,
    TextArray = 17,
};

enum class MemberType : uint8_t { Primitive, Text, Object, SystemClass, Class, ObjectArray, TextArray, PrimitiveArray };

/// `None` for a part that is a record of its own.
enum class Primitive : uint8_t { None = 0, Boolean = 1, Int32 = 8, UInt64 = 16 };

constexpr int DeepestNesting = 32;
constexpr size_t ItemsPerByte = 16;

[[noreturn]] void Refuse(std::string_view why) {
    throw FormatError(fmt::format("the object graph cannot be read: {}", why));
}

} // namespace

class ObjectGraph::Reader {
public:
    Reader(ObjectGraph& graph, std::string_view bytes) : _graph(graph), _rest(bytes) {}

    void ReadStream() {
        if (Read<Record>() != Record::Header) Refuse("it has no header");
        if (const int root = Read<int32_t>(); root != 0) _graph._root = Link{root};
        Read<int32_t>(); // the id of the headers of a remote call
        if (Read<int32_t>() != 1 || Read<int32_t>() != 0) Refuse("its version is not 1.0");
        for (Record record; (record = ReadRecordType()) != Record::End;) ReadRecord(record, 0);
        if (!_rest.empty()) Refuse("bytes follow its end");
    }

private:
    struct Layout {
        std::shared_ptr<const Class> type;
        std::vector<Primitive> members;
    };

    std::string_view Take(size_t count) {
        if (count > _rest.size()) Refuse("it is cut short");
        return std::exchange(_rest, _rest.substr(count)).substr(0, count);
    }

    template <class T>
    T Read() {
        T value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }

    size_t ReadCount() {
        const int count = Read<int32_t>();
        if (count < 0) Refuse("a count is negative");
        _graph.Spend(count);
        return count;
    }

    /// The length comes first, seven bits a byte.
    std::string_view ReadText() {
        size_t length = 0;
        for (int shift = 0; shift < 35; shift += 7) {
            const auto byte = Read<uint8_t>();
            length |= size_t(byte & 0x7F) << shift;
            if (byte < 0x80) return Take(length);
        }
        Refuse("the length of a text has no end");
    }

    /// Takes in the libraries that stand before a record.
    Record ReadRecordType() {
        Record record;
        while ((record = Read<Record>()) == Record::Library) {
            const int id = Read<int32_t>();
            _libraries[id] = ReadText();
        }
        return record;
    }

    Part ReadPrimitive(Primitive type) {
        switch (type) {
        case Primitive::Boolean: return Read<uint8_t>() != 0;
        case Primitive::Int32: return Read<int32_t>();
        case Primitive::UInt64: return Read<uint64_t>();
        default: Refuse(fmt::format("no patch holds the primitive type {}", int(type)));
        }
    }

    Primitive ReadTypeDetails(MemberType type) {
        if (type > MemberType::PrimitiveArray) Refuse("a member is of no known type");
        if (type == MemberType::Primitive) return Read<Primitive>();
        if (type == MemberType::PrimitiveArray) Read<Primitive>();
        if (type == MemberType::SystemClass || type == MemberType::Class) ReadText();
        if (type == MemberType::Class) Read<int32_t>();
        return Primitive::None;
    }

    const Layout& ReadLayout(Record record, int id) {
        if (record == Record::ClassWithId) {
            const auto earlier = _layouts.find(Read<int32_t>());
            if (earlier == _layouts.end()) Refuse("a record is of a class that was not described");
            return earlier->second;
        }
        Class type{.name = ReadText()};
        for (size_t left = ReadCount(); left > 0; --left) type.members.push_back(ReadText());
        std::vector<Primitive> members;
        for (const char member : Take(type.members.size())) members.push_back(ReadTypeDetails(MemberType(member)));
        if (record == Record::ClassWithMembersAndTypes) {
            const auto library = _libraries.find(Read<int32_t>());
            if (library == _libraries.end()) Refuse("a class is of a library that was not named");
            type.library = library->second;
        }
        return _layouts.try_emplace(id, Layout{std::make_shared<Class>(std::move(type)), members}).first->second;
    }

    /// One run of nulls may stand for several parts.
    std::vector<Part> ReadParts(size_t count, auto primitiveAt, int depth) {
        std::vector<Part> parts;
        while (parts.size() < count) {
            if (const Primitive primitive = primitiveAt(parts.size()); primitive != Primitive::None) {
                parts.push_back(ReadPrimitive(primitive));
                continue;
            }
            const Record record = ReadRecordType();
            if (record == Record::ShortNullRun) parts.resize(parts.size() + Read<uint8_t>());
            else if (record == Record::LongNullRun) parts.resize(parts.size() + ReadCount());
            else parts.push_back(ReadRecord(record, depth + 1));
        }
        if (parts.size() > count) Refuse("a run of nulls is too long");
        return parts;
    }

    Node ReadInstance(Record record, int id, int depth) {
        const Layout& layout = ReadLayout(record, id);
        _graph.Spend(layout.members.size());
        const auto primitiveAt = [&](size_t member) { return layout.members[member]; };
        return {.kind = Node::Kind::Record,
                .type = layout.type,
                .parts = ReadParts(layout.members.size(), primitiveAt, depth)};
    }

    Node ReadArray(Record record, int depth) {
        if (record == Record::Array && (Read<uint8_t>() != 0 || Read<int32_t>() != 1)) Refuse("an array is not a row");
        const size_t count = ReadCount();
        Primitive item = Primitive::None;
        if (record == Record::Array) item = ReadTypeDetails(Read<MemberType>());
        if (record == Record::PrimitiveArray) item = Read<Primitive>();
        return {.kind = Node::Kind::Array, .parts = ReadParts(count, [&](size_t) { return item; }, depth)};
    }

    Node ReadNode(Record record, int id, int depth) {
        switch (record) {
        case Record::Text: return {.kind = Node::Kind::Text, .text = ReadText()};
        case Record::ClassWithId:
        case Record::SystemClassWithMembersAndTypes:
        case Record::ClassWithMembersAndTypes: return ReadInstance(record, id, depth);
        case Record::Array:
        case Record::PrimitiveArray:
        case Record::ObjectArray:
        case Record::TextArray: return ReadArray(record, depth);
        default: Refuse(fmt::format("no patch holds the record type {} here", int(record)));
        }
    }

    Part ReadRecord(Record record, int depth) {
        if (depth > DeepestNesting) Refuse("its records are nested too deeply");
        if (record == Record::Null) return nullptr;
        if (record == Record::TypedPrimitive) return ReadPrimitive(Read<Primitive>());
        const int id = Read<int32_t>();
        if (record != Record::Reference && !_graph._nodes.emplace(id, ReadNode(record, id, depth)).second)
            Refuse(fmt::format("two objects have the id {}", id));
        return Link{id};
    }

    ObjectGraph& _graph;
    std::string_view _rest;
    std::unordered_map<int, std::string_view> _libraries;
    std::unordered_map<int, Layout> _layouts;
};

ObjectGraph::ObjectGraph(std::string_view bytes) : _allowance(bytes.size() * ItemsPerByte) {
    Reader(*this, bytes).ReadStream();
}

const ObjectGraph::Node& ObjectGraph::Follow(Link link) const {
    const auto found = _nodes.find(link.id);
    if (found == _nodes.end()) Refuse(fmt::format("no object has the id {}", link.id));
    return found->second;
}

void ObjectGraph::Spend(size_t items) {
    if (items > _allowance) Refuse("it asks for far more than it holds");
    _allowance -= items;
}

} // namespace Sutrane::Core::Internal
