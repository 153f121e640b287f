/*
 * Turns the server's history of productions into display entries and shows them in a popup. Open
 * does the conversion before the popup exists and sends the finished list along as message data;
 * the list widget picks it up in OnMessage and fills its slots. Each slot draws one entry. A tap
 * passes that same entry on as a message and closes the screen, so whoever listens gets the whole
 * recipe and not an index.
 */
#include "game/screens/workshop/production/UIRecruitLatestList.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/records/WorkshopRecords.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using Info = UIRecruitLatestListSlot::Info;

Ref<Info> Describe(const Table_Character& character, const List<Ref<Network::ItemInfo>>& spent) {
    const auto info = New<Info>();
    info->ZovurariName = TextManager::GetText(character.name);
    info->ZovurariResourceKey = character.image_key;
    info->ZovurariGrade = character.grade;
    // Materials that were not spent keep the 0 from Info.
    for (const auto& item : spent) {
        switch (item->item_id) {
        case ID_Item::PieceBase_Material_1: info->BaseMaterial1 = item->quantity; break;
        case ID_Item::PieceBase_Material_2: info->BaseMaterial2 = item->quantity; break;
        case ID_Item::PieceBase_Material_3: info->BaseMaterial3 = item->quantity; break;
        // Whatever is not one of the three base materials counts as the faction's. There is room
        // for one such item, so with several the last would stand.
        default: info->FactionID = item->item_id; info->FactionMaterial = item->quantity;
        }
    }
    return info;
}

void ShowMaterial(const Ref<UICommonRewardSlot>& slot, const Ref<Label>& label, int item, int amount) {
    // The slot gets 0 as its number, because the amount is written to the separate label.
    slot->Set(ID_Currency::Item, item, 0);
    label->SetText(FormatValue(amount));
}

} // namespace

void UIRecruitLatestList::Open(const List<Ref<Network::ResearchHeroResultInfo>>& history) {
    List<Ref<Info>> infos;
    for (const auto& entry : history)
        if (const auto character = Table_Manager::Instance()->GetData<Table_Character>(entry->hero_id))
            infos.Add(Describe(*character, entry->items));
    OpenPopup(WindowUIName::RecruitLatestList, {{Event_Workshop_ZovurariProductionLatestListInfo, infos}},
              Timing::AtOnce);
}

void UIRecruitLatestList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Event_Workshop_ZovurariProductionLatestListInfo);
}

void UIRecruitLatestList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID == Event_Workshop_ZovurariProductionLatestListInfo) CreateSlots(data.As<List<Ref<Info>>>());
}

void UIRecruitLatestList::CreateSlots(const List<Ref<Info>>& infos) {
    GetComponentInChildren<ScrollView>()->Movement = ScrollMovement::Unrestricted;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
    // Puts the content back to its origin after the refill, so a list that had been scrolled does
    // not open halfway down.
    ContentWindow->SetLocalPosition({});
    EmptyNotice->SetActive(infos.IsEmpty());
}

void UIRecruitLatestListSlot::UpdateInfo() {
    const auto info = _data.As<Info>();
    CharacterSlot->Set(info->ZovurariGrade, info->ZovurariResourceKey);
    InfoText->SetText(info->ZovurariName);
    ShowMaterial(BaseMaterial1Slot, BaseMaterial1, ID_Item::PieceBase_Material_1, info->BaseMaterial1);
    ShowMaterial(BaseMaterial2Slot, BaseMaterial2, ID_Item::PieceBase_Material_2, info->BaseMaterial2);
    ShowMaterial(BaseMaterial3Slot, BaseMaterial3, ID_Item::PieceBase_Material_3, info->BaseMaterial3);
    FactionMaterial->SetText(FormatValue(info->FactionMaterial));

    const auto item = Table_Manager::Instance()->GetData<Table_Item>(info->FactionID);
    // The icon comes last, so an entry whose item has no row still shows its character and all
    // amounts. This also happens with the id 0, if the table has no such row.
    if (!item) return Log::Error("FactionID:{}", info->FactionID);
    // The icon is that of the item's affiliation, not of the item.
    FactionMaterialIcon->Sprite =
        ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::Affiliation, int(item->affiliation)));
}

void UIRecruitLatestListSlot::OnClickImpl() {
    // The entry is sent before the screen that holds it is closed.
    SendMessage(Event_Workshop_ZovurariProduction_ProductionInfo, _data);
    CloseScreen();
}
