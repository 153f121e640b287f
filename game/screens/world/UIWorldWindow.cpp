/*
 * Keeps the two halves of the map, battles and expeditions, in step with the chosen tab. The tab
 * arrives as a bool in `Event_World_Tab_Change`, true for battles, and `ShowTab` turns it into
 * visible groups, a help page and a title. The expedition sites are filled from the user data,
 * both when that changes and when their tab is opened.
 */
#include "game/screens/world/UIWorldWindow.h"

#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/screens/exploration/UIWorld_SearchSite.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

void UIWorldWindow::OnFirstFrame() {
    // The answer is also what gives each `UIWorld_Site` the event it passes on to the stage list.
    SendMessage(Request_GameEvent_List);
}

void UIWorld_TabControl::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_World_Tab_Change);
}

void UIWorld_TabControl::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Data without a bool opens the battle tab.
    if (msgID == Event_World_Tab_Change) ShowTab(data.As<bool>().value_or(true));
}

void UIWorld_TabControl::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UIWorld_TabControl::UpdateUserData(const Ref<Data_User>& userData) {
    SetSearchInfo();
    TMP_SearchCount->SetText(Expeditions::CountText(userData));
}

void UIWorld_TabControl::ShowTab(bool battle) {
    Stage->SetActive(battle);
    AdventureGroup->SetActive(battle);
    Search->SetActive(!battle);
    SearchGroup->SetActive(!battle);
    if (!battle) SetSearchInfo();
    SendMessage(Call_Help_Index_Change, battle ? ID_Help::Battle : ID_Help::Search);
    SendMessage(Call_WindowBackButton_ChangeTextKey, battle ? "ui_battle" : "ui_search");
}

void UIWorld_TabControl::SetSearchInfo() {
    if (!_userData) return;
    const auto worlds = Table_Manager::Instance()->GetDataList<Table_World>();
    for (int index = 0; index < Sites.Count(); ++index) {
        // Sites and worlds are paired by position, not by id. With five rows and seven sites, the
        // sites at 5 and 6 are hidden.
        if (!worlds.HasIndex(index)) {
            Sites[index]->GetGameObject()->SetActive(false);
        } else if (worlds[index]->id < Event) {
            // Reached for ids below 100 only; a site paired with a higher one is left as it
            // stands.
            const auto info = New<UIWorld_SearchSite::SearchInfo>();
            info->UserData = _userData;
            info->WorldTable = worlds[index];
            info->WorldData = _userData->GetWorldData(worlds[index]->id);
            Sites[index]->SetSearchInfo(info);
        }
    }
}
