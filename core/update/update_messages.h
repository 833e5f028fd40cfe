#pragma once

#include "core/messaging/message.h"
#include "engine/base/error.h"

namespace Velmora {

// How often: the value is the number of frames from one call to the next.
enum class UpdateFrequency {
    Never = 0,
    EveryFrame = 1,
    EverySecondFrame = 2,
    EveryFifthFrame = 5,
    EveryFifteenthFrame = 15,
    EveryThirtiethFrame = 30,
    Max = EveryThirtiethFrame
};

// Something that wants to be called now and then, but not to pay for every frame. It has to be tracked.
//
//   Send(RegisterForUpdate{.updatableObject = this, .updateFrequency = UpdateFrequency::EveryFifthFrame});
class IUpdatable {
public:
    virtual ~IUpdatable() = default;
    virtual void OnRegularUpdate() = 0;
};

// The same by real seconds.
class IRealtimeUpdatable {
public:
    virtual ~IRealtimeUpdatable() = default;
    virtual void OnRealtimeUpdate() = 0;
};

// To the update service. Whoever registers again moves to the new frequency. What is destroyed isn't called
// any more and needn't unregister.
struct RegisterForUpdate : DirectMessage {
    Ref<IUpdatable> updatableObject;
    UpdateFrequency updateFrequency = UpdateFrequency::Never;

    void Init(Ref<IUpdatable> object, UpdateFrequency frequency) {
        updatableObject = object;
        updateFrequency = frequency;
    }
};
struct UnregisterForUpdate : DirectMessage {
    Ref<IUpdatable> updatableObject;
    void Init(Ref<IUpdatable> object) { updatableObject = object; }
};

struct RegisterForRealtimeUpdate : DirectMessage {
    Ref<IRealtimeUpdatable> realtimeUpdatableObject;
    double updateDuration = 0;  // seconds

    void Init(Ref<IRealtimeUpdatable> object, double seconds) {
        realtimeUpdatableObject = object;
        updateDuration = seconds;
    }
};
struct UnregisterForRealtimeUpdate : DirectMessage {
    Ref<IRealtimeUpdatable> realtimeUpdatableObject;
    void Init(Ref<IRealtimeUpdatable> object) { realtimeUpdatableObject = object; }
};

}  // namespace Velmora
