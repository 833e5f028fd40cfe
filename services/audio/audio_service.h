#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/ref.h"

namespace Velmora {

class AudioEvent;
class SceneObject;

// A sound that was asked for. Refused ones have no id.
struct AudioEventReference {
    std::uint32_t id = 0;
    bool IsValid() const { return id != 0; }
};

// The one way to make the game sound:
//
//   AudioService::Post("Evt_Coin");
//
// Nothing plays yet: every sound is refused.
class AudioService {
public:
    // The target is where the sound comes from; without one it is heard everywhere.
    static AudioEventReference Post(const std::string& eventId, Ref<SceneObject> target = {});
    static AudioEventReference Post(const std::shared_ptr<AudioEvent>& event, Ref<SceneObject> target = {});

    // These answer whether the sound was playing.
    static bool Stop(const AudioEventReference& sound);
    static bool Stop(const std::string& eventId);
    static bool Pause(const AudioEventReference& sound);
    static bool Resume(const AudioEventReference& sound);

    static void SetGameParameter(const std::string& parameter, float value);
};

}  // namespace Velmora
