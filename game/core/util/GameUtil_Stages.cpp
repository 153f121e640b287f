/*
 * Works out how often a stage can still be played, which stage to offer after it and what energy
 * it costs under the running events. Both lookups of a following stage first ask for the remaining
 * play count. That count is 0 for an unknown stage, so past this check they can use the row
 * without testing it again. Energy discounts pass through the same time check as other events,
 * which compares in UTC.
 */
#include "game/core/GameUtil.h"

#include "engine/math/Numbers.h"
#include "game/core/GameDefine.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

// Stands for stages without a limit of their own. It is a plain number, so callers can compare it
// like a real count.
constexpr int UnlimitedPlays = 100;

Ref<Table_Stage> StageRow(int id) {
    return Table_Manager::Instance()->GetData<Table_Stage>(id);
}

/// The row of a stage that can be entered, or none.
Ref<Table_Stage> PlayableRow(int id) {
    return id > 0 ? StageRow(id) : nullptr;
}

} // namespace

int GameUtil::GetStageRemainingPlayCount(const Ref<Data_User>& userData, int stageID) {
    const Ref<Table_Stage> stage = StageRow(stageID);
    if (!stage) return 0;
    switch (Type_Stage(stage->stage_type)) {
    case Type_Stage::Story:
    case Type_Stage::Tower: return UnlimitedPlays;
    case Type_Stage::Beginner:
    case Type_Stage::Expert:
    case Type_Stage::Veteran:
        // Of these three difficulties only the stages of the Halloween world are limited, and
        // there they share one daily counter.
        if (stage->world_id != GameDefine::WorldID_Halloween) return UnlimitedPlays;
        // Kept from going below zero: with a maximum of 5 and 6 plays counted it gives 0, not -1.
        return std::max(GameDefine::MaxHalloweenEventPlayCount - userData->DailyPlayEventStage, 0);
    case Type_Stage::Astron: return userData->AstronTicket;
    default: return 0;
    }
}

Ref<Table_Stage> GameUtil::GetNextStageData(const Ref<Data_User>& userData, int stageID) {
    if (GetStageRemainingPlayCount(userData, stageID) < 1) return nullptr;
    // The row exists here, since an unknown stage has a count of 0 and has already returned.
    const Ref<Table_Stage> stage = StageRow(stageID);
    const auto type = Type_Stage(stage->stage_type);
    if (type == Type_Stage::Story) return PlayableRow(stageID);

    const Ref<Table_Stage> next = PlayableRow(stageID + 1);
    // Astron and Tower stages simply run on by id, whatever world the next row names.
    if (!next || type == Type_Stage::Astron || type == Type_Stage::Tower) return next;
    // Other stages end with their world and type: if the next id belongs to another world, there
    // is none to go on to.
    return next->world_id == stage->world_id && next->stage_type == stage->stage_type ? next : nullptr;
}

Ref<Table_Stage> GameUtil::GetAutoNextPlayStageData(const Ref<Data_User>& userData, int stageID) {
    if (GetStageRemainingPlayCount(userData, stageID) < 1) return nullptr;
    // Only the tower climbs by itself; a stage of another type is offered again.
    return PlayableRow(Type_Stage(StageRow(stageID)->stage_type) == Type_Stage::Tower ? stageID + 1 : stageID);
}

// The stage row must be given, while the user data may be none; a tower floor then counts as not
// cleared.
int GameUtil::CalculateStageEnergy(const Ref<Data_User>& userData, const Ref<Table_Stage>& stageTableData,
                                   const List<Ref<GameEventInfo>>& events) {
    const bool tower = Type_Stage(stageTableData->stage_type) == Type_Stage::Tower;
    const Ref<Data_Stage> floor = tower && userData ? userData->GetStageData(stageTableData->id) : nullptr;
    // A tower floor that is already cleared costs nothing, whatever the events say.
    if (floor && floor->IsCleared()) return 0;

    const Type_GameEvent discount = tower ? Type_GameEvent::HeartReduceTower : Type_GameEvent::HeartReduce;
    int energy = stageTableData->need_energy;
    // Each matching event starts again from need_energy, so discounts do not add up and the last
    // one in the list counts. For a need of 10, events of 20 and then 50 percent give 5.
    for (const Ref<GameEventInfo>& event : events)
        if (event->IsActive() && Type_GameEvent(event->EventInfo->type) == discount)
            energy = CalculatEventValue(stageTableData->need_energy, event->EventInfo);
    return energy;
}

int GameUtil::CalculatEventValue(int beforeValue, const Ref<Network::Game_events>& gameEvent) {
    if (!GameEventActiveCheck(gameEvent)) return beforeValue;
    const auto type = Type_GameEvent(gameEvent->type);
    if (type != Type_GameEvent::HeartReduce && type != Type_GameEvent::HeartReduceTower) return beforeValue;
    // The event's value is the percentage taken off, and the result is rounded up: 15 less 10
    // percent is 13.5 and costs 14.
    return CeilToInt(float(beforeValue) + float(beforeValue) * float(gameEvent->value) * -0.01f);
}

bool GameUtil::GameEventActiveCheck(const Ref<Network::Game_events>& gameEvent) {
    if (!gameEvent) return false;
    const std::optional<DateTime> from = DateTime::ParseToUtc(gameEvent->from);
    const std::optional<DateTime> until = DateTime::ParseToUtc(gameEvent->until);
    const DateTime now = DateTime::UtcNow();
    // Both ends belong to the event. If either time cannot be parsed, the event is inactive.
    return from && until && *from <= now && now <= *until;
}

bool GameUtil::GameEventActiveCheck(const Ref<Network::Packet_GameEvents>& packet, int eventIndex) {
    // The packet must carry a response and the index must lie within its list, as neither is
    // tested here.
    return GameEventActiveCheck(packet->Response->game_events[eventIndex]);
}

int GameUtil::GetPvPListRefleshCost(int count) {
    // The count starts at 1, which is free; at a price of 100 the third refresh costs 200.
    return GameDefine::Instance()->ServerSetting->arena_matching_gold * (count - 1);
}
