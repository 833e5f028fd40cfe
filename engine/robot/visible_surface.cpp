/*
 * Works out which points on the screen show a given object, by what is drawn there and what lies
 * in front. The constructor settles the area to search. For an element of the interface it also
 * finds who answers a touch on the middle; for a thing in the world, which meshes and signs are
 * its own and which may hide it. PickPoint then tries random points of that area until Shows
 * accepts one. The lists are not refreshed, so a surface has to be made anew once the scene
 * changes.
 */
#include "engine/robot/visible_surface.h"

#include "engine/app/application.h"
#include "engine/graphics/material.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/display.h"
#include "engine/rendering/mesh_raycast.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scene/world.h"
#include "engine/space/space.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/screen_area.h"

namespace Velmora {

namespace {

// If a hundredth of the area is in sight, all 200 tries miss with a chance of 0.99^200, about 13
// %.
constexpr int MostTries = 200;
constexpr float Faint = 0.5f;  // an opacity through which one sees what lies below
constexpr float Beyond = std::numeric_limits<float>::infinity();

// The two opacities multiply: a picture of 0.8 in a group of 0.6 comes to 0.48 and counts as
// unseen.
bool IsSeen(const Graphic& graphic) {
    return graphic.Opacity() * CanvasGroup::OpacityAt(graphic.Object()) > Faint;
}

bool IsSeen(const SceneObject& element) {
    // What takes the touch of a round button is a clear square below its pictures.
    return std::ranges::any_of(element.GetAllBelow<Graphic>(),
                               [](const Ref<Graphic>& graphic) { return IsSeen(*graphic); });
}

template <class Handler>
Ref<SceneObject> NearestWith(const SceneObject& element) {
    const Ref<Handler> handler = element.GetAbove<Handler>();
    return handler ? &handler.template As<Component>()->Object() : nullptr;
}

Rect OnScreen(const Rect& area) {
    // The last pixel is at size - 1. An area wholly off the screen shrinks to no width or no
    // height at the edge.
    const Vector2 corner = Application::Current().Get<Display>().Size() - 1.0f;
    const Vector2 low = glm::clamp(area.Min(), Vector2(0), corner);
    return {low, glm::clamp(area.Max(), Vector2(0), corner) - low};
}

// Height plays no part, as the ground's own y is put in: the thing's middle has to lie within the
// ground as seen from above.
bool StandsOn(const Bounds& thing, const Bounds& ground) {
    return ground.Contains({thing.center.x, ground.center.y, thing.center.z});
}

// By its shader: a building in the hand is drawn after all others, among what is transparent, and is solid.
bool IsOpaque(const MeshRenderer& renderer) {
    constexpr int FirstTransparentQueue = 2500;
    // One solid material is enough, and a missing one counts as solid.
    return renderer.materials.empty() ||
           std::ranges::any_of(renderer.materials, [](const std::shared_ptr<Material>& material) {
               return !material || material->GetShader().renderQueue < FirstTransparentQueue;
           });
}

}  // namespace

bool IsAtOrBelow(const SceneObject& object, const SceneObject& above) {
    const SceneObject* at = &object;
    while (at && at != &above) at = at->Parent();
    return at != nullptr;
}

Ref<SceneObject> ReceiverOfTouch(const Ref<SceneObject>& element) {
    if (!element) return nullptr;
    // A click handler wins even where a drag handler is nearer, so a draggable part of a button
    // still stands for the button.
    if (const Ref<SceneObject> found = NearestWith<ClickHandler>(*element)) return found;
    if (const Ref<SceneObject> found = NearestWith<DragHandler>(*element)) return found;
    return element;
}

VisibleSurface::VisibleSurface(SceneObject& target) : object(&target) {
    if (const UiRect* rect = target.GetRect()) {
        // ShowsElement compares each point with what answers here. If nothing is hit, the receiver
        // stays empty and no point is accepted.
        const Vector2 middle = rect->LocalToScreen(rect->LocalRect().Center(), rect->EventCamera());
        receiver = ReceiverOfTouch(Application::Current().Get<PointerEvents>().TopHitAt(middle).object);
        // Whoever reads "Buy" touches the button, and not its letters.
        const bool isText = target.Get<Label>() && receiver && receiver->Get<Button>();
        area = OnScreen((isText ? *receiver->GetRect() : *rect).ScreenArea());
    } else {
        camera = Camera::Main();
        if (!camera) return;
        FindParts();
        // What is only a mark stands for the thing that it belongs to.
        if (own.empty() && signs.empty() && target.Parent() && !target.ChildCount()) {
            object = target.Parent();
            FindParts();
        }
        area = OnScreen(ScreenAreaOf(target).value_or(Rect()));
    }
}

void VisibleSurface::FindParts() {
    // Emptied first, because the constructor may call this a second time, for the parent.
    own.clear(), others.clear(), signs.clear(), otherSigns.clear();
    for (const Ref<Canvas>& canvas : Application::Current().GetWorld().FindAll<Canvas>()) {
        if (canvas->space != CanvasSpace::World || !canvas->IsOutermost()) continue;
        std::vector<Ref<Graphic>>& found = IsAtOrBelow(canvas->Object(), *object) ? signs : otherSigns;
        for (const Ref<Graphic>& sign : canvas->Object().GetAllBelow<Graphic>()) {
            if (IsSeen(*sign)) found.push_back(sign);
        }
    }
    const std::vector<Ref<Collider>> bodies = object->GetAllBelow<Collider>();
    // Without bodies nothing is apart, and every mesh drawn below the object counts as its own.
    const auto isApart = [&](const MeshRenderer& part) {
        return !bodies.empty() && std::ranges::none_of(bodies, [&](const Ref<Collider>& body) {
            return StandsOn(part.WorldBounds(), body->WorldBounds());
        });
    };
    const CameraView view = camera->View();
    for (const Ref<MeshRenderer>& part : Application::Current().GetWorld().FindAll<MeshRenderer>()) {
        if (!part->mesh || part->isLeftOut || part->shadows == ShadowCasting::Only ||
            !view.DrawsLayer(part->Object().Layer()))
            continue;
        // A lamp or palm that stands beside a lot isn't what one taps to get the lot, even if it leans over it.
        const bool isOwn = IsAtOrBelow(part->Object(), *object) && !isApart(*part);
        // A part that stands apart can still hide the object if it is opaque. What is transparent
        // and not its own goes into neither list.
        if (isOwn || IsOpaque(*part)) (isOwn ? own : others).push_back(&*part);
    }
}

std::optional<Vector2> VisibleSurface::PickPoint(Random& random) const {
    for (int left = MostTries; left > 0; --left) {
        // Drawn in a statement of its own: C++ doesn't fix the order in which arguments are
        // evaluated, and a seed should give the same point everywhere.
        const float x = random.Value();
        const Vector2 point = area.position + area.size * Vector2(x, random.Value());
        if (Shows(point)) return point;
    }
    return std::nullopt;
}

bool VisibleSurface::Shows(const Vector2& point) const {
    const Input& input = Application::Current().Get<Input>();
    if (input.overlay && input.overlay(point)) return false;
    return object->GetRect() ? ShowsElement(point) : ShowsThing(point);
}

bool VisibleSurface::IsSolidAt(const Vector2& point) const {
    if (!camera) return true;
    const std::vector<Ref<Collider>> bodies = object->GetAllBelow<Collider>();
    if (bodies.empty()) return true;
    std::array<RaycastHit, 64> hits;
    const int count = Application::Current().Get<Space>().RaycastAll(camera->ScreenRay(point), hits);
    // The body may be anywhere along the ray, even behind something else; what hides it is left to
    // Shows.
    return std::ranges::any_of(std::span(hits).first(count), [&](const RaycastHit& hit) {
        return std::ranges::find(bodies, hit.collider) != bodies.end();
    });
}

bool VisibleSurface::ShowsElement(const Vector2& point) const {
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(point)) {
        // Hits that nobody sees are passed over, so a clear blocker in front doesn't make the
        // point fail here, but a visible element with another receiver does.
        if (ReceiverOfTouch(hit.object) == receiver) return true;
        if (IsSeen(*hit.object)) return false;
    }
    return false;
}

