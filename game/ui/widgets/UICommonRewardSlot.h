#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "game/ui/controls/UIButtonBase.h"

class Animator;
class Image;
class Label;
class Sprite;
class UICommonCharacterSlot;

/// A reward of any kind, with its count. A tap opens the popup that explains it.
class UICommonRewardSlot : public UIButtonBase {
public:
    /// How splendidly a reward appears.
    enum class Type_FxGrade { None, Noraml, Unique, Epic };

    /// Shows the reward of the next three fields from the start.
    bool Init = false;
    int CurrencyID = 0;
    int ItemID = 0;
    int CountValue = 0;

    Ref<GameObject> Window; // all that is seen
    Ref<GameObject> Back;   // the plate behind an icon
    Ref<Image> Icon;
    Ref<Image> ZovuryeImage; // a character's piece or token
    Ref<Image> ZovuryeImageGrade;
    Ref<Label> Count;
    Ref<UICommonCharacterSlot> CharacterSlot;
    Ref<::Animator> Animator; // without one the slot just appears
    Ref<GameObject> FxDim;    // without one there are no effects
    // For `Noraml`, `Unique` and `Epic`: the burst, and the glow that stays.
    List<Ref<GameObject>> Fxs;
    List<Ref<GameObject>> AfterFxs;
    Template FxRewardGetObject;
    List<Ref<Sprite>> Sprites_Grade;

    /// `currecyID` is an `ID_Currency`. A count of 1 or less shows only with `countBelowOneVisible`, and 0 only with
    /// `countZeroVisible` too, in red.
    void Set(int currecyID, int itemID, int count, bool countZeroVisible = false, bool countBelowOneVisible = true);
    void SetEnableBack(bool enable);
    /// Until the next icon is set.
    void SetBack(bool enable);
    /// Greys the icon and the count, or makes them white again.
    void SetEnable(bool isEnable);

    /// Slots with the indexes 0, 1, 2 ... appear one after another.
    void PlayAnimation(int delayIndex, Type_FxGrade grade);
    void PlayFx(Type_FxGrade grade);
    /// Marks the reward that is the next to be had.
    void EnableRewardFX(bool isEnable);

protected:
    void AwakeImpl() override;
    void OnDisable() override;
    void OnClickImpl() override;

private:
    void ShowPicture();
    void ShowCharacterGood();
    void ShowCount(int count, bool countZeroVisible, bool countBelowOneVisible);
    void Appear(Type_FxGrade grade);
    void HideFx();
    void NoteBackOfTemplate();

    Ref<GameObject> _fxRewardGet;
    int _currecyID = 0;
    int _itemID = 0;
    std::optional<bool> _backEnable; // a hidden slot may be filled before its set-up
    Tween _appearance;               // the wait for it
};
