/*
 * Drives the globe. WorldMap disables the city camera, installs two input receivers and asks for
 * the travel entities, then broadcasts the cities' availability to the landmarks when the reply
 * arrives. What the landmark receiver gives up goes to the globe receiver, which stops, turns and
 * finally releases the WorldMapGlobe. The last drag step leaves its velocity in currentVelocity,
 * and OnUpdate wears it down after the release. OnDestroyed undoes the set-up: it enables the city
 * camera, destroys the receivers and stops the music.
 */
#include "world/globe/world_map.h"

#include "core/messaging/message_service.h"
#include "core/space/layer_utils.h"
#include "engine/app/application.h"
#include "engine/scene/field_kinds.h"
#include "engine/space/collider.h"
#include "messages/camera.h"
#include "services/input/input_layer.h"
#include "services/input/input_report.h"
#include "services/input/input_service.h"
#include "world/globe/city_status.h"
#include "world/globe/world_map_landmark.h"

namespace Velmora {

namespace {

constexpr float StepSeconds = 0.02f;  // of the deceleration, whatever the frame rate

// Both layers claim every position, so priority alone separates them: 20 for the globe and 21 for
// the landmarks.
template <int aboveMinimum>
class WorldMapInputLayer : public InputLayer {
public:
    int Priority() const override { return WorldMap::WORLDMAP_MINIMUM_INPUTLAYER + aboveMinimum; }
    bool Claims(const Vector2&, const RaycastInfo&) const override { return true; }
};
class WorldMapGlobeInputLayer : public WorldMapInputLayer<0> {};
class WorldMapLandmarkInputLayer : public WorldMapInputLayer<1> {};

template <class T>
Ref<T> Touched(const InputReport& report, int layer) {
    const RaycastHit& hit = report.Hits()[layer];
    return hit ? hit.collider->Object().GetAbove<T>() : nullptr;
}

class WorldMapGlobeInputReceiver : public InputReceiver<WorldMapGlobeInputLayer> {
    void ProcessInput(const InputReport& report) override {
        // The globe is picked only when the touch begins, so a drag keeps turning it after the
        // finger has slid off its edge.
        if (report.status == TouchStatus::Begin)
            globe = Touched<WorldMapGlobe>(report, LayerUtils::LAYER_WORLD_MAP_GLOBE);
        if (!globe) return;
        if (report.status == TouchStatus::Begin) globe->ResetVelocity();
        if (report.status == TouchStatus::Active) globe->RotateGlobe(report.Cursor().Delta().x);
        // Clearing the reference makes the receiver ignore further reports until a touch begins on
        // the globe again.
        if (report.status == TouchStatus::End) std::exchange(globe, nullptr)->StartDecelerating();
    }

    Ref<WorldMapGlobe> globe;
};

// Hands down whatever isn't a finger resting on a landmark.
class WorldMapLandmarkInputReceiver : public InputReceiver<WorldMapLandmarkInputLayer> {
    void ProcessInput(const InputReport& report) override {
        const auto landmark = Touched<WorldMapLandmark>(report, LayerUtils::LAYER_WORLD_MAP_LANDMARK);
        if (report.status == TouchStatus::End) {
            active = true;
            // A tap counts on release only, with the finger over a landmark and the hold unbroken.
            if (landmark && report.hold.IsHolding()) landmark->OnTapLandmark();
        } else if (!report.hold.IsHolding() || (report.status == TouchStatus::Begin && !landmark)) {
            // The gesture is given up as soon as the hold breaks, or at once if it began beside
            // the landmarks. The flag makes UpdateCommunicator take input again later.
            active = false;
            hasHandedDown = true;
        }
    }
    // The end of a gesture that was handed down goes to the other layer only.
    void UpdateCommunicator() override {
        // Waits until no finger is left on the screen. Becoming active any sooner would bring this
        // receiver back in the middle of the globe's drag.
        if (hasHandedDown && InputService::Instance()->RawTouches().empty())
            active = true, hasHandedDown = false;
    }

