/*
 * Keeps the run's analytics service, at first one that ignores its calls; attaching none puts such
 * a one back.
 */
#include "engine/device/Analytics.h"

#include "engine/object/RunInstance.h"

namespace {

struct Attached : Object {
    Ref<AnalyticsService> service = New<AnalyticsService>();
};

} // namespace

Ref<AnalyticsService> AnalyticsService::GetCurrent() {
    return RunInstance<Attached>()->service;
}

void AnalyticsService::Attach(const Ref<AnalyticsService>& service) {
    RunInstance<Attached>()->service = service ? service : New<AnalyticsService>();
}
