/*
 * Presents the result of an expedition and the chests that a world's progress earns.
 * `Event_StageLobby_SearchComplete` brings a `ReSearchInfo`, from which the screen fills its
 * labels, party, buildings and reward slot; it then prepares the reward message and starts the box
 * animation with the input held. When the animation completes, the message goes to the reward
 * dialog and the input is released. The player can then send the same party out again or set up a
 * new one. Each chest listens for the same event and works out from the world's data whether it
 * can be claimed.
 */
#include "game/screens/exploration/rewards/UISearchReward.h"

#include "engine/anim/Skeleton.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/world/Data_World.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Rocking.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

/// By a box's rarity.
constexpr Audio OpeningSounds[] = {
    Audio::ui_open_box_low,    Audio::ui_open_box_low,    Audio::ui_open_box_low,  Audio::ui_open_box_middle,
    Audio::ui_open_box_middle, Audio::ui_open_box_middle, Audio::ui_open_box_high, Audio::ui_open_box_max,
};

// In real seconds.
constexpr float SecondsUntilOpening = 0.1f;
// Counted from the moment the reward dialog is sent, so the box stays visible a little while the
// dialog comes up.
constexpr float SecondsUntilBoxGoes = 0.15f;

// Laid over the background and the box of a chest that was already paid.
constexpr Color PaidTint = Color::Grey;
// Multiplied by `Ani_Duration` to get the angle of the rocking: the default of 0.5 seconds gives
// 10 degrees.
constexpr float ChestDegreesPerSecond = 20;

} // namespace

// A kind of which nothing was found stays visible as "+0", but dimmed.
void UISearchReward_Building::SetCount(int count) {
    Count->SetText(Format("+{0}", count));
    Dim->SetActive(count == 0);
}

void UISearchReward_SDCharacter::Set(const Ref<Data_Character_Zovurari>& character) {
    ActiveObj->SetActive(true);
    TMP_Name->SetText(character->Name());
    TMP_Level->SetText(GameUtil::ToLevelText(character->Level));
    ShowCharacterFigure(SDChar, character, "Win", false);
}

void UISearchReward::AwakeImpl() {
    UIBase::AwakeImpl();
    DirectionWindow->SetActive(false);
    ReSearchButton->Clicked.Add(this, &UISearchReward::ReSearch);
    Button_NewTeam->Clicked.Add(this, &UISearchReward::OnClickNewTeam);
    OpenSpine->Completed.Add(this, &UISearchReward::OnBoxOpened);
}

void UISearchReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_StageLobby_SearchComplete, Event_Popup_CloseRewardDialog});
}

void UISearchReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_StageLobby_SearchComplete: _info = data.As<ReSearchInfo>(); return SetRewardInfo();
    case Event_Popup_CloseRewardDialog:
        // While the box is still opening, a closing dialog can't be the one for this reward, so
        // `_boxDirection` is tested first and the message is kept for `OnBoxOpened`. After that,
        // emptying `_rewardMsg` makes the clean-up run once per reward.
        if (_boxDirection || !std::exchange(_rewardMsg, nullptr)) break;
        OpenSpine->ClearTracks();
        DirectionWindow->SetActive(false);
        break;
    default: break;
    }
}

// Fills the screen from `_info` and ends by starting the animation. The reward message has to be
// complete before that last step, because `OnBoxOpened` sends whatever `_rewardMsg` holds. An
// event without a `ReSearchInfo` leaves `_info` null and changes nothing here.
void UISearchReward::SetRewardInfo() {
    if (!_info) return;
    const String name = TextManager::GetText(_info->TableWorld->local_name);
    SiteName->SetText(name);
    SiteSearchPercent->SetText(name + " " + TextManager::GetText("ui_searchpercent"));
    SearchPercent->SetText(Format("{0}%", _info->DataWorld->Progress));
    AttainmentPercent->SetText(FormatValue(_info->DataWorld->Progress));
    Image_Background->Sprite = ResourceLoad::GetUIResourceImage(_info->TableWorld->info_background);
    ReSearchTime->SetText(Expeditions::DurationText(_info->TableWorld));
    SetSearchMemberInfo();

    const auto answer = _info->packet->Response;
    const auto result = OrDefault(answer->search_result);
    // A result without a rarity counts as rarity 1. Rarities start at 1 and the table's rows at 0,
    // so rarity 3 reads row 2. If there is no such row or no icon, the box keeps its picture.
    const int rarity = result->box_rarity.value_or(1);
    const auto boxes = Table_Manager::Instance()->GetDataList<Table_Box_item>();
    if (const auto icon =
            boxes.HasIndex(rarity - 1) ? ResourceLoad::GetIcon(boxes[rarity - 1]->box_file_name) : nullptr)
        RewardBox->Sprite = icon;
    ShowBuildings(result->building_counts);

    _rewardMsg = New<Msg_Popup_Reward>();
    const auto rewards = answer->rewards;
    for (const auto& reward : rewards) _rewardMsg->AddRewardInfo(reward->type, reward->id, reward->amount, false);
    // The slot has room for the first reward only; the dialog lists them all. With no rewards the
    // slot is hidden, yet the box still opens.
    RewardSlot->GetGameObject()->SetActive(!rewards.IsEmpty());
    if (!rewards.IsEmpty()) RewardSlot->Set(rewards.First()->type, rewards.First()->id, rewards.First()->amount);
    ShowBoxOpenDirection(rarity);
}

