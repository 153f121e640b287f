/*
 * Keeps the lists from which frame hooks, first-frame hooks and late destruction are run.
 * Components enter and leave `running` through `FollowActivity`, even in the middle of a round, so
 * the loops go by index and a leaver becomes a gap. `RunFrames` closes the gaps. Frame hooks reach
 * a component only after `RunFirstFrames` has dealt with it.
 */
#include "engine/scene/Hooks.h"

#include "engine/object/Log.h"
#include "engine/scene/Scenes.h"

namespace {

struct Rosters {
    std::vector<Component*> running; // with gaps where one has stopped; closed before each frame's hooks
    std::vector<Ref<Component>> awaitingFirstFrame;
    std::vector<Ref<Object>> doomed;
    double steppedUntil = 0;
};

Rosters& TheRosters() {
    // Never deleted, so it stays usable while other static objects are torn down at exit.
    static auto* rosters = new Rosters;
    return *rosters;
}

} // namespace

void Hooks::RunFirstFrames() {
    auto& awaiting = TheRosters().awaitingFirstFrame;
    for (size_t i = 0; i < awaiting.size(); ++i) {
        const Ref<Component> component = awaiting[i];
        // A component switched off and on again may be listed twice; the flag keeps the hook to
        // one call. One that is not running now is dropped, and `AddRunning` lists it again later.
        if (component && component->IsRunning() && !std::exchange(component->_hadFirstFrame, true))
            Guarded([&] { component->OnFirstFrame(); });
    }
    awaiting.clear();
}

void Hooks::RunSteps() {
    double& steppedUntil = TheRosters().steppedUntil;
    // Catches up in whole steps and carries the rest over: with a step of 0.25, going from 0 to
    // 0.6 runs two rounds and leaves `steppedUntil` at 0.5.
    for (; Time::HasReached(steppedUntil + Time::FixedStep, Clock::Game); steppedUntil += Time::FixedStep)
        RunOnRunning(&Component::OnStep);
}

void Hooks::RunFrames() {
    auto& running = TheRosters().running;
    if (std::erase(running, nullptr) > 0)
        for (size_t i = 0; i < running.size(); ++i) running[i]->_runningIndex = static_cast<int>(i);
    RunOnRunning(&Component::OnFrame);
}

void Hooks::RunLateFrames() {
    RunOnRunning(&Component::OnLateFrame);
}

void Hooks::RunOnCreated(auto hook) {
    for (const Ref<Component>& component : Scenes::FindComponents<Component>(Search::IncludeInactive))
        if (component->_creation == Component::Creation::Done) Guarded([&] { hook(*component); });
}

void Hooks::ReportFocus(bool focused) {
    RunOnCreated([&](Component& component) { component.OnFocus(focused); });
}

void Hooks::ReportPause(bool paused) {
    RunOnCreated([&](Component& component) { component.OnPause(paused); });
}

void Hooks::ReportQuit() {
    RunOnCreated([](Component& component) { component.OnQuit(); });
}

void Hooks::Reset() {
    TheRosters() = {};
}

void Hooks::AddRunning(Component& component) {
    component._runningIndex = static_cast<int>(TheRosters().running.size());
    TheRosters().running.push_back(&component);
    if (!component._hadFirstFrame) TheRosters().awaitingFirstFrame.emplace_back(&component);
}

void Hooks::RemoveRunning(Component& component) {
    // Erasing would shift the others under a round in progress and make their indices wrong.
    TheRosters().running[std::exchange(component._runningIndex, -1)] = nullptr;
}

void Hooks::RunOnRunning(void (Component::*hook)()) {
    // What is enabled meanwhile stands behind `count` and waits for the next round, so nothing is called twice.
    const auto& running = TheRosters().running;
    for (size_t i = 0, count = running.size(); i < count; ++i)
        if (Component* component = running[i]; component && component->_hadFirstFrame)
            Guarded([&] { (component->*hook)(); });
}

void Hooks::DestroyLate(const Ref<Object>& objectOrComponent) {
    TheRosters().doomed.push_back(objectOrComponent);
}

void Hooks::DestroyDoomed() {
    auto& doomed = TheRosters().doomed;
    // What a hook dooms meanwhile joins the end of the list and still goes in this pass.
    for (size_t i = 0; i < doomed.size(); ++i) {
        const Ref<Object> next = doomed[i];
        if (const Ref<GameObject> object = next.As<GameObject>()) DestroyNow(*object);
        else if (const Ref<Component> component = next.As<Component>()) DestroyNow(*component);
    }
    doomed.clear();
}

void Hooks::DestroyNow(GameObject& object) {
    // Taken before the hooks run, since they may move the object.
    const Ref<Scene> scene = object.GetScene();
    GameObject::Objects ended;
    object.End(ended);

    // A hook may have put something under an object, or on one, whose turn was over.
    for (size_t i = 0; i < ended.size(); ++i) {
        const Ref<GameObject> part = ended[i];
        // Components that have ended return at once from `End`, so just the newcomers are
        // affected.
        for (size_t k = 0; k < part->_components.size(); ++k) Ref(part->_components[k])->End();
        for (const Ref<GameObject>& child : part->AllChildren())
            if (child->_stage != GameObject::Stage::Ending) child->End(ended);
    }
    // `End` lists a parent before the children it ends, so going backwards takes those children
    // apart first.
    for (auto part = ended.rbegin(); part != ended.rend(); ++part) (*part)->Dismantle(*scene);
}

void Hooks::DestroyNow(Component& component) {
    // The hooks run while the component is still on its object and can reach its neighbours.
    component.End();
    std::erase(component._gameObject->_components, &component);
    component._gameObject->GetScene()->Bury(&component);
}
