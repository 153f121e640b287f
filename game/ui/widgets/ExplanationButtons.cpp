/*
 * Opens the help at a page that tabs can change, or a skill's conditions, passing the page or the
 * skill along as the popup's argument.
 */
#include "game/ui/widgets/ExplanationButtons.h"

#include "engine/scene/GameObject.h"
#include "game/tables/SkillTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

void UICommonHelpButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(MessageID::Call_Help_Index_Change);
}

void UICommonHelpButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Call_Help_Index_Change) return;
    const auto tab = sender.As<Component>();
    // A sender that is no component has no window to compare and is accepted. Data that is not an
    // int leaves the page as it was.
    const bool isFromOwnWindow =
        !tab || tab->GetComponentInParent<UIWindowBase>() == GetComponentInParent<UIWindowBase>();
    if (isFromOwnWindow) HelpIndex = data.As<int>().value_or(HelpIndex); // the windows below hear it too
}

void UICommonHelpButton::OnClickImpl() {
    SendMessage(MessageID::Call_Corvane_Event, "open_assist");
    OpenPopup(WindowUIName::Help, {{MessageID::Event_Help_Tab_Change, HelpIndex}});
}

void UICommonAbnormalStateButton::SetConditionInfo(const Ref<Table_Skill_info>& table) {
    _info = table;
    GetGameObject()->SetActive(HasConditions());
}

void UICommonAbnormalStateButton::OnClickImpl() {
    // Asked again because a button that has not been given a skill yet is not hidden by
    // SetConditionInfo.
    if (HasConditions()) OpenPopup(WindowUIName::AbnormalState, {{MessageID::Event_Show_Skill_Condition_Info, _info}});
}

bool UICommonAbnormalStateButton::HasConditions() const {
    return _info && !_info->skill_condition_expl.IsEmpty();
}
