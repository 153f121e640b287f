/*
 * Chooses the music for the screen that is shown and asks for it by message; it plays nothing
 * itself. Some screens have a fixed track, others play the one the player chose for the lobby.
 * That choice is read from the save on the first frame and again when a message says it has
 * changed.
 */
#include "game/content/audio/BGMController.h"

#include "engine/object/Enum.h"
#include "game/content/audio/Audio.h"
#include "game/core/SaveManager.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int MusicRowType = 2;
// An empty value marks the screens that follow the player's choice, so PlayMusicOf can tell them
// from those with a fixed track.
constexpr std::optional<Audio> PlayersChoice;

constexpr struct {
    const char* screen;
    std::optional<Audio> track;
} ScreenMusic[] = {
    {"UILobby", PlayersChoice},
    {"UIWorkshop_Main", PlayersChoice},
    {"UIStory", PlayersChoice},
    {"UIGuild", PlayersChoice},
    {"UIRecruit", PlayersChoice},
    {"UIFastMission", Audio::Lobby_Adventure},
    {"UIAstrone_Dungeon", Audio::Lobby_Adventure},
    {"UIStage_Ready", Audio::Lobby_Adventure},
    {"UISearch_Status", Audio::Lobby_Adventure},
    {"UIStage", Audio::Lobby_Adventure},
    {"UIWorld", Audio::Lobby_Adventure},
    {"UIPhantomTower", Audio::Lobby_Adventure},
    {"UIReadyPvP3vs3", Audio::PVP},
    {"UIReadyPvP", Audio::PVP},
    {"UIPvP", Audio::PVP},
    {"UIPvP3vs3", Audio::PVP},
    {"UIShop", Audio::Store},
    {"UITeam_Main", Audio::Formation},
    {"UICharacterManagement", Audio::Formation},
};

String FindTrack(int index) {
    for (const Ref<Table_Lobby_back_info>& row : Table_Manager::Instance()->GetDataList<Table_Lobby_back_info>())
        if (row->type == MusicRowType && row->index == index) return row->resource;
    // Null makes an empty string, which SetBGM takes as the sign to fall back on the castle track.
    return nullptr;
}

} // namespace

void BGMController::SetBGM() {
    const String chosen = FindTrack(SaveManager::GetInt(SaveManager::Key::Lobby_BGM, 1));
    _currentBackgroundBaseBGM = chosen.IsEmpty() ? String(EnumName(Audio::Lobby_Castle)) : chosen;
}

void BGMController::OnFirstFrame() {
    SetBGM();
}

void BGMController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_UI_Showed, MessageID::Event_LobbyChange_ChangeBGM});
}

void BGMController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_UI_Showed) PlayMusicOf(data.As<String>());
    if (msgID != MessageID::Event_LobbyChange_ChangeBGM) return;
    // The save must hold the new choice before this message arrives, since the number is read from
    // there and not from the message.
    SetBGM();
    SendMessage(MessageID::Call_Audio_PlayBGM, _currentBackgroundBaseBGM);
}

void BGMController::PlayMusicOf(const String& screen) {
    // A screen that is not listed sends nothing, so the music goes on. Going from "UIStage" to
    // "UIWorld" asks for the same track again, which AudioController ignores while it is the
    // current one.
    for (const auto& [name, track] : ScreenMusic)
        if (screen == name) SendMessage(MessageID::Call_Audio_PlayBGM, track ? Any(*track) : _currentBackgroundBaseBGM);
}
