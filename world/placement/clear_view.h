#pragma once

#include <vector>

#include "engine/maths/shapes.h"
#include "engine/scene/component.h"

namespace Velmora {

class UiRect;

// What the interface leaves of the city while the player has a building in the hand.
class ClearView : public Component {
public:
    // The shortest way, in pixels, that brings an area of the screen out from under the bars and below what covers the
    // screen's upper part. If there isn't enough room, its lower edge can be seen.
    Vector2 WayInto(const Rect& area, float coveredShare) const;

    static void Describe(Description& view);

    std::vector<Ref<UiRect>> bars;  // the last one counts most
};

}  // namespace Velmora
