#include "world/animation/visual_playable_graph.h"

namespace Velmora {

void RegisterWorldAnimationComponents() {
    RegisterComponents<VisualPlayableGraph>();
}

}  // namespace Velmora
