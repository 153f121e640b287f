/*
 * Creates a notice's web page under a given parent, starts loading its address and, one frame
 * later, records the notice as read.
 */
#include "game/screens/notices/UINotice_UniWeb.h"

#include "engine/web/WebView.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/records/MailRecords.h"

Ref<GameObject> UINotice_UniWeb::Open(const Template& page, const Ref<GameObject>& parent,
                                      const Ref<Network::NoticeInfo>& info) {
    const auto web = Instantiate<UINotice_UniWeb>(page, parent);
    web->Start(web->SetNotice(info));
    return web->GetGameObject();
}

Task UINotice_UniWeb::SetNotice(Ref<Network::NoticeInfo> info) {
    _info = info;
    _uniWeb = ImageRect->GetGameObject()->AddComponent<WebView>();
    _uniWeb->FailureText = TextManager::GetText("notice_page_failed");
    _uniWeb->LoadUrl(_info->content_url);
    co_await NextFrame();
    // Saved before the message goes out, because the rows look the id up in this list when they
    // receive it.
    SaveManager::AddStringListItem(SaveManager::Key::ReadNotice, _info->_id);
    SendMessage(MessageID::Event_Notice_OpenNotice);
}
