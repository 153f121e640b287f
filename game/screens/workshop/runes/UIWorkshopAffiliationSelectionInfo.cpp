/*
 * Fills the panel beside the board. The outer class switches between the summary and the rune
 * view, while the summary's head and its list of stats listen for the tab message on their own and
 * look up what they show. Both redraw on a change of language, and the list also after the answer
 * to a study.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliationSelectionInfo.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/StatMap.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UIWorkshopAffiliationSelectionInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Event_Workshop_Affiliation_Click_CloseSelectionInfo,
                 Event_Workshop_Affiliation_Click_Rune});
}

void UIWorkshopAffiliationSelectionInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Anything but a chosen rune brings back the summary. This relies on the short list of
    // messages above: one more listened to there would also close the rune view.
    Affiliation->SetActive(msgID != Event_Workshop_Affiliation_Click_Rune);
    Rune->SetActive(msgID == Event_Workshop_Affiliation_Click_Rune);
}

void UIWorkshopAffiliationSelectionInfo_Affiliation::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Event_TextManager_ChangedLanguage});
}

void UIWorkshopAffiliationSelectionInfo_Affiliation::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A change of language carries no affiliation, so the current one is kept and only the texts
    // are made anew.
    if (msgID == Event_Workshop_Affiliation_Click_Tap)
        _currentAffiliation = data.As<Type_Affiliation>().value_or(_currentAffiliation);
    UpdateInfo();
}

void UIWorkshopAffiliationSelectionInfo_Affiliation::UpdateInfo() {
    constexpr auto Kind = Type_ContentResources::Affiliation;
    AffiliationIcon->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(Kind, int(_currentAffiliation)));
    AffiliationName->SetText(GameUtil::GetContentName(Kind, int(_currentAffiliation)));
}

void UIWorkshopAffiliationStatList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Response_Net_Packet, Event_TextManager_ChangedLanguage});
}

void UIWorkshopAffiliationStatList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Tap:
        _currentAffiliation =
            _userData->GetAffiliationData(data.As<Type_Affiliation>().value_or(Type_Affiliation::None));
        return UpdateStat();
    case Response_Net_Packet:
        // Only the answer to a study redraws the list; other packets pass by.
        if (data.As<Network::Packet_HouseRunes>()) UpdateStat();
        break;
    case Event_TextManager_ChangedLanguage: return UpdateStat();
    default: break;
    }
}

void UIWorkshopAffiliationStatList::UpdateStat() {
    // A packet or a change of language can come before the first tab is tapped.
    if (!_currentAffiliation) return;
    List<Ref<UIWorkshopAffiliationStatListSlot::Info>> bonuses;
    for (const Type_Attribution stat : CharacterStats) {
        const auto bonus = New<UIWorkshopAffiliationStatListSlot::Info>();
        bonus->Attribution = stat;
        bonus->Value = _currentAffiliation->GetStat(bonus->Attribution);
        // Stats without a bonus get no row. If that leaves none at all, the notice takes the place
        // of the list.
        if (bonus->Value != 0) bonuses.Add(bonus);
    }
    EmptyNotice->SetActive(bonuses.IsEmpty());
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, bonuses);
}

void UIWorkshopAffiliationStatListSlot::UpdateInfo() {
    // Relies on the list being filled by UpdateStat, whose entries are Info objects.
    const auto info = _data.As<Info>();
    Icon->Sprite = SpriteOfStep(StatIcons, int(info->Attribution));
    StatName->SetText(GameUtil::GetStatName(info->Attribution));
    StatValue->SetText(GameUtil::ToStatValueString(info->Attribution, info->Value, true));
}
