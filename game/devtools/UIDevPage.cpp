/*
 * Shows one kind of holding at a time, gathers a change to it, and sends that change to the
 * server. Choosing a tab rebuilds the list of entries, selects one and reads its current value;
 * ValueChanged then adds up the change until OnClickApply sends it. Fresh user data or a network
 * error for that packet clears _apply, which opens the way for the next request. The entry objects
 * are shared: the page sets Selected on them, and the list's buttons draw themselves from it.
 */
#include "game/devtools/UIDevPage.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"

namespace {

/// The first button also stands for any tab that has none.
int ButtonIndexOf(int tap) {
    // The order must match the children of TapButtons and the entries of ValueWindowPosList, as
    // the result indexes both. Gold gives 2, the third button; an unlisted tab gives -1, which max
    // raises to 0.
    const List<int> taps = {ID_Currency::CashDiamond,   ID_Currency::Diamond, ID_Currency::Gold,
                            ID_Currency::Heart,         ID_Currency::Item,    ID_Currency::ZovurariPiece,
                            ID_Currency::ZovurariAvatar};
    return std::max(taps.IndexOf(tap), 0);
}

// Tells the tabs whose value belongs to one item or character from those with a single amount for
// the account. OnClickApply insists on a chosen entry for the former.
bool HasEntries(int tap) {
    return tap == ID_Currency::Item || tap == ID_Currency::ZovurariPiece || tap == ID_Currency::ZovurariAvatar;
}

} // namespace

void UIDevSubButton::UpdateInfo() {
    _info = _data.As<Info>();
    // A slot without an entry has nothing to draw, and OnClickImpl ignores clicks on it.
    if (!_info) return;
    Name->SetText(_info->Name);
    ButtonImage->Sprite = _info->Selected ? EnableIamge : DisableIamge;
    _info->DevPage->ShowSelection(Name, _info->Selected);
}

void UIDevSubButton::OnClickImpl() {
    if (_info) _info->DevPage->OnClickSubTap(_info->ID);
}

void UIDevSubButtonList::AwakeImpl() {
    UIListHorizontal::AwakeImpl();
    _showAddValue = ShowAddValue;
}

void UIDevSubButtonList::CreateSlots(const List<Ref<UIDevSubButton::Info>>& infoList) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infoList);
}

void UIDevSubButtonList::UpdateList() {
    UpdateInfos();
}

void UIDevPage::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Response_Net_Error);
}

// Only a failed change request matters here: clearing _apply lets the developer press apply again.
// Without this, one error would block the page until new user data came.
void UIDevPage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Response_Net_Error && data.As<Network::Packet_UserEmergency>()) _apply = false;
}

void UIDevPage::SetUserData(const Ref<Data_User>& userData) {
    UIBase::SetUserData(userData);
    Window->SetActive(true);
    // Opens the tab last chosen, which is Diamond at first, and so fills the whole page.
    OnClickTap(_currentTap);
}

void UIDevPage::UpdateUserData(const Ref<Data_User>& userData) {
    UIBase::UpdateUserData(userData);
    // Rereads the value and drops any change not yet sent, so the next one starts from the new
    // amount.
    UpdateCurrentValue();
    _apply = false;
}

void UIDevPage::OnClickTap(int id) {
    _currentTap = id;
    _currentSubTap = 0;
    // The entries must exist before OnClickSubTap, which marks one of them. _currentSubTap is 0
    // here, so each tab opens on its first entry.
    UpdateSubTap(id);
    OnClickSubTap(_currentSubTap);

    const int chosen = ButtonIndexOf(id);
    for (const Ref<GameObject>& button : TapButtons->GetChildren()) {
        const bool selected = button->GetSiblingIndex() == chosen;
        button->GetComponent<Image>()->Sprite = selected ? EnableTapImage : DisableTapImage;
        ShowSelection(button->GetComponentInChildren<Label>(), selected);
    }
    ValueWindow->GetTransform()->SetLocalPosition(ValueWindowPosList[chosen]);
}

