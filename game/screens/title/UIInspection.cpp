/*
 * Fills the maintenance notice from a message, moves it to the global canvas, and quits the
 * application on the button.
 */
#include "game/screens/title/UIInspection.h"

#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/ui/stack/UIGlobalCanvas.h"

void UIInspection::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Event_Inspection_SetInfo);
    Button_HomePage->Clicked.Add(this, &UIInspection::OnClickHomePage);
}

void UIInspection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_Inspection_SetInfo) return;
    // The first message finds no global canvas above and goes on to the move below; a second one
    // finds it and ends this notice.
    if (GetComponentInParent<UIGlobalCanvas>()) return GetGameObject()->Destroy(); // a newer one takes its place
    // The text carries line breaks as a backslash and an n, two characters that become one real
    // break.
    Text_Contents->SetText(Strings::Replace(data.As<String>(), "\\n", "\n"));
    SendMessageImmediate(MessageID::Call_Canvas_MoveToGlobal, GetTransform());
}

void UIInspection::OnClickHomePage() {
    GameUtil::ApplicationQuit();
}
