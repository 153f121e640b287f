#include "tests/support/Game.h"

#include "engine/device/Application.h"
#include "engine/files/Folders.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "game/core/UIStateInfoManager.h"
#include "game/ui/stack/UILoader.h"
#include "game/ui/stack/WindowUIName.h"

Game::Game() {
    options.userFolder = Folders::GetUser();
    options.settings.Set("server", server.GetUrl());
}

Game::~Game() {
    Application::End();
}

void Game::Start() {
    // Ends the old run before the log is cleared, so that messages sent while quitting, or an
    // earlier lobby, cannot satisfy a later wait.
    Application::End();
    bus.Clear();
    Application::Start(options);
}

void Game::PlayToTitle() {
    Start();
    WaitFor("TouchToStart/StartButton");
    if (!IsShown("LoginNotice/root")) return;
    Tap("LoginNotice/Close"); // a phone's bulletin
    StepFrames(3);
}

void Game::LogIn() {
    if (!meetsNotices) UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Notice, true);
    if (!meetsEvents) UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Event, true);
    Tap("TouchToStart/StartButton");
    if (!StepWhileWaiting([&] { return bus.Last(MessageID::Call_UI_Set).As<String>() == WindowUIName::Lobby; }))
        throw Error("The login does not lead to the lobby");
    // Leaves the loader time to finish hiding.
    StepSeconds(2 * UILoader::AddHideDuration);
    WaitFor("LobbyScene");
}

void Game::PlayToLobby() {
    PlayToTitle();
    LogIn();
}

bool IsShown(const String& path) {
    try {
        return bool(FindActive(path));
    } catch (const Error& error) {
        // An ambiguous path is a mistake in the test, so it must not pass for a hidden object.
        if (Strings::Contains(error.GetMessage(), "ambiguous")) throw;
        return false;
    }
}

void WaitFor(const String& path) {
    const auto isFree = [&] {
        return IsShown(path) && Pointer::IsEnabled() && !IsShown("UINetLodingController/InputLock");
    };
    // An answer may lead to the next request, which begins some frames later.
    const auto staysFree = [&, frames = 0]() mutable { return (frames = isFree() ? frames + 1 : 0) > 4; };
    // Needs five free frames in a row; a single locked one starts the count again at 0.
    if (!StepWhileWaiting(staysFree))
        throw Error(IsShown(path) ? "The input stays locked over " + path : "There comes no " + path);
}

std::string TextOf(const String& path) {
    return FindActive(path)->GetComponent<Label>()->GetText();
}
