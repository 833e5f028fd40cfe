#pragma once

#include "core/util/partial_list.h"
#include "engine/base/event.h"
#include "messages/leaderboard_entry.h"

namespace Velmora {

// The entries of consecutive positions. Where two sections meet, the newer one knows better.
class LeaderboardSection : public PartialSection<LeaderboardSection, LeaderboardEntry> {
public:
    using PartialSection::PartialSection;

    const LeaderboardSection* GetStrongest(int index, const LeaderboardSection& strongest,
                                           const LeaderboardSection& weakest) const override {
        return weakest.timestamp > strongest.timestamp ? &weakest : &strongest;
    }

private:
    static double Now();

    double timestamp = Now();
};

using LeaderboardPartialData = PartialList<LeaderboardSection, LeaderboardEntry>;

// What is known of one leaderboard, by position from 0, and what is wanted of it. Controllers ask; the source is
// dirty until its provider has delivered.
class LeaderboardSource {
public:
    static constexpr IntRange Unbounded{0, std::numeric_limits<int>::max()};

    explicit LeaderboardSource(std::string name, IntRange boundaries = Unbounded)
        : name(std::move(name)), boundaries(boundaries) {}
    virtual ~LeaderboardSource() = default;

    // Raised inside the call that causes them, which may be the request itself.
    Event<LeaderboardSource&, IntRange> coverageAvailable;
    Event<LeaderboardSource&> requestFulfilled;
    Event<LeaderboardSource&> sourceIsDirty;

    const std::string& Name() const { return name; }
    const IntRange& Boundaries() const { return boundaries; }
    const LeaderboardPartialData& PartialData() const { return partialData; }
    const std::vector<IntRange>& RequestedCoverage() const { return requestedCoverage; }
    virtual bool IsDirty() const { return !requestedCoverage.empty(); }

    OverlapStatus GetOverlapStatus(const IntRange& range) const;
    // A window of the same length, slid into the boundaries and cut to them.
    IntRange GetAjustedCoverage(const IntRange& range, int playerPosition = 0) const;

    // For the provider.
    void AdjustBoundaries(int maximum);
    void UpdateSection(LeaderboardSection section);

protected:
    void InternalRequestData(const IntRange& range, bool forceUpdate);
    void Want(const IntRange& range);

private:
    std::string name;
    IntRange boundaries;
    LeaderboardPartialData partialData;
    std::vector<IntRange> requestedCoverage;
};

// The leaderboard itself, with the player in it.
class LeaderboardSourceMain final : public LeaderboardSource {
public:
    using LeaderboardSource::LeaderboardSource;

    int PlayerPosition() const { return playerPosition; }  // -1 when unknown
    LeaderboardEntry PlayerEntry() const { return PartialData()[playerPosition]; }
    const IntRange& RequestedPlayerCoverage() const { return requestedPlayerCoverage; }
    bool IsDirty() const override {
        return LeaderboardSource::IsDirty() || requestedPlayerCoverage.length > 0;
    }

    void RequestData(const IntRange& range, bool forceUpdate) { InternalRequestData(range, forceUpdate); }
    void RequestDataAroundPlayer(int extent);
    void UpdatePlayerPosition(int position, const LeaderboardEntry& entry, const IntRange& requested,
                              const IntRange& adjusted);

private:
    int playerPosition = -1;
    IntRange requestedPlayerCoverage;  // seen from the player's position
};

// Further entries, all of which are mixed into the main source of the same name.
class LeaderboardSourceAdditive final : public LeaderboardSource {
public:
    using LeaderboardSource::LeaderboardSource;

    void RequestData(bool forceUpdate) { InternalRequestData(Boundaries(), forceUpdate); }
};

}  // namespace Velmora
