/*
 * Registers the component types of the mission and episode screens in a single call.
 * NarrativeCardView is not among them: its Continue is pure virtual, so only its two subclasses
 * can be instantiated.
 */
#include "engine/scene/component_type.h"
#include "screens/missions/episode_cards.h"
#include "screens/missions/mission_complete_component.h"
#include "screens/missions/mission_list_item.h"
#include "screens/missions/mission_reward_animation_sequence.h"
#include "screens/missions/mission_view.h"
#include "screens/missions/narrative_views.h"

namespace Velmora {

void RegisterScreensMissionsComponents() {
    RegisterComponents<EpisodeCards, MissionCompleteComponent, MissionCompleteTopBar, MissionListItem,
                       MissionRewardAnimationSequence, MissionView, NarrativeIntroView,
                       NarrativeOutroCeremonyView>();
}

}  // namespace Velmora
