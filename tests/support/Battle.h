#pragma once

#include "game/battle/units/BattleCharacter.h"
#include "tests/support/Bus.h"
#include "tests/support/ScreenStage.h"

class BattleCharacterController;
class Data_Stage;
class Data_Team_Zovurari;
class Game;
class Msg_BattlePvPReady;
class Msg_BattleStageReady;
class Scene;

/// The real scene of a stage battle or an arena's, with the services of the interface around it. Nobody answers
/// requests, and somebody must be logged in. One may follow another in a test.
///
///     const auto user = LogInOffline();
///     Battle battle(TeamOf({1, 2, 3, 4}, 10), 1011);
///     battle.PlayToPlayersTurn();
///     battle.Monster(0)->ForceDeath();
///     EXPECT_TRUE(battle.PlayOut());
///
/// What does not come about throws an `Error` that names the last messages.
class Battle {
public:
    /// Each steps until the loading cover has lifted.
    Battle(const Ref<Data_Team_Zovurari>& team, int stageID);
    Battle(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Stage>& stage);
    explicit Battle(const Ref<Msg_BattlePvPReady>& arena);
    Battle(const Battle&) = delete;
    ~Battle();

    /// Steps until the message comes once more.
    void PlayUntil(MessageID msgID);

    /// Until the player is next asked for cards.
    void PlayToPlayersTurn();
    void SetAutoPlay(bool on);

    /// On automatic play, until the outcome. True for a win.
    bool PlayOut();

    // Of those that are standing.
    Ref<BattleCharacter> Ally(int index) const;
    Ref<BattleCharacter> Monster(int index) const;

    BusLog bus;
    Ref<Msg_BattleStageReady> ready; // none in an arena
    Ref<BattleCharacterController> fighters;

private:
    void Load(const String& sceneName, const Any& start);
    void PlayUntil(const std::function<bool(const BusLog::Delivery&)>& isAwaited, const std::string& what);

    Ref<GameObject> _services;
    Ref<Scene> _scene;
};

/// Characters that nobody owns; 0 leaves a slot empty, and the first leads. From `awaken` 1 on they have their leader
/// skill, and later their passive one.
Ref<Data_Team_Zovurari> TeamOf(const List<int>& characterIDs, int level, int awaken = 0);

/// The arena of the player who is logged in, with these teams. The opponent's is given that power.
Ref<Msg_BattlePvPReady> DuelOf(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Team_Zovurari>& enemy,
                               int enemyPower);

/// In the real game: asks its server for the stage with the player's first team, and steps until the cover has lifted.
void StartStage(Game& game, int stageID);
