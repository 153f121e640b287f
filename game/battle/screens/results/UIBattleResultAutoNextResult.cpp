/*
 * Shows what a repeat run has brought and then clears the run from the store. The first frame asks
 * for the player's options, fills the popup from the totals or closes it when there are none, and
 * ends the run. The answer with the options decides only whether the device vibrates.
 */
#include "game/battle/screens/results/UIBattleResultAutoNextResult.h"

#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/core/Data_Option.h"
#include "game/core/GameUtil.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

// Text keys for one kind of run, to be looked up through TextManager.
struct Wording {
    const char* title;
    const char* lackOfHearts;
    const char* otherEnding;
    const char* count;
};

constexpr Wording OfTower = {"ui_continuous_result", "ui_continuous_result_reason1", "ui_continuous_result_reason2",
                             "ui_continuous_count"};
constexpr Wording OfStage = {"ui_autorepeat_result", "ui_autorepeat_result_reason1", "ui_autorepeat_result_reason2",
                             "ui_autorepeat_count"};

} // namespace

void UIBattleResultAutoNextResult::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Option_Data);
}

void UIBattleResultAutoNextResult::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Option data may also be sent for other reasons, so only the first one after this popup's own
    // request can vibrate.
    if (msgID != MessageID::Event_Option_Data || !std::exchange(_awaitsOptions, false)) return;
    const auto options = data.As<Data_Option>();
    if (options && options->FinishRepeat == Data_Option::Value_OnOff::On) Device::Vibrate();
}

void UIBattleResultAutoNextResult::OnFirstFrame() {
    // Raised before the request, so that an immediate answer is not missed.
    _awaitsOptions = true;
    SendMessage(MessageID::Call_Option_Get);
    if (RepeatRun::GetTotals()) ShowTotals();
    else CloseScreen();
    // Has to come last: ShowTotals reads the totals and the ending that this removes.
    RepeatRun::End();
}

void UIBattleResultAutoNextResult::ShowTotals() {
    const auto totals = RepeatRun::GetTotals();
    const Wording& wording = totals->StageType == Type_Stage::Tower ? OfTower : OfStage;
    // A missing ending compares as unequal, so it gets the same wording as Normal and Stop.
    const bool lacksHearts = RepeatRun::GetEnding() == ResultType::LackHearts;

    Title->SetText(TextManager::GetText(wording.title));
    Notice->SetText(TextManager::GetText(lacksHearts ? wording.lackOfHearts : wording.otherEnding));
    CountText->SetText(TextManager::GetText(wording.count));
    CountValue->SetText(GameUtil::ToNumberText(totals->Count));
    GoldValue->SetText(GameUtil::ToNumberText(totals->Gold));
    for (const auto& item : totals->Items)
        Instantiate<UICommonRewardSlot>(RewardItemSlot, RewardTransform->GetGameObject())
            ->Set(item->CurrencyID, item->ItemID, item->Count);
}
