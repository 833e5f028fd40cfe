/*
 * Stores the broadcast switches by feature name, answers availability requests from them and
 * announces overrides.
 */
#include "features/events/kill_switches.h"

namespace Velmora {

void KillSwitches::SetupCommunicatorCallback() {
    On<KillSwitchStatusesBroadcast>([this](const KillSwitchStatusesBroadcast& statuses) {
        // Adds or replaces by name, so a feature absent from a later broadcast keeps its last
        // state.
        for (const KillSwitch& killSwitch : statuses.killSwitches)
            killSwitches[killSwitch.feature] = killSwitch;
    });
    On<FeatureAvailabilityRequest>([this](const FeatureAvailabilityRequest& request) {
        // An unknown feature gets no reply from here, not a refusal.
        if (!killSwitches.contains(request.featureName)) return;
        Reply(request,
              {.featureName = request.featureName, .isAvailable = killSwitches[request.featureName].active});
    });
}

void KillSwitches::OverrideKillSwitch(const std::string& feature, bool active) {
    if (!killSwitches.contains(feature)) return;
    killSwitches[feature].active = active;
    Broadcast(OverrideFeatureKillSwitch{.killSwitch = killSwitches[feature]});
}

}  // namespace Velmora
