/*
 * Picks the back for a rank and writes the number only beside the last back.
 */
#include "game/screens/ranking/ShowRank.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/ui/widgets/Showing.h"

void ShowRank(const List<Ref<GameObject>>& backs, const Ref<Label>& number, int rank) {
    const int medals = backs.Count() - 1;
    // With four backs, rank 2 shows index 1; ranks 0 and 4 show index 3.
    const int shown = rank >= 1 && rank <= medals ? rank - 1 : medals;
    ShowOnly(backs, shown);
    number->SetText(shown == medals ? GameUtil::ToNumberText(rank) : "");
}
