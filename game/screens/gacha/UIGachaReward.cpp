/*
 * Fills the reward popup with a card for each drawn character and brings the cards in one by one.
 * OnMessage creates the slots, OnFirstFrame starts BringIn, which calls itself by timer until the
 * list ends, and Settle then starts the fading and releases the input that AwakeImpl held. The
 * message has to come before the first frame, because BringIn takes an empty list for a finished
 * one.
 */
#include "game/screens/gacha/UIGachaReward.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/scenes/InputEventController.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

constexpr float FadeSeconds = 0.5f;
constexpr float HoldSeconds = 2;

} // namespace

// The index is the grade minus 3, with grades above 5 taken as 5. Grade 4 lights effect 1, grade 6
// lights effect 2, and grade 2 gives -1, which lights none. A null entry is skipped but keeps its
// place.
void ShowGradeEffect(const List<Ref<GameObject>>& effects, int grade) {
    for (int index = 0; index < effects.Count(); ++index)
        if (effects[index]) effects[index]->SetActive(index == std::min(grade, 5) - 3);
}

void UIGachaReward_Slot::Set(const Ref<Table_Character>& character, bool isPiece) {
    _character = character;
    _isPiece = isPiece;
    Image_Illust->Sprite = ResourceLoad::GetCharacterIllustImage(character->image_key);
    Image_Frame->Sprite = SpriteOfStep(Sprites_Frame, character->grade);
    Image_Grade->Sprite = SpriteOfStep(Sprites_Grade, character->grade);
    Animation_GachaIntro->GetGameObject()->SetActive(false);
    // For a piece only the sprite is made ready; StartFade switches the object on.
    if (isPiece) Image_Token->Sprite = ResourceLoad::GetZovurariTokenImage(character->image_key);
    else Image_Token->GetGameObject()->SetActive(false);
}

// Needs Set before it, since the grade is read from _character.
void UIGachaReward_Slot::PlayAimation() {
    Animation_GachaIntro->GetGameObject()->SetActive(true);
    Animation_GachaIntro->Restart();
    ShowGradeEffect({FX_R, FX_SSR, FX_UR}, _character->grade);
    ShowGradeEffect(FX_Once, _character->grade);
    SendMessage(Call_Audio_PlayFX, "ui_gacha_get_last");
}

void UIGachaReward_Slot::StartFade(bool isOut) {
    if (!_isPiece) return;
    Image_Token->GetGameObject()->SetActive(true);
    Tween::Fade(Image_Token, isOut ? 1 : 0, FadeSeconds);
    // Only the picture's fade carries the chain on; a callback on both would double the calls at
    // each turn. A full round takes about 2 × (0.5 + 2) = 5 seconds.
    Tween::Fade(Image_Illust, isOut ? 0 : 1, FadeSeconds).OnComplete(this, [=, this] {
        After(this, HoldSeconds, Clock::Real, [=, this] { StartFade(!isOut); });
    });
}

void UIGachaReward::AwakeImpl() {
    UIBase::AwakeImpl();
    InputEventController::Hold(this);
}

void UIGachaReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Gacha_Reward);
    Button_Exit->Clicked.Add(this, &UIGachaReward::OnClickExit);
}

void UIGachaReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Gacha_Reward) return;

    for (const auto& drawn : data.As<List<Ref<UICommonGachaCharacterProduction::CharInfo>>>()) {
        _listSlot.Add(Instantiate<UIGachaReward_Slot>(Slot, Items->GetGameObject()));
        // A character that is not new counts as a piece, so its card will fade to the token.
        _listSlot.Last()->Set(drawn->CharTable, !drawn->IsNew);
    }
}

void UIGachaReward::OnFirstFrame() {
    BringIn(0);
}

void UIGachaReward::BringIn(int index) {
    // The index past the last card ends the chain. Ten cards start from 0 to 0.9 seconds, index 10
    // follows at 1.0, and Settle comes a second later. An empty list waits only that second, so
    // the input is released then too. The steps run on the game clock, the last wait on the real
    // one.
    if (!_listSlot.HasIndex(index)) {
        After(this, _inputUnLockDelay, Clock::Real, &UIGachaReward::Settle);
        return;
    }
    _listSlot[index]->PlayAimation();
    After(this, _intoDelay, Clock::Game, [=, this] { BringIn(index + 1); });
}

void UIGachaReward::Settle() {
    for (const Ref<UIGachaReward_Slot>& slot : _listSlot) {
        // The animator stops before the fade starts, so that the two do not work on the card at
        // once.
        slot->Animation_GachaIntro->SetEnabled(false);
        slot->StartFade(true);
    }
    InputEventController::Release(this);
}

void UIGachaReward::OnClickExit() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    CloseScreen();
}
