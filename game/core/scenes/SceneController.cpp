#include "game/core/scenes/SceneController.h"

#include "engine/anim/Tween.h"
#include "engine/files/Resources.h"
#include "engine/scene/Scenes.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/InputEventController.h"
#include "game/sdk/managers/ReportManagers.h"

using Quillon::SDKManagement::SDKVexaManager;

namespace {

/// The root is renamed, so that it is not taken for that of a new scene of the same name.
void Unload(const Ref<GameObject>& root) {
    Scenes::Unload(root->GetName());
    root->SetName(root->GetName() + "_unload");
}

Ref<GameObject> FindRoot(const String& sceneName) {
    const Ref<Scene> scene = Scenes::Find(sceneName);
    return scene ? scene->FindRoot(sceneName) : nullptr;
}

} // namespace

void SceneController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_Scene_Load, MessageID::Call_Scene_Push, MessageID::Call_Scene_Pop,
                 MessageID::Call_Scene_Back, MessageID::Call_Scene_MesssageAfterLoad,
                 MessageID::Event_SceneChange_Start_ActionEnd, MessageID::Event_SceneChange_End_ActionEnd,
                 MessageID::Call_Scene_ResetReady, MessageID::Call_Scene_Reset});
}

void SceneController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Call_Scene_Load: return BeginLoad(data.ToString(), false);
    case MessageID::Call_Scene_Push: return BeginLoad(data.ToString(), true);
    case MessageID::Call_Scene_Pop: return BeginPop();
    case MessageID::Call_Scene_Back: return BeginBack();
    case MessageID::Call_Scene_MesssageAfterLoad:
        if (auto delivery = data.As<Msg_DeliveryData>()) _sceneDeliveryQueue.Add(delivery);
        return;
    case MessageID::Event_SceneChange_Start_ActionEnd: return OnCurtainClosed();
    case MessageID::Event_SceneChange_End_ActionEnd: return OnCurtainOpened();
    case MessageID::Call_Scene_ResetReady: _resetReady = true; return CloseCurtain();
    case MessageID::Call_Scene_Reset: return Reset();
    default: return;
    }
}

void SceneController::BeginLoad(const String& sceneName, bool push) {
    if (_loading) return;
    _loading = true;
    _loadingSceneName = sceneName;
    _loadingScenePush = push;
    InputEventController::Hold(this);
    SendMessageImmediate(MessageID::Call_InputEvent_Lock);
    SendMessageImmediate(MessageID::Event_SceneChange_Start, sceneName);

    // The curtain hears a request to load by itself.
    if (push) CloseCurtain();
}

void SceneController::BeginPop() {
    if (_loading) return;
    _loading = _loadingScenePop = true;
    InputEventController::Hold(this);
    SendMessage(MessageID::Event_SceneChange_Start);
    CloseCurtain();
}

void SceneController::BeginBack() {
    if (!_pushSceneList.IsEmpty()) return BeginPop();
    if (_loading || _preLoadedSceneName.IsEmpty()) return;
    BeginLoad(_preLoadedSceneName, false);
    CloseCurtain();
}

void SceneController::CloseCurtain() {
    MessageManager::SendMessage(MessageID::Event_SceneChange_Start_ActionBegin);
}

void SceneController::OnCurtainClosed() {
    if (std::exchange(_resetReady, false)) return MessageManager::SendMessage(MessageID::Call_Scene_Reset);

    // Without a change under way, the curtain has closed for a request that came in the last frame of the one before.
    if (!_loading) {
        Start(OpenCurtain(nullptr));
        return;
    }

    const bool isOnTop = !_pushSceneList.IsEmpty() && _pushSceneList.Last()->GetName() == _loadingSceneName;
    if (_loadingScenePop || isOnTop) {
        PopScene();
        Start(OpenCurtain(nullptr));
    } else {
        Start(LoadScene(_loadingSceneName, _loadingScenePush));
    }
}

void SceneController::OnCurtainOpened() {
    Resources::ReleaseUnused();
    _loading = _loadingScenePop = false;

    // A reset that was asked for during the change has found the curtain busy.
    if (_resetReady) CloseCurtain();
}

Task SceneController::LoadScene(String sceneName, bool push) {
    SDKVexaManager::instance()->OnSceneStart(sceneName);
    co_await NextFrame();
    co_await Scenes::Load(sceneName);
    HideCurrentScene();
    if (!push) UnloadOldScenes();
    else if (_currentScene) _pushSceneList.Add(_currentScene);
    SDKVexaManager::instance()->OnSceneLoadFinish();
    co_await NextFrame();

    _currentScene = FindRoot(sceneName);
    if (_currentScene) {
        SendQueuedMessages();
    } else {
        LogManager::LogError("Load Scene : NULL !!! [" + sceneName + "]");
        if (Scenes::Find(sceneName)) Scenes::Unload(sceneName); // nothing else would
    }
    co_await NextFrame();

    if (_currentScene) Scenes::SetActive(_currentScene->GetScene());
    co_await OpenCurtain(sceneName);
}

void SceneController::HideCurrentScene() {
    if (!_currentScene) return;
    _currentScene->SetActive(false);
    _preLoadedSceneName = _currentScene->GetName();
}

void SceneController::UnloadOldScenes() {
    if (_currentScene) Unload(_currentScene);
    _pushSceneList.Reverse();
    for (const Ref<GameObject>& root : _pushSceneList) Unload(root);
    _pushSceneList.Clear();
}

void SceneController::PopScene() {
    SDKVexaManager::instance()->OnSceneEnd();
    if (_pushSceneList.IsEmpty()) return;
    if (_currentScene) Unload(_currentScene);

    _currentScene = _pushSceneList.Last();
    _pushSceneList.RemoveAt(_pushSceneList.Count() - 1);
    _currentScene->SetActive(true);
    Scenes::SetActive(_currentScene->GetScene());
    SendQueuedMessages();
}

void SceneController::SendQueuedMessages() {
    for (const Ref<Msg_DeliveryData>& delivery : _sceneDeliveryQueue)
        SendMessage(delivery->SendMessageID, delivery->SendMessageData);
    _sceneDeliveryQueue.Clear();
}

// The curtain locks the input as it begins to open, so the unlock must arrive a frame after that.
Task SceneController::OpenCurtain(String sceneName) {
    SendMessage(MessageID::Event_SceneChange_End, sceneName);
    co_await NextFrame();
    InputEventController::Release(this);
    SendMessage(MessageID::Call_InputEvent_Unlock);
}

void SceneController::Reset() {
    TimeManager::SetOrigin(); // or an open pause, or the speed of a battle, would come back with the next `Resume`
    Tween::StopAll();
    MessageManager::Instance()->Clear();
    UIStateInfoManager::Clear();
    Start(BeginAnew());
}

// The messages under way come to nobody first: they were meant for the game that ends.
Task SceneController::BeginAnew() {
    co_await NextFrame();
    Scenes::Restart();
}
