#pragma once

#include <memory>

#include "engine/base/event.h"
#include "engine/maths/vector.h"
#include "engine/scene/component.h"
#include "simulation/entities/reward_kind.h"

namespace Velmora {

class BouncingImage;
class Material;
class TrailRenderer;
class UiRect;
struct Sprite;

// Flies in a curve from where it stands to a counter. Places are anchored positions, so its parent is the canvas
// of the views or fills it. Set the origin before the destination, and always a maximum duration:
//
//   prop.SetOriginPosition(from);
//   prop.MoveToOrigin();
//   prop.SetDestination(*counter);
//   prop.SetMaximumDuration(5);
class FlyingPropVisual : public Component {
public:
    static constexpr float GRACE_PERIOD = 0.5f;  // seconds that it stays after arriving
    static constexpr float BEZIER_CURVE_REFERENCE_RELATIVE_OFFSET0 = 0.15f;
    static constexpr float BEZIER_CURVE_REFERENCE_RELATIVE_OFFSET1 = 0.35f;
    static constexpr float MINIMUM_DISTANCE_TO_DESTINATION = 0.5f;

    // Once a flight. One that runs out of time ends without them.
    Event<> onDestinationReached;
    Event<RewardType> onDestinationReachedRewardCallback;
    bool autoDestroy = true;  // otherwise it is hidden at the end
    float delay = 0;

    void Init();  // begins a new flight from where it is
    void ForceStop();
    bool IsOnGoal() const { return isOnGoal; }

    void SetOriginPosition(const Vector2& position) { originPosition = position; }
    void MoveToOrigin();
    void SetDestination(const UiRect& target);
    void SetDestination(const Vector2& position);
    void SetMaximumDuration(float seconds) { maxDuration = seconds; }

    void SetImage(const Sprite& sprite);
    void SetTrailMaterial(std::shared_ptr<Material> material);
    void SetBouncingImage(Ref<BouncingImage> image) { bouncingImage = image; }
    void SetRewardType(RewardType type) { rewardType = type; }
    void SetScaleChange(float ending);
    void SetScaleChange(const Vector3& starting, float ending);
    void ResetScale();

    void OnCreated() override { Init(); }
    void OnLateUpdate() override;
    static void Describe(Description& prop);

private:
    void Move();
    void Arrive();

    float accelerationFactor = 1500;  // a flight takes sqrt(2 * distance / this) seconds
    Ref<TrailRenderer> trailRenderer;
    Ref<BouncingImage> bouncingImage;

    Vector2 originPosition{0, 0}, destinationPosition{0, 0}, bezierCurveReferencePoint{0, 0};
    Vector3 startingScale{1, 1, 1}, endingScale{1, 1, 1};
    RewardType rewardType{};
    float maxDuration = 0, flyingDuration = 0;
    float delayTimer = 0, elapsedTime = 0, graceTimer = GRACE_PERIOD;
    bool changeScale = false;
    bool isOnGoal = false;
    bool destinationReachedCalled = false;
};

}  // namespace Velmora
