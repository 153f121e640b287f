#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Image;
class Label;

/// Knows its target, and leaves going there to the template.
class PopupDialog_ItemInfo_Button_ShortCut : public UIButtonBase {
public:
    int NaviID = 0; // a `Type_Navigation`
};

/// A row with the icon and the name of a place in the game.
class PopupDialog_ItemInfo_SortCutInfo : public Component {
public:
    Ref<Image> Icon;
    Ref<Label> NaviName;
    Ref<PopupDialog_ItemInfo_Button_ShortCut> ShortCutButton;

    void Set(int naviID);
};
