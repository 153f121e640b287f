#include "engine/anim/Animations.h"

#include "engine/anim/TweenState.h"

void Animations::Advance() {
    Internal::TweenState::AdvanceAll();
}

void Animations::Reset() {
    Internal::TweenState::Reset();
}
