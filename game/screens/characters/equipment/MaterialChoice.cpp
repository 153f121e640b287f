/*
 * Turns the messages of the equipment page into a count for each material, and works out chance
 * and price from those counts. Follow is the one place that changes this state: a message with a
 * unit sets one material's count, while the others can replace the equipment or enchant and empty
 * the counts. Chance and price are not stored; they look up their row through TermsOf each time,
 * so a changed level counts at once. A missing row gives zeros, and HasTerms keeps those from
 * being divided by.
 */
#include "game/screens/characters/equipment/MaterialChoice.h"

#include "game/core/messages/CharacterMessages.h"
#include "game/net/records/ItemInfo.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr int Certain = 100;

/// A chance is so many points of `fullPoints`.
struct Terms {
    int gold = 0;
    int basePoints = 0;
    int fullPoints = 0;
};

// UpgradeBonusRate counts towards an enhancement only; an enchant has just its row's base points.
// No enchant, no equipment or no row for its level gives zeros, which HasTerms recognises by
// fullPoints.
Terms TermsOf(const MaterialChoice& choice, MaterialChoice::Work work) {
    if (work == MaterialChoice::Work::Enchant) {
        const auto& row = choice.Enchant;
        return row ? Terms{row->enchant_price, row->base_rate_cost, row->success_max_cost} : Terms();
    }
    if (!choice.Equipment) return {};
    const auto row = Table_Manager::Instance()->GetData(&Table_Enhancement::enhancement_level, choice.Equipment->Level);
    if (!row) return {};
    return {row->gold, row->base_rate_cost + choice.Equipment->UpgradeBonusRate, row->success_max_cost};
}

constexpr int Table_Item::* Points = &Table_Item::value1;
constexpr int Table_Item::* Price = &Table_Item::value2;

// An item without a row is worth 0, so it adds neither points nor gold in SumOf.
int ValueOf(int itemID, int Table_Item::* column) {
    const auto item = Table_Manager::Instance()->GetData<Table_Item>(itemID);
    return item ? (*item).*column : 0;
}

int SumOf(const Map<int, int>& counts, int Table_Item::* column) {
    int sum = 0;
    for (const auto& [itemID, count] : counts) sum += ValueOf(itemID, column) * count;
    return sum;
}

} // namespace

MaterialChoice::Steps MaterialChoice::GetSteps() const {
    if (_work == Work::Enhance)
        return {Event_CharacterInfo_Equipment_Click_EnhanceItem, Event_CharacterInfo_Equipment_SelectedEnhanceItem,
                Event_CharacterInfo_Equipment_Enhance_MaxRate, Event_CharacterInfo_Equipment_Click_EnhanceCancel,
                Event_CharacterInfo_Equipment_Click_Enhance};
    return {Event_CharacterInfo_Equipment_Click_EnchantItem, Event_CharacterInfo_Equipment_SelectedEnchantEnhanceItem,
            Event_CharacterInfo_Equipment_Enchant_MaxRate, Event_CharacterInfo_Equipment_Click_EnchantCancel,
            Event_CharacterInfo_Equipment_Click_Enchant};
}

// The controls subscribe to this list and Follow filters by it, so a message that is to change the
// choice must stand here as well as be handled there.
List<MessageID> MaterialChoice::Messages() const {
    const Steps steps = GetSteps();
    const List<MessageID> messages = {steps.accepted, steps.cancelled, steps.tried, Event_EnhanceDirection_End};
    if (_work == Work::Enhance)
        messages.AddRange({Event_CharacterInfo_Equipment_Click_Equipment, Event_EnhanceDirection_Begin});
    else
        messages.AddRange(
            {Call_CharacterInfo_Equipment_SetEnchantWindow, Event_CharacterInfo_Equipment_SelectedEnchantItem});
    return messages;
}

bool MaterialChoice::Follow(MessageID msgID, const Any& data) {
    if (!Messages().Contains(msgID)) return false;
    if (const auto unit = data.As<Msg_CharacterInfoEquipmentSelectionItem>()) {
        // The count is a total, not a step, so hearing the same unit twice does no harm: 3 chosen
        // and 4 accepted gives 4, and 4 again the second time.
        _addCount.Set(unit->ItemID, unit->Count);
        return true;
    }
    // Neither of these two is in an enchant's list, so that choice never waits. For an
    // enhancement, any other message that gets this far ends the waiting.
    _direction = msgID == Event_CharacterInfo_Equipment_Click_Enhance || msgID == Event_EnhanceDirection_Begin;
    if (msgID == Event_EnhanceDirection_Begin) return true;

    if (const auto equipment = data.As<Data_Equipment>()) Equipment = equipment;
    if (const auto enchant = data.As<Table_Enchant>()) Enchant = enchant;
    // A try empties the counts too, so whoever sends the request has to read ToItems before Follow
    // runs.
    _addCount.Clear();
    return true;
}

bool MaterialChoice::IsEmpty() const {
    return _addCount.IsEmpty();
}

int MaterialChoice::CountOf(int itemID) const {
    return _addCount.Get(itemID);
}

List<Ref<Network::ItemInfo>> MaterialChoice::ToItems() const {
    List<Ref<Network::ItemInfo>> items;
    for (const auto& [itemID, count] : _addCount) {
        if (count < 1) continue;
        items.Add(New<Network::ItemInfo>());
        items.Last()->item_id = itemID;
        items.Last()->quantity = count;
    }
    return items;
}

bool MaterialChoice::IsWaiting() const {
    return _direction;
}

bool MaterialChoice::IsApplied() const {
    return Equipment && Enchant && (Equipment->Enchant1 == Enchant->id || Equipment->Enchant2 == Enchant->id);
}

bool MaterialChoice::HasTerms() const {
    return TermsOf(*this, _work).fullPoints > 0;
}

// One unit's own share, without the base points. The division is done in float, so 25 points of
// 1000 keep their 2.5 percent.
float MaterialChoice::UnitRate(int itemID) const {
    if (!HasTerms()) return 0;
    return std::min<float>(float(ValueOf(itemID, Points)) / TermsOf(*this, _work).fullPoints * Certain, Certain);
}

// In whole points, as the server counts: a sum of rounded shares could show 99 for what is certain.
int MaterialChoice::TotalRate() const {
    if (!HasTerms()) return 0;
    const Terms terms = TermsOf(*this, _work);
    // The sum is widened because multiplying by 100 would overflow an int from about 21.5 million
    // points. The division rounds down: base 300 and three units of 233 make 999 of 1000, which
    // gives 99, so 100 appears only once fullPoints is reached.
    const int64_t points = int64_t(terms.basePoints) + SumOf(_addCount, Points);
    return int(std::min<int64_t>(points * Certain / terms.fullPoints, Certain));
}

int MaterialChoice::Gold() const {
    return TermsOf(*this, _work).gold + SumOf(_addCount, Price);
}

// The count replaces what is chosen of this material, so only the difference is added: at 1600
// gold with 3 chosen at 200 each, asking for 4 gives 1800.
int MaterialChoice::GoldWith(int itemID, int count) const {
    return Gold() + ValueOf(itemID, Price) * (count - CountOf(itemID));
}