/// The first kinds that the world has, as far as there are slots.
void UISearchReward::ShowBuildings(const List<int>& found) {
    const Table_World& world = *_info->TableWorld;
    // The position in this array is the kind: it picks the icon and the entry in `found`, so the
    // order must stay in step with both.
    const int inWorld[] = {world.mine_count, world.key_count, world.factory_count, world.energy_count};
    int slot = 0;
    // `slot` moves on only for kinds that the world has, so the pictures leave no gaps. With
    // counts {2, 0, 1, 3} and three slots, kinds 0, 2 and 3 go to slots 0, 1 and 2. A kind for
    // which `found` has no entry counts as 0.
    for (int kind = 0; kind < std::ssize(inWorld) && Buildings.HasIndex(slot); ++kind) {
        if (inWorld[kind] == 0) continue;
        const Ref<Image> image = Buildings[slot++];
        image->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::Building, kind));
        image->GetComponentInParent<UISearchReward_Building>()->SetCount(found.HasIndex(kind) ? found[kind] : 0);
    }
}

// Goes through the figures and not the members, so that figures without a member are hidden. The
// same happens when the user data no longer knows the ID.
void UISearchReward::SetSearchMemberInfo() {
    const List<int> members = _info->ListSearchMember;
    for (int index = 0; index < Characters.Count(); ++index) {
        const auto member = members.HasIndex(index) ? _userData->GetZovurari(members[index]) : nullptr;
        Characters[index]->GetGameObject()->SetActive(bool(member));
        if (member) Characters[index]->Set(member);
    }
}

// The flag is set and the input held at once, before the delay, so that nothing can be clicked in
// between. Each hold relies on `OnBoxOpened` for its release, and so on the animation's
// `Completed` event.
void UISearchReward::ShowBoxOpenDirection(int number) {
    _boxDirection = true;
    InputEventController::Hold(this);
    // A rarity outside 1 to 8 opens without a sound. Rarity 4 reads entry 3, the first of the
    // middle sounds.
    if (number >= 1 && number <= std::ssize(OpeningSounds))
        SendMessageImmediate(Call_Audio_PlayFX, OpeningSounds[number - 1]);

    After(this, SecondsUntilOpening, Clock::Real, [this, number] {
        DirectionWindow->SetActive(true);
        OpenSpine->SetSkin(Format("skin0{0}", number + 1));
        OpenSpine->ClearTracks();
        OpenSpine->Play("Idle");
    });
}

void UISearchReward::OnBoxOpened(const Ref<TrackEntry>&) {
    // `Completed` may come when no opening is under way. Clearing the flag while testing it lets
    // one call through per opening, so the dialog is sent once and the release matches the hold.
    if (!std::exchange(_boxDirection, false)) return;
    if (_rewardMsg) SendMessage(Call_Popup_ShowDialog_Reward, _rewardMsg);
    InputEventController::Release(this);
    After(this, SecondsUntilBoxGoes, Clock::Real, [this] { DirectionWindow->SetActive(false); });
}

