#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/messaging/message.h"
#include "engine/base/flags.h"

namespace Velmora {

class ITimeElapsed;

// Values that describe the player's state and go out with every later event. Whoever owns them reports them
// after loading and when they change.
struct AnalyticsReport : DirectMessage {
    using Family = AnalyticsReport;
};

struct AnalyticsPlayerReport : AnalyticsReport {
    int totalPlayTime = 0;
    int sessionCount = 0;
    int dayCount = 0;
};
struct AnalyticsCurrencyReport : AnalyticsReport {
    std::uint64_t softCurrency = 0;
    std::uint64_t hardCurrency = 0;
    std::uint64_t auctionTicket = 0;
    std::uint64_t totalHardCurrencyPurchased = 0;
    std::uint64_t totalHardCurrencyEarned = 0;
    std::uint64_t totalHardCurrencySpent = 0;
    std::uint64_t totalSoftCurrencyPurchased = 0;
    std::uint64_t totalSoftCurrencyEarned = 0;
    std::uint64_t totalSoftCurrencySpent = 0;
};
struct AnalyticsMissionsCompletedCountReport : AnalyticsReport {
    int count = 0;
};
struct AnalyticsTutorialSequenceReport : AnalyticsReport {
    std::string currentTutorialSequence;
    std::string lastTutorialSequenceCompleted;
    std::string currentTutorialStep;
};
struct AnalyticsShopReport : AnalyticsReport {
    int playTimeToConversion = 0;
    bool payingUser = false;
};
struct AnalyticsAuctionHouseReport : AnalyticsReport {
    int auctionBidsWon = 0;
};
struct AnalyticsCityLevelReport : AnalyticsReport {
    int level = 0;
};
struct AnalyticsCityMetricsReport : AnalyticsReport {
    std::uint64_t wealth = 0;
    int efficiency = 0;  // percent
    int population = 0;
    float rentPerHour = 0;
};
struct AnalyticsNarrativeReport : AnalyticsReport {
    std::string episode;
    std::string mission;
};
struct AnalyticsCityFreeSpaceReport : AnalyticsReport {
    int remainingSpace = 0;
};

// Where to read the play time.
struct AnalyticsTimeElapsedReference : DirectMessage {
    std::shared_ptr<const ITimeElapsed> timeElapsedReference;
};

enum class AnalyticsGameResetTask { PlayerData = 1, CityData = 2, All = 3 };
template <>
inline constexpr bool isFlags<AnalyticsGameResetTask> = true;

// Precedes a reset of the whole game. Each receiver fills in its values and completes its task; the last one
// sets the reset off.
struct FetchGameResetData : BroadcastMessage {
    int cityLevel = 0;
    int totalPlayTime = 0;
    std::uint64_t softCurrency = 0;
    std::uint64_t hardCurrency = 0;
    AnalyticsGameResetTask completedTasks{};

    void CompleteResetTask(AnalyticsGameResetTask task);
};

}  // namespace Velmora
