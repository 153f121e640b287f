/*
 * Sets up what must exist for the whole run, then loads the static data and starts the passes of
 * InitMgr. AwakeImpl comes first, since InitMgr runs its tasks on the instance that is set there.
 * StartGame is reached in two ways, from the first frame and by a message that starts the game
 * again. Meanwhile OnFrame keeps the log going, and destruction saves it.
 */
#include "game/core/start/GameInit.h"

#include "engine/anim/Tween.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/object/Log.h"
#include "engine/ui/Label.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/start/InitMgr.h"
#include "game/devtools/battle/Test_Manager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/tables/Table_Manager.h"

namespace {

// Weak, so this static does not keep the object alive; once it is gone, Instance() gives none.
Weak<GameInit> instance;

} // namespace

Ref<GameInit> GameInit::Instance() {
    return instance.Lock();
}

void GameInit::StartGame() {
    // The managers are initialised one after another within this call, and the message about
    // loaded static data goes out only after the last of them.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Init, true);
    Table_Manager::Instance()->Init();
    TextManager::Instance()->Init();
    StoryManager::Instance()->Init();
    DataManager_CharacterFx::Instance()->Init();

    MessageManager::SendMessage(MessageID::Call_Audio_Ready);
    SaveManager::SetString(SaveManager::Key::ZovurariProductMat, "");
    MessageManager::SendMessage(MessageID::Event_Init_LoadedStaticData);
    // Only starts the passes; StartGame returns while they are still running.
    InitMgr::MyStartCoroutine(InitMgr::CRStartupPass1());
}

void GameInit::Blink() {
    constexpr float FadeSeconds = 0.5f;
    // Half a second up to full alpha and half a second down to 0.2, after which the second tween
    // calls Blink again. The pulse so goes on without a timer or a flag.
    Tween::Fade(loading, 1, FadeSeconds).OnComplete(this, [this] {
        Tween::Fade(loading, 0.2f, FadeSeconds).OnComplete(this, &GameInit::Blink);
    });
}

void GameInit::AwakeImpl() {
    MessageListener::AwakeImpl();
    instance = this;
    GameUtil::MakeDontDestroyOnLoadNoWarn(GetGameObject());
    GameNimblaMgr::s_AppStartTime = TimeManager::GetRealTimeSec();
    Application::SetRunningInBackground(false);
    LogManager::Instance()->Init();
    Input::SetMultiTouchEnabled(false);
    // Test mode sends the run on without starting the analytics.
    if (!Test_Manager::Instance()->TestMode) GameAnalyticsManager::Instance()->Init(true);

    // Lets the first pulse rise from nothing; the later ones rise from 0.2.
    loading->SetAlpha(0);
    Blink();
}

void GameInit::OnDestroyImpl() {
    LogManager::Instance()->Save();
    MessageListener::OnDestroyImpl();
}

void GameInit::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_LustrelSorvel_GameStart);
}

void GameInit::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_LustrelSorvel_GameStart) StartGame();
}

void GameInit::OnFirstFrame() {
    Start(StartGameNextFrame());
}

void GameInit::OnFrame() {
    LogManager::Instance()->Update();
}

void GameInit::OnQuit() {
    Log::Info("The application quits.");
    // Without a saved credential there is no login to end, so no logout packet is requested.
    if (!SaveManager::GetString(SaveManager::Key::Credential).IsEmpty())
        SendMessageImmediate(MessageID::Request_Net_Packet, New<Network::Packet_UserLogout>());
}

Task GameInit::StartGameNextFrame() {
    co_await NextFrame();
    StartGame();
}
