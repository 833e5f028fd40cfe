/*
 * Registers the component type Doll when RegisterArtDollComponents is called.
 */
#include "art/doll/doll.h"

namespace Velmora {

void RegisterArtDollComponents() {
    RegisterComponents<Doll>();
}

}  // namespace Velmora
