#pragma once

#include "game/player/resources/Data_Asset.h"
#include "game/ui/controls/SendButton.h"

class Label;

class UIContentsDownload_Button_NextTip
    : public SendButton<UIContentsDownload_Button_NextTip, MessageID::Call_ContentDownload_NextTip> {};

class UIContentsDownload_Button_ProfileNext
    : public SendButton<UIContentsDownload_Button_ProfileNext, MessageID::Call_ContentDownload_NextProfile> {};

class UIContentsDownload_Button_ProfilePrev
    : public SendButton<UIContentsDownload_Button_ProfilePrev, MessageID::Call_ContentDownload_PrevProfile> {};

/// Marks the popup in which a new player chooses the quality of the content.
class UIContentsDownload_Popup01 : public MessageListener {};

/// Offers one quality, with the size of all its files.
class QualityButton : public UIButtonBase {
public:
    Ref<Label> ButtonText;

protected:
    QualityButton(Data_Asset::Type_Quality quality, MessageID listMessage, const String& textKey);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    Data_Asset::Type_Quality _quality;
    MessageID _listMessage;
    String _textKey;
};

class UIContentsDownload_Popup01_Button_Low : public QualityButton {
public:
    UIContentsDownload_Popup01_Button_Low();
};

class UIContentsDownload_Popup01_Button_High : public QualityButton {
public:
    UIContentsDownload_Popup01_Button_High();
};

/// There is no playing without the content, so it quits.
class UIContentsDownload_Popup01_Button_Close : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
