#pragma once

#include "game/ui/base/UIBase.h"

/// The page of one tab of the events screen. It is made later than the screen, which therefore calls these two once,
/// in this order.
class UIEventPanelBase : public UIBase {
public:
    virtual void SetUserDataPanel(const Ref<Data_User>& userData);
    /// `data` is the tab's `Data_EventBase`.
    virtual void SetEventData(const Any& data);

protected:
    /// The server's record of the tab; none before `SetEventData`.
    Any GetServerData() const;

    Any _data;
};
