/*
 * Fills a summary of each equipped piece with its name, level, picture and stats, and shows it
 * only while the equipment page is the chosen one. The character is remembered even when the page
 * is closed, and drawing is put off until it opens. The end of an enhancement's showing draws the
 * same character again, which brings in the new level.
 */
#include "game/screens/characters/equipment/UICharacterInfoEquipmentTap.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/screens/characters/equipment/EquipmentTab.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterInfoEquipmentTap::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UICharacterInfoEquipmentTap::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_CharacterInfo_ChangedTap, Event_CharacterInfo_ZovurariData, Event_EnhanceDirection_End});
}

void UICharacterInfoEquipmentTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_CharacterInfo_ChangedTap:
        Window->SetActive(data.As<UICharacterInfoTap_Tap>() == UICharacterInfoTap_Tap::Equipment);
        // Opening does not call UpdateInfo itself; the character is announced anew to the
        // listeners of that message, this class among them, and the drawing follows from there.
        // The window must be active by then, or UpdateInfo would return early.
        if (Window->IsActive()) SendMessageImmediate(Event_CharacterInfo_ZovurariData, _currentZovurari);
        break;
    case Event_CharacterInfo_ZovurariData: _currentZovurari = data.As<Data_Character_Zovurari>(); return UpdateInfo();
    case Event_EnhanceDirection_End: return UpdateInfo();
    default: break;
    }
}

void UICharacterInfoEquipmentTap::UpdateInfo() {
    if (!_currentZovurari || !Window->IsActive()) return;
    for (int slot = 0; slot < Equipment_Names.Count(); ++slot)
        if (const auto equipment = _currentZovurari->GetEquipment(slot)) SetItemInfo(slot, equipment);
}

// The index is used on all the widget lists, while the loop in UpdateInfo counts Equipment_Names
// alone, so the other lists must be at least as long.
void UICharacterInfoEquipmentTap::SetItemInfo(int index, const Ref<Data_Equipment>& equipment) {
    Equipment_Names[index]->SetText(equipment->Name());
    Equipment_Levels[index]->SetText(Format("+{0}", equipment->Level));
    ShowSprite(Equipment_Icons[index], UICharacterInfo_Equipment_Slot::IconOf(equipment));
    Equipment_Frames[index]->Sprite = UICharacterInfo_Equipment_Slot::FrameOf(equipment, SlotEquipmentGradeImages);

    const Ref<GameObject> rows = Equipment_Stats[index];
    int shown = 0;
    for (const Type_Attribution stat : CharacterStats) {
        const int value = equipment->GetValue(stat);
        // Rows fill from the top without gaps, since shown grows only for a stat of 1 or more.
        // Once the rows are used up, further stats are left out and GetChild is not asked for a
        // row past the end.
        if (value < 1 || shown == rows->GetChildCount()) continue;
        const Ref<GameObject> row = rows->GetChild(shown++);
        row->GetChild(0)->GetComponent<Label>()->SetText(GameUtil::GetStatName(stat));
        row->GetChild(1)->GetComponent<Label>()->SetText(GameUtil::ToStatValueString(stat, value, false));
    }
    // Hides rows left over from an earlier piece: with 3 stats in 8 rows, rows 0 to 2 show and 3
    // to 7 do not.
    for (int row = 0; row < rows->GetChildCount(); ++row) rows->GetChild(row)->SetActive(row < shown);
    Equipment_StatScrollRects[index]->Vertical = shown >= ScrollLockCheckCount;
}
