/*
 * Turns result codes into text for the player and into a dialog that either just closes or quits
 * the game, as the code or the caller demands.
 */
#include "game/net/ErrorCode.h"

#include "engine/text/Format.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/ui/dialogs/Dialogs.h"

namespace Network {

namespace {

bool IsFatal(int code) {
    return code == ErrorCode::kBlockedUser || code == ErrorCode::kWrongDataId || code == ErrorCode::kUnknownError ||
           code == ErrorCode::kUnauthorized;
}

} // namespace

String ErrorCode::GetText(int code) {
    // The text table comes first; without an entry, code -5 reads "Error[-5]".
    if (const String text = TextManager::GetErrorText(code); !text.IsEmpty()) return text;
    return code == kUnauthorized ? "账号未授权或被顶号！" : Format("Error[{0}]", code);
}

void ErrorCode::ShowDialog(int code, const String& text, bool endsGame) {
    if (!endsGame && !IsFatal(code)) return ShowErrorDialog(text, code, nullptr, Timing::AtOnce);
    // This comes before the dialog opens, so that it does not clear away the dialog itself.
    InputEventController::ClearWayForLastDialog();
    ShowErrorDialog(text, code, {nullptr, GameUtil::ApplicationQuit}, Timing::AtOnce);
}

} // namespace Network
