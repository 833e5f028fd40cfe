#include "engine/rendering/sunlight.h"

#include "engine/app/application.h"
#include "engine/rendering/display.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void Sunlight::OnEnabled() {
    Application::Current().Get<Display>().GetRenderer().lighting = lighting;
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
