/*
 * Shows how an effect changes a need: a number with an icon rises over the building while trails
 * fly to the buildings it reaches. Set fills in the look and either starts at once or waits for
 * the icon to load. StartEffect then notes the time and takes one trail from the pool for each
 * target. From there OnUpdate derives everything from the age of the effect, and OnDeallocate
 * gives the trails back and stops the clock.
 */
#include "features/citizens/needs/floating_need.h"

#include "engine/animation/curve_text.h"
#include "engine/app/application.h"
#include "engine/effects/particle_system.h"
#include "engine/effects/trail_renderer.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/field_kinds.h"
#include "services/audio/audio_service.h"
#include "ui/text/localized_text.h"
#include "ui/visuals/ui_visual_instance.h"
#include "ui/widgets/stick_world_position_on_ui.h"
#include "world/buildings/visual_building_instance.h"
#include "world/city/world_building_instance.h"

namespace Velmora {

namespace {

// Leaves out sounds that have no name set.
void Post(const std::string& sound) {
    if (!sound.empty()) AudioService::Post(sound);
}

}  // namespace

void FloatingNeedTrail::Start(const Vector3& position) {
    SetPosition(position);
    Object().SetActive(true);
    // Clears the trail after the move, or it would draw a streak from the place where it was last
    // used.
    trailRenderer->Clear();
}

void FloatingNeedTrail::SetPosition(const Vector3& position) {
    GetTransform().SetPosition(position);
}

void FloatingNeedTrail::Burst() {
    maxNeedsReachedParticle->Object().SetActive(true);
}

void FloatingNeedTrail::OnDeallocate() {
    // Undoes Burst, so that a reused trail doesn't start with the particles showing.
    maxNeedsReachedParticle->Object().SetActive(false);
    Object().SetActive(false);
}

void FloatingNeedTrail::Describe(Description& trail) {
    using Self = FloatingNeedTrail;
    trail.Add<&Self::trailRenderer, &Self::maxNeedsReachedParticle>();
}

void FloatingNeed::OnCreated() {
    needIcon->onAssigned.Add(this, [this](UiVisualInstance& icon) {
        loadedNeed = icon.GetUniqueId();
        // An icon that arrives late for an earlier need is noted in loadedNeed but doesn't start
        // the effect.
        if (isWaitingForIcon && loadedNeed == effect.needId) StartEffect();
    });
}

void FloatingNeed::OnAllocate() {
    Object().SetActive(true);
}

void FloatingNeed::OnDeallocate() {
    for (const Flight& flight : std::exchange(flights, {})) {
        if (trailsPool && flight.trail) trailsPool->Recycle(*flight.trail);
    }
    // Keeps an icon that arrives after this from starting an effect on a pooled object.
    isWaitingForIcon = false;
    startAnimationTime.reset();
    Object().SetActive(false);
}

void FloatingNeed::Set(NeedEffect shown, const NeedDistributionSettings& timing,
                       Pool<FloatingNeedTrail>& trails) {
    effect = std::move(shown);
    settings = timing;
    trailsPool = &trails;
    Object().GetOrAdd<StickWorldPositionOnUI>().Initialize(effect.position);
    // Negative numbers bring their own sign, so 5 becomes +5 and -5 stays as it is.
    valueText->LocalizeWithNoNumberFormatting({(effect.value < 0 ? "" : "+") + std::to_string(effect.value)});
    valueText->SetColor(effect.value > 0 ? gainColor : lossColor);
    animatedElementsContainer->Object().SetActive(true);
    // Stays invisible until Animate first runs, which may be a while if the icon has to load.
    animatedElementsContainer->SetOpacity(0);

    const bool isBoost = effect.needId.IsEmpty();
    boostIcon->SetActive(isBoost);
    // An effect without a need shows the boost icon, turned upside down for a loss.
    boostIcon->GetTransform().SetLocalAngles({0, 0, effect.value < 0 ? 180.0f : 0.0f});
    needIcon->Object().SetActive(!isBoost);
    // Both the picture that came last and the id set on the icon must match. If A is loaded but B
    // has since been asked for, an effect for A has to ask again.
    isWaitingForIcon = !isBoost && (loadedNeed != effect.needId || needIcon->GetUniqueId() != effect.needId);
    if (isWaitingForIcon)
        needIcon->SetUniqueId(effect.needId);
    else
        StartEffect();
}

void FloatingNeed::GiveWay() {
    // Hides the number and icon only. OnUpdate goes on, so the trails still reach their targets.
    animatedElementsContainer->Object().SetActive(false);
}

void FloatingNeed::StartEffect() {
    isWaitingForIcon = false;
    startAnimationTime = Application::Current().GetClock().Time();
    // Trail i belongs to target i, and OnUpdate relies on the two lists having the same order.
    while (trailsPool && flights.size() < effect.targets.size()) {
        flights.push_back({trailsPool->Acquire()});
        flights.back().trail->Start(effect.position + trailOffset);
    }
    Post(whiteTrailCreated);
}

void FloatingNeed::OnUpdate() {
    if (!startAnimationTime) return;
    const auto age = static_cast<float>(Application::Current().GetClock().Time() - *startAnimationTime);
    Animate(age / settings.floatingNeedAliveTime);

    const Vector3 start = effect.position + trailOffset;
    // The delay between trails, as a share of translationDuration. With an offset of 0.5 and five
    // trails, the normalized stagger is 0.1, so trail 2 leaves at 0.2 and lands at 1.2 durations;
    // otherwise each trail waits a full 0.5 more. Without trails the loop doesn't run and the
    // quotient goes unused.
    const float stagger = settings.trailStartTimeOffset / (settings.startTimeNormalized ? flights.size() : 1);
    for (std::size_t i = 0; i < flights.size(); ++i) {
        Flight& flight = flights[i];
        if (flight.hasReachedTarget || !flight.trail) continue;
        const NeedTargetLocation& target = effect.targets[i];
        const float progress = std::clamp(age / settings.translationDuration - stagger * i, 0.0f, 1.0f);
        // A straight line from start to target, with the curve adding height along the way.
        flight.trail->SetPosition(start + (target.position - start) * progress +
                                  Vector3(0, trailYAxisCurve.At(progress), 0));
        // Lets Arrive run once for each trail, as the loop skips it from the next update on.
        flight.hasReachedTarget = progress >= 1;
        if (flight.hasReachedTarget) Arrive(target, *flight.trail);
    }
}

void FloatingNeed::Animate(float share) {
    Transform& transform = animatedElementsContainer->GetTransform();
    transform.SetLocalPosition({0, height.At(share), 0});
    transform.SetLocalScale(Vector3(scale.At(share)));
    animatedElementsContainer->SetOpacity(opacity.At(share));
}

void FloatingNeed::Arrive(const NeedTargetLocation& target, FloatingNeedTrail& trail) const {
    // The highlight and the burst need a building that is to be animated, while the two sounds at
    // the end are posted for every arrival.
    if (target.animatedWhenReached && target.instance) {
        if (const auto visual = target.instance->Object().Get<VisualBuildingInstance>())
            visual->StartNeedHighlight(settings.highlightDuration);
        if (target.maxNeedReached) {
            trail.Burst();
            AudioService::Post(happyBuilding, &target.instance->Object());
        }
    }
    Post(whiteTrailReceived);
    Post(needFulfilled);
}

void FloatingNeed::Describe(Description& icon) {
    using Self = FloatingNeed;
    icon.Add<&Self::valueText, &Self::needIcon, &Self::boostIcon, &Self::animatedElementsContainer,
             &Self::gainColor, &Self::lossColor, &Self::height, &Self::scale, &Self::opacity,
             &Self::trailOffset, &Self::trailYAxisCurve, &Self::whiteTrailCreated, &Self::whiteTrailReceived,
             &Self::needFulfilled, &Self::happyBuilding>();
}

}  // namespace Velmora
