/*
 * Fills the level-up popup with the new level, the heart maximum and the diamonds earned. The
 * texts stay blank until the user data comes, while the effect and the title are switched on at
 * the first frame.
 */
#include "game/screens/missions/account/UIAccountLevelUp.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/tables/AccountTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

void UIAccountLevelUp::AwakeImpl() {
    UIBase::AwakeImpl();
    LevelValue->SetText("");
    HeartMaxValue->SetText("");
}

void UIAccountLevelUp::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Battle_Result_ClearStageID); // comes with it after a stage; nothing depends on it
}

void UIAccountLevelUp::OnFirstFrame() {
    LevelUpFx->SetActive(true);
    Title->SetActive(true);
}

void UIAccountLevelUp::SetUserData(const Ref<Data_User>& userData) {
    LevelValue->SetText(Format("Lv{0}", userData->Level));
    HeartMaxValue->SetText(Format("{0:N0}", userData->Heart->MaxValue));

    // The reward is in the row of the level just left: on reaching level 5, row 4 gives the
    // diamonds. Without such a row the slot is left untouched.
    const auto levelLeft = Table_Manager::Instance()->GetData<Table_Account_exp>(userData->Level - 1);
    if (!levelLeft) return;
    RewardSlots.First()->Set(ID_Currency::Diamond, 0, levelLeft->diamond);
    RewardSlots.First()->PlayAnimation(0, UICommonRewardSlot::Type_FxGrade::None);
}
