/*
 * Fills the notice lists from the server's answer and shows the page of the chosen notice. Both
 * lists receive the same packet, and each keeps only its own category. A choice travels as the
 * list's tab message carrying an index: a clicked row sends it, the list opens or reveals the
 * page, and the rows switch their highlight. Opening a page marks the notice as read and announces
 * it, upon which the rows refresh their marks.
 */
#include "game/screens/notices/NoticeLists.h"

#include "engine/ui/Label.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/MailPackets.h"
#include "game/screens/notices/UINotice_UniWeb.h"
#include "game/ui/badges/UICommonContentNotice.h"

using enum MessageID;

NoticeList::NoticeList(const String& category, MessageID tabMessage, const String& publisherEvent)
    : _category(category), _tabMessage(tabMessage), _publisherEvent(publisherEvent) {}

UINotice_List_Event::UINotice_List_Event() : NoticeList("event", Event_Notice_Event_Tab, "open_bulletin") {}

UINotice_List_Normal::UINotice_List_Normal() : NoticeList("notice", Event_Notice_Normal_Tab, "announcement") {}

void NoticeList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Response_Net_Packet, _tabMessage});
}

void NoticeList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID == _tabMessage) return Choose(data.As<int>().value_or(0));
    if (const auto packet = data.As<Network::Packet_Notices>()) SetNotices(packet->Response->notices);
}

bool NoticeList::IsChosen(int index) const {
    return index == _curIndex;
}

void NoticeList::SetNotices(const List<Ref<Network::NoticeInfo>>& notices) {
    // Pages go by their place, which another answer may give to another notice.
    for (const auto& [index, page] : std::exchange(_listWeb, {})) page->Destroy();
    // Without this reset, a list that already stood on index 0 would take the message below for a
    // repeated choice and open no page, although the old pages are gone.
    _curIndex = NoIndex;
    _noticeList.Clear();
    for (const Ref<Network::NoticeInfo>& notice : notices) {
        if (notice->category != _category) continue;
        const auto entry = New<NoticeInfo>();
        entry->Info = notice;
        entry->Index = _noticeList.Count();
        _noticeList.Add(entry);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _noticeList);
    if (!_noticeList.IsEmpty()) SendMessage(_tabMessage, 0);
}

void NoticeList::Choose(int index) {
    // Repeated choices stop here, so the publisher event goes out only when the page really
    // changes. The index comes from a message and is checked before it is used.
    if (IsChosen(index) || !IsRunning() || !_noticeList.HasIndex(index)) return;
    ShowPage(index);
    SendMessage(Call_Corvane_Event, _publisherEvent);
}

// A page is created on the first visit and only hidden afterwards, so going back to it does not
// load it again.
void NoticeList::ShowPage(int index) {
    _curIndex = index;
    for (const auto& [place, page] : _listWeb) page->SetActive(place == index);
    if (!_listWeb.ContainsKey(index))
        _listWeb.Set(index, UINotice_UniWeb::Open(UniWebItem, TargetPanel, _noticeList[index]->Info));
}

// The rows

NoticeRow::NoticeRow(MessageID tabMessage) : _tabMessage(tabMessage) {}

UINotice_List_ItemEvent::UINotice_List_ItemEvent() : NoticeRow(Event_Notice_Event_Tab) {}

UINotice_List_ItemNormal::UINotice_List_ItemNormal() : NoticeRow(Event_Notice_Normal_Tab) {}

void NoticeRow::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener({_tabMessage, Event_Notice_OpenNotice});
}

void NoticeRow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    // Messages can arrive before the row has been given its notice.
    if (!_info) return;
    if (msgID == _tabMessage) ShowChosen(data.As<int>() == _info->Index);
    if (msgID == Event_Notice_OpenNotice) UpdateMark();
}

void NoticeRow::UpdateInfo() {
    _info = _data.As<NoticeList::NoticeInfo>();
    for (const Ref<Label>& label : Text_SubName_1) label->SetText(_info->Info->subject);
    for (const Ref<Label>& label : Text_SubName_2) label->SetText(_info->Info->subject2);
    // A row filled after the choice was announced has missed that message, so it asks the list
    // instead.
    ShowChosen(GetComponentInParent<NoticeList>()->IsChosen(_info->Index));
    UpdateMark();
}

void NoticeRow::OnClickImpl() {
    SendMessage(_tabMessage, _info->Index);
}

void NoticeRow::ShowChosen(bool chosen) {
    On->SetActive(chosen);
    Off->SetActive(!chosen);
}

void NoticeRow::UpdateMark() {
    NoticeMark->SetForceVisible(true);
    // `UINotice_UniWeb` adds the id to this saved list before it sends `Event_Notice_OpenNotice`,
    // so the check is up to date when that message arrives.
    NoticeMark->SetVisibleNew(!SaveManager::ContainsStringListItem(SaveManager::Key::ReadNotice, _info->Info->_id));
}
