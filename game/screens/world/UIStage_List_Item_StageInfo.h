#pragma once

#include "engine/object/Ref.h"

class Data_Stage;
class Data_User;

/// One stage, as the stage list and the stage's own window see it.
class UIStage_List_Item_StageInfo : public Object {
public:
    Ref<Data_Stage> DataPreStage; // none for the first of its list
    Ref<Data_Stage> DataStage;
    Ref<Data_User> DataUser;
    int Index = 0;            // within its difficulty, from 1
    bool IsBossStage = false; // the last of its list
};
