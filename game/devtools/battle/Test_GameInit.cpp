/*
 * Starts the test battle's scene and answers for what normally surrounds a battle. Creation loads
 * the set-up and registers a function for each shortcut type, a coroutine begun on the first frame
 * loads the tables and announces them, and each frame polls the keys. The controller logs in as a
 * guest; the message that the login's sync has ended is also what launches the battle elsewhere in
 * the tool. After that it handles the arena's loading and the return to the lobby.
 */
#include "game/devtools/battle/Test_GameInit.h"

#include "engine/device/Application.h"
#include "engine/files/Files.h"
#include "engine/object/Enum.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Strings.h"
#include "engine/types/Types.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/cards/UIBattleCardSlotController.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/devtools/GameDebugMode.h"
#include "game/devtools/battle/GameTestToolTextManager.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/player/UserController.h"
#include "game/tables/Table_Manager.h"

void Test_GameInit::OnCreate() {
    Application::SetTargetFrameRate(60);
    LogManager::Instance()->Init();
    GetGameObject()->AddComponent<GameDebugMode>();
    Test_Manager::Instance()->Load();
    GameTestToolTextManager::Instance()->Load();
    // Has to follow Test_Manager's Load, because AddShortcutsFunc ignores functions until that has
    // turned the test mode on.
    AddShortcuts();

    // The set-up is edited in its file, so there has to be one.
    if (!Files::Exists(Tool_GameTestSaveData::FileSavePath())) Test_Manager::Instance()->TestData->Save();
    Log::Info("The test battle is set up in {}", Tool_GameTestSaveData::FileSavePath());
}

void Test_GameInit::AddShortcuts() {
    for (const Test_Manager::FuncType type : EnumValues<Test_Manager::FuncType>()) {
        // The command is called by name at run time, so the compiler does not check that a method
        // matches the enum's name. One spelling differs and is swapped here: a type named
        // AwakenGage calls Test_AwakeGage.
        const String command = "Test_" + Strings::Replace(EnumName(type), "AwakenGage", "AwakeGage");
        const auto give = [command](int groupID, int slot, int turn) {
            Any arguments[] = {groupID, slot, turn};
            // Controllers are searched for at each key press, so fighters that appear after this
            // registration get the command too.
            for (const auto& fighters : Scenes::FindComponents<BattleCharacterController>())
                CallByName(fighters, command, arguments);
        };
        Test_Manager::Instance()->AddShortcutsFunc(type, {this, give});
    }
}

void Test_GameInit::OnFirstFrame() {
    Start(LoadData());
}

Task Test_GameInit::LoadData() {
    co_await NextFrame();
    TextManager::Instance()->Init();
    Table_Manager::Instance()->Init();
    DataManager_CharacterFx::Instance()->Init();
    // Sent after the three Inits, so that whoever waits for this message finds the tables loaded.
    MessageManager::SendMessage(MessageID::Event_Init_LoadedStaticData);
    MessageManager::SendMessage(MessageID::Call_Audio_Ready);
}

void Test_GameInit::OnFrame() {
    LogManager::Instance()->Update();
    Test_Manager::Instance()->CheckShortcuts();
}

void Test_Controller::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Login_SyncEnd, MessageID::Call_Scene_Load, MessageID::Event_PvPBattle_LoadingEnd});
}

void Test_Controller::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The server refuses the result of a battle that it has not begun, and the dialog for that would end the game.
    if (msgID == MessageID::Event_Login_SyncEnd) SendMessage(MessageID::Call_Net_Error_PopupEnable, false);
    if (msgID == MessageID::Event_PvPBattle_LoadingEnd) BeginArena();
    // This looks at the payload and not at the message's ID; a payload that is no SceneName
    // compares unequal and is passed over.
    if (data.As<SceneName>() == SceneName::LobbyScene) SendMessage(MessageID::Call_Scene_Reset);
}

void Test_Controller::BeginArena() {
    // Sent before the check below, so that an arena with cards begins as well.
    SendMessage(MessageID::Event_PvPBattle_LoadingFinish);
    if (Test_Manager::Instance()->Option()->PlayType != Tool_GameTestSaveData::PlayOptionInfo::Play::PvPSkillTest)
        return;

    // The window passes the turns; with cards, each deal would begin the same turn once more.
    for (const auto& hand : Scenes::FindComponents<UIBattleCardController>(Search::IncludeInactive))
        hand->GetGameObject()->Destroy();
    for (const auto& slots : Scenes::FindComponents<UIBattleCardSlotController>(Search::IncludeInactive))
        slots->GetGameObject()->Destroy();
}

void Test_Controller::OnFirstFrame() {
    // Goes out immediately, so that the server's URL is dealt with before the login that follows.
    SendMessageImmediate(MessageID::Event_Net_UpdateServerURL);
    UserController->GuestLogin(); // no credential outlasts a run; with a new one this goes on to `NetLogin`
}
