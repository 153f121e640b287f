#include "game/net/ErrorCode.h"

#include "engine/text/Format.h"
#include "game/core/TextManager.h"

namespace Network {

String ErrorCode::GetText(int code) {
    if (const String text = TextManager::GetErrorText(code); !text.IsEmpty()) return text;
    return code == kUnauthorized ? "账号未授权或被顶号！" : Format("Error[{0}]", code);
}

} // namespace Network
