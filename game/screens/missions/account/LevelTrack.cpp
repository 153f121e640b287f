/*
 * Draws the track of account-level rewards and sends the claims for them. The free and premium
 * tables are merged into one sorted step per level, and an object for each step is placed at equal
 * distances along the filled bar. A step derives what is taken, reached or claimable when it is
 * given its data, so the answer to a claim rebuilds the whole track. The scroll buttons move the
 * content to the last reached step or to the next free reward; the latter needs the new step
 * objects after each rebuild, because the old ones are destroyed.
 */
#include "game/screens/missions/account/LevelTrack.h"

#include "engine/anim/Tween.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/RewardPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/AccountTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

using Step = UIAccountReward_Reward::RewardInfo;

constexpr int FirstCharmID = UIAccountReward_Reward::_levelCharmID;
constexpr int LevelCharmIDs[] = {FirstCharmID, FirstCharmID + 1, FirstCharmID + 2};
constexpr float ShareOfScreenBehindTrack = 0.0625f;
/// A place that is scrolled to comes to stand so far left of half a screen into the view.
constexpr float ScrollLead = 400;

float ScreenWidth() {
    return Transform::GetRootRect().width;
}

List<Ref<Table_Account_reward>> FreeRewards() {
    return Table_Manager::Instance()->GetDataList<Table_Account_reward>();
}

// A charm covers the levels from `value1` to `value2`, both included, and counts only while the
// player holds at least one. Ids without an item row are passed over.
bool HoldsCharmFor(const Ref<Data_User>& user, int level) {
    return std::ranges::any_of(LevelCharmIDs, [&](int id) {
        const auto charm = Table_Manager::Instance()->GetData<Table_Item>(id);
        return charm && charm->value1 <= level && level <= charm->value2 && user->GetItemCount(id) > 0;
    });
}

List<Ref<Step>> MergeRewards() {
    const List<Ref<Step>> steps;
    const auto addStep = [&](int level) {
        steps.Add(New<Step>());
        steps.Last()->RewardLevel = level;
        return steps.Last();
    };
    for (const auto& row : FreeRewards()) addStep(row->account_level)->TableReward = row;
    // A premium row joins the step that a free row made for its level, or else gets a step of its
    // own. Free levels 2 and 3 with premium levels 3 and 4 give the steps 2, 3 and 4, of which
    // only 3 has both parts.
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Package_account_reward>()) {
        const auto step = steps.Find([&](const Ref<Step>& other) { return other->RewardLevel == row->account_level; });
        (step ? step : addStep(row->account_level))->TablePackageReward = row;
    }
    // Steps with only a premium part were appended after all the free ones, and the track places
    // steps by their index, so they must be put in order of level here.
    steps.Sort([](const Ref<Step>& a, const Ref<Step>& b) { return a->RewardLevel < b->RewardLevel; });
    return steps;
}

void ShowReward(const auto& row, const Ref<Image>& icon, const Ref<Label>& count) {
    icon->Sprite = GameUtil::GetRewardSprite(row->reward_type, row->reward_id);
    count->SetText(std::to_string(row->reward_count));
}

} // namespace

void UIAccountReward_Reward::SetRewardData(const Ref<RewardInfo>& info, const Ref<Data_User>& userData) {
    _rewardData = info;
    _userData = userData;
    Text_rewardLevel->SetText(Format("Lv{0}", info->RewardLevel));
    NormalReward->SetActive(bool(info->TableReward));
    PackageReward->SetActive(bool(info->TablePackageReward));
    if (info->TableReward) ShowFreePart();
    if (info->TablePackageReward) ShowPremiumPart();
}

