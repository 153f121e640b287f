/*
 * Runs the banner carousel: it picks the table rows the player may draw from, makes banners on
 * demand and slides between them. Messages drive it: the full list from the server rebuilds the
 * rows, while answers about a single gacha refresh the banner at the current position. _listGacha
 * and _gachaItems run in parallel, so _curIndex and _preIndex serve for both, and SetRows replaces
 * the two together. A move is ShowCurrentGachaItem, which makes sure that the banner exists,
 * followed by MoveGachaItem, which slides it in and the former one out.
 */
#include "game/screens/gacha/UIGacha_List.h"

#include "engine/object/Enum.h"
#include "engine/ui/Button.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/GachaPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/screens/gacha/UIGacha_Item.h"
#include "game/tables/GachaTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using namespace Network;

namespace {

using Row = Table_Gacha_basic;

constexpr float SwipeDistance = 40;

/// The steps of the tutorials that show one banner alone.
constexpr std::pair<const char*, int> TutorialGachas[] = {
    {TutorialKeys::event_gacha_ready, UIGacha_List::FirstTutorialGachaID}, {TutorialKeys::event_to_gacha, 18}};

// One saved counter for each gacha, told apart by the id at the end of the key.
String AllowanceKey(int id) {
    return EnumName(SaveManager::Key::EnableGachas) + std::to_string(id);
}

/// A time that cannot be read counts as not given.
bool IsInSeason(const Ref<Row>& row) {
    const std::optional<DateTime> open = DateTime::Parse(row->open_tim);
    const std::optional<DateTime> close = DateTime::Parse(row->close_time);
    const DateTime now = GameUtil::GetServerTime();
    // Both ends count as within the season. If either time is unreadable, the other is not looked
    // at and the row passes.
    return !open || !close || (*open <= now && now <= *close);
}

} // namespace

void UIGacha_List::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_Pre->Clicked.Add(this, &UIGacha_List::OnClickPre);
    Button_Next->Clicked.Add(this, &UIGacha_List::OnClickNext);
    // With no rows yet, this hides both arrows until an answer or the tutorial brings some.
    SetRows({});
    SendMessage(Request_GameEvent_List);

    // If both steps were current, the later entry would win. A tutorial skips the request for the
    // full list and shows its one row from OnFirstFrame instead.
    for (const auto& [step, id] : TutorialGachas)
        if (TutorialDataManager::IsAtStep(step)) _tutorialGachaID = id;
    _tutorialGacha = _tutorialGachaID != 0;
    if (!_tutorialGacha) SendMessage(Request_Net_Packet, New<Packet_Gachas>());

    for (const Ref<Row>& row : Table_Manager::Instance()->GetDataList<Row>()) {
        if (row->gacha_limit_num < 1) continue;
        // The -1 stands for nothing saved yet, and so starts the gacha at its full limit. A saved
        // 0 is kept and means used up. Rows with a limit below 1 get no entry in the map, which
        // UseUpAllowance and IsVisible read as unlimited here.
        const int left = SaveManager::GetInt(AllowanceKey(row->id), -1);
        _gachaEanbleCount.Set(row->id, left < 0 ? row->gacha_limit_num : left);
    }
}

void UIGacha_List::OnFirstFrame() {
    if (!_tutorialGacha) return;
    SetTutorialGachaTableList();
    ShowCurrentGachaItem(true);
}

void UIGacha_List::OnEnable() {
    // Coming back to the screen starts again from the last row. Before there are rows this does
    // nothing.
    ResetToLast();
}

void UIGacha_List::OnFrame() {
    // Compares by the rate and not by the event, so the banners are touched just when the
    // percentage changes.
    if (_gachaDiscountRate != FindDiscountRate()) UpdateGameEvent(); // an event ends at its second
}

void UIGacha_List::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Gacha_Request, Event_Gacha_ReadyFree, Event_RewardVideo_End, Response_GameEvent_List,
                 Response_Net_Packet});
}

void UIGacha_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    // Remembered until the draw is answered, when UseUpAllowance charges it to this gacha.
    case Event_Gacha_Request: _requestGachaID = data.To<int>(); break;
    case Event_Gacha_ReadyFree: _freeGachID = data.To<int>(); break;
    // The id noted when the free draw was made ready is sent on here, now that the video is over.
    case Event_RewardVideo_End: return SendMessage(Event_Gacha_Free, _freeGachID);
    case Response_GameEvent_List: _listGameEvent = data.As<List<Ref<GameEventInfo>>>(); return UpdateGameEvent();
    case Response_Net_Packet: return OnAnswer(data.As<Packet_Base>());
    default: break;
    }
}

