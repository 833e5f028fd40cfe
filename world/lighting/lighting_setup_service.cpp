/*
 * Keeps the lights of one provider on and those of the others off. A provider gathers its lights
 * and turns them off when it is created. The service chooses anew when a provider registers or
 * leaves, or when the active one is no longer valid.
 */
#include "world/lighting/lighting_setup_service.h"

#include "engine/rendering/sunlight.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

struct LightingQueue {
    int globalQueueIndex = 0;
};

}  // namespace

void LightingSetupService::OnUpdate() {
    if (activeSetup && !activeSetup->IsValid()) SelectActiveSetup();
}

void LightingSetupService::SelectActiveSetup() {
    LightingSetupProvider* first = GetFirstValidProvider();
    if (first == activeSetup.TryGet()) return;
    if (activeSetup) activeSetup->SetLightStatus(false);
    activeSetup = first;
    if (first) first->SetLightStatus(true);
}

void LightingSetupProvider::Describe(Description& provider) {
    provider.Add<&LightingSetupProvider::manualQueueIndex>();
}

void LightingSetupProvider::OnCreated() {
    // The counter is shared by all providers, so one created earlier has a lower index.
    queueIndex = Application::Current().Get<LightingQueue>().globalQueueIndex++;
    lights = Object().GetAllBelow<Sunlight>(Include::Inactive);
    SetLightStatus(false);
}

void LightingSetupProvider::SetLightStatus(bool enable) {
    for (const Ref<Sunlight>& light : lights) {
        if (light) light->SetEnabled(enable);
    }
}

}  // namespace Velmora
