/*
 * Shows the details of the selected entry and switches between the places that give it and those
 * that use it. Selecting an entry fills both lists at once, so a change of tag only has to show
 * one and hide the other.
 */
#include "game/screens/bag/UIBag_SelectedItem.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/ui/navigation/UICommonItemNavigationList.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIBag_SelectedItem::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Bag_SelectItem, Event_Bag_NaviTag_Change});
}

void UIBag_SelectedItem::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // The type of the data is enough here, whichever message brought it; the tag below is also
    // checked against its message.
    if (const auto info = data.As<UIBag_ListSlot::ItemInfo>()) SetSelectInfo(info);
    if (const auto tag = data.As<NaviTag>(); tag && msgID == Event_Bag_NaviTag_Change) ShowPlaces(*tag);
}

void UIBag_SelectedItem::SetSelectInfo(const Ref<UIBag_ListSlot::ItemInfo>& info) {
    const int type = info->Type;
    const int id = info->Id;
    // Nothing here turns the cover on again, so it stays away after the first selection.
    NoSelection->SetActive(false);
    Slot->Set(type, id, 0);
    TMP_Count->SetText(GameUtil::ToNumberText(info->Count));
    TMP_Name->SetText(GameUtil::GetRewardName(type, id));
    TMP_Explain->SetText(GameUtil::GetRewardExplanation(type, id));
    NaviList->CreateNaviList(NaviList->ParseNaviList(GameUtil::GetNavigation(type, id)), type, id);
    UseNaviList->CreateNaviList(UseNaviList->ParseNaviList(GameUtil::GetUseNavigation(type, id)), type, id);
}

void UIBag_SelectedItem::ShowPlaces(NaviTag tag) {
    // A value outside the two tags leaves both lists as they are.
    if (tag != NaviTag::Get && tag != NaviTag::Use) return;
    NaviList->GetGameObject()->SetActive(tag == NaviTag::Get);
    UseNaviList->GetGameObject()->SetActive(tag == NaviTag::Use);
}
