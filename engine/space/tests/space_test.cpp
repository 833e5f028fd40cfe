/*
 * Checks ray casts, trigger callbacks, box overlap and the virtual camera, all but the overlap
 * against a live Application. Put and PutBox fill the world, and casts see the result at once,
 * without a step. DetectorTest adds a building with two triggers, three bodies and a Feeler that
 * writes down its callbacks. Its tests move or switch something, let a frame pass through MoveTo
 * or Step, and compare the log that Take hands over and empties. The contacts carry over from one
 * expectation to the next, so the order of the lines within a test matters.
 */
#include "engine/space/space.h"

#include <gmock/gmock.h>

#include "engine/app/application.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/virtual_camera.h"
#include "engine/scene/world.h"

namespace Velmora {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Starts at a height of 10, so the distance to a box under it is 10 less the height of its top.
constexpr Ray Downwards{{0, 10, 0}, {0, -1, 0}};

class SpaceTest : public testing::Test {
protected:
    SceneObject& Put(const char* name, const Vector3& position = {0, 0, 0}, const char* layer = "Default") {
        SceneObject& object = application.GetWorld().Create(name);
        object.GetTransform().SetPosition(position);
        object.SetLayer(LayerNumber(layer));
        return object;
    }
    BoxCollider& PutBox(const char* name, const Vector3& position, const Vector3& size = {1, 1, 1},
                        const char* layer = "Default") {
        auto& box = Put(name, position, layer).Add<BoxCollider>();
        box.SetSize(size);
        return box;
    }
    Space& GetSpace() { return application.Get<Space>(); }

