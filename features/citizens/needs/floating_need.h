#pragma once

#include <optional>

#include "core/pool/pool.h"
#include "engine/animation/curve.h"
#include "features/citizens/needs/need_distribution_settings.h"
#include "features/citizens/needs/need_effects.h"

namespace Velmora {

class CanvasGroup;
class LocalizedText;
class NeedIconInstance;
class ParticleSystem;
class TrailRenderer;

// A glow that flies through the world, from one building to another.
class FloatingNeedTrail final : public Component, public IPoolable {
public:
    void Start(const Vector3& position);
    void SetPosition(const Vector3& position);
    void Burst();

    void Init(AbstractPool&) override { OnDeallocate(); }
    void OnDeallocate() override;
    static void Describe(Description& trail);

private:
    Ref<TrailRenderer> trailRenderer;
    Ref<ParticleSystem> maxNeedsReachedParticle;
};

// The icon of a need with a signed number, which rises over a building and sends a trail to each target. It
// starts once its picture is loaded.
class FloatingNeed final : public Component, public IPoolable {
public:
    void Set(NeedEffect shown, const NeedDistributionSettings& timing, Pool<FloatingNeedTrail>& trails);
    const NeedEffect& Effect() const { return effect; }
    void GiveWay();  // to a newer one at its place; its trails fly on

    void Init(AbstractPool&) override { OnDeallocate(); }
    void OnAllocate() override;
    void OnDeallocate() override;
    void OnCreated() override;
    void OnUpdate() override;
    static void Describe(Description& icon);

private:
    struct Flight {
        Ref<FloatingNeedTrail> trail;
        bool hasReachedTarget = false;
    };

    void StartEffect();
    void Animate(float share);
    void Arrive(const NeedTargetLocation& target, FloatingNeedTrail& trail) const;

    Ref<LocalizedText> valueText;
    Ref<NeedIconInstance> needIcon;
    Ref<SceneObject> boostIcon;
    Ref<CanvasGroup> animatedElementsContainer;
    Color gainColor, lossColor;
    Curve height, scale, opacity;  // over its life, from 0 to 1
    Vector3 trailOffset{0, 0, 0};
    Curve trailYAxisCurve;
    std::string whiteTrailCreated, whiteTrailReceived, needFulfilled, happyBuilding;

    NeedEffect effect;
    NeedDistributionSettings settings;
    Ref<Pool<FloatingNeedTrail>> trailsPool;
    std::vector<Flight> flights;  // one for each target
    UniqueId loadedNeed;
    bool isWaitingForIcon = false;
    std::optional<double> startAnimationTime;
};

}  // namespace Velmora
