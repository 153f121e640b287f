#pragma once

#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/ui/lists/UIListItemBase.h"

class Image;
class Label;
class Sprite;
class UICommonSDImage;

/// One stage on the path: cleared, next to be played, or locked.
class UIStage_List_Item : public UIListItemBase {
public:
    using StageInfo = UIStage_List_Item_StageInfo;

    /// The places in a `Sprites_Node`.
    enum class Node { Cleared, Open, Locked, Boss };

    Ref<Image> Image_Node;
    List<Ref<Sprite>> Sprites_Node;
    List<Ref<Image>> Images_Box;
    Ref<Label> TMP_Rareness; // the difficulty
    Ref<Label> TMP_StageName;
    Ref<Label> TMP_Level; // this and the next: of the leader
    Ref<Label> TMP_Name;
    Ref<UICommonSDImage> SD_Character;
    Ref<UICommonSDImage> SD_Monster;
    Ref<UICommonSDImage> SD_LockedMonster;
    Ref<GameObject> Clear;
    Ref<GameObject> CharacterInfo; // the leader facing the boss
    Ref<GameObject> Box_Up;
    Ref<GameObject> Box_Down;
    Ref<::Button> Button_FirstRewardDown;
    Ref<::Button> Button_FirstRewardUp;
    Ref<::Button> Button_Enter;

    void UpdateInfo() override;
    void OnClickFirstReward();
    void OnClickEnter();

protected:
    void AwakeImpl() override;
    void OnClickAudio() override;

private:
    void ShowState();
    void ShowBoss(const Ref<UICommonSDImage>& figure, const String& animation);

    Ref<StageInfo> _info;
};

/// Stands in for the path during the first tutorial, with its one stage.
class UIStage_Tutorial : public UIBase {
public:
    Ref<Image> Image_Box;
    Ref<Label> TMP_Rareness;
    Ref<Label> TMP_StageName;
    Ref<Label> TMP_Level;
    Ref<Label> TMP_Name;
    Ref<UICommonSDImage> SD_Character;
    Ref<Button> Button_FirstRewardDown;
    Ref<Button> Button_Enter;

    void SetStageInfo(const Ref<Data_Stage>& info, const Ref<Data_User>& userData);
    void EnterStageInfo();
    void OnClickFirstReward();
    void OnClickEnter();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Data_Stage> _info;
    Ref<UIStage_List_Item::StageInfo> _stageInfo;
};
