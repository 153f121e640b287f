#pragma once

#include "game/screens/characters/upgrade/UpgradeTab.h"

// The page of rebirth, where a spare copy of a character raises its base stats.

class Image;
class Label;
class Sprite;
class Table_Breaking_limits;
class UICommonCharacterSlot;
class UICommonRewardSlot;
class UIMaterialString;

class UICharacterInfo_Upgrade_RebirthStat : public Component {
public:
    Ref<Image> StatIcon;
    Ref<Label> StatName;
    Ref<Label> PrevStatValue;
    Ref<Label> NextStatValue;
    List<Ref<Sprite>> StatIcons;

    void Set(Type_Attribution Attribution, int prevStatValue, int nextStatValue);
};

class UICharacterInfo_Upgrade_Rebirth : public UpgradeTab {
public:
    static constexpr int NeedCount = 1;

    Ref<Label> RebirthNotice;
    Ref<GameObject> RebirthNoticeBox;
    Ref<UICommonCharacterSlot> PreCharacter;
    Ref<UICommonCharacterSlot> NextCharacter;
    Ref<UICommonCharacterSlot> MaxCharacter;
    Ref<UICommonRewardSlot> Material;
    Ref<UIMaterialString> MaterialCount;
    List<Ref<UICharacterInfo_Upgrade_RebirthStat>> Stats;
    Ref<GameObject> Normal; // while a rebirth is left
    Ref<GameObject> Max;    // after the last

    /// The flat bonuses of all rebirths up to that one.
    static int GetBonusStat(int checkRebirth, int checkGrade, Type_Attribution checkAttribution);
    static Ref<Table_Breaking_limits> FindStep(const Ref<Data_Character_Zovurari>& character, int rebirth);
    static String DescribeStep(const Ref<Table_Breaking_limits>& step);
    /// The base stats before and after that rebirth. Without its row the lines stay as they are.
    static void ShowStats(const List<Ref<UICharacterInfo_Upgrade_RebirthStat>>& lines,
                          const Ref<Data_Character_Zovurari>& character, int rebirth);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;

private:
    void UpdateTexts();
};

class UICharacterInfo_Upgrade_Button_Rebirth : public CharacterButton {
public:
    Ref<GameObject> Disable;

protected:
    void OnClickImpl() override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_Rebirth_Button_Info : public CharacterButton {
protected:
    void OnClickImpl() override;
};
