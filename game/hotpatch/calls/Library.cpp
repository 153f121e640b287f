#include "game/hotpatch/calls/Library.h"

#include "engine/text/Format.h"
#include "engine/types/Types.h"
#include "game/hotpatch/calls/AnonymousStorey.h"
#include "game/hotpatch/calls/Enumerator.h"
#include "game/hotpatch/calls/GenericDelegate.h"
#include "game/hotpatch/machine/Array.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"

namespace Sutrane::Core::Internal {

namespace {

using Self = const Any&;
using Arguments = std::span<Any>;
using Kind = ReflectionMethodInvoker::Kind;

const TypeInfo& Void = TypeOf<void>();
const TypeInfo& Bool = TypeOf<bool>();
const TypeInfo& Int = TypeOf<int>();
const TypeInfo& Text = TypeOf<String>();
const TypeInfo& Anything = TypeOf<Any>();

/// Gathers the methods of one type. Their bodies get a receiver of that type or none, and arguments that fit.
class Shelf {
public:
    using Function = std::function<Any(Self, Arguments)>;

    struct Parameter : ParameterInfo {
        Parameter(const ParameterInfo& parameter) : ParameterInfo(parameter) {}
        Parameter(const TypeInfo& type) : ParameterInfo{&type} {}
    };

    explicit Shelf(const TypeInfo& type) : type(type) {}

    void Add(const TypeInfo& result, const char* name, const std::vector<Parameter>& parameters, Function function,
             Kind kind = Kind::Instance) {
        const auto call = [&type = type, parameters, function, kind](Self self, Arguments arguments, Dispatch) {
            if (kind == Kind::Instance && self.GetType() && !IsInstance(self, type))
                throw InvalidCast(fmt::format("{} is no {}", self.GetType()->GetName(), type.GetName()));
            for (size_t i = 0; i < parameters.size(); ++i)
                if (!parameters[i].out) arguments[i] = TypedValue(*parameters[i].type, arguments[i]).Box();
            return function(self, arguments);
        };
        methods.push_back({kind, &type, name, {parameters.begin(), parameters.end()}, &result, call});
    }

    void AddStatic(const TypeInfo& result, const char* name, const std::vector<Parameter>& parameters,
                   Function function) {
        Add(result, name, parameters, std::move(function), Kind::Static);
    }

    void AddConstructor(const std::vector<Parameter>& parameters, Function function) {
        Add(type, ".ctor", parameters, std::move(function), Kind::Constructor);
    }

