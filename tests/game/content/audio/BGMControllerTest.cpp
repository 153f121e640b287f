/*
 * Checks which music is requested when a screen opens or the lobby's choice changes. Nothing is
 * played: TrackAfter sends one message, steps a frame and reads the resulting request from the bus
 * log. The lobby's choice comes from saved data and a small table.
 */
#include "game/content/audio/BGMController.h"

#include <gmock/gmock.h>

#include "engine/sound/SoundClip.h"
#include "game/content/ResourceLoad.h"
#include "game/core/SaveManager.h"
#include "game/tables/LobbyTables.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/Tables.h"

namespace {

/// The track that is asked for in answer; empty for none.
String TrackAfter(MessageID id, const Any& data = nullptr) {
    // The log has to exist before the message is sent in order to catch the answer.
    const BusLog log;
    MessageManager::SendMessageImmediate(id, data);
    StepFrames();
    return log.Last(MessageID::Call_Audio_PlayBGM).ToString();
}

} // namespace

TEST(BGMController, EachAreaHasItsMusic) {
    GameObject::Create("Music")->AddComponent<BGMController>();
    // Lets start-up work pass before the first log is opened.
    StepFrames();
    const std::pair<const char*, String> cases[] = {
        {"UILobby", "Lobby_Main"},
        {"UIWorld", "Lobby_Adventure"},
        {"UIPvP3vs3", "PVP"},
        {"UIShop", "Store"},
        {"UITeam_Main", "Formation"},
        {"UIshop", ""},
        {"UIMail", ""},
    };
    for (const auto& [screen, track] : cases) {
        EXPECT_EQ(TrackAfter(MessageID::Event_UI_Showed, screen), track);
        // A named track must exist as a clip, and an empty name must give none. "UIshop" shows
        // that case matters.
        EXPECT_EQ(!ResourceLoad::GetBGM(track), track.IsEmpty()) << track;
    }
}

TEST(BGMController, TheLobbyPlaysThePlayersChoiceOrElseTheCastle) {
    // Choice 2 skips the type 1 row and takes the first of type 2, Waltz rather than Twin. Choice
    // 3 has an empty resource and 9 has no row, so both fall back to the castle.
    SetTable<Table_Lobby_back_info>({"index,type,resource", "2,1,Picture", "2,2,Waltz", "2,2,Twin", "3,2,"});
    SaveManager::SetString(SaveManager::Key::UserID, "7");
    GameObject::Create("Music")->AddComponent<BGMController>();
    for (const auto& [choice, track] : {std::pair(3, "Lobby_Castle"), {2, "Waltz"}, {9, "Lobby_Castle"}}) {
        SaveManager::SetInt(SaveManager::Key::Lobby_BGM, choice);
        EXPECT_EQ(TrackAfter(MessageID::Event_LobbyChange_ChangeBGM), track);
        EXPECT_EQ(TrackAfter(MessageID::Event_UI_Showed, "UIGuild"), track);
    }
}
