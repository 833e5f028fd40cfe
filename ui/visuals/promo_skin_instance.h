#pragma once

#include "assets/resources/scene_object_resource_reference.h"
#include "assets/visuals/visual_scene_object.h"

namespace Velmora {

// Shows the skin of a promotion: the template with its id, or the one that its owner has given it.
class PromoSkinInstance : public VisualSceneObjectInstance<SceneObjectResourceReference> {
public:
    void SetElementParent(const Ref<UiRect>& parent) { parentRectTransform = parent; }

protected:
    bool HasLoadedUniqueId() const override { return true; }
    void NotifyNewId() override;
    void ClearIdDependencies() override;
    void OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) override;
    virtual void OnSkinPlaced() = 0;

    Ref<SceneObject> skin;

private:
    Ref<UiRect> parentRectTransform;
};

// In the order of the provider's folders.
enum class PromoSkinKind { CascadePromoElement, CascadePromoPage, TimedPromo, PromoButton };

// TElement is the component on the root of the skin.
template <class TInstance, class TElement, PromoSkinKind kind>
class BasePromoSkinInstance : public PromoSkinInstance {
public:
    Event<TInstance&> onAssigned;

    Ref<TElement> Element() const { return skin ? skin->template Get<TElement>() : nullptr; }
    int AssignmentIndex() const override { return static_cast<int>(kind); }

private:
    void OnSkinPlaced() override { onAssigned(static_cast<TInstance&>(*this)); }
};

class TimedPromoUI;

// The button of a promotion on the city's HUD.
class TimedPromoUIInstance
    : public BasePromoSkinInstance<TimedPromoUIInstance, TimedPromoUI, PromoSkinKind::PromoButton> {};

}  // namespace Velmora
