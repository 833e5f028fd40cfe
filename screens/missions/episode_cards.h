#pragma once

#include <memory>
#include <string>

#include "core/messaging/communicator_behaviour.h"
#include "screens/hud/narrative_mission_button_handler.h"
#include "screens/states/city_rest.h"

namespace Velmora {

class IPlayerProxy;
struct NarrativeCompleteBroadCast;

// Shows the cards before and after an episode of the story: each once, and none while the first lessons last. After an
// episode the next one begins by itself, once the player rests in the city, be it after a restart or a journey.
class EpisodeCards : public CommunicatorBehaviour {
public:
    // Opens the missions, by way of the title card when they are the first of a new episode.
    static void OpenMissions();

private:
    void SetupCommunicatorCallback() override;
    void OnUpdate() override;
    void OnEpisodeOver(const NarrativeCompleteBroadCast& over);
    std::string DueTitle() const;  // none: empty
    bool IsNewToPlayer(const std::string& card) const;

    std::shared_ptr<IPlayerProxy> player;
    NarrativeMissionButtonHandler missions;
    bool isEpisodeOver = false;  // and the next one may not have begun
    CityRest rest;
};

}  // namespace Velmora
