#include "art/families.h"

namespace Velmora {

// Recipes belong to the process, which may run one game after another.
void RegisterArtComponents() {
    static std::once_flag once;
    std::call_once(once, RegisterArtFamilies);
}

}  // namespace Velmora
