#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// The stars of a card's tier. Its children are the stars; it stands on "Interface/Stars".
class StarGroup : public Component {
public:
    void ShowTier(int tier);
    void Hide() { ShowTier(0); }

    // For revealing a tier star by star: a hidden star keeps its place in the row.
    void HideAllStars();
    void ShowStar(int index);
};

using DynamicStarGroup = StarGroup;

}  // namespace Velmora
