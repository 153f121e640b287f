#pragma once

#include <cstring>
#include <functional>
#include <iterator>
#include <new>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/object/Object.h"

namespace Internal {

[[noreturn]] void ThrowNullReference();

/// The compiler's spelling of a type. Works for classes that are only declared.
template <class T>
constexpr std::string_view SpellingOf() {
    constexpr std::string_view signature = __PRETTY_FUNCTION__;
    constexpr size_t start = signature.find("T = ") + 4;
    return signature.substr(start, signature.size() - 1 - start);
}

TypeInfo& MakeClassType(std::string_view spelling);

template <class T>
TypeInfo& ClassType() {
    static TypeInfo& type = MakeClassType(SpellingOf<T>());
    return type;
}

/// Whether `dynamic_cast` succeeds. That compares the names of classes, base by base, but its answer follows from the
/// object's table of virtual methods alone. So answers are kept, each as the lowest bit of the table's address.
template <class T>
bool IsA(const Object* object) {
    static constinit std::atomic<uintptr_t> answers[64] = {};
    if (!object) return false;
    uintptr_t table;
    std::memcpy(&table, static_cast<const void*>(object), sizeof table);
    std::atomic<uintptr_t>& answer = answers[table / 16 % std::size(answers)];
    const uintptr_t known = answer.load(std::memory_order_relaxed);
    if ((known & ~uintptr_t(1)) == table) return known & 1;
    const bool is = dynamic_cast<const T*>(object) != nullptr;
    answer.store(table | uintptr_t(is), std::memory_order_relaxed);
    return is;
}

} // namespace Internal

/// What every `Ref<T>` is, whatever its `T`: one counted pointer to an `Object`.
class RefBase {
public:
    RefBase() = default;
    explicit RefBase(const Object* object) : _object(const_cast<Object*>(object)) {
        if (_object) Internal::HeaderOf(_object).links.fetch_add(1, std::memory_order_relaxed);
    }
    RefBase(const RefBase& other) : RefBase(other._object) {}
    RefBase(RefBase&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    RefBase& operator=(RefBase other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }
    ~RefBase() {
        if (_object && Internal::HeaderOf(_object).links.fetch_sub(1, std::memory_order_acq_rel) == 1)
            Internal::DropLastLink(_object);
    }

    /// Takes over a link that is already counted.
    static RefBase Adopt(Object* object) {
        RefBase link;
        link._object = object;
        return link;
    }

    /// False for a link never set and for a destroyed object.
    explicit operator bool() const { return _object && Life() == Internal::Life::Alive; }

    /// Tells objects apart, destroyed ones too. Not for reading through.
    const Object* Identity() const { return _object; }

    /// The object while its fields can be read, else null.
    Object* Readable() const { return _object && Life() != Internal::Life::Gone ? _object : nullptr; }

    friend bool operator==(const RefBase& a, const RefBase& b) { return a._object == b._object; }
    friend bool operator==(const RefBase& link, const Object* object) { return link._object == object; }
    friend bool operator==(const RefBase& link, std::nullptr_t) { return !link; }

private:
    Internal::Life Life() const { return Internal::HeaderOf(_object).life.load(std::memory_order_relaxed); }

    Object* _object = nullptr;
};

/// The pointer that code keeps. It shares ownership of a record; to an object of a scene it is a link that tests as
/// none once that is destroyed. `T` is a class derived from `Object` or an interface, and may be merely declared.
template <class T>
class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* object) : RefBase(ToObject(object)) {}

    template <class U>
        requires(!std::is_same_v<U, T> && (std::is_same_v<T, Object> || std::is_convertible_v<U*, T*>))
    Ref(Ref<U> other) : RefBase(std::move(other)) {}

    /// For callers that have made sure of the object's class in another way.
    static Ref Unchecked(RefBase link) {
        Ref result;
        static_cast<RefBase&>(result) = std::move(link);
        return result;
    }

    /// Throws `NullReference` when there is nothing to read.
    T* operator->() const {
        Object* object = Readable();
        if (!object) Internal::ThrowNullReference();
        if constexpr (std::is_base_of_v<Object, T>) return static_cast<T*>(object);
        else return dynamic_cast<T*>(object);
    }
    T& operator*() const { return *operator->(); }

    /// A plain pointer for the length of a call; null when the link tests as none.
    T* Get() const { return *this ? operator->() : nullptr; }

    /// The same object as another class or interface, or none.
    template <class U>
    Ref<U> As() const {
        return Internal::IsA<U>(Readable()) ? Ref<U>::Unchecked(*this) : nullptr;
    }

private:
    template <class U>
    static const Object* ToObject(U* object) {
        if constexpr (std::is_base_of_v<Object, U>) return object;
        else return dynamic_cast<const Object*>(object);
    }
};

template <class T>
struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& link) const { return std::hash<const void*>()(link.Identity()); }
};

template <class T, class... Arguments>
Ref<T> New(Arguments&&... arguments) {
    static_assert(std::is_base_of_v<Object, T>, "New<T>() makes classes derived from Object");
    Internal::Birthplace place(sizeof(T), Internal::ClassType<T>());
    Object* object = ::new (place.Address()) T(std::forward<Arguments>(arguments)...);
    place.Commit();
    return Ref<T>::Unchecked(RefBase::Adopt(object));
}

/// What every `Weak<T>` is, whatever its `T`.
class WeakBase {
public:
    WeakBase() = default;
    explicit WeakBase(const Object* object) : _object(object) {
        if (_object) Internal::HeaderOf(_object).weakLinks.fetch_add(1, std::memory_order_relaxed);
    }
    WeakBase(const WeakBase& other) : WeakBase(other._object) {}
    WeakBase(WeakBase&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    WeakBase& operator=(WeakBase other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }
    ~WeakBase() {
        if (_object) Internal::DropWeakLink(_object);
    }

    /// False once the object has been destroyed or its last `Ref` has gone.
    explicit operator bool() const { return _object && Internal::HeaderOf(_object).life == Internal::Life::Alive; }

    const Object* Identity() const { return _object; }

    RefBase LockAny() const {
        if (!_object) return {};
        std::atomic<int>& links = Internal::HeaderOf(_object).links;
        for (int count = links.load(std::memory_order_relaxed); count > 0;)
            if (links.compare_exchange_weak(count, count + 1)) return RefBase::Adopt(const_cast<Object*>(_object));
        return {};
    }

    friend bool operator==(const WeakBase& a, const WeakBase& b) { return a._object == b._object; }

private:
    const Object* _object = nullptr;
};

/// A link that keeps nothing alive: from a record back to its owner.
template <class T>
class Weak : public WeakBase {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}

    template <class U>
        requires std::is_convertible_v<Ref<U>, Ref<T>>
    Weak(const Ref<U>& link) : WeakBase(link.Identity()) {}

    template <class U>
        requires std::is_convertible_v<U*, T*>
    Weak(U* object) : Weak(Ref<T>(object)) {}

    Ref<T> Lock() const { return Ref<T>::Unchecked(LockAny()); }
    Ref<T> operator->() const { return Lock(); }
};

/// Keeps an object's fields in place for code that is suspended inside one of its methods, even if the object's
/// scene is unloaded meanwhile.
class Pin {
public:
    Pin() = default;
    explicit Pin(const Object* object) : _link(object) { ++Internal::HeaderOf(object).pins; }
    Pin(const Pin&) = delete;
    ~Pin() {
        const Object* object = _link.Identity();
        if (object && --Internal::HeaderOf(object).pins == 0 && !_link.Readable()) Internal::Retire(object);
    }

private:
    RefBase _link;
};
