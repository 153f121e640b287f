/*
 * Fills the detail window once the fighter is announced. The window itself switches the skill list
 * and the side of the conditions, while each panel hears the same message on its own and passes
 * the fighter to its Fill. The character panel writes level, name, health and stats, and shows
 * beside each stat what the battle has changed.
 */
#include "game/battle/screens/detail/UIBattleDetailInfo.h"

#include "engine/ui/Label.h"
#include "game/battle/screens/bars/UIBattleHpBar.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/core/GameUtil.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character.h"

void UIBattleDetailInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_BattleDetail_SelectionCharacter);
}

void UIBattleDetailInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto character = data.As<BattleCharacter>();
    if (!character) return;
    // The skill list follows the fighter's type, but the side of the conditions below follows its
    // group. The two are decided separately.
    const bool hero = bool(character.As<BattleCharacterZovurari>());
    ZovurariSkill->SetActive(hero);
    MonsterSkill->SetActive(!hero);

    const bool players = character->GroupID == CharacterGroupID::Ally;
    for (const Ref<GameObject>& part : {RightCondition, LeftFx}) part->SetActive(players);
    for (const Ref<GameObject>& part : {LeftCondition, RightFx}) part->SetActive(!players);
}

void UIBattleDetailInfo_Panel::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_BattleDetail_SelectionCharacter);
}

void UIBattleDetailInfo_Panel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Payloads that are not a fighter are ignored here, so derived panels can listen for further
    // messages and handle them in their own OnMessage.
    if (const auto character = data.As<BattleCharacter>()) Fill(character);
}

void UIBattleDetailInfo_Panel::Fill(const Ref<BattleCharacter>&) {}

void UIBattleDetailInfo_Character::Fill(const Ref<BattleCharacter>& character) {
    const Ref<Data_Character> data = character->Data;
    Level->SetText(fmt::format("Lv{}", data->Level));
    Name->SetText(data->Name());
    CurHp->SetText(GameUtil::NumberToText(data->CurrentHp));
    // The health level serves directly as the index, so HpColors needs a colour for each level
    // that LevelOf can return, in the same order.
    CurHp->SetColor(HpColors[UIBattleHpBar::LevelOf(character->CurrentHpRate())]);
    MaxHp->SetText("/" + GameUtil::NumberToText(data->MaxHp()));
    SetValue(AttackAbility, AttackAbility_Add, data->AttackAbility_UI(), data->AttackAbility_Current());
    SetValue(DefenceAbility, DefenceAbility_Add, data->DefenceAbility_UI(), data->DefenceAbility_Current());
    SetValue(CriticalAbility, CriticalAbility_Add, data->CriticalAbility_UI(), data->CriticalAbility_Current());

    using Analytics = GameAnalyticsManager;
    const bool players = character->GroupID == CharacterGroupID::Ally;
    // Sent on each Fill, so every announcement of a fighter to this panel counts once, separately
    // for allies and enemies.
    Analytics::Instance()->DesignEvent(Analytics::Event1::Battle,
                                       players ? Analytics::Event2::DetailAlly : Analytics::Event2::DetailEnemy, "On");
}

// Shows the base value and, beside it, the difference to the current one. A value of 120 that now
// stands at 150 gives "+30" in green, and one at 100 gives a difference of -20 in red. With no
// difference the second label is emptied, which removes an earlier number.
void UIBattleDetailInfo_Character::SetValue(const Ref<Label>& valueText, const Ref<Label>& addedText, int value,
                                            int currentValue) {
    valueText->SetText(GameUtil::NumberToText(value));
    const int added = currentValue - value;
    if (added == 0) return addedText->SetText("");
    addedText->SetText(String(added > 0 ? "+" : "") + GameUtil::NumberToText(added));
    addedText->SetColor(added > 0 ? GreenColor : RedColor);
}
