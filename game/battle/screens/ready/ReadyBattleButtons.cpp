/*
 * Sends a click on as a message that carries the button's `Index`.
 */
#include "game/battle/screens/ready/ReadyBattleButtons.h"

void UICommonSDReadyBattle_RecommendMode_Button_Selection::OnClickImpl() {
    SendMessage(MessageID::Event_Recommend_Zovuraris_Click, Index);
}
