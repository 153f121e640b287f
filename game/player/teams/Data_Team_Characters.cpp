/*
 * Joins the slot ids of a team with character objects kept in a separate list. SetFormation stores
 * the ids, name and leader, and SetZovurariList supplies the characters, which must happen before
 * members can be found. The join is made anew at each lookup, so a changed slot takes effect at
 * once. Readying the team and adding up hit points both go through GetMembers.
 */
#include "game/player/teams/Data_Team_Characters.h"

#include "game/net/packets/UserPackets.h"
#include "game/net/records/TeamInfo.h"
#include "game/player/OrDefault.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Zovurari.h"

List<int> Data_Team_Characters::GetIDs(const List<Ref<Data_Character_Zovurari>>& zovurariList) {
    List<int> ids;
    // An empty slot becomes id 0 and is not left out, so that positions in the list still match
    // the slots.
    for (const auto& character : zovurariList) ids.Add(character ? character->ID() : 0);
    return ids;
}

void Data_Team_Characters::SetFormation(int index, const String& name, int leaderID, const List<int>& zovurariIDList) {
    Index = index;
    SetTeamName(name);
    _leaderID = leaderID;
    // Works on a copy, so that SetSlot does not write into the caller's list.
    ZovurariIDs = OrDefault(zovurariIDList.Copy());
}

void Data_Team_Characters::PlayReady() {
    Ready(HPType::Normal);
}

void Data_Team_Characters::PlayPvPReady() {
    Ready(HPType::PvP);
}

void Data_Team_Characters::PlayPvP3vs3Ready() {
    Ready(HPType::PvP3vs3);
}

void Data_Team_Characters::Ready(HPType hpType) {
    _hpType = hpType;
    // GetMembers has already dropped the null entries, so each member can be used without a check.
    for (const auto& member : GetMembers()) {
        member->UpdateStat();
        switch (_hpType) {
        case HPType::Normal: member->Reset(); break;
        case HPType::PvP: member->ResetPvP(); break;
        case HPType::PvP3vs3: member->ResetPvP3vs3(); break;
        }
    }
}

Ref<Data_Character> Data_Team_Characters::GetCharacterDataByIndex(int slot) const {
    if (!ZovurariIDs.HasIndex(slot)) return nullptr;
    const int id = ZovurariIDs[slot];
    const auto characters = _zovurariList.View();
    // Searches from the back: if two characters in the list have the same id, the later one is
    // taken. Null entries are passed over.
    const auto last = std::find_if(characters.rbegin(), characters.rend(),
                                   [&](const auto& character) { return character && character->ID() == id; });
    return last == characters.rend() ? nullptr : *last;
}

List<Ref<Data_Character_Zovurari>> Data_Team_Characters::Zovuraris() const {
    List<Ref<Data_Character_Zovurari>> slots;
    // An id with no character in the list adds a null, which keeps the result as long as the list
    // of slots.
    for (const int id : ZovurariIDs) slots.Add(GetCharacterDataByID(id).As<Data_Character_Zovurari>());
    return slots;
}

List<Ref<Data_Character_Zovurari>> Data_Team_Characters::GetMembers() const {
    return Zovuraris().FindAll([](const auto& character) { return character != nullptr; });
}

Ref<Data_Character_Zovurari> Data_Team_Characters::Leader() const {
    // The lookup goes through the slots, so a leader whose id is in none of them comes back as
    // null even if the character is in the list.
    return GetCharacterDataByID(_leaderID).As<Data_Character_Zovurari>();
}

int Data_Team_Characters::MaxHp() const {
    int hp = 0;
    for (const auto& member : GetMembers()) hp += member->MaxHp();
    return hp;
}

int Data_Team_Characters::CurrentHp() const {
    int hp = 0;
    for (const auto& member : GetMembers()) hp += member->CurrentHp;
    return hp;
}

void Data_Team_Characters::SetZovurariList(const List<Ref<Data_Character_Zovurari>>& zovurariList) {
    _zovurariList = zovurariList;
}

void Data_Team_Characters::SetLeader(int id) {
    _leaderID = id;
}

void Data_Team_Characters::SetSlot(int index, int id) {
    if (ZovurariIDs.HasIndex(index)) ZovurariIDs[index] = id;
}

Ref<Network::Packet_Team> Data_Team_Characters::GetPacket() const {
    const auto team = New<Network::TeamInfo>();
    team->name = Name();
    // A copy, so that changing a slot after this call does not alter the request.
    team->hero_ids = ZovurariIDs.Copy();
    team->leader_hero_id = _leaderID;

    const auto packet = New<Network::Packet_Team>();
    packet->Request->index = Index;
    packet->Request->team = team;
    return packet;
}

Ref<Data_Team_Zovurari> Data_Team_Characters::Copy() const {
    // The copy receives the result of Name(), so a copy of an unnamed team carries the numbered
    // text as a name of its own.
    return New<Data_Team_Zovurari>(Index, Name(), _leaderID, ZovurariIDs);
}
