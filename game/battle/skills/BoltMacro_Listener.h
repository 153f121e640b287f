#pragma once

#include "engine/object/Callback.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class BattleCharacterController;
class BoltMacro_Event;
class TextAsset;

/// Runs one graph object at a time for a fighter, and relays the fighter's animations and the cut-ins to it.
class BoltMacro_Listener : public MessageListener {
public:
    using OnCelAnimation_StartAction = Event<void(const String& animationName)>;
    using OnCelAnimation_EndAction = Event<void(const String& animationName)>;
    using OnSDAnimation_StartAction = Event<void(const String& animationName)>;
    using OnSDAnimation_EventAction = Event<void(const String& animationName, const String& eventName)>;
    using OnSDAnimation_EndAction = Event<void(const String& animationName)>;

    OnCelAnimation_StartAction EventOnCelAnimation_Start;
    OnCelAnimation_EndAction EventOnCelAnimation_End;
    OnSDAnimation_StartAction EventOnSDAnimation_Start;
    OnSDAnimation_EventAction EventOnSDAnimation_Event;
    OnSDAnimation_EndAction EventOnSDAnimation_End;

    void SetBoltListener(const Ref<BattleCharacter>& character);

    /// Only its events are relayed, not its starts and ends.
    void AddSubCharacterAnimationEvent(const Ref<BattleCharacter>& subCharacter);

    void BeginBolt(const Ref<GameObject>& boltObject);
    void EndBolt();
    void LinkEvent(const Ref<GameObject>& boltObject);
    void UnlinkEvent(const Ref<GameObject>& boltObject);

    void Call_CelAnimationStart(const String& animationName);
    void Call_CelAnimationEnd(const String& animationName);
    void Call_AnimationStart(const String& animationName);
    void Call_AnimationEvent(const String& animationName, const String& eventName);
    void Call_AnimationEnd(const String& animationName);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual void BeginBoltImpl();

    /// Also when no graph was running.
    virtual void EndBoltImpl();
    virtual void LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent);
    virtual void UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent);

    /// A child that is switched off, with a runner for each graph, a `BoltMacro_Event`, and a `BoltMacro_Func_Skill`
    /// that acts for the fighter.
    Ref<GameObject> CreateGraphObject(const String& name, const List<Ref<TextAsset>>& graphs,
                                      const Ref<BattleCharacterController>& characterController,
                                      const Ref<BattleCharacter>& character);

private:
    Ref<GameObject> _boltObject;
};
