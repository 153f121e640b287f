/*
 * Runs real battles for tests, stepping frames until an awaited message arrives. The constructors
 * go through Load, which brings up the scene, hands over the start data and returns once loading
 * has ended. The play methods share one waiting loop that throws when a battle stalls or never
 * ends. TeamOf and DuelOf prepare the data for it, while StartStage enters a stage through the
 * running game instead.
 */
#include "tests/support/Battle.h"

#include "engine/scene/Scenes.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/core/SaveManager.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/Data_User.h"
#include "game/player/UserController.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/Frames.h"
#include "tests/support/Game.h"
#include "tests/support/InterfaceServices.h"

using enum MessageID;

namespace {

/// Longer than any pause that a battle makes between two turns.
constexpr int PatienceFrames = 60 * 60;
// 216,000 frames, sixty times the patience. This stops a battle whose turns keep coming without
// the awaited message.
constexpr int MostFrames = 60 * 60 * 60;

/// The tip for the first battle would hold the game until it is tapped.
void SkipTip() {
    SaveManager::SetInt(SaveManager::Key::InGameToolTip, 1);
}

std::string LastMessages(const BusLog& bus) {
    std::string names;
    // The span may not be asked for more than it holds, hence the minimum: 12 deliveries give all
    // 12, and 100 give the last 30.
    for (const auto& delivery : std::span(bus.All()).last(std::min<size_t>(bus.All().size(), 30)))
        names += fmt::format("\n{} {} {}", delivery.frame, EnumName(delivery.id), delivery.data.ToString());
    return names;
}

} // namespace

Battle::Battle(const Ref<Data_Team_Zovurari>& team, int stageID) : Battle(team, New<Data_Stage>(stageID, "", 0)) {}

Battle::Battle(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Stage>& stage)
    : ready(New<Msg_BattleStageReady>()), _services(CreateInterfaceServices()) {
    // Done before the scene is loaded, so that the battle already finds the tip marked as seen.
    SkipTip();
    team->PlayReady();
    ready->AllyTeamData = team;
    ready->StageData = stage;

    Load("BattleStageScene", ready);
}

Battle::Battle(const Ref<Msg_BattlePvPReady>& arena) : _services(CreateInterfaceServices()) {
    Load("BattlePvPScene", arena);
    Send(Event_PvPBattle_LoadingFinish); // for the versus screen
}

void Battle::Load(const String& sceneName, const Any& start) {
    Scenes::Load(sceneName);
    // The scene is looked up only after these frames, which give the load time to take effect.
    StepFrames(2);
    _scene = Scenes::Find(sceneName);
    // The root object bears the same name as its scene, and the fighters' controller is found
    // below it.
    fighters = _scene->FindRoot(sceneName)->GetComponentInChildren<BattleCharacterController>();
    Scenes::SetActive(_scene);
    // The player's data is asked for and gets a frame to arrive before the battle starts to load.
    Send(Call_Info_UserData);
    StepFrames();
    Send(Call_Battle_LoadingStart, start);
    PlayUntil(Call_Battle_LoadingEnd);
}

Battle::~Battle() {
    if (_scene) Scenes::Unload(_scene->GetName());
    if (_services) _services->Destroy();
    // Gives the unloading and the destroyed services time to finish before the time origin is set
    // again for whatever runs next.
    StepFrames(2);
    TimeManager::SetOrigin();
}

void Battle::PlayUntil(const std::function<bool(const BusLog::Delivery&)>& isAwaited, const std::string& what) {
    // Only messages that arrive after this call count, so an earlier one of the same kind does not
    // end the wait.
    size_t seen = bus.All().size();
    for (int frames = 0, idleFrames = 0; frames < MostFrames; ++frames) {
        StepFrames();
        for (; seen < bus.All().size(); ++seen) {
            if (isAwaited(bus.All()[seen])) return;
            // Each new turn starts the patience afresh. The limit is thus on the time since the
            // last turn began, not on the length of the battle: the 3,601st frame without a turn
            // throws.
            if (bus.All()[seen].id == Event_Battle_BeginTeamTurn) idleFrames = 0;
        }
        if (++idleFrames > PatienceFrames) throw Error("The battle stands still before " + what + LastMessages(bus));
    }
    throw Error("The battle goes on for ever without " + what);
}

