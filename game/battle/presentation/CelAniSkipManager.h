#pragma once

#include "engine/object/List.h"
#include "game/core/Data_Option.h"

/// Applies the player's rule for cut-ins, and remembers whose have been seen today.
class CelAniSkipManager : public Object {
public:
    class OnceInfo : public Object {
    public:
        List<int> IDs;
    };

    static Ref<CelAniSkipManager> Instance();

    void Set(Value_Produce produce);
    bool IsSkip(int zovurariID);

    /// The character's cut-in has played to its end.
    void CheckSkip(int zovurariID);

private:
    void CheckDay();
    void LoadOnceCheck();
    void SaveOnceCheck();
    void ResetOnceCheck();

    Value_Produce _produce = Value_Produce::Off;
    Ref<OnceInfo> _onceInfo; // none until `Set`
};
