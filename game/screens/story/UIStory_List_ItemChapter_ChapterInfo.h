#pragma once

#include "engine/object/Ref.h"

class Data_User;
class Table_Story;

/// A chapter for the story window to open.
class UIStory_List_ItemChapter_ChapterInfo : public Object {
public:
    Ref<Table_Story> Story;
    Ref<Data_User> UserData;
};
