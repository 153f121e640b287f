#pragma once

#include "engine/device/Analytics.h"

#include <string>
#include <vector>

/// Notes what the game reports, a line for each event:
///
///     "user 17"   "design Item:4000 =1"   "Complete Arena/Fight/CenterEnemy =4200"   "Sink 300 Meteor Scout/BasicOne"
///     "business 199 USD package/starter/shop"
class AnalyticsLog : public AnalyticsService {
public:
    /// Attaches a new one, and switches the game's reports on.
    static Ref<AnalyticsLog> Listen();

    /// The lines since the last call.
    std::vector<std::string> Take() { return std::exchange(_lines, {}); }

    void SetUserId(const String& userId) override;
    void AddDesignEvent(const String& eventId, std::optional<int> value) override;
    void AddProgressionEvent(ProgressionStatus status, const List<String>& steps, std::optional<int> score) override;
    void AddResourceEvent(ResourceFlow flow, const String& currency, int amount, const String& itemType,
                          const String& itemId) override;
    void AddBusinessEvent(const String& currency, int amount, const String& itemType, const String& itemId,
                          const String& cartType) override;

private:
    std::vector<std::string> _lines;
};
