#pragma once

#include <optional>
#include <vector>

#include "engine/maths/random.h"
#include "engine/maths/shapes.h"
#include "engine/scene/scene_object.h"

namespace Velmora {

class Camera;
class Graphic;
class MeshRenderer;

// What a person sees of a thing, and may well put a finger on. It goes by what is drawn: colliders and blockers
// can't be seen. It holds for the present frame.
class VisibleSurface {
public:
    explicit VisibleSurface(SceneObject& object);

    // By lot. None when hardly anything of it can be seen.
    std::optional<Vector2> PickPoint(Random& random) const;
    // Whether the thing is what one sees there.
    bool Shows(const Vector2& point) const;
    // Whether a touch there meets a thing of the world. One without a body isn't meant to be touched.
    bool IsSolidAt(const Vector2& point) const;

private:
    void FindParts();
    bool ShowsElement(const Vector2& point) const;
    bool ShowsThing(const Vector2& point) const;
    static float DistanceTo(const std::vector<Ref<Graphic>>& signs, const Vector2& point, const Ray& ray);

    Ref<SceneObject> object;
    Ref<SceneObject> receiver;  // of a touch on its middle; only for the interface
    Rect area;                  // on the screen, around all of it

    // Of a thing in the world.
    Ref<Camera> camera;
    std::vector<Ref<Graphic>> signs, otherSigns;
    std::vector<const MeshRenderer*> own, others;
};

bool IsAtOrBelow(const SceneObject& object, const SceneObject& above);
// What reacts to a touch that meets this element first.
Ref<SceneObject> ReceiverOfTouch(const Ref<SceneObject>& element);

}  // namespace Velmora
