/*
 * Shows a card's name, picture and explanation in a window and plays the pick sound. OnMessage
 * does not look at the message kind: a payload with a card leads to Show, one without a card hides
 * the window. Show fills the name and picture at once, but the window opens only when the
 * explanation text arrives through the request's callback, so _card must be stored before Show
 * runs.
 */
#include "game/battle/screens/cards/UIBattleCardInfo.h"

#include "engine/ui/Label.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/player/characters/Data_Character.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UIBattleCardInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UIBattleCardInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Battle_ShowCardInfo, Call_Battle_HideCardInfo});
}

void UIBattleCardInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    _card = data.As<Data_Card>();
    if (_card) Show(_card);
    else Window->SetActive(false);
}

void UIBattleCardInfo::Show(const Ref<Data_Card>& card) {
    const Ref<Data_Character> owner = card->Character->Data;
    SendMessage(Call_Audio_PlayFX, Audio::ingame_card_pick);
    SkillName->SetText(card->SkillData->Name());
    ShowSprite(ZovurariImage, ResourceLoad::GetCharacterIllustImage(owner->ResourceKey()));

    const auto request = Msg_BattleGetSkillValue::For(card->SkillData, card->Rank);
    if (!request->SkillExplicationInfo) return;
    request->CharacterID = owner->ID();
    request->Attack = owner->GetCurrentStat(Type_Attribution::Attack);
    request->Callback = {this, [=, this](const String& text) {
                             // The lambda keeps its own copy of the card. If another card has been
                             // picked or this one let go by the time the answer comes, the copy
                             // differs from _card and the late text is dropped.
                             if (_card != card) return;
                             Window->SetActive(true);
                             SkillExplanationText->SetText(text);
                         }};
    SendMessage(Call_Info_GetInGameSkillValue, request);
}