void UIDevPage::UpdateSubTap(int tap) {
    // Cleared even for a tab without entries; otherwise GetSelectedInfo would still find the last
    // tab's choice and its id would go into the request.
    _buttonInfoList.Clear();
    SubTapWindow->SetActive(HasEntries(tap));
    if (!HasEntries(tap)) return;

    const Ref<Table_Manager> tables = Table_Manager::Instance();
    if (tap == ID_Currency::Item)
        for (const auto& row : tables->GetDataList<Table_Item>()) AddEntry(row->item_name, row->id);
    else if (tap == ID_Currency::ZovurariPiece)
        for (const auto& row : tables->GetDataList<Table_Character>()) AddEntry(row->name, row->id);
    else
        for (const auto& character : _userData->Zovuraris) AddEntry(character->TableData->name, character->ID());
    DevSubButtonList->CreateSlots(_buttonInfoList);
}

void UIDevPage::AddEntry(const String& nameKey, int id) {
    const auto info = New<UIDevSubButton::Info>();
    info->DevPage = this;
    info->Name = TextManager::GetText(nameKey);
    info->ID = id;
    _buttonInfoList.Add(info);
}

void UIDevPage::OnClickSubTap(int id) {
    // With 0 only the first entry is marked; with 205, the one whose ID is 205. An id that is not
    // in the list leaves nothing marked, and OnClickApply then refuses on a tab with entries.
    for (const auto& info : _buttonInfoList)
        info->Selected = id == 0 ? info == _buttonInfoList.First() : info->ID == id;
    DevSubButtonList->UpdateList();
    UpdateCurrentValue();
}

Ref<UIDevSubButton::Info> UIDevPage::GetSelectedInfo() const {
    return _buttonInfoList.Find([](const Ref<UIDevSubButton::Info>& info) { return info->Selected; });
}

void UIDevPage::ShowSelection(const Ref<Label>& caption, bool selected) const {
    // The flag serves as the index, so both lists need two values: 0 for not selected, 1 for
    // selected.
    caption->SetColor(TapButtonColor[selected]);
    caption->SetFontSize(TapButtonFontSize[selected]);
}

void UIDevPage::UpdateCurrentValue() {
    _currentValue = ReadCurrentValue();
    _applyValue = 0;
    CurrentValue->SetText(FormatValue(_currentValue, "N0"));
    // Adding 0 changes nothing but redraws the text with the change reset.
    ValueChanged(0);
}

int UIDevPage::ReadCurrentValue() const {
    const auto entry = GetSelectedInfo();
    // Looked up for any entry, but used only by the two character tabs. A character the user does
    // not have counts as 0.
    const auto character = entry ? _userData->GetZovurari(entry->ID) : nullptr;
    switch (_currentTap) {
    case ID_Currency::Diamond: return _userData->Diamond;
    case ID_Currency::CashDiamond: return _userData->PDiamond;
    case ID_Currency::Gold: return _userData->Gold;
    case ID_Currency::Heart: return _userData->Heart->Value();
    case ID_Currency::Item: return entry ? _userData->GetItemCount(entry->ID) : 0;
    case ID_Currency::ZovurariPiece: return character ? character->Piece : 0;
    case ID_Currency::ZovurariAvatar: return character ? character->Avatar : 0;
    default: return 0;
    }
}

// Changes add up across calls. With a current value of 1200, +500 shows 1,700 and (+500); a
// further -600 shows 1,100 and (-100). A negative number brings its own sign, so "+" is added only
// from 1 upwards.
void UIDevPage::ValueChanged(int value) {
    _applyValue += value;
    ApplyValue->SetText(Format("{0:N0}\n<color=#FFFFFF><size=20>({1}{2:N0})</size></color>",
                               _currentValue + _applyValue, _applyValue >= 1 ? "+" : "", _applyValue));
}

void UIDevPage::OnClickApply() {
    const auto entry = GetSelectedInfo();
    // One request at a time: while _apply is set, further clicks do nothing, so a double click
    // cannot send the change twice.
    if (_apply || (HasEntries(_currentTap) && !entry)) return;
    _apply = true;

    const auto packet = New<Network::Packet_UserEmergency>();
    packet->Request->type = _currentTap;
    packet->Request->id = entry ? entry->ID : 0;
    // The difference is sent, not the new total.
    packet->Request->amount = _applyValue;
    SendMessage(MessageID::Request_Net_Packet, packet);
}
