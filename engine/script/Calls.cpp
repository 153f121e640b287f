/*
 * Carries calls between Lua and reflected C++ in both directions. A script's call converts the Lua
 * arguments for each overload, keeps the cheapest fit, invokes it and pushes its results;
 * constructors and callbacks go through the same matching. The other way, a script function
 * wrapped in a ScriptBody serves as a callback or a method replacement, and its Lua results are
 * converted back into the C++ result and by-reference arguments. Both directions meet in the
 * interpreter's `replacedCall`: it is filled while a script body runs, and the calls which that
 * body makes consult it.
 */
#include "engine/script/Calls.h"

#include "engine/script/Places.h"
#include "engine/script/ScriptRoutine.h"
#include "engine/types/Arguments.h"
#include "engine/types/Types.h"

namespace Internal {

namespace {

using Parameters = std::span<const ParameterInfo>;

/// Of what only a script's value can do, as a table that becomes a list: still better than going in as an `Any`.
constexpr int ScriptConversionCost = 10;

// One overload that the given arguments fit; the lowest cost wins. `method` stays null until
// KeepBetter accepts the match.
struct Match {
    const MethodInfo* method = nullptr;
    std::vector<Any> arguments; // one for each parameter
    int cost = 0;
};

/// Takes the values from `first` to the top as the arguments.
std::optional<Match> MatchArguments(lua_State* lua, int first, Parameters parameters) {
    Match match;
    int index = first;
    for (const ParameterInfo& parameter : parameters) {
        std::optional<Any> value;
        // An out parameter gets an empty placeholder and does not advance `index`, so the next
        // value of the script goes to the next parameter that takes one.
        if (parameter.out) {
            value = Any();
        } else if (index <= lua_gettop(lua)) {
            // A value that was given but does not convert ends the match, even if the parameter
            // has a default. An explicit nil counts as given.
            value = TryConvert(lua, index, *parameter.type);
            if (value) match.cost += ConversionCost(Read(lua, index), *parameter.type).value_or(ScriptConversionCost);
            ++index;
        } else if (parameter.defaultValue) {
            value = parameter.defaultValue();
            // Among fits that are otherwise equal, this lets the overload that needs fewer
            // defaults win.
            ++match.cost;
        }
        if (!value) return std::nullopt;
        match.arguments.push_back(*value);
    }
    // Values left over rule the overload out. With `first` 2 and three values the top is 4; two
    // plain parameters leave `index` at 4 and fail, three leave it at 5 and fit.
    return index > lua_gettop(lua) ? std::optional(match) : std::nullopt;
}

// On equal cost the earlier candidate stays, so the order of the overloads settles ties.
void KeepBetter(std::optional<Match>& best, std::optional<Match> match, const MethodInfo& method) {
    if (!match || (best && best->cost <= match->cost)) return;
    best = std::move(match);
    best->method = &method;
}

std::string DescribeArguments(lua_State* lua, int first) {
    std::vector<std::string> given;
    for (int index = first; index <= lua_gettop(lua); ++index) given.push_back(DescribeValue(lua, index));
    return fmt::format("({})", fmt::join(given, ", "));
}

int PushResults(lua_State* lua, const TypeInfo& type, const Any& result, Parameters parameters,
                std::span<const Any> arguments) {
    // The number of results is measured rather than computed. A void method adds nothing, not even
    // a nil, so its first by-reference value becomes the first result.
    const int top = lua_gettop(lua);
    if (type.GetKind() != TypeKind::Void) Push(lua, result);
    for (size_t i = 0; i < parameters.size(); ++i)
        if (parameters[i].byReference) Push(lua, arguments[i]);
    return lua_gettop(lua) - top;
}

std::optional<Match> ChooseMethod(lua_State* lua, std::span<const MethodInfo* const> overloads, CallForm form) {
    const Box* self = BoxAt(lua, 1);
    std::optional<Match> best;
    for (const MethodInfo* method : overloads) {
        // `value:Method(...)` puts the value at index 1 even when the method is static, so its
        // arguments start at 2. Only a static method called through its type starts at 1.
        const bool takesSelf = !method->IsStatic() || form == CallForm::OnValue;
        // An instance method gets past this line only with a fitting box at index 1, which is why
        // Invoke reads that box without testing for null.
        if (takesSelf && !(self && self->value.GetType()->IsA(method->GetDeclaringType()))) continue;
        std::optional<Match> match = MatchArguments(lua, takesSelf ? 2 : 1, method->GetParameters());
        // A replacement that hands its arguments on means its own overload, even if another suits them better.
        if (match && form == CallForm::Original && method == Interpreter::Of(lua).replacedCall.method) match->cost = -1;
        KeepBetter(best, std::move(match), *method);
    }
    return best;
}

/// Lua forgets whether a number was a float or a byte. One that a replacement hands on to the old body or to the
/// base's as it came, such as a message's payload, gets its type back.
void RestoreNumberTypes(Match& match, const Interpreter::ReplacedCall& call) {
    // Names are compared, not methods, because the base's method has a MethodInfo of its own.
    if (!call.method || call.method->GetName() != match.method->GetName()) return;
    // The method called may be an overload with more or fewer parameters than the one replaced.
    for (size_t i = 0; i < std::min(match.arguments.size(), call.arguments.size()); ++i) {
        Any& handedOn = match.arguments[i];
        const Any& received = call.arguments[i];
        // Only parameters of type `Any` are concerned, since the others were already converted to
        // their own type.
        if (*match.method->GetParameters()[i].type != TypeOf<Any>() || !received || !received.GetType()->IsNumber())
            continue;
        // A byte 7 comes back from Lua as an int 7 and turns into the byte again; if the script
        // passes 8 instead, that stays an int. Floats are compared as doubles, the form in which
        // Lua held them.
        const bool unchanged = received.GetType()->IsInteger()
                                   ? handedOn.Is<int>() && handedOn.To<int>() == received.To<int64_t>()
                                   : handedOn == received.To<double>();
        if (unchanged) handedOn = received;
    }
}

Any Invoke(lua_State* lua, Match& match, CallForm form) {
    // Indexed by CallForm, so the order must follow that enum.
    constexpr Dispatch Dispatches[] = {Dispatch::Virtual, Dispatch::Direct, Dispatch::Original};
    if (form != CallForm::OnValue) RestoreNumberTypes(match, Interpreter::Of(lua).replacedCall);

    Any result;
    const auto call = [&](const Any& self) {
        result = match.method->Invoke(self, match.arguments, Dispatches[int(form)]);
    };
    // Constant methods work on the boxed value directly. The others go through ChangeInPlace,
    // which gets the stack index and calls back with the object to use.
    if (match.method->IsStatic()) call(nullptr);
    else if (match.method->IsConstant()) call(BoxAt(lua, 1)->value);
    else ChangeInPlace(lua, 1, call);
    return result;
}

int CallMethod(lua_State* lua) {
    // The upvalues stand in the order in which PushMethod pushes them: type, selector, form.
    const auto& type = *static_cast<const TypeInfo*>(lua_touserdata(lua, lua_upvalueindex(1)));
    const char* selector = lua_tostring(lua, lua_upvalueindex(2));
    const auto form = static_cast<CallForm>(lua_tointeger(lua, lua_upvalueindex(3)));

    const std::vector<const MethodInfo*> overloads = SelectMethods(type, selector);
    std::optional<Match> match = ChooseMethod(lua, overloads, form);
    // The message can use `overloads[0]` because PushMethod refuses a selector that names no
    // method.
    if (!match)
        throw MissingMember(fmt::format("{}{} does not fit {}{}", PlaceIn(lua), DescribeArguments(lua, 1),
                                        overloads[0]->ToString(), overloads.size() > 1 ? " or an overload" : ""));
    const Any result = Invoke(lua, *match, form);
    return PushResults(lua, match->method->GetResult(), result, match->method->GetParameters(), match->arguments);
}

/// A struct, a list or a number of a stated type: from one value that converts, or from its parts in their order.
std::optional<Any> MakeValue(lua_State* lua, const TypeInfo& type) {
    const int top = lua_gettop(lua);
    // A single value that does not convert as a whole is still tried below as the first part.
    if (std::optional<Any> whole = top == 2 ? TryConvert(lua, 2, type) : std::nullopt) return whole;
    lua_newtable(lua);
    for (int index = 2; index <= top; ++index) {
        lua_pushvalue(lua, index);
        // Index 2 becomes key 1. Three numbers at 2 to 4 thus become entries 1 to 3, which
        // ToStruct assigns to the first three fields. A nil part leaves no entry, so that field
        // keeps its default.
        lua_rawseti(lua, -2, index - 1);
    }
    const std::optional<Any> fromParts = TryConvert(lua, -1, type);
    // The helper table must go, because Construct describes everything up to the top if this
    // fails.
    lua_pop(lua, 1);
    return fromParts;
}

/// A script's function standing in for compiled code.
class ScriptBody {
public:
    ScriptBody(lua_State* lua, int index)
        : _interpreter(&Interpreter::Of(lua)), _function(Read(lua, index).As<ScriptFunction>()) {}

