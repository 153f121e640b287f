/*
 * Drives the coin shops, and for the guild's also a row of level tabs. The list reacts to the shop
 * type, the chosen level and new guild data by building its rows again. GuildTapCreate makes one
 * tab for each level found in the exchange table; a click on a tab sends its level, which both the
 * list and the tabs receive. Later guild messages lock or unlock the tabs, or close the shop when
 * the player is missing from the members. A tab must get SetTapInfo before anything else that
 * draws it.
 */
#include "game/screens/shop/exchange/UIShop_Popup_ListCommon.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/ScreenCloser.h"

using enum MessageID;
using TradeType = UIShopWindow_Trade_ListCommon::TradeType;
using TapCondition = UIShopWindow_Guild_Tap_Condition::Type_Condition;

namespace {

// A type without an entry leaves the title as it stands.
constexpr std::pair<TradeType, const char*> Titles[] = {
    {TradeType::Arena, "ui_pvp_shop"},
    {TradeType::Guild, "ui_guild_shop"},
    {TradeType::Arena_33, "ui_pvp_shop"},
    {TradeType::ThanksGiving, "event_roulette_2020chuseok_shoptitle"},
};

/// Those that have goods, from the lowest.
List<int> GuildLevels() {
    const List<int> levels;
    // Many rows share a level, so levels 3, 1, 3, 5 come out as 1, 3, 5. CreateTaps needs them
    // sorted to find the first and last tab.
    for (const auto& row :
         Table_Manager::Instance()->GetDataList(&Table_Shop_exchange::page_type, int(TradeType::Guild)))
        if (!levels.Contains(row->guild_level)) levels.Add(row->guild_level);
    levels.Sort();
    return levels;
}

} // namespace

void UIShop_Popup_ListCommon::AddMessageListener() {
    ExchangeList::AddMessageListener();
    AddListener(
        {Event_Shop_Popup_Set_Type, Event_Shop_Popup_Set_Guild, Event_Guild_Popup, Event_shop_Click_GuildLevel_Tap});
}

void UIShop_Popup_ListCommon::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ExchangeList::OnMessage(msgID, sender, data);
    if (msgID == Event_Shop_Popup_Set_Type) {
        SetType(data.As<TradeType>().value_or(Type));
    } else if (msgID == Event_shop_Click_GuildLevel_Tap && Type == TradeType::Guild) {
        const int level = data.As<int>().value_or(_curGuildLevel);
        // The new level is stored first and the old one compared, so choosing the same level again
        // doesn't rebuild the rows.
        if (std::exchange(_curGuildLevel, level) != level) SetListInfo();
    } else if (const auto guild = data.As<Data_Guild>()) {
        _guildData = guild;
        SetListInfo();
    }
}

void UIShop_Popup_ListCommon::UpdateUserData(const Ref<Data_User>& userData) {
    ExchangeList::UpdateUserData(userData);
    SetListInfo();
}

void UIShop_Popup_ListCommon::SetType(TradeType type) {
    Type = type;
    for (const auto& [titled, key] : Titles)
        if (titled == type) TMP_Title->SetText(TextManager::GetText(key));
    // The guild's rows wait for the guild data, because without it SetListInfo can't tell whether
    // they are locked.
    if (type != TradeType::Guild) SetListInfo();
}

void UIShop_Popup_ListCommon::SetListInfo() {
    // Locked rows are still listed. A guild of level 3 sees the goods of level 5 locked and those
    // of level 3 open.
    const bool isLocked = Type == TradeType::Guild && _guildData && _guildData->Level() < _curGuildLevel;
    if (_userData) ShowRows(InShelfOrder(RowsOf(Type, _curGuildLevel)), isLocked);
}

void UIShopWindow_Guild_Tap_Condition::SetCondition(Type_Condition condition) {
    On->SetActive(condition == Type_Condition::On);
    // The locked shape is only an overlay, so the one beneath it has to be active too.
    Off->SetActive(condition == Type_Condition::Off || condition == Type_Condition::Disable);
    Disable->SetActive(condition == Type_Condition::Disable);
}

