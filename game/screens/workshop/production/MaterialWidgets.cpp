/*
 * Shows the materials of a production twice: as places in the recipe and as entries of the picker.
 * Widgets do not call each other; a tap sends the item's id, and each listener, the sender's own
 * class included, reacts to that message. Amounts arrive as bare numbers without an id, so a
 * selection has to be announced before its amount. Each widget works out from its own state
 * whether a number concerns it.
 */
#include "game/screens/workshop/production/MaterialWidgets.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

constexpr MessageID ToSlotMode = MessageID::Event_Workshop_ZovurariProduction_Click_SlotMode;
constexpr MessageID ToProductionMode = MessageID::Event_Workshop_ZovurariProduction_Click_ProdctionMode;
constexpr MessageID SelectAffiliation = MessageID::Event_Workshop_ZovurariProduction_Click_SelectedAffiliation;
constexpr MessageID SelectMaterial = MessageID::Event_Workshop_ZovurariProduction_Click_SelectedMaterial;
constexpr MessageID AffiliationAmount = MessageID::Event_Workshop_ZovurariProduction_Click_SelectedAffiliationValue;
constexpr MessageID MaterialAmount = MessageID::Event_Workshop_ZovurariProduction_Click_SelectedMaterialValue;

// Amounts below these do not change a recipe slot's label.
constexpr int LeastMaterial = GameDefine::Workshop_ZovurariProduction_BaseMaterial_MinCount;
constexpr int LeastAffiliation = GameDefine::Workshop_ZovurariProduction_AffiliationMaterial_MinCount;

} // namespace

void UIRecruit_RecipeSlot::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({ToSlotMode, ToProductionMode, SelectAffiliation, SelectMaterial, AffiliationAmount, MaterialAmount});
}

// One look is active at a time. The argument has to be one of the three objects, since they are
// compared by reference.
void UIRecruit_RecipeSlot::ShowLook(const Ref<GameObject>& look) {
    for (const Ref<GameObject>& each : {Empty, Production, Added}) each->SetActive(each == look);
}

void UIRecruit_MaterialSlot::AwakeImpl() {
    UIRecruit_RecipeSlot::AwakeImpl();
    // Needs the three base materials to have consecutive ids in the order of the enum:
    // Material_Type3 has the value 2 and gives the first id plus 2.
    _itemID = ID_Item::PieceBase_Material_1 + int(MaterialType);
    for (const Ref<Image>& icon : Icons) icon->Sprite = GameUtil::GetRewardSprite(ID_Currency::Item, _itemID);
}

void UIRecruit_MaterialSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIRecruit_RecipeSlot::OnMessage(msgID, sender, data);
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    case ToSlotMode:
    // A change of mode sets the look and then falls through, so that the highlight goes as well.
    // Choosing an affiliation ends there too, without touching the look.
    case ToProductionMode: ShowLook(msgID == ToSlotMode ? Empty : Production); [[fallthrough]];
    case SelectAffiliation: return Selection->SetActive(false);
    case SelectMaterial: return Selection->SetActive(number == _itemID);
    case MaterialAmount:
        // The message does not name its item, so the highlight decides whose amount it is. A
        // number that is too small leaves the slot as it was.
        if (number < LeastMaterial || !Selection->IsActive()) break;
        ShowLook(Added);
        return Count->SetText(GameUtil::ToNumberText(number));
    default: break;
    }
}

void UIRecruit_MaterialSlot::OnClickImpl() {
    if (!Empty->IsActive()) SendMessage(SelectMaterial, _itemID);
}

void UIRecruit_AffiliationSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIRecruit_RecipeSlot::OnMessage(msgID, sender, data);
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    case ToSlotMode:
        // The item is forgotten when the slots come back, so an amount that arrives afterwards is
        // ignored until a new item is selected.
        _itemID = 0;
        ShowLook(Empty);
        [[fallthrough]];
    // Takes away the highlight alone; the item and its look stay in the recipe while a base
    // material is edited.
    case SelectMaterial: return Selection->SetActive(false);
    // Production mode starts with this slot highlighted and nothing chosen in it.
    case ToProductionMode: return Select(0);
    case SelectAffiliation: return Select(number);
    case AffiliationAmount:
        if (_itemID > 0 && number >= LeastAffiliation) Count->SetText(GameUtil::ToNumberText(number));
        break;
    default: break;
    }
}

