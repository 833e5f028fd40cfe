/*
 * Ties ParticleSystemLibrary to the visual resource service by giving the keyword its resources go
 * by and the name of a default one. ParticleVFXController sends
 * ParticleSystemResourceInstanceHasUpdated, initialised with itself, when it is created, and takes
 * libraries in through Assign.
 */
#pragma once

#include "assets/visuals/visual_resource_service.h"
#include "world/effects/particle_vfx_controller.h"

namespace Velmora {

struct ParticleSystemLibraryResourceHasChanged : ScriptableResourcesHaveChanged<ParticleSystemLibrary> {};

class ParticleSystemLibraryResourceServiceProvider
    : public ScriptableObjectResourceServiceProvider<ParticleSystemLibrary,
                                                     ParticleSystemLibraryResourceHasChanged> {
public:
    std::vector<std::string> ResourceKeywords() const override { return {"ParticleSystemLibrary/"}; }

protected:
    void Init() override { AddSupportedAssignable("ParticleSystemLibrary", "DefaultParticleSystemLibrary"); }
};

struct ParticleSystemResourceInstanceHasUpdated
    : VisualResourceDirectMessageFor<ParticleSystemLibraryResourceServiceProvider> {};

}  // namespace Velmora
