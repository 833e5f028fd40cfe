/*
 * Builds the rows of the upgrade screen and runs them as chains, in which each row's hook starts
 * its neighbour and the last one calls onComplete. Initialize comes first, since the sequences
 * work on the rows it made. Revealing and counting go from the first row to the last,
 * transitioning out goes backwards. The two immediate methods cut a running sequence short, and
 * its onComplete is then not called.
 */
#include "screens/card_upgrade/upgrade_ceremony_stats_display.h"

#include "engine/assets/field_kinds.h"
#include "engine/assets/template.h"
#include "engine/scene/field_kinds.h"
#include "screens/card_upgrade/upgrade_ceremony_stats.h"
#include "screens/ceremonies/upgrade_ceremonies.h"

namespace Velmora {

namespace {

using Stat = UpgradeCeremonyStat;
using Hook = std::function<void()> Stat::*;

// Starts the first row. Each row's `next` hook starts the one after it, and the last row's `end` hook reports.
void Chain(const std::vector<Ref<Stat>>& rows, const std::function<void(Stat&)>& start, Hook next, Hook end,
           std::function<void()> onComplete) {
    if (rows.empty()) return onComplete();
    // With three rows, rows 0 and 1 get the next hook and row 2 gets the end hook. The hooks hold
    // copies, as they run after this function has returned.
    for (std::size_t i = 0; i + 1 < rows.size(); ++i)
        *rows[i].*next = [start, row = rows[i + 1]] { start(*row); };
    *rows.back().*end = std::move(onComplete);
    // Comes last, so that the hooks are in place when the first row starts.
    start(*rows.front());
}

}  // namespace

void UpgradeCeremonyStatsDisplay::Describe(Description& display) {
    using Self = UpgradeCeremonyStatsDisplay;
    display.Add<&Self::needBlueprint, &Self::revenueBlueprint, &Self::statLerpDuration>();
}

template <class Row>
Row& UpgradeCeremonyStatsDisplay::AddRow(const Template& blueprint) {
    SceneObject& object = blueprint.Instantiate(&Object());
    ConnectAwaitedSignals(object);
    // Kept as the base type, so that needs and revenue run in one chain.
    upgradeCeremonyStats.push_back(object.Get<Stat>());
    return *object.Get<Row>();
}

void UpgradeCeremonyStatsDisplay::Initialize(const CardUpgradeCeremonyData& data) {
    for (const NeedDependency& need : data.GetNeedDependencies())
        AddRow<NeedUpgradeVisualsController>(*needBlueprint).Initialize(need, data.levelPreUpgrade);
    if (data.HasResidentialProfitData())
        AddRow<RevenueUpgradeVisualsController>(*revenueBlueprint).Initialize(data);
    for (const Ref<Stat>& row : upgradeCeremonyStats) row->Hide();
}

void UpgradeCeremonyStatsDisplay::RevealStats(Callback onComplete) {
    Chain(upgradeCeremonyStats, &Stat::Reveal, &Stat::onRevealNextStat, &Stat::onCompleteReveal,
          std::move(onComplete));
}

void UpgradeCeremonyStatsDisplay::StartLerpingStats(Callback onComplete) {
    // The next row counts as soon as this one's count ends, while this one's postLerpTimeline
    // still plays. The sequence ends with that timeline of the last row.
    Chain(
        upgradeCeremonyStats, [seconds = statLerpDuration](Stat& row) { row.LerpUpgradeChanges(seconds); },
        &Stat::onCompleteLerp, &Stat::onPostLerpTimelineComplete, std::move(onComplete));
}

void UpgradeCeremonyStatsDisplay::StartTransitioningOutStats(Callback onComplete) {
    // One hook can serve as both next and end, since a row either has a follower or is the last.
    Chain({upgradeCeremonyStats.rbegin(), upgradeCeremonyStats.rend()}, &Stat::TransitionOut,
          &Stat::onTranstionNextStat, &Stat::onTranstionNextStat, std::move(onComplete));
}

void UpgradeCeremonyStatsDisplay::DisplayAllStatsImmediately() {
    for (const Ref<Stat>& row : upgradeCeremonyStats) row->CompleteRevealImmediately();
}

void UpgradeCeremonyStatsDisplay::CompleteAllStatLerpsImmediately() {
    for (const Ref<Stat>& row : upgradeCeremonyStats) row->CompleteLerpImmediately();
}

}  // namespace Velmora
