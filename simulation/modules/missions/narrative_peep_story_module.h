/*
 * Holds the two optional rows with what citizens say around a story mission and passes them on as
 * plain pointers. Because the rows are joined as optional, a mission without such texts can still
 * carry this module.
 */
#pragma once

#include "schema/database/peep_stories/mission_reward_peep_info.h"
#include "schema/database/peep_stories/narrative_peep_story.h"
#include "simulation/entities/module.h"

namespace Velmora {

// What citizens say around a story mission. Either row may be missing.
class NarrativePeepStoryModule final : public Module {
public:
    void Join(ICompositeIdentifier& identifier) override {
        identifier.Join(narrativePeepStory, IdentifierStatus::Optional);
        identifier.Join(missionRewardPeepInfo, IdentifierStatus::Optional);
    }

    // Null when the mission has no such row, so callers must check. The module's row member keeps
    // hold of the data, so do not delete the pointer.
    const NarrativePeepStory* TryGetNarrativePeepStory() const { return narrativePeepStory.get(); }
    const MissionRewardPeepInfo* TryGetMissionRewardPeepInfo() const { return missionRewardPeepInfo.get(); }

private:
    TableRow<NarrativePeepStory> narrativePeepStory;
    TableRow<MissionRewardPeepInfo> missionRewardPeepInfo;
};

}  // namespace Velmora
