#pragma once

#include "game/ui/base/UIBase.h"

/// The lobby's popup for trading diamonds.
class UILobby_TradePopup : public UIBase {
public:
    /// What is on offer; the payload of `Event_Lobby_TradePopUp_Enter`.
    enum class PopupType { Meteor, Active };
};
