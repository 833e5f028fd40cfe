#pragma once

#include "messages/narrative.h"

namespace Velmora {

// Between the numbers of the story and the tags S01, C01, E01 and M01 that its ids are made of.
namespace StaticNarrative {

// The place that the id of a mission, an episode or a chapter names; 0 for the levels that it has no tag of.
NarrativeProgressionData MissionIdToProgressionData(const UniqueId& id);
bool IsMissionCompleted(const NarrativeProgressionData& toReach, const NarrativeProgressionData& player);
// Of an id with the tag Story, Chapter, Episode or Mission; otherwise All.
EnumNarrative LevelOf(const UniqueId& id);

}  // namespace StaticNarrative

// Where the player is in the story of the open city.
class NarrativeProgress {
public:
    static constexpr int MIN_PROGRESSION = 1;

    NarrativeProgress() { ResetProgress(); }
    const NarrativeProgressionData& Current() const { return current; }
    bool IsValid() const;

    // AC_Episode_S01_C01_E02; for All the same without the tag of a level, which selects the episode's missions.
    UniqueId GetCurrentProgressId(EnumNarrative level) const;
    // Selects the current chapter and its episodes.
    UniqueId GetChapterContentFilter() const;
    bool IsCurrent(const UniqueId& id) const;

    void UpdateSessionContext(const UniqueId& city) { current.context = city; }
    void UpdateProgress(const NarrativeProgressionData& place);  // the city stays
    void ResetProgress();
    void SetMissionStatus(MissionStatus status) { current.status = status; }
    void ProgressToNextMission();
    void ProgressToNextEpisode();
    void ProgressToNextChapter();

private:
    UniqueId BuildId(Tag levelTag, EnumNarrative depth) const;

    NarrativeProgressionData current;
};

}  // namespace Velmora
