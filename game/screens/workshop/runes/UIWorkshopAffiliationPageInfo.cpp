/*
 * Shows one page of an affiliation's runes, driven by messages. A tab tap loads the affiliation
 * and opens a page, and the page buttons move within it; both go through SetPage, which rebuilds
 * the rune buttons and announces the page and its reward state to the other listeners. The
 * selected rune arrives by message too and only affects the bonus text. Until a tab has been
 * loaded, the other messages are ignored.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliationPageInfo.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliationRune.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UIWorkshopAffiliationPageInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Event_Workshop_Affiliation_Click_Rune,
                 Event_Workshop_Affiliation_Click_CloseSelectionInfo, Event_Workshop_Affiliation_Click_NextPage,
                 Event_Workshop_Affiliation_Click_PrevPage, Event_Workshop_Affiliation_RuneUpgradeResultUIApply,
                 Response_Net_Packet});
}

void UIWorkshopAffiliationPageInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Handled ahead of the guard, since this message is what sets the data that the guard asks
    // for. The cases below use that data unchecked.
    if (msgID == Event_Workshop_Affiliation_Click_Tap)
        return SetAffiliation(data.As<Type_Affiliation>().value_or(Type_Affiliation::None));
    if (!_currentAffiliationData) return;

    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Rune:
    case Event_Workshop_Affiliation_Click_CloseSelectionInfo:
        // Data that holds no rune leaves nothing selected, and the notice then tells the present
        // bonus only.
        _currentRuneData = data.As<Data_Affiliation_Rune>();
        return UpdateBonusStatNotice();
    case Event_Workshop_Affiliation_Click_NextPage:
        if (_currentAffiliationData->CheckNextPageEnable(_currentPage)) return TurnPage(1);
        return ShowToast(TextManager::GetText("ui_rune_pagelock"), Timing::AtOnce);
    // Needs no lock check as the next page does: TurnPage stops at page 1 by itself.
    case Event_Workshop_Affiliation_Click_PrevPage: return TurnPage(-1);
    case Event_Workshop_Affiliation_RuneUpgradeResultUIApply: UpdateRateInfo(); return UpdateBonusStatNotice();
    case Response_Net_Packet:
        // A claim changes the reward flags of the page, and UpdateRateInfo sends them out anew.
        if (data.As<Network::Packet_HouseReward>()) UpdateRateInfo();
        break;
    default: break;
    }
}

void UIWorkshopAffiliationPageInfo::SetAffiliation(Type_Affiliation affiliation) {
    const Ref<Data_Affiliation> board = _userData->GetAffiliationData(affiliation);
    // With no data for the affiliation the board stays as it was, selection included.
    if (!board) return;
    _currentAffiliationData = board;
    _currentRuneData = nullptr;

    const String name = GameUtil::GetContentName(Type_ContentResources::Affiliation, int(affiliation));
    AffiliationIcon->Sprite = SpriteOfStep(AffiliationIcons, int(affiliation));
    AffiliationName->SetText(name);
    ResearchCompleted->SetText(Format(TextManager::GetText("ui_rune_research_completed"), name));

    // Stops at the last page even if that is complete: with three pages, rates of 1, 1 and 0.4
    // open page 3, and so do 1, 1 and 1.
    int page = 1;
    while (page < board->MaxPage() && board->GetUpgradeRatePerPage(page) >= 1) ++page;
    // No real page is -1, so SetPage can't take the new page for the one shown. Going from page 2
    // of one affiliation to page 2 of another would otherwise keep the old runes.
    _currentPage = -1;
    SetPage(page);
    UpdateBonusStatNotice();
}

void UIWorkshopAffiliationPageInfo::TurnPage(int step) {
    // Clamped to 1 and the last page: on page 1 a step of -1 gives 0, then 1 again, and SetPage
    // returns false.
    const int page = std::max(std::min(_currentPage + step, _currentAffiliationData->MaxPage()), 1);
    // Selects the first rune of the new page by the same message as a tap, so that all listeners
    // follow, this class among them. At either end no page is turned and the selection stays.
    if (SetPage(page) && !_runes.IsEmpty())
        SendMessage(Event_Workshop_Affiliation_Click_Rune, _runes.First()->RuneData());
}

bool UIWorkshopAffiliationPageInfo::SetPage(int page) {
    if (page == _currentPage) return false;
    _currentPage = page;
    SendMessage(Event_Workshop_Affiliation_UpdatedPage, page);

    // The list is emptied before the old buttons go, so PlaceRune below starts from an empty one.
    for (const auto& button : std::exchange(_runes, {})) button->GetGameObject()->Destroy();
    for (const auto& rune : _currentAffiliationData->GetRunes(page)) PlaceRune(rune);
    UpdateRateInfo();
    PageNumber->SetText(FormatValue(page) + TextManager::GetText("ui_grade"));
    return true;
}

void UIWorkshopAffiliationPageInfo::PlaceRune(const Ref<Data_Affiliation_Rune>& rune) {
    // Pos holds child indices, x for the column and y for the cell in it: (2, 0) is the first cell
    // of the third column. The scene must have a child for each position in use.
    const Ref<GameObject> cell = RunePosTransform->GetChild(ToInt(rune->Pos().x))->GetChild(ToInt(rune->Pos().y));
    const auto button = Instantiate<UIWorkshopAffiliationRune>(RuneObject, cell);
    button->Set(rune, false);
    _runes.Add(button);
}

void UIWorkshopAffiliationPageInfo::UpdateRateInfo() {
    const float rate = _currentAffiliationData->GetUpgradeRatePerPage(_currentPage);
    UpgardeRate->SetText(GameUtil::RateToPercentString(rate));
    UpgardeProgressBar->SetValue(rate);
    SendMessage(Event_Workshop_Affiliation_PageRewardEnableCheck, _currentAffiliationData->EnableReward(_currentPage));
    SendMessage(Event_Workshop_Affiliation_PageRewardedCheck, _currentAffiliationData->CheckRewarded(_currentPage));
}

void UIWorkshopAffiliationPageInfo::UpdateBonusStatNotice() {
    BonusStatNotice->SetText(DescribeBonus());
}

/// The bonus grows with the page's weakest rune. This tells it as it would be after a study of the selected one.
String UIWorkshopAffiliationPageInfo::DescribeBonus() const {
    const List<Ref<Data_Affiliation_Rune>> runes = _currentAffiliationData->GetRunes(_currentPage);
    int next = Data_Affiliation_Rune::MaxLevel;
    // Only the selected rune counts one higher. Levels 2, 3, 3 with the first selected give 3, but
    // 2, 2, 3 give 2, as the other weak rune holds the page back. Starting at MaxLevel caps the
    // result.
    for (const auto& rune : runes) next = std::min(next, rune->Level + (rune == _currentRuneData ? 1 : 0));
    // Without runes the loop leaves MaxLevel standing, hence the second test.
    if (next < 1 || runes.IsEmpty()) return "";

    const Type_Affiliation affiliation = _currentAffiliationData->AffiliationType;
    const Type_Attribution stat = GameUtil::GetBonusStatByPage(affiliation, _currentPage);
    const String name = GameUtil::GetStatName(stat);
    const auto bonusAt = [&](int level) {
        return GameUtil::ToStatValueString(stat, level * GameUtil::GetBonusStatValueByPage(affiliation, _currentPage),
                                           true);
    };

    const int present = _currentAffiliationData->GetMinLevelByPage(_currentPage);
    if (present == 0) return Format(TextManager::GetText("ui_rune_bonus_first"), name, bonusAt(1));
    // The study would not lift the weakest level, or nothing is selected, so there is a single
    // bonus to tell.
    if (present >= next) return Format(TextManager::GetText("ui_rune_bonus"), next, name, bonusAt(next));
    return Format(TextManager::GetText("ui_rune_bonus_levelup"), present, name, bonusAt(present), next, name,
                  bonusAt(next));
}
