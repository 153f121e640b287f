/*
 * Shows characters as a strip to pick team members from. The list stores the character infos and
 * the chosen arena slots as messages bring them, and UpdateList marks those used by other teams,
 * filters, sorts and fills the slots. Each slot draws its info and sends a selection when clicked;
 * the slots all listen for that message and store the picked info, so the mark moves with the
 * pick. New infos and slot numbers show only after a message that calls UpdateList.
 */
#include "game/screens/teams/UITeamCharacterList.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/screens/teams/UITeamWindow.h"

using enum MessageID;

namespace {

constexpr float PickedRise = 16;

} // namespace

void UITeamCharacterList::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener({Event_Team_CharacterInfoList, Event_Team_UpdateTeamInfo, Event_Team_Click_SortType,
                 Event_Team_Click_Order, Event_Team_Click_Favorite, Event_PvP3vs3Team_SelectedTeamSlot,
                 Event_PvP3vs3Team_SelectedTeamSubSlot, Event_TextManager_ChangedLanguage,
                 Call_Tutorial_SelectCharacter});
}

void UITeamCharacterList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    const int number = data.As<int>().value_or(0);
    switch (msgID) {
    case Event_Team_CharacterInfoList: _infoList = data.As<List<Ref<UITeamWindow::CharacterInfo>>>(); break;
    case Event_Team_UpdateTeamInfo: return UpdateList();
    case Event_Team_Click_SortType:
        // The new type is settled before the message goes out, so the button and the sorted list
        // agree.
        _sortType = CharacterOrder::Next(_sortType);
        SendMessage(Event_Team_ChangeSortType, _sortType);
        return UpdateList();
    case Event_Team_Click_Order:
        _orderType = CharacterOrder::Flip(_orderType);
        SendMessage(Event_Team_ChangeOrder, _orderType);
        return UpdateList();
    case Event_Team_Click_Favorite: _favorite = !_favorite; return UpdateList();
    case Event_PvP3vs3Team_SelectedTeamSlot: _currentPvP3vs3TeamSlot = number; break;
    case Event_PvP3vs3Team_SelectedTeamSubSlot: _currentPvP3vs3TeamSubSlot = number; break;
    case Event_TextManager_ChangedLanguage: return UpdateInfos();
    case Call_Tutorial_SelectCharacter:
        // The number is a place in the list of slots, not a character's ID; one out of range does
        // nothing.
        if (_slotList.HasIndex(number)) SendMessage(Event_Team_SelectCharacter, _slotList[number]);
        break;
    default: break;
    }
}

void UITeamCharacterList::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfos();
}

void UITeamCharacterList::UpdateList() {
    // Has to come first, as the sort below reads PvP3vs3Number.
    MarkOtherTeams();
    const auto shown = _infoList.FindAll([this](const auto& info) {
        return info->ZovurariData->IsEnable() && (!_favorite || CharacterOrder::IsFavorite(info->ZovurariData->ID()));
    });
    // Members of the team being edited give -1, free characters 0 and those in other teams their
    // number, so the strip runs in that order. Sort type and direction count only within a group.
    const auto groupOf = [](const auto& info) { return info->SlotIndex >= 0 ? -1 : info->PvP3vs3Number; };
    shown.Sort([&](const auto& a, const auto& b) {
        if (groupOf(a) != groupOf(b)) return groupOf(a) < groupOf(b);
        return CharacterOrder::Precedes(a->ZovurariData, b->ZovurariData, _sortType, _orderType);
    });

    if (_set) SetSlots(List<Any>(shown.begin(), shown.end()));
    else Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}}, shown);
}

