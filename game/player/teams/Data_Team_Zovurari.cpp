/*
 * Builds teams from slot IDs, whether given directly, taken from character objects or read from a
 * server record, and keeps a leader for them. An ID above 0 is a character and 0 an empty slot.
 * The IDs are set first and the character list is handed over afterwards; until then the team
 * cannot reach its members.
 */
#include "game/player/teams/Data_Team_Zovurari.h"

#include "game/net/records/TeamInfo.h"
#include "game/player/OrDefault.h"
#include "game/player/characters/Data_Character_Zovurari.h"

Data_Team_Zovurari::Data_Team_Zovurari(int index, const String& name, int leaderID, const List<int>& zovurariIDList) {
    Set(index, name, leaderID, zovurariIDList);
}

Data_Team_Zovurari::Data_Team_Zovurari(int index, int leaderID, const List<Ref<Data_Character_Zovurari>>& zovurariList)
    : Data_Team_Zovurari(index, "", leaderID, GetIDs(zovurariList)) {
    SetZovurariList(zovurariList);
}

Data_Team_Zovurari::Data_Team_Zovurari(int index) : Data_Team_Zovurari(index, "", 0, {0, 0, 0, 0}) {}

Ref<Data_Team_Zovurari> Data_Team_Zovurari::FromInfo(int index, const Ref<Network::TeamInfo>& info,
                                                     const List<Ref<Data_Character_Zovurari>>& zovurariList) {
    const auto record = OrDefault(info);
    const auto team = New<Data_Team_Zovurari>(index, record->name, record->leader_hero_id, record->hero_ids);
    team->SetZovurariList(zovurariList);
    return team;
}

List<Ref<Data_Team_Zovurari>> Data_Team_Zovurari::FromInfos(const List<Ref<Network::TeamInfo>>& infos,
                                                            const List<Ref<Data_Character_Zovurari>>& zovurariList) {
    List<Ref<Data_Team_Zovurari>> teams;
    // `Count()` is read before the team is added, so the indexes run 0, 1, 2 in the order of
    // `infos`.
    for (const auto& info : infos) teams.Add(FromInfo(teams.Count(), info, zovurariList));
    return teams;
}

void Data_Team_Zovurari::Set(int index, const String& name, int leaderID, const List<int>& zovurariIDList) {
    // The fallback leader is looked up before `SetFormation` swaps the IDs: with 0, 7, 9 in the
    // slots and no leader given, 7 leads even if the new list starts with 5.
    SetFormation(index, name, leaderID < 1 ? GetFirstMemberID(leaderID) : leaderID, zovurariIDList);
}

int Data_Team_Zovurari::Power() {
    int power = 0;
    for (const auto& member : GetMembers()) {
        member->UpdateStat();
        power += member->Power;
    }
    return power;
}

int Data_Team_Zovurari::EnableZovurariCount() const {
    return static_cast<int>(std::ranges::count_if(ZovurariIDs.View(), [](int id) { return id > 0; }));
}

void Data_Team_Zovurari::RemoveZovurari(int id) {
    // The slot is emptied before a new leader is sought, or the search could return the one who
    // leaves. From 5, 8, 0, 3 with leader 5, removing 5 makes 8 the leader.
    SetSlot(GetCharacterSlotIndexByID(id), 0);
    if (id == _leaderID) _leaderID = GetFirstMemberID(id);
}

int Data_Team_Zovurari::GetFirstMemberID(int fallback) const {
    const int slot = ZovurariIDs.FindIndex([](int id) { return id > 0; });
    return slot >= 0 ? ZovurariIDs[slot] : fallback;
}