    // Compares the interpreter and the held function; ScriptCallback::SameTarget rests on this.
    bool operator==(const ScriptBody&) const = default;

    /// None when the environment is closed. `method` is null for a callback.
    std::optional<Any> Call(const MethodInfo* method, const Any& self, Parameters parameters, std::span<Any> arguments,
                            const TypeInfo& resultType) const {
        // What the script function receives: the object first, if there is one, then the
        // parameters that are not out.
        List<Any> given;
        if (self.GetType()) given.Add(self);
        for (size_t i = 0; i < parameters.size(); ++i)
            if (!parameters[i].out) given.Add(arguments[i]);
        // A function standing in for a Task method is handed to a ScriptRoutine with its
        // arguments, and this returns without the TryEnter below.
        if (resultType == TypeOf<Task>()) return Any(Task::From(New<ScriptRoutine>(_function, given)));

        // Stays empty if TryEnter does not run the function, which is how callers learn that the
        // environment is closed.
        std::optional<Any> result;
        _interpreter->TryEnter([&](lua_State* lua) {
            // ChooseMethod and RestoreNumberTypes look here when the script calls on. A callback
            // sets a null method, so calls from a callback that runs inside a replacement do not
            // count as handing on.
            const Temporarily call(_interpreter->replacedCall, {method, arguments});
            Push(lua, _function);
            for (const Any& argument : given) Push(lua, argument);
            // TakeResults reads from index 1, so the stack must be empty before the function is
            // pushed.
            lua_call(lua, given.Count(), LUA_MULTRET);
            result = TakeResults(lua, parameters, arguments, resultType);
        });
        return result;
    }

private:
    Any TakeResults(lua_State* lua, Parameters parameters, std::span<Any> arguments, const TypeInfo& type) const {
        // The function may have returned many values, and converting them needs room above those.
        luaL_checkstack(lua, LUA_MINSTACK, nullptr);
        const bool hasResult = type.GetKind() != TypeKind::Void;
        int index = hasResult ? 2 : 1;
        // Stops at the last value returned, so by-reference arguments for which the script gave
        // nothing keep what they held.
        for (size_t i = 0; i < parameters.size() && index <= lua_gettop(lua); ++i)
            if (parameters[i].byReference) arguments[i] = TakeResult(lua, index++, *parameters[i].type);
        // A missing result is converted like a nil, so it raises an error unless the type accepts
        // that.
        return hasResult ? TakeResult(lua, 1, type) : Any();
    }

