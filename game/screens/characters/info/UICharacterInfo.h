#pragma once

#include "engine/anim/Tween.h"
#include "game/screens/characters/CharacterView.h"

class Image;
class Label;
class ObjectSpawnPool;
class Sprite;
class UICommonIllustImage;
class UICommonSDImage;

/// The head of the screen on which one character is looked at and grown: its name, marks and pictures. The screen owns
/// no list; whichever screen lies below answers its paging buttons.
class UICharacterInfo : public CharacterView {
public:
    // Real seconds. The pictures wait a moment, so that quick paging loads only the last character's.
    static constexpr float ShowDelay_Illust = 0.2f;
    static constexpr float ShowDelay_SD = 0.3f;
    static constexpr float IllustFadeInDuration = 0.2f;
    static constexpr float LevelUpFxDuration = 2;
    static constexpr char LevelUpFxName_Back[] = "fx_ui_levelupbgeff_b";
    static constexpr char LevelUpFxName_Front[] = "fx_ui_levelupbgeff_f";

    Ref<Label> Name;
    Ref<Image> Grade;
    List<Ref<Sprite>> GradeMarkSprites;
    Ref<Image> AwakeMark;
    List<Ref<Sprite>> AwakeSprites;
    Ref<GameObject> Rebirth;
    Ref<UICommonIllustImage> Illust;
    Ref<UICommonSDImage> CommonSDImage;
    Ref<GameObject> LevelUpEffect1; // behind the character
    Ref<GameObject> LevelUpEffect2; // in front of it
    Ref<ObjectSpawnPool> LevelUpFxPool;

    static void Open(const Ref<Data_Character_Zovurari>& character);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    List<MessageID> CharacterMessages() const override;
    void OnCharacter() override;
    void UpdateInfo() override;

private:
    void SetBaseInfo();
    void ShowSD();
    void ShowIllust();
    void PlayLevelUpFx(const String& name, const Ref<GameObject>& anchor);

    Tween _illustTween;
    Tween _sdTween;
    bool _tabOpened = false;
};
