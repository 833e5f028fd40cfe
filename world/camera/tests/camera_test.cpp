/*
 * Tests the camera rig, the roles of cameras and the lighting queue. The fixture builds one rig
 * with known settings; tests push it by direct calls or by messages, step the game, and then read
 * position, yaw and zoom, or the virtual camera's offset. How many frames are stepped is part of
 * the claim where a glide or a flight has to end in time.
 */
#include <gtest/gtest.h>

#include "core/testing/test_game.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/sunlight.h"
#include "engine/rendering/virtual_camera.h"
#include "world/camera/camera_service.h"
#include "world/camera/camera_target.h"
#include "world/lighting/lighting_setup_service.h"

namespace Velmora {
namespace {

struct CameraTest : testing::Test {
    CameraTest() {
        SceneObject& object = Sleeping();
        // A yaw of 90 turns the rig's forward to +x, which is why a forward pan is looked for in
        // x.
        object.GetTransform().SetAngles({40, 90, 0});
        rig = &object.Add<CameraTarget>();
        rig->mainVirtualCamera = &object.Add<VirtualCamera>();
        rig->settings =
            std::make_shared<CameraTargetSettings>(CameraTargetSettings{.maxSpeed = 60,
                                                                        .impulseDecayFactor = 2.3f,
                                                                        .impulseDragThreshold = 0.001f,
                                                                        .moveForceMultiplier = 2,
                                                                        .clockForceMultiplier = 1,
                                                                        .zoomForceMultiplier = 50,
                                                                        .minZoom = 15,
                                                                        .maxZoom = 80,
                                                                        .baseZoom = 40});
        // Woken only now, with lens and settings in place, so that the rig's first frame already
        // has them.
        object.SetActive(true);
        game.Step();
    }

    SceneObject& Sleeping() {
        SceneObject& object = game.application.GetWorld().Create("Object");
        object.SetActive(false);
        return object;
    }
    // Order, tag and target are set while the object sleeps, so they are known when the provider
    // wakes.
    CameraServiceProvider& AddCamera(CameraOrder order, const UniqueId& id = {}) {
        SceneObject& object = Sleeping();
        object.Add<Camera>();
        auto& provider = object.Add<CameraServiceProvider>();
        provider.cameraOrder = order;
        provider.cameraTag = id;
        provider.cameraTarget = rig;
        object.SetActive(true);
        return provider;
    }
    template <class T>
    void Send(T message, int frames = 2) {
        Bus().Send(std::move(message));
        game.Step(frames);
    }
    Vector3 Position() const { return rig->GetTransform().Position(); }

    TestGame game;
    Ref<CameraTarget> rig;
};

TEST_F(CameraTest, AGlideEndsHoweverHardTheFlickAndStaysOnTheMap) {
    // The decay factor of 2.3 bounds a glide to 1 / 2.3 = 0.43 s, about 26 frames at 60 a second.
    // After 30 the speed has to be exactly 0.
    rig->TryUpdateDragData({0, -400});
    game.Step(30);
    EXPECT_EQ(rig->Speed(), 0);
    EXPECT_GT(Position().x, 10);

    // Bounds of 60 around a centre of 0 reach from -30 to 30. This flick has to end exactly on the
    // edge.
    rig->cameraMapData = {.useCameraConstraints = true, .boundsSize = {60, 0, 60}};
    rig->TryUpdateDragData({0, -400});
    game.Step(30);
    EXPECT_EQ(Position().x, 30);
}

TEST_F(CameraTest, AGestureGoesAsFarAtAnyFrameRate) {
    const auto afterGesture = [&](int frames) {
        rig->GetTransform().SetPosition({0, 0, 0});
        // The second run begins with the yaw and zoom where the first left them, so only
        // differences can be compared; the position is put back to 0 instead.
        const Vector2 before(rig->Yaw(), rig->Zoom());
        game.Step(1, 1.0 / frames);
        for (int i = 0; i < frames; ++i) {
            // One second of gesture in both runs: 300 pixels come as 5 a frame at 60 frames, and
            // as 15 at 20.
            rig->TryUpdateDragData({300.0f / frames, 0});
            rig->UpdateYawData(20.0f / frames);
            rig->UpdateZoomData(0.1f / frames);
            game.Step(1, 1.0 / frames);
        }
        rig->TryUpdateDragData({0, 0});
        return Vector3(Vector2(rig->Yaw(), rig->Zoom()) - before, glm::length(Position()));
    };
    const Vector3 smooth = afterGesture(60), slow = afterGesture(20);
    EXPECT_NEAR(smooth.x, 20, 0.01);
    EXPECT_NEAR(slow.x, 20, 0.01);
    // A pinch of 0.1 times the multiplier of 50 brings the camera 5 closer. Yaw and zoom must
    // match to 0.01, while the panned distance is only held to a fifth.
    EXPECT_NEAR(slow.y, -5, 0.01);
    EXPECT_NEAR(slow.z / smooth.z, 1, 0.2);
}

TEST_F(CameraTest, ABuildingAtTheTopOfTheScreenPansForward) {
    // The vector is in the screen's terms: z is towards its top, which for a rig at yaw 90 means
    // +x in the world.
    AddCamera(CameraOrder::GameMain).SetCameraDragVector({0, 0, 5});
    game.Step(30);
    EXPECT_GT(Position().x, 1);
    EXPECT_NEAR(Position().z, 0, 1e-3);
}

TEST_F(CameraTest, AFlightEndsWhenPlaceAndZoomHaveArrived) {
    SceneObject& target = game.application.GetWorld().Create("Target");
    target.GetTransform().SetPosition({3, 0, 4});
    int arrivals = 0;
    // From the base zoom of 40 to 100 at 40 a second takes 1.5 s, longer than the turn of 115
    // degrees at 180 a second. After 60 frames of 1/60 s the zoom is still on its way, and the
    // callback has to wait for it.
    Send(FocusCameraOnTarget{.target = &target,
                             .alignWithTarget = true,
                             .zoomValue = CameraFocusZoom::FarthestZoom,
                             .yawDegrees = -25,
                             .callback = [&] { ++arrivals; },
                             .options = FocusOnTargetSetupOptions::ReleaseControlWhenDone},
         60);
    EXPECT_EQ(arrivals, 0);
    // A drag in mid-flight must not push the rig off its course.
    rig->TryUpdateDragData({50, 0});
    game.Step(60);
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Position(), Vector3(3, 0, 4));
    EXPECT_EQ(rig->Zoom(), 100);  // beyond what a pinch reaches
    EXPECT_NEAR(rig->Yaw(), 335, 0.01);

