/*
 * Turns the saved set-up into a running battle. Once the login's sync has ended, the allies are
 * written into the user's first team, the opposing side or a stage is built to suit the play type,
 * and both go into one ready message. That message is handed over for delivery after the scene
 * load, which is requested last. Errors in the set-up are thrown while the message is built,
 * before a window is shown or a scene requested. The test stage keeps its own strengths and
 * applies them whenever it is readied.
 */
#include "game/devtools/battle/Test_UI.h"

#include "engine/object/Enum.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TimeManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/net/records/HeroInfo.h"
#include "game/player/Data_User.h"
#include "game/player/UserController.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;
using SetUp = Tool_GameTestSaveData;
using Play = SetUp::PlayOptionInfo::Play;

namespace {

template <class Row>
Ref<Row> RowOf(int id) {
    // A missing row becomes an error that names both the ID and the table, instead of a null that
    // fails later in the battle.
    if (const auto row = Table_Manager::Instance()->GetData<Row>(id)) return row;
    throw ArgumentError(fmt::format("The test's set-up names {}, which {} lacks", id, TypeOf<Row>().GetName()));
}

// A leader index outside the list, or at an empty entry, gives 0. With characters 1 to 4 and
// LeaderSlotIndex 2, the result is 3.
int LeaderOf(const SetUp::ZovurariTeamInfo& team) {
    const auto leader =
        team.TestCharacters.HasIndex(team.LeaderSlotIndex) ? team.TestCharacters[team.LeaderSlotIndex] : nullptr;
    return leader ? leader->ID : 0;
}

Ref<Network::HeroInfo> AsHero(const SetUp::ZovurariInfo& character) {
    const auto hero = New<Network::HeroInfo>();
    hero->hero_id = RowOf<Table_Character>(character.ID)->id;
    hero->level = character.Level;
    hero->rebirth = character.Rebirth;
    hero->awake = character.Awaken;
    // Each of the three starts at 1; the skill window sets a level of its own at each use.
    hero->skill_levels = {1, 1, 1};
    hero->equips = {New<Network::HeroInfo::Equips>(), New<Network::HeroInfo::Equips>()};
    return hero;
}

/// The player's first team, as far as this client knows.
Ref<Data_Team_Zovurari> MakeAllies(const SetUp& setUp, Data_User& user) {
    const auto team = user.GetTeamByIndex(0);
    const auto allies = setUp.GetAllyTeamInfo(setUp.CurrentAllyTeamIndex);
    for (int slot = 0; slot < allies->TestCharacters.Count(); ++slot) {
        const auto character = allies->TestCharacters[slot];
        // A null entry leaves the team's slot as it was, while an ID of 0 is passed to the slot
        // but gets no hero. From 1, null, 0, 4, slot 1 is untouched, slot 2 is set to 0, and
        // heroes are made for 1 and 4.
        if (!character) continue;
        team->SetSlot(slot, character->ID);
        if (character->ID > 0) user.SetZovurariInfo(AsHero(*character), true);
    }
    team->SetLeader(LeaderOf(*allies));
    // Comes last, when the slots, the heroes and the leader have all been set.
    team->PlayReady();
    return team;
}

Ref<Data_Team_Monster> MakeMonsters(SetUp& setUp) {
    const auto team = setUp.GetMonsterTeamInfo(setUp.CurrentMonsterTeamIndex);
    if (!team)
        throw ArgumentError(fmt::format("The test's set-up has no monster team {}", setUp.CurrentMonsterTeamIndex));

    List<Ref<Data_Character_Monster>> monsters;
    List<Vector2> places;
    for (const auto& monster : team->TestCharacterInfo) {
        monsters.Add(
            New<Data_Character_Monster>(RowOf<Table_Enemy>(monster->ID), monster->Level, 1, "", monster->PassiveIDs));
        // The set-up counts places from 1, the team from 0: the default monster at 3, 3 goes to
        // (2, 2). Both lists get one entry for each monster, so an index means the same monster in
        // both.
        places.Add({float(monster->PosX - 1), float(monster->PosY - 1)});
    }
    return New<Data_Team_Monster>(monsters, places);
}

Ref<Data_Team_Enemy> MakeOpponents(const SetUp& setUp) {
    const auto opponents = setUp.GetEnemyTeamInfo(setUp.CurrentEnemyTeamIndex);
    List<int> ids;
    List<Ref<Data_Character_Zovurari>> characters;
    for (const auto& one : opponents->TestCharacters) {
        // `ids` keeps an entry for each slot, with 0 for an empty one, while `characters` holds
        // just those present. From 5, null, 7 come the IDs 5, 0, 7 and two characters.
        ids.Add(one ? one->ID : 0);
        if (ids.Last() <= 0) continue;
        characters.Add(New<Data_Character_Zovurari>(RowOf<Table_Character>(one->ID), one->Level, 0, 0, 0, one->Rebirth,
                                                    one->Awaken, one->Active1SkillLevel, one->Active2SkillLevel,
                                                    one->AwakenSkillLevel, 0, 0, false));
    }
    const auto team = New<Data_Team_Enemy>(0, "", LeaderOf(*opponents), false, ids, 0);
    team->SetZovurariList(characters);
    team->PlayReady();
    return team;
}

Ref<Data_Stage> MakeStage(const SetUp& setUp) {
    const SetUp::PlayOptionInfo& option = *setUp.Option;
    // Normal takes a stage by its StageID alone; TestStage, the other type that gets here, takes
    // its strengths and AI from the set-up.
    if (option.PlayType == Play::Normal) return New<Data_Stage>(option.StageID, nullptr, 0);
    return New<Data_Stage_Test>(option.TestStage_ID, EnumName(setUp.MapName), option.TestStage_MonsterTeamPower,
                                option.TestStage_StageLevel, option.TestStage_StageSkillLevel,
                                option.TestStage_PhaseAiType);
}

/// None for a kind of test that there is not.
Ref<Msg_DeliveryData> MakeReadyMessage(SetUp& setUp, const Ref<Data_Team_Zovurari>& allies) {
    switch (const Play type = setUp.Option->PlayType) {
    case Play::SkillTest:
    case Play::AITest: {
        const auto ready = New<Msg_Test_SkillTestReady>();
        ready->MapName = EnumName(setUp.MapName);
        ready->AllyTeamData = allies;
        ready->MonsterTeamData = MakeMonsters(setUp);
        // Both tests carry the same payload, so the message's ID alone tells them apart.
        return New<Msg_DeliveryData>(
            type == Play::AITest ? Call_Test_Battle_AITestReady : Call_Test_Battle_SkillTestReady, ready);
    }
    case Play::Normal:
    case Play::TestStage: {
        const auto ready = New<Msg_BattleStageReady>();
        ready->AllyTeamData = allies;
        ready->StageData = MakeStage(setUp);
        if (ready->StageData->PhaseCount() == 0) throw ArgumentError("The test's set-up names a stage without waves");
        return New<Msg_DeliveryData>(Call_Battle_LoadingStart, ready);
    }
    case Play::PvPTest:
    case Play::PvPSkillTest: {
        const auto ready = New<Msg_BattlePvPReady>();
        ready->MapName = EnumName(setUp.MapName);
        ready->AllyTeamData = allies;
        ready->EnemyTeamData = MakeOpponents(setUp);
        return New<Msg_DeliveryData>(Call_Battle_LoadingStart, ready);
    }
    }
    return nullptr;
}

} // namespace

