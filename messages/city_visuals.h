#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/messaging/message.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"

namespace Velmora {

class CitySettings;
class Mesh;
class ParticleSystem;
class SceneObject;
class VisualProperty;

// A lot that isn't there is logged and gets no response.
struct RetrieveVisualPropertyResponse : ResponseMessage {
    Ref<VisualProperty> propertyResponse;
};
struct RetrieveVisualPropertyRequest : RequestMessageFor<RetrieveVisualPropertyResponse> {
    UniqueId propertyId;
};

// An effect of the city's library, placed relative to the parent or else in the world.
struct ParticleVFXMessage : DirectMessage {
    UniqueId vfxUniqueId;
    Ref<SceneObject> parentTransform;
    Vector3 position{0, 0, 0};
    Quaternion rotation = NoRotation;
    Vector3 scale{1, 1, 1};
    std::shared_ptr<Mesh> mesh;  // to emit from
};
struct SpawnVFX : ParticleVFXMessage {};

class ParticleVFXOwner {
public:
    virtual ~ParticleVFXOwner() = default;
    virtual void AssignParticleSystem(ParticleSystem& emitter) = 0;
};
// Received, but not served.
struct GetVFXInstance : ParticleVFXMessage {
    Ref<ParticleVFXOwner> owner;
};

// A building has landed.
struct BuildingPlacementShake : DirectMessage {
    Vector3 buildingPos{0, 0, 0};
    Vector2Int buildingSize{0, 0};
};

struct CitySettingsAvailable : BroadcastMessage {
    Ref<CitySettings> citySettings;
};
struct CitySettingsDestroyed : BroadcastMessage {};

}  // namespace Velmora
