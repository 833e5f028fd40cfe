#pragma once

#include <cstdint>
#include <deque>
#include <optional>

#include "assets/resources/resource_dependent_service.h"
#include "engine/base/ordered_map.h"
#include "messages/audio.h"

namespace Velmora {

class AudioEventRuntime;
class AudioServiceProvider;
class AudioSourcePool;
struct AudioSettings;
struct AudioSnapshotParameter;
enum class AudioMediaStatus;

// A sound that was posted. Refused ones have no id.
struct AudioEventReference {
    std::uint32_t id = 0;
    bool IsValid() const { return id != 0; }
};

// The one way to make the game sound (docs/sound.md):
//
//   AudioService::Post("Evt_Coin");
//
// Posts wait in a queue, of which one starts in each frame. While sounds are being loaded everything is refused.
class AudioService : public ResourceDependentService<AudioService, AudioServiceProvider>, public IAudioProxy {
public:
    AudioService();
    ~AudioService() override;

    // The target is where the sound comes from; without one it is heard everywhere. An unknown id is refused.
    static AudioEventReference Post(const std::string& eventId, Ref<SceneObject> target = {});

    // These return whether the sound was playing. Stopping one that still waits drops it.
    static bool Stop(const AudioEventReference& sound);
    static bool Stop(const std::string& eventId);
    static bool Pause(const AudioEventReference& sound);
    static bool Resume(const AudioEventReference& sound);
    static std::optional<AudioMediaStatus> GetEventStatus(const AudioEventReference& sound);
    // Drops a sound that hasn't started yet.
    static void Invalidate(const AudioEventReference& sound);

    static void SetGameParameter(const std::string& parameter, float value);
    static std::optional<float> GetGameParameter(const std::string& parameter);

    void SetMusicIsMuted(bool value) override;
    void SetSoundIsMuted(bool value) override;
    bool GetIsMusicMuted() const override;
    bool GetIsSoundMuted() const override;

    bool IsAudioLoaded() const;
    const std::vector<std::unique_ptr<AudioEventRuntime>>& EventsPlaying() const { return eventsPlaying; }
    const OrderedMap<std::string, float>& GameParameterValues() const { return gameParameterValues; }
    const AudioSnapshotParameter* CurrentSnapshot() const { return currentSnapshot.get(); }

    void OnUpdate() override;

protected:
    ServiceProviderUsageRuleType ServiceProviderUsageRule() const override {
        return ServiceProviderUsageRuleType::UseFirstValid;
    }
    void SetupCommunicatorCallback() override;
    void OnRestartNotice(const GameLoadingRestartNotice& notice) override;

private:
    using Snapshot = std::shared_ptr<const AudioSnapshotParameter>;

    static AudioService* Ready();  // nullptr unless it runs and has its sounds
    static AudioEventRuntime* FindPlaying(const AudioEventReference& sound);
    const std::shared_ptr<const AudioSettings>& Settings() const;

    void Initialize();
    void StartNext();
    void UpdateEvents();
    void StopEvent(AudioEventRuntime& event);
    void Remove(std::size_t index);
    void UpdateInstanceLimits();
    void ApplyParameter(const std::string& parameter, float value);
    void ApplyMutes();

    void TransitionTo(const Snapshot& snapshot);
    void RewindFor(AudioEventRuntime& event);
    void ChangeMixer(const Snapshot& snapshot, float seconds);

    std::deque<std::unique_ptr<AudioEventRuntime>> eventRequest;
    std::vector<std::unique_ptr<AudioEventRuntime>> eventsPlaying;  // oldest first
    std::unique_ptr<AudioSourcePool> sourcePool;
    std::vector<Snapshot> lastSnapshots;
    Snapshot currentSnapshot;
    OrderedMap<std::string, float> gameParameterValues;
    UniqueId currentContext;
    bool isInitialized = false;
    bool holdsLoading = false;
};

}  // namespace Velmora
