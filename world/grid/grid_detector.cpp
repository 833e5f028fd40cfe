/*
 * Tracks the grids that a dragged building touches and reports the current one through a callback.
 * The physics triggers keep enteredTriggers up to date, and the two switches decide whether the
 * grids and the callback's owner hear of it. FootprintGridDetector combines two detectors: its own
 * boxes come first, and a CapsuleGridDetector on a child object supplies a grid when they touch
 * none. OnCreated must run before Init, because it makes the colliders and the child that Init
 * sets up.
 */
#include "world/grid/grid_detector.h"

#include <numbers>

#include "core/scene/transform_extensions.h"
#include "core/space/layer_utils.h"
#include "core/util/geometry.h"
#include "engine/scene/world.h"
#include "engine/space/space.h"
#include "world/grid/simple_grid.h"

namespace Velmora {

namespace {

void SetDetectedState(const Ref<Collider>& grid, bool isDetected) {
    // An empty reference and a grid without an IDetectable are passed over silently.
    if (!grid) return;
    if (const Ref<IDetectable> detectable = grid->Object().Get<IDetectable>())
        detectable->SetDetectedState(isDetected);
}

}  // namespace

void GridDetector::OnCreated() {
    Object().SetLayer(LayerUtils::LAYER_GRID_DETECTION);
}

// A building that is destroyed in the hand mustn't leave its plot highlighted.
void GridDetector::OnDestroyed() {
    SetAllowDetectionCallback(false);
}

void GridDetector::SetAllowDetectionCallback(bool allow) {
    // Only a real change reaches the grids; setting the same value twice does nothing.
    if (std::exchange(allowDetectionCallback, allow) == allow) return;
    for (const Ref<Collider>& grid : enteredTriggers) SetDetectedState(grid, allow);
}

void GridDetector::SetAllowChangeCallback(bool allow) {
    // Reports before the flag is set, and not at all when switching off.
    if (allow && !allowChangeCallback) Report();
    allowChangeCallback = allow;
}

Ref<SceneObject> GridDetector::GetCurrentDetectedTrigger() const {
    // The list is in order of entry, so the first reference that still holds is the grid entered
    // earliest.
    for (const Ref<Collider>& grid : enteredTriggers) {
        if (grid) return &grid->Object();
    }
    return nullptr;
}

void GridDetector::OnTriggerEnter(const Collision& collision) {
    // Recorded even while changes aren't reported, so that switching the reports on later finds
    // the grids already touched.
    enteredTriggers.push_back(collision.collider);
    if (!allowChangeCallback) return;
    SetDetectedState(collision.collider, true);
    Report();
}

void GridDetector::OnTriggerLeave(const Collision& collision) {
    std::erase(enteredTriggers, collision.collider);
    if (!allowChangeCallback) return;
    SetDetectedState(collision.collider, false);
    Report();
}

void GridDetector::Report() const {
    // The callback receives null when no grid is touched.
    if (onTriggerChanged) onTriggerChanged(GetCurrentDetectedTrigger());
}

void CapsuleGridDetector::OnCreated() {
    GridDetector::OnCreated();
    capsuleCollider = &Object().Add<CapsuleCollider>();
    capsuleCollider->SetTrigger(true);
    capsuleCollider->SetHeight(SimpleGrid::CELL_SIZE_3D.y);
}

void CapsuleGridDetector::Init(Callback callback, const Vector3& center, float radius) {
    onTriggerChanged = std::move(callback);
    capsuleCollider->SetCenter(center);
    capsuleCollider->SetRadius(radius);
    // A capsule's height includes its round ends. A radius of 3 gives 7, which leaves a straight
    // part one cell high.
    capsuleCollider->SetHeight(2 * radius + SimpleGrid::CELL_SIZE_3D.y);
}

void FootprintGridDetector::OnCreated() {
    GridDetector::OnCreated();
    capsuleGridDetector = &CreateEmptyChild(Object(), "CapsuleGridDetector").Add<CapsuleGridDetector>();
}

void FootprintGridDetector::Init(Callback callback, std::span<const Vector2Int> offsets) {
    onTriggerChanged = std::move(callback);

    const Vector3 cellExtents = SimpleGrid::CELL_SIZE_3D * 0.5f;
    std::vector<Bounds> boxes;
    // Each cell is a box centred on its offset: offset (2, 1) covers x from 1.5 to 2.5 and z from
    // 0.5 to 1.5.
    for (const Vector2Int& offset : offsets) boxes.push_back({Vector3(offset.x, 0, offset.y), cellExtents});
    BoundsHelpers::TryMergingBounds(boxes);

    const std::vector<Ref<BoxCollider>> existing = Object().GetAll<BoxCollider>();
    // Starts from the first box, since starting from the origin would stretch the bounds to a cell
    // the footprint may not have. Without boxes, a single cell stands in.
    Bounds whole = boxes.empty() ? Bounds{{0, 0, 0}, cellExtents} : boxes.front();
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        // Init can be called again: colliders from the last call are reused, missing ones added
        // and surplus ones destroyed. Going from four boxes to two reuses two and destroys two.
        BoxCollider& collider = i < existing.size() ? *existing[i] : Object().Add<BoxCollider>();
        collider.SetTrigger(true);
        collider.SetCenter(boxes[i].center);
        collider.SetSize(boxes[i].Size());
        whole.Include(boxes[i]);
    }
    for (std::size_t i = boxes.size(); i < existing.size(); ++i)
        Object().GetScene()->GetWorld().Destroy(*existing[i]);

    // The longer half side times the root of 2 reaches the corners of the bounds. A footprint of 4
    // by 2 cells gives 2 * 1.41 = 2.83, and two more cells make the radius about 4.83.
    const float reach = std::max(whole.extents.x, whole.extents.z) * std::numbers::sqrt2_v<float>;
    capsuleGridDetector->Init([this](Ref<SceneObject> grid) { UpdateGridObject(grid); }, whole.center,
                              reach + 2 * SimpleGrid::CELL_SIZE_3D.x);
}

// The capsule goes first: the report of the base class includes what it has found.
void FootprintGridDetector::SetAllowChangeCallback(bool allow) {
    capsuleGridDetector->SetAllowDetectionCallback(allow);
    capsuleGridDetector->SetAllowChangeCallback(allow);
    GridDetector::SetAllowChangeCallback(allow);
}

Ref<SceneObject> FootprintGridDetector::GetCurrentDetectedTrigger() const {
    const Ref<SceneObject> touched = GridDetector::GetCurrentDetectedTrigger();
    return touched ? touched : detectedSceneObject;
}

void FootprintGridDetector::UpdateGridObject(Ref<SceneObject> grid) {
    detectedSceneObject = grid;
    // The capsule's find is always stored, but reported only while the boxes touch nothing;
    // otherwise the current grid hasn't changed.
    if (AllowChangeCallback() && !GridDetector::GetCurrentDetectedTrigger()) Report();
}

}  // namespace Velmora
