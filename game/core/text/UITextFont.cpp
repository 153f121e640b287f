/*
 * Asks for the font once, on the first frame, then applies the answer and later font changes
 * through the same path.
 */
#include "game/core/text/UITextFont.h"

#include "engine/ui/Label.h"

void UITextFont::AwakeImpl() {
    MessageListener::AwakeImpl();
    _text = GetComponent<Label>();
}

void UITextFont::OnFirstFrame() {
    SendMessageImmediate(MessageID::Request_Font_FontResource);
}

void UITextFont::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Font_ChangedFont, MessageID::Response_Font_FontResource});
}

void UITextFont::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Font_ChangedFont || msgID == MessageID::Response_Font_FontResource)
        UpdateFont(data.As<Font>());
}

void UITextFont::UpdateFont(const Ref<Font>& font) {
    // A font that comes before AwakeImpl has found the label is dropped; a null font changes
    // nothing.
    if (_text && font) _text->SetFont(font);
}