void UIAccountReward_Reward::ShowFreePart() {
    const bool isTaken = _userData->LevelReward >= GetRewardLevel();
    ShowReward(_rewardData->TableReward, Image_rewardIcon, Text_rewardCount);
    Tint(Image_rewardIcon, Text_rewardCount, IsReached());
    // The button stays enabled for a level that is not reached or not next in order, so that
    // `GetReward` can tell the player why it is refused.
    Reward->SetEnabled(!isTaken);
    GetBadge->SetActive(isTaken);
    // Must run before the next line, which reads the `IsGetLevel` that it sets.
    AcquirableCheck();
    RewardFX->SetActive(IsGetLevel && IsReached());
}

void UIAccountReward_Reward::ShowPremiumPart() {
    const int level = _rewardData->RewardLevel;
    const bool isTaken = _userData->LevelPRewardIds.Contains(level);
    // Premium rewards have no order among themselves: each level is looked up on its own in the
    // list of taken ones. The button is enabled only on this result, and `OnClickPackageReward`
    // makes no check of its own.
    const bool canClaim = !isTaken && IsReached() && HoldsCharmFor(_userData, level);
    ShowReward(_rewardData->TablePackageReward, Image_PackageIcon, Text_PackageCount);
    Tint(Image_PackageIcon, Text_PackageCount, canClaim);
    Button_PackageReward->SetEnabled(canClaim);
    PackageGetBadge->SetActive(isTaken);
    SpRewardFX->SetActive(canClaim);
}

void UIAccountReward_Reward::Tint(const Ref<Image>& icon, const Ref<Label>& count, bool isAvailable) {
    const Color color = isAvailable ? Color::White : EnableColor.First();
    icon->SetColor(color);
    count->SetColor(color);
}

bool UIAccountReward_Reward::IsReached() const {
    return _userData->Level >= _rewardData->RewardLevel;
}

void UIAccountReward_Reward::AcquirableCheck() {
    if (!_rewardData->TableReward) return;
    const auto rows = FreeRewards();
    const int own = rows.FindIndex([&](const auto& row) { return row->account_level == GetRewardLevel(); });
    // `LevelReward` is compared with the row before this one, not with the level minus one, since
    // levels may have gaps. For rows 2, 3 and 5 with 2 claimed, level 3 is next because 2 < 2 is
    // false, while level 5 still waits because 2 < 3. The first row waits for none.
    const bool waitsForAnother = own > 0 && _userData->LevelReward < rows[own - 1]->account_level;
    IsGetLevel = !waitsForAnother && _userData->LevelReward < GetRewardLevel();
}

void UIAccountReward_Reward::GetReward() {
    if (!IsReached()) ShowToast(TextManager::GetText("ui_account_reward_warning_1"));
    else if (!IsGetLevel) ShowToast(TextManager::GetText("ui_account_reward_warning_2"));
    else _claim->Send(New<Network::Packet_LevelReward>());
}

void UIAccountReward_Reward::OnClickPackageReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    _claim->Send(New<Network::Packet_UserLevelPremiumReward>(_rewardData->RewardLevel));
}

int UIAccountReward_Reward::GetRewardLevel() const {
    return _rewardData->TableReward ? _rewardData->TableReward->account_level : 0;
}

void LevelTrackButton::ScrollTo(float x) {
    const Ref<Transform> content = ScrollView->Content->GetTransform();
    // The width is tested first: it is a divisor below, and returning after `_isMoving` was set
    // would block the button, as only the end of a tween clears it.
    if (content->GetWidth() <= 0 || std::exchange(_isMoving, true)) return;
    // On a screen 1920 wide, x = 1000 gives 960 - 1000 - 400 = -440, and the content moves left by
    // that much. For x = 300 the result is 260, which is not negative, so `_minscrollposx` is used
    // instead.
    const float target = ScreenWidth() * _half - x - ScrollLead;
    const float to = target < 0 ? target : _minscrollposx;
    // The time grows with the distance: a move over a third of the content's width takes one of
    // the three seconds.
    const float seconds = std::abs(to - content->GetAnchoredPosition().x) / content->GetWidth() * _intervalmovetime;
    Tween::MoveAnchoredX(content, to, seconds).WithEase(Ease::OutBack).OnComplete(this, [this] { _isMoving = false; });
}

