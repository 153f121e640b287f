/*
 * The weekly reward list and its rows, for both arenas. The list depends on the arena for its
 * table, while an item goes by the type of the row it is given, so the group arena's item adds
 * nothing to its base.
 */
#pragma once

// What each grade of an arena is paid at the end of the week.

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class UICommonRewardSlot;

class UIPvP_WeeklyReward_List : public ArenaPart<UIListVertical> {
public:
    static constexpr float SlotStart_X = 241;
    static constexpr float SlotStart_Y = -53.1f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 109;
    static constexpr int ListLine = 1;

protected:
    void AwakeImpl() override;
};

class UIPvP_WeeklyReward_List_Item : public UIListItemBase {
public:
    Ref<Image> Image_Icon;
    Ref<Label> TMP_Name;
    // The grade's min_per as a percentage, or a text of its own for the grade of the first rank.
    Ref<Label> TMP_Section;
    Ref<UICommonRewardSlot> Slot1;
    Ref<UICommonRewardSlot> Slot2;

    void UpdateInfo() override;
};

class UIPvP3vs3_WeeklyReward_List : public GroupTwin<UIPvP_WeeklyReward_List> {};
class UIPvP3vs3_WeeklyReward_List_Item : public UIPvP_WeeklyReward_List_Item {};
