#pragma once

#include "engine/object/Callback.h"
#include "game/core/bus/MessageListener.h"

class BoltMacro_Data_Target;

/// Turns what happens in a battle into events of the graphs on its object.
///
/// The battle waits for a graph to end a skill, an entrance or a turn-end check. Where the graph's handler fails or
/// returns without having done so, it is done for it.
class BoltMacro_Event : public MessageListener {
public:
    void OnSkill_Start(const Ref<BoltMacro_Data_Target>& target);
    void OnLeaderSkill_Start();
    void OnSkill_Continue();

    void OnPlay_Start();
    void OnPlay_Start_Monster();
    void OnPlay_CharacterTurnStart(const Ref<BoltMacro_Data_Target>& target);
    void OnPlay_CharacterTurnEnd(const Ref<BoltMacro_Data_Target>& target);
    void OnPlay_TeamTurnStart(int turn, int groupID);
    void OnPlay_TeamTurnEnd(int groupID);
    void OnPlay_PhaseStart();
    void OnPlay_PhaseEnd();
    void OnPlay_FillCardSlots(int slot);
    void OnPlay_TurnEndCheck();
    void OnPlay_TeamTurnEndCheck();

    void OnCelAnimation_Start(const String& animationName);
    void OnCelAnimation_End(const String& animationName);
    void OnSDAnimation_Start(const String& animationName);
    void OnSDAnimation_Event(const String& animationName, const String& eventName);
    void OnSDAnimation_End(const String& animationName);

    void OnAppearDirection_Ready();
    void OnAppearDirection_Start();

private:
    void Fire(const String& eventName, const List<Any>& arguments = nullptr, const Callback<void()>& ending = nullptr);
};
