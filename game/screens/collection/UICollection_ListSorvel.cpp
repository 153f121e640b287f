/*
 * Lists the characters of the table, owned or not, in rows of slots, and presents what a recruit
 * or an awakening reward brings. Filter and sort messages only change a setting and then rebuild
 * the whole list, so the order and the selection stay in step. The detail view asks for its
 * neighbour by message and gets the next character in that same order. Server responses are picked
 * out by packet type.
 */
#include "game/screens/collection/UICollection_ListSorvel.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

using Entry = UICollection_SlotSorvel::SorvelInfo;

Ref<Msg_Popup_Reward> OneReward(int kind, int id, int amount) {
    const auto rewards = New<Msg_Popup_Reward>();
    rewards->AddRewardInfo(kind, id, amount, false);
    return rewards;
}

} // namespace

void UICollection_ListSorvel::AwakeImpl() {
    UIListVertical::AwakeImpl();
    _addContentSizeY = 80;
}

void UICollection_ListSorvel::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Collection_Filter, Event_Collection_Sort, Event_CollectionCharacterInfo_NextCharacter,
                 Event_CollectionCharacterInfo_PrevCharacter, Response_Net_Packet});
}

void UICollection_ListSorvel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Collection_Filter:
        _curFilterType = data.As<Type_Affiliation>().value_or(Type_Affiliation::None);
        return SetListInfo();
    case Event_Collection_Sort: _isLess = data.As<bool>().value_or(true); return SetListInfo();
    case Event_CollectionCharacterInfo_NextCharacter: return NextSorvel(data.As<Data_Character_Zovurari>());
    case Event_CollectionCharacterInfo_PrevCharacter: return PrevSorvel(data.As<Data_Character_Zovurari>());
    case Response_Net_Packet:
        // A response may come without a hero, and then there is nothing to present.
        if (const auto recruit = data.As<Network::Packet_HeroRecruit>(); recruit && recruit->Response->hero)
            PresentRecruit(recruit->Response->hero->hero_id);
        if (const auto reward = data.As<Network::Packet_HeroAwakeReward>()) PresentDiamonds(reward->Response->cash);
        break;
    default: break;
    }
}

void UICollection_ListSorvel::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UICollection_ListSorvel::UpdateUserData(const Ref<Data_User>& userData) {
    SetListInfo();
    // The starting balance from which PresentDiamonds works out the next gain.
    _preDiaCount = userData->Diamond;
}

void UICollection_ListSorvel::SetListInfo() {
    // Built anew from the table each time, since SortList removes entries for good and a wider
    // filter could not bring them back.
    _listSorvel = {};
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Character>()) {
        const auto entry = New<Entry>();
        entry->ValTable = row;
        entry->ValData = _userData->GetZovurari(row->id);
        _listSorvel.Add(entry);
    }
    SortList();
    CreateSlots();
    // Counted after the filter, so both numbers speak of the chosen affiliation: 3 owned out of 12
    // left gives 3/12.
    const int owned = _listSorvel.FindAll([](const auto& entry) { return entry->IsOwned(); }).Count();
    TMP_Count->SetText(Format("{0}/{1}", owned, _listSorvel.Count()));
}

void UICollection_ListSorvel::SortList() {
    if (_curFilterType != Type_Affiliation::None)
        _listSorvel.RemoveAll(
            [this](const auto& entry) { return entry->ValTable->affiliation != int(_curFilterType); });
    _listSorvel.Sort([this](const auto& a, const auto& b) {
        // While _isLess is true the higher grade comes first. Equal grades compare as false both
        // ways, as a sort needs, and get no further order here.
        return _isLess ? a->ValTable->grade > b->ValTable->grade : a->ValTable->grade < b->ValTable->grade;
    });
}

void UICollection_ListSorvel::CreateSlots() {
    List<List<Ref<Entry>>> rows;
    for (const Ref<Entry>& entry : _listSorvel) {
        // Opens a new row when there is none yet or the last is full. Seven entries at a _rowCount
        // of 3 make rows of 3, 3 and 1; an empty list makes no row.
        if (rows.IsEmpty() || rows.Last().Count() == _rowCount) rows.Add({});
        rows.Last().Add(entry);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, rows);
}

void UICollection_ListSorvel::NextSorvel(const Ref<Data_Character_Zovurari>& shown) {
    ShowNeighbour(shown, 1);
}

void UICollection_ListSorvel::PrevSorvel(const Ref<Data_Character_Zovurari>& shown) {
    ShowNeighbour(shown, -1);
}

void UICollection_ListSorvel::ShowNeighbour(const Ref<Data_Character_Zovurari>& shown, int step) {
    if (_listSorvel.IsEmpty() || !shown) return;
    int index = _listSorvel.FindIndex([&](const auto& entry) { return entry->ValTable->id == shown->ID(); }) + step;
    // Wraps around at both ends. Among five entries, one step on from index 4 leads to 0, and one
    // step back from 0 leads to 4.
    if (!_listSorvel.HasIndex(index)) index = step > 0 ? 0 : _listSorvel.Count() - 1;
    SendMessage(Call_CollectionCharacterInfo_SetZovurariData, _listSorvel[index]->GetCharacter());
}

/// Pieces of a character that is owned already become a spare copy.
void UICollection_ListSorvel::PresentRecruit(int characterID) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(characterID);
    if (!row) return;
    const auto record = _userData->GetZovurari(characterID);
    // No record or no spare copy counts as new. With a spare copy on record, the reward is shown
    // as a copy instead.
    const bool isNew = !record || record->Avatar == 0;
    const auto reward = OneReward(isNew ? ID_Currency::Zovurari : ID_Currency::ZovurariAvatar, characterID, 1);

    // The reward dialog waits for the end of the production, which then hides itself; the callback
    // keeps the reward until that time.
    const Callback<void()> onEnd(this, [this, reward] {
        SendMessage(Call_Popup_ShowDialog_Reward, reward);
        Production->GetGameObject()->SetActive(false);
    });
    // Switched on before Set, as the end of the last production left it inactive.
    Production->GetGameObject()->SetActive(true);
    Production->Set({New<UICommonGachaCharacterProduction::CharInfo>(row, isNew)}, onEnd, false);
}

void UICollection_ListSorvel::PresentDiamonds(int balance) {
    // The server sends the new balance, not the gain. From 500 to 530 the dialog shows 30, and 530
    // is then kept as the base for the next reward.
    SendMessage(Call_Popup_ShowDialog_Reward, OneReward(ID_Currency::Diamond, 0, balance - _preDiaCount));
    _preDiaCount = balance;
}

void UICollection_List_ItemLayOut::UpdateInfo() {
    const auto entries = _data.As<List<Ref<Entry>>>();
    for (int index = 0; index < Slots.Count(); ++index) {
        // The last row may hold fewer entries than there are slots. The spare slots are hidden,
        // and a slot is switched on before it is filled.
        Slots[index]->GetGameObject()->SetActive(entries.HasIndex(index));
        if (entries.HasIndex(index)) Slots[index]->Set(entries[index]);
    }
}
