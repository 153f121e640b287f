/*
 * Fills or empties a character's portrait by switching its parts on and off and by picking sprites
 * from lists that count from step 1. The short `Set` goes through the long one with zeros, so both
 * mark the slot as filled. A team hands its calls on to the slot at the given index.
 */
#include "game/ui/widgets/UICommonCharacterSlot.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/ui/widgets/Pictures.h"

void UICommonCharacterSlot::OnCreate() {
    // Blanking now would wipe out a `Set` that came before this call.
    if (_isInit) return;
    SetSelection(false);
    SetBlank();
}

void UICommonCharacterSlot::Set(int level, int grade, int awaken, int rebirth, const String& resourceKey, bool leader) {
    LevelWindow->SetActive(level > 0);
    if (level > 0) Level->SetText(FormatValue(level));
    CharacterImage->GetGameObject()->SetActive(true);
    CharacterImage->Sprite = ResourceLoad::GetCharacterPotraitImage(resourceKey);
    // A grade of 0 still gets the first frame, while the mark below is asked for step 0 and so has
    // no picture.
    ShowSprite(GradeFrame, SpriteOfStep(GradeFrameSprites, std::max(grade, 1)));
    ShowSprite(GradeMark, SpriteOfStep(GradeMarkSprites, grade));
    ShowSprite(AwakenMark, SpriteOfStep(AwakenSprites, awaken));
    RebirthWindow->SetActive(rebirth > 0);
    // With 2 rebirths and 5 children the first two are on and the rest off; more rebirths than
    // children just light them all.
    for (int pip = 0; pip < RebirthWindow->GetChildCount(); ++pip)
        RebirthWindow->GetChild(pip)->SetActive(pip < rebirth);
    LeaderMark->SetActive(leader);
    _isInit = true;
}

void UICommonCharacterSlot::Set(int grade, const String& resourceKey) {
    Set(0, grade, 0, 0, resourceKey, false);
}

void UICommonCharacterSlot::SetBlank() {
    Level->SetText("");
    ShowSprite(GradeFrame, SpriteOfStep(GradeFrameSprites, 1));
    for (const Ref<Image>& picture : {CharacterImage, GradeMark, AwakenMark}) ShowSprite(picture, nullptr);
    for (const Ref<GameObject>& part : {LevelWindow, RebirthWindow, LeaderMark}) part->SetActive(false);
}

void UICommonCharacterSlot::SetDead(bool dead) {
    Dead->SetActive(dead);
}

void UICommonCharacterSlot::SetSelection(bool selection) {
    if (Selection) Selection->SetActive(selection);
}

void UICommonTeamInfo::Set(int index, int level, int grade, int awaken, int rebirth, const String& resourceKey,
                           bool leader) {
    if (InfoSlots.HasIndex(index)) InfoSlots[index]->Set(level, grade, awaken, rebirth, resourceKey, leader);
}

void UICommonTeamInfo::SetBlank(int index) {
    if (InfoSlots.HasIndex(index)) InfoSlots[index]->SetBlank();
}