void UITeamCharacterList::MarkOtherTeams() {
    const auto arena = UIStateInfoManager::GetInfo(UIStateInfoManager::Key::TeamUI_PvP3vs3_Data).As<Data_PvP3vs3>();
    const auto teams = UITeamWindow::GetSide(arena, _currentPvP3vs3TeamSlot);
    for (const auto& info : _infoList) {
        const int position = teams.FindIndex(
            [&](const auto& team) { return team && team->ZovurariIDs.Contains(info->ZovurariData->ID()); });
        // A character found in the team being edited counts as free once it has no SlotIndex,
        // since only other teams are marked. The position counts from 0 and the number from 1, so
        // one found in the third team gets 3, and 0 means none.
        const bool isElsewhere = info->SlotIndex < 0 && position >= 0 && position != _currentPvP3vs3TeamSubSlot;
        info->PvP3vs3Number = isElsewhere ? position + 1 : 0;
        // A team with just one enabled character left does not give it up; the slot then refuses
        // the click.
        info->PvP3vs3Disable = isElsewhere && teams[position]->EnableZovurariCount() == 1;
    }
}

Ref<UITeamWindow::CharacterInfo> UITeamCharacterListSlot::GetInfo() const {
    return _data.As<UITeamWindow::CharacterInfo>();
}

void UITeamCharacterListSlot::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener({Event_Team_SelectCharacter, Event_Team_SelectionPlaceCharacter, Event_Team_UnselectionCharacter});
}

void UITeamCharacterListSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    // Keeps the info and not the slot, as a slot may be given another character while the strip
    // scrolls.
    case Event_Team_SelectCharacter: _picked = data.As<UITeamCharacterListSlot>()->GetInfo(); return ShowPick();
    case Event_Team_SelectionPlaceCharacter:
    case Event_Team_UnselectionCharacter: _picked = nullptr; return ShowPick();
    default: break;
    }
}

void UITeamCharacterListSlot::UpdateInfo() {
    const auto info = GetInfo();
    const Data_Character_Zovurari& character = *info->ZovurariData;
    Name->SetText(character.Name());
    Level->SetText(FormatValue(character.Level));
    Power->SetText(info->Lock ? "" : GameUtil::ToPowerText(character.Power));
    CharacterImage->Sprite = ResourceLoad::GetCharacterPotraitImage(character.ResourceKey());
    AffiliationIcon->Sprite = ResourceLoad::GetIcon(character.Icon_Faction());
    ShowGradeMark(GradeMark, GradeMarkSprites, character);
    ShowGradeMark(GradeFrame, GradeFrameSprites, character);
    ShowAwakenMark(AwakenMark, AwakenSprites, character);
    ShowStars(RebirthStars, character.Rebirth);

    if (Explorer) Explorer->SetActive(false);
    // Comes after ShowAwakenMark, so that the mark of a locked character is hidden whatever that
    // call did.
    if (info->Lock) AwakenMark->GetGameObject()->SetActive(false);
    Dim->SetActive(info->Lock);
    Lock->SetActive(info->Lock);
    LeaderMark->SetActive(info->Leader && !info->Lock);
    Equiped->SetActive(info->SlotIndex >= 0);
    ShowOtherTeam();
    // A slot that was given another character must drop or take up the raised look at once.
    ShowPick();
}

void UITeamCharacterListSlot::ShowOtherTeam() {
    const auto info = GetInfo();
    const bool isElsewhere = info->PvP3vs3Number > 0 && !info->Leader && !info->Lock;
    PvP3vs3Number->SetActive(isElsewhere);
    PvP3vs3Disable->SetActive(isElsewhere && info->PvP3vs3Disable);
    // Number 2 lights index 1, while 0 looks for -1 and so turns them all off.
    for (int index = 0; index < PvP3vs3Numbers.Count(); ++index)
        PvP3vs3Numbers[index]->SetActive(index == info->PvP3vs3Number - 1);
}

void UITeamCharacterListSlot::ShowPick() {
    const bool isPicked = _picked && _picked == GetInfo();
    Selection->SetActive(isPicked);
    Window->SetLocalPosition({0, isPicked ? PickedRise : 0, 0});
}

void UITeamCharacterListSlot::OnClickImpl() {
    // Relies on what UpdateInfo last drew: a locked character, or one its other team cannot spare,
    // is not picked.
    if (!Dim->IsActive() && !PvP3vs3Disable->IsActive()) SendMessage(Event_Team_SelectCharacter, this);
}
