#pragma once

#include "engine/object/Object.h"
#include "engine/object/String.h"

class BattleCharacter;
class BoltMacro_Func_AI;
class Data_Card;

/// Fills a side's slots, one after the other, with what its AI chooses.
class CardAutoPlay : public Object {
public:
    /// One that was switched off and on again between two of its steps just goes on. `interval` is in game seconds.
    void Start(int groupID, float interval);
    void Stop();

    /// A negative slot ends it. A scripted card is played without asking the AI, which may be none.
    void Fill(int slot, const Ref<Data_Card>& scripted, const Ref<BoltMacro_Func_AI>& ai);

    static String GetSideName(int groupID);

private:
    void PlayCard(int slot, const Ref<Data_Card>& card, const Ref<BattleCharacter>& target);
    void SpendOnMove(int slot);
    void LeaveBlank(int slot);
    void AskForNextSlot();
    void LogChoice(const String& text) const;

    int _groupID = 0;
    float _interval = 0;
    bool _selecting = false;
};
