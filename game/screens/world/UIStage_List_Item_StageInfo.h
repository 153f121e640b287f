#pragma once

#include "game/ui/stack/OpenScreen.h"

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

    /// For a stage that is opened past its list.
    static Ref<UIStage_List_Item_StageInfo> Describe(const Ref<Data_User>& user, const Ref<Data_Stage>& stage);
    /// What makes the list of its world go on to this stage's ready screen.
    List<ScreenMessage> GetMessagesToOpen();
};
