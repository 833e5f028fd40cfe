/*
 * Walks a provider through its states, one step per OnUpdate: sources are asked for, collected by
 * the subclass, then served. MakeSourceAvailable hooks each source so that turning dirty enters
 * its name in dirtySources, where the flag tells whether a request is outstanding. Once Ready,
 * each frame sends at most one request per dirty source to the subclass, whose answer comes back
 * through OnSourceDataReceived, at once or later.
 */
#include "features/events/leaderboards/leaderboard_service.h"

namespace Velmora {

std::shared_ptr<LeaderboardSource> LeaderboardServiceProvider::SearchForSource(
    const std::string& name) const {
    return availableSources.contains(name) ? availableSources.at(name) : nullptr;
}

void LeaderboardServiceProvider::SetPlayer(std::shared_ptr<IPlayerProxy> proxy) {
    player = std::move(proxy);
    if (player) OnPlayerAssigned();
}

void LeaderboardServiceProvider::OnUpdatePlayerScore(const UpdatePlayerScore& update) {
    const auto source = SearchForSource(update.leaderboardId.RawValue());
    // An unknown name gives null, and the cast turns null and non-main sources alike into null, so
    // such updates are dropped.
    if (auto* main = dynamic_cast<LeaderboardSourceMain*>(source.get()))
        InternalUpdatePlayerScore(*main, update.score);
}

void LeaderboardServiceProvider::OnIdentificationRequested(ServiceIdentificationAction action) {
    ProviderFor::OnIdentificationRequested(action);
    status = LeaderboardProviderStatus::Registered;
}

void LeaderboardServiceProvider::OnSoftRestart() {
    status = LeaderboardProviderStatus::Registered;
    availableSources.clear();
    dirtySources.clear();
}

void LeaderboardServiceProvider::OnUpdate() {
    using enum LeaderboardProviderStatus;
    if (status == Registered)
        StartRetrieval();
    else if (status == SourcesRetrieval)
        UpdateSourceRetrieval();
    else if (status == SourcesAvailable)
        status = Ready;
    if (status == Ready) QueueDirtySourcesForWork();
}

void LeaderboardServiceProvider::StartRetrieval() {
    status = LeaderboardProviderStatus::SourcesRetrieval;
    InitiateSourceRetrieval();
}

void LeaderboardServiceProvider::NewSourcesAreAvailable() {
    if (status >= LeaderboardProviderStatus::SourcesAvailable) StartRetrieval();
}

void LeaderboardServiceProvider::MakeSourceAvailable(std::shared_ptr<LeaderboardSource> source) {
    source->sourceIsDirty.Clear();
    // try_emplace leaves an existing flag alone, so a source that turns dirty again while its
    // answer is outstanding isn't asked for twice.
    source->sourceIsDirty.Add(
        this, [this](LeaderboardSource& dirty) { dirtySources.try_emplace(dirty.Name(), false); });
    availableSources[source->Name()] = source;
}

void LeaderboardServiceProvider::QueueDirtySourcesForWork() {
    // A copy, since answers given at once change the map.
    for (const auto& [name, isOutstanding] : std::vector(dirtySources.begin(), dirtySources.end())) {
        if (isOutstanding) continue;
        const auto source = SearchForSource(name);
        if (!source || !source->IsDirty()) {
            // Erased before the event, so that a listener asking again enters the name anew.
            dirtySources.erase(name);
            if (source) source->requestFulfilled(*source);
            continue;
        }
        // Set before the call, since a provider may answer inside it; set afterwards, it would
        // mark an answered source as outstanding and block it.
        dirtySources[name] = true;
        // Wishes around the player go first. Without one, a dirty source must have a requested
        // range, so front() exists.
        const auto* main = dynamic_cast<LeaderboardSourceMain*>(source.get());
        if (main && main->RequestedPlayerCoverage().length > 0)
            OnSourceDataRequested(*source, {main->RequestedPlayerCoverage(), true});
        else
            OnSourceDataRequested(*source, {source->RequestedCoverage().front(), false});
    }
}

void LeaderboardServiceProvider::OnSourceDataReceived(LeaderboardSource& source, LeaderboardSection section) {
    source.UpdateSection(std::move(section));
    if (source.IsDirty()) {
        dirtySources[source.Name()] = false;  // its next range is asked for in the next frame
        return;
    }
    dirtySources.erase(source.Name());
    source.requestFulfilled(source);
}

}  // namespace Velmora
