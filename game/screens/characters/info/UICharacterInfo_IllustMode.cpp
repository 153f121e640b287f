/*
 * Shows the full illustration and face belonging to the resource key it is sent, and bounds their
 * scaling. Multi-touch is switched on when the screen awakes and off when it is destroyed.
 */
#include "game/screens/characters/info/UICharacterInfo_IllustMode.h"

#include "engine/device/Input.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/ui/widgets/Pictures.h"

void UICharacterInfo_IllustMode::AwakeImpl() {
    UIBase::AwakeImpl();
    SetScale(FirstScale);
    Input::SetMultiTouchEnabled(true);
}

void UICharacterInfo_IllustMode::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    Input::SetMultiTouchEnabled(false);
}

void UICharacterInfo_IllustMode::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Call_CharacterInfo_SetIllust);
}

void UICharacterInfo_IllustMode::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Call_CharacterInfo_SetIllust) return;
    ShowSprite(Illust, ResourceLoad::GetCharacterFullIllustImage(data.ToString()));
    ShowSprite(Face, ResourceLoad::GetCharacterEmotionImage(data.ToString(), ""));
}

void UICharacterInfo_IllustMode::OnLateFrame() {
    // Checked each frame because the scale is changed from outside this class. Only x is read and
    // then written to all three axes, so the picture keeps its proportions: 2.6 becomes 2, and 0.1
    // becomes 0.3.
    SetScale(std::clamp(Illust->GetTransform()->GetLocalScale().x, MinScale, MaxScale));
}

void UICharacterInfo_IllustMode::SetScale(float scale) {
    Illust->GetTransform()->SetLocalScale({scale, scale, scale});
}
