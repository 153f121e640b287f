#include "game/net/ErrorCode.h"

#include "engine/text/Format.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"

namespace Network {

Ref<Msg_Popup> ErrorCode::MakeDialog(int code) {
    const auto dialog = New<Msg_Popup>();
    dialog->Text = TextManager::GetErrorText(code);
    if (dialog->Text.IsEmpty())
        dialog->Text = code == kUnauthorized ? "账号未授权或被顶号！" : Format("Error[{0}]", code);
    dialog->Value1 = Format("code:{0}", code);
    return dialog;
}

} // namespace Network
