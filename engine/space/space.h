#pragma once

#include <limits>
#include <span>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/layers.h"
#include "engine/space/collider.h"

namespace Velmora {

// What casts see that choose no layers: all but "IgnoreRaycast".
inline constexpr LayerMask RaycastLayers = EveryLayer & ~LayerBit("IgnoreRaycast");

// What a ray met first at one collider. Without a collider it is a miss, and all else is zero.
struct RaycastHit {
    Vector3 point{0, 0, 0};
    Vector3 normal{0, 0, 0};
    float distance = 0;
    Ref<Collider> collider;

    explicit operator bool() const { return static_cast<bool>(collider); }
};

// What OnTriggerEnter and OnTriggerLeave are told.
struct Collision {
    Ref<Collider> collider;  // what was met. It may be what was destroyed: test it before using it
};

// All colliders that are enabled: Application::Get<Space>().
//
// An object with triggers is a detector. When the first of its triggers meets a collider, its components get
// one OnTriggerEnter, and one OnTriggerLeave when the last lets go, or when either side is switched off or
// destroyed. These come once a frame, before the updates; what is entered comes before what is left, so that
// a building dragged from lot to lot is never without one.
class Space {
public:
    Space();

    // The nearest hit.
    RaycastHit Raycast(const Ray& ray, float distance = std::numeric_limits<float>::infinity(),
                       LayerMask layers = RaycastLayers) const;
    // All hits in no particular order, as many as the buffer holds. Answers their number.
    int RaycastAll(const Ray& ray, std::span<RaycastHit> hits,
                   float distance = std::numeric_limits<float>::infinity(),
                   LayerMask layers = RaycastLayers) const;

private:
    friend class Collider;
    struct Body {
        Collider* collider;
        int layer = -1;
        std::uint32_t revision = 0;
    };
    struct Detector {
        std::vector<Collider*> triggers;
        std::vector<Ref<Collider>> met;
        bool hasOtherTriggers = false;  // than at the last look
        std::uint32_t revision = 0;     // of all triggers together
    };
    struct Notice {
        Ref<SceneObject> detector;
        Collision collision;
    };

    void Add(Collider& collider);
    void Remove(Collider& collider);
    Detector& DetectorOf(const Collider& trigger);

    template <class Visitor>
    void ForEachHit(const Ray& ray, float distance, LayerMask layers, Visitor visit) const;

    void Detect();
    LayerMask FindChangedLayers();
    void Refresh(const Ref<SceneObject>& object, Detector& detector);
    static void Tell(const std::vector<Notice>& notices, void (Component::*hook)(const Collision&));

    std::vector<Body> bodies;  // all colliders that are no triggers
    OrderedMap<Ref<SceneObject>, Detector> detectors;
    LayerMask changedLayers = 0;  // where bodies came or went
    std::vector<Notice> entered, left;
};

}  // namespace Velmora
