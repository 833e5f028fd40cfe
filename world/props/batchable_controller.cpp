/*
 * Runs one animation at a time over a controller's objects and those of the controllers below. On
 * start a controller registers with the nearest one above, which passes it further up and hands
 * its animations down. PlayAnimation claims the children and gathers their objects into a single
 * playback; TickAnimation moves that on until it is done and lets them go. The playback state
 * decides who may claim a controller.
 */
#include "world/props/batchable_controller.h"

#include "engine/assets/field_kinds.h"

namespace Velmora {

float BatchableController::PlaybackSetup::DelayAt(const Vector3& position) const {
    if (!useSourceLocation) return 0;
    // Distance 10 at speed 5 starts after 2 s. The floor avoids a division by 0, but speed 0 then
    // means 10000 s for a distance of 1.
    return glm::distance(position, sourceOffsetLocation) / std::max(sourceOffsetSpeed, 0.0001f);
}

void BatchableController::OnStart() {
    AddAnimations(localAnimations);
    // Starting at the parent object keeps a controller from finding itself.
    if (const SceneObject* above = Object().Parent())
        parentController = above->GetAbove<BatchableController>();
    if (parentController) parentController->Register(*this);
}

void BatchableController::AddAnimations(const Animations& animations) {
    for (const auto& animation : animations) {
        if (std::ranges::find(allAnimations, animation) == allAnimations.end())
            allAnimations.push_back(animation);
    }
    std::ranges::stable_sort(allAnimations,
                             [](const auto& a, const auto& b) { return CompareNames(a->name, b->name) < 0; });
}

const std::vector<Ref<BatchableController>>& BatchableController::Children() {
    std::erase(childrenControllers, nullptr);
    return childrenControllers;
}

void BatchableController::Register(BatchableController& child) {
    if (std::ranges::count(Children(), Ref(&child)) == 0) childrenControllers.emplace_back(&child);
    // The controllers further up list this child too, so PlayAnimation needs no walk down the
    // tree.
    if (parentController) parentController->Register(child);
    child.AddAnimations(allAnimations);
}

void BatchableController::Unregister(BatchableController& child) {
    if (parentController) parentController->Unregister(child);
    std::erase(childrenControllers, Ref(&child));
    child.TryChangingPlaybackState(*this, PlaybackState::None);  // nobody would release it any more
}

void BatchableController::RegisterAnimationId(const UniqueId& id) {
    animationIds.insert(id);
    for (const Ref<BatchableController>& child : Children()) child->animationIds.insert(id);
}

bool BatchableController::TryChangingPlaybackState(const BatchableController& caller, PlaybackState state) {
    // A controller can't change itself while driven from above, and one above can't change it
    // while it runs its own animation.
    if (playbackState == (&caller == this ? PlaybackState::DrivenByParent : PlaybackState::Autonomous))
        return false;
    playbackState = state;
    return true;
}

void BatchableController::PlayAnimation(const UniqueId& id, const PlaybackSetup& setup) {
    if (!TryChangingPlaybackState(*this, PlaybackState::Autonomous)) return;
    for (const Ref<BatchableController>& child : Children())
        child->TryChangingPlaybackState(*this, PlaybackState::DrivenByParent);
    playback.reset();
    if (!animationIds.contains(id)) return;
    // Of several that fit, the last by name.
    for (const auto& animation : allAnimations) {
        if (animation->uniqueId.Is(id)) playback.emplace(animation);
    }
    if (!playback) return;
    animationTime = 0;
    SetupTransformTracking(*playback, setup);
    for (const Ref<BatchableController>& child : Children()) {
        // Children busy with their own animation refused the claim and are left out.
        if (child->playbackState == PlaybackState::DrivenByParent)
            child->SetupTransformTracking(*playback, setup);
    }
}

void BatchableController::TickAnimation() {
    if (!playback) return;
    animationTime += static_cast<float>(Application::Current().GetClock().DeltaTime());
    playback->ApplyTransforms(animationTime);
    // Tested after the poses are applied, so the last one is set before the run ends. A looping
    // animation ends here as well.
    if (animationTime < playback->TrackingDuration()) return;
    playback.reset();
    TryChangingPlaybackState(*this, PlaybackState::None);
    for (const Ref<BatchableController>& child : Children())
        child->TryChangingPlaybackState(*this, PlaybackState::None);
}

void BatchableController::Describe(Description& controller) {
    controller.Add<&BatchableController::localAnimations>();
}

}  // namespace Velmora
