/*
 * Registers this folder's components, the clip library provider and the clip graph, by type.
 */
#include "world/animation/animation_library_resource_service_provider.h"
#include "world/animation/visual_playable_graph.h"

namespace Velmora {

void RegisterWorldAnimationComponents() {
    RegisterComponents<AnimationLibraryResourceServiceProvider, VisualPlayableGraph>();
}

}  // namespace Velmora
