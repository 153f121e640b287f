#pragma once

#include <gmock/gmock.h>

#include "engine/text/Format.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/WindowUIName.h"
#include "tests/support/Game.h"
#include "tests/support/LogWatch.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

/// The information screen of one of the stand-in server's demo heroes, in English.
class CharacterPages : public testing::Test {
protected:
    using Page = UICharacterInfoTap_Tap;

    /// `changes` are to the server's player, before the login.
    void Show(int heroID, Page page, const std::string& changes = "{}") {
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        game.emplace(changes);
        stage.emplace();
        Open(heroID, page);
    }

    void Open(int heroID, Page page) {
        hero = game->User()->GetZovurari(heroID);
        stage->Open(WindowUIName::CharacterInfo, {{MessageID::Event_CharacterInfo_ZovurariData, hero}});
        Send(MessageID::Event_CharacterInfo_ChangedTap, page);
        stage->Settle();
        bus.Clear();
    }

    /// Steps until the server has answered, and all that follows is through.
    void AwaitAnswer() {
        const auto answered = [&] {
            return bus.Count(MessageID::Response_Net_Packet) + bus.Count(MessageID::Response_Net_Error) > _answers;
        };
        ASSERT_TRUE(StepWhileWaiting(answered));
        ++_answers;
        stage->Settle();
    }

    /// The next request to that path, which ends in a dialog.
    void Refuse(const std::string& path) {
        game->Server.InjectFault(path, {.kind = StandInServer::Fault::Code, .status = -3});
        ExpectError("[RES] Error:-3");
        ExpectError("PopupError");
    }

    /// Taps, and waits out the button's guard.
    void Press(const String& path) {
        Tap(path);
        StepSeconds(0.6f);
    }

    std::string LastToast() const { return bus.Last(MessageID::Call_Popup_ShowToast).ToString(); }
    int CountRequests() const { return bus.Count(MessageID::Request_Net_Packet); }

    std::optional<Session> game;
    std::optional<ScreenStage> stage;
    BusLog bus;
    Ref<Data_Character_Zovurari> hero;

private:
    int _answers = 0;
};

/// For a screen whose one argument is a character.
inline ScreenSample::Arguments WithCharacter(MessageID message) {
    return [message](const Ref<Data_User>& user) -> List<ScreenMessage> {
        const auto character = user->GetZovurari(1);
        character->SetAwake(2);
        character->SetRebirth(3);
        return {{message, character}};
    };
}
