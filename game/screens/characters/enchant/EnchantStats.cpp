/*
 * Writes the stats of an enchant into a panel's lines, each a name and a signed value. One panel
 * draws the enchant that a selection message brings. The other gathers the equipment and the
 * selection from separate messages, keeps both, and draws the enchant of the selected type that
 * the piece already has. Both panels tell their input by the type of the data, not by the
 * message's id.
 */
#include "game/screens/characters/enchant/EnchantStats.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/tables/EquipmentTables.h"

using enum MessageID;

void UICharacterInfo_Equipment_Enchant_StatInfo::Set(Type_Attribution attribution, int statValue) {
    StatName->SetText(GameUtil::GetStatName(attribution));
    // Zero counts as a gain and gets a plus; a negative value keeps just what ToStatValueString
    // writes.
    StatValue->SetText((statValue >= 0 ? "+" : "") + GameUtil::ToStatValueString(attribution, statValue, true));
}

void UICharacterInfo_Equipment_Enchant_StatInfo::Reset() {
    StatName->SetText("");
    StatValue->SetText("");
}

void EnchantStatPanel::SetEncantInfo(const Ref<Table_Enchant>& enchantData) {
    // An enchant with two stats writes only two lines, so without this the others would keep the
    // text of the one before.
    for (const auto& line : StatInfos) line->Reset();
    if (!enchantData) return;
    const auto show = [&](int line, int attribution, int value) {
        // An attribution of 0 means no stat. Its line stays blank and later stats do not move up;
        // stats beyond the panel's last line are dropped.
        if (attribution != 0 && StatInfos.HasIndex(line)) StatInfos[line]->Set(Type_Attribution(attribution), value);
    };
    show(0, enchantData->attribution1, enchantData->attribution1_value);
    show(1, enchantData->attribution2, enchantData->attribution2_value);
    show(2, enchantData->attribution3, enchantData->attribution3_value);
    show(3, enchantData->attribution4, enchantData->attribution4_value);
}

void UICharacterInfo_Equipment_Enchant_SelectedInfo::AddMessageListener() {
    EnchantStatPanel::AddMessageListener();
    AddListener(Event_CharacterInfo_Equipment_SelectedEnchantItem);
}

void UICharacterInfo_Equipment_Enchant_SelectedInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    EnchantStatPanel::OnMessage(msgID, sender, data);
    if (const auto enchant = data.As<Table_Enchant>()) SetEncantInfo(enchant);
}

void UICharacterInfo_Equipment_Enchant_AppliedInfo::AddMessageListener() {
    EnchantStatPanel::AddMessageListener();
    AddListener({Call_CharacterInfo_Equipment_SetEnchantWindow, Event_CharacterInfo_Equipment_SelectedEnchantItem,
                 Event_EnhanceDirection_End});
}

void UICharacterInfo_Equipment_Enchant_AppliedInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    EnchantStatPanel::OnMessage(msgID, sender, data);
    if (const auto equipment = data.As<Data_Equipment>()) _currentEquipment = equipment;
    if (const auto enchant = data.As<Table_Enchant>()) _currentEnchantData = enchant;
    // The piece and the selection may come in either order. The end of the direction needs no data
    // of its own: the kept pair is drawn again, as the piece may have a new enchant by then.
    if (!_currentEquipment || !_currentEnchantData) return;

    const List<Ref<Table_Enchant>> applied = {_currentEquipment->GetEnchant(1), _currentEquipment->GetEnchant(0)};
    // A place without an enchant is null, so that is checked before its type is read.
    SetEncantInfo(applied.Find(
        [&](const auto& enchant) { return enchant && enchant->enchant_type == _currentEnchantData->enchant_type; }));
}
