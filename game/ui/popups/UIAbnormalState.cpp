/*
 * Shows the condition texts of one skill in a set of label slots. A message brings the skill,
 * which is kept in `_info`; its string of text keys is split and spread over the slots, and then
 * the popup asks to be moved in front.
 */
#include "game/ui/popups/UIAbnormalState.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/tables/SkillTables.h"

void UIAbnormalState_Slot::SetCondition(const String& text) {
    ConditionLabel->SetText(TextManager::GetText(text));
}

void UIAbnormalState::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Show_Skill_Condition_Info);
}

void UIAbnormalState::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto skill = data.As<Table_Skill_info>();
    if (msgID != MessageID::Event_Show_Skill_Condition_Info || !skill) return;
    _info = skill;
    SetSkillInfo();
}

void UIAbnormalState::SetSkillInfo() {
    const List<String> keys = Strings::Split(_info->skill_condition_expl, "#");
    // Ends with the shorter list: "a#b#c" and two slots show a and b.
    for (int line = 0; line < std::min(keys.Count(), Slots.Count()); ++line) {
        Slots[line]->GetGameObject()->SetActive(true);
        Slots[line]->SetCondition(keys[line]);
    }
    SendMessage(MessageID::Call_Popup_ToPopuppCanvas, GetTransform());
}
