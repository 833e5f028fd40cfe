/*
 * Translates between the tags of narrative ids and the numbers of story, chapter, episode and
 * mission, and holds the player's place as such numbers. NumberIn reads a number out of an id, and
 * BuildId puts the tags for the current place together. The steps forward just count up without
 * checking a limit; a number past the last tag shows when an id is built, which then comes back
 * empty. Callers have to treat that empty id as the end of the content. The city stays the same
 * through every step and reset.
 */
#include "simulation/narrative/narrative_progress.h"

#include <algorithm>
#include <span>

#include "core/ids/consts_filter.h"
#include "core/log/debug_tools.h"

namespace Velmora {

namespace {

using namespace Tags;
// The position in a list is the number: S01 at index 0 is story 1. New tags belong at the end,
// since an insertion would shift the meaning of saved numbers.
constexpr Tag StoryList[] = {S01, S02, S03, S04};
constexpr Tag ChapterList[] = {C01, C02, C03, C04, C05, C06, C07, C08, C09};
constexpr Tag EpisodeList[] = {E01, E02, E03, E04, E05, E06, E07, E08, E09};
constexpr Tag MissionList[] = {M01, M02, M03, M04, M05, M06, M07, M08, M09, M10,
                               M11, M12, M13, M14, M15, M16, M17, M18, M19};

int NumberIn(std::span<const Tag> list, const UniqueId& id) {
    const auto found =
        std::ranges::find_if(list, [&](Tag tag) { return id.GetTagContainer().Tags().Contains(tag); });
    // 0 means that the id has no tag from the list. C03 is found at index 2 and gives 3.
    return found == list.end() ? 0 : static_cast<int>(found - list.begin()) + 1;
}

// False when the story has gone past the last tag.
bool AddNumber(UniqueId& id, std::span<const Tag> list, int number) {
    // With nine chapter tags, 9 is the last number accepted; 0 and 10 both fail and leave the id
    // as it was.
    if (number < 1 || number > std::ssize(list)) return false;
    id.AddTag(list[number - 1]);
    return true;
}

}  // namespace

namespace StaticNarrative {

// An episode id with S01, C02 and E03 gives 1, 2, 3 and mission 0.
NarrativeProgressionData MissionIdToProgressionData(const UniqueId& id) {
    return {.story = NumberIn(StoryList, id),
            .chapter = NumberIn(ChapterList, id),
            .episode = NumberIn(EpisodeList, id),
            .mission = NumberIn(MissionList, id),
            .context = ConstsFilter::City.Filter(id)};
}

bool IsMissionCompleted(const NarrativeProgressionData& toReach, const NarrativeProgressionData& player) {
    if (!toReach.IsValid()) return false;
    // At the same mission the status decides; elsewhere, an earlier place counts as completed
    // whatever the status.
    return toReach.IsSameMission(player) ? player.status == MissionStatus::Completed
                                         : toReach.ToVersion() < player.ToVersion();
}

EnumNarrative LevelOf(const UniqueId& id) {
    if (id.Is(Tags::Episode)) return EnumNarrative::Episode;
    if (id.Is(Tags::Chapter)) return EnumNarrative::Chapter;
    if (id.Is(Tags::Story)) return EnumNarrative::Story;
    return id.Is(Tags::Mission) ? EnumNarrative::Mission : EnumNarrative::All;
}

}  // namespace StaticNarrative

bool NarrativeProgress::IsValid() const {
    // The mission number is left out of the check, as the story's entities can be requested
    // without it.
    return std::min({current.story, current.chapter, current.episode}) >= MIN_PROGRESSION;
}

// The depth says how many numbers go in, the level tag which kind of entity is meant. Story 1,
// chapter 2 at depth Chapter gives the city, the level tag, S01 and C02. The comparisons rely on
// the levels being ordered from Story down to Mission.
UniqueId NarrativeProgress::BuildId(Tag levelTag, EnumNarrative depth) const {
    UniqueId id = current.context;
    if (levelTag) id.AddTag(levelTag);
    // Without its number the id would select all chapters, or all episodes.
    if (!AddNumber(id, StoryList, current.story)) return {};
    if (depth >= EnumNarrative::Chapter && !AddNumber(id, ChapterList, current.chapter)) return {};
    if (depth >= EnumNarrative::Episode && !AddNumber(id, EpisodeList, current.episode)) return {};
    if (depth >= EnumNarrative::Mission && !AddNumber(id, MissionList, current.mission)) {
        DebugTools::LogError("Current mission index is out of range: {0}", current.mission);
        return {};
    }
    return id;
}

UniqueId NarrativeProgress::GetCurrentProgressId(EnumNarrative level) const {
    // Depth Episode is passed on purpose: with All itself BuildId would stop after the story
    // number.
    if (level == EnumNarrative::All) return BuildId({}, EnumNarrative::Episode);
    // Indexed by the value of EnumNarrative, so the two orders have to agree.
    constexpr Tag levelTags[] = {{}, Tags::Story, Tags::Chapter, Tags::Episode, Tags::Mission};
    return BuildId(levelTags[static_cast<int>(level)], level);
}

UniqueId NarrativeProgress::GetChapterContentFilter() const {
    return BuildId(Tags::Narrative, EnumNarrative::Chapter);
}

bool NarrativeProgress::IsCurrent(const UniqueId& id) const {
    const EnumNarrative level = StaticNarrative::LevelOf(id);
    // The whole id is compared, city included. An id without a level tag is never current, and a
    // place past the last tag matches nothing.
    return level != EnumNarrative::All && id == GetCurrentProgressId(level);
}

void NarrativeProgress::UpdateProgress(const NarrativeProgressionData& place) {
    // The context comes from the old value, so a city given in the argument is ignored.
    current = {place.story, place.chapter, place.episode, place.mission, place.status, current.context};
}

void NarrativeProgress::ResetProgress() {
    UpdateProgress({MIN_PROGRESSION, MIN_PROGRESSION, MIN_PROGRESSION, MIN_PROGRESSION});
}

void NarrativeProgress::ProgressToNextMission() {
    ++current.mission;
    current.status = MissionStatus::InProgress;
}

void NarrativeProgress::ProgressToNextEpisode() {
    // The mission starts over: from 1/2/3/5 the place becomes 1/2/4/1.
    UpdateProgress(
        {current.story, current.chapter, current.episode + 1, MIN_PROGRESSION, MissionStatus::InProgress});
}

void NarrativeProgress::ProgressToNextChapter() {
    // Episode and mission both start over: from 1/2/4/1 the place becomes 1/3/1/1.
    UpdateProgress(
        {current.story, current.chapter + 1, MIN_PROGRESSION, MIN_PROGRESSION, MissionStatus::InProgress});
}

}  // namespace Velmora
