/*
 * Ties the rows, lists and buttons of the achievement screen to its four tabs, one for each kind
 * of mission. A tab click reaches every list and button, and each compares the tab with its own
 * kind before it builds or refreshes itself. A row of `UIAchievement_ListItem` does not claim
 * anything itself: it sends its id, and the list whose tab is open makes the claim.
 */
#include "game/screens/missions/AchievementPages.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Kind = MissionBook::Kind;

// The table is indexed by the number of the kind, so its order has to follow `Kind` and not the
// tabs, and a new kind needs an entry here. Data that holds no tab matches none.
bool IsTabOf(Kind kind, const Any& tab) {
    constexpr UIAchievement_Tap TabsByKind[] = {UIAchievement_Tap::Tap2_Achievemnet,
                                                UIAchievement_Tap::Tap3_DailyMission,
                                                UIAchievement_Tap::Tap4_WeeklyMission, UIAchievement_Tap::Tap1_Mission};
    return tab.As<UIAchievement_Tap>() == TabsByKind[int(kind)];
}

Ref<Sprite> TrophyOf(const Ref<MissionEntry>& entry) {
    return ResourceLoad::GetIcon(GameUtil::GetTrophyIconName(entry->Trophy));
}

} // namespace

void UIAchievement_ListItem::UpdateInfo() {
    MissionRow::UpdateInfo();
    // The second pair of texts is filled for every kind, and only then is the layout with or
    // without a trophy chosen.
    Name1->SetText(_info->Name);
    Explanation1->SetText(_info->Explanation);

    const bool hasTrophy = _info->CheckType == Kind::Achievement;
    TrophyOn->SetActive(hasTrophy);
    TrophyOff->SetActive(!hasTrophy);
    if (hasTrophy) TrophyIcon->Sprite = TrophyOf(_info);
}

void UIAchievement_ListItem::OnClickReceive() {
    SendMessage(Call_Achievement_Complete, _info->ID);
}

void UIAchievementMission_ListItem::UpdateInfo() {
    MissionRow::UpdateInfo();
    TrophyIcon->Sprite = TrophyOf(_info);
}

String UIAchievementMission_ListItem::GetIconName() const {
    return "Ui_icon_achieve_battle";
}

void UIAchievementMission_ListItem::OnClickShortcut() {
    const Ref<Data_Stage> stage = _info->UserData->GetStageData(_info->StageID);
    // Without the stage or its table row there is nowhere to lead, and the click does nothing.
    if (!stage || !stage->TableData) return;
    const auto world = New<UIStage_List_WorldInfo>();
    world->WorldID = stage->WorldID;
    const List<ScreenMessage> messages = {{Event_StageLobby_Enter, world}};
    // Not every stage has a mission, so the next one's may still be out of reach: then the list shows the way.
    const auto entry = UIStage_List_Item_StageInfo::Describe(_info->UserData, stage);
    // If there is no stage before this one, or that one is cleared, the messages that open the
    // stage follow the one for its world. Otherwise the world's message goes alone.
    if (!entry->DataPreStage || entry->DataPreStage->IsCleared()) messages.AddRange(entry->GetMessagesToOpen());
    SetBehindCurtain(WindowUIName::Stage, messages);
}

AchievementPageList::AchievementPageList(MissionBook::Kind kind)
    : MissionList(kind, {{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}) {}

void AchievementPageList::AddMessageListener() {
    MissionList::AddMessageListener();
    AddListener(Event_Achievement_Click_Tap);
    // This message comes from `UIAchievement_ListItem`. The rows of stage missions are of another
    // class, which does not override `OnClickReceive`.
    if (_kind != Kind::StageMission) AddListener(Call_Achievement_Complete);
}

void AchievementPageList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MissionList::OnMessage(msgID, sender, data);
    // Three lists hear the same claim. The flag lets only the one with the open tab act on it, and
    // before the first tab click none does.
    if (msgID == Call_Achievement_Complete && _enableTap) Claim(data.As<int>().value_or(0));
    if (msgID != Event_Achievement_Click_Tap) return;
    // A click on another tab clears the flag, so the list that was open stops answering claims. A
    // click on its own tab builds the list anew, even if it was open already.
    _enableTap = IsTabOf(_kind, data);
    if (_enableTap) CreateList();
}

void UIAchievementMission_List::OnClaimed() {
    // The entries are updated in place and the list is not rebuilt, which keeps the rows in their
    // order.
    for (const Ref<MissionEntry>& entry : _missionInfos) MissionBook::UpdateStageMission(entry);
    UpdateInfos();
}

void AchievementPageButton::AddMessageListener() {
    MissionClaimAllButton::AddMessageListener();
    AddListener(Event_Achievement_Click_Tap);
}

void AchievementPageButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MissionClaimAllButton::OnMessage(msgID, sender, data);
    // No flag is kept here as in the lists: the button looks at its state when its own tab is
    // clicked, and leaves the other occasions to its base.
    if (msgID == Event_Achievement_Click_Tap && IsTabOf(_kind, data)) UpdateButtonState();
}
