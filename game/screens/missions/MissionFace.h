#pragma once

#include "engine/object/Ref.h"

// What every row of a mission shows, whatever its screen calls the pieces. Their looks are in Missions.looks.json.

class GameObject;
class Label;
class UIProgressBarBase;

enum class MissionFace { GoThere, Claim, Done };

MissionFace FaceOf(bool isReached, bool isClaimed);

/// Switches the object of that face on and the other two off. Any of them may be none.
void ShowFace(MissionFace face, const Ref<GameObject>& goThere, const Ref<GameObject>& claim,
              const Ref<GameObject>& done);

/// From 0 to 1; a target of 0 counts as reached.
float ShareOf(int count, int target);

/// The bar, and "3/10". Neither goes beyond the target.
void ShowProgress(const Ref<UIProgressBarBase>& bar, const Ref<Label>& label, int count, int target);
