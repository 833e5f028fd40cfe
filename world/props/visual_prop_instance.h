#pragma once

#include "assets/visuals/identifiable_behaviour.h"
#include "core/scene/transform_extensions.h"

namespace Velmora {

class MaterialValues;
class PropBatchableController;

// Holds the place of a prop until the PropsService brings the visual that the city's libraries have for its id.
class VisualPropInstance : public IdentifiableBehaviour {
public:
    const TransformLocalSnapshot& DefaultSnapshot() const { return defaultSnapshot; }
    const Ref<SceneObject>& PropVisual() const { return propVisual; }

    void Assign(const SceneObject& blueprint);
    void ClearVisual();
    bool Active() const;  // itself and its controller
    void SetActive(bool active);
    void RefreshState() const;
    bool ApplyPropertyBlock(const MaterialValues& block) const;  // false while it has no visual

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    bool HasLoadedUniqueId() const override { return true; }
    void NotifyNewId() override {}
    void ClearIdDependencies() override {}

    TransformLocalSnapshot defaultSnapshot;
    Ref<PropBatchableController> parentController;
    Ref<SceneObject> propVisual;
    bool activeState = true;
};

}  // namespace Velmora
