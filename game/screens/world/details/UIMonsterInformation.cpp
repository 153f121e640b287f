/*
 * Shows one monster with its abilities and skills, and the text of the skill selected.
 * `ShowMonster` fills the panel and the slots, then sends the same message as a click on the first
 * card, so that the first selection and later ones both go through `Select`. `OnMessage` tells its
 * two messages apart by the type of their data.
 */
#include "game/screens/world/details/UIMonsterInformation.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/ExplanationButtons.h"

using enum MessageID;

namespace {

void Fill(const List<Ref<UIMonsterInfomationSkill>>& slots, int index, const Ref<Data_Skill>& skill, int rank) {
    // Skills beyond the last slot are dropped here, so callers can count on without checking.
    if (!slots.HasIndex(index)) return;
    slots[index]->GetGameObject()->SetActive(true);
    slots[index]->Set(skill, rank);
}

} // namespace

void UIMonsterInfomationSkill::OnClickImpl() {
    // The slot sends itself, which lets the panel both read its skill and mark it as selected.
    SendMessage(Event_MonsterInfomation_OnClick_Skill, this);
}

void UIMonsterInformation::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_MonsterInfomation_SetInfo, Event_MonsterInfomation_OnClick_Skill});
}

void UIMonsterInformation::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto monster = data.As<Data_Character_Monster>()) ShowMonster(monster);
    if (const auto slot = data.As<UIMonsterInfomationSkill>()) Select(slot);
}

void UIMonsterInformation::ShowMonster(const Ref<Data_Character_Monster>& monster) {
    _currentMonsterData = monster;
    // Goes out at once and ahead of the rest, before the selection at the end of `ShowSkills`
    // leads to a request for skill values.
    SendMessageImmediate(Call_Info_SetCharcterSkillValue, monster);
    MonsterName->SetText(monster->Name());
    MonsterLevel->SetText(FormatValue(monster->Level));
    MonsterImage->Sprite = ResourceLoad::GetCharacterPotraitImage(monster->ResourceKey());
    Hp->SetText(GameUtil::ToNumberText(monster->GetUIStat(Type_Attribution::HP)));
    AttackAbility->SetText(GameUtil::ToNumberText(monster->AttackAbility_UI()));
    DefenceAbility->SetText(GameUtil::ToNumberText(monster->DefenceAbility_UI()));
    CriticalAbility->SetText(GameUtil::ToNumberText(monster->CriticalAbility_UI()));
    ShowSkills();
}

void UIMonsterInformation::ShowSkills() {
    // Hides what an earlier monster used, because `Fill` only ever switches slots on.
    for (const auto& slots : {ActiveSkills, PassiveSkills})
        for (const auto& slot : slots) slot->GetGameObject()->SetActive(false);

    // One counter runs through all the cards. If the highest rank were 3, two active skills would
    // take places 0 to 5 and the awakening place 6.
    int cards = 0;
    for (const auto& skill : _currentMonsterData->GetSkillDataByType(Type_Skill::Active))
        for (int rank = 1; rank <= GameDefine::InGame_Card_MaxCardRank; ++rank) SetActiveSkill(skill, rank, cards++);
    const auto awakenings = _currentMonsterData->GetSkillDataByType(Type_Skill::Awaken);
    // Just the first awakening is shown, with rank 0, which lies outside the card ranks that start
    // at 1.
    if (!awakenings.IsEmpty()) SetActiveSkill(awakenings.First(), 0, cards++);

    int icons = 0;
    for (const auto& skill : _currentMonsterData->GetSkillDataByType(Type_Skill::Passive))
        SetPassiveSkill(skill, icons++);
    // Place 0 is filled whenever there is a card: with the first active skill at rank 1, or else
    // with the awakening. A monster without cards gets no selection from here.
    if (cards > 0) SendMessage(Event_MonsterInfomation_OnClick_Skill, ActiveSkills.First());
}

void UIMonsterInformation::SetActiveSkill(const Ref<Data_Skill>& skill, int rank, int index) {
    Fill(ActiveSkills, index, skill, rank);
}

void UIMonsterInformation::SetPassiveSkill(const Ref<Data_Skill>& skill, int index) {
    Fill(PassiveSkills, index, skill, 0);
}

void UIMonsterInformation::Select(const Ref<UIMonsterInfomationSkill>& slot) {
    const Ref<Data_Skill> skill = slot->SkillData();
    // A slot that has not been given a skill cannot be selected.
    if (!skill) return;
    Describe(slot);
    SkillName->SetText(skill->Name());
    SkillType->SetText(GameUtil::GetSkillTypeName(skill->Type));
    // Slots of both lists are told, not just the chosen one, so that choosing a passive skill also
    // clears the mark on a card.
    for (const auto& slots : {ActiveSkills, PassiveSkills})
        for (const auto& other : slots) other->SetSelection(other == slot);
    Button_Condition->SetConditionInfo(Table_Manager::Instance()->GetData<Table_Skill_info>(skill->ID()));
}

void UIMonsterInformation::Describe(const Ref<SkillChoice>& slot) {
    // A skill without a card has its text ready; the others need values worked out for their rank.
    if (!slot->HasCard()) return SkillInfo->SetText(slot->SkillData()->Explication());
    const auto request = Msg_BattleGetSkillValue::For(slot->SkillData(), slot->Rank());
    if (!request->SkillExplicationInfo) return;
    // The answer goes straight into the label, so the callback has to be in place before the
    // request is sent.
    request->Callback = {SkillInfo, &Label::SetText};
    SendMessage(Call_Info_GetSkillValue, request);
}
