/*
 * Fills the skill dialog from one Data_Skill: title and name, then the card with its level, then
 * the group of slots that matches the skill's type. Passive and leader skills put their
 * explanation into a slot at once, while active and awakened ones send requests whose answers
 * write into the labels later. The base class shows the dialog last, so it can appear before those
 * values have arrived.
 */
#include "game/ui/dialogs/PopupDialog_SkillDetailView.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/content/ResourceLoad.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/ExplanationButtons.h"
#include "game/ui/widgets/Pictures.h"

void PopupDialog_SkillDetailView_SkillSlot::Set(const Ref<Data_Skill>& skillData, int rank, bool levelUpInfo,
                                                bool onlyMaxLevelInfo) {
    const Type_Skill type = skillData->Type;
    if (type == Type_Skill::Passive && PassiveIcon)
        ShowSprite(PassiveIcon, ResourceLoad::GetSkillImage(skillData->Image_IconName()));
    // Passive and leader skills have one fixed explanation, so they use the left label alone and
    // need neither rank nor level.
    if (type != Type_Skill::Passive && type != Type_Skill::Leader)
        ShowCardSkill(skillData, rank, levelUpInfo, onlyMaxLevelInfo);
    else if (LeftSkillInfo) LeftSkillInfo->SetText(skillData->Explication());

    Button_Condition->SetConditionInfo(Table_Manager::Instance()->GetData<Table_Skill_info>(skillData->ID()));
    Show();
}

void PopupDialog_SkillDetailView_SkillSlot::ShowCardSkill(const Ref<Data_Skill>& skill, int rank, bool levelUpInfo,
                                                          bool onlyMaxLevelInfo) {
    // The right label is switched together with the icon, so in a slot without NextIcon its object
    // keeps whatever state it had.
    if (NextIcon) {
        NextIcon->SetActive(!onlyMaxLevelInfo);
        if (RightSkillInfo) RightSkillInfo->GetGameObject()->SetActive(!onlyMaxLevelInfo);
    }
    if (CardMark) CardMark->Sprite = ResourceLoad::GetIcon(skill->GetSkillTypeIconName(rank));

    // At skill level 5 the pair is 4 and 5 by default, 5 and 6 with `levelUpInfo`, and 5 and 5
    // with `onlyMaxLevelInfo`, which wins if both are set.
    const int leftLevel = onlyMaxLevelInfo || levelUpInfo ? skill->Level : skill->Level - 1;
    // Sent immediately so that the character is known before either request for a value goes out.
    SendMessageImmediate(MessageID::Call_Info_SetCharcterSkillValue_ID, skill->CharacterID);
    AskForText(LeftSkillInfo, skill, rank, leftLevel);
    AskForText(RightSkillInfo, skill, rank, onlyMaxLevelInfo ? leftLevel : leftLevel + 1);
}

void PopupDialog_SkillDetailView_SkillSlot::AskForText(const Ref<Label>& label, const Ref<Data_Skill>& skill, int rank,
                                                       int level) {
    if (!label) return;
    label->SetText(""); // it holds another skill's text, and there may be no answer
    // A new request for each label keeps the two levels and their callbacks apart, whichever
    // answer comes first.
    const auto request = Msg_BattleGetSkillValue::For(skill, rank);
    request->SkillLevel = level;
    request->Callback = {label, &Label::SetText};
    SendMessage(MessageID::Call_Info_GetSkillValue, request);
}

void PopupDialog_SkillDetailView::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({OkButton});
}

void PopupDialog_SkillDetailView::Show(const String& title, const String& yesText, const Ref<Data_Skill>& skillData,
                                       bool levelUpInfo, bool onlyMaxLevelInfo, const PopupResult& callBack) {
    _callBack = callBack;
    Title->SetText(title);
    SkillName->SetText(skillData->Name());
    ShowCard(skillData);

    // A type without a group skips this block, which leaves the groups as they were.
    if (const Ref<GameObject> shown = GroupOf(skillData->Type)) {
        for (const Ref<GameObject>& group : {ActiveSkill, AwakenSkill, PassiveSkill, LeaderSkill})
            group->SetActive(group == shown);
        // Ranks count from 1 and children from 0, so three children under ActiveSkill show ranks 1
        // to 3. The other groups use just their first child, at rank 1.
        const int ranks = shown == ActiveSkill ? shown->GetChildCount() : 1;
        for (int rank = 1; rank <= ranks; ++rank) {
            const auto slot = shown->GetChild(rank - 1)->GetComponent<PopupDialog_SkillDetailView_SkillSlot>();
            slot->Set(skillData, rank, levelUpInfo, onlyMaxLevelInfo);
        }
    }
    PopupDialogBase::Show();
}

Ref<GameObject> PopupDialog_SkillDetailView::GroupOf(Type_Skill type) const {
    switch (type) {
    case Type_Skill::Active: return ActiveSkill;
    case Type_Skill::Awaken: return AwakenSkill;
    case Type_Skill::Leader: return LeaderSkill;
    case Type_Skill::Passive: return PassiveSkill;
    }
    return nullptr;
}

void PopupDialog_SkillDetailView::ShowCard(const Ref<Data_Skill>& skill) {
    // Cleared before the early returns, so a skill without a card, or a dialog without SkillCard,
    // does not keep the level of the skill shown before.
    SkillLevel->SetText("");
    if (!SkillCard) return;
    const bool hasCard = skill->Type == Type_Skill::Active || skill->Type == Type_Skill::Awaken;
    SkillCard->GetGameObject()->SetActive(hasCard);
    if (!hasCard) return;

    // A card made only for this view, since UISkillCard takes a Data_Card and not a bare skill.
    const auto card = New<Data_Card>(nullptr, skill);
    card->Rank = 1;
    SkillCard->Set(card, false);
    SkillCard->SetEnable(true);
    SkillCard->SetButtonEnable(false);
    SkillCard->SetOnlyViewer(true);
    SkillLevel->SetText(skill->IsMaxLevel() ? "Lv. Max" : Format("Lv.{0}", skill->Level));
}
