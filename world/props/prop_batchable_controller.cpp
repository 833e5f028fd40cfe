/*
 * Gathers props as they register and handles them together in OnUpdate: it moves the animation on,
 * announces new props in one message and spreads a changed tint. SetupTransformTracking is the
 * hook through which the base class takes the props into a playback.
 */
#include "world/props/prop_batchable_controller.h"

#include "core/messaging/message_service.h"
#include "world/props/props_messages.h"
#include "world/props/visual_prop_instance.h"

namespace Velmora {

void PropBatchableController::Register(VisualPropInstance& prop) {
    batchableInstances.emplace_back(&prop);
    instancesToNotify.emplace_back(&prop);
}

void PropBatchableController::Unregister(VisualPropInstance& prop) {
    std::erase(batchableInstances, Ref(&prop));
}

void PropBatchableController::SetActive(bool active) {
    // Set first, so Active() gives the new value while the props refresh.
    BatchableController::SetActive(active);
    for (const Ref<VisualPropInstance>& prop : batchableInstances) prop->RefreshState();
}

void PropBatchableController::SetupTransformTracking(BatchablePlayback& run,
                                                     const PlaybackSetup& setup) const {
    for (const Ref<VisualPropInstance>& prop : batchableInstances)
        run.TrackTransform(prop->Object(), prop->DefaultSnapshot(),
                           setup.DelayAt(prop->GetTransform().Position()));
}

bool PropBatchableController::ApplyPropertyBlock(const MaterialValues& block) {
    // Gathered with &=, so one prop that fails doesn't keep the rest from being tinted.
    bool isApplied = true;
    for (const Ref<VisualPropInstance>& prop : batchableInstances)
        isApplied &= prop->ApplyPropertyBlock(block);
    for (const Ref<BatchableController>& child : Children()) {
        if (const auto props = child.As<PropBatchableController>())
            isApplied &= props->ApplyPropertyBlock(block);
    }
    return isApplied;
}

void PropBatchableController::OnUpdate() {
    TickAnimation();
    if (!instancesToNotify.empty()) {
        // The list is emptied before the message goes out, so a prop that registers meanwhile
        // waits for the next update.
        Bus().Send(NewPropInstancesAvailable{.instances = std::exchange(instancesToNotify, {})});
        // The tint may be older than these props.
        if (hasTint) propertyBlock.ForceDirty();
    }
    if (!propertyBlock.ContentIsDirty()) return;
    hasTint = true;
    // The tint stays dirty until it reaches all of them, so the next update tries again.
    if (ApplyPropertyBlock(propertyBlock.ContentWithoutDirtying())) propertyBlock.Cleanup();
}

}  // namespace Velmora
