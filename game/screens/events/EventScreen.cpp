/*
 * Shows the tabs of the events screen and the page of the chosen one. The tab list asks for the
 * entries, numbers those that may have a tab and announces the one to open by its index. A click
 * announces an index in the same way. Each tab then updates its look, and the one that matches
 * passes its info on to the panel, which shows or makes the page. That index ties the three
 * classes together, so it must not be mixed up with a position among the visible tabs.
 */
#include "game/screens/events/EventScreen.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/records/ServerSetting.h"
#include "game/screens/events/UIEventPanelBase.h"
#include "game/ui/badges/UICommonContentNotice.h"
#include "game/ui/directions/UIDirection_Lobby.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

using Tag = Data_EventBase::EventTag;
using Key = UIStateInfoManager::Key;

// The controller keeps entries for these tags too, but this screen gives them no tab.
constexpr Tag TagsWithoutTab[] = {Tag::AccountLevel, Tag::Roulett,         Tag::Tessaria,
                                  Tag::ThanksGiving, Tag::Halloween_Trade, Tag::Days100};

/// The badges that a visit puts out. Only the first that a tab carries counts.
constexpr std::pair<Type_ContentNotice, Key> VisitKeys[] = {
    {Type_ContentNotice::Event_Trade, Key::Notice_Event_Trade},
    {Type_ContentNotice::Event_Roulette, Key::Notice_Event_Roulette},
    {Type_ContentNotice::Event_NewbieAttendance, Key::Notice_Event_NewbieAttendance},
    {Type_ContentNotice::Event_PeriodAttendance, Key::Notice_Event_PeriodAttendance},
    {Type_ContentNotice::MonthAttendance, Key::Notice_Event_MonthAttendance},
    {Type_ContentNotice::Event_Halloween_Trade, Key::Notice_Event_Halloween_Trade},
};

bool HasTab(Tag tag) {
    // The month's tab follows the server setting directly, whether or not its entry exists.
    if (tag == Tag::Attendance_Default) return !GameDefine::Instance()->ServerSetting->disable_attendance;
    return std::ranges::count(TagsWithoutTab, tag) == 0;
}

} // namespace

void UIEvent_List_Tap::AwakeImpl() {
    UIListVertical::AwakeImpl();
    // Sent without a tag, so that the answer is the whole map.
    SendMessage(Request_Event_List);
}

void UIEvent_List_Tap::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Response_Event_List);
}

void UIEvent_List_Tap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID != Response_Event_List) return;
    // An answer to someone who asked for one tag carries a single entry. It is no map, so it does
    // not rebuild the tabs.
    if (const auto entries = data.As<Map<Tag, Ref<Data_EventBase>>>()) CreateTabs(entries.Values());
}

void UIEvent_List_Tap::CreateTabs(const List<Ref<Data_EventBase>>& entries) {
    _listEvent.Clear();
    for (const Ref<Data_EventBase>& entry : entries) {
        if (!HasTab(entry->Tag)) continue;
        const auto info = New<EventInfo>();
        // Counted before the inactive entries are filtered out. If the first of three is finished,
        // the visible two keep the indices 1 and 2.
        info->Index = _listEvent.Count();
        info->Data_Event = entry;
        info->UserData = _userData;
        _listEvent.Add(info);
    }
    const auto shown = _listEvent.FindAll([](const Ref<EventInfo>& info) { return info->Data_Event->IsActive(); });
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, shown);

    // The target is used up here, even when no tab is visible, so that the next opening does not
    // jump to it again.
    const Tag target = std::exchange(UIDirection_Lobby::s_TargetTag, Tag::NULL_);
    if (shown.IsEmpty()) return;
    const int wanted = shown.FindIndex([&](const Ref<EventInfo>& info) { return info->Data_Event->Tag == target; });
    // Without a match FindIndex gives -1, which becomes 0, the first visible tab. Its Index is
    // sent, not its position, as the two differ once an inactive entry comes before it.
    SendMessage(Event_Event_Tab_Change, shown[std::max(wanted, 0)]->Index);
}

