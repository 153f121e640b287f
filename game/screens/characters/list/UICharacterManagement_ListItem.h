#pragma once

#include "engine/math/Color.h"
#include "game/ui/lists/UIListItemBase.h"

class Data_Character_Zovurari;
class Image;
class Label;
class Sprite;
class UICommonContentNotice;

/// A character's card. A tap opens its information screen behind the curtain.
class UICharacterManagement_ListItem : public UIListItemBase {
public:
    Ref<Image> Back;
    Ref<Image> Potrait;
    Ref<GameObject> PotraitCover1; // the frame of the highest grade
    Ref<GameObject> PotraitCover2; // and of the others
    Ref<Label> Level;
    Ref<Image> Grade;
    Ref<Image> Awaken;
    Ref<GameObject> Rebirth;
    Ref<Label> Name;
    Ref<Label> AffiliationName;
    Ref<Image> AffiliationIcon;
    Ref<GameObject> Bookmark;
    Ref<UICommonContentNotice> NoticeMark;

    // For the values from 1 on.
    List<Ref<Sprite>> BackSprites;
    List<Ref<Sprite>> GradeSprites;
    List<Color> NameColors;
    List<Ref<Sprite>> AffiliationSprites;
    List<Ref<Sprite>> AwakenSprites;

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void UpdateMark();

    Ref<Data_Character_Zovurari> _zovurariData;
};
