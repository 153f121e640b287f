/*
 * Chooses a game server from the list and goes on to the lobby scene. Waking sets server type 0
 * and asks for the server setting; the first Event_Net_UpdateServerURL then starts ShowLogo, which
 * fills the list a frame later. A click on a row and the automatic choice both end in
 * OnClickServer with an address, which passes it to ServerMgr, announces it and loads the lobby.
 */
#include "game/screens/title/UILogo.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/ServerMgr.h"
#include "game/player/TutorialDataManager.h"

namespace {

constexpr float SecondsUntilChoice = 1;
constexpr float ListInViewWithin = 200;

} // namespace

void UILogo::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetComponent<Image>()->SetColor({1, 1, 1, 0});
    GameDefine::Instance()->ServerType = 0;
    SendMessageImmediate(MessageID::Call_Net_ServerSetting);

    // With the listeners cleared first, putting in the stored value calls none of them.
    // OnClickSkipTutorial is bound last, so it hears only later changes.
    SkipTutorial->Changed.Clear();
    SkipTutorial->SetOn(TutorialDataManager::Instance()->SkipTutorial);
    SkipTutorial->Changed.Add(this, &UILogo::OnClickSkipTutorial);
}

void UILogo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Net_UpdateServerURL, MessageID::Call_Logo_ShowServerSelection});
}

void UILogo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Call_Logo_ShowServerSelection:
        LogManager::Log("UILogo.OnMessage: Call_Logo_ShowServerSelection");
        return ServerSelection->SetActive(true);
    case MessageID::Event_Net_UpdateServerURL:
        // std::exchange returns the old value, so the first event finds false and starts the logo,
        // and later ones find true. Once the flag is set, the event that OnClickServer(int) sends
        // starts no second ShowLogo beside its own.
        if (!std::exchange(_start, true)) Start(ShowLogo());
        return;
    default: return;
    }
}

void UILogo::OnClickServer(int serverType) {
    ServerSelection->SetActive(false);
    GameDefine::Instance()->ServerType = serverType;
    SendMessage(MessageID::Event_Net_UpdateServerURL);
    Start(ShowLogo());
}

void UILogo::OnClickServer(const String& url) {
    ServerMgr::OnSelectGameUrl(url);
    SendMessage(MessageID::Event_Net_SetServerURL, url);
    SendMessage(MessageID::Event_Logo_DirectionEnd);
    SendMessage(MessageID::Call_Scene_Load, SceneName::LobbyScene);
    SendMessage(MessageID::Event_Net_SetLobbyServerURL, ServerMgr::GetLobbyUrl());
}

void UILogo::OnClickServerItem(const Ref<Label>& label) {
    OnClickServer(label->GetText());
}

void UILogo::OnClickSkipTutorial(bool isOn) {
    TutorialDataManager::Instance()->SkipTutorial = isOn;
}

void UILogo::OnClickUpdateLobbyUrl(const Ref<Label>&) {}

void UILogo::OnClickShowServerList() {}

Task UILogo::ShowLogo() {
    co_await NextFrame();
    ShowServerList();
}

void UILogo::ShowServerList() {
    const String selected = ServerMgr::GetServerName();
    LogManager::Log(Format("ShowServerList: name:{0}, sid:{1}, zid:{2}", selected, ServerMgr::GetServerId(),
                           ServerMgr::GetZoneId()));

    // Rows are kept for reuse, and ShowServer switches on those it fills. A shorter list therefore
    // leaves no old rows in view.
    for (const Ref<GameObject>& row : ContentParent->GetGameObject()->GetChildren()) row->SetActive(false);
    int index = 0;
    for (const auto& server : ServerMgr::Instance()->packet->Response->servers) {
        ShowServer(index++, {server->Name, server->URL, server->LobbyURL});
        if (server->Name == selected) Start(CRAutoSelectServer(ServerMgr::GetGameUrl(), ServerMgr::GetLobbyUrl()));
    }
    // The configured server is not in the list, so the player chooses.
    if (selected.IsEmpty()) ServerList->GetTransform()->SetLocalPosition({});
}

void UILogo::ShowServer(int index, const List<String>& texts) {
    const Ref<GameObject> rows = ContentParent->GetGameObject();
    // Calls must come with the index rising by one from 0, so that at most one row is missing
    // here. With two rows present, index 1 refills the second and index 2 makes a third.
    if (index == rows->GetChildCount()) {
        // A template cannot name what lies outside it, so the click is bound here.
        const Ref<GameObject> made = Instantiate(ServerItem, rows);
        // The handler keeps the label, not its text, so a row that is refilled later sends its new
        // address.
        const Ref<Label> address = made->GetChild(1)->GetComponent<Label>();
        made->GetComponent<Button>()->Clicked.Add(this, [this, address] { OnClickServerItem(address); });
    }

    const Ref<GameObject> row = rows->GetChild(index);
    for (int label = 0; label < texts.Count(); ++label)
        row->GetChild(label)->GetComponent<Label>()->SetText(texts[label]);
    row->SetActive(true);
}

// The addresses come by value because they are read after the wait, when the caller's temporaries
// are gone.
Task UILogo::CRAutoSelectServer(String gameUrl, String lobbyUrl) {
    co_await Seconds(SecondsUntilChoice);
    // A list at height 0 or -150 leaves the choice to the player; from 200 units on, up or down,
    // the configured server is taken.
    if (std::abs(ServerList->GetTransform()->GetLocalPosition().y) < ListInViewWithin) co_return;
    LogManager::Log("CRAutoSelectServer: game=" + gameUrl + ", lobby=" + lobbyUrl);
    OnClickServer(gameUrl);
}
