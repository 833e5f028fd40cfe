#include "art/demos/city_demo.h"
#include "art/demos/gallery.h"
#include "engine/scene/component_type.h"

namespace Velmora {

void RegisterArtDemosComponents() {
    RegisterComponents<CityDemo, Gallery>();
}

}  // namespace Velmora
