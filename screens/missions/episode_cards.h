#pragma once

#include <memory>
#include <string>

#include "core/messaging/communicator_behaviour.h"

namespace Velmora {

class IPlayerProxy;
struct GetNarrativePeepStoryResponse;
struct NarrativeCompleteBroadCast;

// Shows the cards before and after an episode of the story: each once, and none while the first lessons last. After a claim it
// opens the missions again for the next one, unless something else follows.
class EpisodeCards : public CommunicatorBehaviour {
public:
    // Opens the missions, by way of the title card when they are the first of a new episode.
    static void OpenMissions();

private:
    void SetupCommunicatorCallback() override;
    void OnEpisodeOver(const NarrativeCompleteBroadCast& over);
    void OnCalmAfterClaim();
    void ShowNextMission(const GetNarrativePeepStoryResponse& next);
    bool IsEpisodeNew() const;
    bool IsTitleDue();
    bool IsNewToPlayer(const std::string& card);  // and from now on it isn't

    bool hasJustClaimed = false;
    std::shared_ptr<IPlayerProxy> player;
};

}  // namespace Velmora
