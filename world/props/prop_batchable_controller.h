#pragma once

#include "core/util/dirty_container.h"
#include "engine/graphics/material_values.h"
#include "world/props/batchable_controller.h"

namespace Velmora {

class VisualPropInstance;

// Looks after the props on and below its object: reports them to the PropsService, animates, hides and tints
// them together.
class PropBatchableController : public BatchableController {
public:
    using BatchableController::Register;
    using BatchableController::Unregister;
    void Register(VisualPropInstance& prop);
    void Unregister(VisualPropInstance& prop);

    void SetActive(bool active) override;
    DirtyContainer<MaterialValues>& PropertyBlock() { return propertyBlock; }
    // To its props and those of the controllers below. False while one of them has no visual yet.
    bool ApplyPropertyBlock(const MaterialValues& block);

    void OnUpdate() override;

private:
    void SetupTransformTracking(BatchablePlayback& run, const PlaybackSetup& setup) const override;

    std::vector<Ref<VisualPropInstance>> batchableInstances;
    std::vector<Ref<VisualPropInstance>> instancesToNotify;
    DirtyContainer<MaterialValues> propertyBlock;
    bool hasTint = false;
};

}  // namespace Velmora
