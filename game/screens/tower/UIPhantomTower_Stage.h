#pragma once

#include "engine/scene/Template.h"
#include "game/ui/base/UIBase.h"

// The tower as it is drawn: floors, in bodies of five, in sectors of the scroll view.

class Button;
class Data_Stage;
class Image;
class Label;
class Sprite;
class Table_Stage;

/// One floor. Those that are cleared and the next one can be picked.
class UIPhantomTower_Stage : public MessageListener {
public:
    class StageInfo : public Object {
    public:
        Ref<Table_Stage> TableStage;
        Ref<Data_Stage> DataStage;
        Ref<Data_User> DataUser;
    };

    /// Every so many floors there is a boss, and a bonus.
    static constexpr int BossInterval = 10;

    Ref<GameObject> Lock; // not used
    Ref<Label> StageNumber;
    Ref<Button> EnterButton;
    Ref<GameObject> Selected;
    Ref<GameObject> Current;
    Ref<Image> BackImage;
    Ref<GameObject> Clear;
    Ref<GameObject> Reward;
    Ref<GameObject> Dim;
    Ref<Image> Image_Box;
    Ref<Button> Button_FirstReward;

    // Each for a floor that is not cleared, and for one that is.
    List<Ref<Sprite>> NormalBack;
    List<Ref<Sprite>> BossBack;

    /// The floors whose ids lie in a range, both ends included.
    static List<Ref<StageInfo>> GetFloors(const Ref<Data_User>& userData, int firstID, int lastID);
    /// All of the tower, from the bottom.
    static List<Ref<StageInfo>> GetFloors(const Ref<Data_User>& userData);
    static int NumberOf(const Ref<Table_Stage>& floor);

    void SetInfo(const Ref<StageInfo>& info);
    void EnterStage();
    void OnClickFirstReward();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<StageInfo> _info;
};

class UIPhantomTower_TowerBody : public MessageListener {
public:
    List<Ref<UIPhantomTower_Stage>> Stages; // from the bottom

    void SetStageInfo(const List<Ref<UIPhantomTower_Stage::StageInfo>>& floors);
};

/// The place of one body, which is only made when it comes near the view.
class UIPhantomTower_Sector : public MessageListener {
public:
    Template TowerBody;
    int TowerIndex = 0; // of its lowest floor among all, from 0

    /// Takes its own out of all floors, once.
    void SetStageInfo(const List<Ref<UIPhantomTower_Stage::StageInfo>>& floors);
    Ref<UIPhantomTower_TowerBody> GetBody();

private:
    Ref<UIPhantomTower_TowerBody> _body;
    bool _isSet = false;
};

/// Ten floors at once, of a tower that changes with the month.
class UIPhantomTower_List_SectorItem : public UIBase {
public:
    int StepIndex = 0; // which ten
    List<Ref<UIPhantomTower_Stage>> Stages;

    void SetStageInfo();

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
};

/// Floats up and down.
class UIPhantomTower_DecorationMove : public MessageListener {
public:
    void SetMove();

protected:
    void AwakeImpl() override;

private:
    static constexpr float _moveDuration = 20; // the distance
    static constexpr float _moveTime = 2;
};
