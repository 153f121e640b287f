#pragma once

#include "game/core/GameTypes.h"
#include "game/core/bus/MessageListener.h"

class Data_Card;
class Image;

/// The view of one skill card.
class UISkillCard : public MessageListener {
public:
    Ref<GameObject> Front;
    Ref<GameObject> Back;
    Ref<GameObject> Disable; // the cover that dims it
    Ref<Image> CardImage;
    Ref<Image> CardMark;
    List<Ref<GameObject>> ActiveSkillFrameList; // by rank
    Ref<GameObject> AwakenSkillFrame;
    Ref<Data_Card> CardData;

    void Set(const Ref<Data_Card>& cardData, bool onlyCardBack);
    void SetFrame(Type_Skill skillType, int rank, const String& skillTypeIcon);
    /// Whether it takes presses, and is shown undimmed.
    void SetEnable(bool enable);
    void SetButtonEnable(bool enable);
    /// A card that is only looked at keeps its cover as it is.
    void SetOnlyViewer(bool viewer);

private:
    bool _buttonEnable = false;
    bool _onlyViewer = false;
};
