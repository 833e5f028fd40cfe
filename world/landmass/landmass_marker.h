/*
 * Declares a base for signs that can be tapped, and a subclass for each feature that has one. The
 * base owns the tint, the lock and the cooldown, while a subclass names its feature and, if that
 * is implemented, says so and brings the action. A press begins with OnStartPress, and both
 * OnPressed and OnReleased put the plain colour back.
 */
#pragma once

#include <memory>
#include <string>

#include "core/ids/unique_id.h"
#include "core/messaging/communicator_behaviour.h"
#include "core/time/action_cooldown.h"
#include "engine/maths/color.h"

namespace Velmora {

class GameEntity;
struct GameEntityByIdResponse;
struct UnlockabilitySatisfied;

// A sign over a place that is no plot. A tap opens its feature, or says why it can't. It stands beside a
// SpriteRenderer and a collider.
class LandmassMarker : public CommunicatorBehaviour {
public:
    static constexpr Color PRESSED_COLOR{0.75f, 0.75f, 0.75f, 1};

    void OnStartPress() { Tint(pressedColor); }
    void OnPressed();
    void OnReleased() { Tint(White); }
    bool IsLocked() const { return isLocked; }

    void OnCreated() override;

    static void Describe(Description& marker);

    Ref<SceneObject> lockIcon;
    std::string worldAudioEvent = "Evt_Tap";
    Color pressedColor = PRESSED_COLOR;

protected:
    virtual UniqueId FeatureId() const = 0;
    // A subclass that returns true here must override ExecuteUnlockedLogic too, since the default
    // throws.
    virtual bool IsFeatureImplemented() const { return false; }
    virtual void ExecuteUnlockedLogic();

private:
    void SetupCommunicatorCallback() override;
    void OnFeatureEntity(const GameEntityByIdResponse& response);
    void OnUnlocked(const UnlockabilitySatisfied& unlock);
    void SetLocked(bool locked);
    void TryExecuteButtonLogic();
    void Tint(const Color& color);

    // Null until the answer to the request in OnCreated arrives.
    std::shared_ptr<GameEntity> featureEntity;
    bool isLocked = false;
    // The lambda holds this marker's address, so the cooldown must not be handed to another
    // marker.
    ActionCooldown onPressCooldown{[this] { TryExecuteButtonLogic(); }};
};

class AirportLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
    bool IsFeatureImplemented() const override { return true; }
    void ExecuteUnlockedLogic() override;
};

class ParkingLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
    bool IsFeatureImplemented() const override { return true; }
    void ExecuteUnlockedLogic() override;
};

// Overrides nothing but the id, so a tap sends FeatureNotImplemented.
class PrisonLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
};

class ServicesLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
};

class TrainStationLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
};

class LandmarkLandmassMarker : public LandmassMarker {
    UniqueId FeatureId() const override;
};

}  // namespace Velmora
