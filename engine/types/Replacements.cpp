#include "engine/types/Replacements.h"

#include <map>
#include <mutex>

#include "engine/task/Routine.h"
#include "engine/types/Arguments.h"
#include "engine/types/EntryCode.h"

namespace {

struct Installed {
    const MethodInfo* method;
    ReplacementLayer layer;
    Ref<Replacement> replacement;
};

/// One compiled function. Classes that inherit from the same class template share it, each with a `MethodInfo` of
/// its own, and a replacement is meant only for objects of the class that it was installed for.
struct Site : Internal::EntryRecord {
    const MethodInfo* anyMethod = nullptr;
    std::vector<Installed> installed; // scripts first
};

struct Sites {
    std::mutex mutex;
    std::map<void*, Site> byAddress; // never shrinks: a thread may be on its way to a site
};

Sites& TheSites() {
    static auto* sites = new Sites;
    return *sites;
}

Installed Choose(const Site& site, const Object* self) {
    const std::scoped_lock lock(TheSites().mutex);
    for (const Installed& installed : site.installed)
        if (!self || self->GetType().IsA(installed.method->GetDeclaringType())) return installed;
    return {};
}

/// An entry that cannot be written back stays diverted, and leads on to the method's own body.
void RestoreEntry(void* address) {
    try {
        Internal::RedirectEntry(address, nullptr);
    } catch (const Error&) {}
}

/// Gives what it took out, for the caller to let go of outside the lock.
std::vector<Installed> Uninstall(auto matches) {
    const std::scoped_lock lock(TheSites().mutex);
    std::vector<Installed> removed;
    for (auto& [address, site] : TheSites().byAddress) {
        std::ranges::copy_if(site.installed, std::back_inserter(removed), matches);
        if (std::erase_if(site.installed, matches) > 0 && site.installed.empty()) RestoreEntry(address);
    }
    return removed;
}

/// A replaced task method may hand back something to step, or nothing at all when it has nothing to wait for.
Any AsResult(const TypeInfo& type, const Any& answer) {
    if (type != TypeOf<Task>() || answer.Is<Task>()) return answer;
    return Task::From(answer.To<Routine>());
}

} // namespace

void Replacements::Install(const MethodInfo& method, ReplacementLayer layer, const Ref<Replacement>& replacement) {
    if (!method.IsReplaceable()) throw ArgumentError(fmt::format("{} cannot be replaced", method.ToString()));
    if (!replacement) throw NullReference();

    Ref<Replacement> earlier;
    const std::scoped_lock lock(TheSites().mutex);
    Site& site =
        TheSites().byAddress.try_emplace(method._address, Site{{method._calling->entry}, &method}).first->second;
    for (Installed& installed : site.installed) {
        if (installed.method != &method || installed.layer != layer) continue;
        earlier = std::exchange(installed.replacement, replacement);
        return;
    }
    if (site.installed.empty()) Internal::RedirectEntry(method._address, &site);
    const bool first = layer == ReplacementLayer::Script;
    site.installed.insert(first ? site.installed.begin() : site.installed.end(), {&method, layer, replacement});
}

void Replacements::Remove(const MethodInfo& method, ReplacementLayer layer) {
    Uninstall([&](const Installed& installed) { return installed.method == &method && installed.layer == layer; });
}

void Replacements::RemoveAll(ReplacementLayer layer) {
    Uninstall([&](const Installed& installed) { return installed.layer == layer; });
}

Ref<Replacement> Replacements::Find(const MethodInfo& method, ReplacementLayer layer) {
    const std::scoped_lock lock(TheSites().mutex);
    const auto site = TheSites().byAddress.find(method._address);
    if (site == TheSites().byAddress.end()) return nullptr;
    for (const Installed& installed : site->second.installed)
        if (installed.method == &method && installed.layer == layer) return installed.replacement;
    return nullptr;
}

void Replacements::Divert(void* const* arguments, void* result) {
    const auto& site = static_cast<const Site&>(Internal::ArrivingRecord());
    const MethodInfo& shape = *site.anyMethod;
    const TypeInfo& owner = shape.GetDeclaringType();
    void* instance = shape._static ? nullptr : static_cast<std::byte*>(arguments[0]) - shape._selfOffset;
    const bool onObject = instance && owner.GetKind() == TypeKind::Class;
    const Object* object = onObject ? Internal::ObjectAround(instance) : nullptr;

    // An object whose destructor is running can no longer be handed to a replacement.
    const bool ending = object && Internal::HeaderOf(object).destructed;
    const Installed chosen = ending ? Installed() : Choose(site, object);
    if (!chosen.method) return shape._calling->call(Internal::BodyBehindEntry(shape._address), arguments, result);

    const Any self = onObject ? Any(object) : instance ? owner.Box(instance) : Any();
    Internal::BoxedArguments boxed(shape._parameters, arguments + (instance ? 1 : 0));
    const Any answer = chosen.replacement->Call(*chosen.method, self, boxed.GetValues());
    boxed.WriteBack();
    if (instance && !onObject && !shape._constant) owner.Unbox(self, instance);
    ConstructFrom(shape.GetResult(), AsResult(shape.GetResult(), answer), result);
}
