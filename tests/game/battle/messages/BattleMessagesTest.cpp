/*
 * Checks how two battle messages build their contents: rewards merged from a server's answer, and
 * a mix of conditions split into typed parts.
 */
#include "engine/types/Json.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/net/records/WorldRecords.h"
#include "tests/support/LogWatch.h"

TEST(BattleMessages, RewardsOfAKindAreAddedUp) {
    const auto info = New<Msg_BattleResultNetInfo>();
    // The two entries of type 1 and id 5 merge into 10 + 3 = 13 at the place of the first. The
    // amount of 0 is dropped, and id 5 under type 3 stays apart.
    info->SetStageResult(
        Json::Read<Network::StageResult>(R"({"gold":100,"extra_gold":20,"hero_exp":7,"extra_hero_exp":1,
        "rewards":[{"type":1,"id":5,"amount":10},{"type":2,"id":5,"amount":0},{"type":3,"id":5,"amount":1},
                   {"type":1,"id":5,"amount":3}]})"));
    EXPECT_EQ(info->AcquiredGold, 120);
    EXPECT_EQ(info->AcquiredZovurariExp, 8);
    EXPECT_EQ(Json::Write(info->ItemRewardList),
              R"([{"ItemType":1,"ItemID":5,"ItemAmount":13},{"ItemType":3,"ItemID":5,"ItemAmount":1}])");
}

TEST(BattleMessages, AMixHandsItsTurnsToItsPartsAndLeavesRulesOut) {
    using enum Type_Condition;
    const auto mix = New<Msg_BattleCharacterCondition_Mix>("", berserk, nullptr, nullptr, 3, "", "", "", "");
    ExpectError("Condition Error:card_get_add");
    // card_get_add is refused with an error, so four parts leave three and the shield moves up to
    // index 1. The 250 becomes its ShieldHp, and the mix's 3 turns pass to it.
    for (const Type_Condition part : {attack_up, card_get_add, shield_damage, critical_up}) mix->Add(part, 250);

    EXPECT_EQ(mix->ConditionDataList.Count(), 3);
    EXPECT_EQ(mix->GetConditions(Type_ConditionGroup::Stat).Count(), 2);
    const auto shield = mix->ConditionDataList[1].As<Msg_BattleCharacterCondition_Shield>();
    EXPECT_EQ(shield->ShieldHp, 250);
    EXPECT_EQ(shield->Turn, 3);
}
