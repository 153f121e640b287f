/*
 * Turns the type names in a patch, spelled as .NET reflection spells them, into the program's own
 * `TypeInfo`, or null. `ResolveType` cuts off the module and a trailing '&', then `FindBare` peels
 * off arrays and type arguments, coming back to itself through `FindQualified` for the arguments.
 * What is left goes to `FindPlain`, or to `FindGeneric`, which rewrites it as the program spells
 * its lists, maps and callbacks. `InModule` then drops a type that lies in another module than the
 * one named. The only state kept between calls is the fixed table of standard names.
 */
#include "game/hotpatch/load/TypeNames.h"

#include <map>

#include "engine/types/Types.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/Interfaces.h"
#include "game/hotpatch/calls/AnonymousStorey.h"
#include "game/hotpatch/calls/Enumerator.h"
#include "game/hotpatch/calls/GenericDelegate.h"
#include "game/hotpatch/machine/Array.h"

namespace Sutrane::Core::Internal {

namespace {

// Bounds the recursion of `FindBare`, so that a name cannot use up the native stack. Depths 0 to 8
// are served; an array's "[]" takes one level, just as a type argument does.
constexpr int DeepestNesting = 8;

/// The classes of the standard library of ECMA-335 that go by another name here. Numbers and texts only lose "System.".
const std::map<std::string_view, const TypeInfo*>& StandardTypes() {
    // Built on the first call. The keys are views of literals, so they stay valid as long as the
    // table.
    static const std::map<std::string_view, const TypeInfo*> types = {
        {"System.Object", &TypeOf<Any>()},
        {"System.IntPtr", &TypeOf<int64_t>()},
        {"System.UIntPtr", &TypeOf<uint64_t>()},
        {"System.Type", &TypeOf<TypeObject>()},
        {"System.RuntimeTypeHandle", &TypeOf<TypeHandle>()},
        {"System.Action", &TypeOf<Callback<void()>>()},
        {"System.IDisposable", &TypeOf<IDisposable>()},
        {"System.Collections.IEnumerator", &TypeOf<IEnumerator>()},
        {"System.Collections.IEnumerable", &TypeOf<IEnumerable>()},
        {"System.Exception", &TypeOf<Error>()},
        {"System.ArgumentException", &TypeOf<ArgumentError>()},
        {"System.ArrayTypeMismatchException", &TypeOf<ArrayTypeMismatch>()},
        {"System.FormatException", &TypeOf<FormatError>()},
        {"System.IndexOutOfRangeException", &TypeOf<IndexOutOfRange>()},
        {"System.InvalidCastException", &TypeOf<InvalidCast>()},
        {"System.InvalidProgramException", &TypeOf<InvalidProgram>()},
        {"System.NotImplementedException", &TypeOf<NotImplemented>()},
        {"System.NotSupportedException", &TypeOf<NotSupported>()},
        {"System.NullReferenceException", &TypeOf<NullReference>()},
        {"System.OverflowException", &TypeOf<Overflow>()},
        {"System.StackOverflowException", &TypeOf<StackOverflow>()},
        {"System.Collections.Generic.KeyNotFoundException", &TypeOf<KeyNotFound>()},
        {"Sutrane.Core.AnonymousStorey", &TypeOf<AnonymousStorey>()},
    };
    return types;
}

std::string_view Trim(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    return text;
}

/// At the commas that stand in no brackets.
std::vector<std::string_view> Split(std::string_view text) {
    // At least one part comes back, even for an empty text, so callers may read `parts[0]`
    // unasked. "A[[X, M],[Y, M]], N" gives "A[[X, M],[Y, M]]" and "N", since the inner commas lie
    // at depth 1 or 2.
    std::vector<std::string_view> parts;
    size_t start = 0;
    int depth = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        depth += (text[at] == '[' || text[at] == '<') - (text[at] == ']' || text[at] == '>');
        if (text[at] != ',' || depth != 0) continue;
        parts.push_back(Trim(text.substr(start, at - start)));
        start = at + 1;
    }
    parts.push_back(Trim(text.substr(start)));
    return parts;
}

const TypeInfo* FindPlain(std::string_view name) {
    // The table goes first, because its names also start with "System." and would otherwise only
    // lose that prefix.
    if (const auto standard = StandardTypes().find(name); standard != StandardTypes().end()) return standard->second;
    if (!name.starts_with("System.")) return Types::Find(name);
    const TypeInfo* builtIn = Types::Find(name.substr(name.find('.') + 1));
    // "System.Int32" is looked up as "Int32". A type that has a module is refused here, or a game
    // class with such a short name would pass for a standard one.
    return builtIn && builtIn->GetModule().empty() ? builtIn : nullptr;
}

/// What `Find` and `Sort` take for a list of such items, if there are any lists of them.
const TypeInfo* FindCallbackOn(std::string_view item, int count, const TypeInfo& result) {
    const TypeInfo* type = Types::Find(item);
    return type && FindListOf(*type) ? &CallbackOn(*type, count, result) : nullptr;
}

/// Otherwise only the lists, maps and callbacks that the program was compiled with are there.
const TypeInfo* FindGeneric(std::string_view family, std::span<const std::string> arguments) {
    // The arguments are already the program's full names, not the patch's spelling, so the joined
    // text can go straight into a name for `Types::Find`.
    const std::string all = fmt::format("{}", fmt::join(arguments, ", "));
    if (family == "System.Collections.Generic.List") return Types::Find(fmt::format("List<{}>", all));
    if (family == "System.Collections.Generic.Dictionary") return Types::Find(fmt::format("Map<{}>", all));
    if (family == "System.Collections.Generic.KeyValuePair") return &TypeOf<KeyValuePair>();
    // The two interfaces over `Any` must be asked for before the general `IEnumerable` below,
    // which takes a list in place of the interface.
    if (family == "System.Collections.Generic.IEnumerator" && all == "Any") return &TypeOf<IObjectEnumerator>();
    if (family == "System.Collections.Generic.IEnumerable" && all == "Any") return &TypeOf<IObjectEnumerable>();
    if (family == "System.Collections.Generic.IEnumerable") return Types::Find(fmt::format("List<{}>", all));
    if (family == "System.Nullable") return Types::Find(fmt::format("Nullable<{}>", all));
    if (family == "System.Predicate") return FindCallbackOn(all, 1, TypeOf<bool>());
    if (family == "System.Comparison") return FindCallbackOn(all, 2, TypeOf<int>());
    if (family == "System.Action") return Types::Find(fmt::format("Callback<Void({})>", all));
    if (family != "System.Func") return nullptr;
    // The last argument of a `Func` is its result, which is written first here: A, B, R becomes
    // "Callback<R(A, B)>". `arguments` is not empty, since `Split` gives at least one part.
    return Types::Find(
        fmt::format("Callback<{}({})>", arguments.back(), fmt::join(arguments.first(arguments.size() - 1), ", ")));
}

const TypeInfo* FindQualified(std::string_view name, int depth);

const TypeInfo* FindBare(std::string_view name, int depth) {
    if (depth > DeepestNesting) return nullptr;
    // Comes before the search for '[', since an array also ends in ']' and would be taken for a
    // generic type without arguments. "X[][]" loses its last pair first and ends as a list of
    // lists of X.
    if (name.ends_with("[]")) {
        const TypeInfo* element = FindBare(name.substr(0, name.size() - 2), depth + 1);
        return element ? Types::Find(fmt::format("List<{}>", element->GetFullName())) : nullptr;
    }
    const size_t bracket = name.find('[');
    if (bracket == name.npos || !name.ends_with(']')) return FindPlain(name);
    // The nested enumerator of a generic collection is served by the common interface, so its type
    // arguments are not even looked up.
    if (name.substr(0, bracket).ends_with("+Enumerator")) return &TypeOf<IEnumerator>();

    std::vector<std::string> arguments;
    for (std::string_view argument : Split(name.substr(bracket + 1, name.size() - bracket - 2))) {
        // An argument that names its module has brackets of its own, as in "[X, M]". They must go
        // before `FindQualified` splits it, or the comma inside would not count.
        if (argument.starts_with('[') && argument.ends_with(']')) argument = argument.substr(1, argument.size() - 2);
        const TypeInfo* type = FindQualified(argument, depth + 1);
        // One unknown argument makes the whole type unknown.
        if (!type) return nullptr;
        arguments.push_back(type->GetFullName());
    }
    // "System.Func`2" is cut to "System.Func". Without a '`' the whole name stays, brackets
    // included, which matches no family and gives null.
    return FindGeneric(name.substr(0, name.find('`')), arguments);
}

/// Standard types are found whatever module is named for them.
const TypeInfo* InModule(const TypeInfo* type, std::span<const std::string_view> parts) {
    // A name without a module matches in whichever module the type lies. For a generic type this
    // looks at the outer name only; its arguments have been through `FindQualified`, each with its
    // own module.
    if (!type || parts.size() < 2 || parts[0].starts_with("System.") || ModuleOf(*type).empty()) return type;
    return ModuleOf(*type) == parts[1] ? type : nullptr;
}

const TypeInfo* FindQualified(std::string_view name, int depth) {
    // Only the first two parts count. A version or other details after the module are ignored.
    const std::vector<std::string_view> parts = Split(name);
    return InModule(FindBare(parts[0], depth), parts);
}

} // namespace

NamedType ResolveType(std::string_view name) {
    // Asked before any parsing, which bounds the work that a single name can cause.
    if (name.size() > LongestTypeName) return {};
    const std::vector<std::string_view> parts = Split(name);
    const bool byReference = parts[0].ends_with('&');
    // `byReference` counts as 1 here and takes off the '&'. "System.Int32&, M" is looked up as
    // "System.Int32", and the flag is set even if no type is found.
    return {InModule(FindBare(parts[0].substr(0, parts[0].size() - byReference), 0), parts), byReference};
}

bool NamesPartOfModule(std::string_view name, std::string_view part, std::string_view module) {
    const std::vector<std::string_view> parts = Split(name);
    // The part and the module are written together: "IdMap" and "Game" match "IdMapGame" and
    // "IdMapGame, Game", but not "IdMapGame, Other".
    return parts[0] == fmt::format("{}{}", part, module) && (parts.size() == 1 || parts[1] == module);
}

std::string_view ModuleOf(const TypeInfo& type) {
    return type.GetNamespace().starts_with("Sutrane") ? "Sutrane.Core" : std::string_view(type.GetModule());
}

} // namespace Sutrane::Core::Internal
