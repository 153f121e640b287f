#pragma once

#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

class Label;
class Toggle;

/// Settles which game server the client talks to while the studio's logo is up, and then loads the lobby scene.
class UILogo : public MessageListener {
public:
    Ref<GameObject> ServerSelection; // the developers' choice of a server type

    /// While it stands within 200 units of the middle height, no server is chosen for the player.
    Ref<GameObject> ServerList;

    /// Its first three children are the labels of the name, the game address and the lobby address.
    Template ServerItem;
    Ref<Transform> ContentParent;
    Ref<Toggle> SkipTutorial;

    void OnClickServer(int serverType);
    void OnClickServer(const String& url);
    void OnClickServerItem(const Ref<Label>& label);
    void OnClickSkipTutorial(bool isOn);

    // For scenes that bind them; they do nothing.
    void OnClickUpdateLobbyUrl(const Ref<Label>& label);
    void OnClickShowServerList();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Task ShowLogo();
    void ShowServerList();
    void ShowServer(int index, const List<String>& texts);
    Task CRAutoSelectServer(String gameUrl, String lobbyUrl);

    bool _start = false; // the server type has been announced
};

/// Marks the root of a scene on the way to the login.
class LoginScene : public MessageListener {};
