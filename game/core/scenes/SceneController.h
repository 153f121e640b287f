#pragma once

#include "game/core/bus/MessageListener.h"

class Msg_DeliveryData;

/// Changes scenes beside the first one, which stays, and resets the whole client.
///
/// A change waits until the curtain has closed, swaps the scenes, and is over when the curtain has opened again.
/// Whatever is asked for in between is dropped.
class SceneController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void BeginLoad(const String& sceneName, bool push);
    void BeginPop();
    void BeginBack();
    void CloseCurtain();
    void OnCurtainClosed();
    void OnCurtainOpened();

    Task LoadScene(String sceneName, bool push);
    void HideCurrentScene();
    void UnloadOldScenes();
    void PopScene();
    void SendQueuedMessages();
    Task OpenCurtain(String sceneName);
    void Reset();
    Task BeginAnew();

    String _preLoadedSceneName;
    Ref<GameObject> _currentScene;        // its root
    List<Ref<GameObject>> _pushSceneList; // the roots of the hidden scenes, oldest first
    List<Ref<Msg_DeliveryData>> _sceneDeliveryQueue;
    bool _loading = false;
    String _loadingSceneName;
    bool _loadingScenePush = false;
    bool _loadingScenePop = false;
    bool _resetReady = false;
};
