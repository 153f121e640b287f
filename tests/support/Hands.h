#pragma once

#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/screens/UISkillCard.h"

// The player's hand in the battle that is running. Its cards are written as "a1 A3 b1 a!": the hero by its place in the
// team, with a small letter for its first skill and a capital for its second, then the rank; "!" is its awakening
// skill.

Ref<UIBattleCardController> PlayersHand();

/// From the first place on, which is the rightmost.
std::string ReadHand();

/// Puts these cards in place of all, without merging them, and steps until they lie still.
void SetHand(const std::string& cards);

/// The path of the card at a place, for taps.
String CardAt(int place);

/// By the pointer, and until all has settled.
void DragCard(int from, int to);
void TapCard(int place);

/// Keeps the pointer on a fighter's body for a second, and lets go.
void HoldFighter(const Ref<BattleCharacter>& fighter);
Vector2 BodyOnScreen(const Ref<BattleCharacter>& fighter);
