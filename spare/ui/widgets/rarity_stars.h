#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Velmora {

class Image;

// A row of stars, of which as many are shown as the tier says.
class RarityStars : public Component {
public:
    void Refresh(int tier);

    static void Describe(Description& stars);

private:
    std::vector<Ref<Image>> tierStarsImages;
};

}  // namespace Velmora