void Battle::PlayUntil(MessageID msgID) {
    PlayUntil([&](const auto& delivery) { return delivery.id == msgID; }, EnumName(msgID));
}

void Battle::PlayToPlayersTurn() {
    // The message comes for either side and carries the group whose turn begins, so turns of the
    // monsters are passed over.
    const auto isPlayersTurn = [](const BusLog::Delivery& delivery) {
        return delivery.id == Event_Battle_BeginTeamTurn && delivery.data.As<int>() == CharacterGroupID::Ally;
    };
    PlayUntil(isPlayersTurn, "the player's turn");
}

void Battle::SetAutoPlay(bool on) {
    Send(Event_Battle_AutoPlay, on);
}

bool Battle::PlayOut() {
    const auto isOutcome = [](const BusLog::Delivery& delivery) {
        return delivery.id == Event_Battle_GameResult_Success || delivery.id == Event_Battle_GameResult_Failure;
    };
    // The player's side needs no input from here on. Auto play is left on afterwards.
    SetAutoPlay(true);
    PlayUntil(isOutcome, "an outcome");
    // The wait ends on either outcome, and the log then tells which: after a failure it holds no
    // success.
    return bus.Count(Event_Battle_GameResult_Success) > 0;
}

Ref<BattleCharacter> Battle::Ally(int index) const {
    return fighters->GetCharacterList(CharacterGroupID::Ally)[index];
}

Ref<BattleCharacter> Battle::Monster(int index) const {
    return fighters->GetCharacterList(CharacterGroupID::Monster)[index];
}

// Keeps one place for each id. An id of 0 puts a null there, so {3, 0, 7} makes a team of three
// places with the middle one empty. The list needs at least one id, because the first is also
// passed to the team by itself.
Ref<Data_Team_Zovurari> TeamOf(const List<int>& characterIDs, int level, int awaken) {
    List<Ref<Data_Character_Zovurari>> members;
    for (const int id : characterIDs) {
        const auto row = id ? Table_Manager::Instance()->GetData<Table_Character>(id) : nullptr;
        members.Add(row ? New<Data_Character_Zovurari>(row, level, level, 1, 0, 0, awaken, 1, 1, 1, 0, 0, true)
                        : nullptr);
    }
    return New<Data_Team_Zovurari>(0, characterIDs.First(), members);
}

Ref<Msg_BattlePvPReady> DuelOf(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Team_Zovurari>& enemy,
                               int enemyPower) {
    // Needs a loaded scene with a UserController, and a player whose arena data lists at least one
    // enemy.
    const auto user = Scenes::FindComponents<UserController>().First()->UserData;
    // The message is built for a listed enemy first, and then both of its teams are replaced. They
    // are made ready only after that, so that it happens to the teams that will fight.
    const auto duel = ArenaEntry::CreateReady(user, user->PvPData->Enemies.First(), false);
    duel->AllyTeamData = team;
    duel->EnemyTeamData = New<Data_Team_Enemy>(enemy->ZovurariIDs.First(), enemy->Zovuraris(), enemyPower);
    duel->AllyTeamData->PlayPvPReady();
    duel->EnemyTeamData->PlayPvPReady();
    return duel;
}

void StartStage(Game& game, int stageID) {
    SkipTip();
    // Counted before the request, so that the end of loading of an earlier battle is not taken for
    // this one.
    const int before = game.bus.Count(Call_Battle_LoadingEnd);
    Send(Request_Net_Packet, New<Network::Packet_StageStart>(stageID));
    if (!StepWhileWaiting([&] { return game.bus.Count(Call_Battle_LoadingEnd) > before; }))
        throw Error("The stage does not start" + LastMessages(game.bus));
}
