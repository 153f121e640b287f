/*
 * Handles the affiliation tabs and the button for a page's reward. A tab offers its affiliation as
 * the choice and marks itself when chosen. The reward button gathers the current affiliation and
 * page from messages; a click claims the reward if it is enabled and otherwise previews it.
 */
#include "game/screens/workshop/runes/RuneButtons.h"

#include "game/core/messages/GoodsMessages.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIWorkshopAffiliationTapButton::AwakeImpl() {
    ChoiceButton::AwakeImpl();
    // Starts unmarked until ShowChosen says otherwise.
    Selection->SetActive(false);
}

Any UIWorkshopAffiliationTapButton::GetChoice() const {
    return Affiliation;
}

void UIWorkshopAffiliationTapButton::ShowChosen(bool chosen) {
    Selection->SetActive(chosen);
}

void UIWorkshopAffiliation_Button_PageReward::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Event_Workshop_Affiliation_UpdatedPage,
                 Event_Workshop_Affiliation_PageRewardEnableCheck, Event_Workshop_Affiliation_PageRewardedCheck});
}

void UIWorkshopAffiliation_Button_PageReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Tap:
        // Data of another type leaves the current affiliation as it was.
        _currentAffilation = data.As<Type_Affiliation>().value_or(_currentAffilation);
        break;
    case Event_Workshop_Affiliation_UpdatedPage: _currentPage = data.As<int>().value_or(0); break;
    // Only an explicit true enables the claim; missing data counts as false.
    case Event_Workshop_Affiliation_PageRewardEnableCheck: return Disable->SetActive(data.As<bool>() != true);
    // A reward already taken removes the button altogether, so there is no preview of it either.
    case Event_Workshop_Affiliation_PageRewardedCheck: return GetGameObject()->SetActive(data.As<bool>() != true);
    default: break;
    }
}

void UIWorkshopAffiliation_Button_PageReward::OnClickImpl() {
    if (Disable->IsActive()) Preview();
    else SendMessage(Event_Workshop_Affiliation_Click_Reward);
}

void UIWorkshopAffiliation_Button_PageReward::Preview() {
    // Affiliation and page together pick the row, so both messages must have arrived for the right
    // preview. Without a match no popup opens.
    const auto row = Table_Manager::Instance()->FindData<Table_House_rewrad>([this](const auto& each) {
        return each->affiliation == int(_currentAffilation) && each->page_number == _currentPage;
    });
    if (!row) return;

    const auto preview = New<Msg_RewardInfo>();
    preview->Add(row->reward_type1, row->reward_id1, row->reward_count1);
    preview->Add(row->reward_type2, row->reward_id2, row->reward_count2);
    preview->Add(row->reward_type3, row->reward_id3, row->reward_count3);
    OpenPopup(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, preview}});
}
