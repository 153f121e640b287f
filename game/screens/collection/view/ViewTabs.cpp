/*
 * Fills the two pages of the character view. The profile page copies cells of the character's
 * table row into labels. The skill page rebuilds its items for each character and then selects the
 * first by the same message that a click sends, so `ShowSkill` is the one place that fills in the
 * details. A skill with a card gets its description through a request whose callback writes the
 * label, and any other skill gives its text directly.
 */
#include "game/screens/collection/view/ViewTabs.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/ExplanationButtons.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

using ProfileType = UICollection_CharacterInfo_TapWindow01::ProfileType;

// `isKey` marks cells that hold a text key to look up; the others are shown as they stand. Rows
// may be reordered freely, because `line` picks the label: `BloodType` is 7 and so writes
// `ProfileTexts[7]`. That list needs ten labels in the order of the enum. Note the pairing of
// columns: `like2` feeds `Advantages`, while `like1` feeds `Favorite`.
constexpr struct {
    ProfileType line;
    String Table_Character::* column;
    bool isKey;
} ProfileLines[] = {
    {ProfileType::Age, &Table_Character::age, false},
    {ProfileType::Birthday, &Table_Character::brithday, false},
    {ProfileType::Height, &Table_Character::height, false},
    {ProfileType::Advantages, &Table_Character::like2, true},
    {ProfileType::Disadvantages, &Table_Character::dislike2, true},
    {ProfileType::Favorite, &Table_Character::like1, true},
    {ProfileType::Hate, &Table_Character::dislike1, true},
    {ProfileType::BloodType, &Table_Character::blood_groups, false},
    {ProfileType::Constellation, &Table_Character::star, true},
    {ProfileType::Weight, &Table_Character::weight, false},
};

// The order here is the order of the items on the page. Each of up to two active skills appears
// three times, at ranks 1 to 3, and the other kinds once at rank 0. A character with a passive,
// two actives and an awaken skill but no leader skill gets 1 + 6 + 1 = 8 items.
constexpr struct {
    Type_Skill kind;
    int position; // among the character's skills of that kind
    int rank;
} SkillItems[] = {
    {Type_Skill::Passive, 0, 0}, {Type_Skill::Leader, 0, 0}, {Type_Skill::Active, 0, 1},
    {Type_Skill::Active, 0, 2},  {Type_Skill::Active, 0, 3}, {Type_Skill::Active, 1, 1},
    {Type_Skill::Active, 1, 2},  {Type_Skill::Active, 1, 3}, {Type_Skill::Awaken, 0, 0},
};

} // namespace

void UICollection_CharacterInfo_TapWindow01::OnCharacter() {
    AffiliationIcon->Sprite = SpriteOfStep(AffiliationImages, int(_currentZovurari->AffiliationType()));
    Name->SetText(_currentZovurari->Name());
    Story->SetText(_currentZovurari->CharacterStory());
    for (const auto& [line, column, isKey] : ProfileLines) {
        const String cell = (*_currentZovurari->TableData).*column;
        ProfileTexts[int(line)]->SetText(isKey ? TextManager::GetText(cell) : cell);
    }
    // Keeps the scroll position of the previous character's story from carrying over.
    StoryScroll->SetVerticalPosition(1);
}

void UICollection_CharacterInfo_SkillListItem::OnClickImpl() {
    // The item does not mark itself as selected, since the page must also clear the mark on the
    // others.
    SendMessage(Event_CollectionCharacterInfo_OnClick_Skill, this);
}

void UICollection_CharacterInfo_TapWindow02::AddMessageListener() {
    CollectionView::AddMessageListener();
    AddListener(Event_CollectionCharacterInfo_OnClick_Skill);
}

void UICollection_CharacterInfo_TapWindow02::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CollectionView::OnMessage(msgID, sender, data);
    // The type of the data picks out the message here: a character message carries no list item
    // and falls through.
    if (const auto item = data.As<UICollection_CharacterInfo_SkillListItem>()) ShowSkill(item);
}

void UICollection_CharacterInfo_TapWindow02::OnCharacter() {
    // The objects and the list go together, or `ShowSkill` would still walk over items that have
    // been destroyed.
    SkillItemContent->DestroyChildren();
    _skillItems.Clear();
    for (const auto& [kind, position, rank] : SkillItems)
        if (const auto skills = _currentZovurari->GetSkillDataByType(kind); skills.HasIndex(position))
            CreateItem(skills[position], rank);
    // `First` needs an item, so a character with no listed skill selects nothing.
    if (!_skillItems.IsEmpty()) SendMessageImmediate(Event_CollectionCharacterInfo_OnClick_Skill, _skillItems.First());
    SkillScroll->SetHorizontalPosition(0);
}

void UICollection_CharacterInfo_TapWindow02::CreateItem(const Ref<Data_Skill>& skill, int rank) {
    // The level is raised on a copy, so that looking at a skill here does not change the level of
    // the character's own.
    const Ref<Data_Skill> mastered = skill->Copy();
    mastered->SetLevel(GameDefine::Zovurari_MaxSkillLevel);
    _skillItems.Add(Instantiate<UICollection_CharacterInfo_SkillListItem>(SkillListItemObject, SkillItemContent));
    _skillItems.Last()->Set(mastered, rank);
}

void UICollection_CharacterInfo_TapWindow02::ShowSkill(const Ref<UICollection_CharacterInfo_SkillListItem>& item) {
    const Ref<Data_Skill> skill = item->SkillData();
    SkillName->SetText(skill->Name());
    Button_Condition->SetConditionInfo(Table_Manager::Instance()->GetData<Table_Skill_info>(skill->ID()));
    // A card's text is blanked before it is asked for. Otherwise the previous skill's description
    // would stay until the answer, or for good when `AskForDescription` finds nothing to ask.
    SkillInfo->SetText(item->HasCard() ? "" : skill->Explication());
    if (item->HasCard()) AskForDescription(skill, item->Rank());
    // Visits all items, so the mark leaves the old one as it reaches the new.
    for (const auto& each : _skillItems) each->SetSelection(each == item);
}

void UICollection_CharacterInfo_TapWindow02::AskForDescription(const Ref<Data_Skill>& skill, int rank) {
    const auto request = Msg_BattleGetSkillValue::For(skill, rank);
    if (!request->SkillExplicationInfo) return;
    // Set before sending, so that the callback is in place whenever the receiver answers.
    request->Callback = {SkillInfo, &Label::SetText};
    SendMessage(Call_Info_GetSkillValue, request);
}
