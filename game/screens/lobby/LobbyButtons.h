#pragma once

#include "game/core/Type_Navigation.h"
#include "game/ui/controls/SendButton.h"

class UILobby_Button_UserInfo : public PopupButton<UILobby_Button_UserInfo, WindowUIName::UserInfo> {};
class UILobby_Button_ChangeBack : public PopupButton<UILobby_Button_ChangeBack, WindowUIName::LobbyChange> {};
class UILobby_Button_Promotion : public PopupButton<UILobby_Button_Promotion, WindowUIName::LobbyPromotion> {};
class UILobby_Button_Event : public SendButton<UILobby_Button_Event, MessageID::Call_Event_Show_Net> {};
class UILobby_Button_HideUI : public SendButton<UILobby_Button_HideUI, MessageID::Call_Lobby_HideUIAndMove> {};
class UILobby_Button_ShowUI : public SendButton<UILobby_Button_ShowUI, MessageID::Call_Lobby_ShowUIAndMove> {};

/// On the popup that announces a new background.
class UILobbyBackgroundRewardPopup_Button_Use
    : public SendButton<UILobbyBackgroundRewardPopup_Button_Use, MessageID::Call_Navigation_Goto,
                        Type_Navigation::LobbyChange> {};

/// Opens the ranking board, with the profile beneath it.
class UILobby_Button_AccountRankReward : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// Opens the publisher's bulletin board. Off a phone, where that has nothing to tell, it is hidden.
class UILobby_Button_Board : public UIButtonBase {
protected:
    void AwakeImpl() override;
    void OnClickImpl() override;
};

/// Shows the button that brings the lobby's panels back, while they are put away.
class UILobbyUIOnOff : public MessageListener {
public:
    Ref<GameObject> OnButton;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// What the lobby's buttons for the worlds call.
class UILobbyWorldAreaButtons : public UIBase {
public:
    void OnClickArea(int worldID);
    void OnClickSearchCheck();
};

/// Marks a panel of a world's stages.
class UILobbyWorldStage : public MessageListener {};

/// Takes the clicks on the difficulties of such a panel, which lead nowhere.
class UILobbyWorldStageLevelButtons : public UIBase {
public:
    void OnClickLevel(int level);

protected:
    void OnEnable() override;

private:
    bool _clicked = false;
};
