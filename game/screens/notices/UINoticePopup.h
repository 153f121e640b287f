#pragma once

#include "game/core/bus/MessageListener.h"

namespace Network {
class NoticeInfo;
}

/// The popup that offers the server's notices on entering the lobby.
class UINoticePopup : public MessageListener {
public:
    /// One notice on offer; a list of them is the payload of `Event_Notice_Popup`.
    class NoticeCheck : public Object {
    public:
        Ref<Network::NoticeInfo> NoticeInfo;
    };
};