void UIAccountReward_Button_ProgressPoint::OnClickImpl() {
    ScrollTo(ProgressbarFront->GetWidth());
}

void UIAccountReward_Button_UnacquiredPoint::SetListReward(const List<Ref<GameObject>>& objects) {
    _listReward = objects;
}

void UIAccountReward_Button_UnacquiredPoint::MoveUnacquiredPoint(bool isForce, const Ref<Data_User>& userData) {
    if (userData) _userData = userData;
    const auto rows = FreeRewards();
    if (_isMoving || !_listReward || !_userData || rows.IsEmpty()) return;

    // Finds the row claimed last and aims at the one after it: for rows 2, 3 and 5 with 3 claimed,
    // that is 5. When no row matches, the index is -1 and the first row is taken; when the last is
    // claimed, the target stays on the last.
    const int taken = rows.FindIndex([&](const auto& row) { return row->account_level == _userData->LevelReward; });
    const int level = rows[std::min(taken + 1, rows.Count() - 1)]->account_level;
    const Ref<GameObject> step = _listReward.Find([&](const Ref<GameObject>& object) {
        return object->GetComponent<UIAccountReward_Reward>()->GetRewardLevel() == level;
    });
    if (step && (isForce || _userData->Level >= level)) ScrollTo(step->GetTransform()->GetLocalPosition().x);
    else ShowToast(TextManager::GetText("ui_acquire_cant"));
}

void UIAccountReward_Button_UnacquiredPoint::OnClickImpl() {
    MoveUnacquiredPoint(false, nullptr);
}

void UIAccountReward_ProgressBar::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIAccountReward_ProgressBar::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Response_Net_Packet) return;
    // Either answer redraws every step, since taking one free reward also changes which one is
    // next.
    if (data.As<Network::Packet_LevelReward>() || data.As<Network::Packet_UserLevelPremiumReward>())
        SetRewardData(_userData);
}

void UIAccountReward_ProgressBar::SetUserData(const Ref<Data_User>& userData) {
    SetRewardData(userData);
}

void UIAccountReward_ProgressBar::SetRewardList(const Ref<Data_User>& userData) {
    _userData = userData;
    SetRewardData(userData);
}

void UIAccountReward_ProgressBar::SetRewardData(const Ref<Data_User>& userData) {
    const List<Ref<Step>> steps = MergeRewards();
    const auto reached = steps.FindAll([&](const Ref<Step>& step) { return step->RewardLevel <= userData->Level; });
    const float length = IntervalReward * steps.Count();
    GetTransform()->SetWidth(length);
    ProgressScrollView->Content->GetTransform()->SetWidth(length + ScreenWidth() * ShareOfScreenBehindTrack);
    ProgressbarFront->SetWidth(IntervalReward * reached.Count());

    ProgressbarFront->GetGameObject()->DestroyChildren();
    for (int index = 0; index < steps.Count(); ++index) {
        const String name = Format("Level{0}", steps[index]->RewardLevel);
        const auto step = Instantiate<UIAccountReward_Reward>(PrefebReward, ProgressbarFront->GetGameObject(), name);
        // The first step stands one interval in, so the filled width ends exactly at the last
        // reached step: with an interval of 160 and 3 levels reached, both are at 480.
        // `UIAccountReward_Button_ProgressPoint` relies on this when it scrolls to that width.
        step->GetTransform()->SetLocalPosition({IntervalReward * (index + 1), 0, 0});
        step->SetRewardData(steps[index], userData);
    }
    SetUpScrollPos();
}

void UIAccountReward_ProgressBar::SetUpScrollPos() {
    if (!BtnUnacquire) return;
    BtnUnacquire->SetListReward(ProgressbarFront->GetGameObject()->GetChildren());
    BtnUnacquire->DirectMessage(Event_Info_UserData, this, _userData); // as a tab's page it has missed that
}