void UIEvent_List_ItemTap::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Event_Event_Tab_Change);
}

void UIEvent_List_ItemTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Event_Tab_Change || !_info) return;
    _curIndex = data.As<int>().value_or(0);
    // Runs in every tab that has an info, so that the one chosen before switches off. What follows
    // is for the chosen tab alone.
    ShowChoice();
    if (_info->Index != _curIndex) return;
    SendMessage(Event_Event_SetPanel, _info);
    MarkNewsAsSeen();
}

void UIEvent_List_ItemTap::OnClickImpl() {
    // The click changes nothing here; the message comes back through OnMessage and reaches the
    // other tabs as well.
    SendMessage(Event_Event_Tab_Change, _info->Index);
}

void UIEvent_List_ItemTap::UpdateInfo() {
    _info = _data.As<UIEvent_List_Tap::EventInfo>();
    const Ref<Data_EventBase> entry = _info->Data_Event;
    for (const Ref<Label>& label : TMP_SubName_1) label->SetText(entry->Name);
    for (const Ref<Label>& label : TMP_SubName_2) label->SetText(entry->EventDate);
    ContentNotice->AddNotice(entry->Notice);
    ShowBanner(entry);
    ShowChoice();
}

void UIEvent_List_ItemTap::ShowBanner(const Ref<Data_EventBase>& entry) {
    // A picture from the web takes precedence over the named icon. It is read when the tab is
    // filled, so one that arrives later needs another UpdateInfo to appear.
    const bool hasIcon = !entry->TabWebImage && !entry->TabImageName.IsEmpty();
    const Ref<Sprite> icon = hasIcon ? ResourceLoad::GetIcon(entry->TabImageName) : nullptr;
    for (const Ref<Image>& banner : Images_Banner) ShowSprite(banner, icon);
    for (const Ref<RawImage>& banner : RawImages_Banner) {
        banner->Texture = entry->TabWebImage;
        banner->GetGameObject()->SetActive(bool(entry->TabWebImage));
    }
}

void UIEvent_List_ItemTap::ShowChoice() {
    On->SetActive(_info->Index == _curIndex);
    Off->SetActive(_info->Index != _curIndex);
}

void UIEvent_List_ItemTap::MarkNewsAsSeen() {
    for (const auto& [badge, key] : VisitKeys) {
        if (!ContentNotice->ContainNotice(badge)) continue;
        UIStateInfoManager::SetInfo(key, true);
        // Ends the loop at the first match, and asks for a refresh only if a key was set.
        return SendMessage(Call_ContentNotice_Update);
    }
}

void UIEvent_Panel::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Event_SetPanel);
}

void UIEvent_Panel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Event_SetPanel) return;
    // Choosing the open tab again does nothing. The index starts at the largest int, so tab 0
    // still counts as a change the first time.
    if (const auto info = data.As<UIEvent_List_Tap::EventInfo>(); info && info->Index != _curIndex) ShowPanel(info);
}

void UIEvent_Panel::ShowPanel(const Ref<UIEvent_List_Tap::EventInfo>& info) {
    _curIndex = info->Index;
    // Hides the other pages first, so nothing is left showing if the new page fails to load.
    for (const auto& [index, panel] : _eventPanelList) panel->SetActive(index == _curIndex);
    if (_eventPanelList.ContainsKey(_curIndex)) return;

    const String name = info->Data_Event->PrefebName;
    const Template page = Template::Load(_eventUIPath + name);
    if (!page) return Log::Error("{}", name);
    const auto panel = Instantiate<UIEventPanelBase>(page, GetGameObject());
    if (!panel) return;
    // Stored only after it was made, so a page that failed is tried again when its tab is chosen
    // after another one.
    _eventPanelList.Add(_curIndex, panel->GetGameObject());
    panel->GetTransform()->SetLocalPosition({});
    // User data and entry are handed over just this once. A kept page is merely switched on again.
    panel->SetUserDataPanel(_userData);
    panel->SetEventData(info->Data_Event);
}
