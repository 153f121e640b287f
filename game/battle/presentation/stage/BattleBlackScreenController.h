/*
 * Declares a listener that answers fade requests on one sprite.
 */
#pragma once

#include "game/core/bus/MessageListener.h"

class SpriteRenderer;

/// Darkens the stage behind a skill.
class BattleBlackScreenController : public MessageListener {
public:
    // Switched on by each fade, and off after one that ends at 0.
    Ref<SpriteRenderer> BlackScreen;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Fade(float rate, float duration);
};