// The server's state

void UIGacha_List::OnAnswer(const Ref<Packet_Base>& packet) {
    Log::Info("UIGacha_List onmsg, packid={}", EnumName(packet->PacketID));
    if (const auto all = packet.As<Packet_Gachas>()) {
        _listNetGachaInfo = all->Response->gachas;
        SetGachaTableList();
        ResetToLast();
    } else if (const auto draw = packet.As<Packet_Gacha>()) {
        // Comes first because it may rebuild the rows; UpdateGachaInfo then fills the banner that
        // stands at the current index afterwards.
        UseUpAllowance();
        UpdateGachaInfo(draw->Response->gacha);
    } else if (const auto choice = packet.As<Packet_GachaCustomGroup>()) {
        UpdateGachaInfo(choice->Response->gacha);
    } else if (const auto reset = packet.As<Packet_GachaCustomReset>()) {
        UpdateGachaInfo(reset->Response->gacha);
    }
}

/// Ten draws at once count as one.
void UIGacha_List::UseUpAllowance() {
    if (!_gachaEanbleCount.ContainsKey(_requestGachaID)) return;
    // Taking the id out means that a further answer without a new request is not charged to the
    // same gacha.
    const int id = std::exchange(_requestGachaID, 0);
    if (_gachaEanbleCount[id] < 1) return;
    // The new count is saved before the rows are rebuilt. With 1 left it drops to 0, and IsVisible
    // then leaves the row out.
    SaveManager::SetInt(AllowanceKey(id), --_gachaEanbleCount[id]);
    SetGachaTableList();
    ShowCurrentGachaItem(true);
}

void UIGacha_List::UpdateGachaInfo(const Ref<GachaInfo>& gachaInfo) {
    if (const Ref<GachaInfo> kept = gachaInfo ? FindNetInfo(gachaInfo->gacha) : nullptr) {
        kept->custom_group = gachaInfo->custom_group;
        kept->gacha_groups = gachaInfo->gacha_groups;
    }
    // The banner is refilled even if the answer held no info or named an unknown gacha. Without a
    // banner at the index there is nothing to refill.
    if (const Ref<UIGacha_Item> item = GetItem(_curIndex)) Fill(item);
}

Ref<GachaInfo> UIGacha_List::FindNetInfo(int id) const {
    return _listNetGachaInfo.Find([id](const Ref<GachaInfo>& info) { return info->gacha == id; });
}

int UIGacha_List::FindDiscountRate() const {
    // Takes the first discount event in the list. If that one is not active the rate is 0, without
    // a look at further ones.
    const auto event = _listGameEvent.Find(
        [](const auto& each) { return each->EventInfo->type == int(Type_GameEvent::DiscountGacha); });
    return event && event->IsActive() ? event->EventInfo->value : 0;
}

void UIGacha_List::UpdateGameEvent() {
    _gachaDiscountRate = FindDiscountRate();
    // Banners that are not made yet are passed over; Fill gives them the rate when they are first
    // shown.
    for (const Ref<UIGacha_Item>& item : _gachaItems)
        if (item) item->SetDiscountRate(_gachaDiscountRate);
}

// Which banners there are

void UIGacha_List::SetGachaTableList() {
    const auto rows =
        Table_Manager::Instance()->GetDataList<Row>().FindAll([this](const auto& row) { return IsVisible(row); });
    // Descending, so the row with the lowest order_num comes last, and that is where ResetToLast
    // begins.
    rows.Sort([](const auto& one, const auto& other) { return one->order_num > other->order_num; });
    SetRows(rows);
}

void UIGacha_List::SetTutorialGachaTableList() {
    if (const auto row = Table_Manager::Instance()->GetData<Row>(_tutorialGachaID)) SetRows({row});
}

void UIGacha_List::SetRows(const List<Ref<Row>>& rows) {
    // The old banners must go before the lists are replaced, since _gachaItems holds the
    // references through which they are destroyed. The new list starts with an empty place for
    // each row.
    for (const Ref<UIGacha_Item>& item : _gachaItems)
        if (item) item->GetGameObject()->Destroy();
    _listGacha = rows;
    _gachaItems = List<Ref<UIGacha_Item>>::Filled(rows.Count());
    _isMoving = false; // the banner that would have told is gone
    Pre->SetActive(rows.Count() > 1);
    Next->SetActive(rows.Count() > 1);
}

