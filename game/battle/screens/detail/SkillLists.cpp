/*
 * Builds the list of a fighter's skills and explains the chosen one. A hero's or a monster's Fill
 * creates the items kind by kind and then selects the first through the same message that a tap
 * sends. Select writes the name, type and condition button at once. The explanation of an item
 * with a card is requested by message and reaches the label through a callback, while other items
 * show their fixed text.
 */
#include "game/battle/screens/detail/SkillLists.h"

#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/ExplanationButtons.h"

void UIBattleDetailInfo_SkillListItem::OnClickImpl() {
    SendMessage(MessageID::Event_BattleDetail_OnClick_Skill, this);
}

void UIBattleDetailInfo_SkillList::AddMessageListener() {
    UIBattleDetailInfo_Panel::AddMessageListener();
    AddListener(MessageID::Event_BattleDetail_OnClick_Skill);
}

void UIBattleDetailInfo_SkillList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleDetailInfo_Panel::OnMessage(msgID, sender, data);
    // Taps are heard by every skill list, so only the list that holds the item reacts. Messages
    // with other payloads fail the same test.
    if (const auto item = data.As<UIBattleDetailInfo_SkillListItem>(); _skillItems.Contains(item)) Select(item);
}

void UIBattleDetailInfo_SkillList::CreateItem(const Ref<Data_Skill>& skillData, int rank) {
    _skillItems.Add(Instantiate<UIBattleDetailInfo_SkillListItem>(GetItemTemplate(), Content));
    _skillItems.Last()->Set(skillData, rank);
}

// Active skills ignore the given rank and get one item for each rank from 1 up. With a highest
// rank of 3, two active skills would make six items.
void UIBattleDetailInfo_SkillList::CreateItems(const Ref<BattleCharacter>& character, Type_Skill type, int rank) {
    for (const Ref<Data_Skill>& skill : character->Data->GetSkillDataByType(type)) {
        if (type != Type_Skill::Active) CreateItem(skill, rank);
        else
            for (int each = 1; each <= GameDefine::InGame_Card_MaxCardRank; ++each) CreateItem(skill, each);
    }
}

void UIBattleDetailInfo_SkillList::SelectFirst() {
    // Going through the message keeps the first selection on the same path as a tap. A fighter
    // without items selects nothing.
    if (!_skillItems.IsEmpty()) SendMessage(MessageID::Event_BattleDetail_OnClick_Skill, _skillItems.First());
}

void UIBattleDetailInfo_SkillList::Select(const Ref<UIBattleDetailInfo_SkillListItem>& item) {
    const Ref<Data_Skill> skill = item->SkillData();
    SkillName->SetText(skill->Name());
    SkillType->SetText(GameUtil::GetSkillTypeName(skill->Type));
    SkillTypeBorder->SetActive(true);
    Button_Condition->SetConditionInfo(Table_Manager::Instance()->GetData<Table_Skill_info>(skill->ID()));
    // Runs over all items, so that choosing one also clears the one chosen before.
    for (const auto& other : _skillItems) other->SetSelection(other == item);
    if (!item->HasCard()) return SkillInfo->SetText(skill->Explication());

    SkillInfo->SetText(""); // it holds another skill's text, and there may be no answer
    const auto request = Msg_BattleGetSkillValue::For(skill, item->Rank());
    request->Callback = {SkillInfo, &Label::SetText};
    // Without explanation info nothing is asked, and the label stays empty.
    if (request->SkillExplicationInfo) AskForValues(request);
}

Template UIBattleDetailInfo_SkillList::GetItemTemplate() const {
    return nullptr;
}

void UIBattleDetailInfo_SkillList::AskForValues(const Ref<Msg_BattleGetSkillValue>& request) {
    SendMessage(MessageID::Call_Info_GetSkillValue, request);
}

void UIBattleDetailInfo_ZovurariSkillList::Fill(const Ref<BattleCharacter>& character) {
    const auto hero = character.As<BattleCharacterZovurari>();
    if (!hero) return;
    // Must be set before SelectFirst, because the selection can lead to AskForValues, which reads
    // the attack from this fighter.
    _selectedCharacter = hero;
    if (hero->Data_Zovurari->IsEnableAbility(Type_OpenAbility_Awake::PassiveSkill))
        CreateItems(hero, Type_Skill::Passive);
    if (hero->EnableLeaderSkill()) CreateItems(hero, Type_Skill::Leader);
    CreateItems(hero, Type_Skill::Active);
    CreateItems(hero, Type_Skill::Awaken);
    SelectFirst();
}

Template UIBattleDetailInfo_ZovurariSkillList::GetItemTemplate() const {
    return ZovurariSkillListItem;
}

void UIBattleDetailInfo_ZovurariSkillList::AskForValues(const Ref<Msg_BattleGetSkillValue>& request) {
    // For heroes the request also carries the fighter's current attack and goes out as the in-game
    // message instead of the base's one.
    request->Attack = _selectedCharacter->Data->GetCurrentStat(Type_Attribution::Attack);
    SendMessage(MessageID::Call_Info_GetInGameSkillValue, request);
}

void UIBattleDetailInfo_MonsterSkillList::Fill(const Ref<BattleCharacter>& character) {
    // The type test keeps this list empty for heroes, just as the hero list stays empty for
    // monsters.
    if (!character.As<BattleCharacterMonster>()) return;
    CreateItems(character, Type_Skill::Passive, 1);
    CreateItems(character, Type_Skill::Active);
    CreateItems(character, Type_Skill::Awaken);
    SelectFirst();
    // With the default limit, 11 items leave scrolling off and 12 turn it on.
    ScrollView->SetEnabled(_skillItems.Count() >= ScrollEnableCount);
    ScrollView->SetHorizontalPosition(0);
}

Template UIBattleDetailInfo_MonsterSkillList::GetItemTemplate() const {
    return MonsterSkillListItem;
}
