/*
 * Turns the hand in the running battle into short words and back, and plays on it with the
 * pointer. Cards are looked up afresh by place in the active list on each call, so a place holds
 * only until the hand changes. SetHand and the pointer actions step frames before they return, so
 * the next call finds the result.
 */
#include "tests/support/Hands.h"

#include <sstream>

#include "engine/draw/Camera.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "tests/support/Frames.h"
#include "tests/support/Taps.h"

namespace {

constexpr float SettleSeconds = 0.45f;

Ref<Data_Card> MakeCard(const std::string& word) {
    const int slot = std::tolower(word[0]) - 'a';
    const auto heroes = PlayersHand()->CharacterController->GetCharacterList(CharacterGroupID::Ally);
    const Ref<BattleCharacter> hero = heroes.Find([=](const auto& one) { return one->SlotIndex == slot; });
    // The mark comes before the letter's case: "A3" gives slot 0, skill 1 and rank 3, while "a!"
    // and "A!" both give the awakening skill and leave the rank alone.
    const int skill = word[1] == '!' ? Data_Character::SkillIndex_Awaken : std::isupper(word[0]) ? 1 : 0;
    const auto card = New<Data_Card>(hero, hero->Data->GetSkillDataByIndex(skill));
    if (word[1] != '!') card->Rank = word[1] - '0';
    return card;
}

} // namespace

Ref<UIBattleCardController> PlayersHand() {
    return FindActive("AllyHand")->GetComponent<UIBattleCardController>();
}

std::string ReadHand() {
    std::string text;
    for (const Ref<UISkillCard>& card : PlayersHand()->ActiveCardList()) {
        if (!card) continue;
        if (!text.empty()) text += ' ';
        text += char((card->CardData->SkillData->SkillIndex == 1 ? 'A' : 'a') + card->Character()->SlotIndex);
        text += card->SkillType() == Type_Skill::Awaken ? '!' : char('0' + card->CardLevel());
    }
    return text;
}

void SetHand(const std::string& cards) {
    const Ref<UIBattleCardController> hand = PlayersHand();
    // Each place is emptied before its card is destroyed, so the list holds none of the old cards
    // when the new ones are created.
    for (Ref<UISkillCard>& card : hand->ActiveCardList().View())
        if (card) std::exchange(card, nullptr)->SetDestroy(0);
    std::istringstream words(cards);
    int place = 0;
    for (std::string word; words >> word;) hand->CreateCard(place++, MakeCard(word), 0, false, true, false);
    StepSeconds(0.2f);
}

String CardAt(int place) {
    return "AllyHand/" + PlayersHand()->ActiveCardList()[place]->GetGameObject()->GetName();
}

void DragCard(int from, int to) {
    // Measured before the press, while both cards still lie at their places.
    const Vector2 way = MiddleOf(CardAt(to)) - MiddleOf(CardAt(from));
    PressOn(CardAt(from));
    MovePointer(way, 20);
    StepFrames(2);
    ReleasePointer();
    StepSeconds(SettleSeconds);
}

void TapCard(int place) {
    Tap(CardAt(place));
    StepSeconds(SettleSeconds);
}

Vector2 BodyOnScreen(const Ref<BattleCharacter>& fighter) {
    // Halved in the world and then projected, which gives the middle between the fighter's origin
    // and its head.
    return Camera::GetMain()->WorldToScreen((fighter->GetTransform()->GetPosition() + fighter->HeadPos->GetPosition()) /
                                            2);
}

void HoldFighter(const Ref<BattleCharacter>& fighter) {
    PressAt(BodyOnScreen(fighter));
    StepSeconds(1);
    ReleasePointer();
    StepFrames(5);
}
