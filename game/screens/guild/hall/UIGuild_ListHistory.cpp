/*
 * Shows the guild's log and chat as rows, and sends what the player types. The server's updates
 * arrive as messages, either as a whole list that replaces the rows or as one entry added at the
 * end. Each entry becomes a row made from a template, which picks one of four views, puts the
 * entry into words and takes its height from the text. Typed lines are checked and sent as a
 * request. SetUserInfo should come before the entries, since each row keeps the player it was made
 * with.
 */
#include "game/screens/guild/hall/UIGuild_ListHistory.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/TextInput.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/text/SlangChecker.h"
#include "game/player/Data_User.h"
#include "game/screens/guild/GuildParts.h"

using enum MessageID;

namespace {

using Entry = Network::GuildHistoryInfo;

// Takes the place of line breaks in chat, so that a message cannot force new lines; it may still
// wrap at ordinary spaces.
constexpr char NoBreakSpace[] = "\u00A0";

/// From here on a new row takes the place of the oldest, so that a long evening's chat does not slow the hall down.
constexpr int ManyRows = 300;

/// None for a kind of entry that is not known.
String Describe(const Entry& entry) {
    const auto text = TextManager::GetText;
    // A missing user gives an empty name, so the sentence is still built. The source is the one
    // who acts, the target the one it happens to.
    const String source = entry.source_user ? entry.source_user->name : "";
    const String target = entry.target_user ? entry.target_user->name : "";
    const String& action = entry.action;
    if (action == "chat")
        return Format(text("guild_said"), source, Strings::Replace(entry.message, "\n", NoBreakSpace));
    if (action == "join") return target + text("ui_history_join");
    if (action == "leave") return target + text("ui_history_leave");
    if (action == "kick") return target + text("ui_history_kick");
    if (action == "level") return Format(text("ui_history_levelup"), entry.message);
    // The message completes the text key: "1" would look up "ui_history_donation1".
    if (action == "donation") return source + text("ui_guild_pos1") + text("ui_history_donation" + entry.message);
    if (action == "approve") return source + text("ui_guild_pos1") + target + text("ui_hostory_confirm");
    if (action == "promote") return source + text("ui_guild_pos1") + target + text("ui_history_subowner");
    if (action == "depromote") return source + text("ui_guild_pos1") + target + text("ui_history_depromote");
    if (action == "ownership") return source + text("ui_guild_pos2") + target + text("ui_history_owner");
    // None is not the same as an empty text: SetHistoryInfo tests for it and leaves the label
    // alone.
    return nullptr;
}

/// Empty where the id does not tell.
String AgeOf(const Entry& entry) {
    // The entry's time is read out of its _id. A result of 0 seconds is taken as unknown, and the
    // age stays blank.
    const DateTime made = GameUtil::UnixTimeToDateTime(entry._id);
    return made.ToUnixSeconds() == 0 ? "" : ToAgeText(DateTime::UtcNow() - made);
}

} // namespace

void UIGuild_HistoryInfo::SetHistoryLastTime(const String& text) {
    TMP_LastTime->SetText(text);
}

void UIGuild_HistoryInfo::SetHistoryContent(const String& text) {
    Text_History->SetText(text);
}

float UIGuild_HistoryInfo::GetSizeOfFilter() {
    // The text has just changed, so the layout is brought up to date first; otherwise the old
    // height would be read. Call this after SetHistoryContent.
    if (SizeFilter) Layout::UpdateNow(SizeFilter->GetGameObject());
    return TargetTransform->GetHeight();
}

// A row

void UIGuild_List_ItemHistory::SetHistoryInfo(const Ref<GuildHistoryInfo>& entry) {
    _info = entry;
    // The order must match HistoryInfos, because the index of the view shown picks its widget:
    // Negative is at 2 and uses HistoryInfos[2].
    const List<Ref<GameObject>> views = {Friend, Player, Negative, Positive};
    const Ref<GameObject> shown = ChooseView();
    for (const Ref<GameObject>& view : views) view->SetActive(view == shown);

    const Ref<UIGuild_HistoryInfo> widget = HistoryInfos[views.IndexOf(shown)];
    widget->SetHistoryLastTime(AgeOf(*entry->HistoryInfo));
    // An entry of an unknown kind still gets a row, with the label's text unchanged.
    if (const String content = Describe(*entry->HistoryInfo); !content.IsNone()) widget->SetHistoryContent(content);
    const float height = widget->GetSizeOfFilter();
    // The row takes on the height of its widget, so that long texts get the room they need.
    GetTransform()->SetHeight(height);
    if (shown == Friend || shown == Player) ShowSpeaker(height);
}

