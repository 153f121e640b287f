#pragma once

#include "game/core/TextManager.h"
#include "game/core/bus/MessageListener.h"

class Label;

/// Keeps the label on its object at the text whose key is the object's name, through every change of language.
class UIString : public MessageListener {
public:
    void UpdateText();

    /// A preview: switches the whole client to a language without announcing it, and shows this text in it.
    void UpdateText(TextManager::Language language);

    void SetText(const String& text);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Label> _text;
};
