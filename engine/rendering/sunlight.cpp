/*
 * Hands the renderer the light of the sun that was enabled last. The enabled suns are kept in one
 * list for the whole application, and each change to it sets the renderer's lighting again, to a
 * default Lighting when the list is empty.
 */
#include "engine/rendering/sunlight.h"

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

namespace {

struct Suns {
    std::vector<Ref<Sunlight>> enabled;  // the last one shines

    void Shine() const {
        Application::Current().Get<Display>().GetRenderer().lighting =
            enabled.empty() ? Lighting() : enabled.back()->lighting;
    }
};

}  // namespace

void Sunlight::OnEnabled() {
    Suns& suns = Application::Current().Get<Suns>();
    suns.enabled.emplace_back(this);
    suns.Shine();
}

void Sunlight::OnDisabled() {
    Suns& suns = Application::Current().Get<Suns>();
    // Any sun may go first, not just the last: if B leaves A, B and C, C shines on.
    std::erase(suns.enabled, Ref(this));
    suns.Shine();
}

void Sunlight::Describe(Description& sun) {
    sun.Include(&Sunlight::lighting);
}

void Lighting::Describe(Description& lighting) {
    using Self = Lighting;
    lighting.Add<&Self::sunEnabled, &Self::sunDirection, &Self::sunColor, &Self::sunIntensity,
                 &Self::skyColor, &Self::groundColor, &Self::ambientIntensity, &Self::shadowStrength,
                 &Self::fogColor, &Self::fogStart, &Self::fogEnd>();
}

}  // namespace Velmora
