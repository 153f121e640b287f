/*
 * Builds local notifications and hands them to the push SDK. The factory functions make either a
 * notification with a clock, for a set time, or one with an interval and no clock.
 * `SendNotification` checks it, converts the content into the SDK's model and picks the path by
 * whether there is a clock: `SendNotificationAt` or `SendNotificationAfter`. Problems found on the
 * way are told to the callback and logged, and nothing is sent.
 */
#include "game/sdk/nimbla/PushService.h"

#include "engine/types/Json.h"
#include "game/sdk/nimbla/Answers.h"

using namespace Quillon;

namespace Nimbla {

namespace {

// The SDK's code first, the game's second. Other codes have no entry, and `ConvertPushError`
// passes `PushUnknownError` for them.
constexpr CodePair PushCodes[] = {
    {-1001, ErrorCode::PushIntervalTimeError},
    {-1002, ErrorCode::PushLackOfParametersError},
    {-1003, ErrorCode::PushUnsupportedError},
    {-1004, ErrorCode::PushExceedLimitError},
};

// The callback is told before the log is written, and both get the same words.
void Refuse(const SendNotificationDelegate& callback, const String& complaint, const String& identifier) {
    callback(New<Result>(ErrorCode::PushLackOfParametersError, complaint), identifier);
    GLog::LogError(complaint);
}

bool IsComplete(const PushClock& clock) {
    // A time is needed for every type, a date only for the two types whose branch in
    // `SendNotificationAt` reads it. A `Daily` clock with just a time passes; a `Once` clock with
    // just a time does not. Week and weekday are not checked.
    return clock.Time && (clock.Date || (clock.Type != RepeatType::Once && clock.Type != RepeatType::DayOfMonth));
}

Ref<RepeatNotification> Repeat(RepeatType type, const Ref<PushContent>& content, const Ref<PushTime>& time,
                               int week = 0, int weekday = 0) {
    // This constructor makes the clock, so the fields below can be set at once.
    const auto notification = New<RepeatNotification>(content, time);
    // Types that use no week or weekday leave them at 0, and `SendNotificationAt` does not read
    // them for those types.
    notification->Clock->Type = type;
    notification->Clock->Week = week;
    notification->Clock->Weekday = weekday;
    return notification;
}

} // namespace

Notification::Notification(const Ref<PushContent>& content) : Content(content) {
    // Only logged, since a constructor has no callback to tell; `SendNotification` refuses the
    // notification later.
    if (!content) GLog::LogError("PushContent is null.");
}

Notification::Notification(const Ref<PushContent>& content, const Ref<PushTime>& pushTime) : Notification(content) {
    // Having a clock is what marks a notification as due at a set time. Calling the shorter
    // constructor first keeps the content check in one place.
    Clock = New<PushClock>();
    Clock->Time = pushTime;
}

Ref<OneTimeNotification> OneTimeNotification::CreateOncePush(const Ref<PushContent>& content, const Ref<PushDate>& date,
                                                             const Ref<PushTime>& time) {
    const auto notification = New<OneTimeNotification>(content, time);
    // The type is not set here, unlike in `Repeat`. A once-only push needs this date: without it
    // `IsComplete` fails.
    notification->Clock->Date = date;
    return notification;
}

Ref<RepeatNotification> RepeatNotification::CreateIntervalRepeat(const Ref<PushContent>& content, int64_t timeInterval,
                                                                 bool isOnce) {
    // Made without a time and so without a clock, which sends it down the interval path.
    const auto notification = New<RepeatNotification>(content);
    notification->TimeInterval = timeInterval;
    // Chooses between a single countdown and a repeating one in `SendNotificationAfter`.
    notification->IsOnce = isOnce;
    return notification;
}

Ref<RepeatNotification> RepeatNotification::CreateDailyRepeat(const Ref<PushContent>& content,
                                                              const Ref<PushTime>& time) {
    return Repeat(RepeatType::Daily, content, time);
}

Ref<RepeatNotification> RepeatNotification::CreateWeeklyRepeat(const Ref<PushContent>& content, int weekday,
                                                               const Ref<PushTime>& time) {
    // The 0 fills the week, which a weekly push does not use.
    return Repeat(RepeatType::Weekly, content, time, 0, weekday);
}

Ref<RepeatNotification> RepeatNotification::CreateMonthlyRepeat(const Ref<PushContent>& content, int week, int weekday,
                                                                const Ref<PushTime>& time) {
    // For a weekday within a given week of the month: week 2 and weekday 3 are stored as they are
    // and passed on unchanged.
    return Repeat(RepeatType::WeekDayOfMonth, content, time, week, weekday);
}

Ref<RepeatNotification> RepeatNotification::CreateMonthlyRepeat(const Ref<PushContent>& content, int day,
                                                                const Ref<PushTime>& time) {
    const auto notification = Repeat(RepeatType::DayOfMonth, content, time);
    // Only the day is given, and only `Day` is read for this type, so year and month play no part.
    notification->Clock->Date = New<PushDate>(day);
    return notification;
}

void PushService::SendNotification(const Ref<Notification>& notification, const SendNotificationDelegate& callback) {
    // The order of these checks matters, as each one reads through the object that the one before
    // has found to be there.
    if (!notification) return Refuse(callback, "Notification is null.", "");
    if (!notification->Content) return Refuse(callback, "PushContent is null.", nullptr);
    // Having no clock is fine and means an interval; a clock that is there must be complete,
    // because `SendNotificationAt` reads its parts without further checks.
    if (notification->Clock && !IsComplete(*notification->Clock))
        return Refuse(callback, "PushClock is incomplete.", "");

    // Declared outside the try so that it outlives it; the catch returns, so below this point the
    // model is set.
    Ref<LocalPushModel> model;
    try {
        model = ContentConvertToModel(notification->Content);
    } catch (const FormatError& error) {
        GLog::LogError("Convert to JsonData Error: " + error.GetMessage());
        return callback(
            New<Result>(ErrorCode::PushJsonConvertError, "userInfo is not json, others: " + error.ToString()), "");
    }
    // The callback is copied, as the answer may come after this call has ended.
    const auto onAnswer = [callback](const Ref<LocalPushResult>& answer) {
        callback(PushInnerTools::ConvertPushError(answer->code, answer->message), answer->identifier);
    };
    if (notification->Clock) SendNotificationAt(notification->Clock, model, {this, onAnswer});
    else SendNotificationAfter(notification, model, {this, onAnswer});
}

void PushService::RemoveNotification(const String& identifier) {
    _pushSDK->SDKRemoveLocalPush(identifier);
}

Ref<Quillon::LocalPushModel> PushService::ContentConvertToModel(const Ref<PushContent>& content) {
    const auto model = New<LocalPushModel>();
    model->title = content->Title;
    model->subTitle = content->SubTitle;
    model->body = content->Content;
    model->identifier = content->Identifier;
    // Empty text is not parsed, so user info can be left out without a format error. Errors from
    // other text are left to `SendNotification`.
    if (!content->UserInfo.IsEmpty()) model->userInfo = Json::Parse(content->UserInfo);
    return model;
}

void PushService::SendNotificationAfter(const Ref<Notification>& notification,
                                        const Ref<Quillon::LocalPushModel>& model,
                                        const Quillon::Reply<Quillon::LocalPushResult>& reply) {
    // Both countdowns use the interval, so it is set before the choice.
    model->timeInterval = notification->TimeInterval;
    if (notification->IsOnce) _pushSDK->SDKAddLocalPushCountdownOnce(model, reply);
    else _pushSDK->SDKAddLocalPushCountdownRepeat(model, reply);
}

void PushService::SendNotificationAt(const Ref<PushClock>& clock, const Ref<Quillon::LocalPushModel>& model,
                                     const Quillon::Reply<Quillon::LocalPushResult>& reply) {
    // The three parts of the time apply to every type. `IsComplete` has made sure that `Time` is
    // there.
    model->hour = clock->Time->Hour;
    model->minute = clock->Time->Minute;
    model->second = clock->Time->Second;
    switch (clock->Type) {
    case RepeatType::Once:
        // The only type that needs the full date.
        model->year = clock->Date->Year;
        model->month = clock->Date->Month;
        model->day = clock->Date->Day;
        return _pushSDK->SDKAddLocalPushTimingOnce(model, reply);
    case RepeatType::Daily: return _pushSDK->SDKAddLocalPushTimingRepeatDay(model, reply);
    case RepeatType::Weekly:
        model->weekday = clock->Weekday;
        return _pushSDK->SDKAddLocalPushTimingRepeatWeek(model, reply);
    case RepeatType::WeekDayOfMonth:
        // Both monthly types end in the same SDK call and differ in what they fill in: week and
        // weekday here, the day of the month in the next case.
        model->weekday = clock->Weekday;
        model->week = clock->Week;
        return _pushSDK->SDKAddLocalPushTimingRepeatMonth(model, reply);
    case RepeatType::DayOfMonth:
        model->day = clock->Date->Day;
        return _pushSDK->SDKAddLocalPushTimingRepeatMonth(model, reply);
    }
    // Reached only when the type matches no case above. `SendNotification` does not catch this
    // error, so it goes on to its caller, and the callback is not told.
    throw ArgumentError("The clock has no known type");
}

Ref<Result> PushInnerTools::ConvertPushError(int error, const String& message) {
    // A code such as -1003 becomes `PushUnsupportedError` by the table, and the SDK's message goes
    // along with it.
    return Translate(error, message, PushCodes, ErrorCode::PushUnknownError);
}

} // namespace Nimbla
