/*
 * Draws a rate as the width of Bar, with DamageBar trailing behind after a loss; _fillAmount is
 * the logical rate, which the widths may still be approaching.
 */
#include "game/battle/screens/bars/UIBattleHpBar.h"

#include "engine/math/Numbers.h"
#include "engine/ui/Image.h"

int UIBattleHpBar::LevelOf(float rate) {
    return rate <= CheckBar_2 ? 2 : rate <= CheckBar_1 ? 1 : 0;
}

// Measures the full width once, before any resizing; a later measurement would take a shortened
// bar for full.
void UIBattleHpBar::Init() {
    if (!std::exchange(_init, true)) _barSize = Bar->GetSize();
}

void UIBattleHpBar::Set(float rate) {
    Init();
    _trail.Stop();
    _fillAmount = Clamp01(rate);
    for (const Ref<Transform>& bar : {Bar, DamageBar}) bar->SetWidth(_barSize.x * _fillAmount);
    UpdateBarColor();
}

void UIBattleHpBar::SetRate(float rate) {
    if (rate >= _fillAmount) return Set(rate);
    Init();
    _fillAmount = Clamp01(rate);
    const float width = _barSize.x * _fillAmount;
    Bar->SetWidth(width);
    // Finishes the previous trail first, so DamageBar starts from the last rate drawn.
    _trail.Complete();
    _trail = Tween::Width(DamageBar, width, BarAnimationDuration).WithDelay(BarAnimationDelay).WithClock(Clock::Real);
    UpdateBarColor();
}

// FillAmount reports 1 at once, while Bar is still growing.
void UIBattleHpBar::SetFillAnimation(float duration) {
    Init();
    Tween::Width(Bar, _barSize.x, duration).OnComplete(this, [this] { DamageBar->SetWidth(_barSize.x); });
    _fillAmount = 1;
    UpdateBarColor();
}

float UIBattleHpBar::FillAmount() const {
    return _fillAmount;
}

void UIBattleHpBar::UpdateBarColor() {
    for (const Ref<Image>& image : Bars) image->Sprite = BarSprites[LevelOf(_fillAmount)];
}

void UIBattleHpBar::Destory() {
    Set(0);
}
