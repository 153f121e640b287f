/*
 * Reduces the state of a mission to one of three faces and its progress to a share and a text, so
 * that different rows can show them alike.
 */
#include "game/screens/missions/MissionFace.h"

#include "engine/math/Numbers.h"
#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/ui/controls/UIProgressBarBase.h"

MissionFace FaceOf(bool isReached, bool isClaimed) {
    // Claimed is tested first because an entry can be reached and claimed at once, as stage
    // missions are.
    if (isClaimed) return MissionFace::Done;
    return isReached ? MissionFace::Claim : MissionFace::GoThere;
}

void ShowFace(MissionFace face, const Ref<GameObject>& goThere, const Ref<GameObject>& claim,
              const Ref<GameObject>& done) {
    if (goThere) goThere->SetActive(face == MissionFace::GoThere);
    if (claim) claim->SetActive(face == MissionFace::Claim);
    if (done) done->SetActive(face == MissionFace::Done);
}

float ShareOf(int count, int target) {
    // A target of 0 never reaches the division. A count of 12 of 10 is cut to 1.
    return target > 0 ? Clamp01(float(count) / float(target)) : 1;
}

void ShowProgress(const Ref<UIProgressBarBase>& bar, const Ref<Label>& label, int count, int target) {
    bar->SetValue(ShareOf(count, target));
    label->SetText(Format("{0}/{1}", std::min(count, target), target));
}