Ref<GameObject> UIGuild_List_ItemHistory::ChooseView() const {
    const Entry& entry = *_info->HistoryInfo;
    // Whatever is neither chat nor in this list goes to Positive, and so do actions that Describe
    // does not know.
    if (entry.action != "chat")
        return List<String>{"kick", "leave", "depromote", "level"}.Contains(entry.action) ? Negative : Positive;
    // Without a known player or speaker, a line of chat counts as someone else's.
    const bool isOwn = _info->UserData && entry.source_user && entry.source_user->user_id == _info->UserData->UserId();
    return isOwn ? Player : Friend;
}

void UIGuild_List_ItemHistory::ShowSpeaker(float rowHeight) {
    if (const auto speaker = _info->HistoryInfo->source_user)
        for (const Ref<Image>& image : Image_Portrait) ShowProfileHero(image, speaker->profile_hero_id);
    Vector3 position = PositionTransform->GetLocalPosition();
    // Measured from centre to centre with y upwards, this lines up the top edges: in a row of 100
    // a block of 40 is moved to 30, and its top is at 50, as is the row's.
    position.y = (rowHeight - PositionTransform->GetHeight()) / 2;
    PositionTransform->SetLocalPosition(position);
}

// The list

void UIGuild_ListHistory::AwakeImpl() {
    UIBase::AwakeImpl();
    Input_Chat->Placeholder->SetText(TextManager::GetText("ui_chat_limit"));
    // OnMessage scrolls through this after each update, so it has to be found before entries
    // arrive.
    _scrollView = GetComponent<ScrollView>();
}

void UIGuild_ListHistory::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Net_UpdateGuildHistories, Event_Net_UpdateGuildHistory, Response_Net_Guild});
    Button_Send->Clicked.Add(this, &UIGuild_ListHistory::OnClickSend);
    Input_Chat->EditEnded.Add(this, [this](const String&, bool byEnter) {
        // Editing can end in other ways than by Enter; the text then stays in the field unsent.
        if (byEnter) OnSubmit();
    });
}

void UIGuild_ListHistory::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Response_Net_Guild:
        // Once the player has left or the guild is deleted, its log must not remain for the next
        // guild.
        if (data.Is<Network::GuildPacket_Leave>() || data.Is<Network::GuildPacket_Delete>()) ClearHistory();
        return;
    case Event_Net_UpdateGuildHistories: SetHistoryList(data.As<List<Ref<Entry>>>()); break;
    case Event_Net_UpdateGuildHistory:
        // Checked before adding, so 300 rows stay 300. One row goes for each that comes; a whole
        // list of 350 is not cut down.
        if (TargetContent->GetChildCount() >= ManyRows) TargetContent->GetChild(0)->Destroy();
        AddHistorySlot(data.As<Entry>());
        break;
    default: return;
    }
    // Both kinds of update end here and bring the newest row into view; the cases that return
    // leave the scroll position alone.
    _scrollView->SetVerticalPosition(0);
}

// Applies to rows made from now on; those already there are not redone.
void UIGuild_ListHistory::SetUserInfo(const Ref<Data_User>& info) {
    _userData = info;
}

void UIGuild_ListHistory::ClearHistory() {
    TargetContent->DestroyChildren();
}

void UIGuild_ListHistory::SetHistoryList(const List<Ref<Network::GuildHistoryInfo>>& entries) {
    ClearHistory();
    // Rows are added in the order given, so the oldest entry has to come first: OnMessage removes
    // child 0 as the oldest.
    for (const Ref<Entry>& entry : entries) AddHistorySlot(entry);
}

void UIGuild_ListHistory::AddHistorySlot(const Ref<Network::GuildHistoryInfo>& entry) {
    // An empty entry is skipped and makes no row.
    if (!entry) return;
    const auto info = New<UIGuild_List_ItemHistory::GuildHistoryInfo>();
    info->HistoryInfo = entry;
    info->UserData = _userData;
    Instantiate<UIGuild_List_ItemHistory>(SlotPrefeb, TargetContent)->SetHistoryInfo(info);
}

void UIGuild_ListHistory::OnSubmit() {
    OnClickSend();
}

void UIGuild_ListHistory::OnClickSend() {
    PlayGuildClick();
    const String line = Input_Chat->GetText();
    if (line.IsEmpty()) return ShowGuildToast("ui_empty_chat");
    // The field is cleared before the slang check, so a refused line is gone from it as well; the
    // copy in line is what gets checked and sent.
    Input_Chat->SetText("");
    if (New<SlangChecker>(line)->CheckSlang()) return ShowGuildToast("ui_contain_slang");
    RequestGuild<Network::GuildPacket_Chat>(line);
    // Reached only by a line that was neither empty nor refused.
    SendMessage(Call_Corvane_Event, "guild_talk");
}