    const TypeInfo& type;
    std::vector<ReflectionMethodInvoker> methods;
};

class PlainObject final : public Object {};

Self Present(Self self) {
    if (!self.GetType()) throw NullReference();
    return self;
}

bool IsOfClass(Self self) {
    return Present(self).GetType()->GetKind() == TypeKind::Class;
}

/// Long texts count as work, so that a limit on steps is one on memory too.
Any Counted(const String& text) {
    ThreadStackInfo::Stack().Spend(std::ssize(text.Str()) / 64);
    return text;
}

String TextOf(Self value) {
    const std::optional<TypeObject> type = value.As<TypeObject>();
    return type ? String(type->type->GetFullName()) : value.ToString();
}

void AddObjectMethods(Shelf& shelf) {
    shelf.Add(Text, "ToString", {}, [](Self self, Arguments) { return TextOf(Present(self)); });
    shelf.Add(Bool, "Equals", {Anything},
              [](Self self, Arguments a) { return IsOfClass(self) ? self.AsObject()->Equals(a[0]) : self == a[0]; });
    shelf.Add(Int, "GetHashCode", {}, [](Self self, Arguments) {
        return IsOfClass(self) ? self.AsObject()->GetHashCode() : int(self.GetHash());
    });
    shelf.Add(TypeOf<TypeObject>(), "GetType", {},
              [](Self self, Arguments) { return TypeObject{Present(self).GetType()}; });
}

/// For an override in a class of the patch that calls its base.
void AddStoreyMethods(Shelf& shelf) {
    shelf.Add(Bool, "ObjectEquals", {Anything},
              [](Self self, Arguments a) { return self.AsObject()->Object::Equals(a[0]); });
    shelf.Add(Int, "ObjectGetHashCode", {},
              [](Self self, Arguments) { return self.AsObject()->Object::GetHashCode(); });
    shelf.Add(Text, "ObjectToString", {}, [](Self self, Arguments) { return self.AsObject()->Object::ToString(); });
}

void AddTypeMethods(Shelf& shelf) {
    shelf.AddStatic(shelf.type, "GetTypeFromHandle", {TypeOf<TypeHandle>()},
                    [](Self, Arguments a) { return TypeObject{a[0].To<TypeHandle>().type}; });
    shelf.Add(Text, "get_Name", {},
              [](Self self, Arguments) { return Present(self).To<TypeObject>().type->GetName(); });
    shelf.Add(Text, "get_FullName", {}, [](Self self, Arguments) { return TextOf(Present(self)); });
}

void AddTextMethods(Shelf& shelf) {
    const auto concat = [](Self, Arguments parts) {
        String text = "";
        for (const Any& part : parts) text += TextOf(part);
        return Counted(text);
    };
    for (size_t count = 2; count <= 4; ++count) {
        shelf.AddStatic(Text, "Concat", std::vector<Shelf::Parameter>(count, Text), concat);
        std::vector<Shelf::Parameter> parameters(count, Anything);
        shelf.AddStatic(Text, "Concat", parameters, concat);
        parameters[0] = Text;
        shelf.AddStatic(Text, "Format", parameters,
                        [](Self, Arguments a) { return Counted(FormatAll(a[0].ToString(), a.subspan(1))); });
    }
    shelf.AddStatic(Text, "Format", {Text, TypeOf<List<Any>>()}, [](Self, Arguments a) {
        return Counted(FormatAll(a[0].ToString(), a[1].As<List<Any>>().Copy().View()));
    });
    shelf.AddStatic(Bool, "op_Equality", {Text, Text}, [](Self, Arguments a) { return a[0] == a[1]; });
    shelf.AddStatic(Bool, "op_Inequality", {Text, Text}, [](Self, Arguments a) { return a[0] != a[1]; });
    shelf.AddStatic(Bool, "IsNullOrEmpty", {Text}, [](Self, Arguments a) { return a[0].ToString().IsEmpty(); });
    shelf.Add(Int, "get_Length", {}, [](Self self, Arguments) { return self.ToString().Length(); });
    shelf.Add(TypeOf<char16_t>(), "get_Chars", {Int}, [](Self self, Arguments a) {
        const std::u16string units = ToUtf16(self.ToString());
        const int index = a[0].To<int>();
        if (size_t(index) >= units.size()) ::Internal::ThrowIndexOutOfRange(index, int(units.size()));
        return units[index];
    });
}

void AddOptionalMethods(Shelf& shelf) {
    const TypeInfo& content = *shelf.type.GetElement();
    shelf.AddConstructor({content}, [](Self, Arguments a) { return a[0]; });
    shelf.Add(Bool, "get_HasValue", {}, [](Self self, Arguments) { return self.GetType() != nullptr; });
    shelf.Add(content, "get_Value", {}, [](Self self, Arguments) { return Clone(Present(self)); });
    shelf.Add(content, "GetValueOrDefault", {},
              [&content](Self self, Arguments) { return self.GetType() ? Clone(self) : DefaultOf(content); });
}

int IndexOf(Self list, const Any& item) {
    if (!list) return -1;
    const Array array(list);
    for (int index = 0; index < array.Count(); ++index)
        if (array.Get(index) == item) return index;
    return -1;
}

Any SetItems(Self list, const std::vector<Any>& items) {
    for (int index = 0; index < std::ssize(items); ++index) Array(list).Set(index, items[index]);
    return {};
}

/// By insertion: a patch's own order may contradict itself. Equal items keep theirs.
Any Sort(Self list, const std::function<bool(Self, Self)>& isLess) {
    std::vector<Any> sorted;
    for (const Any& item : ItemsOf(list)) sorted.insert(std::ranges::upper_bound(sorted, item, isLess), item);
    return SetItems(list, sorted);
}

/// The order of numbers and of texts; other items have none.
bool IsLess(Self left, Self right) {
    if (left.Is<String>() || right.Is<String>()) return left.ToString() < right.ToString();
    const TypeKind kind = Present(left).GetType()->GetKind();
    if (kind == TypeKind::Float || kind == TypeKind::Double) return left.To<double>() < right.To<double>();
    return left.To<int64_t>() < right.To<int64_t>();
}

Any Insert(const Array& array, int index, const Any& item) {
    array.GetItems().InsertDefault(index);
    array.Set(index, item);
    return {};
}

Any Walk(const std::vector<Any>& items) {
    return New<Enumerator>(List<Any>(items.begin(), items.end()));
}

/// None reads as empty and cannot be changed, as in compiled code.
void AddListMethods(Shelf& shelf) {
    const TypeInfo& item = *shelf.type.GetElement();
    shelf.AddConstructor({}, [&type = shelf.type](Self, Arguments) { return type.Create(); });
    shelf.Add(Int, "get_Count", {}, [](Self self, Arguments) { return self ? Array(self).Count() : 0; });
    shelf.Add(item, "get_Item", {Int}, [](Self self, Arguments a) { return Array(self).Get(a[0].To<int>()); });
    shelf.Add(Int, "IndexOf", {item}, [](Self self, Arguments a) { return IndexOf(self, a[0]); });
    shelf.Add(Bool, "Contains", {item}, [](Self self, Arguments a) { return IndexOf(self, a[0]) >= 0; });
    shelf.Add(Void, "Add", {item},
              [](Self self, Arguments a) { return Insert(Array(self), Array(self).Count(), a[0]); });
    shelf.Add(Void, "Insert", {Int, item},
              [](Self self, Arguments a) { return Insert(Array(self), a[0].To<int>(), a[1]); });
    shelf.Add(Void, "set_Item", {Int, item}, [](Self self, Arguments a) {
        Array(self).Set(a[0].To<int>(), a[1]);
        return Any();
    });
    shelf.Add(Bool, "Remove", {item}, [](Self self, Arguments a) {
        const int index = IndexOf(self, a[0]);
        if (index >= 0) Array(self).GetItems().RemoveAt(index);
        return index >= 0;
    });
    shelf.Add(Void, "RemoveAt", {Int}, [](Self self, Arguments a) {
        Array(self).GetItems().RemoveAt(a[0].To<int>());
        return Any();
    });
    shelf.Add(Void, "Clear", {}, [](Self self, Arguments) {
        Array(self).GetItems().Clear();
        return Any();
    });
    shelf.Add(Void, "AddRange", {shelf.type}, [](Self self, Arguments a) {
        for (const Any& added : ItemsOf(a[0])) Insert(Array(self), Array(self).Count(), added);
        return Any();
    });
    shelf.Add(Void, "Reverse", {}, [](Self self, Arguments) {
        std::vector<Any> items = ItemsOf(self);
        std::ranges::reverse(items);
        return SetItems(self, items);
    });
    shelf.Add(Void, "Sort", {}, [](Self self, Arguments) { return Sort(self, IsLess); });
    shelf.Add(Void, "Sort", {CallbackOn(item, 2, Int)}, [](Self self, Arguments a) {
        return Sort(self, [&](Self left, Self right) {
            Any pair[] = {left, right};
            return InvokeCallback(a[0], pair).To<int>() < 0;
        });
    });
    shelf.Add(item, "Find", {CallbackOn(item, 1, Bool)}, [&item](Self self, Arguments a) {
        for (Any candidate : ItemsOf(self))
            if (InvokeCallback(a[0], {&candidate, 1}).To<bool>()) return candidate;
        return DefaultOf(item);
    });
    shelf.Add(TypeOf<IEnumerator>(), "GetEnumerator", {}, [](Self self, Arguments) { return Walk(ItemsOf(self)); });
}

UntypedMap& Entries(Self map) {
    return *map.AsObject().As<UntypedMap>();
}

int PositionOf(Self map, const Any& key) {
    return map ? Entries(map).PositionOf(TypedValue(*map.GetType()->GetKey(), key).GetAddress()) : -1;
}

Any ValueAt(Self map, int position) {
    if (position < 0) ::Internal::ThrowKeyNotFound();
    return map.GetType()->GetElement()->Box(Entries(map).ValueAddress(position));
}

Any KeyAt(Self map, int position) {
    return map.GetType()->GetKey()->Box(Entries(map).KeyAddress(position));
}

/// What `at` gives for each entry.
std::vector<Any> Gather(Self map, const std::function<Any(Self, int)>& at) {
    std::vector<Any> gathered;
    const int count = map ? Entries(map).Count() : 0;
    ThreadStackInfo::Stack().Spend(count);
    for (int position = 0; position < count; ++position) gathered.push_back(at(map, position));
    return gathered;
}

Any SetValue(Self map, Arguments keyAndValue) {
    const TypeInfo& type = *Present(map).GetType();
    void* place = Entries(map).FindOrInsert(TypedValue(*type.GetKey(), keyAndValue[0]).GetAddress());
    const Any old = type.GetElement()->Box(place); // ending it may run code that changes this map, so it ends last
    type.GetElement()->Unbox(keyAndValue[1], place);
    return {};
}

void AddMapMethods(Shelf& shelf) {
    const TypeInfo& key = *shelf.type.GetKey();
    const TypeInfo& value = *shelf.type.GetElement();
    shelf.AddConstructor({}, [&type = shelf.type](Self, Arguments) { return type.Create(); });
    shelf.Add(Int, "get_Count", {}, [](Self self, Arguments) { return self ? Entries(self).Count() : 0; });
    shelf.Add(value, "get_Item", {key}, [](Self self, Arguments a) { return ValueAt(self, PositionOf(self, a[0])); });
    shelf.Add(Void, "set_Item", {key, value}, SetValue);
    shelf.Add(Bool, "ContainsKey", {key}, [](Self self, Arguments a) { return PositionOf(self, a[0]) >= 0; });
    shelf.Add(Void, "Add", {key, value}, [](Self self, Arguments a) {
        if (PositionOf(self, a[0]) >= 0) ::Internal::ThrowDuplicateKey();
        return SetValue(self, a);
    });
    const ParameterInfo found{.type = &value, .byReference = true, .out = true};
    shelf.Add(Bool, "TryGetValue", {key, found}, [&value](Self self, Arguments a) {
        const int position = PositionOf(self, a[0]);
        a[1] = position >= 0 ? ValueAt(self, position) : DefaultOf(value);
        return position >= 0;
    });
    shelf.Add(Bool, "Remove", {key}, [](Self self, Arguments a) {
        const int position = PositionOf(self, a[0]);
        if (position >= 0) Entries(self).RemoveAt(position);
        return position >= 0;
    });
    shelf.Add(Void, "Clear", {}, [](Self self, Arguments) {
        Entries(self).Clear();
        return Any();
    });
    shelf.Add(Anything, "get_Keys", {}, [&key, listType = FindListOf(key)](Self self, Arguments) {
        return Array::Create(key, listType, Gather(self, KeyAt));
    });
    shelf.Add(Anything, "get_Values", {}, [&value, listType = FindListOf(value)](Self self, Arguments) {
        return Array::Create(value, listType, Gather(self, ValueAt));
    });
    shelf.Add(TypeOf<IEnumerator>(), "GetEnumerator", {}, [](Self self, Arguments) {
        return Walk(Gather(self, [](Self map, int i) { return New<KeyValuePair>(KeyAt(map, i), ValueAt(map, i)); }));
    });
}

/// The machine itself makes a callback, of a target and a method. Calling none does nothing, as in compiled code.
void AddCallbackMethods(Shelf& shelf) {
    const TypeInfo& result = *shelf.type.GetElement();
    const std::span<const ParameterInfo> parameters = shelf.type.GetParameters();
    shelf.AddConstructor({Anything, TypeOf<int64_t>()},
                         [](Self, Arguments) -> Any { throw ArgumentError("a callback is made by Newobj"); });
    shelf.Add(result, "Invoke", {parameters.begin(), parameters.end()},
              [&result](Self self, Arguments a) { return self ? InvokeCallback(self, a) : DefaultOf(result); });
}

} // namespace

std::vector<ReflectionMethodInvoker> LibraryMethods(const TypeInfo& type) {
    Shelf shelf(type);
    switch (type.GetKind()) {
    case TypeKind::Any: shelf.AddConstructor({}, [](Self, Arguments) { return New<PlainObject>(); }); break;
    case TypeKind::String: AddTextMethods(shelf); break;
    case TypeKind::Optional: AddOptionalMethods(shelf); break;
    case TypeKind::List: AddListMethods(shelf); break;
    case TypeKind::Map: AddMapMethods(shelf); break;
    case TypeKind::Callback: AddCallbackMethods(shelf); break;
    default: break;
    }
    if (type == TypeOf<TypeObject>()) AddTypeMethods(shelf);
    if (type == TypeOf<AnonymousStorey>()) AddStoreyMethods(shelf);
    if (type == Anything || type == Text || type.IsScalar()) AddObjectMethods(shelf);
    return shelf.methods;
}

} // namespace Sutrane::Core::Internal
