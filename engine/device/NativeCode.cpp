/*
 * Carries texts both ways between the game and native code. Outwards, `Call` finds the callback
 * that `Provide` stored under the class name and runs it at once; inwards, `SendToObject` starts a
 * task that looks for its object a frame later.
 */
#include "engine/device/NativeCode.h"

#include "engine/object/Log.h"
#include "engine/scene/GameObject.h"
#include "engine/types/Types.h"

namespace {

std::unordered_map<String, NativeCode::Class>& Classes() {
    static auto* classes = new std::unordered_map<String, NativeCode::Class>;
    return *classes;
}

std::vector<Callback<void()>>& BackKeyHandlers() {
    static auto* handlers = new std::vector<Callback<void()>>;
    // Handlers that have become empty go at each access, so the callers' `empty` and `back` see
    // only those still in force.
    std::erase_if(*handlers, [](const Callback<void()>& handler) { return !handler; });
    return *handlers;
}

// Takes its texts by value, since the coroutine goes on after the caller's own may be gone.
Task Deliver(String objectName, String method, Any text) {
    co_await NextFrame();
    if (const Ref<GameObject> object = GameObject::Find(objectName))
        for (const Ref<Component>& component : object->GetComponents<Component>())
            if (!component->GetType().FindMethods(method).empty()) {
                // The first component with such a method ends the search.
                CallByName(component, method, {&text, 1});
                co_return;
            }
    Log::Warning("No object {} has the method {}", objectName, method);
}

} // namespace

void NativeCode::Provide(const String& className, const Class& methods) {
    Classes()[className] = methods;
}

String NativeCode::Call(const String& className, const String& method, const String& text) {
    const auto found = Classes().find(className);
    if (found == Classes().end()) throw MissingMember("There is no native class " + className);
    return found->second(method, text);
}

void NativeCode::SendToObject(const String& objectName, const String& method, const String& text) {
    Tasks::Run(Deliver(objectName, method, text));
}

void NativeCode::ClaimBackKey(const Callback<void()>& handler) {
    BackKeyHandlers().push_back(handler);
}

bool NativeCode::OfferBackKey() {
    if (BackKeyHandlers().empty()) return false;
    // A copy, since the handler may claim the key itself, and the growing list would move it while
    // it runs.
    const Callback<void()> handler = BackKeyHandlers().back();
    Guarded(handler);
    return true;
}
