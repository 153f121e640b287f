/*
 * Fills the page of figures from the current character: its stats are brought up to date, then the
 * labels and the lines for single attributes are written.
 */
#include "game/screens/characters/info/UICharacterInfo_Stat.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/ui/widgets/Pictures.h"

void UICharacterInfo_Stat_Slot::Set(const Ref<Data_Character_Zovurari>& zovurariData) {
    // `Stat` picks both the figure and the way it is written.
    StatValue->SetText(GameUtil::ToStatValueString(Stat, zovurariData->GetUIStat(Stat), true));
}

void UICharacterInfo_Stat::UpdateInfo() {
    Data_Character_Zovurari& character = *_currentZovurari;
    // Must stay ahead of the reads below, or they could show figures from before the latest
    // change.
    character.UpdateStat();
    Name->SetText(character.Name());
    Level->SetText(FormatValue(character.Level));
    Power->SetText(GameUtil::ToPowerText(character.Power));
    ShowSprite(AffiliationIcon, ResourceLoad::GetIcon(character.Icon_Faction()));
    AttackAbility->SetText(GameUtil::ToNumberText(character.AttackAbility_UI()));
    DefenceAbility->SetText(GameUtil::ToNumberText(character.DefenceAbility_UI()));
    CriticalAbility->SetText(GameUtil::ToNumberText(character.CriticalAbility_UI()));

    // Searched for once at most; lines that were assigned beforehand are kept.
    if (Stats.IsEmpty()) Stats = GetComponentsInChildren<UICharacterInfo_Stat_Slot>();
    for (const auto& line : Stats) line->Set(_currentZovurari);
}
