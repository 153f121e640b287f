/*
 * Leads from an event page to the trade shop, and fills the account level page by handing the user
 * data to the widgets that draw it.
 */
#include "game/screens/events/LinkPanels.h"

#include "engine/ui/Label.h"
#include "game/player/Data_User.h"
#include "game/screens/missions/account/LevelPackages.h"
#include "game/screens/missions/account/LevelTrack.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"

void UIEventPanel_ThanksGiving_Button_Shop::OnClickImpl() {
    OpenPopup(WindowUIName::ShopPopup,
              {{MessageID::Event_Shop_Popup_Set_Type, UIShopWindow_Trade_ListCommon_TradeType::ThanksGiving}});
}

void UIEventPanel_LevelReward::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    ProgressBar->SetRewardList(userData);
    // The user data must not be null here, since its level is read directly.
    TMP_Level->SetText(std::to_string(userData->Level));
    GoodsList->SetUserInfo(userData);
}
