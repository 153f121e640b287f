/*
 * Relays a fighter's animation callbacks and the cut-in messages to the one graph object that is
 * running. `OnMessage` and the character's callbacks end in the `Call_` methods, which fire the
 * `EventOn` members; `LinkEvent` joins those members to the object's `BoltMacro_Event`, and
 * `UnlinkEvent` parts them again. A subclass builds objects with `CreateGraphObject`, and
 * `BeginBolt` and `EndBolt` then bracket each run. Outside that bracket the relays still fire, but
 * no graph object is linked here to hear them.
 */
#include "game/battle/skills/BoltMacro_Listener.h"

#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/skills/BoltMacro_Event.h"
#include "game/battle/skills/BoltMacro_Func_Skill.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacter.h"

void BoltMacro_Listener::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Battle_CelAnimation_Begin, MessageID::Event_Battle_CelAnimation_End});
}

// The sender is not looked at, so a cut-in that anyone starts reaches the running graph. Both
// messages must carry the animation's name as a `String`.
void BoltMacro_Listener::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Battle_CelAnimation_Begin) Call_CelAnimationStart(data.As<String>());
    if (msgID == MessageID::Event_Battle_CelAnimation_End) Call_CelAnimationEnd(data.As<String>());
}

void BoltMacro_Listener::SetBoltListener(const Ref<BattleCharacter>& character) {
    character->OnAnimationStart.Add(this, &BoltMacro_Listener::Call_AnimationStart);
    character->OnAnimationEvent.Add(this, &BoltMacro_Listener::Call_AnimationEvent);
    character->OnAnimationEnd.Add(this, &BoltMacro_Listener::Call_AnimationEnd);
}

// Shares `Call_AnimationEvent` with the main character. Only the animation and event names are
// passed on, so a listener cannot tell from them which of the two characters it was.
void BoltMacro_Listener::AddSubCharacterAnimationEvent(const Ref<BattleCharacter>& subCharacter) {
    subCharacter->OnAnimationEvent.Add(this, &BoltMacro_Listener::Call_AnimationEvent);
}

Ref<GameObject> BoltMacro_Listener::CreateGraphObject(const String& name, const List<Ref<TextAsset>>& graphs,
                                                      const Ref<BattleCharacterController>& characterController,
                                                      const Ref<BattleCharacter>& character) {
    const Ref<GameObject> object = GameObject::Create(name, GetGameObject());
    object->AddComponent<BoltMacro_Event>();
    const auto functions = object->AddComponent<BoltMacro_Func_Skill>();
    // Every runner below gets this one component as its `self`, so two graphs make two runners
    // that act through the same functions.
    functions->Set(this, characterController, character->SkillController, character);
    for (const Ref<TextAsset>& graph : graphs) object->AddComponent<GraphRunner>()->SetGraph(graph, functions);
    object->SetActive(false);
    return object;
}

void BoltMacro_Listener::BeginBolt(const Ref<GameObject>& boltObject) {
    _boltObject = boltObject;
    // Switched on before anything can fire: `GraphRunner::Fire` passes over runners that are not
    // running, so an event from `BeginBoltImpl` would otherwise find no graph.
    boltObject->SetActive(true);
    LinkEvent(boltObject);
    BeginBoltImpl();
}

void BoltMacro_Listener::EndBolt() {
    // The member is emptied before the rest, so a second call, even one made from within this one,
    // does not unlink again and goes straight to `EndBoltImpl`.
    if (const Ref<GameObject> ended = std::exchange(_boltObject, nullptr)) {
        UnlinkEvent(ended);
        ended->SetActive(false);
    }
    EndBoltImpl();
}

void BoltMacro_Listener::LinkEvent(const Ref<GameObject>& boltObject) {
    const auto events = boltObject->GetComponent<BoltMacro_Event>();
    EventOnCelAnimation_Start.Add(events, &BoltMacro_Event::OnCelAnimation_Start);
    EventOnCelAnimation_End.Add(events, &BoltMacro_Event::OnCelAnimation_End);
    EventOnSDAnimation_Start.Add(events, &BoltMacro_Event::OnSDAnimation_Start);
    EventOnSDAnimation_Event.Add(events, &BoltMacro_Event::OnSDAnimation_Event);
    EventOnSDAnimation_End.Add(events, &BoltMacro_Event::OnSDAnimation_End);
    LinkEventImpl(events);
}

// Mirrors `LinkEvent` pair by pair. A pair added there and left out here would still reach the
// ended object, and fire twice once it is linked again.
void BoltMacro_Listener::UnlinkEvent(const Ref<GameObject>& boltObject) {
    const auto events = boltObject->GetComponent<BoltMacro_Event>();
    EventOnCelAnimation_Start.Remove(events, &BoltMacro_Event::OnCelAnimation_Start);
    EventOnCelAnimation_End.Remove(events, &BoltMacro_Event::OnCelAnimation_End);
    EventOnSDAnimation_Start.Remove(events, &BoltMacro_Event::OnSDAnimation_Start);
    EventOnSDAnimation_Event.Remove(events, &BoltMacro_Event::OnSDAnimation_Event);
    EventOnSDAnimation_End.Remove(events, &BoltMacro_Event::OnSDAnimation_End);
    UnlinkEventImpl(events);
}

void BoltMacro_Listener::Call_CelAnimationStart(const String& animationName) {
    EventOnCelAnimation_Start(animationName);
}

void BoltMacro_Listener::Call_CelAnimationEnd(const String& animationName) {
    EventOnCelAnimation_End(animationName);
}

void BoltMacro_Listener::Call_AnimationStart(const String& animationName) {
    EventOnSDAnimation_Start(animationName);
}

void BoltMacro_Listener::Call_AnimationEvent(const String& animationName, const String& eventName) {
    EventOnSDAnimation_Event(animationName, eventName);
}

void BoltMacro_Listener::Call_AnimationEnd(const String& animationName) {
    EventOnSDAnimation_End(animationName);
}

void BoltMacro_Listener::BeginBoltImpl() {}

// By now the object is unlinked and switched off, so an override can begin the next one.
void BoltMacro_Listener::EndBoltImpl() {}

void BoltMacro_Listener::LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {}

void BoltMacro_Listener::UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) {}
