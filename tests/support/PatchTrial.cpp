/*
 * Loads the given bytes as a patch and, if they load, drives what they hold: the patch's first
 * bodies are called one by one, then a set of Forge methods that a patch may replace, and last the
 * state the patch left behind is taken down. Errors thrown by a run are swallowed, so a run counts
 * as done however it ends. The result tells only whether the bytes were loaded.
 */
#include "tests/support/PatchTrial.h"

#include "engine/object/RunInstance.h"
#include "engine/types/Replacements.h"
#include "game/hotpatch/Errors.h"
#include "game/hotpatch/PatchManager.h"
#include "game/hotpatch/file/SimpleSerializer.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"
#include "tests/game/hotpatch/fixtures/Forge.h"

namespace {

using Sutrane::Core::Internal::Call;
using Sutrane::Core::Internal::Slot;
using Sutrane::Core::Internal::ThreadStackInfo;
using Sutrane::Core::Internal::Value;
using Sutrane::Core::Internal::VirtualMachine;

constexpr int StepsOfARun = 1000;
constexpr size_t MostBodies = 12;

Ref<VirtualMachine> Load(const Bytes& bytes) {
    // Only these three kinds of error mean that the bytes are refused; another one goes on to the
    // caller.
    try {
        return PatchManager::Load(Sutrane::Core::PatchTranslator::LoadPatchFromByte(bytes));
    } catch (const FormatError&) {
    } catch (const InvalidCast&) {
    } catch (const Sutrane::Core::PatchError&) {}
    return nullptr;
}

/// An error is a sound end of a run.
void Attempt(auto action) {
    // Set anew for each action, so a patch that loops is cut off and one run cannot use up the
    // steps of the next.
    ThreadStackInfo::Stack().stepsLeft = StepsOfARun;
    try {
        action();
    } catch (const Error&) {}
}

void RunBody(VirtualMachine& machine, int method, const Ref<Smithy::Forge>& forge) {
    Call call;
    // The same three arguments go to each body, whatever it takes.
    call.Push(Slot::OfObject(forge));
    call.Push(Value::Of(3));
    call.Push(Slot::OfObject("text"));
    const Any result = machine.Execute(method, call).entry;
    if (const Ref<Object> object = result.As<Object>(); object && object->Equals(forge)) object->GetHashCode();
    result.ToString();
}

void RunReplacedMethods(const Ref<Smithy::Forge>& forge) {
    int price = 10;
    String answer;
    Attempt([&] { Smithy::Forge::Twice(2); });
    Attempt([&] { forge->Mix(-1, 2, 3, 4, 5, true, u'A', Smithy::Metal::Gold); });
    Attempt([&] { forge->Haggle(price, answer); });
    Attempt([&] { forge->edge.tip.Shift(1); });
    Attempt([&] { forge->TryTemper(); });
    Attempt([&] { forge->Struck(1); });
    Attempt([&] { forge->Run(forge->Cool(1)); });
}

} // namespace

bool TryPatch(const Bytes& bytes) {
    Ref<VirtualMachine> machine = Load(bytes);
    if (!machine) return false;

    Ref<Smithy::Forge> forge = New<Smithy::Forge>();
    forge->counts = {1, 2};
    forge->points.Add({});
    for (size_t method = 0; method < std::min(machine->bodies.size(), MostBodies); ++method)
        Attempt([&] { RunBody(*machine, int(method), forge); });
    RunReplacedMethods(forge);

    // Finalisers run here. Emptying the fields opens the likeliest rings.
    Attempt([&] {
        Tasks::StopAll();
        for (VirtualMachine::StaticField& field : machine->staticFields) field.value = nullptr;
        *forge = *New<Smithy::Forge>();
        Replacements::RemoveAll(ReplacementLayer::Patch);
        Internal::DropRunInstances();
        forge = nullptr;
        machine = nullptr;
    });
    // Lifts the limit, so code that runs after the trial does not stop on the steps left over.
    ThreadStackInfo::Stack().stepsLeft = INT64_MAX;
    return true;
}
