/*
 * Keeps the player's choice of three base materials and one affiliation's material, and turns it
 * into a production request. Widgets, the shared number input, the random draw and the history
 * report by messages that OnMessage passes on. A single selection runs through Select,
 * SendSelectedCount and SetCurrentMaterialCount, which stores the amount and announces whether the
 * choice is complete. The random draw and the history compute their amounts first and then replay
 * such selections through SelectAll, so the widgets follow both the same way. Produce sends the
 * stored amounts and goes back to the slots.
 */
#include "game/screens/workshop/production/UIRecruitWindow.h"

#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/workshop/production/UIRecruitLatestList.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

// The order matters: Produce sends the amounts in it without item ids, and SetMaterialValue takes
// an item's distance from the first id as an index, so the three ids must be consecutive.
constexpr int BaseMaterials[] = {ID_Item::PieceBase_Material_1, ID_Item::PieceBase_Material_2,
                                 ID_Item::PieceBase_Material_3};
constexpr int AffiliationMaterials[] = {ID_Item::Faction_Material_Rosemary, ID_Item::Faction_Material_Dornmark,
                                        ID_Item::Faction_Material_Fairy, ID_Item::Faction_Material_Quorensa,
                                        ID_Item::Faction_Material_Tessarian};

// The upper end of the range is exclusive, hence the + 1. With a least of 10, a most of 50 and 30
// held, it draws from 10 to 30. Callers must check first that the player holds the least, or the
// range would be empty.
int DrawAmount(UIRecruitWindow::MaterialType type, int held) {
    return Random::Range(UIRecruitWindow::GetLeast(type), std::min(held, UIRecruitWindow::GetMost(type)) + 1);
}

} // namespace

// Every type but Material, None included, gets the affiliation's limit.
int UIRecruitWindow::GetLeast(MaterialType type) {
    return type == MaterialType::Material ? GameDefine::Workshop_ZovurariProduction_BaseMaterial_MinCount
                                          : GameDefine::Workshop_ZovurariProduction_AffiliationMaterial_MinCount;
}

int UIRecruitWindow::GetMost(MaterialType type) {
    return type == MaterialType::Material ? GameDefine::Workshop_ZovurariProduction_BaseMaterial_MaxCount
                                          : GameDefine::Workshop_ZovurariProduction_AffiliationMaterial_MaxCount;
}

void UIRecruitWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_ChangedTap, Event_Workshop_ZovurariProduction_Click_SlotMode,
                 Event_Workshop_ZovurariProduction_Click_ProdctionMode,
                 Event_Workshop_ZovurariProduction_Click_SelectedAffiliation,
                 Event_Workshop_ZovurariProduction_Click_SelectedMaterial, Event_Workshop_NumberInputValue,
                 Event_Workshop_NumberInputValue_MinCheck, Event_Workshop_ZovurariProduction_Click_Product,
                 Event_Workshop_ZovurariProduction_Click_Random, Event_Workshop_ZovurariProduction_Click_RecentHistory,
                 Event_Workshop_ZovurariProduction_ProductionInfo});
}

void UIRecruitWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Data that is not an int reads as 0, which Select takes as nothing selected.
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    case Event_Workshop_ChangedTap: return _selectedMaterials.Clear();
    case Event_Workshop_ZovurariProduction_Click_SlotMode: return ForgetMaterials();
    case Event_Workshop_ZovurariProduction_Click_ProdctionMode:
        _currentProductionSlot = number;
        return ForgetMaterials();
    case Event_Workshop_ZovurariProduction_Click_SelectedAffiliation: return Select(MaterialType::Affiliation, number);
    case Event_Workshop_ZovurariProduction_Click_SelectedMaterial: return Select(MaterialType::Material, number);
    case Event_Workshop_NumberInputValue:
        // The input reports a number without its item, so it counts for `_itemID`, and only while
        // this screen is shown with an item selected.
        if (IsEditing()) SetCurrentMaterialCount(number);
        break;
    case Event_Workshop_NumberInputValue_MinCheck:
        if (!IsEditing()) break;
        return ShowToast(Format(TextManager::GetText("ui_zovurariproduction_notice_1"), GetLeast(_currentMaterialType)),
                         Timing::AtOnce);
    case Event_Workshop_ZovurariProduction_Click_Product: return Produce();
    case Event_Workshop_ZovurariProduction_Click_Random: return RandomMaterialValue();
    case Event_Workshop_ZovurariProduction_Click_RecentHistory: return ShowHistory();
    case Event_Workshop_ZovurariProduction_ProductionInfo:
        if (const auto info = data.As<UIRecruitLatestListSlot::Info>()) SetMaterialValue(info);
        break;
    default: break;
    }
}

