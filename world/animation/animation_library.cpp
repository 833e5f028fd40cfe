#include "world/animation/animation_library.h"

#include "engine/assets/field_kinds.h"

namespace Velmora {

void AnimationLibrary::Describe(Description& library) {
    library.Add("standardClips", &AnimationLibrary::standardClips);
    library.Add("additiveClips", &AnimationLibrary::additiveClips);
}

}  // namespace Velmora
