#pragma once

#include "engine/math/Color.h"
#include "game/ui/controls/UIToggleButtonBase.h"
#include "game/ui/lists/UIListHorizontal.h"

// The small views on the sheet before a battle.

class Data_Character_Monster;
class Data_Character_Zovurari;
class Data_Team_Zovurari;
class Image;
class Label;
class Sprite;
class UICommonRewardSlot;
class UICommonSDImage;

/// The index of the player's next team, or with -1 the one before, round and round.
int StepTeamIndex(const Ref<Data_User>& user, int index, int step);

/// One member of a team, as a figure with its marks.
class UIPhantomTower_CharacterInfo : public UIBase {
public:
    int Index = 0; // the slot
    Ref<Image> Grade;
    Ref<Image> Leader;
    Ref<Image> Badge; // of the awakening
    List<Ref<Sprite>> GradeMark;
    List<Ref<Sprite>> Sprites_Badge;
    Ref<Label> Level;
    List<Ref<GameObject>> Stars;
    Ref<UICommonSDImage> Character;

    /// A card for each slot; those of empty slots are hidden.
    static void ShowTeam(const List<Ref<UIPhantomTower_CharacterInfo>>& cards, const Ref<Data_Team_Zovurari>& team);

    void SetCharacterInfo(const Ref<Data_Character_Zovurari>& character, int index, bool isLeader);
};

/// One kind of monster and how many of it there are. A tap tells more.
class UIReadyBattle_EnermySlot : public UIButtonBase {
public:
    Ref<Label> Level;
    Ref<Label> Count;
    Ref<GameObject> Boss;
    Ref<Image> Portrait;
    Ref<Image> Frame;
    List<Ref<Sprite>> FramSprites; // for the boss, and for the others

    void SetSlot(const Ref<Data_Character_Monster>& monster, int count, bool isBoss);

protected:
    void OnClickImpl() override;

private:
    Ref<Data_Character_Monster> _info;
};

/// Something that can drop, without a count.
class UIReadyBattle_List_ItemReward : public UIListItemBase {
public:
    class ItemIfo : public Object {
    public:
        int ItemID = 0;
        int ItemType = 0; // an `ID_Currency`
    };

    Ref<UICommonRewardSlot> Slot;

    /// For one that stands outside a list.
    void SetReward(int itemType, int itemID);
    void UpdateInfo() override;

private:
    Ref<ItemIfo> info;
};

/// The same in two rows that scroll.
class UIReadyBattle_ListReward : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 35.1f;
    static constexpr float SlotStart_Y = -38.1f;
    static constexpr float SlotSpace_X = 72.2f;
    static constexpr float SlotSpace_Y = 72.6f;
    static constexpr int ListLine = 2;

    void CreateSlots(const List<Ref<UIReadyBattle_List_ItemReward::ItemIfo>>& infos);
};

/// One of the two toggles that say whether the battle is to repeat itself.
class UIReadyBattle_ToggleButton_Loop : public UIToggleButtonBase {
public:
    bool On = false; // what this one stands for
    Ref<Label> ToggleText;
    Color EnableTextColor;
    Color DisableTextColor;

protected:
    void AwakeImpl() override;
    void OnClickToCheckImpl() override;
    void OnClickToUnCheckImpl() override;
};
