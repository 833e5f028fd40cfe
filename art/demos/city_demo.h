#pragma once

#include "art/demos/city_block.h"
#include "engine/base/event.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

// Shows the small city of the look page through the main camera: drag to move, drag with the right button to
// turn, wheel to zoom. Until somebody does, the view turns slowly by itself.
class CityDemo : public Component {
public:
    Vector3 target{0, 0, 0};
    float yaw = -25;
    float zoom = 34;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    static void Describe(Description& demo);

private:
    void Collect(RenderList& list) { city->AddTo(list); }
    void OnInput(const WindowEvent& event);

    std::shared_ptr<const CityBlock> city;
    Vector2 lastPoint{0, 0};
    std::int64_t heldButton = 0;
    bool isTouched = false;
    EventToken collecting = 0, input = 0;
};

}  // namespace Velmora
