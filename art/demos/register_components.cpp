/*
 * Registers the component type Gallery when RegisterArtDemosComponents is called.
 */
#include "art/demos/gallery.h"
#include "engine/scene/component_type.h"

namespace Velmora {

void RegisterArtDemosComponents() {
    RegisterComponents<Gallery>();
}

}  // namespace Velmora
