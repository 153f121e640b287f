#pragma once

#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class UICommonCharacterSlot;
class UIProgressBarBase;

/// 0 for what a record lacks.
int ValueOf(const Ref<Msg_BattleStaistics::TeamInfo::MemberInfo>& member, Msg_BattleStaistics::StaisticsValueType type);

/// One side of a row: a member, its share of the team's total, and whom it has felled.
class UIBattleStaistics_List_Item : public MessageListener {
public:
    List<Ref<UICommonCharacterSlot>> KillObject;
    Ref<UICommonCharacterSlot> Member;
    Ref<UIProgressBarBase> ProgressBar;
    Ref<Label> Percent;
    Ref<Label> Value;

    /// None hides the side.
    void SetMemberInfo(const Ref<Msg_BattleStaistics::TeamInfo::MemberInfo>& info, float ratio,
                       Msg_BattleStaistics::StaisticsValueType type);
};

/// The two members that hold the same rank in their teams.
class UIBattleStaistict_List_ItemPare : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Msg_BattleStaistics::TeamInfo::MemberInfo> AllyMember;
        float AllyValueRatio = 0;
        Ref<Msg_BattleStaistics::TeamInfo::MemberInfo> EnermyMember;
        float EnermyValueRatio = 0;
        Msg_BattleStaistics::StaisticsValueType Type = Msg_BattleStaistics::StaisticsValueType::Hit;
        int Rank = 0; // from 1
    };

    Ref<Label> Rank;
    Ref<UIBattleStaistics_List_Item> AllyMember;
    Ref<UIBattleStaistics_List_Item> EnermyMember;

    void UpdateInfo() override;

private:
    Ref<Info> _info;
};

class UIBattleStaistics_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 471.2f;
    static constexpr float SlotStart_Y = -36.4f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 71;
    static constexpr int ListLine = 1;

    /// Pairs the members in the order in which they stand.
    void SetListInfo(const Ref<Msg_BattleStaistics::TeamInfo>& ally, const Ref<Msg_BattleStaistics::TeamInfo>& enemy,
                     Msg_BattleStaistics::StaisticsValueType type);
    void CreateSlots(const List<Ref<UIBattleStaistict_List_ItemPare::Info>>& infos);

private:
    static constexpr int _maxMemberCount = 4; // that are seen without scrolling
};

/// A felled character as a bare portrait.
class UIBattleStaistics_KillItem : public MessageListener {
public:
    Ref<Image> Portrait;

    void SetPortrait(const String& resourceKey);
};