void UIShopWindow_Guild_Tap::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Tap->Clicked.Add(this, &UIShopWindow_Guild_Tap::OnClickTab);
}

void UIShopWindow_Guild_Tap::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_shop_Click_GuildLevel_Tap);
}

void UIShopWindow_Guild_Tap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A locked tab keeps its locked look whatever level is chosen, and before SetTapInfo there is
    // no level to compare.
    if (_info && !_isDiable) ShowChosen(data.As<int>() == _info->Level);
}

void UIShopWindow_Guild_Tap::SetTapInfo(const Ref<LevelTapInfo>& info, const Ref<Data_Guild>& guildData) {
    _info = info;
    _guildData = guildData;
    // IsFirst is tested before IsEnd. Levels 1, 3, 5 take shapes 0, 1, 2, and a single level takes
    // shape 0.
    _curTap = Taps[info->IsFirst ? 0 : info->IsEnd ? 2 : 1];
    for (const auto& shape : Taps) shape->GetGameObject()->SetActive(shape == _curTap);
    for (const Ref<Label>& label : TMPs_Level) label->SetText(GameUtil::ToLevelText(info->Level));
    ShowChosen(info->IsFirst);
}

void UIShopWindow_Guild_Tap::SetGuildInfo(const Ref<Data_Guild>& guildData) {
    _guildData = guildData;
    // The earlier state is needed because only a tab that has just been unlocked is reset to Off.
    // One that was already open keeps its On or Off.
    const bool wasLocked = std::exchange(_isDiable, guildData->Level() < _info->Level);
    if (_isDiable) _curTap->SetCondition(TapCondition::Disable);
    else if (wasLocked) _curTap->SetCondition(TapCondition::Off);
    Button_Tap->Interactable = !_isDiable;
}

void UIShopWindow_Guild_Tap::ShowChosen(bool chosen) {
    _curTap->SetCondition(chosen ? TapCondition::On : TapCondition::Off);
    // The chosen tab can't be clicked again.
    Button_Tap->Interactable = !chosen;
}

void UIShopWindow_Guild_Tap::OnClickTab() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Event_shop_Click_GuildLevel_Tap, _info->Level);
}

void UIShopWindow_Trade_GuildTapCreate::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Shop_Popup_Set_Guild, Event_Guild_Popup});
}

void UIShopWindow_Trade_GuildTapCreate::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto guild = data.As<Data_Guild>();
    if (!guild) return;
    _guildData = guild;
    // Every Event_Guild_Popup checks membership and locks; the other message makes the tabs, and
    // only the first time, so a repeat doesn't double them.
    if (msgID == Event_Guild_Popup) FollowGuild();
    else if (!std::exchange(_isCreated, true)) CreateTaps();
}

void UIShopWindow_Trade_GuildTapCreate::CreateTaps() {
    const List<int> levels = GuildLevels();
    for (const int level : levels) {
        const auto info = New<UIShopWindow_Guild_Tap::LevelTapInfo>();
        info->Level = level;
        info->IsFirst = level == levels.First();
        // With one level the same tab is first and last, and it counts as first.
        info->IsEnd = level == levels.Last() && !info->IsFirst;
        _listTap.Add(Instantiate<UIShopWindow_Guild_Tap>(Tap, ParentTap, fmt::format("Level{}", level)));
        // Fills _info and _curTap, which SetGuildInfo reads without a check.
        _listTap.Last()->SetTapInfo(info, _guildData);
    }
}

void UIShopWindow_Trade_GuildTapCreate::FollowGuild() {
    // Looked up by user id in the new member list, as the message itself doesn't say who left.
    if (!_guildData->Members.Exists([&](const auto& member) { return member->UserID == _userData->UserId(); })) {
        ShowToast(TextManager::GetText("ui_alarm_kick_guild"), Timing::AtOnce);
        // Reuses a closer that is already there, so repeated guild messages don't add a second
        // one.
        GetGameObject()->GetOrAddComponent<ScreenCloser>();
        return;
    }
    for (const auto& tap : _listTap) tap->SetGuildInfo(_guildData);
}
