#pragma once

#include "engine/ui/Label.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/EventPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/events/EventController.h"
#include "game/screens/world/UIStage_List_Item_StageInfo.h"
#include "game/tables/StageTables.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/Tables.h"
#include "tests/support/Templates.h"

inline void ClearStages(const Ref<Data_User>& user, int first, int last) {
    for (int id = first; id <= last; ++id) user->SetStageState(id, 1);
}

inline List<ScreenMessage> AboutStage(const Ref<Data_User>& user, int id) {
    const auto info = New<UIStage_List_Item_StageInfo>();
    info->DataUser = user;
    info->DataStage = user->GetStageData(id);
    info->Index = 1;
    return {{MessageID::Event_Stage_Info, info}};
}

/// The demo player with a second team of one, logged in, in English. The test plays the server.
class WorldScreens : public OfflineScreen {
protected:
    WorldScreens() {
        TextManager::ChangeLanguage(TextManager::Language::EN, false);
        stage.services->AddComponent<EventController>();
        user->GetTeamByIndex(1)->SetSlot(0, 5);
    }

    /// Taps something that asks the server, and so may lock the input.
    void PressAndWait(const String& path) {
        Tap(path);
        StepSeconds(0.6f);
    }

    /// Puts up a part that no screen holds, and hands it the player.
    Ref<GameObject> Place(std::string_view part) {
        const auto canvas = Instantiate(TemplateFrom(fmt::format(R"({{ "Canvas": {{}}, "+Part": {} }})", part)));
        Send(MessageID::Call_Info_UserData);
        stage.Settle();
        return canvas->GetChild(0);
    }

    /// The latest request, if it is of this kind.
    template <class Packet>
    Ref<Packet> Asked() const {
        return bus.Last(MessageID::Request_Net_Packet).As<Packet>();
    }

    void RunEvents(std::initializer_list<std::pair<Type_GameEvent, int>> discounts) {
        std::string events;
        for (const auto& [type, percent] : discounts)
            events += fmt::format(R"({}{{"type":{},"value":{},"from":"2000-01-01","until":"2060-01-01"}})",
                                  events.empty() ? "" : ",", int(type), percent);
        Deliver(New<Network::Packet_GameEvents>(), fmt::format(R"({{"game_events":[{}]}})", events));
    }

    bool WasTold(const String& key) const { return LastToast() == TextManager::GetText(key); }
};