bool UIGacha_List::IsVisible(const Ref<Row>& row) const {
    // An allowance of 0 hides the row on this device's own count, whatever the server's count says
    // below.
    if (row->open_option == 0 || (_gachaEanbleCount.ContainsKey(row->id) && _gachaEanbleCount[row->id] == 0))
        return false;
    const Ref<GachaInfo> info = FindNetInfo(row->id);
    if (info && row->gacha_limit_num > 0 && info->count >= row->gacha_limit_num) return false;
    // The upper level is included and the lower one is not: with condition_account_lv 10 and
    // limit_account_lv 20, the row shows at levels 11 to 20. A 0 switches either bound off.
    if (row->limit_account_lv != 0 && _userData->Level > row->limit_account_lv) return false;
    if (row->condition_account_lv != 0 && _userData->Level <= row->condition_account_lv) return false;

    const bool hasTicket =
        _userData->GetItemCount(row->ticket_id) > 0 || _userData->GetItemCount(row->chain_ticket_id) > 0;
    // A Gacha_Limit row needs at least one of its two kinds of ticket. Other types show without,
    // but the season binds them all.
    return (hasTicket || row->gacha_type != int(Type_Gacha::Gacha_Limit)) && IsInSeason(row);
}

// Showing and moving

Ref<UIGacha_Item> UIGacha_List::GetItem(int index) const {
    return _gachaItems.HasIndex(index) ? _gachaItems[index] : nullptr;
}

void UIGacha_List::Fill(const Ref<UIGacha_Item>& item) {
    // Reads the row at _curIndex, so the item passed in must be the one at that index.
    const Ref<Row> row = _listGacha[_curIndex];
    item->SetItemInfo(row, _userData, FindNetInfo(row->id));
    item->SetDiscountRate(_gachaDiscountRate);
}

void UIGacha_List::ResetToLast() {
    if (_listGacha.IsEmpty()) return;
    // The old index may lie beyond a list that has just been rebuilt. GetItem gives none for it,
    // and then nothing is hidden.
    _preIndex = std::exchange(_curIndex, _listGacha.Count() - 1);
    ShowCurrentGachaItem(false);
    MoveGachaItem(true);
}

void UIGacha_List::ShowCurrentGachaItem(bool showAnimation) {
    if (!_gachaItems.HasIndex(_curIndex)) return;
    // A banner is made once and kept; later visits just fill it with fresh data.
    if (!_gachaItems[_curIndex])
        _gachaItems[_curIndex] = Instantiate<UIGacha_Item>(ItemObject, ItemParent->GetGameObject());
    Fill(_gachaItems[_curIndex]);
    if (showAnimation) _gachaItems[_curIndex]->Show(true, nullptr);
}

void UIGacha_List::MoveGachaItem(bool next) {
    // The end of this clip is what frees the arrows again after Step has locked them.
    if (const Ref<UIGacha_Item> item = GetItem(_curIndex)) item->Show(next, {this, [this] { _isMoving = false; }});
    // When the index has not changed, hiding would take away the very banner that is being shown.
    if (const Ref<UIGacha_Item> item = GetItem(_preIndex); item && _preIndex != _curIndex) item->Hide(next, nullptr);
}

void UIGacha_List::Step(bool next) {
    const int count = _listGacha.Count();
    // The count is tested first, so that a lone banner does not set _isMoving with no clip to
    // clear it. A step during a running move is dropped, not queued.
    if (count < 2 || std::exchange(_isMoving, true)) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Going back adds count - 1 to keep the sum from turning negative: of 3 banners, 0 goes back
    // to (0 + 2) % 3 = 2, and 2 goes on to 0.
    _preIndex = std::exchange(_curIndex, (_curIndex + (next ? 1 : count - 1)) % count);
    ShowCurrentGachaItem(false);
    MoveGachaItem(next);
}

void UIGacha_List::OnClickPre() {
    Step(false);
}

void UIGacha_List::OnClickNext() {
    Step(true);
}

void UIGacha_List::OnBeginDrag(const PointerEvent& event) {
    _beginDragPos = event.pressPosition;
}

void UIGacha_List::OnEndDrag(const PointerEvent& event) {
    const float distance = event.position.x - _beginDragPos.x;
    // A drag to the left brings the next banner: from x 300 to 250 the distance is -50, which is
    // far enough and negative. From 300 to 330 is too short.
    if (!event.cancelled && std::abs(distance) >= SwipeDistance) Step(distance < 0);
}

Task UIGacha_List::CRMoveNext() {
    while (_isMoving) co_await NextFrame();
    OnClickNext();
}
