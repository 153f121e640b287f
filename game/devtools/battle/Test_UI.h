#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/player/world/Data_Stage.h"

class UserController;

/// A stage of the waves of a placement, with the strengths and the AI that a developer has set. It drops nothing.
class Data_Stage_Test : public Data_Stage {
public:
    Data_Stage_Test(int stageEnemyDataID, const String& mapName, int monsterTeamPower, int stageLevel,
                    int stageSkillLevel, const String& phaseAiType);

    /// Goes by the values that it was made with, whatever it is given.
    void PlayReady(int checkStageID, const String& monsterAIs, int stagePower, int stageLevel, int monsterSkillLevel,
                   int stageRewardGold) override;

private:
    int _stageEnemyDataID;
    int _monsterTeamPower;
    int _stageLevel;
    int _stageSkillLevel;
    String _phaseAiType;
};

/// Starts the battle of the saved set-up as soon as the player is logged in, and shows the window that goes with it.
/// A set-up that names what does not exist is logged, and starts nothing.
class Test_UI : public MessageListener {
public:
    Ref<GameObject> SkillTestWindow;
    Ref<GameObject> AITestWindow;
    Ref<::UserController> UserController;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void ApplySpeed();
    void Launch();
};
