/*
 * Turns the founding form into a server request and closes the form once the player belongs to a
 * guild. Two selectors hold the chosen shape and level limit; they are bound to their labels and
 * buttons before the player can use them. A click on create copies the inputs into a request,
 * checks it locally and sends it if nothing is wrong. The form then stays open until a message
 * carrying guild data arrives. The button that opens the form and a stand-alone limit selector are
 * here too.
 */
#include "game/screens/guild/search/UIGuild_Create.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/text/SlangChecker.h"
#include "game/player/Data_User.h"
#include "game/player/guild/Data_Guild.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/CostLabels.h"

using enum MessageID;
using namespace Network;

namespace {

// Compared with `<`, so a player of level 10 gets the form and one of level 9 gets the tip. The
// level is checked when the form is opened, not in FindFault.
constexpr int FoundingLevel = 10;
constexpr int ShortestName = 2;

} // namespace

void UIGuild_Create::AwakeImpl() {
    UIBase::AwakeImpl();
    _shape->Bind(Shape);
    _limit->Bind(Limit);
    ShowHints();
}

void UIGuild_Create::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Net_UpdateGuildData, Event_TextManager_ChangedLanguage});
    _shape->BindButtons(PreShapeButton, NextShapeButton);
    _limit->BindButtons(PreLimitButton, NextLimitButton);
    CreateButton->Clicked.Add(this, &UIGuild_Create::OnClickCreate);
}

void UIGuild_Create::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage) ShowHints();
    // The payload's type decides here, not the message ID: `As` gives nothing for anything but
    // guild data.
    if (const auto guild = data.As<Data_Guild>()) OnJoined(guild);
}

void UIGuild_Create::SetUserData(const Ref<Data_User>& userData) {
    CreateGoldCost->SetCost(GameDefine::Guild_Create_Cost, userData->Diamond);
    CreateButtonBack->Set(GameDefine::Guild_Create_Cost, userData->Diamond);
}

// Runs at start and again when the language changes, because the labels hold finished text and not
// keys.
void UIGuild_Create::ShowHints() {
    GuildNameNoticeExpl->SetText(TextManager::GetText("ui_guild_name_notice"));
    GuildIntroductionExpl->SetText(TextManager::GetText("ui_guild_introduction_notice"));
    GuildNoticeExpl->SetText(TextManager::GetText("ui_guild_notice_notice"));
}

void UIGuild_Create::OnClickCreate() {
    PlayGuildClick();
    const auto form = New<GuildPacket_Create::Request_Create>();
    form->name = GuildName->GetText();
    form->message = GuildIntroduction->GetText();
    form->notice = GuildNotice->GetText();
    form->is_public = _shape->IsPublic();
    form->user_level = _limit->UserLevel();
    // The fault is itself a text key, so it can go straight to the toast, and nothing is sent.
    if (const String fault = FindFault(form); !fault.IsNone()) return ShowGuildToast(fault);

    const auto packet = New<GuildPacket_Create>();
    packet->SetRequestObject_Create(form);
    SendMessage(Request_Net_Guild, packet);
}

// The first fault found is the one reported: with too few diamonds and an empty name, only the
// diamonds are mentioned. A name of length 1 gets a different text from an empty one, and length 2
// passes.
String UIGuild_Create::FindFault(const Ref<GuildPacket_Create::Request_Create>& form) const {
    if (_userData->Diamond < GameDefine::Guild_Create_Cost) return "ui_popup_lackdia";
    if (form->name.IsEmpty()) return "ui_fail_create_guild_1";
    if (form->name.Length() < ShortestName) return "ui_fail_create_guild_2";
    const auto slang = New<SlangChecker>(form->name);
    if (slang->CheckSlang() || slang->CheckSlang(form->notice) || slang->CheckSlang(form->message))
        return "ui_contain_slang";
    // Only the name has to pass this check; the notice and the introduction are just searched for
    // slang.
    if (!GameUtil::CheckingEnableChatText(form->name, true)) return "ui_change_name_error2";
    return nullptr;
}

// It may also be another guild, which has just accepted the player.
void UIGuild_Create::OnJoined(const Ref<Data_Guild>& guild) {
    // `exchange` returns the old value, so the first guild data closes the form and later data is
    // ignored. Without it, a second update would call CloseScreen again.
    if (std::exchange(_closing, true)) return;
    CloseScreen();
    if (guild->OwnerID == _userData->UserId()) ShowGuildToast("ui_alarm_created_guild");
}

void UIGuild_Button_UnJoinedTab::OnClickImpl() {
    // Tips is given finished text, while ShowGuildToast is given a key.
    if (_userData->Level < FoundingLevel) return GameNimblaMgr::Tips(TextManager::GetText("guild_founding_level"));
    OpenPopup(WindowUIName::CreateGuild);
}

void UIGuild_JoinLimit::AwakeImpl() {
    UIBase::AwakeImpl();
    _limit->Bind(LimitText);
}

void UIGuild_JoinLimit::AddMessageListener() {
    UIBase::AddMessageListener();
    PreButton->Clicked.Add(this, &UIGuild_JoinLimit::MoveLimitPre);
    NextButton->Clicked.Add(this, &UIGuild_JoinLimit::MoveLimitNext);
}

// Takes a position in the list of limits, not a text.
void UIGuild_JoinLimit::SetText(int index) {
    _limit->Select(index);
}

void UIGuild_JoinLimit::MoveLimitPre() {
    _limit->Step(-1);
}

void UIGuild_JoinLimit::MoveLimitNext() {
    _limit->Step(1);
}