    // Without ReleaseControlWhenDone the rig holds on to the target: it follows when the target
    // moves, reports no arrival, and is free after StopCameraFocus.
    Send(FocusCameraOnTarget{.target = &target, .callback = [&] { ++arrivals; }}, 200);
    target.GetTransform().SetPosition({-5, 0, 0});
    game.Step(100);
    EXPECT_NEAR(Position().x, -5, 0.01);
    EXPECT_EQ(arrivals, 1);
    Send(StopCameraFocus{});
    EXPECT_EQ(rig->GetControlState(), CameraTarget::ControlState::Free);
}

TEST_F(CameraTest, ThePictureMakesRoomForATrayAndATagWithoutMovingTheRig) {
    const VirtualCamera& camera = *rig->mainVirtualCamera;
    // What the lens sees from top to bottom at the distance of the zoom. Both shares are of this
    // height, the sideways one too.
    const float height = 2 * rig->Zoom() * std::tan(glm::radians(camera.fieldOfView / 2));
    Send(LiftCameraView{.share = 0.25f});
    Send(ShiftCameraView{.share = 0.5f}, 200);
    EXPECT_NEAR(camera.followOffset.x, height / 2, 0.01);
    EXPECT_NEAR(camera.followOffset.y, -height / 4, 0.01);
    EXPECT_EQ(Position(), Vector3(0, 0, 0));

    // An empty lift takes back the lift alone; the shift stays.
    Send(LiftCameraView{}, 200);
    EXPECT_NEAR(camera.followOffset.x, height / 2, 0.01);
    EXPECT_NEAR(camera.followOffset.y, 0, 0.01);
}

TEST_F(CameraTest, CamerasDrawInTheOrderOfTheirRoles) {
    // The UI camera is added first yet has to draw last: role decides before age, and age decides
    // between the two GameMain cameras, which get 0 and 1.
    const UniqueId id = UniqueId::Create<Tags::GameUICamera>();
    const Ref<Camera> screens = AddCamera(CameraOrder::GameUI, id).GetCamera();
    const Ref<Camera> city = AddCamera(CameraOrder::GameMain).GetCamera();
    EXPECT_EQ(AddCamera(CameraOrder::GameMain).GetCamera()->settings.depth, 1);
    EXPECT_EQ(city->settings.depth, 0);
    EXPECT_EQ(screens->settings.depth, 2);

    Send(RaiseCameraPriority{.cameraId = id});
    EXPECT_EQ(screens->settings.depth, 4);
    Send(LowerCameraPriority{.cameraId = id});
    EXPECT_EQ(screens->settings.depth, 2);
    Send(DisableCamera{.cameraId = id});
    EXPECT_FALSE(screens->IsEnabled());

    Bus().Broadcast(GameLoadingLoadMinigameFinishedNotice{});
    game.Step(2);
    EXPECT_FALSE(city->IsActiveAndEnabled());
    Bus().Broadcast(GameLoadingUnloadMinigameFinishedNotice{});
    game.Step(2);
    EXPECT_TRUE(city->IsActiveAndEnabled());
}

TEST_F(CameraTest, OneSceneIsLitAtATime) {
    const auto addLight = [&](int place) -> Sunlight& {
        SceneObject& object = Sleeping();
        // A lower index goes first, and among equals the one that came first. So -1 takes the
        // light from a 99 that already has it.
        object.Add<LightingSetupProvider>().manualQueueIndex = place;
        Sunlight& light = object.Add<Sunlight>();
        object.SetActive(true);
        return light;
    };
    Sunlight& first = addLight(99);
    Sunlight& second = addLight(99);
    EXPECT_TRUE(first.IsEnabled() && !second.IsEnabled());
    Sunlight& urgent = addLight(-1);
    EXPECT_TRUE(urgent.IsEnabled() && !first.IsEnabled());
    first.Object().Destroy();
    urgent.Object().Destroy();
    EXPECT_TRUE(second.IsEnabled());
}

}  // namespace
}  // namespace Velmora
