/*
 * Appends a new reward per call, without merging equal ones.
 */
#include "game/core/messages/GoodsMessages.h"

void Msg_RewardInfo::Add(int type, int id, int count) {
    const auto reward = New<Reward>();
    reward->Type = type;
    reward->ID = id;
    reward->Count = count;
    Rewards.Add(reward);
}
