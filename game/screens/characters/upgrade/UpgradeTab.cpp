/*
 * Sends the request of an upgrade page and, as its follow-up, opens the result popup and plays a
 * random cheer. Leaving the page stops the last voice.
 */
#include "game/screens/characters/upgrade/UpgradeTab.h"

#include "game/core/GameUtil.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

void UpgradeTab::OnDisable() {
    SendMessage(MessageID::Call_Audio_Stop_Voice_LastOne);
}

void UpgradeTab::Request(const Ref<Network::Packet_Base>& packet, const String& resultScreen, MessageID resultMessage) {
    // Keeps the character of the moment of asking, so that choosing another one meanwhile does not
    // change whose result is shown.
    const auto celebrate = [=, this, character = _currentZovurari] {
        OpenPopup(resultScreen, {{resultMessage, character}});
        if (const auto voices = Table_Manager::Instance()->GetData<Table_Voice>(character->ID()))
            SendMessage(MessageID::Call_Audio_Voice_LastOne, GameUtil::GetRandomText(voices->ui_exceed));
    };
    _request->Send(packet, {this, celebrate});
}
