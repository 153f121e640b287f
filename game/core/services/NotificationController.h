#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Option;
class Data_User;

/// Works out, whenever a player who is logged in leaves the game, what to remind them of and when.
class NotificationController : public MessageListener {
protected:
    /// Takes each planned reminder: the key of its text, and the seconds from now. The device is not told.
    virtual void SetNotification(const String& stringKey, int second);

    void OnFocus(bool focused) override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void NotificationContent_Heart();
    void NotificationContent_Search();
    void NotificationContent_ZovurariRecruit();
    void NotificationContent_SystemAlarm();
    void NotificationContent_RandomShop();
    void PlanMeal();

    /// For the first of some timers to end; those at 0 or less are not running.
    void PlanEarliest(const String& stringKey, const List<int>& seconds);

    Ref<Data_Option> _optionData;
    Ref<Data_User> _userData;
    bool _enable = false;
};
