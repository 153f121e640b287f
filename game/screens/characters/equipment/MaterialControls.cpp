/*
 * Lets the player build up materials unit by unit and then start the try. An item button proposes
 * its next total, the rate panel checks the gold and sends it on as accepted, and the controls
 * take it into their own choices and redraw. At 100 percent the panel announces it, and the item
 * buttons stop proposing until the choice has been emptied.
 */
#include "game/screens/characters/equipment/MaterialControls.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/Pictures.h"

void MaterialRatePanel::AddMessageListener() {
    MaterialView::AddMessageListener();
    AddListener(_choice->GetSteps().proposed);
}

void MaterialRatePanel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MaterialView::OnMessage(msgID, sender, data);
    const MaterialChoice::Steps steps = _choice->GetSteps();
    const auto unit = data.As<Msg_CharacterInfoEquipmentSelectionItem>();
    if (msgID != steps.proposed || !unit || !CheckGold(unit->ItemID, unit->Count)) return;
    // This message comes round to the panel as well and sets the same total again, which changes
    // nothing.
    SendMessage(steps.accepted, unit);
    _choice->Follow(steps.accepted, unit); // the next proposal may come before the others have heard
    UpdateInfo();
}

// Compares the gold with the price of the whole try at the new total, not with that of the added
// unit. Missing player data or terms refuse silently; only a lack of gold shows the toast.
bool MaterialRatePanel::CheckGold(int selectedItemID, int count) {
    if (!_userData || !_choice->HasTerms()) return false;
    if (_userData->Gold >= _choice->GoldWith(selectedItemID, count)) return true;
    ShowToast(TextManager::GetText("ui_equipment_enhance_check_gold"));
    return false;
}

void MaterialRatePanel::UpdateInfo() {
    if (!_choice->HasTerms()) return TotalRate->SetText("");
    const int rate = _choice->TotalRate();
    TotalRate->SetText(Format("+{0}%", rate));
    // A try takes at least one unit, even where it is certain without any.
    if (rate >= 100 && !_choice->IsEmpty()) SendMessageImmediate(_choice->GetSteps().full);
}

void MaterialItemButton::AwakeImpl() {
    MaterialButton::AwakeImpl();
    ShowSprite(Icon, GameUtil::GetRewardSprite(ID_Currency::Item, ItemID));
}

void MaterialItemButton::AddMessageListener() {
    MaterialButton::AddMessageListener();
    AddListener(_choice->GetSteps().full);
}

void MaterialItemButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MaterialButton::OnMessage(msgID, sender, data);
    if (msgID == _choice->GetSteps().full) _maxRate = true;
}

// Silent because OnPointerDown plays the sound at the press instead, and only while the button is
// usable.
void MaterialItemButton::OnClickAudio() {}

void MaterialItemButton::OnChoice() {
    // The full message can arrive before the unit that caused it, so a choice with something in it
    // leaves the flag alone.
    if (_choice->IsEmpty()) _maxRate = false;
}

void MaterialItemButton::UpdateInfo() {
    Rate->SetText(Format("{0:F1}%", _choice->UnitRate(ItemID)));
    Count->Set(CountLeft());
}

bool MaterialItemButton::IsUsable() const {
    return _userData && _choice->HasTerms();
}

// Reads _userData unchecked: SelectionItem asks IsUsable first, and UpdateInfo runs only once the
// base has found the data.
int MaterialItemButton::CountLeft() const {
    return _userData->GetItemCount(ItemID) - _choice->CountOf(ItemID);
}

void MaterialItemButton::OnPointerDown() {
    if (IsUsable()) MaterialButton::OnClickAudio();
}

void MaterialItemButton::SelectionItem() {
    if (!IsUsable() || _maxRate || CountLeft() <= 0) return;
    const auto unit = New<Msg_CharacterInfoEquipmentSelectionItem>();
    unit->ItemID = ItemID;
    // A total, not an increment: with 2 chosen it asks for 3, and a second press before the
    // acceptance is heard asks for 3 again.
    unit->Count = _choice->CountOf(ItemID) + 1;
    unit->Rate = _choice->UnitRate(ItemID);
    SendMessageImmediate(_choice->GetSteps().proposed, unit);
}

void MaterialTryButton::UpdateInfo() {
    Disable->SetActive(_choice->IsEmpty() || _choice->IsApplied());
    if (!_choice->HasTerms()) return;
    GoldValue->SetCost(_choice->Gold(), _userData->Gold);
    GoldButtonImage->Set(_choice->Gold(), _userData->Gold);
}

void MaterialTryButton::OnClickImpl() {
    if (_choice->IsApplied()) return;
    if (_choice->IsEmpty()) return ShowToast(TextManager::GetText(_emptyKey));
    // Read before the try goes out, since that empties the choice and the rate would fall back to
    // the base chance.
    GameAnalyticsManager::Instance()->EquipmentPercent = _choice->TotalRate();
    SendMessage(_choice->GetSteps().tried);
}

void MaterialCancelButton::AwakeImpl() {
    MaterialButton::AwakeImpl();
    Window->SetActive(false);
}

// Done here and not in UpdateInfo, which is skipped while a result is awaited, so the window
// closes as soon as a try empties the choice.
void MaterialCancelButton::OnChoice() {
    Window->SetActive(!_choice->IsEmpty());
}

void MaterialCancelButton::OnClickImpl() {
    if (Window->IsActive()) SendMessage(_choice->GetSteps().cancelled);
}
