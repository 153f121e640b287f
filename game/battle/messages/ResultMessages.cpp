/*
 * Turns the server's stage result into the totals of a result screen; without a result the fields
 * stay as they are.
 */
#include "game/battle/messages/ResultMessages.h"

#include "game/net/records/WorldRecords.h"

void Msg_BattleResultNetInfo::SetStageResult(const Ref<Network::StageResult>& result) {
    if (!result) return;
    AcquiredGold = result->gold + result->extra_gold;
    AddGold = result->extra_gold;
    AcquiredUserExp = result->user_exp;
    AcquiredZovurariExp = result->hero_exp + result->extra_hero_exp;
    IsAccountLevelUp = result->is_level_up;

    for (const auto& reward : result->rewards) {
        if (reward->amount <= 0) continue;
        // Rewards of 3 and 2 with the same type and id end as one entry of 5, in the place of the
        // first.
        auto item = ItemRewardList.Find(
            [&](const auto& other) { return other->ItemType == reward->type && other->ItemID == reward->id; });
        if (!item) {
            item = New<ItemReward>();
            item->ItemType = reward->type;
            item->ItemID = reward->id;
            ItemRewardList.Add(item);
        }
        item->ItemAmount += reward->amount;
    }
}