    Application application;
};

TEST_F(SpaceTest, RaysMeetTheSurfaceOfEveryShape) {
    auto& box = Put("Box").Add<BoxCollider>();
    box.SetSize({2, 4, 2});
    box.GetTransform().SetLocalAngles({90, 0, 0});  // now 2 high and 4 deep
    auto& ball = Put("Ball", {10, 0, 0}).Add<SphereCollider>();
    ball.SetRadius(1.5f);
    // The scale doubles the radius of 1.5 to 3. So the top is at 3, and the ray at x = 13.1 passes
    // 0.1 beside the ball.
    ball.GetTransform().SetLocalScale({2, 2, 2});
    auto& capsule = Put("Capsule", {20, 0, 0}).Add<CapsuleCollider>();
    capsule.SetRadius(1);
    // The height includes the round ends: the top is at 2, and the straight side ends at 1, where
    // the upper half ball has its centre. The ray at 0.9 therefore still meets the side.
    capsule.SetHeight(4);

    struct Case {
        Ray ray;
        Collider* collider;
        Vector3 point, normal;
    };
    // About 0.707, the point at 45 degrees on a circle of radius 1. Over the capsule's upper
    // centre at y = 1 the surface is there at 1 + slope, and its normal is (slope, slope, 0).
    const float slope = std::sqrt(0.5f);
    const Case cases[] = {
        {{{0.5f, 10, 1.5f}, {0, -1, 0}}, &box, {0.5f, 1, 1.5f}, {0, 1, 0}},
        {{{0, 0, -9}, {0, 0, 1}}, &box, {0, 0, -2}, {0, 0, -1}},
        {{{0, 10, 2.1f}, {0, -1, 0}}, nullptr, {}, {}},
        {{{10, 10, 0}, {0, -1, 0}}, &ball, {10, 3, 0}, {0, 1, 0}},
        {{{13.1f, 10, 0}, {0, -1, 0}}, nullptr, {}, {}},
        {{{20, 10, 0}, {0, -1, 0}}, &capsule, {20, 2, 0}, {0, 1, 0}},
        {{{25, 0.9f, 0}, {-1, 0, 0}}, &capsule, {21, 0.9f, 0}, {1, 0, 0}},
        {{{20 + slope, 10, 0}, {0, -1, 0}}, &capsule, {20 + slope, 1 + slope, 0}, {slope, slope, 0}},
        {{{20, 0, 0}, {0, 1, 0}}, nullptr, {}, {}},  // begins inside
    };
    for (const Case& expected : cases) {
        const RaycastHit hit = GetSpace().Raycast(expected.ray);
        EXPECT_EQ(hit.collider.TryGet(), expected.collider);
        EXPECT_LT(glm::distance(hit.point, expected.point), 1e-4f);
        EXPECT_LT(glm::distance(hit.normal, expected.normal), 1e-4f);
        // A miss leaves point, normal and distance at zero, so the empty expectations above hold
        // for it too.
        EXPECT_NEAR(hit.distance, expected.collider ? glm::distance(hit.point, expected.ray.origin) : 0,
                    1e-4f);
    }
}

TEST_F(SpaceTest, CastsKeepToDistanceAndLayers) {
    Collider& low = PutBox("Low", {0, 0, 0}, {1, 1, 1}, "Grid");
    Collider& high = PutBox("High", {0, 5, 0}, {1, 1, 1}, "Building");
    Collider& hidden = PutBox("Hidden", {0, 7, 0}, {1, 1, 1}, "IgnoreRaycast");
    PutBox("Feeler", {0, 8, 0}).SetTrigger(true);

    // Seen from Downwards, Hidden is 2.5 away, High 4.5 and Low 9.5. A reach of 4 therefore finds
    // only Hidden, whose layer is left out of RaycastLayers. Feeler is nearest of all at 1.5, but
    // as a trigger it isn't hit even with EveryLayer.
    const auto nearest = [&](float distance, LayerMask layers) {
        return GetSpace().Raycast(Downwards, distance, layers).collider.TryGet();
    };
    EXPECT_EQ(nearest(100, RaycastLayers), &high);
    EXPECT_EQ(nearest(100, EveryLayer), &hidden);
    EXPECT_EQ(nearest(100, LayerBit("Grid")), &low);
    EXPECT_EQ(nearest(4, RaycastLayers), nullptr);

    RaycastHit hits[32];
    // Low and High. With room for one hit the answer is 1, not the number there would have been.
    EXPECT_EQ(GetSpace().RaycastAll(Downwards, hits), 2);
    EXPECT_EQ(GetSpace().RaycastAll(Downwards, std::span(hits, 1)), 1);

    high.SetEnabled(false);
    EXPECT_EQ(nearest(100, RaycastLayers), &low);
    low.Object().SetActive(false);
    EXPECT_EQ(nearest(100, RaycastLayers), nullptr);
}

// The box moves only through its parent, and no frame passes in between. Casts and WorldBounds
// must therefore work from the present transform and not from the one of the last step.
TEST_F(SpaceTest, CastsSeeWhatWasMovedAMomentAgo) {
    SceneObject& parent = Put("Parent");
    Collider& box = PutBox("Box", {0, 0, 0});
    box.Object().SetParent(&parent);
    EXPECT_TRUE(GetSpace().Raycast(Downwards));
    parent.GetTransform().SetPosition({3, 0, 0});
    EXPECT_FALSE(GetSpace().Raycast(Downwards));
    EXPECT_EQ(box.WorldBounds().center, Vector3(3, 0, 0));
}

class Feeler : public Component {
public:
    std::vector<std::string> met;
    Ref<SceneObject> destroyedOnEnter;

    void OnTriggerEnter(const Collision& collision) override {
        met.push_back("enter " + collision.collider->Name());
        // Comes after the entry in the log, because the object destroyed may be the one this
        // component belongs to.
        if (destroyedOnEnter) destroyedOnEnter->Destroy();
    }
    void OnTriggerLeave(const Collision& collision) override {
        // The collider may be gone by now, so its name is asked for only while the handle still
        // finds it.
        met.push_back(collision.collider ? "leave " + collision.collider->Name() : "leave");
        left = collision.collider;
    }
    std::vector<std::string> Take() { return std::exchange(met, {}); }
    Ref<Collider> left;
};

// A building two cells wide on a street of lots that lie side by side, each four cells wide.
class DetectorTest : public SpaceTest {
protected:
    // With its two triggers of one cell each, a building at x covers x - 0.5 to x + 1.5. Lots that
    // meet both triggers must still be told only once.
    DetectorTest() {
        for (const float x : {0.0f, 1.0f}) {
            auto& trigger = building.Add<BoxCollider>();
            trigger.SetTrigger(true);
            trigger.SetCenter({x, 0, 0});
        }
    }
    std::vector<std::string> MoveTo(float x) {
        building.GetTransform().SetPosition({x, 0, 0});
        return Step();
    }
    std::vector<std::string> Step() {
        application.Step(0.02);
        return feeler.Take();
    }

