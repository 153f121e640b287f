/*
 * Keeps the cover over a content in one of three states: locked, ready to be opened, or open. The
 * table row is looked up on waking, and a cover that only follows along may already remove itself
 * there. Otherwise UpdateInfo chooses the state once there is user data, and runs again whenever
 * that data changes. A tap reads the state back from OpenReady and either tells the condition or
 * opens the content.
 */
#include "game/ui/navigation/UICommonContentsLock.h"

#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/ContentOpening.h"
#include "game/ui/widgets/Showing.h"

namespace {

constexpr Type_Contents DungeonEntrance = Type_Contents::Root_DailyDungeon_Treasure_Fountain;

} // namespace

void UICommonContentsLock::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    _contentID = GetContentRowID(Content);
    _contentsOpenInfo = Table_Manager::Instance()->GetData<Table_Contents_open_info>(_contentID);

    if (!AutoOpen || !_contentsOpenInfo) return;
    // The guild name comes from the stored UI state, since this runs without relying on
    // `_userData`. Without a guild the cover stays, even if the content was opened before.
    if (FollowsGuild() && UIStateInfoManager::GetInfo(UIStateInfoManager::Key::GuildName).As<String>().IsEmpty())
        return;
    if (!HasBeenOpened(_contentsOpenInfo)) return;
    // Must precede the destruction: nothing of this cover is left afterwards to switch on the
    // LockOffObjects.
    ShowOpen();
    GetGameObject()->Destroy();
}

void UICommonContentsLock::OnFirstFrame() {
    UpdateInfo();
}

void UICommonContentsLock::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({MessageID::Call_Battle_Stage_Ready, MessageID::Call_PvPBattle_Ready});
}

void UICommonContentsLock::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (const auto stage = data.As<Msg_BattleStageReady>()) _userData = stage->UserData;
    if (const auto arena = data.As<Msg_BattlePvPReady>()) _userData = arena->UserData;
}

// The argument is ignored here and in UpdateUserData; UpdateInfo reads `_userData`, which must be
// set by then.
void UICommonContentsLock::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UICommonContentsLock::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UICommonContentsLock::UpdateInfo() {
    if (!_userData) return;
    if (!_contentsOpenInfo)
        _contentsOpenInfo = Table_Manager::Instance()->GetData<Table_Contents_open_info>(_contentID);
    if (!_contentsOpenInfo || !IsConditionMet()) return ShowLocked();
    // These two skip the ready state: once their condition is met, they are open without a tap.
    if (Content == DungeonEntrance || Content == Type_Contents::AutoPlay || HasBeenOpened(_contentsOpenInfo))
        return ShowOpen();
    AutoOpen ? ShowLocked() : ShowReady();
}

void UICommonContentsLock::OnClickImpl() {
    if (!_contentsOpenInfo) return;
    if (!OpenReady->IsActive()) return ShowToast(TextManager::GetText(GetReasonKey()));
    if (Content == DungeonEntrance) return;
    OpenContent(_contentsOpenInfo);
    // UpdateInfo asks HasBeenOpened again, so the cover goes only if the opening has been recorded
    // by now.
    UpdateInfo();
}

bool UICommonContentsLock::FollowsGuild() const {
    return AutoOpen && Content == Type_Contents::Guild;
}

bool UICommonContentsLock::IsConditionMet() const {
    if (FollowsGuild()) return !_userData->GuildName.IsEmpty();
    return GameUtil::IsEnableCondtents(Type_Contents(_contentID), _userData);
}

// Needs the table row, which OnClickImpl has checked before it calls this.
String UICommonContentsLock::GetReasonKey() const {
    if (FollowsGuild()) return "popup_msg_shop_exchange_guild";
    if (AutoOpen && Content == Type_Contents::PvP) return "popup_msg_shop_exchange_pvp";
    return _contentsOpenInfo->limit_string;
}

void UICommonContentsLock::ShowLocked() {
    SetAllActive({Lock, Window}, true);
    SetAllActive(LockOffObjects, false);
}

// Window and LockOffObjects are left as they are, because the content is still to be opened.
void UICommonContentsLock::ShowReady() {
    Lock->SetActive(false);
    OpenReady->SetActive(true);
}

void UICommonContentsLock::ShowOpen() {
    SetAllActive({Lock, Window, OpenReady}, false);
    SetAllActive(LockOffObjects, true);
}

void UICommonLockMask::OnClick() {
    if (!text.IsEmpty()) ShowToast(text);
}
