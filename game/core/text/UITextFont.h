#pragma once

#include "game/core/bus/MessageListener.h"

class Font;
class Label;

/// Keeps the label on its object in the font of the current language.
class UITextFont : public MessageListener {
public:
    void UpdateFont(const Ref<Font>& font);

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Label> _text;
};
