/*
 * Shows whether a piece of equipment can still be enhanced, and stops its material buttons when it
 * cannot. The panel tells apart a limit that a further awakening raises and the last level of all.
 * Panel and buttons read the same kind of choice, and a tutorial message can select a material in
 * place of a tap.
 */
#include "game/screens/characters/equipment/EnhanceControls.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

namespace {

/// The first awakening step that allows equipment of a higher level than this one does.
Ref<Table_Advancement> StepWithHigherCap(int awaken) {
    // The character's own step must be in the table, as its limit is read for each comparison. If
    // steps 0, 1 and 2 allowed 10, 10 and 15, a character at step 0 would get step 2, since step 1
    // allows no more.
    const auto current = Table_Manager::Instance()->GetData(&Table_Advancement::advancement_id, awaken);
    return Table_Manager::Instance()->FindData<Table_Advancement>(
        [&](const auto& step) { return step->equip_enhancement > current->equip_enhancement; });
}

} // namespace

void UICharacterInfo_Equipment_EnhanceInfo::UpdateInfo() {
    const bool atCap = _choice->Equipment->IsMaxLevel();
    // Searched only at the cap, so below it `higher` is null and both notices stay hidden.
    const auto higher = atCap ? StepWithHigherCap(_choice->Equipment->ZovurariData.Lock()->Awaken) : nullptr;
    AdditionRate->SetActive(!atCap);
    EnhanceButton->SetActive(!atCap);
    AwakenLimitInfo->SetActive(bool(higher));
    MaxLevelInfo->SetActive(atCap && !higher);
    if (higher) AwakenLimitInfoText->SetText(Format(TextManager::GetText("ui_awken_limit"), higher->advancement_id));
    // At the cap there is no next level whose chance could be drawn.
    if (!atCap) MaterialRatePanel::UpdateInfo();
}

void UICharacterInfo_Equipment_Button_EnhanceItem::AddMessageListener() {
    MaterialItemButton::AddMessageListener();
    AddListener(MessageID::Call_Tutorial_Equipment_SelectionItem);
}

void UICharacterInfo_Equipment_Button_EnhanceItem::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MaterialItemButton::OnMessage(msgID, sender, data);
    // The buttons of all materials hear this message, but only the one with this item answers.
    if (msgID == MessageID::Call_Tutorial_Equipment_SelectionItem && ItemID == ID_Item::Equipment_Material_Upgrade_1)
        SelectionItem();
}

void UICharacterInfo_Equipment_Button_EnhanceItem::UpdateInfo() {
    MaterialItemButton::UpdateInfo();
    // Comes after the base class, so that a rate written there does not remain when there are no
    // terms.
    if (!_choice->HasTerms()) Rate->SetText("");
}

bool UICharacterInfo_Equipment_Button_EnhanceItem::IsUsable() const {
    // Materials are also refused at the current cap and while the choice is waiting.
    return MaterialItemButton::IsUsable() && !_choice->Equipment->IsMaxLevel() && !_choice->IsWaiting();
}
