#pragma once

#include "game/ui/base/UIBase.h"

class Image;
class Label;
class Sprite;
class Table_Stage;
class UICommonSDImage;
class UICommonSDReadyBattle;
class UIStage_List_Item_StageInfo;
namespace Network {
struct Game_events;
}

/// The popup of one stage of a world, from which its battle is started. It is opened with `Event_Stage_Info`.
class UIStage_StageWindow : public UIBase {
public:
    Ref<UICommonSDReadyBattle> ReadyBattle;
    Ref<UICommonSDReadyBattle> ReadyBattleRecommendMode; // not used
    Ref<UICommonSDImage> Character;                      // with its name and level: the chosen team's leader
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Level;
    Ref<Label> TMP_StageName;
    Ref<Label> TMP_WorldName;
    Ref<Label> TMP_Rareness;
    Ref<Image> Image_Node;
    List<Ref<Sprite>> Sprites_Node;
    Ref<Image> Image_Affiliation;
    Ref<Image> Image_Box;
    List<Ref<Sprite>> Sprites_Affiliation;
    Ref<GameObject> Window;
    Ref<GameObject> SweepButton; // not used

    void SetStageInfo();
    void SetCharacterInfo();
    /// The hearts that the stage costs now.
    int CalculateActivePoint(const Ref<Table_Stage>& stage) const;
    void OnClickStart();
    void OnClickMonsters();
    void OnClickRewards();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowPlace(const Ref<Table_Stage>& stage);

    Ref<UIStage_List_Item_StageInfo> _info;
    Ref<Network::Game_events> _eventInfo;
    int _curTeamIndex = 0;
};

/// A notice on the battle's screen that fades in and out, and then lets the battle begin.
class UIStageNotice : public MessageListener {
public:
    Ref<Image> NoticeImage;

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;

private:
    Task Play();
};