void UIRecruitWindow::OnFirstFrame() {
    // Sent at once, so the parts have switched to the slots before the tutorial check runs.
    SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SlotMode);
    GameUtil::CheckAndGoTutorial(ID_EnterTutorial::ZovurariProduction);
}

void UIRecruitWindow::OnDisable() {
    // Leaving the screen also drops the choice of materials, because this message comes back to
    // ForgetMaterials.
    SendMessage(Event_Workshop_ZovurariProduction_Click_SlotMode);
}

// Leaves the affiliation alone on purpose: SelectAll calls this after its callers have set the new
// one. When the panel opens, the affiliation is cleared by the selection of 0 that
// UIRecruit_ProductionMode sends.
void UIRecruitWindow::ForgetMaterials() {
    _selectedMaterials.Clear();
    SendMessage(Event_Workshop_ZovurariProduction_ProductionDisable);
}

void UIRecruitWindow::Select(MaterialType type, int itemID) {
    _itemID = itemID;
    _currentMaterialType = itemID > 0 ? type : MaterialType::None;
    if (itemID > 0) return SendSelectedCount();

    // The affiliation's slot shows nothing now, so nothing may be paid from it.
    if (type == MaterialType::Affiliation) _affiliationID = _affiliationCount = 0;
    CloseNumberInput();
}

bool UIRecruitWindow::IsEditing() const {
    return GetGameObject()->IsActiveInTree() && _itemID > 0;
}

void UIRecruitWindow::SendSelectedCount() {
    const int held = _userData->GetItemCount(_itemID);
    const int least = GetLeast(_currentMaterialType);
    // With too little held the item counts as 0 and cannot be edited. The early return also keeps
    // the clamp below valid, as its lower bound may not exceed its upper one.
    if (held < least) {
        SetCurrentMaterialCount(0);
        return CloseNumberInput();
    }

    const bool isBase = _currentMaterialType == MaterialType::Material;
    // An item chosen before keeps its amount, and a new one starts at the least: with a least of
    // 10 and 25 held, 0 becomes 10 and 18 stays 18. The affiliation's count carries over to
    // another affiliation, so 40 becomes 25 there.
    const int count = std::clamp(isBase ? _selectedMaterials.Get(_itemID) : _affiliationCount, least, held);
    SendMessageImmediate(Call_Workshop_SetNumberInputSelectionName,
                         GameUtil::GetRewardName(ID_Currency::Item, _itemID));
    // The range goes before the count, so the input already has this item's limits when the count
    // arrives.
    SendMessageImmediate(Call_Workshop_SetNumberInputMinValue, least);
    SendMessageImmediate(Call_Workshop_SetNumberInputMaxValue, std::min(held, GetMost(_currentMaterialType)));
    SendMessageImmediate(Call_Workshop_SetNumberInput, count);
    SendMessageImmediate(Call_Workshop_NumberInputShow);
    // Stores the starting amount too, so selecting an item is enough to choose it, even if the
    // number is never touched.
    SetCurrentMaterialCount(count);
}

void UIRecruitWindow::CloseNumberInput() {
    SendMessageImmediate(Call_Workshop_ResetNumberInput);
    SendMessageImmediate(Call_Workshop_NumberInputHide);
}

void UIRecruitWindow::SetCurrentMaterialCount(int count) {
    // Cuts the count to what is held: 30 entered with 22 held stores 22.
    const int amount = std::min(_userData->GetItemCount(_itemID), count);
    if (_currentMaterialType == MaterialType::Material) {
        _selectedMaterials.Set(_itemID, amount);
        SendMessage(Event_Workshop_ZovurariProduction_Click_SelectedMaterialValue, amount);
    } else if (_currentMaterialType == MaterialType::Affiliation) {
        _affiliationID = _itemID;
        _affiliationCount = amount;
        SendMessage(Event_Workshop_ZovurariProduction_Click_SelectedAffiliationValue, amount);
    }
    // Sent after every change, since one amount can complete or break the whole choice.
    SendMessage(IsChoiceComplete() ? Event_Workshop_ZovurariProduction_ProductionEnable
                                   : Event_Workshop_ZovurariProduction_ProductionDisable);
}

