#pragma once

#include <memory>
#include <vector>

#include "engine/animation/clip.h"

namespace Velmora {

class Description;

// The movements that the game adds to a visual. Texts of it end in ".movements.yaml":
//
//   standardClips: [Buildings/Land, Buildings/Hop]   # each plays once, in place of all else
//   additiveClips: [Buildings/Breathe]               # play all the time, on top
struct AnimationLibrary {
    std::vector<std::shared_ptr<const Clip>> standardClips;
    std::vector<std::shared_ptr<const Clip>> additiveClips;

    static void Describe(Description& library);
};

}  // namespace Velmora
