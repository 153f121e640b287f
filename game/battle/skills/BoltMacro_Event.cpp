/*
 * Translates calls from the battle into named events and fires them through GraphRunner on this
 * component's object. The names and the order of the arguments are a contract with the graphs, so
 * a change here must be matched there. Events whose end the battle waits for also carry an ending
 * callback, which closes the run in the graph's place.
 */
#include "game/battle/skills/BoltMacro_Event.h"

#include "game/battle/skills/BoltMacro_Data.h"
#include "game/battle/skills/BoltMacro_Func.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/skills/GraphRunner.h"

namespace {

/// Makes the ending call that a graph has failed to make.
Callback<void()> Ending(const BoltMacro_Event& events, void (BoltMacro_Func::*end)()) {
    // Without the functions component there is nothing to end the run with, so the event is fired
    // without an ending.
    const auto functions = events.GetComponent<BoltMacro_Func>();
    if (!functions) return nullptr;
    return Callback(functions, [functions, end] {
        // Tidying comes first, because the ending call lets the battle move on, and by then the
        // screen, camera and fighter should be back in order.
        functions->TidyUpBrokenRun();
        ((*functions).*end)();
    });
}

} // namespace

void BoltMacro_Event::OnSkill_Start(const Ref<BoltMacro_Data_Target>& target) {
    Fire("SkillStart", {target}, Ending(*this, &BoltMacro_Func::EndBolt));
}

void BoltMacro_Event::OnLeaderSkill_Start() {
    // Carries no ending, since a leader skill is not tracked as a run by its controller.
    Fire("LeaderSkillStart");
}

void BoltMacro_Event::OnSkill_Continue() {
    Fire("SkillContinue");
}

void BoltMacro_Event::OnPlay_Start() {
    Fire("Play_Start");
}

void BoltMacro_Event::OnPlay_Start_Monster() {
    Fire("Play_Start_Monster");
}

void BoltMacro_Event::OnPlay_CharacterTurnStart(const Ref<BoltMacro_Data_Target>& target) {
    Fire("Play_CharacterTurnStart", {target});
}

void BoltMacro_Event::OnPlay_CharacterTurnEnd(const Ref<BoltMacro_Data_Target>& target) {
    Fire("Play_CharacterTurnEnd", {target});
}

void BoltMacro_Event::OnPlay_TeamTurnStart(int turn, int groupID) {
    // The turn comes first: turn 3 of group 1 arrives as {3, 1}.
    Fire("Play_TeamTurnStart", {turn, groupID});
}

void BoltMacro_Event::OnPlay_TeamTurnEnd(int groupID) {
    Fire("Play_TeamTurnEnd", {groupID});
}

void BoltMacro_Event::OnPlay_PhaseStart() {
    Fire("Play_PhaseStart");
}

void BoltMacro_Event::OnPlay_PhaseEnd() {
    Fire("Play_PhaseEnd");
}

void BoltMacro_Event::OnPlay_FillCardSlots(int slot) {
    // The fallback here comes from the AI functions and not from Ending; an object without them
    // gets none.
    const auto ai = GetComponent<BoltMacro_Func_AI>();
    Fire("Play_FillCardSlots", {slot}, ai ? ai->BlankIfUnanswered() : nullptr);
}

void BoltMacro_Event::OnPlay_TurnEndCheck() {
    // The two checks need different endings, as EndTurn and EndTeamTurn send different messages.
    Fire("Play_TurnEndCheck", nullptr, Ending(*this, &BoltMacro_Func::EndTurn));
}

void BoltMacro_Event::OnPlay_TeamTurnEndCheck() {
    Fire("Play_TeamTurnEndCheck", nullptr, Ending(*this, &BoltMacro_Func::EndTeamTurn));
}

void BoltMacro_Event::OnCelAnimation_Start(const String& animationName) {
    Fire("CelAnimation_Start");
}

void BoltMacro_Event::OnCelAnimation_End(const String& animationName) {
    Fire("CelAnimation_End");
}

void BoltMacro_Event::OnSDAnimation_Start(const String& animationName) {
    Fire("SDAnimation_Start", {animationName});
}

void BoltMacro_Event::OnSDAnimation_Event(const String& animationName, const String& eventName) {
    Fire("SDAnimation_Event", {animationName, eventName});
}

void BoltMacro_Event::OnSDAnimation_End(const String& animationName) {
    Fire("SDAnimation_End", {animationName});
}

void BoltMacro_Event::OnAppearDirection_Ready() {
    Fire("AppearDirection_Ready");
}

void BoltMacro_Event::OnAppearDirection_Start() {
    // The start of an entrance is waited for and so has an ending; the ready event before it has
    // none.
    Fire("AppearDirection_Start", nullptr, Ending(*this, &BoltMacro_Func::EndBolt));
}

void BoltMacro_Event::Fire(const String& eventName, const List<Any>& arguments, const Callback<void()>& ending) {
    GraphRunner::Fire(GetGameObject(), eventName, arguments, ending);
}
