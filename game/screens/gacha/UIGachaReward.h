#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

class Animator;
class Button;
class Image;
class Sprite;
class Table_Character;

/// Of three effects for the grades 3, 4 and 5, switches on that of the grade and the others off.
void ShowGradeEffect(const List<Ref<GameObject>>& effects, int grade);

/// The card of a drawn character. One whom the player had already changes between its picture and its token.
class UIGachaReward_Slot : public MessageListener {
public:
    Ref<Image> Image_Illust;
    Ref<Image> Image_Frame;
    List<Ref<Sprite>> Sprites_Frame;
    Ref<Image> Image_Grade;
    List<Ref<Sprite>> Sprites_Grade;
    Ref<Image> Image_Token;
    // For the grades 3, 4 and 5: the glow that stays, and the burst.
    Ref<GameObject> FX_R;
    Ref<GameObject> FX_SSR;
    Ref<GameObject> FX_UR;
    List<Ref<GameObject>> FX_Once;
    Ref<Animator> Animation_GachaIntro; // its object holds all that is seen

    /// The card stays hidden until it makes its entrance.
    void Set(const Ref<Table_Character>& character, bool isPiece);
    void PlayAimation();

    /// To the token or, without `isOut`, back; and so on for ever.
    void StartFade(bool isOut);

private:
    Ref<Table_Character> _character;
    bool _isPiece = false;
};

/// All characters of a draw. The input is held until a second after the last has come in.
class UIGachaReward : public UIBase {
public:
    Ref<Transform> Items;
    Template Slot;
    Ref<Button> Button_Exit;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    static constexpr float _intoDelay = 0.1f;
    static constexpr float _inputUnLockDelay = 1;

    void BringIn(int index);
    void Settle();
    void OnClickExit();

    List<Ref<UIGachaReward_Slot>> _listSlot;
};
