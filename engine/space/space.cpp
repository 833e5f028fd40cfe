/*
 * Finds what rays hit and tells objects what their triggers begin and cease to meet. Colliders
 * enlist as bodies, which can be hit and met, or as triggers, which are gathered into one detector
 * for each object. Casts look at the bodies directly and at any time, while detection runs once in
 * its step of the frame. There, changes are collected by layer first, then only the detectors
 * concerned compare their old and new meetings, and the hooks are called last.
 */
#include "engine/space/space.h"

#include "engine/app/application.h"
#include "engine/base/guard.h"

namespace Velmora {

namespace {

// Whether the ray comes through a box at all; most colliders are left out by this.
bool Passes(const Ray& ray, const Vector3& inverse, const Bounds& bounds) {
    // A direction of 0 has an infinite inverse, which puts that pair of sides infinitely far away
    // or gives NaN.
    const Vector3 a = (bounds.Min() - ray.origin) * inverse, b = (bounds.Max() - ray.origin) * inverse;
    const Vector3 in = glm::min(a, b), out = glm::max(a, b);
    // Written so that a ray along a side, which gives NaN, passes.
    const float enter = std::max({in.x, in.y, in.z, 0.0f}), leave = std::min({out.x, out.y, out.z});
    // The slack lets near misses through to the exact test, as rounding must not lose a hit here.
    // A box behind the ray fails, because enter is at least 0.
    return !(enter > leave + 0.001f);
}

}  // namespace

Space::Space() {
    Application::Current().At(FrameStep::Triggers).Add([this] { Detect(); });
}

void Space::Add(Collider& collider) {
    if (collider.IsTrigger())
        DetectorOf(collider).triggers.push_back(&collider);
    else
        bodies.push_back({.collider = &collider});
    collider.space = this;
}

void Space::Remove(Collider& collider) {
    collider.space = nullptr;
    // Relies on the collider still being of the kind it was added as.
    if (collider.IsTrigger()) {
        std::erase(DetectorOf(collider).triggers, &collider);
        return;
    }
    const auto body = std::find_if(bodies.begin(), bodies.end(),
                                   [&](const Body& candidate) { return candidate.collider == &collider; });
    // The body is gone before the next detection could notice it, so its layer is marked now and
    // detectors that met it report its leaving.
    if (body->layer >= 0) changedLayers |= 1u << body->layer;
    bodies.erase(body);
}

Space::Detector& Space::DetectorOf(const Collider& trigger) {
    // Creates the detector for an object's first trigger. Add and Remove both change the list they
    // get from here, so the mark for a refresh is set in this one place.
    Detector& detector = detectors[&trigger.Object()];
    detector.hasOtherTriggers = true;
    return detector;
}

template <class Visitor>
void Space::ForEachHit(const Ray& ray, float distance, LayerMask layers, Visitor visit) const {
    const Vector3 inverse = 1.0f / ray.direction;
    RaycastHit hit;
    for (const Body& body : bodies) {
        if (!(layers >> body.collider->Object().Layer() & 1)) continue;
        // Must come before the bounds are read, since it brings them up to date for an object that
        // was just moved.
        const Solid& solid = body.collider->GetSolid();
        if (!Passes(ray, inverse, body.collider->bounds)) continue;
        if (!solid.Raycast(ray, hit.distance, hit.normal) || hit.distance > distance) continue;
        hit.point = ray.At(hit.distance);
        hit.collider = body.collider;
        // The same hit is filled again for the next body, so a visitor has to copy what it wants
        // to keep. Bodies come in the order of the list, not by distance.
        if (!visit(hit)) return;
    }
}

RaycastHit Space::Raycast(const Ray& ray, float distance, LayerMask layers) const {
    RaycastHit nearest;
    ForEachHit(ray, distance, layers, [&](const RaycastHit& hit) {
        if (!nearest || hit.distance < nearest.distance) nearest = hit;
        return true;
    });
    return nearest;
}

int Space::RaycastAll(const Ray& ray, std::span<RaycastHit> hits, float distance, LayerMask layers) const {
    std::size_t count = 0;
    // The visitor writes before it checks for room, so it must not start without any.
    if (hits.empty()) return 0;
    ForEachHit(ray, distance, layers, [&](const RaycastHit& hit) {
        hits[count++] = hit;
        // Stops once the span is full; hits left out may be nearer than those in it.
        return count < hits.size();
    });
    return static_cast<int>(count);
}

void Space::Detect() {
    // Comes first because Refresh reads the bodies' solids, bounds and layers as this call leaves
    // them.
    const LayerMask changed = FindChangedLayers();
    entered.clear();
    left.clear();
    for (auto& [object, detector] : detectors) {
        std::uint32_t revision = 0;
        for (const Collider* trigger : detector.triggers) {
            trigger->GetSolid();
            // Revisions rise with each move, so a changed sum shows that some trigger moved. A
            // changed list could add up to the same number and has its own mark.
            revision += trigger->revision;
        }
        const bool hasChanged = detector.hasOtherTriggers || revision != detector.revision;
        detector.hasOtherTriggers = false;
        detector.revision = revision;
        // An object that is gone has nobody to tell, and its entry is erased below.
        if (object && (hasChanged || changed & LayersMetBy(object->Layer()))) Refresh(object, detector);
    }
    // A detector without triggers is refreshed once more, which empties its meetings and notes the
    // leaving, and only then goes.
    erase_if(detectors, [](const auto& entry) {
        return !entry.first || (entry.second.triggers.empty() && entry.second.met.empty());
    });
    // Hooks may add, remove or destroy colliders, so they are called after the walk through the
    // detectors has ended.
    Tell(entered, &Component::OnTriggerEnter);
    Tell(left, &Component::OnTriggerLeave);
}

LayerMask Space::FindChangedLayers() {
    // Takes the layers marked by Remove and clears them for the next frame.
    LayerMask changed = std::exchange(changedLayers, 0);
    for (Body& body : bodies) {
        body.collider->GetSolid();
        const int layer = body.collider->Object().Layer();
        if (body.revision == body.collider->revision && body.layer == layer) continue;
        changed |= 1u << layer;
        // A body that went from layer 3 to 5 marks both: detectors for 3 must lose it and those
        // for 5 may gain it.
        if (body.layer >= 0) changed |= 1u << body.layer;
        body.revision = body.collider->revision;
        body.layer = layer;
    }
    return changed;
}

void Space::Refresh(const Ref<SceneObject>& object, Detector& detector) {
    std::vector<Ref<Collider>> met;
    const LayerMask layers = LayersMetBy(object->Layer());
    for (const Body& body : bodies) {
        if (!(layers >> body.layer & 1)) continue;
        // Any one trigger is enough, so a body that touches several of an object is still met
        // once. The cheap test of the bounds spares most exact ones.
        const bool meets =
            std::any_of(detector.triggers.begin(), detector.triggers.end(), [&](const Collider* trigger) {
                return trigger->bounds.Intersects(body.collider->bounds) &&
                       trigger->solid.Overlaps(body.collider->solid);
            });
        if (meets) met.push_back(body.collider);
    }
    // Notes what is in the first list but not in the second. If A and B were met and now B and C
    // are, C is noted as entered and A as left.
    const auto note = [&](std::vector<Notice>& notices, const auto& now, const auto& then) {
        for (const Ref<Collider>& collider : now) {
            if (std::find(then.begin(), then.end(), collider) == then.end())
                notices.push_back({object, {collider}});
        }
    };
    note(entered, met, detector.met);
    note(left, detector.met, met);
    // Has to come after both comparisons, which need the old meetings.
    detector.met = std::move(met);
}

void Space::Tell(const std::vector<Notice>& notices, void (Component::*hook)(const Collision&)) {
    for (const Notice& notice : notices) {
        // A hook called for an earlier notice may have destroyed this object.
        if (!notice.detector) continue;
        for (const Ref<Component>& component : notice.detector->Components()) {
            if (!component || !component->WasCreated()) continue;
            Guard(
                "trigger event", [&] { ((*component).*hook)(notice.collision); },
                component->ClassType().Name());
        }
    }
}

}  // namespace Velmora
