/*
 * Gives a tutorial record its starting values and carries saved ones from format 1 to format 4.
 * Upgrade takes a single step per call, so the caller has to go through the steps in rising order.
 * Tutorials are stored as hashes and turned back into ids whenever their tags matter. The last
 * step, in RenameTutorials, rewrites the completed list and may also put a tutorial in progress.
 */
#include "schema/save/tutorial/tutorial_save.h"

#include "core/ids/unique_id.h"

namespace Velmora {
namespace {

// A text can be read as tags where an earlier version had a name, so equal texts count as well.
bool Matches(const UniqueId& pattern, const UniqueId& id) {
    // The order of the arguments matters: the id is asked whether it is the pattern, not the other
    // way round.
    return pattern == id || id.Is(pattern);
}

}  // namespace

void TutorialSave::SetDefaults() {
    const auto none = UniqueId::Create<Tags::Tutorial>().GetHashCode();
    // Both fields get the hash of the bare Tutorial tag, which carries no tutorial's name.
    currentTutorialSequenceUniqueId = none;
    lastTutorialSequenceCompletedUniqueId = none;
}

// Raises version only for a step it knows: from 3 leads to version 4, while from 4 returns with
// the record untouched. The context matters in step 3 alone.
void TutorialSave::Upgrade(std::uint32_t from, const UniqueId& context) {
    if (from == 1) {
        std::erase_if(completedTutorialIds, [](std::int32_t id) { return UniqueId(id).Is(Tags::OnDemand); });
    } else if (from == 2) {
        completedTutorialIds.push_back(UniqueId::Create<Tags::Tutorial>("FTUE_HubIntro").GetHashCode());
    } else if (from == 3) {
        RenameTutorials(context);
    } else {
        return;
    }
    version = from + 1;
}

void TutorialSave::RenameTutorials(const UniqueId& context) {
    using namespace Tags;
    const std::pair<UniqueId, UniqueId> renamed[] = {
        {UniqueId::Create<Tutorial, Complete>("FTUE_Ep1"), UniqueId::Create<Tutorial, FTUE, Complete>("Ep1")},
        {UniqueId::Create<Tutorial, Orvane>("FTUE"), UniqueId::Create<Tutorial, FTUE, Orvane>()},
        {UniqueId::Create<Tutorial, Stillyard>("FTUE"), UniqueId::Create<Tutorial, FTUE, Stillyard>()},
        {UniqueId::Create<Tutorial, Vuruvodir>("FTUE"), UniqueId::Create<Tutorial, FTUE, Vuruvodir>()},
        {UniqueId::Create<Tutorial, ChanceDrummet>("FTUE"),
         UniqueId::Create<Tutorial, FTUE, ChanceDrummet>()},
        {UniqueId::Create<Tutorial, Waterworks>("FTUE"), UniqueId::Create<Tutorial, FTUE, Waterworks>()},
    };
    const auto subTab = UniqueId::Create<Tutorial>("SubTab");
    const auto naming = UniqueId::Create<Tutorial, FTUE>("PlayerNaming");

    // Renamed ids are collected apart and appended after the kept ones, so a rename also moves an
    // entry to the end. A SubTab entry lands in neither list and so disappears.
    std::vector<std::int32_t> kept, added;
    bool hasNaming = false;
    for (const auto hash : completedTutorialIds) {
        const UniqueId id(hash);
        hasNaming |= Matches(naming, id);
        const auto rename =
            std::ranges::find_if(renamed, [&](const auto& pair) { return Matches(pair.first, id); });
        if (rename != std::end(renamed)) {
            added.push_back(rename->second.GetHashCode());
        } else if (!Matches(subTab, id)) {
            kept.push_back(hash);
        }
    }
    completedTutorialIds = std::move(kept);
    completedTutorialIds.insert(completedTutorialIds.end(), added.begin(), added.end());

    // Who is past the first city has no use for the first lessons, but still needs a name.
    if (context.Is(Tags::AC)) return;
    // The full naming lesson counts as completed and the short one is put in progress in its
    // place, so these two changes belong together.
    if (!hasNaming) {
        completedTutorialIds.push_back(naming.GetHashCode());
        auto& shortNaming = inProgressTutorials.emplace_back();
        shortNaming.tutorial = UniqueId::Create<Tutorial, FTUE>("PlayerNamingShort").GetHashCode();
        shortNaming.tutorialSequence = UniqueId::Create<Tutorial>("PlayerNamingShort01").GetHashCode();
    }

    const UniqueId lessons[] = {
        UniqueId::Create<Tutorial, FTUE, Complete>("Ep1"),
        UniqueId::Create<Tutorial, FTUE>("Demand"),
        UniqueId::Create<Tutorial, FTUE, Orvane>(),
        UniqueId::Create<Tutorial, FTUE, Waterworks>(),
        UniqueId::Create<Tutorial>("Upgrade"),
        UniqueId::Create<Tutorial, FTUE, Stillyard>(),
        UniqueId::Create<Tutorial, FTUE, Vuruvodir>(),
        UniqueId::Create<Tutorial, FTUE, ChanceDrummet>(),
        UniqueId::Create<Tutorial, FTUE>("PropertyPanel"),
    };
    // Lessons are compared with the list as it was before this loop, so one added here can't make
    // a later one count as known.
    const auto completed = completedTutorialIds;
    for (const auto& lesson : lessons) {
        const bool isKnown = std::ranges::any_of(
            completed, [&](std::int32_t hash) { return Matches(lesson, UniqueId(hash)); });
        if (!isKnown) completedTutorialIds.push_back(lesson.GetHashCode());
    }
}

}  // namespace Velmora
