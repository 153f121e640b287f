/*
 * Draws the marks that describe a character: grade, awakening, stars, portrait and the sign of
 * being new. The functions keep no state of their own; they read the character and set the widgets
 * they are given.
 */
#include "game/screens/characters/CharacterMarks.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "game/core/SaveManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

void ShowGradeMark(const Ref<Image>& mark, const List<Ref<Sprite>>& sprites, const Data_Character_Zovurari& character) {
    ShowSprite(mark, SpriteOfStep(sprites, int(character.Grade())));
}

void ShowAwakenMark(const Ref<Image>& mark, const List<Ref<Sprite>>& sprites,
                    const Data_Character_Zovurari& character) {
    ShowSprite(mark, SpriteOfStep(sprites, character.Awaken));
}

// Lights `count` children of the row, from either end. With five stars, a count of 3 and
// `fromTheLast`, children 4, 3 and 2 are lit; a count of 0 hides the row.
void ShowStars(const Ref<GameObject>& row, int count, bool fromTheLast) {
    row->SetActive(count > 0);
    const int stars = row->GetChildCount();
    for (int star = 0; star < stars; ++star)
        row->GetChild(fromTheLast ? stars - 1 - star : star)->SetActive(star < count);
}

void ClearNewMark(const Data_Character_Zovurari& character) {
    // The notices are told to update only when the removal reports success, so calling this again
    // for the same character sends nothing more.
    if (SaveManager::RemoveStringFromList(SaveManager::Key::NewZovuraris, FormatValue(character.ID())))
        MessageManager::SendMessage(MessageID::Call_ContentNotice_Update);
}

void ShowPortrait(const Ref<UICommonCharacterSlot>& slot, const Data_Character_Zovurari& character) {
    slot->Set(character.Level, int(character.Grade()), character.Awaken, character.Rebirth, character.ResourceKey(),
              false);
}
