/*
 * Registers the page-turning gallery as a component.
 */
#include "ui/demos/design_gallery.h"

namespace Velmora {

void RegisterUiDemosComponents() {
    RegisterComponents<DesignGallery>();
}

}  // namespace Velmora
