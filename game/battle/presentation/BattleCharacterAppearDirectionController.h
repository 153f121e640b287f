#pragma once

#include "game/battle/skills/BoltMacro_Listener.h"

/// Runs a monster's entrance graph. Every encounter is answered with a begin at once and an end no earlier than the
/// next frame, since the wave counts both and goes on when they are even.
class BattleCharacterAppearDirectionController : public BoltMacro_Listener {
public:
    using OnAppearDirection_Ready = Event<void()>;

    OnAppearDirection_Ready EventOnAppearDirection_Ready;
    OnAppearDirection_Ready EventOnAppearDirection_Start;

    void Set(const String& macroName, const Ref<BattleCharacter>& character,
             const Ref<BattleCharacterController>& characterController);
    void CreateMacro(const String& macroName, const Ref<BattleCharacter>& character,
                     const Ref<BattleCharacterController>& characterController);

    void Call_AppearDirection_Ready();
    void Call_AppearDirection_Start();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void EndBoltImpl() override;
    void LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) override;
    void UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) override;

private:
    void Enter();
    void LogStep(const String& step) const;

    Ref<BattleCharacter> _character;
    Ref<BattleCharacterController> _characterController;
    Ref<GameObject> _appearDirectionMacro; // none without a graph, and once that has ended
    String _macroName;
    bool _entering = false; // an end is owed
};

/// Hears of every fighter that is created. It has no work of its own, and is there for patches to hold on to.
class BattlePlayInfoManager : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
