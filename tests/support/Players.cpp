#include "tests/support/Players.h"

#include "engine/files/Files.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/tables/CharacterTables.h"
#include "tests/support/Tables.h"

using namespace Network;

namespace {

constexpr int ManyCharacters = 300;
constexpr int ManyItems = 2000;

constexpr char Login[] = R"({
    "user_id":"wren-1", "name":"Wren", "level":12, "exp":40, "profile_hero_id":1, "profile_message":"Keep it lit.",
    "gold":52000, "cash":1300, "pcash":200, "ticket":5, "ticket2":3, "astron_pass":2,
    "guild_coin":70, "arena_coin":80, "arena_coin2":90,
    "heart":45, "max_heart":82, "heart_regen_amount":1, "heart_regen_interval":300, "heart_next_regen_seconds":120,
    "items":[{"item_id":1,"quantity":12}, {"item_id":110,"quantity":30}, {"item_id":1001,"quantity":8},
             {"item_id":9000,"quantity":4}],
    "enchant_ids":[1,2], "wallpaper_ids":[1],
    "teams":[{"hero_ids":[1,2,3,4],"leader_hero_id":1}, {"hero_ids":[0,0,0,0]}, {"hero_ids":[0,0,0,0]},
             {"hero_ids":[0,0,0,0]}],
    "buildings":[{"level":2,"exp":10}, {"level":1}, {"level":1}, {"level":1}],
    "research_heroes":[{"faction":2,"duration":3600,"eta":600}, {"eta":-1}, {"locked":true,"eta":-1}],
    "runes":[{"rune_id":111,"level":2}],
    "worlds":[{"world_id":1,"progress":30,"building_counts":[2,1,0,1],"eta":-1}],
    "pvp_user":{
        "rating":1040, "rank":37, "grade":2,
        "attack_team":{"hero_ids":[1,2,3,4],"leader_hero_id":1},
        "defense_team":{"hero_ids":[3,1,5,0],"leader_hero_id":3},
        "enemies":[{"user_id":"thorn-2", "name":"Thorn", "level":13, "profile_hero_id":7, "rank":31, "rating":1085,
            "grade":2, "battle_teams":[{"leader_hero_id":7, "attack_power":4200, "battle_heroes":[
                {"hero_id":7,"level":12,"skill_levels":[2,1,1]}, {"hero_id":2,"level":11,"skill_levels":[1,1,1]},
                {"hero_id":0}, {"hero_id":0}]}]}]},
    "group_pvp_user":{
        "rating":1000, "rank":52, "grade":1,
        "attack_teams":[{"hero_ids":[1,2,0,0],"leader_hero_id":1}, {"hero_ids":[3,4,0,0],"leader_hero_id":3},
                        {"hero_ids":[5,0,0,0],"leader_hero_id":5}],
        "defense_teams":[{"hero_ids":[1,0,0,0],"leader_hero_id":1}, {"hero_ids":[2,0,0,0],"leader_hero_id":2},
                         {"hero_ids":[3,0,0,0],"leader_hero_id":3}],
        "enemies":[{"user_id":"sedge-3", "name":"Sedge", "level":14, "profile_hero_id":8, "rank":48, "rating":1020,
            "grade":1, "battle_teams":[
                {"leader_hero_id":8,"attack_power":2600,"battle_heroes":[{"hero_id":8,"level":12,"skill_levels":[1,1,1]}]},
                {"leader_hero_id":6,"attack_power":2200,"battle_heroes":[{"hero_id":6,"level":11,"skill_levels":[1,1,1]}]},
                {"leader_hero_id":4,"attack_power":1800,"battle_heroes":[{"hero_id":4,"level":10,"skill_levels":[1,1,1]}]}]}]}
})";

Ref<HeroInfo> Hero(int id, int level) {
    const auto hero = New<HeroInfo>();
    hero->hero_id = id;
    hero->level = level;
    hero->soul = 10;
    hero->max_level = 20;
    hero->max_equip_level = 3;
    hero->skill_levels = {1, 1, 1};
    hero->equips = {New<HeroInfo::Equips>(), New<HeroInfo::Equips>()};
    return hero;
}

String HeroesAnswer(const List<Ref<HeroInfo>>& heroes) {
    const auto answer = New<Packet_Heroes::Encrypted>();
    answer->heroes = heroes;
    return Json::Write(answer);
}

/// The demo's characters over and over, under the ids from 1 on.
void MultiplyCharacterRows() {
    const String file = Files::ReadText(SOURCE_FOLDER "/demo/content/tables/Character.csv");
    const List<String> lines = Strings::Split(Strings::Trim(file), "\n");
    std::string table = lines.First();
    for (int id = 1; id <= ManyCharacters; ++id) {
        const std::string& line = lines[1 + (id - 1) % (lines.Count() - 1)];
        table += fmt::format("\n{}{}", id, line.substr(line.find(',')));
    }
    SetTable<Table_Character>({table});
}

} // namespace

PlayerAnswers DemoAnswers() {
    return {Login, HeroesAnswer({Hero(1, 12), Hero(2, 10), Hero(3, 10), Hero(4, 8), Hero(5, 1), Hero(6, 0)})};
}

PlayerAnswers LargeAnswers() {
    MultiplyCharacterRows();
    List<Ref<HeroInfo>> heroes;
    for (int id = 1; id <= ManyCharacters; ++id) {
        const auto hero = Hero(id, 1 + id % 20);
        hero->rebirth = id % 6;
        hero->equips[0]->level = id % 4;
        hero->equips[0]->prefix = id % 3;
        hero->equips[1]->suffix = id % 4;
        heroes.Add(hero);
    }

    const auto login = Json::Read<UserInfo>(Login);
    login->items.Clear();
    for (int id = 1; id <= ManyItems; ++id) {
        login->items.Add(New<ItemInfo>());
        login->items.Last()->item_id = id;
        login->items.Last()->quantity = 1 + id % 500;
    }
    return {Json::Write(login), HeroesAnswer(heroes)};
}

Ref<Data_User> MakePlayer(const PlayerAnswers& answers) {
    const auto login = New<Packet_Login>();
    login->SetResponseJsonText(answers.login);
    const auto heroes = New<Packet_Heroes>();
    heroes->SetResponseJsonText(answers.heroes);

    SaveManager::SetString(SaveManager::Key::UserID, login->Response->user_id);
    const auto player = New<Data_User>();
    player->SetLoginData(login);
    player->SetZovurariInfos(heroes->Response->heroes, false);
    return player;
}

Ref<Data_User> DemoPlayer(const String& changes) {
    PlayerAnswers answers = DemoAnswers();
    const auto login = Json::Parse(answers.login).As<Map<String, Any>>();
    for (const auto& [name, value] : Json::Parse(changes).As<Map<String, Any>>()) login.Set(name, value);
    answers.login = Json::Write(login);
    return MakePlayer(answers);
}
