#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>

class Any;
class Object;
class String;
class TypeInfo;

namespace Internal {

enum class Life : uint8_t {
    Alive,
    Destroyed, // links test as none, fields can still be read
    Gone,      // reading through a link throws
};

/// Stands in memory right before every object, and outlasts it while links remain.
struct alignas(16) ObjectHeader {
    std::atomic<int> links{1};
    std::atomic<int> weakLinks{1}; // all strong links together count as one
    const TypeInfo* type = nullptr;
    int instanceId = 0;
    int pins = 0;
    std::atomic<Life> life{Life::Alive};
    bool destructed = false;
};

inline ObjectHeader& HeaderOf(const Object* object) {
    return *(reinterpret_cast<ObjectHeader*>(const_cast<Object*>(object)) - 1);
}

void DropLastLink(const Object* object);
void DropWeakLink(const Object* object);

/// From here on, links to the object test as none.
void MarkDestroyed(const Object* object);

/// Ends a destroyed object that links still point to. This is what breaks rings among the objects of a scene.
void Retire(const Object* object);

/// The memory of one object, from `New` until its constructor is through.
class Birthplace {
public:
    Birthplace(size_t size, const TypeInfo& type);
    Birthplace(const Birthplace&) = delete;
    ~Birthplace();

    void* Address() const { return _address; }
    void Commit() { _committed = true; }

private:
    void* _address;
    void* _outer;
    bool _committed = false;
};

} // namespace Internal

/// The first base of every class with identity. Objects are made by `New<T>()` and kept through `Ref<T>`.
class Object {
public:
    virtual ~Object() = default;

    virtual bool Equals(const Any& other) const;
    virtual int GetHashCode() const;
    virtual String ToString() const;

    const TypeInfo& GetType() const;

    /// Unique among all objects of the run.
    int GetInstanceId() const { return Internal::HeaderOf(this).instanceId; }

    /// Only objects of a scene are ever destroyed while somebody still holds them.
    bool IsDestroyed() const { return Internal::HeaderOf(this).life != Internal::Life::Alive; }

protected:
    Object();
    Object(const Object&) : Object() {}
    Object& operator=(const Object&) { return *this; }
};

/// How many objects exist right now. Tests compare it before and after to find what was left over.
int CountObjects();
