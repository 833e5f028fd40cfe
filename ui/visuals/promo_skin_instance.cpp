/*
 * Swaps the skin under a promotion's element. A request goes out through AskForVisual, and the
 * answer later reaches OnAssigned, which destroys the old skin, places the new one and then calls
 * OnSkinPlaced.
 */
#include "ui/visuals/promo_skin_instance.h"

#include "core/log/debug_tools.h"
#include "ui/visuals/visual_providers.h"

namespace Velmora {

void PromoSkinInstance::NotifyNewId() {
    AskForVisual<PromoSkinResourceInstanceHasUpdated>(*this);
}

void PromoSkinInstance::ClearIdDependencies() {
    if (skin) skin->Destroy();
    skin = nullptr;
}

void PromoSkinInstance::OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) {
    if (IsDestroyed())
        return DebugTools::LogError(
            "[BasePromoSkinInstance] - Original instance is null and can't be assigned");
    ClearIdDependencies();
    SceneObject& parent = parentRectTransform ? parentRectTransform->Object() : Object();
    // The owner's own blueprint wins over the provider's reference, and only its options are
    // applied.
    if (const VisualSceneObjectData& own = ReferenceData(); own.blueprint) {
        skin = &own.blueprint->Instantiate(&parent);
        if (const auto pictures = skin->Get<VisualSceneObjectOptionsComponent>())
            pictures->ApplyOptions(own.options);
    } else {
        skin = &reference->Instantiate(&parent);
    }
    parent.GetTransform().SetLocalScale(Vector3(1));
    // Comes last, so that listeners already find the new skin through Element().
    OnSkinPlaced();
}

}  // namespace Velmora
