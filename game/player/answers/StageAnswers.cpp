/*
 * Applies the answers about stages: their states, the start of a battle, its completion and the
 * sweep. A start updates the hearts, remembers stage and team, and then asks for the battle scene.
 * Completion and sweep share the rest of the path: copy the user, apply the gains, report the
 * difference, then count achievements. These three take the whole packet instead of its answer,
 * because analytics is given the packet and completion also reads the request.
 */
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/answers/Applier.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"

using namespace Network;

namespace {

// Ties a range of stage IDs to the name under which it is tracked and to the achievement that its
// victories raise. The range has no upper end of its own.
struct Dungeon {
    int firstStageID;
    const char* trackedAs;
    Type_Achievement victories;
};

// Must be ordered from the highest first ID to the lowest, because the search stops at the first
// entry that the stage reaches. If the first IDs were 300, 200 and 100, stage 250 would belong to
// the second entry; in the reverse order it would wrongly end up with 100.
constexpr Dungeon Dungeons[] = {
    {GameDefine::StageID_Fountain, "daily_battle_water", Type_Achievement::AstronHealthClear},
    {GameDefine::StageID_Treasure, "daily_battle_money", Type_Achievement::AstronTreasureClear},
    {GameDefine::StageID_Ether, "daily_battle_ether", Type_Achievement::AstronMineClear},
};

// Null for a stage of another type, and for one whose ID lies below every first ID.
const Dungeon* FindDungeon(const Table_Stage& row) {
    if (Type_Stage(row.stage_type) != Type_Stage::Astron) return nullptr;
    for (const Dungeon& dungeon : Dungeons)
        if (row.id >= dungeon.firstStageID) return &dungeon;
    return nullptr;
}

// A missing stage gives a missing row, so callers have to test the row before they read it.
Ref<Table_Stage> FindRow(const Ref<StageInfo>& stage) {
    return stage ? Table_Manager::Instance()->GetData<Table_Stage>(stage->stage_id) : nullptr;
}

struct Stages : Internal::Applier {
    void SetStates(Packet_StageInfo::Encrypted& answer) {
        for (const auto& stage : answer.stages) SetState(stage);
    }

    // The start is tracked before the checks, so it counts even when the packet carries no
    // response.
    void Start(Packet_Base& answered) {
        Track("battle_start");
        const auto packet = Ref<Packet_Base>(&answered).As<Packet_StageStart>();
        if (!packet || !packet->Response) return;

        const Packet_StageStart::Encrypted& answer = *packet->Response;
        // The stage is dereferenced below without a check, so an answer without one needs this
        // default.
        const auto stage = OrDefault(answer.stage);
        const auto row = FindRow(stage);
        analytics.SetStartStaget(row, packet, &user); // while the hearts that it costs are still there
        user.SetHeartInfo(answer.heart, answer.heart_next_regen_seconds);
        SetState(stage);
        UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Log_StageInfo, stage->stage_id);
        if (row) NoteWhereItIs(*row);

        // By now the hearts and the stage state have been applied. A missing team only keeps the
        // battle from loading.
        const auto team = user.GetTeamByIndex(answer.team_index);
        if (!team) {
            LogManager::LogError(Format("StageStart: there is no team {0}", answer.team_index));
            controller.SendMessageImmediate(MessageID::Response_Net_Error, packet); // whoever waits has to let go
            return ShowOKDialog(TextManager::GetText("ui_stage_team_missing"));
        }
        // `CountResult` asks for the last played team when the battle is over and takes the power
        // for its report from it.
        user.SetLastPlayedTeamIndex(answer.team_index);
        // Calls `PlayReady` on the team before its power is read for the report, the same order as
        // in `CountResult`.
        LoadBattle(team, *stage);
        analytics.ProgressionEvent_Stage(ProgressionStatus::Start, row, team->Power());
    }

    void Complete(Packet_Base& answered) {
        Track("battle_completion");
        const auto packet = Ref<Packet_Base>(&answered).As<Packet_StageComplete>();
        if (!packet || !packet->Response) return;

        // Has to be taken before the gains are applied. Analytics gets both states, and a copy
        // made later would show no difference.
        const auto before = user.Copy();
        ApplyGains(*packet->Response);
        user.SetTowerClearedLevel(packet->Response->tower_level);
        analytics.SetEndStage(FindRow(packet->Response->stage), packet, &user, before);
        // The stars come from the request, so the result is the one that was sent to the server.
        // No stars means a defeat.
        CountResult(*packet->Response, packet->Request->star > 0);
    }

    // Takes the same path as `Complete`, but asks for no stars: a sweep counts as won. It also
    // leaves the cleared tower level alone.
    void Sweep(Packet_Base& answered) {
        Track("battle_completion");
        const auto packet = Ref<Packet_Base>(&answered).As<Packet_StageQuick>();
        if (!packet || !packet->Response) return;

        const auto before = user.Copy();
        ApplyGains(*packet->Response);
        analytics.SetEndStage_Quick(FindRow(packet->Response->stage), packet, &user, before);
        CountResult(*packet->Response, true);
    }

private:
    void SetState(const Ref<StageInfo>& stage) {
        if (stage) user.SetStageState(stage->stage_id, stage->victory);
    }

