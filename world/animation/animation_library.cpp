/*
 * Names the standard and additive clips as the fields of an animation library's description.
 */
#include "world/animation/animation_library.h"

#include "engine/assets/field_kinds.h"

namespace Velmora {

void AnimationLibrary::Describe(Description& library) {
    using Self = AnimationLibrary;
    library.Add<&Self::standardClips, &Self::additiveClips>();
}

}  // namespace Velmora
