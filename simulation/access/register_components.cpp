/*
 * Registers the access dispatcher's component and a robot word, "unlocked", that looks up the
 * unlock conditions of a content id.
 */
#include "engine/robot/robot_words.h"
#include "engine/scene/component_type.h"
#include "simulation/access/content_access_dispatcher_service_provider.h"
#include "simulation/access/content_availability_service.h"
#include "simulation/conditions/condition_set.h"

namespace Velmora {

void RegisterSimulationAccessComponents() {
    RegisterComponents<ContentAccessDispatcherServiceProvider>();
    RobotWords::AddValueOf("unlocked", [](const std::string& id) -> RobotValue {
        const auto* set = ContentAvailabilityService::FindConditionSet(Tags::ContentUnlockable, UniqueId(id));
        // An id without a condition set gives a default RobotValue, not false.
        return set ? set->result.Satisfied() : RobotValue();
    });
}

}  // namespace Velmora
