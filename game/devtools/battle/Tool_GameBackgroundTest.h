#pragma once

#include "engine/scene/Component.h"
#include "game/devtools/battle/Tool_GameTestSaveData.h"

class BattleCharacter;
class BattleStageBackgroundLayerController;

/// Lets a battle's map roll by. The setting "map" names another than the scene's.
class Tool_GameBackgroundTest : public Component {
public:
    Name_IngameBackground BackgroundName = Name_IngameBackground::Map_Forest;
    Ref<Transform> MainCamera;
    bool CreateStartup = false;
    Ref<BattleStageBackgroundLayerController> BattleBackgroundLayerController;

    void SetBackground(Name_IngameBackground backgroundName);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float _frameSeconds = 0; // smoothed
};

/// A place where patches and scripts can keep the fighters that they look into. The game puts none here.
class Tool_CharacterInfoManager : public Object {
public:
    List<Ref<BattleCharacter>> ZovurariList;
    List<Ref<BattleCharacter>> EnemyList;
    List<Ref<BattleCharacter>> MonsterList;

    static Ref<Tool_CharacterInfoManager> Instance();
};
