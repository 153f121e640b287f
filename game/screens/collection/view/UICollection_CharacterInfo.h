#pragma once

#include "engine/anim/Tween.h"
#include "game/screens/collection/view/CollectionView.h"
#include "game/ui/base/LazyTabs.h"

class Image;
class Label;
class Sprite;
class UICommonIllustImage;
class UICommonSDImage;

/// Any character of the game, to look at; one that the player does not own is a silhouette. Whoever opens the view
/// delivers `Call_CollectionCharacterInfo_SetZovurariData`, and answers its left and right buttons with the same.
class UICollection_CharacterInfo : public CollectionView {
public:
    static constexpr float IllustFadeInDuration = 0.2f;

    Ref<Label> Name;
    Ref<Label> CV;
    Ref<Image> Grade;
    Ref<Image> AffiliationBack;
    Ref<UICommonIllustImage> Illust;
    List<Ref<Sprite>> GradeMarkSprites;
    List<Ref<Sprite>> AffiliationImages;
    Ref<UICommonSDImage> CommonSDImage;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnCharacter() override;
    void UpdateInfo() override;

private:
    void SetBaseInfo();
    void ShowIllust();
    Color GetTint() const;

    bool _isInit = false; // the first tab has been chosen
    Tween _illustWait;
};

/// The tabs of the view.
class UICollection_CharacterInfoTap : public LazyTabs {
public:
    enum class Tap { None, Profile, Skill };

    static constexpr char TapWindow1Name[] = "UICollection_CharacterInfo_TapWindow01";
    static constexpr char TapWindow2Name[] = "UICollection_CharacterInfo_TapWindow02";

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ChangeTap(Tap tap);
    void CreateTapWindow(Tap tap);

    Tap _currentTap = Tap::None;
    Ref<Data_Character_Zovurari> _currentZovuraireData;
};