bool VisibleSurface::ShowsThing(const Vector2& point) const {
    if (!camera) return false;
    for (const UiHit& hit : Application::Current().Get<PointerEvents>().HitsAt(point)) {
        if (!IsAtOrBelow(*hit.object, *object) && IsSeen(*hit.object)) return false;
    }
    const Ray ray = camera->ScreenRay(point);
    // The object's nearest surface along the ray is the limit for all others. If it is at 12, a
    // foreign sign at 9 hides it and one at 15 doesn't.
    float distance = DistanceTo(signs, point, ray);
    for (const MeshRenderer* part : own) distance = std::min(distance, DistanceToMesh(*part, ray));
    if (distance == Beyond || DistanceTo(otherSigns, point, ray) < distance) return false;
    return std::ranges::none_of(others, [&](const MeshRenderer* other) {
        return std::isfinite(DistanceToMesh(*other, ray, distance));
    });
}

float VisibleSurface::DistanceTo(const std::vector<Ref<Graphic>>& signs, const Vector2& point,
                                 const Ray& ray) {
    float nearest = Beyond;
    for (const Ref<Graphic>& sign : signs) {
        const UiRect& rect = sign->GetRect();
        if (!rect.Contains(point, rect.EventCamera())) continue;
        const auto corners = rect.WorldCorners();
        // Two edges from one corner span the plane of the sign. The point is known to be inside
        // the rect, so the distance to the plane is that to the sign.
        const Vector3 normal = glm::cross(corners[1] - corners[0], corners[3] - corners[0]);
        float distance = 0;
        if (Plane::Through(corners[0], normal).Raycast(ray, distance)) nearest = std::min(nearest, distance);
    }
    return nearest;
}

}  // namespace Velmora
