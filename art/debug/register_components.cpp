/*
 * Registers the component type Gallery when RegisterArtDebugComponents is called.
 */
#include "art/debug/gallery.h"
#include "engine/scene/component_type.h"

namespace Velmora {

void RegisterArtDebugComponents() {
    RegisterComponents<Gallery>();
}

}  // namespace Velmora
