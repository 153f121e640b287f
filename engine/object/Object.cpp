/*
 * Runs an object's life from allocation to release. `Birthplace` allocates header and object as
 * one block, and `Object` checks that it is built there. The last strong link, or `Retire` before
 * it, runs the destructor; the block is freed only when the last weak link goes. Threads share the
 * counters, while construction and nested endings are tracked per thread.
 */
#include "engine/object/Object.h"

#include <climits>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <utility>

#include "engine/object/Any.h"

namespace {

thread_local void* addressBeingBuilt = nullptr;
std::atomic<int> objectCount = 0;
std::atomic<int> lastInstanceId = 0;

// A destructor may make a passing link to its own object; from this far below zero that cannot end it twice.
constexpr int LinksWhileEnding = INT_MIN / 2;

void Destruct(const Object* object) {
    Internal::ObjectHeader& header = Internal::HeaderOf(object);
    header.life = Internal::Life::Gone;
    // A retired object comes here again when its last link goes; the flag keeps its destructor
    // from running twice.
    if (std::exchange(header.destructed, true)) return;
    object->~Object();
    objectCount.fetch_sub(1, std::memory_order_relaxed);
}

/// Objects that end within each other's destructors. A long chain of them would use up the stack, so from some depth
/// on they wait for the outermost.
struct Endings {
    static constexpr int Deepest = 100;

    void End(const Object* object) {
        // With 100 endings already nested, the next object waits until the outermost loop takes
        // it.
        if (depth == Deepest) return waiting.push_back(object);
        ++depth;
        Destruct(object);
        // Gives up the one weak link that stood for all strong ones, which frees the block unless
        // a `Weak` remains.
        Internal::DropWeakLink(object);
        --depth;
    }

    int depth = 0;
    std::vector<const Object*> waiting;
};

thread_local Endings* endings = nullptr;

} // namespace

namespace Internal {

void DropLastLink(const Object* object) {
    // A count below zero also makes `WeakBase::LockAny` fail from now on.
    HeaderOf(object).links.store(LinksWhileEnding, std::memory_order_relaxed);
    HeaderOf(object).life.store(Life::Gone, std::memory_order_relaxed);
    if (endings) return endings->End(object);

    Endings outermost;
    endings = &outermost;
    outermost.End(object);
    while (!outermost.waiting.empty()) {
        const Object* next = outermost.waiting.back();
        // Taken off before it ends, because its destructor may add to `waiting`.
        outermost.waiting.pop_back();
        outermost.End(next);
    }
    endings = nullptr;
}

void DropWeakLink(const Object* object) {
    ObjectHeader& header = HeaderOf(object);
    if (header.weakLinks.fetch_sub(1, std::memory_order_acq_rel) == 1) ::operator delete(&header);
}

void MarkDestroyed(const Object* object) {
    HeaderOf(object).life = Life::Destroyed;
}

void Retire(const Object* object) {
    HeaderOf(object).life = Life::Gone;
    // While pinned, the fields stay; the last `Pin` to go calls `Retire` again.
    if (HeaderOf(object).pins == 0) Destruct(object);
}

Birthplace::Birthplace(size_t size, const TypeInfo& type) {
    auto* header = new (::operator new(sizeof(ObjectHeader) + size)) ObjectHeader;
    header->type = &type;
    header->instanceId = lastInstanceId.fetch_add(1, std::memory_order_relaxed) + 1;
    _address = header + 1;
    // Constructors may call `New` themselves, so the outer address is kept and put back
    // afterwards.
    _outer = std::exchange(addressBeingBuilt, _address);
}

Birthplace::~Birthplace() {
    addressBeingBuilt = _outer;
    if (_committed) {
        objectCount.fetch_add(1, std::memory_order_relaxed);
        return;
    }
    // The constructor threw. Links that it had already handed out stay safe to hold.
    const auto* remains = static_cast<const Object*>(_address);
    HeaderOf(remains).life = Life::Gone;
    // The object was never completed, so `~Object` must not run on it. Dropping the initial link
    // then frees the block, unless the constructor handed out others.
    HeaderOf(remains).destructed = true;
    if (HeaderOf(remains).links.fetch_sub(1) == 1) DropLastLink(remains);
}

} // namespace Internal

Object::Object() {
    // Fails for an object on the stack, or where another base comes first and shifts `this`.
    if (addressBeingBuilt == this) return;
    std::fputs("An Object must be made by New<T>() and be the first base of its class.\n", stderr);
    std::abort();
}

bool Object::Equals(const Any& other) const {
    return other.AsObject().Identity() == this;
}

int Object::GetHashCode() const {
    return GetInstanceId();
}

String Object::ToString() const {
    return GetType().GetFullName();
}

const TypeInfo& Object::GetType() const {
    const TypeInfo& type = *Internal::HeaderOf(this).type;
    if (!type.IsRegistered()) Internal::AdoptBase(type, typeid(*this));
    return type;
}

int CountObjects() {
    // Counts an object from the end of its `New` until its destructor has run, even if weak links
    // still hold its memory.
    return objectCount;
}
