#pragma once

#include "engine/object/List.h"

/// Loads any bytes as a patch and, if they are accepted, runs its bodies and the methods that it may have replaced,
/// each for a limited number of steps. Only a refusal of a kind that the loader does not promise comes out as an
/// error. Gives whether the patch was accepted; nothing of it stays installed.
bool TryPatch(const Bytes& bytes);