void UIRecruit_AffiliationSlot::Select(int itemID) {
    _itemID = itemID;
    Selection->SetActive(true);
    // An item of which the player owns too few keeps the look of an open choice, though its id is
    // remembered. The amount is not set here but by the message that follows.
    if (itemID < 1 || _userData->GetItemCount(itemID) < LeastAffiliation) return ShowLook(Production);
    ShowLook(Added);
    Icon->Sprite = GameUtil::GetRewardSprite(ID_Currency::Item, itemID);
}

void UIRecruit_AffiliationSlot::OnClickImpl() {
    // Sends 0 while no item is chosen, which Select takes as an open choice.
    if (!Empty->IsActive()) SendMessage(SelectAffiliation, _itemID);
}

void UIRecruitMaterialInfo_Affiliation::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({ToProductionMode, SelectAffiliation, AffiliationAmount});
}

void UIRecruitMaterialInfo_Affiliation::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // These steps run in order, so the last one sees the highlight as it stands. An amount reaches
    // the selected entry and no other.
    if (msgID == ToProductionMode) SetSelected(false);
    if (msgID == SelectAffiliation) SetSelected(data.As<int>() == _itemID);
    if (msgID != AffiliationAmount || !Selection->IsActive()) return;
    _selectedCount = data.As<int>().value_or(0);
    UpdateCount();
}

void UIRecruitMaterialInfo_Affiliation::SetUserData(const Ref<Data_User>&) {
    // Relies on the items following the order of the affiliations: the one 2 places after Rosemary
    // gets the item 2 ids after Rosemary's.
    _itemID = ID_Item::Faction_Material_Rosemary + int(Affiliation) - int(Type_Affiliation::Rosemary);
    Icon->Sprite = GameUtil::GetRewardSprite(ID_Currency::Item, _itemID);
    UpdateCount();
}

void UIRecruitMaterialInfo_Affiliation::UpdateUserData(const Ref<Data_User>&) {
    UpdateCount();
}

void UIRecruitMaterialInfo_Affiliation::SetSelected(bool selected) {
    Window->SetLocalPosition(selected ? SelectionPosition : Vector3());
    Selection->SetActive(selected);
    // Selecting leaves the count alone, so a second tap on the same entry keeps it. Deselecting
    // gives the chosen amount back to the label.
    if (selected) return;
    _selectedCount = 0;
    UpdateCount();
}

void UIRecruitMaterialInfo_Affiliation::UpdateCount() {
    // With 10 owned and 3 chosen this shows 7.
    Count->SetText(GameUtil::ToNumberText(_userData->GetItemCount(_itemID) - _selectedCount));
}

void UIRecruitMaterialInfo_Affiliation::OnClickImpl() {
    SendMessage(SelectAffiliation, _itemID);
}

void UIRecruitMaterialInfo_Material::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({SelectMaterial, MaterialAmount});
}

void UIRecruitMaterialInfo_Material::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != SelectMaterial && msgID != MaterialAmount) return;
    const int number = data.As<int>().value_or(0);
    if (msgID == SelectMaterial) _itemID = number;
    // A newly selected material starts with nothing taken off, until its amount is announced.
    _selectedCount = msgID == MaterialAmount ? number : 0;
    UpdateCount();
}

void UIRecruitMaterialInfo_Material::UpdateUserData(const Ref<Data_User>&) {
    UpdateCount();
}

void UIRecruitMaterialInfo_Material::UpdateCount() {
    // The id is 0 until a material has been selected, and the slot is left untouched till then.
    if (_itemID > 0) ItemSlot->Set(ID_Currency::Item, _itemID, _userData->GetItemCount(_itemID) - _selectedCount, true);
}