// Both conditions are checked before anything is sent, and the second only if the first holds.
void UISearchReward::ReSearch() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (!Expeditions::MayEnter(_userData, _info->TableWorld) || !Expeditions::MayStartAnother(_userData)) return;
    const auto packet = New<Network::Packet_WorldSearchStart>(_info->TableWorld->id);
    // A copy, so that the request doesn't share its list with `_info`.
    packet->Request->hero_ids = _info->ListSearchMember.Copy();
    const Callback<void()> close(this, [] {
        CloseScreen();
        ShowToast(TextManager::GetText("ui_alarm_startsearch"), Timing::AtOnce);
    });
    // Off while the request is out, so that a second click can't send the party twice. The last
    // callback turns it on again; the other one closes the screen instead.
    ReSearchButton->Interactable = false;
    _restart->Send(packet, close, {this, [this] { ReSearchButton->Interactable = true; }});
}

void UISearchReward::OnClickNewTeam() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Whether another expedition may start is not asked here, unlike in `ReSearch`, since this
    // only leads to the set-up.
    if (!Expeditions::MayEnter(_userData, _info->TableWorld)) return;
    CloseScreen();
    Expeditions::OpenSetUp(_info->TableWorld);
}

void UISearchReward_AttainmentReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_StageLobby_SearchComplete, Response_Net_Packet});
    Reward->Clicked.Add(this, &UISearchReward_AttainmentReward::RewardCheck);
}

// A new `ReSearchInfo` replaces the one that is held. The two packets only cause a redraw from it,
// as they can change the progress or the number of paid chests. Other messages, including the
// remaining network answers, are dropped.
void UISearchReward_AttainmentReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (const auto info = data.As<UISearchReward::ReSearchInfo>()) _info = info;
    else if (!data.As<Network::Packet_WorldSearchComplete>() && !data.As<Network::Packet_WorldReward>()) return;
    SetRewardInfo();
}

// Works out the chest's state: paid, claimable or not earned yet. For `Index` 2, with one chest
// paid and a progress of 75, `needed` is 70, so the chest rocks and can be claimed. Once
// `RewardedProgress` is 2 it counts as paid, the rocking stops and it is tinted.
void UISearchReward_AttainmentReward::SetRewardInfo() {
    if (!_info) return;
    const int needed = Index == 1 ? CheckRate1 : Index == 2 ? CheckRate2 : CheckRate3;
    _rewardProgress = int(_info->DataWorld->RewardedProgress);
    const bool paid = _rewardProgress >= Index;
    _enable = !paid && _info->DataWorld->Progress >= needed;
    if (_enable) ChestAvailableAnimation(Ani_Duration * ChestDegreesPerSecond);
    else StopRocking(ChestImage);
    if (!paid) return;
    Image_Background->SetColor(PaidTint);
    Image_Box->SetColor(PaidTint);
}

void UISearchReward_AttainmentReward::ChestAvailableAnimation(float angle) {
    StartRocking(ChestImage, angle, Ani_Duration);
}

void UISearchReward_AttainmentReward::RewardCheck() {
    // Covers a chest that isn't earned yet as well as one that was paid.
    if (!_enable) return ShowContents();
    // Keeps the chests in order. With one paid, chest 3 is refused, as 3 > 2, while chest 2
    // passes. `_enable` alone doesn't tell, since a high progress makes several chests due at
    // once.
    if (Index > _rewardProgress + 1) return ShowToast(TextManager::GetText("ui_reward_check_notice"), Timing::AtOnce);
    const auto packet = New<Network::Packet_WorldReward>(_info->TableWorld->id);
    // The callback holds on to the packet, because the reward is read from its response. The chest
    // itself is redrawn through `OnMessage`.
    _claim->Send(packet,
                 {this, [packet] { ShowRewards({OrDefault(packet->Response->reward)}, false, Timing::AtOnce); }});
}

void UISearchReward_AttainmentReward::ShowContents() {
    const Table_World& world = *_info->TableWorld;
    const std::tuple<int, int, int> chests[] = {
        {world.search_reward1, world.search_reward1_id, world.search_reward1_count},
        {world.search_reward2, world.search_reward2_id, world.search_reward2_count},
        {world.search_reward3, world.search_reward3_id, world.search_reward3_count},
    };
    // The clamp keeps the position inside the array, whatever `Index` was set to.
    const auto [type, id, count] = chests[std::clamp(Index, 1, 3) - 1];
    const auto contents = New<Msg_RewardInfo>();
    contents->Add(type, id, count);
    OpenPopup(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, contents}});
}
