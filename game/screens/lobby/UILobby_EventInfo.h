#pragma once

#include "game/ui/base/UIBase.h"

class Button;
class GameEventInfo;

/// The lobby's strip with a mark for each game event that is running.
class UILobby_EventInfo : public UIBase {
public:
    Ref<GameObject> EventUI;
    List<Ref<GameObject>> Events; // by `Type_GameEvent`, from 1 on; there may be gaps
    List<Ref<Button>> EventButtons;

    void OnClickEventButton();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void HideMarks();
    void ShowEvents(const List<Ref<GameEventInfo>>& events);
};
