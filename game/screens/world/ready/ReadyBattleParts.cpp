/*
 * Draws the small pieces of the sheet before a battle: team cards, monster slots, possible rewards
 * and the toggles for repeating. The pieces get their data from the sheet that owns them and keep
 * little of their own; a monster slot remembers its monster to open the popup on a tap. The two
 * loop toggles share one flag in UIStateInfoManager, which the checked one writes.
 */
#include "game/screens/world/ready/ReadyBattleParts.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/world/WorldViews.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

int StepTeamIndex(const Ref<Data_User>& user, int index, int step) {
    const int count = user->ZovurariTeamList.Count();
    // The count is added because `%` keeps the sign of a negative number: with 5 teams, index 0
    // and step -1 give (0 - 1 + 5) % 5 = 4. With no teams the result is 0, which avoids a division
    // by zero.
    return count > 0 ? (index + step + count) % count : 0;
}

void UIPhantomTower_CharacterInfo::ShowTeam(const List<Ref<UIPhantomTower_CharacterInfo>>& cards,
                                            const Ref<Data_Team_Zovurari>& team) {
    const auto members = team->Zovuraris();
    // The cards set the limit, so members beyond the last card are not shown.
    for (int slot = 0; slot < cards.Count(); ++slot) {
        const Ref<Data_Character_Zovurari> member = members.HasIndex(slot) ? members[slot] : nullptr;
        cards[slot]->GetGameObject()->SetActive(bool(member));
        if (member) cards[slot]->SetCharacterInfo(member, slot, member == team->Leader());
    }
}

void UIPhantomTower_CharacterInfo::SetCharacterInfo(const Ref<Data_Character_Zovurari>& character, int index,
                                                    bool isLeader) {
    Index = index;
    Grade->Sprite = SpriteOfStep(GradeMark, int(character->Grade()));
    Level->SetText(GameUtil::ToLevelText(character->Level));
    Leader->SetEnabled(isLeader);
    // A `Rebirth` of 3 lights stars 0 to 2 and turns the rest off, which matters when a card is
    // used for another character.
    for (int star = 0; star < Stars.Count(); ++star) Stars[star]->SetActive(star < character->Rebirth);
    Badge->SetEnabled(character->Awaken > 0);
    Badge->Sprite = SpriteOfStep(Sprites_Badge, character->Awaken);
    ShowCharacterFigure(Character, character, "Stand", true, index);
}

void UIReadyBattle_EnermySlot::SetSlot(const Ref<Data_Character_Monster>& monster, int count, bool isBoss) {
    _info = monster;
    Boss->SetActive(isBoss);
    Frame->Sprite = FramSprites[isBoss ? 0 : 1];
    Count->SetText(Format("x{0:N0}", count));
    Level->SetText(FormatValue(monster->Level));
    Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(monster->ResourceKey());
}

void UIReadyBattle_EnermySlot::OnClickImpl() {
    OpenPopup(WindowUIName::MonsterInformation, {{MessageID::Call_MonsterInfomation_SetInfo, _info}});
}

void UIReadyBattle_List_ItemReward::SetReward(int itemType, int itemID) {
    const auto reward = New<ItemIfo>();
    reward->ItemType = itemType;
    reward->ItemID = itemID;
    // Wrapped in the same ItemIfo that a list hands out, so that UpdateInfo can draw a slot inside
    // or outside a list.
    Set(0, reward);
}

void UIReadyBattle_List_ItemReward::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    info = _data.As<ItemIfo>();
    if (!info) return;
    Slot->Set(info->ItemType, info->ItemID, 0);
    Slot->SetBack(true);
}

void UIReadyBattle_ListReward::CreateSlots(const List<Ref<UIReadyBattle_List_ItemReward::ItemIfo>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIReadyBattle_ToggleButton_Loop::AwakeImpl() {
    UIToggleButtonBase::AwakeImpl();
    // Both toggles write false here, whatever `On` says, so a choice made for an earlier battle
    // does not carry over.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::StageAutoNextPlay, false);
}

void UIReadyBattle_ToggleButton_Loop::OnClickToCheckImpl() {
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::StageAutoNextPlay, On);
    ToggleText->SetColor(EnableTextColor);
}

void UIReadyBattle_ToggleButton_Loop::OnClickToUnCheckImpl() {
    // The flag is left alone: the toggle that gets checked writes its own value, and a write here
    // could overwrite it.
    ToggleText->SetColor(DisableTextColor);
}
