/*
 * Shows the panel for choosing materials and handles its buttons. The panel follows the mode and
 * selection messages: Select stores what is selected, switches between the affiliation and the
 * base material part, and shows either the allowed range or a notice that too little is held. The
 * production button combines two independent conditions, a complete choice as announced by
 * UIRecruitWindow and enough kits in the user data. The buttons do no work of their own beyond
 * reporting the click and sending a message, which UIRecruitWindow acts on.
 */
#include "game/screens/workshop/production/UIRecruit_ProductionMode.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/CostLabels.h"

using enum MessageID;
using MaterialType = UIRecruitWindow::MaterialType;
using Report = GameAnalyticsManager;

void UIRecruit_ProductionMode::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_ZovurariProduction_Click_SlotMode,
                 Event_Workshop_ZovurariProduction_Click_ProdctionMode,
                 Event_Workshop_ZovurariProduction_Click_SelectedAffiliation,
                 Event_Workshop_ZovurariProduction_Click_SelectedMaterial, Event_TextManager_ChangedLanguage});
}

void UIRecruit_ProductionMode::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_ZovurariProduction_Click_SlotMode:
        for (const Ref<GameObject>& part : {Window, AffiliationWindow, MaterialWindow}) part->SetActive(false);
        break;
    case Event_Workshop_ZovurariProduction_Click_ProdctionMode:
        Window->SetActive(true);
        // Opens on the affiliations with none selected. UIRecruitWindow hears the same message and
        // clears the affiliation left from the last visit.
        return SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SelectedAffiliation, 0);
    case Event_Workshop_ZovurariProduction_Click_SelectedAffiliation:
        return Select(MaterialType::Affiliation, data.As<int>().value_or(0));
    case Event_Workshop_ZovurariProduction_Click_SelectedMaterial:
        return Select(MaterialType::Material, data.As<int>().value_or(0));
    // The texts are composed here from translated parts, so they must be built again for the new
    // language.
    case Event_TextManager_ChangedLanguage: return UpdateText();
    default: break;
    }
}

// An id of 0 still switches the part but hides both the range and the notice.
void UIRecruit_ProductionMode::Select(MaterialType type, int itemID) {
    _selectionMaterialType = type;
    _selectionID = itemID;
    AffiliationWindow->SetActive(type == MaterialType::Affiliation);
    MaterialWindow->SetActive(type == MaterialType::Material);

    // With a least of 10, holding 7 shows the notice and holding 10 shows the range.
    // UIRecruitWindow applies the same limit before it opens the number input.
    const bool isEnough = _userData->GetItemCount(itemID) >= UIRecruitWindow::GetLeast(type);
    SelectedValueRange->GetGameObject()->SetActive(itemID > 0 && isEnough);
    NoticeWindow->SetActive(itemID > 0 && !isEnough);
    UpdateText();
}

void UIRecruit_ProductionMode::UpdateText() {
    // Before the first selection there is nothing to describe, though a change of language may
    // already arrive.
    if (_selectionMaterialType == MaterialType::None) return;
    const int least = UIRecruitWindow::GetLeast(_selectionMaterialType);
    SelectedItemName->SetText(GetSelectionName());
    Notice->SetText(Format(TextManager::GetText("ui_zovurariproduction_notice"), least));
    SelectedValueRange->SetText(
        Format(TextManager::GetText("ui_roduction_guide"), least, UIRecruitWindow::GetMost(_selectionMaterialType)));
}

// A base material goes by its own item name, but an affiliation's material by the name of the
// affiliation. Without a row for the id the name is empty.
String UIRecruit_ProductionMode::GetSelectionName() const {
    const auto item = Table_Manager::Instance()->GetData<Table_Item>(_selectionID);
    if (!item) return "";
    if (_selectionMaterialType == MaterialType::Material) return TextManager::GetText(item->item_name);
    return GameUtil::GetContentName(Type_ContentResources::Affiliation, int(item->affiliation));
}

void UIRecruit_Button_Production::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(
        {Event_Workshop_ZovurariProduction_ProductionEnable, Event_Workshop_ZovurariProduction_ProductionDisable});
}

void UIRecruit_Button_Production::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    const bool enables = msgID == Event_Workshop_ZovurariProduction_ProductionEnable;
    // Other messages must not get past this line, or they would count as a disable.
    if (!enables && msgID != Event_Workshop_ZovurariProduction_ProductionDisable) return;
    _productionEnable = enables;
    UpdateButton();
}

void UIRecruit_Button_Production::SetUserData(const Ref<Data_User>&) {
    UpdateKitValue();
}

void UIRecruit_Button_Production::UpdateUserData(const Ref<Data_User>&) {
    UpdateKitValue();
}

// Runs when the user data is set and at each update, so spending or gaining kits changes the
// button without a new choice of materials.
void UIRecruit_Button_Production::UpdateKitValue() {
    const int kits = _userData->GetItemCount(ID_Item::AvatarProductionKit);
    _lackKit = kits < GameDefine::Workshop_ZovurariProduction_KitCount;
    Value->Set(GameDefine::Workshop_ZovurariProduction_KitCount, kits);
    UpdateButton();
}

void UIRecruit_Button_Production::UpdateButton() {
    // Either condition alone blocks the button. Both fields start on the blocking side, so it
    // stays disabled until the kits are counted and the choice is announced.
    Disable->SetActive(!_productionEnable || _lackKit);
}

void UIRecruit_Button_Production::OnClickImpl() {
    // The overlay itself is the state that is asked, so what the player sees and what a click does
    // agree.
    if (!Disable->IsActive()) SendMessage(Event_Workshop_ZovurariProduction_Click_Product);
}

void UIRecruit_Button_Random::OnClickImpl() {
    // Reported on each click, whether or not the draw finds enough materials.
    Report::Instance()->DesignEvent(Report::Event1::Recruit, Report::Event2::Random, "On");
    SendMessage(Event_Workshop_ZovurariProduction_Click_Random);
}

void UIRecruit_Button_RecentHistory::OnClickImpl() {
    Report::Instance()->DesignEvent(Report::Event1::Recruit, Report::Event2::Record, "On");
    SendMessage(Event_Workshop_ZovurariProduction_Click_RecentHistory);
}
