/*
 * Describes device notifications and the service that schedules and removes them. A caller builds
 * a Notification through the factories of OneTimeNotification or RepeatNotification, which take
 * the content and the timing, and hands it to the service behind Push. Inside the service the
 * content travels as a native LocalPushModel, and the send takes one of two routes: at a clock
 * time or after an interval. The callback gets a Result and then an identifier, the key by which
 * RemoveNotification works.
 */
#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"
#include "game/sdk/quillon/ModuleFacades.h"

namespace Nimbla {

class PushContent : public Object {
public:
    String Title;
    String Content;
    String SubTitle;
    String Identifier; // by which it is removed
    String UserInfo;   // JSON

    PushContent(const String& title, const String& content) : Title(title), Content(content) {}
};

class PushTime : public Object {
public:
    int Hour = 0;
    int Minute = 0;
    int Second = 0;

    PushTime(int hour, int minute, int second) : Hour(hour), Minute(minute), Second(second) {}
};

class PushDate : public Object {
public:
    int Year = 0;
    int Month = 0;
    int Day = 0;

    // Leaves Year and Month at 0, so PushDate(15) names only a day. It is explicit to keep a bare
    // int from turning into a date unasked.
    explicit PushDate(int day) : Day(day) {}
    PushDate(int year, int month, int day) : Year(year), Month(month), Day(day) {}
};

enum class RepeatType { Once, Daily, Weekly, WeekDayOfMonth, DayOfMonth };

class PushClock : public Object {
public:
    // Value-initialised, so a fresh clock has the type Once, the enumerator with value 0.
    RepeatType Type{};
    Ref<PushTime> Time;
    Ref<PushDate> Date;
    int Weekday = 0;
    int Week = 0; // of the month
};

/// Without a clock it is a count-down.
class Notification : public Object {
public:
    Ref<PushClock> Clock;
    Ref<PushContent> Content;
    int64_t TimeInterval = 0;
    bool IsOnce = false;

    explicit Notification(const Ref<PushContent>& content);
    Notification(const Ref<PushContent>& content, const Ref<PushTime>& pushTime);
};

class OneTimeNotification : public Notification {
public:
    using Notification::Notification;

    static Ref<OneTimeNotification> CreateOncePush(const Ref<PushContent>& content, const Ref<PushDate>& date,
                                                   const Ref<PushTime>& time);
};

class RepeatNotification : public Notification {
public:
    using Notification::Notification;

    static Ref<RepeatNotification> CreateIntervalRepeat(const Ref<PushContent>& content, int64_t timeInterval,
                                                        bool isOnce);
    static Ref<RepeatNotification> CreateDailyRepeat(const Ref<PushContent>& content, const Ref<PushTime>& time);
    static Ref<RepeatNotification> CreateWeeklyRepeat(const Ref<PushContent>& content, int weekday,
                                                      const Ref<PushTime>& time);
    static Ref<RepeatNotification> CreateMonthlyRepeat(const Ref<PushContent>& content, int week, int weekday,
                                                       const Ref<PushTime>& time);
    // Told apart from the overload above by the number of arguments: content, 15, time picks this
    // one, while content, 2, 1, time means week 2 and weekday 1.
    static Ref<RepeatNotification> CreateMonthlyRepeat(const Ref<PushContent>& content, int day,
                                                       const Ref<PushTime>& time);
};

using SendNotificationDelegate = ResultCallback<const String&>; // the identifier

/// Has the device show a notification later.
class IPushService {
public:
    // Virtual so that deleting an implementation through this interface also runs its own
    // destructor.
    virtual ~IPushService() = default;
    virtual void SendNotification(const Ref<Notification>& notification, const SendNotificationDelegate& callback) = 0;
    virtual void RemoveNotification(const String& identifier) = 0;
};

class PushService : public Object, public IPushService, public IService {
public:
    void SendNotification(const Ref<Notification>& notification, const SendNotificationDelegate& callback) override;
    void RemoveNotification(const String& identifier) override;

private:
    static Ref<Quillon::LocalPushModel> ContentConvertToModel(const Ref<PushContent>& content);
    // Takes the whole notification because TimeInterval and IsOnce are kept there, whereas
    // SendNotificationAt is given just the clock.
    void SendNotificationAfter(const Ref<Notification>& notification, const Ref<Quillon::LocalPushModel>& model,
                               const Quillon::Reply<Quillon::LocalPushResult>& reply);
    void SendNotificationAt(const Ref<PushClock>& clock, const Ref<Quillon::LocalPushModel>& model,
                            const Quillon::Reply<Quillon::LocalPushResult>& reply);

    // Created together with the service, so each PushService has an instance of its own.
    Ref<Quillon::BasePushSDK> _pushSDK = New<Quillon::BasePushSDK>();
};

class Push : public ServicePoint<IPushService, ServiceType::Push> {};

class PushInnerTools {
public:
    static Ref<Result> ConvertPushError(int error, const String& message);
};

} // namespace Nimbla
