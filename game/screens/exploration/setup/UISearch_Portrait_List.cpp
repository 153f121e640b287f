/*
 * Lists the characters who can join an expedition and offers them to the party. A click, a
 * tutorial step and the automatic choice all send `Request_Search_Enrollment`; a character is
 * marked as a member only when `Response_Search_Enrollment` reports it. The mark is kept in the
 * entry and not just in the visible item, so it survives when the items are made anew after
 * sorting. Entries are matched by their `Index`, which sorting doesn't change.
 */
#include "game/screens/exploration/setup/UISearch_Portrait_List.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/tables/StageTables.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

using enum MessageID;

namespace {

using Entry = UISearch_Portrait_ListItem::Info;
using Order = UISearch_Portrait_List::SortType;

constexpr int PartySize = 3;
constexpr int MostUsefulPower = 3; // times what the world asks for

// Sorts the given list in place, so a caller who needs the old order must pass a copy. Both
// comparisons are strict, as sorting requires: equal characters must not each count as coming
// before the other.
void SortBy(const List<Ref<Entry>>& entries, Order order, bool lowestFirst) {
    const auto key = [order](const Ref<Entry>& entry) {
        const Ref<Data_Character_Zovurari> character = entry->ZovurariData;
        return order == Order::Grade   ? int(character->Grade())
               : order == Order::Power ? character->Power
                                       : character->Level;
    };
    entries.Sort([&](const auto& a, const auto& b) { return lowestFirst ? key(a) < key(b) : key(a) > key(b); });
}

} // namespace

void UISearch_Portrait_ListItem::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener({Response_Search_Enrollment, Event_Search_ClearMember, Call_Tutorial_Search_SelectErica,
                 Call_Tutorial_Search_SelectEricaNext});
}

void UISearch_Portrait_ListItem::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    // The handlers below use `_info` unchecked, so an item that was not filled yet ignores its
    // messages.
    if (!_info) return;
    switch (msgID) {
    case Response_Search_Enrollment: return EnableCheck(data.As<UISearch_MemberState>());
    case Event_Search_ClearMember: return SetEnrolled(false);
    case Call_Tutorial_Search_SelectErica:
    case Call_Tutorial_Search_SelectEricaNext:
        // The tutorial's two steps pick the entries with `Index` 0 and 1, and go the same way as a
        // click by the player.
        if (_info->Index == (msgID == Call_Tutorial_Search_SelectErica ? 0 : 1)) OnClickImpl();
        break;
    default: break;
    }
}

void UISearch_Portrait_ListItem::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    _info = _data.As<Info>();
    if (!_info) return;
    const Ref<Data_Character_Zovurari> character = _info->ZovurariData;
    Slot->Set(character->Level, int(character->Grade()), character->Awaken, character->Rebirth,
              character->ResourceKey(), false);
    // Brings back the mark from the entry, since an item can be filled while its character is
    // already in the party.
    SetEnrolled(_info->Enrolled);
}

// Every item hears every answer, so each takes only the one with its own index.
void UISearch_Portrait_ListItem::EnableCheck(const Ref<UISearch_MemberState>& state) {
    if (state && state->Index == _info->Index) SetEnrolled(state->Enrolled);
}

// Turning the button off keeps a member from being offered a second time; letting the character go
// turns it on again.
void UISearch_Portrait_ListItem::SetEnrolled(bool enrolled) {
    _info->Enrolled = enrolled;
    Enable->SetActive(enrolled);
    Button->SetEnabled(!enrolled);
}

Ref<Entry> UISearch_Portrait_ListItem::GetInfo() const {
    return _info;
}

// The button stays usable until a slot has taken the character, for the party may be full.
void UISearch_Portrait_ListItem::OnClickImpl() {
    SendMessage(Request_Search_Enrollment, _info);
}

void UISearch_Portrait_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Search_Enter, Response_Search_Enrollment});
    Button_Sort->Clicked.Add(this, &UISearch_Portrait_List::OnClickSort);
    Button_Order->Clicked.Add(this, &UISearch_Portrait_List::OnClickOrder);
}

void UISearch_Portrait_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // Goes by the type of the data and not by the message. The world is kept because `AutoForming`
    // needs its attack value later.
    if (const auto world = data.As<Table_World>()) _tableWorld = world;
    if (const auto state = data.As<UISearch_MemberState>()) DataEnrollCheck(state);
}

void UISearch_Portrait_List::SetUserData(const Ref<Data_User>& userData) {
    CreatePortraitList();
    TMP_SearchCount->SetText(Expeditions::CountText(userData));
}

// Builds new entries, so nobody is marked as a member afterwards.
void UISearch_Portrait_List::CreatePortraitList() {
    _listInfo.Clear();
    for (const Ref<Data_Character_Zovurari>& character : _userData->SearchEanbleZovurariList()) {
        const auto info = New<Entry>();
        info->ZovurariData = character;
        // Read before the entry is added, so the first one gets 0.
        info->Index = _listInfo.Count();
        _listInfo.Add(info);
    }
    // The tutorial points at the first two.
    if (!TutorialDataManager::Instance()->IsTutorialPlay) SortBy(_listInfo, SortType::Power, false);
    CreateSlots(_listInfo);
}

void UISearch_Portrait_List::CreateSlots(const List<Ref<Entry>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

// Reorders the entries themselves and then makes the items anew; their marks come back through
// `UpdateInfo`.
void UISearch_Portrait_List::SortingList() {
    SortBy(_listInfo, _sorttype, _isGreater);
    CreateSlots(_listInfo);
}

void UISearch_Portrait_List::OnClickSort() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Goes round from `Grade` to `Power` to `Level` and back. As the list starts with `Power`, the
    // first click gives `Level`. A new last value in the enum would have to replace `Level` here.
    _sorttype = _sorttype == SortType::Level ? SortType::Grade : SortType(int(_sorttype) + 1);
    ShowOnly(SortTexts, int(_sorttype));
    SortingList();
}

void UISearch_Portrait_List::OnClickOrder() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    _isGreater = !_isGreater;
    Greater->SetActive(_isGreater);
    Less->SetActive(!_isGreater);
    SortingList();
}

void UISearch_Portrait_List::DataEnrollCheck(const Ref<UISearch_MemberState>& state) {
    for (const Ref<Entry>& entry : _listInfo)
        if (entry->Index == state->Index) entry->Enrolled = state->Enrolled;
}

// Without a world there is no measure of enough, so nobody is offered. The sorting is done on a
// copy, which leaves the order on the screen alone.
void UISearch_Portrait_List::AutoForming() {
    if (!_tableWorld) return;
    const List<Ref<Entry>> strongest = _listInfo.Copy();
    SortBy(strongest, SortType::Power, false);
    int power = 0;
    for (int index = 0; index < std::min(PartySize, strongest.Count()); ++index) {
        // Tested before each offer. If the world asks for 100 and the strongest have 200, 150 and
        // 90, the sum is 350 after two, which is over 300, and the third stays at home.
        if (power >= MostUsefulPower * _tableWorld->local_attackpoint) return;
        SendMessage(Request_Search_Enrollment, strongest[index]);
        power += strongest[index]->ZovurariData->Power;
    }
}

void UISearch_Button_AutoForming::OnClickImpl() {
    // The old party has to go first, so that the offers that follow find free slots and
    // `AutoForming` can count the power from 0.
    SendMessage(Event_Search_ClearMember);
    ListPortrait->GetComponent<UISearch_Portrait_List>()->AutoForming();
}
