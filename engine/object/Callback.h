#pragma once

#include <optional>

#include "engine/object/List.h"

/// What a `Callback` calls. Scripts, patches and templates make callbacks of any signature with `MakeCallback`.
class CallbackBody : public Object {
public:
    /// `arguments` are the addresses of the values. `result` is where an already constructed result stands.
    virtual void Call(void* const* arguments, void* result) = 0;
    virtual bool SameTarget(const CallbackBody& other) const { return this == &other; }

    /// The code that is run on the owner, if this is a compiled method of it.
    virtual const void* FindMethodBody() const { return nullptr; }

    /// Whoever has made the two, compiled code or a patch.
    bool CallsSameMethod(const CallbackBody& other) const {
        return _owner == other._owner && FindMethodBody() && FindMethodBody() == other.FindMethodBody();
    }

    const WeakBase& GetOwner() const { return _owner; }
    bool IsOrphaned() const { return _owner.Identity() && !_owner; }

    /// Calls unless the owner is destroyed, and keeps the owner and this body for as long as that takes.
    void CallIfOwned(void* const* arguments, void* result) {
        const RefBase owner = _owner.LockAny();
        const RefBase self(this);
        if (owner || !_owner.Identity()) Call(arguments, result);
    }

protected:
    explicit CallbackBody(const Object* owner) : _owner(owner) {}

private:
    WeakBase _owner;
};

namespace Internal {

/// The code that a call through this pointer to a member function would run.
const void* FindBodyOf(const void* object, const void* memberPointer);

template <class Function, class Result, class... Parameters>
class FunctionBody final : public CallbackBody {
public:
    FunctionBody(const Object* owner, Function function) : CallbackBody(owner), _function(std::move(function)) {}

    void Call(void* const* arguments, void* result) override {
        [&]<size_t... I>(std::index_sequence<I...>) {
            auto call = [&] { return _function(*static_cast<std::remove_reference_t<Parameters>*>(arguments[I])...); };
            if constexpr (std::is_void_v<Result>) call();
            else *static_cast<Result*>(result) = call();
        }(std::index_sequence_for<Parameters...>());
    }

    bool SameTarget(const CallbackBody& other) const override {
        if constexpr (requires { typename Function::IsBoundMethod; }) {
            const auto* twin = dynamic_cast<const FunctionBody*>(&other);
            return twin ? twin->_function == _function : CallsSameMethod(other);
        }
        return this == &other;
    }

    const void* FindMethodBody() const override {
        if constexpr (requires { typename Function::IsBoundMethod; })
            return IsOrphaned() ? nullptr : FindBodyOf(_function.object, &_function.method);
        return nullptr;
    }

private:
    Function _function;
};

template <class Class, class Member>
struct BoundMethod {
    using IsBoundMethod = void;

    decltype(auto) operator()(auto&... arguments) const { return (object->*method)(arguments...); }
    bool operator==(const BoundMethod&) const = default;

    Class* object;
    Member Class::* method;
};

template <class Member>
struct SignatureOf : SignatureOf<decltype(&Member::operator())> {};
template <class Class, class Result, class... Parameters>
struct SignatureOf<Result (Class::*)(Parameters...)> {
    using Type = Result(Parameters...);
};
template <class Class, class Result, class... Parameters>
struct SignatureOf<Result (Class::*)(Parameters...) const> {
    using Type = Result(Parameters...);
};

} // namespace Internal

template <class Signature = void()>
class Callback;

/// Something to call later: `Callback(this, [this] { ... })` or `Callback(this, &Screen::OnClose)`.
///
/// It does not keep its owner alive. Calling none, or one whose owner is destroyed, does nothing and gives the
/// result type's default. The owner is `nullptr` for a function that needs no object.
template <class Result, class... Parameters>
class Callback<Result(Parameters...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <std::invocable<Parameters&...> Function>
    Callback(const Object* owner, Function function)
        : _body(New<Internal::FunctionBody<Function, Result, Parameters...>>(owner, std::move(function))) {}

    template <std::invocable<Parameters&...> Function>
    Callback(const RefBase& owner, Function function) : Callback(owner.Identity(), std::move(function)) {}

    template <class Owner, class Class, class Member>
    Callback(Owner* owner, Member Class::* method)
        : Callback(owner, Internal::BoundMethod<Class, Member>{owner, method}) {}

    template <class Owner, class Class, class Member>
    Callback(const Ref<Owner>& owner, Member Class::* method) : Callback(&*owner, method) {}

    /// False for none, and once the owner is destroyed.
    explicit operator bool() const { return _body && !_body->IsOrphaned(); }

    Result operator()(Parameters... arguments) const {
        void* const addresses[] = {const_cast<void*>(static_cast<const void*>(std::addressof(arguments)))..., nullptr};
        if constexpr (std::is_void_v<Result>) {
            if (_body) _body->CallIfOwned(addresses, nullptr);
        } else {
            Result result{};
            if (_body) _body->CallIfOwned(addresses, &result);
            return result;
        }
    }

    Ref<Object> GetOwner() const { return _body ? Ref<Object>::Unchecked(_body->GetOwner().LockAny()) : nullptr; }

    /// The same method of the same object is equal however often it is named; a lambda only to its own copies.
    bool operator==(const Callback& other) const {
        return _body && other._body ? _body->SameTarget(*other._body) : _body == other._body;
    }

private:
    Ref<CallbackBody> _body;
};

template <class Owner, class Function>
Callback(Owner, Function) -> Callback<typename Internal::SignatureOf<Function>::Type>;

template <class Signature = void()>
class Event;

/// Callbacks that are called together, in the order in which they were added; one added twice is called twice.
/// Changes made by a handler count from the next call. An error ends the call and skips the handlers behind it.
template <class... Parameters>
class Event<void(Parameters...)> {
public:
    using Handler = Callback<void(Parameters...)>;

    void Add(Handler handler) {
        if (!_handlers) _handlers = {};
        _handlers.RemoveAll([](const Handler& other) { return !other; });
        _handlers.Add(std::move(handler));
    }

    /// Short for `Add(Callback(owner, target))`.
    void Add(const auto& owner, auto target) { Add(Handler(owner, std::move(target))); }

    /// Takes away the last equal handler, if there is one.
    void Remove(const Handler& handler) {
        for (int index = _handlers.Count() - 1; index >= 0; --index)
            if (_handlers[index] == handler) return _handlers.RemoveAt(index);
    }

    void Remove(const auto& owner, auto method) { Remove(Handler(owner, method)); }

    void Clear() { _handlers = nullptr; }
    List<Handler> GetHandlers() const { return _handlers.Copy(); }

    void operator()(Parameters... arguments) const {
        for (const Handler& handler : _handlers) handler(arguments...);
    }

private:
    // To the type registry an event is this list: that is how templates and scripts add handlers.
    List<Handler> _handlers = nullptr;
};
