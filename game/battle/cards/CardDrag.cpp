/*
 * Keeps the state of one drag along a hand: the held card, the place it was taken from and the
 * order at that time. HoldCard has to come first, as the other two methods rely on what it saves.
 */
#include "game/battle/cards/CardDrag.h"

#include "engine/device/Input.h"
#include "engine/ui/Canvas.h"
#include "game/battle/screens/UISkillCard.h"

void CardDrag::HoldCard(const Ref<UISkillCard>& card, const List<Ref<UISkillCard>>& hand) {
    // A copy, so that moving cards in the hand leaves the saved order alone.
    _saveActiveCardList = hand.Copy();
    _moveSelectionCard = card;
    _moveSelectionCardIndex = hand.IndexOf(card);
}

int CardDrag::FollowPointer(const List<Ref<UISkillCard>>& hand, const Ref<GameObject>& root) const {
    const Ref<Transform> held = _moveSelectionCard->GetTransform();
    const Vector3 position = held->GetLocalPosition();
    held->SetLocalPosition({Canvas::ScreenToLocal(root, Input::GetPointerPosition()).x, position.y, position.z});
    return hand.FindIndex([this](const Ref<UISkillCard>& card) {
        return card && card != _moveSelectionCard && card->Collision(_moveSelectionCard);
    });
}

// Overwrites the hand's entries in place, so it must be at least as long as when the drag began.
void CardDrag::RestoreOrder(const List<Ref<UISkillCard>>& hand) const {
    std::ranges::copy(_saveActiveCardList, hand.View().begin());
}