    Any TakeResult(lua_State* lua, int index, const TypeInfo& type) const {
        if (std::optional<Any> value = TryConvert(lua, index, type)) return *value;
        const std::string given = DescribeValue(lua, index);
        lua_Debug function;
        Push(lua, _function);
        // The `>` makes Lua take the function from the stack. The function has already returned,
        // so the message names where it was defined rather than a running line.
        lua_getinfo(lua, ">S", &function);
        throw InvalidCast(fmt::format("{}:{}: the function gave {}, which is no {}", function.short_src,
                                      function.linedefined, given, type.GetName()));
    }

    Ref<Interpreter> _interpreter;
    Ref<ScriptFunction> _function;
};

class ScriptCallback final : public CallbackBody {
public:
    ScriptCallback(lua_State* lua, int index, const TypeInfo& type)
        : CallbackBody(&Interpreter::Of(lua)), _body(lua, index), _type(type) {}

    void Call(void* const* arguments, void* result) override {
        BoxedArguments boxed(_type.GetParameters(), arguments);
        const auto answer = _body.Call(nullptr, nullptr, _type.GetParameters(), boxed.GetValues(), *_type.GetElement());
        // In a closed environment neither the arguments nor the result is written.
        if (!answer) return;
        // TakeResults stored the by-reference values only in the boxes; this passes them on to the
        // caller's arguments.
        boxed.WriteBack();
        _type.GetElement()->Unbox(*answer, result);
    }

