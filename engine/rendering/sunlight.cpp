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
    std::erase(suns.enabled, Ref(this));
    suns.Shine();
}

void Sunlight::Describe(Description& sun) {
    sun.Include(&Sunlight::lighting);
}

void Lighting::Describe(Description& lighting) {
    lighting.Add("sunEnabled", &Lighting::sunEnabled);
    lighting.Add("sunDirection", &Lighting::sunDirection);
    lighting.Add("sunColor", &Lighting::sunColor);
    lighting.Add("sunIntensity", &Lighting::sunIntensity);
    lighting.Add("skyColor", &Lighting::skyColor);
    lighting.Add("groundColor", &Lighting::groundColor);
    lighting.Add("ambientIntensity", &Lighting::ambientIntensity);
    lighting.Add("shadowStrength", &Lighting::shadowStrength);
    lighting.Add("fogColor", &Lighting::fogColor);
    lighting.Add("fogStart", &Lighting::fogStart);
    lighting.Add("fogEnd", &Lighting::fogEnd);
}

}  // namespace Velmora
