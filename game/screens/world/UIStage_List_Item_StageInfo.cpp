#include "game/screens/world/UIStage_List_Item_StageInfo.h"

#include "game/core/messages/Msg_DeliveryData.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StageTables.h"

namespace {

// A world's stage ids end in 11 and up, twelve to a difficulty.
constexpr int StageIDsPerWorld = 1000;
constexpr int FirstStageNumber = 11;
constexpr int StagesPerDifficulty = 12;

} // namespace

Ref<UIStage_List_Item_StageInfo> UIStage_List_Item_StageInfo::Describe(const Ref<Data_User>& user,
                                                                       const Ref<Data_Stage>& stage) {
    const Ref<Data_Stage> next = user->GetStageData(stage->StageID + 1);
    const auto entry = New<UIStage_List_Item_StageInfo>();
    entry->DataStage = stage;
    entry->DataUser = user;
    entry->DataPreStage = user->GetStageData(stage->StageID - 1);
    entry->IsBossStage = !next || next->StageType != stage->StageType;
    entry->Index = (stage->StageID % StageIDsPerWorld - FirstStageNumber) % StagesPerDifficulty + 1;
    return entry;
}

List<ScreenMessage> UIStage_List_Item_StageInfo::GetMessagesToOpen() {
    // The entry is for the popup, so it is queued only after that has been asked for.
    return {{MessageID::Event_Stage_Filter, Type_Stage(DataStage->TableData->stage_type)},
            {MessageID::Call_UI_Push_Popup, WindowUIName::Stage_Ready},
            {MessageID::Call_UI_MessageAfterPush, New<Msg_DeliveryData>(MessageID::Event_Stage_Info, this)}};
}
