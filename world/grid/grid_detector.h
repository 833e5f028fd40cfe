#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/maths/vector.h"
#include "engine/scene/component.h"

namespace Velmora {

class CapsuleCollider;
class Collider;

// Finds out which plot's grid its object is over. Of several, the one entered first counts until it is left.
class GridDetector : public Component {
public:
    using Callback = std::function<void(Ref<SceneObject> grid)>;

    // Tells the grids that it touches that they are detected, or no longer.
    bool AllowDetectionCallback() const { return allowDetectionCallback; }
    void SetAllowDetectionCallback(bool allow);
    // Switching this on reports the current grid at once.
    bool AllowChangeCallback() const { return allowChangeCallback; }
    virtual void SetAllowChangeCallback(bool allow);

    virtual Ref<SceneObject> GetCurrentDetectedTrigger() const;
    const std::vector<Ref<Collider>>& EnteredTriggers() const { return enteredTriggers; }

    void OnCreated() override;
    void OnTriggerEnter(const Collision& collision) override;
    void OnTriggerLeave(const Collision& collision) override;
    void OnDestroyed() override;

protected:
    void Report() const;

    Callback onTriggerChanged;

private:
    bool allowDetectionCallback = false;
    bool allowChangeCallback = false;
    std::vector<Ref<Collider>> enteredTriggers;
};

class CapsuleGridDetector : public GridDetector {
public:
    void Init(Callback callback, const Vector3& center, float radius);

    void OnCreated() override;

private:
    Ref<CapsuleCollider> capsuleCollider;
};

// Boxes in the shape of a building's footprint. Where they touch no grid, a wider capsule finds a near one.
class FootprintGridDetector : public GridDetector {
public:
    void Init(Callback callback, std::span<const Vector2Int> offsets);

    void SetAllowChangeCallback(bool allow) override;
    Ref<SceneObject> GetCurrentDetectedTrigger() const override;

    void OnCreated() override;

private:
    void UpdateGridObject(Ref<SceneObject> grid);

    Ref<CapsuleGridDetector> capsuleGridDetector;
    Ref<SceneObject> detectedSceneObject;  // by the capsule
};

}  // namespace Velmora
