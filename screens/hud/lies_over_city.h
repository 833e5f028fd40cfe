#pragma once

#include <span>

#include "engine/maths/shapes.h"
#include "engine/scene/component.h"

namespace Velmora {

// From the least important one on.
enum class OverCity {
    Wish,
    Pointer,  // an arrow of a lesson
    Hint,
    Pickup,
    LotSign,
    Lesson,
};

// Something that lies over the city, and its place on the screen. Where two meet, the less important one makes room
// (AvoidsHud).
class LiesOverCity : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    static void Describe(Description& thing);

    const Rect& Place() const { return place; }  // without size while nobody sees it

protected:
    std::span<const LiesOverCity* const> AllInFront() const;  // among equals the older ones
    static std::span<const LiesOverCity* const> Lessons();

    OverCity kind = OverCity::Wish;
    Rect place;
};

}  // namespace Velmora
