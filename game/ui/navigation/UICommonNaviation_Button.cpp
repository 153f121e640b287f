/*
 * Sends its place as a navigation request at once, except for Shop_Comet and Shop_Package, where a
 * tap only writes a log entry and shows a toast.
 */
#include "game/ui/navigation/UICommonNaviation_Button.h"

#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "game/core/TextManager.h"
#include "game/ui/dialogs/Dialogs.h"

void UICommonNaviation_Button::OnClickImpl() {
    if (Navigation != Type_Navigation::Shop_Comet && Navigation != Type_Navigation::Shop_Package)
        return SendMessageImmediate(MessageID::Call_Navigation_Goto, Navigation);

    Log::Info("UICommonNaviation_Button: disable type={}", EnumName(Navigation));
    ShowToast(TextManager::GetText("ui_tbt_navi_disable"), Timing::AtOnce);
}