    bool hasHandedDown = false;
};

UniqueId CityCameraId() {
    return UniqueId::Create<Tags::CityGameCamera>();
}

}  // namespace

void WorldMapGlobe::Describe(Description& globe) {
    using Self = WorldMapGlobe;
    globe.Add<&Self::rotationSpeed, &Self::decelerationTime, &Self::planetTapped, &Self::planetSpin>();
}

void WorldMapGlobe::RotateGlobe(float pixels) {
    isDecelerating = false;
    // The sign is reversed: at a rotationSpeed of 0.5, a delta of 10 pixels turns the globe by -5
    // degrees. The value is kept as the speed to slow down from.
    currentVelocity = -rotationSpeed * pixels;
    GetTransform().Turn({0, currentVelocity, 0});
}

void WorldMapGlobe::ResetVelocity() {
    currentVelocity = 0;
    AudioService::Post(planetTapped);
}

void WorldMapGlobe::StartDecelerating() {
    isDecelerating = true;
    // No spin sound if the finger rested on the globe or its last movement had no sideways part.
    if (currentVelocity != 0) AudioService::Post(planetSpin);
}

// Critically damped smoothing towards zero, in which the velocity is both the value and its rate of change.
void WorldMapGlobe::OnUpdate() {
    if (!isDecelerating) return;
    // With a decelerationTime of 5, omega is 0.4 and x is 0.008, which makes decay about 0.992 a
    // step.
    const float omega = 2 / decelerationTime, x = omega * StepSeconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    unsteppedTime += Application::Current().GetClock().DeltaTime();
    // Whole steps only; the remainder waits for the next frame. A frame of 0.05 seconds gives two
    // steps and carries 0.01 over, so the globe slows down alike at any frame rate.
    for (; unsteppedTime >= StepSeconds; unsteppedTime -= StepSeconds) {
        // From a velocity of 10 and an omega of 0.4, change is 0.28, the globe turns by about 10.2
        // degrees and the velocity drops to about 9.81.
        const float change = (currentVelocity + omega * currentVelocity) * StepSeconds;
        GetTransform().Turn({0, (currentVelocity + change) * decay, 0});
        currentVelocity = (currentVelocity - omega * change) * decay;
    }
}

void WorldMap::Describe(Description& map) {
    using Self = WorldMap;
    map.Add<&Self::globe, &Self::backgroundMusic, &Self::worldMapOpened>();
}

void WorldMap::SetupCommunicatorCallback() {
    On<GameEntityByIdResponse>([this](const GameEntityByIdResponse& cities) {
        Broadcast(DispatchCityAvailabilityStatus{.cityAvailabilityStatusDict =
                                                     CityStatus::ReadAvailability(cities)});
    });
    // Passing false switches the map's receivers on, because SetLandmarkInputReceiversEnable
    // inverts its argument.
    On<LandmarkClosed>([this] { SetLandmarkInputReceiversEnable(false); });
    On<ShowGlobe>([this] { globe->SetActive(true); });
    On<HideGlobe>([this] { globe->SetActive(false); });
}

void WorldMap::OnCreated() {
    Send(DisableCamera{.cameraId = CityCameraId()});
    receivers.push_back(std::make_unique<WorldMapGlobeInputReceiver>());
    receivers.push_back(std::make_unique<WorldMapLandmarkInputReceiver>());
    // Has to follow the two push_backs, since it reaches only the receivers that are already in
    // the list.
    SetWorldMapInputReceiversEnable(true);
    Send(CityStatus::RequestTravelEntities());
    music = AudioService::Post(backgroundMusic);
    AudioService::Post(worldMapOpened);
}

void WorldMap::OnStart() {
    Send(WorldMapLoaded{});
}

void WorldMap::OnDestroyed() {
    // Synchronous, so that no frame is drawn without a camera.
    if (MessageService::ExistingInstance()) Send(Synchronous(EnableCamera{.cameraId = CityCameraId()}));
    DestroyInputReceivers();
    AudioService::Stop(music);
}

void WorldMap::PointAt(const UniqueId& city) {
    constexpr float TowardsCamera = 180;  // which looks forward
    Transform& earth = globe->GetTransform();
    for (const Ref<WorldMapLandmark>& landmark : globe->GetAllBelow<WorldMapLandmark>(Include::Inactive)) {
        if (landmark->City() != city) continue;
        // Measured in the globe's own space, so its present rotation doesn't affect the result. A
        // bubble at x 1, z 0 has a heading of 90 degrees, and the globe is set to 180 - 90 = 90.
        // If no landmark has the city, the globe stays as it is.
        const Vector3 place = earth.PointToLocal(landmark->GetLandmarkBubble().GetTransform().Position());
        earth.SetLocalAngles({0, TowardsCamera - glm::degrees(std::atan2(place.x, place.z)), 0});
    }
}

void WorldMap::SetWorldMapInputReceiversEnable(bool isEnabled) {
    for (const auto& receiver : receivers) receiver->SetEnabled(isEnabled);
}

void WorldMap::DestroyInputReceivers() {
    // The receivers are switched off while they still exist, and only then released.
    DisableInputReceivers();
    receivers.clear();
}

}  // namespace Velmora
