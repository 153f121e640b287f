#pragma once

#include "game/core/bus/MessageListener.h"

class CharacterCondition_Duration;
class Image;
class Label;

/// One condition of a fighter, with the turns that are left of it.
class UIBattleConditionIcon : public MessageListener {
public:
    Ref<Image> Icon;
    Ref<Image> TurnGage; // fills as the condition runs out
    Ref<Label> Value;    // may be none
    Ref<Label> Turn;
    Ref<GameObject> TutorialFx;

    /// Also for the list of the detail view.
    static void ShowTurns(const Ref<CharacterCondition_Duration>& condition, const Ref<Label>& turn,
                          const Ref<Image>& gage);

    Ref<CharacterCondition_Duration> Condition() const;
    void Set(const Ref<CharacterCondition_Duration>& condition);
    void UpdateInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Highlight();

    Ref<CharacterCondition_Duration> _condition;
};
