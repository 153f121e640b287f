/*
 * Turns an item's list of place numbers into rows that lead there. ParseNaviList reads the
 * numbers, CreateNaviList wraps each with the item's ids, and CreateSlots lays the rows out. A row
 * takes its Info from `_data` in UpdateInfo and keeps it for the tap, which sends the navigation
 * request.
 */
#include "game/ui/navigation/UICommonItemNavigationList.h"

#include "engine/text/Strings.h"
#include "engine/ui/RichLabel.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/messages/Msg_Navigation.h"
#include "game/ui/widgets/Pictures.h"

void UICommonItemNaviationItem::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    const Ref<Info> info = _data.As<Info>();
    // Data of another kind leaves the row with its previous Info and look.
    if (!info) return;
    _info = info;

    const int place = int(info->Navigation);
    ShowSprite(Image_Mark,
               ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::Navigation, place)));
    NaviSiteLabel->SetText(GameUtil::GetContentName(Type_ContentResources::Navigation, place));
}

void UICommonItemNaviationItem::OnClickImpl() {
    UIListItemBase::OnClickImpl();
    if (!_info) return;

    // A piece or a token has the id of its character.
    const Type_Navigation place = _info->Navigation;
    // Only these two targets need to know which character is meant, so the item's id goes along;
    // the rest get the bare place.
    const bool opensCharacter = place == Type_Navigation::SorvelManagement_TargetInfo_Awake ||
                                place == Type_Navigation::SorvelManagement_TargetInfo_Rebirth;
    SendMessage(MessageID::Call_Navigation_Goto,
                opensCharacter ? Any(New<Msg_Navigation>(place, _info->ItemID)) : Any(place));
}

List<int> UICommonItemNavigationList::ParseNaviList(const String& navigations) {
    List<int> ids;
    // "12#x#30" gives 12 and 30, in that order.
    for (const String& piece : Strings::Split(navigations, "#"))
        if (const auto id = Strings::ParseInt(piece)) ids.Add(*id);
    return ids;
}

void UICommonItemNavigationList::CreateNaviList(const List<int>& idList, int currencyID, int itemID) {
    List<Ref<UICommonItemNaviationItem::Info>> infos;
    for (const int id : idList) {
        const auto info = New<UICommonItemNaviationItem::Info>();
        info->CurrencyID = currencyID;
        info->ItemID = itemID;
        info->Navigation = Type_Navigation(id);
        infos.Add(info);
    }
    CreateSlots(infos);
}

void UICommonItemNavigationList::CreateSlots(const List<Ref<UICommonItemNaviationItem::Info>>& infoList) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infoList);
}
