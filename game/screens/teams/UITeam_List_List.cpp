/*
 * Shows the player's stage teams and reports the one picked. The list hands the teams to Refill,
 * each item draws the team in its _data, and a click sends that same _data before closing the
 * screen.
 */
#include "game/screens/teams/UITeam_List_List.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

void UITeam_List_List::SetUserData(const Ref<Data_User>& userData) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, userData->ZovurariTeamList);
}

void UITeam_List_ListItem::UpdateInfo() {
    const auto team = _data.As<Data_Team_Zovurari>();
    TeamName->SetText(team->Name());
    Power->SetText(GameUtil::ToPowerText(team->Power()));

    const auto members = team->Zovuraris();
    // The position in the team is the slot on the widget, so an empty place is blanked, not
    // skipped. Otherwise the next members would move up, or an earlier drawing would remain.
    for (int slot = 0; slot < members.Count(); ++slot) {
        if (const Ref<Data_Character_Zovurari> member = members[slot])
            CommonTeamInfo->Set(slot, member->Level, int(member->Grade()), member->Awaken, member->Rebirth,
                                member->ResourceKey(), member == team->Leader());
        else CommonTeamInfo->SetBlank(slot);
    }
}

void UITeam_List_ListItem::OnClickImpl() {
    SendMessage(MessageID::Event_TeamList_SelectedTeamData, _data);
    CloseScreen();
}