Data_Stage_Test::Data_Stage_Test(int stageEnemyDataID, const String& mapName, int monsterTeamPower, int stageLevel,
                                 int stageSkillLevel, const String& phaseAiType)
    : _stageEnemyDataID(stageEnemyDataID), _monsterTeamPower(monsterTeamPower), _stageLevel(stageLevel),
      _stageSkillLevel(stageSkillLevel), _phaseAiType(phaseAiType) {
    MapName = mapName;
    // In a constructor this call goes to the class's own PlayReady, which reads the members set
    // above and ignores its arguments, so the zeros are not used.
    PlayReady(0, phaseAiType, monsterTeamPower, stageLevel, stageSkillLevel, 0);
}

void Data_Stage_Test::PlayReady(int, const String&, int, int, int, int) {
    // A later call with another stage's values thus readies the same test waves again. The reward
    // gold is 0 each time.
    Data_Stage::PlayReady(_stageEnemyDataID, _phaseAiType, _monsterTeamPower, _stageLevel, _stageSkillLevel, 0);
}

void Test_UI::AwakeImpl() {
    MessageListener::AwakeImpl();
    Test_Manager::Instance()->Load();
    SkillTestWindow->SetActive(false);
    AITestWindow->SetActive(false);
}

void Test_UI::OnFirstFrame() {
    // Reads the file once more. A successful read puts new objects into TestData, so an Option
    // fetched earlier may no longer be the current one.
    Test_Manager::Instance()->Load();
}

void Test_UI::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_SceneChange_End, Event_Login_SyncEnd, Event_Battle_BeginFinishAction});
}

void Test_UI::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_SceneChange_End: return ApplySpeed();
    case Event_Login_SyncEnd: return Launch();
    case Event_Battle_BeginFinishAction: return GetGameObject()->SetActive(false);
    default: return;
    }
}

void Test_UI::ApplySpeed() {
    const bool fast = SaveManager::GetInt(SaveManager::Key::InGame_SpeedUp) == 1;
    TimeManager::SetBaseSpeed(fast ? GameDefine::InGame_SpeedUp_Value : 1);
    SendMessage(Event_Battle_SetGameSpeedUp, fast);
}

void Test_UI::Launch() {
    SetUp& setUp = *Test_Manager::Instance()->TestData;
    const auto delivery = MakeReadyMessage(setUp, MakeAllies(setUp, *UserController->UserData));
    if (!delivery) return;

    const Play type = setUp.Option->PlayType;
    SkillTestWindow->SetActive(type == Play::SkillTest || type == Play::PvPSkillTest);
    AITestWindow->SetActive(type == Play::AITest || type == Play::PvPTest);
    // Has to come before the load request, so that the delivery is already waiting when the scene
    // is ready.
    SendMessage(Call_Scene_MesssageAfterLoad, delivery);
    // The payload's type decides the scene: only the two PvP tests carry a Msg_BattlePvPReady.
    SendMessage(Call_Scene_Load, delivery->SendMessageData.As<Msg_BattlePvPReady>() ? SceneName::BattlePvPScene
                                                                                    : SceneName::BattleStageScene);
}
