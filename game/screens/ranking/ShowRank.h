#pragma once

#include "engine/scene/GameObject.h"

class Label;

/// Shows one of four backs: a medal for each of the first three ranks, or the last with any other rank as a number.
void ShowRank(const List<Ref<GameObject>>& backs, const Ref<Label>& number, int rank);
