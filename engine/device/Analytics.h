#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

#include <optional>

enum class ProgressionStatus { Start = 1, Complete, Fail };
enum class ResourceFlow { Source, Sink };

/// Whoever is told how the game is played. This one forgets what it is told; a real service overrides it.
class AnalyticsService : public Object {
public:
    /// Never none.
    static Ref<AnalyticsService> GetCurrent();
    /// For the rest of the run.
    static void Attach(const Ref<AnalyticsService>& service);

    virtual void Start() {}
    virtual void SetUserId(const String& userId) {}
    virtual void AddDesignEvent(const String& eventId, std::optional<int> value) {}
    /// One to three steps, from the general to the particular.
    virtual void AddProgressionEvent(ProgressionStatus status, const List<String>& steps, std::optional<int> score) {}
    virtual void AddResourceEvent(ResourceFlow flow, const String& currency, int amount, const String& itemType,
                                  const String& itemId) {}
    /// The amount counts hundredths of the currency.
    virtual void AddBusinessEvent(const String& currency, int amount, const String& itemType, const String& itemId,
                                  const String& cartType) {}
    virtual void AddAdEvent(const String& action, const String& adType, const String& network,
                            const String& placement) {}
};
