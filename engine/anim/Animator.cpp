/*
 * Plays one clip at a time on an object tree. Play, Restart and SetTrigger end in Begin, which
 * only replaces _playing; AdvanceFrame or ShowFirstPose later applies the pose. Each start makes a
 * new Playing object, so comparing references tells whether a setter or cue has started something
 * else meanwhile, even the same clip again. Channel targets are looked up once per clip and kept
 * in _bindings.
 */
#include "engine/anim/Animator.h"

#include "engine/anim/Animations.h"
#include "engine/files/Missing.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "engine/types/Types.h"

using Internal::Clip;

namespace {

/// False when the component has no method that fits.
bool TryCall(const Ref<Component>& component, const Internal::Timeline::Cue& cue) {
    const std::vector<const MethodInfo*> overloads = component->GetType().FindMethods(cue.name);
    std::vector<Any> arguments;
    if (cue.argument) arguments.push_back(cue.argument);

    // A file has no way to tell an enum member from a text.
    for (const MethodInfo* method : overloads)
        if (const auto parameters = method->GetParameters();
            cue.argument.Is<String>() && !parameters.empty() && parameters[0].type->GetKind() == TypeKind::Enum)
            if (const Any member = ParseEnum(*parameters[0].type, cue.argument.ToString())) arguments[0] = member;

    // The enum loop changes only the argument list and keeps testing the cue's own text, so with
    // several fitting enum overloads the last one decides the value.
    const MethodInfo* method = ChooseOverload(overloads, arguments);
    if (!method) return false;
    Guarded([&] {
        if (const Any result = method->Invoke(component, arguments); result.Is<Task>())
            component->Start(result.To<Task>());
    });
    return true;
}

} // namespace

void Animator::Play(const String& state) {
    Begin(FindClip(&Clip::name, state));
}

void Animator::Restart() {
    Begin(GetClip());
}

void Animator::SetTrigger(const String& trigger) {
    Begin(FindClip(&Clip::trigger, trigger));
}

float Animator::GetNormalizedTime() const {
    if (!_playing || !GetGameObject()->IsActiveInTree()) return 0;
    return float(_playing->head.GetTime() / _playing->clip->length);
}

void Animator::OnEnable() {
    // Keeps _playing only if a state was asked for while off; Restart then begins that clip anew.
    // Otherwise GetClip falls back to the default state.
    if (!std::exchange(_askedWhileOff, false)) _playing = nullptr;
    Restart();
    Animations::Enter(this);
}

void Animator::OnDisable() {
    // With only the component switched off, the object still shows its pose, so the state stays
    // known until the next OnEnable.
    if (!GetGameObject()->IsActiveInTree()) _playing = nullptr;
}

Ref<Clip> Animator::GetClip() const {
    if (_playing) return _playing->clip;
    if (DefaultState.IsEmpty() && Clips && !Clips->_clips.IsEmpty()) return Clips->_clips.First();
    return FindClip(&Clip::name, DefaultState);
}

// Never returns null. A miss gives a new clip with the name asked for and a fixed length, so
// callers can play and measure it. An empty name skips the search, or an empty trigger would match
// clips that have none.
Ref<Clip> Animator::FindClip(String Clip::* key, const String& name) const {
    if (Clips && !name.IsEmpty())
        if (Ref<Clip> clip = Clips->_clips.Find([&](const Ref<Clip>& clip) { return *clip.*key == name; })) return clip;

    Log::Warning("{} has no clip for \"{}\"", ToString(), name);
    Missing::Reported(fmt::format("the clip \"{}\" of {}", name, ToString()));
    const Ref<Clip> standIn = New<Clip>();
    standIn->name = name;
    standIn->length = Clip::MissingLength;
    return standIn;
}

void Animator::Begin(const Ref<Clip>& clip) {
    _playing = New<Playing>(clip);
    _askedWhileOff = !IsRunning();
}

void Animator::AdvanceFrame() {
    // Setters, hooks and the methods of cues may all start another state or hide the object.
    const Ref<Playing> playing = _playing;
    Internal::Playhead& head = playing->head;
    // A new head stays at its start for one frame, so the first pose is not skipped. After that, a
    // delta of 0.1 at a speed of 0.5 moves it by 0.05.
    if (!head.IsNew()) head.Advance(Time::GetDelta(Clock) * Speed);
    if (head.IsOver()) return;

    ShowPose(playing);
    // Cues are called before the end is taken, and the loop stops as soon as one of them starts
    // another state. A following state begun here gets its first pose from ShowFirstPose later in
    // the same frame.
    while (_playing == playing) {
        if (const Internal::Timeline::Cue* cue = head.TakeCue()) CallMethods(*cue);
        else if (!head.TakeEnd()) break;
        else if (!playing->clip->next.IsEmpty() && IsRunning()) Play(playing->clip->next);
    }
}

void Animator::ShowFirstPose() {
    // The extra Ref keeps this Playing alive if a setter replaces _playing halfway through the
    // pose.
    if (!_playing->posed) ShowPose(Ref(_playing));
}

void Animator::ShowPose(const Ref<Playing>& playing) {
    const bool first = !std::exchange(playing->posed, true);
    const std::vector<Internal::Channel>& channels = playing->clip->channels;
    if (channels.empty()) return;

    // The reference stays valid even if a setter starts another clip and binds it, since an
    // unordered_map does not move its elements when it grows.
    Bindings& bindings = Bind(playing->clip);
    const float place = playing->head.GetPlace();
    for (size_t i = 0; i < channels.size(); ++i) {
        // Bindings outlive a single play. Without the reset, a restarted clip would take its first
        // key for already shown and not write it.
        if (first) bindings[i].shownKey.reset();
        Guarded([&] { channels[i].Apply(bindings[i], place); });
    }
}

Animator::Bindings& Animator::Bind(const Ref<Clip>& clip) {
    const auto [entry, isNew] = _bindings.try_emplace(clip);
    Bindings& bindings = entry->second;
    if (!isNew) return bindings;

    for (const Internal::Channel& channel : clip->channels) {
        // A missing target is kept as an empty entry, because ShowPose pairs channels and bindings
        // by index.
        bindings.push_back({channel.FindTarget(GetGameObject())});
        if (!bindings.back().target)
            Log::Error("{}: the clip {} of {} finds no {}", ToString(), clip->name, Any(Clips).ToString(),
                       channel.DescribeTarget());
    }
    return bindings;
}

// Climbs from the animator's object to the root and stops at the first object where a component
// has the method. Every fitting component on that object is called.
void Animator::CallMethods(const Internal::Timeline::Cue& cue) {
    for (Ref<GameObject> object = GetGameObject(); object; object = object->GetParent()) {
        bool called = false;
        for (const Ref<Component>& component : object->GetComponents<Component>()) called |= TryCall(component, cue);
        if (called) return;
    }
    Log::Error("{}: a clip of {} calls {}({}), which no component has", ToString(), Any(Clips).ToString(), cue.name,
               cue.argument.ToString());
}
