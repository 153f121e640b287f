/*
 * Lets the owner edit the guild: one panel sets who may join, a popup rewrites the introduction or
 * the notice. Both start from FormOf, which copies the guild's present values, change their own
 * part and send the form through RequestEdit. Both then wait for the answered GuildPacket_Edit
 * before they close and show the toast. The panel also locks the input while it waits and has to
 * unlock it on failure as well.
 */
#include "game/screens/guild/info/GuildSettings.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/text/SlangChecker.h"
#include "game/player/guild/Data_Guild.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

namespace {

using Form = GuildPacket_Edit::Request_Edit;

// Show hands one of these to the input field as its limit, depending on which text is being
// changed.
constexpr int LongestMessage = 20;
constexpr int LongestNotice = 30;

/// An edit always carries all four values.
Ref<Form> FormOf(const Ref<Data_Guild>& guild) {
    const auto form = New<Form>();
    form->is_public = guild->IsPublic;
    form->user_level = guild->UserLevel;
    form->message = guild->Message;
    form->notice = guild->Notice;
    return form;
}

void RequestEdit(const Ref<Form>& form) {
    const auto packet = New<GuildPacket_Edit>();
    packet->SetRequestObjedt_Edit(form);
    // Leaving on the next frame gives OnClickSaveSetting time to set _isSaving and lock the input
    // before the request is out.
    SendTimed(Timing::NextFrame, Request_Net_Guild, packet);
}

} // namespace

void UIGuild_GuildInfo_Setting::AwakeImpl() {
    UIBase::AwakeImpl();
    // The selectors exist from construction, but the labels they write to are fields of this panel
    // and are joined to them here.
    _shape->Bind(SettingJoinShape);
    _limit->Bind(SettingJoinLimit);
}

void UIGuild_GuildInfo_Setting::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(
        {Response_Net_Guild, Response_Net_GuildError, Response_Net_Error, Event_Net_GuildError, Event_Guild_Popup});
    ButtonPreJoinShape->Clicked.Add(this, &UIGuild_GuildInfo_Setting::OnClickShapePreButton);
    ButtonNextJoinShape->Clicked.Add(this, &UIGuild_GuildInfo_Setting::OnClickShapeNextButton);
    ButtonPreJoinLimit->Clicked.Add(this, &UIGuild_GuildInfo_Setting::OnClickLimitPreButton);
    ButtonNextJoinLimit->Clicked.Add(this, &UIGuild_GuildInfo_Setting::OnClickLimitNextButton);
    ButtonSaveSetting->Clicked.Add(this, &UIGuild_GuildInfo_Setting::OnClickSaveSetting);
}

void UIGuild_GuildInfo_Setting::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // A save must not bring back the texts that were there when the panel opened.
    if (const auto guild = data.As<Data_Guild>()) _data = guild;
    if (!data.As<GuildPacket_Base>() || !_isSaving) return;
    SendMessageImmediate(Call_InputEvent_Unlock);
    _isSaving = msgID == Event_Net_GuildError; // an overdue answer may still come
    // Only a successful answer to an edit closes the panel. After a failure it stays open with the
    // owner's choices, so that he can save again.
    if (msgID != Response_Net_Guild || !data.Is<GuildPacket_Edit>()) return;
    GetGameObject()->SetActive(false);
    ModifySetting->SetActive(true);
    ShowGuildToast("ui_alarm_modified_guild");
}

// Called at each opening, so choices that were not saved last time give way to the guild's stored
// values.
void UIGuild_GuildInfo_Setting::SetInfo(const Ref<Data_Guild>& data) {
    _data = data;
    _shape->SelectKey(GuildSelector::ShapeKey(data->IsPublic));
    _limit->SelectKey(GuildSelector::LimitKey(data->UserLevel));
}

void UIGuild_GuildInfo_Setting::OnClickShapePreButton() {
    _shape->OnClickArrow(-1);
}

void UIGuild_GuildInfo_Setting::OnClickShapeNextButton() {
    _shape->OnClickArrow(1);
}

void UIGuild_GuildInfo_Setting::OnClickLimitPreButton() {
    _limit->OnClickArrow(-1);
}

void UIGuild_GuildInfo_Setting::OnClickLimitNextButton() {
    _limit->OnClickArrow(1);
}

void UIGuild_GuildInfo_Setting::OnClickSaveSetting() {
    PlayGuildClick();
    // The form already holds the stored level, and the test below decides whether to replace it.
    // Suppose 7 is stored but not on offer, and the selector stands at 0: the form keeps 7. If the
    // owner picks 10, 10 is sent. If 10 was stored and is on offer, picking 0 does send 0.
    const Ref<Form> form = FormOf(_data);
    form->is_public = _shape->IsPublic();
    // A level that is not on offer reads as the first, and stays until the owner chooses another.
    if (_limit->UserLevel() > 0 || !GuildSelector::LimitKey(_data->UserLevel).IsNone())
        form->user_level = _limit->UserLevel();
    RequestEdit(form);
    _isSaving = true;
    SendMessageImmediate(Call_InputEvent_Lock);
}

// The introduction and the notice

void UIGuild_Popup_Change::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Guild_ChangeInfo, Response_Net_Guild});
    ButtonChange->Clicked.Add(this, &UIGuild_Popup_Change::OnClickChange);
    ButtonCancel->Clicked.Add(this, &UIGuild_Popup_Change::OnClickCancel);
}

void UIGuild_Popup_Change::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (const auto info = data.As<ChangeInfo>()) Show(info);
    // A GuildPacket_Edit comes with Response_Net_Guild, the only network message registered above.
    // A failed edit is not handled here, so the popup keeps the words that were typed.
    if (!data.Is<GuildPacket_Edit>()) return;
    CloseScreen();
    ShowGuildToast("ui_alarm_modified_guild");
}

void UIGuild_Popup_Change::Show(const Ref<ChangeInfo>& info) {
    _info = info;
    const bool isNotice = info->Type == ChangeType::Notice;
    Title->SetText(TextManager::GetText(isNotice ? "ui_change_guild_notice" : "ui_change_guild_message"));
    Text->SetText(TextManager::GetText(isNotice ? "ui_guide_guild_notice" : "ui_guide_guild_message"));
    Input->Limit = isNotice ? LongestNotice : LongestMessage;
}

void UIGuild_Popup_Change::OnClickChange() {
    PlayGuildClick();
    const String words = Input->GetText();
    // Either check ends the attempt with a toast and leaves the popup open for another try;
    // nothing has been sent by then.
    if (New<SlangChecker>(words)->CheckSlang()) return ShowGuildToast("ui_contain_slang");
    if (!GameUtil::CheckingEnableChatText(words, false)) return ShowGuildToast("ui_change_name_error2");
    // Needs the _info that Show has stored, as both the guild and the choice of text come from it.
    const Ref<Form> form = FormOf(_info->Data);
    (_info->Type == ChangeType::Notice ? form->notice : form->message) = words;
    RequestEdit(form);
}

void UIGuild_Popup_Change::OnClickCancel() {
    PlayGuildClick();
    CloseScreen();
}
