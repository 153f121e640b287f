/*
 * Runs the popup that offers the two qualities. Each quality button waits for the message that
 * carries its content list and writes the list's total size on its label. A click sends the
 * quality back to the download screen, which saves it and starts the download, and closes the
 * popup; the close button quits the game.
 */
#include "game/screens/download/UIContentsDownloadButtons.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/screens/download/UIContentsDownload.h"
#include "game/ui/stack/OpenScreen.h"

QualityButton::QualityButton(Data_Asset::Type_Quality quality, MessageID listMessage, const String& textKey)
    : _quality(quality), _listMessage(listMessage), _textKey(textKey) {}

void QualityButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(_listMessage);
}

void QualityButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    const auto list = data.As<UIContentsDownload::DownloadContentsInfo>();
    // The base class may receive other messages, so both the ID and the type of the data are
    // checked.
    if (msgID != _listMessage || !list) return;

    int64_t bytes = 0;
    for (const Ref<Data_Asset>& entry : list->Infos) bytes += entry->Size;
    // Integer division drops the fraction: 2,000,000 bytes show as 1MB.
    ButtonText->SetText(Format("{0}({1}MB)", TextManager::GetText(_textKey), bytes / (1024 * 1024)));
}

void QualityButton::OnClickImpl() {
    SendMessage(MessageID::Event_ContentDownload_OnClick_DownloadAssetQuality, _quality);
    CloseScreen();
}

UIContentsDownload_Popup01_Button_Low::UIContentsDownload_Popup01_Button_Low()
    : QualityButton(Data_Asset::Type_Quality::Low, MessageID::Event_ContentDownload_AssetInfo_Low,
                    "ui_contentsdownload_low") {}

UIContentsDownload_Popup01_Button_High::UIContentsDownload_Popup01_Button_High()
    : QualityButton(Data_Asset::Type_Quality::High, MessageID::Event_ContentDownload_AssetInfo_High,
                    "ui_contentsdownload_high") {}

void UIContentsDownload_Popup01_Button_Close::OnClickImpl() {
    GameUtil::ApplicationQuit();
}
