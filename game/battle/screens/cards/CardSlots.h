#pragma once

#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

class Data_Card;
class UISkillCard;

/// One slot in a row of heroes. A tap on a free one asks to leave it blank, and holding a filled one explains its card.
class UIBattleCardSlot_Zovurari : public MessageListener {
public:
    static constexpr float CardInfoShowDelay = 0.2f; // game seconds

    int Slot = 0; // its place in the row

    // What it has been used for.
    Ref<GameObject> Card;
    Ref<GameObject> Move;
    Ref<GameObject> Unselection;

    Ref<GameObject> SkillCardParent;
    Template SkillCardObject;
    bool Empty = true;
    Ref<Data_Card> CardData;

    Ref<UISkillCard> CardUI() const;

    void SetGroupID(int id);
    void Reset();
    void SetCard(const Ref<Data_Card>& cardData);
    void SetMove();
    void SetUnselection(bool unselection);
    void SetSlotEanble(bool enable);

    void OnClick();
    void OnPress();
    void OnRelease();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Ref<UISkillCard> _cardUI;
    bool _slotEnable = true;
    int _groupID = 0;
    bool _cardInfoShowCheck = false;
    float _cardInfoShowCheckSecond = 0;
    Ref<GameObject> _readyFx; // holds that effect
};

/// One card that a monster has chosen.
class UIBattleCardSlot_Monster : public Component {
public:
    Ref<GameObject> Front;
    Ref<GameObject> Back;
    Ref<UISkillCard> SkillCard;

    void Set(const Ref<Data_Card>& cardData, bool back);
};
