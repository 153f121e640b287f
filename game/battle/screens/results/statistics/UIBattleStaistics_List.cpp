/*
 * Builds the rows that compare two teams in one category. Members are paired by their position,
 * each with its share of its own team's total, and each row hands its two halves to the items that
 * draw them. The order of the members is taken as it stands, so any sorting has to be done before
 * SetListInfo is called.
 */
#include "game/battle/screens/results/statistics/UIBattleStaistics_List.h"

#include "engine/math/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

namespace {

using Category = Msg_BattleStaistics::StaisticsValueType;
using Team = Msg_BattleStaistics::TeamInfo;

Ref<Team::MemberInfo> MemberAt(const Ref<Team>& team, int index) {
    return team->Members.HasIndex(index) ? team->Members[index] : nullptr;
}

float ShareOf(const Ref<Team::MemberInfo>& member, const Ref<Team>& team, Category type) {
    float total = 0;
    for (const Ref<Team::MemberInfo>& each : team->Members) total += float(ValueOf(each, type));
    return float(ValueOf(member, type)) / (total == 0 ? 1 : total);
}

void ShowCharacter(const Ref<UICommonCharacterSlot>& slot, const Ref<Team::MemberInfo::IDInfo>& character) {
    if (character) slot->Set(character->Grade, GameUtil::GetCharacter_ResourceKey(character->ID));
    else slot->SetBlank();
}

} // namespace

int ValueOf(const Ref<Team::MemberInfo>& member, Category type) {
    // A missing member counts as 0 too, so neither the shares nor the sorting need a check of
    // their own.
    return member && member->Value.HasIndex(int(type)) ? member->Value[int(type)] : 0;
}

void UIBattleStaistics_List_Item::SetMemberInfo(const Ref<Team::MemberInfo>& info, float ratio, Category type) {
    GetGameObject()->SetActive(bool(info));
    if (!info) return;

    ShowCharacter(Member, info->Info);
    Member->SetDead(info->IsDead);
    ProgressBar->SetValue(ratio);
    // Each percentage is made whole on its own, so a team's column need not add up to exactly 100,
    // as with three equal shares.
    Percent->SetText(GameUtil::ToNumberText(ToInt(ratio * 100)) + "%");
    Value->SetText(GameUtil::ToNumberText(ValueOf(info, type)));
    // Every slot is switched on or off, so one left on by an earlier record disappears again.
    // Kills beyond the last slot are not shown.
    for (int index = 0; index < KillObject.Count(); ++index) {
        KillObject[index]->GetGameObject()->SetActive(info->KillInfos.HasIndex(index));
        if (info->KillInfos.HasIndex(index)) ShowCharacter(KillObject[index], info->KillInfos[index]);
    }
}

void UIBattleStaistict_List_ItemPare::UpdateInfo() {
    _info = _data.As<Info>();
    if (!_info) return;
    AllyMember->SetMemberInfo(_info->AllyMember, _info->AllyValueRatio, _info->Type);
    EnermyMember->SetMemberInfo(_info->EnermyMember, _info->EnermyValueRatio, _info->Type);
    Rank->SetText(std::to_string(_info->Rank) + TextManager::GetText("ui_ranking_suffix"));
}

void UIBattleStaistics_List::SetListInfo(const Ref<Team>& ally, const Ref<Team>& enemy, Category type) {
    List<Ref<UIBattleStaistict_List_ItemPare::Info>> rows;
    // Runs to the end of the longer team. With four allies against two enemies there are four
    // rows, and the last two hide their enemy side because MemberAt gives none.
    for (int index = 0; index < std::max(ally->Members.Count(), enemy->Members.Count()); ++index) {
        const auto row = New<UIBattleStaistict_List_ItemPare::Info>();
        row->AllyMember = MemberAt(ally, index);
        row->AllyValueRatio = ShareOf(row->AllyMember, ally, type);
        row->EnermyMember = MemberAt(enemy, index);
        row->EnermyValueRatio = ShareOf(row->EnermyMember, enemy, type);
        row->Type = type;
        // The rank is only the position counted from 1, so members with equal values still get
        // different ranks.
        row->Rank = index + 1;
        rows.Add(row);
    }
    CreateSlots(rows);
}

void UIBattleStaistics_List::CreateSlots(const List<Ref<UIBattleStaistict_List_ItemPare::Info>>& infos) {
    ScrollableMaxItemCount = _maxMemberCount;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIBattleStaistics_KillItem::SetPortrait(const String& resourceKey) {
    Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(resourceKey);
}
