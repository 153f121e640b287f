#include "tests/support/PatchWriter.h"

#include <bit>
#include <deque>

#include "engine/types/Members.h"
#include "game/hotpatch/file/SimpleSerializer.h"

namespace {

enum Record : uint8_t {
    Header = 0,
    ClassWithId = 1,
    SystemClass = 4,
    LibraryClass = 5,
    Text = 6,
    Array = 7,
    Reference = 9,
    Null = 10,
    End = 11,
    Library = 12,
    ShortNullRun = 13,
    LongNullRun = 14,
    PrimitiveArray = 15,
    TextArray = 17,
};

constexpr int RootId = 1;
constexpr int LibraryId = 2;

/// 0 for a type that is none.
uint8_t PrimitiveOf(const TypeInfo& type) {
    return type == TypeOf<bool>() ? 1 : type == TypeOf<int>() ? 8 : type == TypeOf<uint64_t>() ? 16 : 0;
}

std::string NameOf(const TypeInfo& type) {
    if (type.GetKind() != TypeKind::List) return type.GetFullName();
    const TypeInfo& item = *type.GetElement();
    const bool own = item.GetKind() == TypeKind::Class;
    return fmt::format("System.Collections.Generic.List`1[[{}]]",
                       own ? item.GetFullName() + ", " + Sutrane::Core::SimpleSerializer::Library
                           : "System." + item.GetFullName());
}

class Writer {
public:
    Bytes Write(const Any& root) {
        Put(Header, RootId, -1, 1, 0, Library, LibraryId);
        PutText(Sutrane::Core::SimpleSerializer::Library);
        for (_due.push_back({RootId, root}); !_due.empty(); _due.pop_front()) {
            const Due& next = _due.front();
            if (next.isArray) PutArray(next.id, next.object);
            else if (next.object.GetType()->GetKind() == TypeKind::List) PutList(next.id, next.object);
            else PutRecord(next.id, next.object);
        }
        Put(End);
        return ToBytes(_bytes);
    }

private:
    struct Due {
        int id;
        Any object;
        bool isArray = false;
    };

    /// How a member's type is told: its kind, and later what more there is to say.
    struct Member {
        std::string name;
        const TypeInfo& type;
        bool isArray = false;

        uint8_t Kind() const {
            if (PrimitiveOf(type)) return isArray ? 7 : 0;
            if (type == TypeOf<String>()) return isArray ? 6 : 1;
            return type.GetKind() == TypeKind::List ? 3 : 4;
        }
    };

    void Put(const auto&... values) { (_bytes.append(reinterpret_cast<const char*>(&values), sizeof values), ...); }

    void PutText(std::string_view text) {
        size_t length = text.size();
        for (; length >= 0x80; length >>= 7) Put(uint8_t(length | 0x80));
        Put(uint8_t(length));
        _bytes += text;
    }

    void PutDetails(const Member& member) {
        if (PrimitiveOf(member.type)) Put(PrimitiveOf(member.type));
        if (member.type.IsHandle()) PutText(NameOf(member.type) + (member.isArray ? "[]" : ""));
        if (member.type.GetKind() == TypeKind::Class) Put(LibraryId);
    }

    void PutClass(int id, const TypeInfo& type, const std::vector<Member>& members) {
        if (const auto [first, isNew] = _described.try_emplace(&type, id); !isNew)
            return Put(ClassWithId, id, first->second);
        const bool own = type.GetKind() == TypeKind::Class;
        Put(own ? LibraryClass : SystemClass, id);
        PutText(NameOf(type));
        Put(int(members.size()));
        for (const Member& member : members) PutText(member.name);
        for (const Member& member : members) Put(member.Kind());
        for (const Member& member : members) PutDetails(member);
        if (own) Put(LibraryId);
    }

    void PutValue(const Any& value) {
        if (!value) return Put(Null);
        if (PrimitiveOf(*value.GetType())) {
            _bytes.append(static_cast<const char*>(value.GetAddress()), value.GetType()->GetOperations().size);
        } else if (value.Is<String>()) {
            Put(Text, ++_lastId);
            PutText(value.ToString());
        } else {
            const auto [known, isNew] = _ids.try_emplace(value, _lastId + 1);
            if (isNew) _due.push_back({++_lastId, value});
            Put(Reference, known->second);
        }
    }

    void PutRecord(int id, const Any& record) {
        std::vector<Member> members;
        for (const FieldInfo* field : record.GetType()->GetFields())
            members.push_back({field->GetName(), field->GetType()});
        PutClass(id, *record.GetType(), members);
        for (const FieldInfo* field : record.GetType()->GetFields()) PutValue(field->Get(record));
    }

    void PutList(int id, const Any& list) {
        const TypeInfo& type = *list.GetType();
        PutClass(id, type,
                 {{"_items", *type.GetElement(), true}, {"_size", TypeOf<int>()}, {"_version", TypeOf<int>()}});
        _due.push_back({++_lastId, list, true});
        Put(Reference, _lastId, list.As<UntypedList>()->Count(), 0);
    }

    void PutArray(int id, const Any& list) {
        const Member item{"", *list.GetType()->GetElement()};
        const Ref<UntypedList> items = list.As<UntypedList>();
        const int room = items->Count() == 0 ? 0 : std::bit_ceil(unsigned(items->Count()));
        if (item.type.IsHandle()) Put(Array, id, uint8_t(0), 1, room, item.Kind());
        else Put(PrimitiveOf(item.type) ? PrimitiveArray : TextArray, id, room);
        PutDetails(item);

        for (int index = 0; index < items->Count(); ++index) PutValue(item.type.Box(items->ItemAddress(index)));
        const int spare = room - items->Count();
        if (PrimitiveOf(item.type)) _bytes.append(spare * item.type.GetOperations().size, 0);
        else if (spare > 255) Put(LongNullRun, spare);
        else if (spare > 1) Put(ShortNullRun, uint8_t(spare));
        else if (spare == 1) Put(Null);
    }

    std::string _bytes;
    std::deque<Due> _due;
    std::unordered_map<Any, int> _ids;
    std::map<const TypeInfo*, int> _described;
    int _lastId = LibraryId;
};

} // namespace

Bytes WriteObjectGraph(const Any& root) {
    return Writer().Write(root);
}
