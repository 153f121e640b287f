/*
 * Shows the selected rune with its next level, cost and chance, and opens the presentation of a
 * study by hand. A tap on a rune draws it and asks for the running events, whose answer sets the
 * added chance and draws again. While _studying is up, new user data and events are taken in
 * without a redraw; the end of the presentation sends the message that redraws this view and the
 * board.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliationSelectionInfo_Rune.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameFormula.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/net/packets/EventPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/screens/characters/equipment/UIEnhanceDirection.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliationRune.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIWorkshopAffiliationSelectionInfo_Rune_Stat::Set(Type_Attribution attribution, int level, int value) {
    Level->SetText(Format("Lv{0}", level));
    StatName->SetText(GameUtil::GetStatName(attribution));
    StatValue->SetText(GameUtil::ToStatValueString(attribution, value, true));
}

void UIWorkshopAffiliationSelectionInfo_Rune::AwakeImpl() {
    UIBase::AwakeImpl();
    CostInfoInfoWindow->SetActive(true);
    // Hidden until an active research event is known.
    Discount->SetActive(false);
    DiscountValue->SetText("");
}

void UIWorkshopAffiliationSelectionInfo_Rune::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Rune, Response_GameEvent_List,
                 Event_Workshop_Affiliation_RuneUpgradeResult, Event_EnhanceDirection_End,
                 Event_Workshop_Affiliation_StudyBegin, Event_Workshop_Affiliation_StudyError,
                 Event_Workshop_Affiliation_AutoStudy_StudyStart, Event_Workshop_Affiliation_AutoStudy_StudyEnd,
                 Event_Workshop_Affiliation_RuneUpgradeResultUIApply, Event_TextManager_ChangedLanguage});
}

void UIWorkshopAffiliationSelectionInfo_Rune::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Rune:
        _currentRune = data.As<Data_Affiliation_Rune>();
        UpdateRuneInfo();
        // The rune is drawn above with the added chance known so far; the reply to this request
        // corrects it.
        return SendMessage(Request_GameEvent_List);
    case Response_GameEvent_List: return UpdateGameEvent(data.As<List<Ref<GameEventInfo>>>());
    case Event_Workshop_Affiliation_RuneUpgradeResult:
        // Auto study tries many times over, so its results open no presentation here.
        if (!_autoStudying && _currentRune) UIEnhanceDirection::OpenForRune(_currentRune, data.As<bool>() == true);
        break;
    // Has the new level shown, then falls through to lower the flag. The redraw it asks for does
    // not look at the flag.
    case Event_EnhanceDirection_End: SendMessage(Event_Workshop_Affiliation_RuneUpgradeResultUIApply); [[fallthrough]];
    case Event_Workshop_Affiliation_StudyError: _studying = false; break;
    case Event_Workshop_Affiliation_StudyBegin: _studying = true; break;
    case Event_Workshop_Affiliation_AutoStudy_StudyStart: _autoStudying = true; break;
    case Event_Workshop_Affiliation_AutoStudy_StudyEnd: _autoStudying = false; break;
    case Event_Workshop_Affiliation_RuneUpgradeResultUIApply:
    case Event_TextManager_ChangedLanguage: return UpdateRuneInfo();
    default: break;
    }
}

void UIWorkshopAffiliationSelectionInfo_Rune::UpdateUserData(const Ref<Data_User>&) {
    // During a study the new data may already hold the outcome, and a redraw would show the level
    // before the presentation does.
    if (!_studying) UpdateRuneInfo();
}

void UIWorkshopAffiliationSelectionInfo_Rune::UpdateGameEvent(const List<Ref<GameEventInfo>>& events) {
    const Ref<GameEventInfo> research = events.Find(
        [](const auto& event) { return event->EventInfo->type == int(Type_GameEvent::AffiliationResearch); });
    // No event, or one that is not active, resets the addition, so that of an ended event does not
    // linger.
    _addRate = research && research->IsActive() ? research->EventInfo->value : 0;
    if (!_studying) UpdateRuneInfo();
}

void UIWorkshopAffiliationSelectionInfo_Rune::UpdateRuneInfo() {
    if (!_currentRune) return;
    const Type_Attribution stat = _currentRune->Attribution();
    const int level = _currentRune->Level;
    const bool isMax = _currentRune->IsMaxLevel();

    RuneIcon->Sprite = ResourceLoad::GetIcon(_currentRune->IconFile());
    RuneBack->Sprite = RuneBackSprites[isMax ? 1 : 0];
    RuneLevel->SetText(Format("Lv{0}", level));
    StatValue->SetText(UIWorkshopAffiliationRune::Describe(_currentRune));
    // Level 3 lights the children 0, 1 and 2 and darkens the rest.
    for (int star = 0; star < StarImages->GetChildCount(); ++star)
        StarImages->GetChild(star)->GetChild(0)->SetActive(star < level);
    RuneMaxLevelWindow->SetActive(isMax);
    RuneInfoWindow->SetActive(!isMax);
    // At the last level there is no next stat, cost or chance to show.
    if (isMax) return;

    CurrentRuneStat->Set(stat, level, _currentRune->Stat());
    PreviewRuneStat->Set(stat, level + 1, _currentRune->NextStat());
    ShowCost();
    ShowChance();
}

void UIWorkshopAffiliationSelectionInfo_Rune::ShowCost() {
    const Data_Affiliation_Rune& rune = *_currentRune;
    GoldCost->SetCost(rune.UpgardeGold(), _userData->Gold);
    // Both results are stored before they are combined. Called inside the condition below, the
    // second would be skipped when the first material is short, and its slot would keep the
    // previous rune's item.
    const bool hasFirst =
        ShowMaterial(Material1, Material1Cost, rune.UpgardeMaterial1ID(), rune.UpgardeMaterial1Count());
    const bool hasSecond =
        ShowMaterial(Material2, Material2Cost, rune.UpgardeMaterial2ID(), rune.UpgardeMaterial2Count());
    // Shows the cost as met only if gold and both materials suffice.
    CostBack->Set(hasFirst && hasSecond && _userData->Gold >= rune.UpgardeGold());
}

bool UIWorkshopAffiliationSelectionInfo_Rune::ShowMaterial(const Ref<UICommonRewardSlot>& slot,
                                                           const Ref<UIMaterialString>& cost, int itemID, int count) {
    const int held = _userData->GetItemCount(itemID);
    slot->Set(ID_Currency::Item, itemID, 0);
    cost->Set(count, held);
    // Holding exactly the needed count is enough.
    return held >= count;
}

void UIWorkshopAffiliationSelectionInfo_Rune::ShowChance() {
    // Back to whole ten-thousandths first: as a float, 80 % lies a hair below itself.
    const float rate = GameFormula::CalculateHouseResarch(_currentRune->Level, _currentRune->SuccessRate());
    // The whole-number division drops the rest: a rate of 0.1257 becomes 1257 and shows as 12 %.
    const int percent = RoundToInt(rate * GameDefine::Game_OneHundredPercent) / 100;
    SuccessRate->SetText(Format("{0}%", percent));
    Discount->SetActive(_addRate > 0);
    // Tells the whole chance, not the addition, and at most 100: 80 with 10 added shows 90 %, and
    // 95 with 10 shows 100 %.
    DiscountValue->SetText(_addRate > 0 ? Format("{0}%", std::min(percent + _addRate, 100)) : "");
}