bool UIRecruitWindow::IsChoiceComplete() const {
    for (const int item : BaseMaterials)
        if (_selectedMaterials.Get(item) < GetLeast(MaterialType::Material)) return false;
    return _affiliationCount >= GetLeast(MaterialType::Affiliation);
}

// A base material held below its least is left out, and without a candidate the affiliation stays
// 0. The choice is then incomplete and the production stays disabled.
void UIRecruitWindow::RandomMaterialValue() {
    Map<int, int> materials;
    for (const int item : BaseMaterials)
        if (const int held = _userData->GetItemCount(item); held >= GetLeast(MaterialType::Material))
            materials.Set(item, DrawAmount(MaterialType::Material, held));

    List<int> candidates;
    for (const int item : AffiliationMaterials)
        if (_userData->GetItemCount(item) >= GetLeast(MaterialType::Affiliation)) candidates.Add(item);
    // Reset first, so an earlier affiliation does not survive when no candidate is found.
    _affiliationID = _affiliationCount = 0;
    if (!candidates.IsEmpty()) {
        _affiliationID = candidates[Random::Range(0, candidates.Count())];
        _affiliationCount = DrawAmount(MaterialType::Affiliation, _userData->GetItemCount(_affiliationID));
    }
    SelectAll(materials);
}

// Repeats an earlier production as far as today's stock allows: 40 recorded with 25 held gives 25.
// If the stock is below the least, the smaller amount is still shown, but IsChoiceComplete then
// refuses it.
void UIRecruitWindow::SetMaterialValue(const Ref<UIRecruitLatestListSlot::Info>& info) {
    const int amounts[] = {info->BaseMaterial1, info->BaseMaterial2, info->BaseMaterial3};
    Map<int, int> materials;
    for (const int item : BaseMaterials) {
        const int amount = amounts[item - BaseMaterials[0]];
        const int held = _userData->GetItemCount(item);
        if (amount >= GetLeast(MaterialType::Material) && held > 0)
            materials.Set(item, std::min({held, amount, GetMost(MaterialType::Material)}));
    }
    _affiliationID = info->FactionID;
    _affiliationCount =
        std::min({_userData->GetItemCount(info->FactionID), info->FactionMaterial, GetMost(MaterialType::Affiliation)});
    SelectAll(materials);
}

// Expects `_affiliationID` and `_affiliationCount` to be set already. The affiliation goes last,
// so its selection checks completeness with the base amounts in place.
void UIRecruitWindow::SelectAll(const Map<int, int>& materials) {
    ForgetMaterials();
    for (const auto& [item, amount] : materials) {
        SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SelectedMaterial, item);
        SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SelectedMaterialValue, amount);
        // Must follow the selection message, whose handling by Select has just stored the starting
        // amount for this item.
        _selectedMaterials.Set(item, amount);
    }

    // This takes the highlight from the base materials, so their slots ignore the starting amounts still on their way.
    SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SelectedAffiliation, _affiliationID);
    SendMessageImmediate(Event_Workshop_ZovurariProduction_Click_SelectedAffiliationValue, _affiliationCount);
}

void UIRecruitWindow::Produce() {
    // Checked again here, because the button goes by the last enable message and not by the
    // amounts themselves.
    if (!IsChoiceComplete()) return;
    const auto packet = New<Network::Packet_ResearchHero>();
    packet->Request->index = _currentProductionSlot;
    for (const int item : BaseMaterials) packet->Request->reagent_counts.Add(_selectedMaterials[item]);
    packet->Request->faction_reagent->item_id = _affiliationID;
    packet->Request->faction_reagent->quantity = _affiliationCount;
    _request->Send(packet, Callback(this, [this] {
                       // Returning to the slots also clears the base materials; the start message
                       // then plays the effect beside the slots.
                       SendMessage(Event_Workshop_ZovurariProduction_Click_SlotMode);
                       SendMessage(Event_Workshop_ZovurariProduction_ResearchStart);
                   }));
}

void UIRecruitWindow::ShowHistory() {
    const auto packet = New<Network::Packet_ResearchHeroGet>();
    // The callback holds the packet because the answer is read from it. An entry picked from the
    // list comes back as ProductionInfo and ends in SetMaterialValue.
    _request->Send(packet, Callback(this, [packet] { UIRecruitLatestList::Open(packet->Response->research_history); }));
}
