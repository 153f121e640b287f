#pragma once

#include "engine/object/Object.h"
#include "engine/object/String.h"

/// One sound of a skill or a condition.
class Msg_BattlePlaySound : public Object {
public:
    int SkillAudioType = 0; // 0 also stands for silence, so such a sound needs `OverlabpAudio`
    float Volume = 0;
    float Pitch = 0;
    bool OverlabpAudio = false; // may start while one of the same type plays
    bool OverlabpFile = false;  // may start while the same file plays
    String AudioName;
};
