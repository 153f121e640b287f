/*
 * Lists the stats of the selected piece, with the values it has now beside those of the next
 * level. Selecting a piece stores it; later messages carry no piece and make UpdateStat read the
 * stored one again, so a new level or enchant shows only if that same object was changed.
 * UpdateStat builds one Info for each stat worth listing and hands them to Refill, and the items
 * draw themselves from these.
 */
#include "game/screens/characters/equipment/UICharacterInfo_Equipment_StatList.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/characters/StatMap.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfo_Equipment_StatListItem::UpdateInfo() {
    const auto info = _data.As<Info>();
    if (!info) return;
    // The enchant is added to both values, as it does not depend on the level: 100 now, 110 next
    // and an enchant of 20 show as 120 and 130, with the 20 also passed on by itself.
    const auto withEnchants = [&](int value) {
        return GameUtil::ToStatValueString(info->Attribution, value + info->EnchantValue, info->EnchantValue);
    };
    ShowSprite(Icon, SpriteOfStep(StatIcons, int(info->Attribution)));
    StatName->SetText(GameUtil::GetStatName(info->Attribution));
    StatValue->SetText(withEnchants(info->Value));
    NextStatValue->SetText(info->IsMax ? "" : withEnchants(info->NextValue));
    Next->SetActive(!info->IsMax);
    NextBox->SetActive(!info->IsMax);
}

void UICharacterInfo_Equipment_StatList::AwakeImpl() {
    UIListVertical::AwakeImpl();
    _addContentSizeY = 10;
}

void UICharacterInfo_Equipment_StatList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_CharacterInfo_Equipment_Click_Equipment, Event_CharacterInfo_Equipment_Enchant_Result,
                 Event_EnhanceDirection_End, Event_TextManager_ChangedLanguage});
}

void UICharacterInfo_Equipment_StatList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_CharacterInfo_Equipment_Click_Equipment:
        _currentEquipment = data.As<Data_Equipment>();
        return UpdateStat();
    case Event_CharacterInfo_Equipment_Enchant_Result:
        // A failed enchant leaves the values as they were, so only a success rebuilds the list.
        if (data.As<bool>() == true) UpdateStat();
        break;
    case Event_EnhanceDirection_End: return UpdateStat();
    case Event_TextManager_ChangedLanguage: return UpdateInfos();
    default: break;
    }
}

void UICharacterInfo_Equipment_StatList::UpdateStat() {
    if (!_currentEquipment) return;
    // A scratch piece of the same slot and table data, one level higher, gives the next values
    // through the same getters. The real piece is not touched.
    const auto next = New<Data_Equipment>(_currentEquipment->Slot, nullptr, _currentEquipment->TableData);
    next->SetLevel(_currentEquipment->Level + 1);

    List<Ref<UICharacterInfo_Equipment_StatListItem::Info>> infos;
    for (const Type_Attribution stat : CharacterStats) {
        const auto info = New<UICharacterInfo_Equipment_StatListItem::Info>();
        info->Attribution = stat;
        info->Value = _currentEquipment->GetValue_OnlyEquipment(stat);
        info->NextValue = next->GetValue_OnlyEquipment(stat);
        info->IsMax = _currentEquipment->IsMaxLevel();
        info->EnchantValue = _currentEquipment->GetValue_OnlyEnchant(stat);
        // A stat that comes from an enchant alone is kept: a value of 0 with an enchant of 15 is
        // listed as 15.
        if (info->Value != 0 || info->EnchantValue != 0) infos.Add(info);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}
