/*
 * Fills the panels that show what a battle has earned. Two of them wait for
 * `Msg_BattleResultNetInfo` and take experience, gold and play time from it, with the level bar
 * moving from the earlier user data to the current. The reward panel works during the battle: each
 * dead monster adds to a running sum of gold and, if it drops a box, to the count for that grade.
 * Messages without the expected data are ignored.
 */
#include "game/battle/screens/results/ResultPanels.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/ui/controls/UIProgressBarBase.h"

using enum MessageID;

// Moves the bar in one run, or in two after a level-up. From level 4 at 0.7 to level 6 at 0.2, it
// fills from 0.7 to 1, calls `onLevelUp`, then shows level 6 and runs from 0 to 0.2. Level 5 is
// never shown, and the callback runs once however many levels were gained.
void AnimateLevel(const Ref<Label>& level, const Ref<UIProgressBarBase>& bar, LevelProgress from, LevelProgress to,
                  const Callback<void()>& onLevelUp) {
    level->SetText(FormatValue(from.level));
    bar->SetValue(from.expRate);
    if (from.level == to.level) return bar->SetValue_Animation(to.expRate);

    // Everything is captured by copy, because this function has long returned when the bar is
    // full. The inner call starts at `to.level`, so it takes the branch above and the recursion
    // ends.
    const Callback<void()> whenFull(bar.Get(), [=] {
        onLevelUp();
        AnimateLevel(level, bar, {to.level, 0}, to);
    });
    bar->SetValue_Animation(1, whenFull);
}

void UIBattleResultUserInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_GameResult_NetInfo, Response_PhantomTower_ClearedResult});
}

void UIBattleResultUserInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The two messages are not told apart: either one is shown if it carries this type.
    const auto result = data.As<Msg_BattleResultNetInfo>();
    if (!result) return;
    ShowExp(result);
    ShowGold(result);
}

void UIBattleResultUserInfo::ShowExp(const Ref<Msg_BattleResultNetInfo>& result) {
    const Ref<Data_User> now = result->CurrentUserData;
    // Without earlier data the current data serves as both ends, so no level-up is played and the
    // bar stays where it is.
    const Ref<Data_User> before = result->SavedUserData ? result->SavedUserData : now;
    UserImage->Sprite = ResourceLoad::GetCharacterPotraitImage(now->ResourceKey());
    AddedExp->SetText("+" + GameUtil::ToNumberText(result->AcquiredUserExp));
    AnimateLevel(UserLevel, ExpBar, {before->Level, before->ExpRate()}, {now->Level, now->ExpRate()});
}

void UIBattleResultUserInfo::ShowGold(const Ref<Msg_BattleResultNetInfo>& result) {
    // Each gold label and window may be absent from a layout, unlike the parts used in `ShowExp`,
    // which must be set.
    for (const Ref<Label>& gold : {Gold1, Gold2})
        if (gold) gold->SetText(GameUtil::ToNumberText(result->AcquiredGold));
    if (AddedGold) AddedGold->SetText("+" + GameUtil::ToNumberText(result->AddGold));
    // The two conditions are opposites, so only one window is visible: this one at 0, the other
    // from 1 upwards.
    if (GoldWindow) GoldWindow->SetActive(result->AddGold < 1);
    if (AddGoldWindow) AddGoldWindow->SetActive(result->AddGold >= 1);
}

void UIBattleResultPlayTime::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Battle_GameResult_NetInfo);
}

void UIBattleResultPlayTime::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto result = data.As<Msg_BattleResultNetInfo>();
    if (!result) return;
    // `PlayTime` is in seconds: 125 gives "02" and "05". Hours are not split off, so 3700 gives
    // "61" and "40".
    Time_Min->SetText(FormatValue(result->PlayTime / 60, "D2"));
    Time_Second->SetText(FormatValue(result->PlayTime % 60, "D2"));
    Time_MSecond->SetText("0");
}

void UIBattleRewardInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    GoldValue->SetText("0");
}

void UIBattleRewardInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Battle_DeadMonster);
}

void UIBattleRewardInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto monster = data.As<BattleCharacterMonster>();
    if (!monster) return;
    _gold += monster->RewardGold;
    GoldValue->SetText(GameUtil::ToGoldText(_gold));
    // A grade below 1 means that the monster leaves no box.
    if (monster->RewardBoxGrade >= 1) AddBox(monster->RewardBoxGrade);
}

void UIBattleRewardInfo::AddBox(int grade) {
    // A grade keeps the slot it took first, and further boxes of that grade only raise its count.
    const Ref<RewardBoxInfo> box = _rewardBoxInfoDic.ContainsKey(grade) ? _rewardBoxInfoDic[grade] : TakeSlot(grade);
    // A new grade that finds every slot taken is not shown, and those already there are left
    // alone.
    if (box) box->CountText->SetText(GameUtil::NumberToText(++box->Count));
}

Ref<UIBattleRewardInfo::RewardBoxInfo> UIBattleRewardInfo::TakeSlot(int grade) {
    // An inactive slot counts as free and activating it claims it, so the slots have to start out
    // inactive. They fill up in the order of `BoxList`.
    const Ref<Image> slot = BoxList.Find([](const Ref<Image>& each) { return !each->GetGameObject()->IsActive(); });
    if (!slot) return nullptr;
    slot->GetGameObject()->SetActive(true);
    slot->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::DropBox, grade));

    const auto box = New<RewardBoxInfo>();
    box->CountText = slot->GetComponentInChildren<Label>();
    _rewardBoxInfoDic.Set(grade, box);
    return box;
}

// Only the icon and the amount are shown; the third argument is ignored.
void UIBattleResultRewardItem::Set(const Ref<Sprite>& sprite, int amount, int) {
    Icon->Sprite = sprite;
    Amount->SetText(GameUtil::NumberToText(amount));
}
