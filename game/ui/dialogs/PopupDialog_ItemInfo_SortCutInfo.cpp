/*
 * Fills a row's icon and name from one navigation id and gives its button the same id, so that all
 * three stand for one place.
 */
#include "game/ui/dialogs/PopupDialog_ItemInfo_SortCutInfo.h"

#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/ui/widgets/Pictures.h"

void PopupDialog_ItemInfo_SortCutInfo::Set(int naviID) {
    ShortCutButton->NaviID = naviID;
    ShowSprite(Icon, ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::Navigation, naviID)));
    NaviName->SetText(GameUtil::GetContentName(Type_ContentResources::Navigation, naviID));
}
