#pragma once

#include "game/core/bus/MessageListener.h"

class GameNoticePanel;

/// Shows the publisher's login bulletin and maintenance bulletin, each at most once in a run.
class LoginNoticeWrap : public MessageListener {
public:
    /// When each bulletin's turn came, in real milliseconds; 0 before.
    class ShowTimes : public Object {
    public:
        int64_t LastShowLoginNotice = 0;
        int64_t LastShowMaintainNotice = 0;
    };

    Ref<GameNoticePanel> LoginNotice;
    Ref<GameNoticePanel> MaintainNotice;

protected:
    void OnFirstFrame() override;
};
