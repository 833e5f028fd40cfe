#pragma once

#include <functional>

#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

// Glides to a place at an even speed, and keeps its depth.
class FloatingObject : public Component {
public:
    float displacementSpeed = 120;  // world units a second

    // The callback comes on arrival; one that is there already arrives in the next frame.
    void Init(const Transform& destination, double newDelay, std::function<void()> callback);
    void Init(const Vector2& destination, std::function<void()> callback);
    bool IsMoving() const { return isMoving; }

    void OnUpdate() override;
    static void Describe(Description& object);

private:
    Vector2 destinationPosition{0, 0};
    double delay = 0;
    bool isMoving = false;
    std::function<void()> onCompleteCallback;
};

}  // namespace Velmora
