#pragma once

#include <optional>

#include "engine/base/ordered_map.h"
#include "engine/base/ordered_set.h"
#include "world/props/batchable_animation.h"

namespace Velmora {

// Plays batchable animations by id over its own objects and those of the controllers below it: the city's, a
// lot's, a building's. A controller knows the animations of those above it.
class BatchableController : public Component {
public:
    enum class PlaybackState { None, Autonomous, DrivenByParent };

    // With a source each object begins when a wave from there reaches it.
    struct PlaybackSetup {
        bool useSourceLocation = false;
        Vector3 sourceOffsetLocation{0, 0, 0};
        float sourceOffsetSpeed = 0;

        float DelayAt(const Vector3& position) const;
    };

    bool Active() const { return activeState; }
    virtual void SetActive(bool active) { activeState = active; }
    PlaybackState GetPlaybackState() const { return playbackState; }

    void Register(BatchableController& child);
    void Unregister(BatchableController& child);
    void RegisterAnimationId(const UniqueId& id);
    // Nothing happens while a controller above is playing.
    void PlayAnimation(const UniqueId& id, const PlaybackSetup& setup);
    void PlayAnimation(const UniqueId& id) { PlayAnimation(id, PlaybackSetup()); }
    void PlayAnimation(const UniqueId& id, const Vector3& delaySource, float delaySpeed) {
        PlayAnimation(id, {true, delaySource, delaySpeed});
    }

    void OnStart() override;
    void OnUpdate() override { TickAnimation(); }

    static void Describe(Description& controller);

protected:
    virtual void SetupTransformTracking(BatchablePlayback& run, const PlaybackSetup& setup) const = 0;
    const std::vector<Ref<BatchableController>>& Children();  // at any depth
    void TickAnimation();

private:
    using Animations = std::vector<std::shared_ptr<const BatchableAnimation>>;

    void AddAnimations(const Animations& animations);
    bool TryChangingPlaybackState(const BatchableController& caller, PlaybackState state);

    Animations localAnimations;

    bool activeState = true;
    PlaybackState playbackState = PlaybackState::None;
    Ref<BatchableController> parentController;
    std::vector<Ref<BatchableController>> childrenControllers;
    OrderedSet<UniqueId> animationIds;
    Animations allAnimations;  // by name
    std::optional<BatchablePlayback> playback;
    float animationTime = -1;
};

}  // namespace Velmora
