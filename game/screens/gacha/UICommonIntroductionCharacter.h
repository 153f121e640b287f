#pragma once

#include "game/core/bus/MessageListener.h"

class Image;
class Label;
class Sprite;
class Table_Character;
class UICommonIllustImage;

/// The pictures and texts of one card of the reveal. A card may lack any of them.
class UICommonIntroductionCharacter : public MessageListener {
public:
    Ref<UICommonIllustImage> Image_Illust;
    // For a character without a moving illustration.
    Ref<Image> Image_Normal;
    Ref<Image> Image_NormalFace;
    Ref<Image> Image_Grade;
    List<Ref<Label>> TMP_Name;
    List<Ref<Label>> TMP_NameEng;
    Ref<Label> TMP_CV;
    Ref<Label> TMP_Introduce; // on a card that has it, the character speaks
    List<Ref<Sprite>> Sprites_Grade;

    void Set(const Ref<Table_Character>& table);

private:
    void ShowIllustration(const String& key);
    void Introduce(const Ref<Table_Character>& table);
};

/// Lets a card's clip put the head, the middle or the feet of the illustration in the card's centre.
class UICommonGachaAnimationEvent : public Component {
public:
    enum class AnimationEvent { Top, Mid, Bottom };

    Ref<UICommonIllustImage> SpineImage;

    void GachaProductionEvent(AnimationEvent gachaEvent);
};
