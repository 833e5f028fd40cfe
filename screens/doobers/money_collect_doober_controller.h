/*
 * Holds what one pickup needs between updates: the lot's displayable and position, the visual now
 * shown and the state last given to it. Init has to come before either change of type, as both
 * build a visual from the stored displayable and id.
 */
#pragma once

#include <memory>

#include "core/ids/unique_id.h"
#include "core/update/update_messages.h"
#include "screens/doobers/doober_visuals.h"

namespace Velmora {

class StickWorldPositionOnUI;
class Template;
struct RegisterMoneyCollectDoober;

// The rent pickup over one lot.
class MoneyCollectDooberController : public Component, public IUpdatable {
public:
    void Init(const RegisterMoneyCollectDoober& pickup);
    void ChangeToSimpleDooberType() { ChangeVisual(*simpleDooberVisualBlueprint); }
    void ChangeToDetailedDooberType() { ChangeVisual(*detailedDooberVisualBlueprint); }

    void OnRegularUpdate() override;
    void OnDestroyed() override;
    static void Describe(Description& controller);

private:
    void ChangeVisual(const Template& blueprint);
    void SetState(DooberState state);
    void OnCollect();

    std::shared_ptr<Template> simpleDooberVisualBlueprint, detailedDooberVisualBlueprint;
    Ref<SceneObject> dooberParentObject;
    Ref<StickWorldPositionOnUI> stickWorldPositionOnUIComponent;

    Ref<IDooberDisplayable> dooberDisplayable;
    Vector3 referencePosition{0, 0, 0};
    Ref<SceneObject> lot;
    // Only compared by address, to notice a request for the visual already shown; null until the
    // first one.
    const Template* shownBlueprint = nullptr;
    Ref<DooberVisual> dooberVisual;
    // None means that the present visual hasn't been given a state yet.
    DooberState currentDooberState = DooberState::None;
    UniqueId currentUniqueIdLocation;
};

}  // namespace Velmora
