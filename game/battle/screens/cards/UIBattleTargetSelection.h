#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class Data_Card;
class Image;

/// Asks which of the player's living heroes a card is meant for.
class UIBattleTargetSelection : public MessageListener {
public:
    Ref<GameObject> Window;

    // By the heroes' places in the team.
    List<Ref<GameObject>> Slot;
    List<Ref<Image>> SlotImageList;

    void OnClickSlot(int slot);
    void OnClickClose();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void AddHero(const Ref<BattleCharacter>& hero);

    Map<int, Ref<BattleCharacter>> _slotCharacterDic;
    Ref<Data_Card> _cardData;
};
