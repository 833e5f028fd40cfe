/*
 * Moves its object in a straight line, frame by frame, once a delay has run out. Init only stores
 * the goal and the callback; OnUpdate does the rest and falls idle on arrival.
 */
#include "spare/features/minigames/kit/floating_object.h"

#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"

namespace Velmora {

void FloatingObject::Init(const Transform& destination, double newDelay, std::function<void()> callback) {
    // Set here because the other overload leaves the delay as it is.
    delay = newDelay;
    Init(Vector2(destination.Position()), std::move(callback));
}

void FloatingObject::Init(const Vector2& destination, std::function<void()> callback) {
    destinationPosition = destination;
    onCompleteCallback = std::move(callback);
    isMoving = true;
}

void FloatingObject::OnUpdate() {
    if (!isMoving) return;
    const double seconds = Application::Current().GetClock().DeltaTime();
    delay = std::max(delay - seconds, 0.0);
    if (delay > 0) return;
    const Vector3 position = GetTransform().Position();
    const Vector2 way = destinationPosition - Vector2(position);
    const float step = displacementSpeed * static_cast<float>(seconds);
    // With 12 units a step and 10 left, the goal itself is taken. This also keeps a way of zero
    // length from normalize.
    isMoving = glm::length(way) > step;
    const Vector2 next = isMoving ? Vector2(position) + glm::normalize(way) * step : destinationPosition;
    GetTransform().SetPosition({next, position.z});
    // Emptied before the call, so the callback may start a new move with a new callback.
    if (!isMoving && onCompleteCallback) std::exchange(onCompleteCallback, {})();
}

void FloatingObject::Describe(Description& object) {
    object.Add<&FloatingObject::displacementSpeed>();
}

}  // namespace Velmora
