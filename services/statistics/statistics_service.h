#pragma once

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/services/service_communicator_behaviour.h"
#include "messages/statistics.h"

namespace Velmora {

class GameActionMessage;
class StatisticsService;

enum class StatisticFlushType { None = 0, BuildReport = 1, IncludeUnchanged = 2 };
template <>
inline constexpr bool isFlags<StatisticFlushType> = true;

// Counts the game actions that have the tags it cares about. Nothing is saved.
class StatisticsServiceProvider : public ProviderFor<StatisticsService, StatisticsServiceProvider> {
public:
    virtual void ProcessMessage(const GameActionMessage& action) = 0;
    // Adds what is pending to the totals. Returns whether there was anything.
    bool FlushPendingStatistics(StatisticFlushType flushType);

protected:
    void AddPendingStatistic(const Statistic& statistic);

    std::unordered_set<TagContainer> relevantTags;
    bool relevantTagsAreDirty = false;  // set it after changing them
    std::vector<StatisticReport> reports;

private:
    friend class StatisticsService;
    std::vector<Statistic> totalStatistics;
    std::vector<Statistic> pendingStatistics;
};

// Hands each game action to the providers that track the tags of its verb, then of its goal and so on, up to
// the first id that nobody tracks.
class StatisticsService final
    : public ServiceCommunicatorBehaviour<StatisticsService, StatisticsServiceProvider> {
public:
    void OnUpdate() override;

private:
    void SetupCommunicatorCallback() override;
    void OnStatisticsMessage(const GameActionMessage& action);

    std::unordered_map<TagContainer, std::vector<Ref<StatisticsServiceProvider>>> trackedProviderTags;
};

}  // namespace Velmora
