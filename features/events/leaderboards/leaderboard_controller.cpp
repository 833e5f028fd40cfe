/*
 * Collects what the attached sources deliver and ranks it into one snapshot. A move empties the
 * snapshot, marks the sources of the controller's name as awaited and asks them for data. They
 * answer through two signals: OnRangeAvailable files entries by position, and OnRequestFulfilled
 * clears the mark. When no source of that name is awaited any more, BuildSnapshotContent merges
 * and sorts the entries. Attaching or removing a source updates the requirements, on which the
 * service bases activation.
 */
#include "features/events/leaderboards/leaderboard_controller.h"

#include "messages/player.h"

namespace Velmora {

// --- sources ---

LeaderboardSourceMain* LeaderboardController::MainSource(const std::string& sourceName) const {
    for (const RawContent& content : sourceRawContent) {
        // An additive source can bear the same name, so the cast decides, not the name alone.
        auto* main = dynamic_cast<LeaderboardSourceMain*>(content.source.get());
        if (main && main->Name() == sourceName) return main;
    }
    return nullptr;
}

LeaderboardController::RawContent& LeaderboardController::ContentOf(const LeaderboardSource& source) {
    // The source must be attached, since the search result is dereferenced without a check.
    return *std::ranges::find_if(sourceRawContent,
                                 [&](const RawContent& content) { return content.source.get() == &source; });
}

bool LeaderboardController::HasUnfulfilledRequirements() const {
    // False when there are no requirements at all, which is why the service also compares their
    // count.
    return !std::ranges::all_of(sourcesRequirements, &SourceRequirement::fulfilled);
}

void LeaderboardController::FulfillRequirement(std::shared_ptr<LeaderboardSource> source) {
    // An additive source fulfils nothing, so it is offered again until the main one comes.
    if (std::ranges::count(sourceRawContent, source, &RawContent::source) > 0) return;
    source->coverageAvailable.Add(this, &LeaderboardController::OnRangeAvailable);
    source->requestFulfilled.Add(this, &LeaderboardController::OnRequestFulfilled);
    sourceRawContent.push_back({.source = std::move(source)});
    UpdateRequirements();
}

void LeaderboardController::RemoveSource(const LeaderboardSource& source) {
    // A source that isn't attached is simply not found; the service relies on this when it passes
    // all sources of a leaving provider. The handlers are taken off before the entry goes, so the
    // source can't call back into this controller.
    std::erase_if(sourceRawContent, [&](const RawContent& content) {
        if (content.source.get() != &source) return false;
        content.source->coverageAvailable.RemoveAll(this);
        content.source->requestFulfilled.RemoveAll(this);
        return true;
    });
    UpdateRequirements();
    // Losing an additive source leaves the status alone, as the main one still fulfils the
    // requirement.
    if (HasUnfulfilledRequirements()) status = Status::PendingActivation;
}

void LeaderboardController::UpdateRequirements() {
    for (SourceRequirement& requirement : sourcesRequirements)
        requirement.fulfilled = MainSource(requirement.name) != nullptr;
}

void LeaderboardController::Clear() {
    player = nullptr;
    // Emptied before the sources go, so that RemoveSource finds nothing unfulfilled and doesn't
    // set the status to PendingActivation.
    sourcesRequirements.clear();
    while (!sourceRawContent.empty()) {
        // This copy keeps the source alive while RemoveSource, which takes a reference, erases the
        // list's own pointer.
        const auto source = sourceRawContent.back().source;
        RemoveSource(*source);
    }
}

// --- moving ---

bool LeaderboardController::MoveCursor(const IntRange& range, bool forceUpdate) {
    return InternalMoveCursor(LeaderboardSnapshotBehaviour::Cursor, range, forceUpdate);
}

bool LeaderboardController::MoveCursorToPlayer(int extent) {
    // Only the length of this range is used; the main source finds the place itself.
    return InternalMoveCursor(LeaderboardSnapshotBehaviour::PlayerCentered, {0, extent}, false);
}

bool LeaderboardController::DoesSourceHasEnoughCachedCoverage(const IntRange& range) const {
    const LeaderboardSourceMain* main = MainSource(name);
    return main && main->GetOverlapStatus(range) == OverlapStatus::Complete;
}

bool LeaderboardController::InternalMoveCursor(LeaderboardSnapshotBehaviour behaviour, const IntRange& range,
                                               bool forceUpdate) {
    LeaderboardSourceMain* main = MainSource(name);
    if (!main) return false;
    snapshotBehaviour = behaviour;
    snapshotCoverage = NoCoverage;
    snapshotContent.clear();
    // All are marked before any is asked, since a source that knows the range answers inside the call.
    for (RawContent& content : sourceRawContent) {
        // Keeps just the source: entries and ranges from the previous move are dropped.
        if (content.source->Name() == name) content = {.source = content.source, .isAwaited = true};
    }

    if (behaviour == LeaderboardSnapshotBehaviour::Cursor)
        main->RequestData(range, forceUpdate);
    else
        main->RequestDataAroundPlayer(range.length);
    for (const RawContent& content : sourceRawContent) {
        auto* additive = dynamic_cast<LeaderboardSourceAdditive*>(content.source.get());
        if (additive && additive->Name() == name) additive->RequestData(false);
    }
    return true;
}

void LeaderboardController::OnRangeAvailable(LeaderboardSource& source, IntRange range) {
    // The negative start of NoCoverage means that nothing has come yet, so the first range
    // replaces it and later ones are merged in. Ranges of additive sources don't count towards the
    // window.
    if (&source == MainSource(source.Name()))
        snapshotCoverage = snapshotCoverage.start < 0 ? range : snapshotCoverage.Merge(range);
    RawContent& content = ContentOf(source);
    for (int position = range.start; position < range.End(); ++position)
        content.entries[position] = source.PartialData()[position];
    content.entryCoverage.push_back(range);
    Consolidate(content.entryCoverage);
}

void LeaderboardController::OnRequestFulfilled(LeaderboardSource& source) {
    ContentOf(source).isAwaited = false;
    const LeaderboardSourceMain* main = MainSource(source.Name());
    // With a main and one additive source, the first answer leaves the other still awaited, and
    // the snapshot is built on the second.
    const bool isComplete = std::ranges::none_of(sourceRawContent, [&](const RawContent& content) {
        return content.isAwaited && content.source->Name() == source.Name();
    });
    if (main && isComplete) BuildSnapshotContent(*main);
}

// --- the snapshot ---

void LeaderboardController::BuildSnapshotContent(const LeaderboardSourceMain& main) {
    snapshotContent.clear();
    for (const RawContent& content : sourceRawContent) {
        if (content.source->Name() != main.Name()) continue;
        for (const auto& [position, entry] : content.entries) snapshotContent.push_back(entry);
    }
    // From here an entry's place follows from its rank among all sources, not from the position it
    // was delivered at.
    SortByRank(snapshotContent);

    playerPosition = main.PlayerPosition();
    // The main source's own answer is preferred; the snapshot is searched only when that is -1.
    if (player && playerPosition == -1) {
        const int index = IndexOfOwner(snapshotContent, player->PlayerId());
        if (index >= 0) playerPosition = snapshotCoverage.start + index;
    }

    // Additive entries that rank above the main source's first one push the window's start back.
    int start = snapshotCoverage.start;
    // The map is ordered by position, so its first entry is the main source's topmost. With a
    // start of 10 and two additive entries ranked above it, its index is 2 and the window starts
    // at 8. With a start of 1 the result would be -1, which is raised to 0.
    const auto& mainEntries = ContentOf(main).entries;
    if (!mainEntries.empty() && mainEntries.begin()->second.IsValid())
        start -= IndexOfOwner(snapshotContent, mainEntries.begin()->second.ownerId);
    snapshotCoverage = {std::max(0, start), static_cast<int>(snapshotContent.size())};
}

LeaderboardCoverageStatus LeaderboardController::CoverageStatus() const {
    using enum LeaderboardCoverageStatus;
    if (!MainSource(name)) return Invalid;
    // False until the snapshot is built: after a move the length is the largest int, and after a
    // delivered range of 20 it is 20 against no entries. Building sets the length to the number of
    // entries.
    bool isWhole = std::ssize(snapshotContent) >= snapshotCoverage.length;
    for (const RawContent& content : sourceRawContent) {
        if (content.source->Name() != name) continue;
        // One source of this name that has delivered nothing is enough to make the whole window
        // Invalid.
        if (content.entryCoverage.empty()) return Invalid;
        isWhole &= content.entryCoverage.size() == 1;
    }
    return isWhole ? Ready : Partial;
}

int LeaderboardController::GetEntryPosition(const LeaderboardEntry& entry) const {
    // Matched by owner alone, so an entry with an outdated score still finds its place. Index 3 in
    // a window that starts at 8 gives 11.
    const int index = IndexOfOwner(snapshotContent, entry.ownerId);
    return index < 0 ? -1 : snapshotCoverage.start + index;
}

}  // namespace Velmora
