/*
 * Binds a written call to one public method and returns the JSON that records its target, class,
 * signature and argument. The text is parsed once; its path, or the chain of objects above the
 * sender, then gives the receivers, and each receiver's overloads are ranked by a cost. The first
 * receiver with an overload that fits wins, so nearness counts for more than a closer match
 * further up. Methods that were tried and did not fit are gathered on the way, and make up the
 * error if the search ends empty.
 */
#include "tools/packer/Calls.h"

#include <regex>

#include "engine/scene/Recipe.h"
#include "tools/packer/References.h"

namespace Packer {

namespace {

// A cost from here on means that the method cannot take the call. The costs of methods that do fit
// are small steps from 0 to 3, plus 10 for each event value left out, and have to stay below this.
constexpr int Unfit = 1000;

struct CallText {
    std::string path;
    std::string method;
    bool hasBrackets = false;
    std::optional<json::value> argument;
    bool isWord = false; // the argument is a text without quotes: an enum member or a path
};

// `part` is the node's number for the object itself, and that number + 1 + i for its component i.
// With an object numbered 7, its transform is 7 + 1 + 0 = 8 and the next component is 9.
struct Receiver {
    const TypeInfo* type;
    int part;
};

// Splits at the last dot before the method: "A.B.Click(3)" gives the path "A.B", the method
// "Click" and the argument 3. The path may hold no opening bracket, which keeps a dot inside the
// argument, as in "Open(a.b)", out of the path.
CallText ParseCall(std::string_view text) {
    static const std::regex form(R"((?:([^(]+)\.)?(\w+)(\(\s*(.*?)\s*\))?)");
    static const std::regex constant(R"(true|false|null|-?\d+(\.\d+)?)");
    std::cmatch match;
    if (!std::regex_match(text.begin(), text.end(), match, form))
        throw FormatError(fmt::format("\"{}\" is none of Method, Method(argument) and Path.Method(argument)", text));

    CallText call = {.path = match[1], .method = match[2], .hasBrackets = match[3].matched};
    const std::string argument = match[4];
    // The size is tested so that a single quote mark does not count as both the opening and the
    // closing one.
    const bool isQuoted = argument.size() > 1 && argument.starts_with('\'') && argument.ends_with('\'');
    if (std::regex_match(argument, constant)) {
        call.argument = ParseJsonDocument(argument);
    } else if (!argument.empty()) {
        // Quotes keep a text from being read as a constant: '5' arrives as a text, 5 as a number.
        // Empty brackets come to neither branch and leave `argument` unset, but `hasBrackets`
        // still tells "Click()" from "Click".
        call.argument = json::value(isQuoted ? argument.substr(1, argument.size() - 2) : argument);
        call.isWord = !isQuoted;
    }
    return call;
}

// Starts at 1 because component 0 is the transform, which FindReceivers adds by itself where it is
// wanted.
void AddComponents(const Node& node, const ComponentNode* except, std::vector<Receiver>& receivers) {
    for (size_t i = 1; i < node.components.size(); ++i)
        if (&node.components[i] != except) receivers.push_back({node.components[i].type, node.number + 1 + int(i)});
}

/// Those who may be meant, nearest first.
std::vector<Receiver> FindReceivers(Node& node, const ComponentNode& sender, const std::string& path) {
    std::vector<Receiver> receivers;
    if (path.empty()) {
        // A widget's own methods, such as a button's `Click`, must not stand in the way of the game's.
        const ComponentNode* widget = sender.type->GetModule() == "Engine" ? &sender : nullptr;
        // The order is the priority: BindCall stops at the first receiver that fits, so the node's
        // own components go in before those of its parents.
        for (const Node* outer = &node; outer; outer = outer->parent) AddComponents(*outer, widget, receivers);
        return receivers;
    }
    const auto [target, named] = ResolveWithClass(node, path);
    // A class named in the path leaves one receiver, and the object's other components are not
    // tried.
    if (named) return {{named, *target.FindPart(*named)}};
    AddComponents(target, nullptr, receivers);
    // The object and its transform come after the components, so a component's own method is
    // preferred to one of the same name on the object.
    receivers.push_back({&TypeOf<GameObject>(), target.number});
    receivers.push_back({&TypeOf<Transform>(), target.number + 1});
    return receivers;
}

// A word fits an enum or a part of the scene, and a quoted text fits neither. For other constants
// the cost merely sets the order of the attempts: 5 costs 0 for an integer parameter, 1 for
// another number and 3 for an Any. Whether the value can really be turned into the parameter's
// type is left to `bindArgument`.
int CostOfArgument(const CallText& call, const TypeInfo& parameter) {
    const TypeKind kind = parameter.GetKind();
    const bool takesWord = kind == TypeKind::Enum || Internal::IsPartOfScene(parameter);
    if (call.isWord) return !takesWord ? Unfit : kind == TypeKind::Enum ? 0 : 1;
    if (call.argument->is_string() && takesWord) return Unfit;
    if (kind == TypeKind::Any) return 3;
    if (parameter.IsInteger() || kind == TypeKind::String || kind == TypeKind::StdString) return 0;
    return parameter.IsNumber() ? 1 : 2;
}

// An integer may widen to a fractional number for a cost of 1, but a fractional value does not go
// into an integer parameter.
int CostOfValue(const TypeInfo& value, const TypeInfo& parameter) {
    if (value == parameter) return 0;
    const bool widens = value.IsNumber() && parameter.IsNumber() && (value.IsInteger() || !parameter.IsInteger());
    return value.IsA(parameter) || widens ? 1 : parameter.GetKind() == TypeKind::Any ? 2 : Unfit;
}

/// How many of the event's own values the method gets.
size_t CountPassed(const CallText& call, const MethodInfo& method, const TypeInfo& callback) {
    // Brackets mean that the text itself says what is passed, so "Click()" gets none of the
    // event's values. Without them the shorter list decides: two event values and a method with
    // one parameter pass 1.
    return call.hasBrackets ? 0 : std::min(method.GetParameters().size(), callback.GetParameters().size());
}

int CostOf(const CallText& call, const MethodInfo& method, const TypeInfo& callback) {
    const std::span<const ParameterInfo> parameters = method.GetParameters();
    const size_t passed = CountPassed(call, method, callback);
    const size_t given = call.argument ? 1 : passed;
    if (!method.IsPublic() || method.IsStatic() || given > parameters.size()) return Unfit;
    // Testing the first unfilled parameter is enough, since in C++ the parameters after a
    // defaulted one have defaults too.
    if (given < parameters.size() && !parameters[given].defaultValue) return Unfit;
    if (call.argument) return CostOfArgument(call, *parameters[0].type);

    // Each event value left unused costs 10, so taking a value loosely beats ignoring it. For a
    // callback with one int, a method with a float costs 0 + 1 = 1 and one without parameters
    // costs 10.
    int cost = 10 * int(callback.GetParameters().size() - passed);
    for (size_t i = 0; i < passed; ++i) cost += CostOfValue(*callback.GetParameters()[i].type, *parameters[i].type);
    return cost;
}

/// What every component has is meant only where the class is named: "Panel.Destroy" is the object's.
std::vector<const MethodInfo*> FindOverloads(const CallText& call, const Receiver& receiver) {
    std::vector<const MethodInfo*> overloads = receiver.type->FindMethods(call.method);
    // A colon in the path is the sign that a class was named; without one, methods declared by
    // Component itself are dropped.
    if (call.path.find(':') == std::string::npos)
        std::erase_if(overloads,
                      [](const MethodInfo* method) { return method->GetDeclaringType() == TypeOf<Component>(); });
    return overloads;
}

// Collects names to suggest from each receiver's class and its bases, stopping before Component.
// Private methods are left out, as they could not be called anyway.
FormatError UnknownMethod(const CallText& call, const std::vector<Receiver>& receivers) {
    std::vector<std::string> known;
    for (const Receiver& receiver : receivers)
        for (const TypeInfo* type = receiver.type; type && *type != TypeOf<Component>(); type = type->GetBase())
            for (const MethodInfo& method : type->GetDeclaredMethods())
                if (method.IsPublic()) known.emplace_back(method.GetName());
    return Unknown(call.path.empty() ? "component here or above with a method" : "method", call.method, known);
}

} // namespace

json::object BindCall(Node& node, const ComponentNode& sender, std::string_view text, const TypeInfo& callback,
                      const ArgumentBinder& bindArgument) {
    if (callback.GetElement()->GetKind() != TypeKind::Void)
        throw FormatError("only code can give a callback with a result");
    const CallText call = ParseCall(text);
    const std::vector<Receiver> receivers = FindReceivers(node, sender, call.path);
    const auto cost = [&](const MethodInfo* method) { return CostOf(call, *method, callback); };

    std::vector<std::string> misfits;
    for (const Receiver& receiver : receivers) {
        std::vector<const MethodInfo*> overloads = FindOverloads(call, receiver);
        // Cheapest first; overloads of equal cost keep the order in which FindMethods gave them.
        std::ranges::stable_sort(overloads, {}, cost);
        for (const MethodInfo* method : overloads) {
            // Noted before it is tried, so that the catch below can add the binder's reason to the
            // last entry. When the binding succeeds the list is simply dropped.
            misfits.push_back((method->IsPublic() ? "" : "the private ") + method->ToString());
            // The loop goes on past an unfit overload, although the rest cost as much or more, so
            // that the error can name each of them.
            if (cost(method) >= Unfit) continue;
            json::object bound = {{"target", receiver.part},
                                  {"class", method->GetDeclaringType().GetFullName()},
                                  {"method", call.method},
                                  {"signature", method->ToString()},
                                  {"passes", CountPassed(call, *method, callback)}};
            try {
                if (call.argument)
                    bound.emplace("argument", bindArgument(*call.argument, *method->GetParameters()[0].type));
                return bound;
            } catch (const FormatError& error) {
                misfits.back() += fmt::format(" ({})", error.what());
            }
        }
    }
    // No misfits means that no receiver had a method of this name to try, which calls for
    // suggestions instead of reasons.
    if (misfits.empty()) throw UnknownMethod(call, receivers);
    throw FormatError(fmt::format("\"{}\" does not fit {}", text, fmt::join(misfits, ", nor ")));
}

} // namespace Packer
