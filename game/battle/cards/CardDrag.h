#pragma once

#include "engine/object/List.h"

class GameObject;
class UISkillCard;

/// A card that the player moves along a hand. It is mixed into the hand, since patches know its fields as that one's.
class CardDrag {
protected:
    void HoldCard(const Ref<UISkillCard>& card, const List<Ref<UISkillCard>>& hand);

    /// Gives the place of the card that the held one covers then, or -1.
    int FollowPointer(const List<Ref<UISkillCard>>& hand, const Ref<GameObject>& root) const;

    /// As it was when the drag began.
    void RestoreOrder(const List<Ref<UISkillCard>>& hand) const;

    List<Ref<UISkillCard>> _saveActiveCardList;
    Ref<UISkillCard> _moveSelectionCard; // none between two drags
    int _moveSelectionCardIndex = 0;     // where it was taken
};
