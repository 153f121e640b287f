#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

class Sprite;

/// Health or a shield as a bar. What has just been lost stays behind it for a moment.
class UIBattleHpBar : public MessageListener {
public:
    // At or below these rates it is middling, and low.
    static constexpr float CheckBar_1 = 0.6f;
    static constexpr float CheckBar_2 = 0.3f;

    // Real seconds.
    static constexpr float BarAnimationDelay = 0.3f;
    static constexpr float BarAnimationDuration = 0.6f;

    Ref<Transform> Bar;
    Ref<Transform> DamageBar;
    List<Ref<Image>> Bars;
    List<Ref<Sprite>> BarSprites; // high, middling, low

    /// 0 for high, 1 for middling, 2 for low.
    static int LevelOf(float rate);

    void Init();

    /// Without the trail.
    void Set(float rate);
    void SetRate(float rate);
    void SetFillAnimation(float duration);
    float FillAmount() const;
    void UpdateBarColor();
    void Destory();

private:
    Vector2 _barSize;
    float _fillAmount = 1;
    bool _init = false;
    Tween _trail;
};