    // A stage without a world leaves the saved world as it is, so the last real one stays
    // remembered.
    void NoteWhereItIs(const Table_Stage& row) {
        if (row.world_id > 0) SaveManager::SetInt(SaveManager::Key::LastPlayedWorldID, row.world_id);
        if (Type_Stage(row.stage_type) == Type_Stage::Tower) Track("tower_battle");
        if (const Dungeon* dungeon = FindDungeon(row)) Track(dungeon->trackedAs);
    }

    void LoadBattle(const Ref<Data_Team_Zovurari>& team, const StageInfo& stage) {
        team->PlayReady();
        const auto ready = New<Msg_BattleStageReady>();
        ready->AllyTeamData = team;
        ready->StageData = New<Data_Stage>(stage.stage_id, stage.token, stage.victory);
        ready->UserData = &user;

        const bool inTutorial = TutorialDataManager::Instance()->IsTutorialPlay;
        // The message for the new scene is handed over first, and only then is the scene
        // requested, so that it is already waiting when loading ends.
        controller.SendMessage(MessageID::Call_Scene_MesssageAfterLoad,
                               New<Msg_DeliveryData>(MessageID::Call_Battle_LoadingStart, ready));
        controller.SendMessage(MessageID::Call_Scene_Load,
                               inTutorial ? SceneName::BattleTutorialScene : SceneName::BattleStageScene);
    }

    // Also receives the answer of a completed battle, so that type has to remain this one or
    // derive from it. Values are totals and overwrite the old ones.
    void ApplyGains(Packet_StageQuick::Encrypted& answer) {
        SendPreInfos(answer.updated_heroes);
        // Sent ahead of `SetLevel`, with the new level inside, so a listener should take the level
        // from the message and not from the user.
        if (OrDefault(answer.stage_result)->is_level_up)
            controller.SendMessage(MessageID::Call_Corvane_Event_AccountLevelUp, answer.level);
        user.SetLevel(answer.level);
        user.SetExp(answer.exp);
        user.SetHeartMax(answer.max_heart);
        user.SetAstronTicket(answer.astron_pass);
        user.SetAstronProgress(answer.astron_progress);
        user.SetEventPoint(answer.point);
        user.SetEventDailyPoint(answer.daily_point);
        user.SetDailyPlayGuildStage(answer.daily_play_guild_stage);
        user.SetDailyPlayEventStage(answer.daily_play_event_stage);
        user.SetZovurariProductionInfos(answer.research_heroes);
        SetReward(answer);
        SetState(answer.stage);
    }

    // Must follow `ApplyGains`, because `user.Level` is read as the new level. A level-up counts
    // even after a defeat or without a table row, whereas the progression report needs the row.
    void CountResult(const Packet_StageQuick::Encrypted& answer, bool won) {
        const auto row = FindRow(answer.stage);
        if (row && won) CountVictory(*row);
        if (OrDefault(answer.stage_result)->is_level_up) Count(Type_Achievement::AccountLevel, user.Level);
        if (!row) return;

        // The team may be missing here; the result is then still reported, with a power of 0.
        const auto team = user.LastPlayedTeam();
        if (team) team->PlayReady();
        analytics.ProgressionEvent_Stage(won ? ProgressionStatus::Complete : ProgressionStatus::Fail, row,
                                         team ? team->Power() : 0);
    }

    void CountVictory(const Table_Stage& row) {
        controller.SendMessage(MessageID::Call_Corvane_Event_StageComplete, row.id);
        // Set when the battle started. A defeat does not come through here and leaves it in place.
        UIStateInfoManager::Remove(UIStateInfoManager::Key::Log_StageInfo);

        const Type_Stage kind = Type_Stage(row.stage_type);
        // Compares the enum's order: a type placed between these two would count as adventure too.
        if (kind >= Type_Stage::Story && kind <= Type_Stage::Veteran) {
            Count(Type_Achievement::AdventureProgress);
            Count(Type_Achievement::StageClearCheck, row.id);
        } else if (kind == Type_Stage::Astron) {
            // A victory here raises two achievements, the dungeon's own and the general one. If no
            // dungeon matches, only the general one rises.
            if (const Dungeon* dungeon = FindDungeon(row)) Count(dungeon->victories);
            Count(Type_Achievement::AstronClear);
        } else if (kind == Type_Stage::Tower) {
            Count(Type_Achievement::TowerClear);
            Count(Type_Achievement::TowerLevel);
        }
    }
};

} // namespace

constinit const Internal::AnswerTable Internal::StageAnswers = {
    {PacketID::StageInfo, By<&Stages::SetStates>},
    {PacketID::StageStart, By<&Stages::Start>},
    {PacketID::StageComplete, By<&Stages::Complete>},
    {PacketID::StageQuick, By<&Stages::Sweep>},
};

void UserController::OnPacket_Stage(const Ref<Packet_Base>& packet) {
    Internal::StageAnswers.Apply(*this, packet);
}
