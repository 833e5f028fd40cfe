/*
 * Sorts game actions to the providers that track their tags and keeps each provider's counts. The
 * service builds its index of tags in OnUpdate and looks each action up in it. A provider collects
 * counts as pending until a flush moves them into the totals and, if asked, into reports.
 */
#include "services/statistics/statistics_service.h"

#include <algorithm>

#include "core/actions/game_action_message.h"

namespace Velmora {

namespace {

// The reference holds only until the next addition to the same list, which may move its elements.
Statistic& FindOrAdd(std::vector<Statistic>& list, const TagContainer& tags) {
    const auto found = std::ranges::find(list, tags, &Statistic::tags);
    return found != list.end() ? *found : list.emplace_back(Statistic{tags});
}

}  // namespace

void StatisticsServiceProvider::AddPendingStatistic(const Statistic& statistic) {
    FindOrAdd(pendingStatistics, statistic.tags).count += statistic.count;
}

bool StatisticsServiceProvider::FlushPendingStatistics(StatisticFlushType flushType) {
    if (pendingStatistics.empty()) return false;
    const bool buildsReport = HasBoth(flushType, StatisticFlushType::BuildReport);
    // Starts all totals with an unchanged report; the loop below then replaces those that have
    // something pending. Without this flag, the other reports keep the figures of an earlier
    // flush.
    if (buildsReport && HasBoth(flushType, StatisticFlushType::IncludeUnchanged)) {
        reports.clear();
        for (const Statistic& total : totalStatistics) reports.push_back({total});
    }
    for (const Statistic& pending : std::exchange(pendingStatistics, {})) {
        Statistic& total = FindOrAdd(totalStatistics, pending.tags);
        total.count += pending.count;
        if (!buildsReport) continue;
        const auto found =
            std::ranges::find(reports, pending.tags, [](const auto& report) { return report.total.tags; });
        (found != reports.end() ? *found : reports.emplace_back()) = {total, pending.count};
    }
    return true;
}

void StatisticsService::SetupCommunicatorCallback() {
    On(&StatisticsService::OnStatisticsMessage);
}

void StatisticsService::OnUpdate() {
    for (auto& provider : GetAllValidProviders()) {
        // Tags are indexed only after the provider has set its flag, and actions that come before
        // this update don't reach it.
        if (!std::exchange(provider.relevantTagsAreDirty, false)) continue;
        const Ref<StatisticsServiceProvider> tracker = &provider;
        for (const TagContainer& tags : provider.relevantTags) {
            auto& trackers = trackedProviderTags[tags];
            if (std::ranges::find(trackers, tracker) == trackers.end()) trackers.push_back(tracker);
        }
    }
}

// A provider that tracks several of an action's ids gets the action once for each of them.
void StatisticsService::OnStatisticsMessage(const GameActionMessage& action) {
    for (const UniqueId& id : action.Tags()) {
        const auto trackers = trackedProviderTags.find(id.GetTagContainer());
        if (trackers == trackedProviderTags.end()) return;
        for (const auto& provider : trackers->second) {
            if (provider && provider->IsValid()) provider->ProcessMessage(action);
        }
    }
}

}  // namespace Velmora
