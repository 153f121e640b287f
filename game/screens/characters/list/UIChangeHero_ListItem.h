#pragma once

#include "game/ui/lists/UIListItemBase.h"

class Data_Character_Zovurari;
class Image;

class UIChangeHero_List_SelectInfo : public Object {
public:
    Ref<Data_Character_Zovurari> ZovurariData;
    bool IsSelected = false;
    bool IsEquiped = false; // stands on the profile now
};

/// One of the characters from which the profile's portrait is picked.
class UIChangeHero_ListItem : public UIListItemBase {
public:
    Ref<Image> Portrait;
    Ref<GameObject> Selected;
    Ref<GameObject> Equiped;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<UIChangeHero_List_SelectInfo> _info;
};
