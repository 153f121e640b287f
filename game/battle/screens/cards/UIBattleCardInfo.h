#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Card;
class Image;
class Label;

/// Tells what a card will do, with the numbers of this moment, for as long as the card is held.
class UIBattleCardInfo : public MessageListener {
public:
    Ref<GameObject> Window;
    Ref<Image> ZovurariImage;
    Ref<Label> SkillName;
    Ref<Label> SkillExplanationText;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const Ref<Data_Card>& card);

    Ref<Data_Card> _card; // none once it has been let go, which may be before its text has come
};
