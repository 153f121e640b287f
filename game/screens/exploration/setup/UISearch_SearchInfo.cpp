/*
 * Shows the world chosen for an exploration and turns the party's power into a percentage of what
 * that world recommends. `Event_Search_Enter` brings the world and fills the texts; until it has
 * come, SetIcomePercent does nothing. After that, a new power total changes the percentage text,
 * sets the three bars moving and is sent on as a percentage.
 */
#include "game/screens/exploration/setup/UISearch_SearchInfo.h"

#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/tables/StageTables.h"

namespace {

constexpr float SecondsPerBar = 0.5f;

} // namespace

void UISearch_SearchInfo::AwakeImpl() {
    UIBase::AwakeImpl();
    StartDim->SetActive(false);
}

void UISearch_SearchInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Search_Enter);
}

void UISearch_SearchInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_Search_Enter) return;
    _tableWorld = data.As<Table_World>();
    SetWorldInfo();
}

void UISearch_SearchInfo::SetWorldInfo() {
    if (!_tableWorld) return;
    ReconmmanPower->SetText(
        Format("{0} : {1:0,000}", TextManager::GetText("ui_recommended_power"), _tableWorld->local_attackpoint));
    IncomePercent->SetText(TextManager::GetText("ui_incomepercent") + " :  0%");
    WorldName->SetText(TextManager::GetText(_tableWorld->local_name));
    SearchTime->SetText(Expeditions::DurationText(_tableWorld));
    Image_Background->Sprite = ResourceLoad::GetUIResourceImage(_tableWorld->info_background);
    ImageUnder100->FillAmount = ImageUnder200->FillAmount = ImageUnder300->FillAmount = 0;
}

void UISearch_SearchInfo::SetIcomePercent(int power) {
    if (!_tableWorld) return;
    // Rounded up, then capped: against 1,000, a power of 1,501 gives 151 and one of 4,000 gives
    // 300.
    _curPercent = std::min(CeilToInt(float(power) / float(_tableWorld->local_attackpoint) * 100), MostPercent);
    IncomePercent->SetText(Format("{0} : {1} %", TextManager::GetText("ui_incomepercent"), _curPercent));
    MoveBars();
    // Set after MoveBars, which compares the old value with the new one to choose its direction.
    _prePercent = _curPercent;
    SendMessageImmediate(MessageID::Event_Search_Percent, _curPercent);
}

/// One after another: they fill from the first, and empty from the last.
void UISearch_SearchInfo::MoveBars() {
    // The running sequence has to stop first, or two of them would move the same bars.
    _mySeq.Stop();
    const Ref<Image> bars[] = {ImageUnder100, ImageUnder200, ImageUnder300};
    List<Tween> moves;
    for (int index = 0; index < std::ssize(bars); ++index) {
        // At 150 percent the three fills come to 1, 0.5 and 0.
        const float fill = Clamp01(float(_curPercent - 100 * index) / 100);
        // A bar that already has its fill is left out, so that it takes no half second of the
        // sequence.
        if (bars[index]->FillAmount != fill) moves.Add(Tween::Fill(bars[index], fill, SecondsPerBar));
    }
    // From 250 down to 50, the third bar empties first, then the second, and the first falls to
    // half.
    if (_curPercent <= _prePercent) moves.Reverse();
    _mySeq = Tween::Sequence(moves);
}