    // ToCallback makes a new body each time, so two are told to be the same by the function they
    // hold. A callback of another kind fails the cast and never matches.
    bool SameTarget(const CallbackBody& other) const override {
        const auto* twin = dynamic_cast<const ScriptCallback*>(&other);
        return twin && twin->_body == _body;
    }

private:
    ScriptBody _body;
    const TypeInfo& _type;
};

class ScriptReplacement final : public Replacement {
public:
    ScriptReplacement(lua_State* lua, int index) : _body(lua, index) {}

    Any Call(const MethodInfo& method, const Any& self, std::span<Any> arguments) override {
        // The environment may have been closed while this thread was waiting for its turn.
        const std::optional<Any> answer =
            _body.Call(&method, self, method.GetParameters(), arguments, method.GetResult());
        // Original dispatch is needed here, as a virtual call could lead straight back to this
        // replacement.
        return answer ? *answer : method.Invoke(self, arguments, Dispatch::Original);
    }

private:
    ScriptBody _body;
};

std::string WithoutSpaces(std::string text) {
    std::erase(text, ' ');
    return text;
}

} // namespace

std::vector<const MethodInfo*> SelectMethods(const TypeInfo& type, std::string_view selector) {
    const size_t bracket = selector.find('(');
    std::vector<const MethodInfo*> methods = type.FindMethods(selector.substr(0, bracket));
    if (bracket == selector.npos) return methods;
    // Only the end of the method's text is compared, so whatever stands before its name plays no
    // part. Spaces go from both sides, which lets "Describe(Int32,String)" match as well.
    const std::string ending = WithoutSpaces(fmt::format(".{}", selector));
    std::erase_if(methods,
                  [&](const MethodInfo* method) { return !WithoutSpaces(method->ToString()).ends_with(ending); });
    return methods;
}

void PushMethod(lua_State* lua, const TypeInfo& type, std::string_view selector, CallForm form) {
    // An unknown name fails when it is looked up, not when it is called.
    if (SelectMethods(type, selector).empty())
        throw MissingMember(fmt::format("{}{} has no member {}", PlaceIn(lua), type.GetFullName(), selector));
    // Only the address is kept, so the type must outlive the closure. Lua copies the selector, so
    // that view may end sooner.
    lua_pushlightuserdata(lua, const_cast<TypeInfo*>(&type));
    lua_pushlstring(lua, selector.data(), selector.size());
    lua_pushinteger(lua, int(form));
    lua_pushcclosure(lua, Bridged<CallMethod>, 3);
}

int Construct(lua_State* lua, const TypeInfo& type) {
    std::optional<Match> match;
    for (const MethodInfo& constructor : type.GetConstructors())
        KeepBetter(match, MatchArguments(lua, 2, constructor.GetParameters()), constructor);

    std::optional<Any> made;
    if (match) made = match->method->Invoke(nullptr, match->arguments);
    else if (type.GetKind() != TypeKind::Class) made = MakeValue(lua, type);
    if (!made)
        throw MissingMember(
            fmt::format("{}no {} can be made of {}", PlaceIn(lua), type.GetFullName(), DescribeArguments(lua, 2)));

    // Push would make a plain Lua number of it and lose the type that the script asked for by
    // name.
    if (type.IsNumber() || type.GetKind() == TypeKind::Char) PushBox(lua, *made);
    else Push(lua, *made);
    return 1;
}

int CallCallback(lua_State* lua, const Any& callback) {
    const TypeInfo& type = *callback.GetType();
    std::optional<Match> match = MatchArguments(lua, 2, type.GetParameters());
    if (!match)
        throw ArgumentError(
            fmt::format("{}{} does not fit {}", PlaceIn(lua), DescribeArguments(lua, 2), type.GetName()));
    const Any result = InvokeCallback(callback, match->arguments);
    return PushResults(lua, *type.GetElement(), result, type.GetParameters(), match->arguments);
}

Any ToCallback(lua_State* lua, int index, const TypeInfo& type) {
    const RefBase body = New<ScriptCallback>(lua, index, type);
    // The type boxes a callback from the address of a reference, hence the variable.
    return type.Box(&body);
}

Ref<Replacement> ToReplacement(lua_State* lua, int index) {
    return New<ScriptReplacement>(lua, index);
}

} // namespace Internal
