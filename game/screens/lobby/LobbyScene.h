#pragma once

#include "game/battle/Type_Battle.h"
#include "game/ui/base/UIBase.h"

class Data_Stage;
class GameEventInfo;
class Table_Story_low;

namespace Network {
struct Game_events;
}

/// The root of the lobby scene. It opens the title at the first entry, and after a battle the screens that the battle
/// was started from. Whenever the hub comes into view it asks the server for news.
class LobbyScene : public UIBase {
public:
    void onClickGameNotice();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void OpenTitle();
    void ReturnFrom(Type_Battle battle);
    void ReturnToStage();
    void ReturnToGuild();
    void ReturnToStory();
    void OpenChapterOf(const Ref<Table_Story_low>& episode);
    void ClaimReward(const Ref<Table_Story_low>& episode);

    void OnHubShown();
    void OnGameEvents(const List<Ref<GameEventInfo>>& events);

    Ref<Network::Game_events> _eventInfo; // the discount on hearts that was last seen running
};