    // These members are made before the constructor's body runs and after the base class, whose
    // application Put needs. At -20 the building is clear of all three bodies.
    SceneObject& building = Put("Building", {-20, 0, 0}, "GridDetection");
    Feeler& feeler = building.Add<Feeler>();
    // The lots cover -0.5 to 3.5 and 3.5 to 7.5, so they share a border but no ground.
    Collider& first = PutBox("First", {1.5f, 0, 0}, {4, 0, 4}, "Grid");
    Collider& second = PutBox("Second", {5.5f, 0, 0}, {4, 0, 4}, "Grid");
    // Lies under both lots but is in the "Building" layer. It never turns up in an expected log,
    // which shows that "GridDetection" doesn't meet that layer.
    Collider& other = PutBox("Other", {0, 0, 0}, {20, 1, 20}, "Building");
};

// First is entered once x passes -2 and Second once it passes 2. First is left at 4 and Second at
// 8, well before the last place at 11.75.
TEST_F(DetectorTest, ADraggedBuildingEntersAndLeavesEachLotOnce) {
    std::vector<std::string> all;
    for (float x = -5; x < 12; x += 0.25f) {
        for (const auto& event : MoveTo(x)) all.push_back(event);
    }
    EXPECT_THAT(all, ElementsAre("enter First", "enter Second", "leave First", "leave Second"));
    // In one leap the new lot comes before the old one goes.
    MoveTo(0);
    EXPECT_THAT(MoveTo(5), ElementsAre("enter Second", "leave First"));
}

// At 2 the building ends at 3.5, exactly where Second begins, and that isn't contact yet. At 4 it
// begins at 3.5, and First is already left.
TEST_F(DetectorTest, TouchingTheNextLotIsNotEnteringIt) {
    EXPECT_THAT(MoveTo(2), ElementsAre("enter First"));
    EXPECT_THAT(MoveTo(4), ElementsAre("enter Second", "leave First"));
}

TEST_F(DetectorTest, WhatIsDestroyedOrSwitchedOffIsLeftOnce) {
    const Ref<Collider> lot = &first;
    EXPECT_THAT(MoveTo(2.5f), ElementsAre("enter First", "enter Second"));
    first.Object().Destroy();
    // No name follows, since the collider no longer exists when the callback comes.
    EXPECT_THAT(Step(), ElementsAre("leave"));
    EXPECT_EQ(feeler.left, lot);  // still the same handle, to find it in a list
    EXPECT_THAT(Step(), IsEmpty());

    second.SetEnabled(false);
    EXPECT_THAT(Step(), ElementsAre("leave Second"));
    second.SetEnabled(true);
    EXPECT_THAT(Step(), ElementsAre("enter Second"));
    // The Feeler is switched off along with its building, and still it is told of the leaving.
    building.SetActive(false);
    EXPECT_THAT(Step(), ElementsAre("leave Second"));
    building.SetActive(true);
    EXPECT_THAT(Step(), ElementsAre("enter Second"));
    // Nothing moves here: the change of layer alone ends the contact.
    second.Object().SetLayer(LayerNumber("Building"));
    EXPECT_THAT(Step(), ElementsAre("leave Second"));
}

TEST_F(DetectorTest, HandlersMayDestroyWhatIsNext) {
    feeler.destroyedOnEnter = &second.Object();
    // Second is destroyed while First is being told, yet its enter still comes, with a name that
    // can be read. The leave follows one step later, without a name.
    EXPECT_THAT(MoveTo(2.5f), ElementsAre("enter First", "enter Second"));
    EXPECT_THAT(Step(), ElementsAre("leave"));

    feeler.destroyedOnEnter = &building;  // its own object, with one more to be told of
    PutBox("Third", {2.5f, 0, 0}, {1, 1, 1}, "Grid");
    PutBox("Fourth", {2.5f, 0, 0}, {1, 1, 1}, "Grid");
    // Not the fixture's Step, which would read feeler after its object was destroyed. The test is
    // passed when both frames run through.
    application.Step(0.02);
    application.Step(0.02);
}

TEST_F(DetectorTest, LotsThatMoveAndRoundFeelersCount) {
    EXPECT_THAT(MoveTo(-4), IsEmpty());
    // Now the lot comes to a building that stands still.
    first.GetTransform().SetPosition({-4, 0, 0});
    EXPECT_THAT(Step(), ElementsAre("enter First"));

    SceneObject& around = Put("Around", {11, 0, 0}, "GridDetection");
    auto& capsule = around.Add<CapsuleCollider>();
    auto& roundFeeler = around.Add<Feeler>();
    capsule.SetTrigger(true);
    capsule.SetRadius(3);
    capsule.SetHeight(7);
    Step();
    EXPECT_THAT(roundFeeler.Take(), IsEmpty());  // the second lot ends at 7.5
    // 11 - 3.6 = 7.4, just inside the lot's end at 7.5.
    capsule.SetRadius(3.6f);
    Step();
    EXPECT_THAT(roundFeeler.Take(), ElementsAre("enter Second"));
}

// Turned by 45 degrees, the box reaches 1.414 to each side. From 2.3 its edge comes to 0.886,
// within the other box's side at 1; from 2.5 only to 1.086.
TEST(Solid, TurnedBoxesOverlapOnlyWhereTheyAre) {
    Solid box{.extents = {1, 1, 1}};
    Solid turned{.center = {2.3f, 0, 0}, .rotation = FromEuler({0, 45, 0}), .extents = {1, 1, 1}};
    EXPECT_TRUE(box.Overlaps(turned));
    turned.center = {2.5f, 0, 0};
    EXPECT_FALSE(box.Overlaps(turned));
    // Along the diagonal the centres are 2.546 apart. The turned box takes 1 of that and the other
    // box's corner 1.414, which leaves a gap of 0.13.
    turned.center = {1.8f, 0, 1.8f};  // their upright boxes overlap here
    EXPECT_FALSE(box.Overlaps(turned));
}

TEST_F(SpaceTest, TheVirtualCameraIsInPlaceForEveryLateUpdate) {
    struct Watcher : Component {
        Ref<SceneObject> camera;
        Vector3 seen{0, 0, 0};
        void OnLateUpdate() override { seen = camera->GetTransform().Position(); }
    };
    auto& watcher = Put("Watcher").Add<Watcher>();
    SceneObject& rig = Put("Rig");
    auto& camera = Put("Camera").Add<Camera>();
    auto& follower = camera.Object().Add<VirtualCamera>();
    watcher.camera = &camera.Object();
    follower.follow = &rig;
    follower.fieldOfView = 40;
    application.Step(0.02);
    rig.GetTransform().SetPosition({5, 0, 0});
    rig.GetTransform().SetAngles({90, 0, 0});
    application.Step(0.02);
    // The rig's tilt puts the camera 10 above it. If it followed only after the watcher's late
    // update, seen would still hold the place from the step before.
    EXPECT_LT(glm::distance(watcher.seen, Vector3(5, 10, 0)), 1e-4f);
    EXPECT_EQ(camera.View().fieldOfView, 40);
    rig.Destroy();
    application.Step(0.02);
    // With its rig gone, the camera stays where it was.
    EXPECT_LT(glm::distance(watcher.seen, Vector3(5, 10, 0)), 1e-4f);
}

}  // namespace
}  // namespace Velmora
