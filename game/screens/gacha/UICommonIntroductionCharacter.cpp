/*
 * Fills one card of the reveal with a character's illustration, names, voice actor, introduction
 * and grade. Set does this from a table row and passes over the single parts that the card lacks.
 * The second class forwards the events of an animation clip to the illustration.
 */
#include "game/screens/gacha/UICommonIntroductionCharacter.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/widgets/Pictures.h"

void UICommonIntroductionCharacter::Set(const Ref<Table_Character>& table) {
    ShowIllustration(table->image_key);
    for (const Ref<Label>& name : TMP_Name) name->SetText(TextManager::GetText(table->name));
    for (const Ref<Label>& name : TMP_NameEng) name->SetText(TextManager::GetText_EN(table->name));
    if (TMP_CV) TMP_CV->SetText(table->cv);
    if (TMP_Introduce) Introduce(table);
    if (Image_Grade) Image_Grade->Sprite = SpriteOfStep(Sprites_Grade, table->grade);
}

void UICommonIntroductionCharacter::ShowIllustration(const String& key) {
    // Still pictures need both image parts on the card and a character without a Spine
    // illustration. A card that lacks either part uses `Image_Illust` for any character.
    const bool isStill = Image_Normal && Image_NormalFace && !ResourceLoad::GetCharacterSpineIllustImage(key);
    // Outside the still case both images are given null, so that a card used again does not keep
    // the pictures of the character before.
    if (Image_Normal) ShowSprite(Image_Normal, isStill ? ResourceLoad::GetCharacterFullIllustImage(key) : nullptr);
    if (Image_NormalFace)
        ShowSprite(Image_NormalFace, isStill ? ResourceLoad::GetCharacterEmotionImage(key, "") : nullptr);
    if (!Image_Illust) return;
    Image_Illust->GetGameObject()->SetActive(!isStill);
    if (!isStill) Image_Illust->SetIllustraion(key, false, true, false);
}

void UICommonIntroductionCharacter::Introduce(const Ref<Table_Character>& table) {
    TMP_Introduce->SetText(TextManager::GetText(table->firstget_string));
    // A character without a voice row gets the text and stays silent.
    if (const auto voice = Table_Manager::Instance()->GetData<Table_Voice>(table->id))
        SendMessage(MessageID::Call_Audio_Voice_LastOne, voice->ui_get);
}

void UICommonGachaAnimationEvent::GachaProductionEvent(AnimationEvent gachaEvent) {
    switch (gachaEvent) {
    case AnimationEvent::Top: return SpineImage->AwayFromFollwerTop();
    case AnimationEvent::Mid: return SpineImage->AwayFromFollwerMid();
    case AnimationEvent::Bottom: return SpineImage->AwayFromFollwerBottom();
    }
}
