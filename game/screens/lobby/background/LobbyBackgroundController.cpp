/*
 * Creates the background the player has chosen and switches it on and off as screens open. The
 * first Intro or Lobby screen creates it; later ones replay its entrance. Login and the lobby's
 * change screen can replace it. A new background is shown one frame after its creation, because it
 * has to set itself up first.
 */
#include "game/screens/lobby/background/LobbyBackgroundController.h"

#include "game/content/ResourceLoad.h"
#include "game/core/SaveManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/lobby/background/LobbyBackground_Base.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using Name = WindowUIName;

// Over these the background stays visible. A screen missing here has it switched off once that
// screen has been shown.
constexpr const char* ScreensOverBackground[] = {
    Name::Tutorial,
    Name::FirstPurchasePopup,
    Name::MegaMenu,
    Name::Help,
    Name::AccountReward,
    Name::Notice,
    Name::UserInfo,
    Name::LobbyPromotion,
    Name::MonthReward,
    Name::Intro,
    Name::Story,
    Name::LobbyChange,
    Name::Lobby,
    Name::Inspection,
    Name::LobbyTradePopup,
    Name::Setting,
    Name::RestReward,
    Name::ItemInfo,
    Name::ShopTradePopup,
    Name::RankBoard,
    Name::NumberPad,
    Name::GameEvent,
    Name::ChangeProfileHero,
    Name::ChangeNamePopUp,
    Name::ShopPopup,
    Name::StoryViewer,
    Name::LustrelPath,
    Name::Event,
};

bool ShowsBackground(const String& screen) {
    return std::ranges::any_of(ScreensOverBackground, [&](const char* name) { return screen == name; });
}

// Falls back twice to the default: when the saved number has no row in the table, and when the
// row's resource gives no template. Without a saved choice the number is 1.
Template LoadChosenBackground() {
    const int chosen = SaveManager::GetInt(SaveManager::Key::Lobby_Image, 1);
    const auto row = Table_Manager::Instance()->GetData(&Table_Background_img_info::index, chosen);
    const Template background = row ? ResourceLoad::GetLobbyBackground(row->resource) : nullptr;
    return background ? background
                      : ResourceLoad::GetLobbyBackground(LobbyBackgroundController::LobbyBackgroundDefaultName);
}

} // namespace

void LobbyBackgroundController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(
        {Event_Info_UserData, Event_Login_SyncEnd, Event_UI_Show, Event_UI_Showed, Event_LobbyChange_ChangeBackground});
}

void LobbyBackgroundController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Info_UserData: _userData = data.As<Data_User>(); break;
    case Event_Login_SyncEnd: return OnLoggedIn();
    case Event_UI_Show: return OnScreenShow(data.As<String>());
    case Event_UI_Showed:
        // Hiding waits for the message that the screen has been shown, while switching on happens
        // at the earlier `Event_UI_Show`.
        if (_currentBackground && !ShowsBackground(data.As<String>())) _currentBackground->SetActive(false);
        break;
    case Event_LobbyChange_ChangeBackground: return SetBackground(true);
    default: break;
    }
}

void LobbyBackgroundController::OnScreenShow(const String& screen) {
    if (screen == Name::Intro || screen == Name::Lobby) {
        if (_currentBackground) _currentBackground->GetComponent<LobbyBackground_Base>()->Show_Animation();
        else CreateBackground(true);
    }
    // Runs for Intro and Lobby too, as both are in the list, and brings back a background that
    // another screen had switched off.
    if (_currentBackground && ShowsBackground(screen)) _currentBackground->SetActive(true);
}

// The title stands before the choice of the last player, of whom nothing is known after a login that has ended.
void LobbyBackgroundController::OnLoggedIn() {
    // Replaces the background only if the choice differs by name. With none standing there is
    // nothing to do, as OnScreenShow() will load the choice itself.
    if (_currentBackground && _currentBackground->GetName() != LoadChosenBackground().GetName()) SetBackground(true);
}

void LobbyBackgroundController::SetBackground(bool show) {
    if (_currentBackground) _currentBackground->Destroy();
    CreateBackground(show);
}

void LobbyBackgroundController::CreateBackground(bool show) {
    _currentBackground = Instantiate(LoadChosenBackground(), GetGameObject());
    // Without `show` the instance stays as it was made, and no entrance is started.
    if (!_currentBackground || !show) return;
    _currentBackground->SetActive(true);
    Start(ShowBackground(_currentBackground));
}

Task LobbyBackgroundController::ShowBackground(Ref<GameObject> back) {
    co_await NextFrame(); // it collects its objects in its first frame
    // The task keeps the background it was started for, so a replacement during the wait does not
    // redirect it to the new one.
    if (back) back->GetComponent<LobbyBackground_Base>()->Show_Animation();
}

bool LobbyBackgroundController::IsLockBackground(int checkIndex) const {
    // Before the user data has arrived nothing counts as owned, so the earned background is
    // locked.
    const auto owns = [&](int id) {
        const Ref<Data_Character_Zovurari> character = _userData ? _userData->GetZovurari(id) : nullptr;
        return character && character->IsEnable();
    };
    // Only index 4 can be locked. Owning character 70 but not 71 leaves it locked; any other index
    // gives false at once.
    return checkIndex == LockBackgroundIndex && !(owns(LockBackground_CheckID_1) && owns(LockBackground_CheckID_2));
}
