/*
 * Draws a rune and, on the board, takes part in its selection. Set gives it the rune and
 * UpdateInfo draws the pictures from it. A tap changes nothing in the button itself: it sends the
 * rune as a message, and each button that hears it lights or clears its own mark.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliationRune.h"

#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

/// The tutorial points at the rune with the lowest id.
bool IsTheFirst(const Data_Affiliation_Rune& rune) {
    // Looks through the whole table, not just the page shown: the rune is first if no row has a
    // smaller id.
    return !Table_Manager::Instance()->FindData<Table_House>(
        [&](const auto& row) { return row->id < rune.TableDataID(); });
}

} // namespace

String UIWorkshopAffiliationRune::Describe(const Ref<Data_Affiliation_Rune>& rune) {
    const Type_Attribution stat = rune->Attribution();
    return GameUtil::GetStatName(stat) + " +" + GameUtil::ToStatValueString(stat, rune->Stat(), true);
}

Ref<Data_Affiliation_Rune> UIWorkshopAffiliationRune::RuneData() const {
    return _runeData;
}

void UIWorkshopAffiliationRune::Set(const Ref<Data_Affiliation_Rune>& rune, bool forceNormalSprite) {
    _runeData = rune;
    UpdateInfo(forceNormalSprite);
}

void UIWorkshopAffiliationRune::UpdateInfo(bool forceNormalSprite) {
    if (!_runeData) return;
    // The last level has its own back, sprite 1, unless the caller forces the normal one.
    Back->Sprite = RuneBackSprites[_runeData->IsMaxLevel() && !forceNormalSprite ? 1 : 0];
    Icon->Sprite = ResourceLoad::GetIcon(_runeData->IconFile());
}

void UIWorkshopAffiliationRune::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    Selection->SetActive(false);
}

void UIWorkshopAffiliationRune::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Rune, Event_Workshop_Affiliation_Click_CloseSelectionInfo,
                 Event_Workshop_Affiliation_RuneUpgradeResultUIApply, Call_Tutorial_AffiliationRune});
}

void UIWorkshopAffiliationRune::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Rune:
        // Compares the rune objects themselves, so one message lights the new choice and clears
        // the former one.
        return Selection->SetActive(data.As<Data_Affiliation_Rune>() == _runeData);
    case Event_Workshop_Affiliation_Click_CloseSelectionInfo: return Selection->SetActive(false);
    // Redraws after the outcome was presented, since the study may have brought the rune to its
    // last level.
    case Event_Workshop_Affiliation_RuneUpgradeResultUIApply: return UpdateInfo(false);
    case Call_Tutorial_AffiliationRune:
        // Goes the way of a real tap, so the tutorial selects the rune for all listeners.
        if (_runeData && IsTheFirst(*_runeData)) OnClickImpl();
        break;
    default: break;
    }
}

void UIWorkshopAffiliationRune::OnClickImpl() {
    SendMessage(Event_Workshop_Affiliation_Click_Rune, _runeData);
}
