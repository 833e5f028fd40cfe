/*
 * Builds a piece of interface from a JSON layout by loading a template copy for each element below
 * one parent. LoadFromJSON clears the previous layout, sizes the root and queues the loads; Place
 * then sets up each copy as it arrives. Loads may finish in any order, so Place only records
 * sibling positions and LoadComplete applies them at the end. Clear undoes all this and gives the
 * root its own size back.
 */
#include "store/views/assets/custom_ui.h"

#include "engine/assets/field_kinds.h"
#include "engine/graphics/material.h"
#include "engine/scene/json.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_groups.h"
#include "engine/ui/ui_rect.h"
#include "engine/ui/unclipped.h"

namespace Velmora {

// The quoted names are independent of the members, so renaming a member leaves them unchanged.
void CustomUIElement::Describe(Description& element) {
    element.Add("AssetID", &CustomUIElement::assetID);
    element.Add("Order", &CustomUIElement::order);
    element.Add("Position", &CustomUIElement::position);
    element.Add("Scale", &CustomUIElement::scale);
    element.Add("Rotation", &CustomUIElement::rotation);
    element.Add("Maskable", &CustomUIElement::maskable);
    element.Add("Color", &CustomUIElement::color);
    element.Add("Saturation", &CustomUIElement::saturation);
}

void CustomUI::Describe(Description& layout) {
    layout.Add("Content", &CustomUI::content);
    layout.Add("RootWidth", &CustomUI::rootWidth);
    layout.Add("RootHeight", &CustomUI::rootHeight);
}

void CustomUIJSONLoader::Describe(Description& loader) {
    using Self = CustomUIJSONLoader;
    loader.Add<&Self::rootRectTransform, &Self::customUIParentTransform, &Self::saturateMaterial>();
}

void CustomUIJSONLoader::LoadFromJSON(const std::string& json) {
    // An empty text leaves the current layout standing, as it returns before Clear.
    if (json.empty()) return;
    Clear();
    CustomUI layout;
    ReadJson(json, layout);

    // Clear has already restored the root, so this is its own size and not that of the previous
    // layout.
    ownSize = rootRectTransform->Size();
    // A side that isn't positive keeps the root's own: 800 by 0 on a root of 600 by 400 gives 800
    // by 400.
    Resize({layout.rootWidth > 0 ? layout.rootWidth : ownSize->x,
            layout.rootHeight > 0 ? layout.rootHeight : ownSize->y});

    // Elements with equal order keep their sequence from the JSON.
    std::ranges::stable_sort(layout.content, {}, &CustomUIElement::order);
    for (const CustomUIElement& element : layout.content) {
        // The element is captured by value because the layout ends with this function, while the
        // load may finish later.
        assets.Push(InstanceScope::Load(element.assetID, *customUIParentTransform,
                                        [this, element](SceneObject& object) { Place(element, object); }));
    }
    // Must come before Start, which may raise the event immediately. Clear removed the earlier
    // subscription, so LoadComplete isn't registered twice.
    assets.completed.Add(this, &CustomUIJSONLoader::LoadComplete);
    assets.Start();
}

void CustomUIJSONLoader::Clear() {
    // Disposing the scopes first stops pending loads and destroys the copies, so Place can't
    // refill the lists emptied below.
    assets.Clear();
    assets.completed.Clear();
    orderedElements.clear();
    objectsToReactivate.clear();
    // Emptying ownSize makes a repeated Clear leave the size alone.
    if (ownSize) Resize(*std::exchange(ownSize, std::nullopt));
}

void CustomUIJSONLoader::Resize(const Vector2& size) {
    if (const auto element = Object().Get<LayoutElement>()) element->SetPreferredSize(size);
    rootRectTransform->SetSize(size);
}

void CustomUIJSONLoader::Place(const CustomUIElement& element, SceneObject& object) {
    Transform& transform = object.GetTransform();
    transform.SetLocalPosition(element.position);
    transform.SetLocalScale(element.scale);
    // A rotation of all zeros means none was given, and the copy keeps its template's. The
    // constructor takes w first, and the values needn't have unit length.
    if (const Vector4& turn = element.rotation; turn != Vector4(0))
        transform.SetLocalRotation(glm::normalize(Quaternion(turn.w, turn.x, turn.y, turn.z)));

    if (const auto image = object.Get<Image>()) {
        image->SetColor({element.color.x, element.color.y, element.color.z, element.color.w});
        // Each image gets its own material instance, so its tone doesn't affect other images.
        const std::shared_ptr<Material> tone = saturateMaterial->MakeInstance();
        tone->SetFloat("_Saturation", element.saturation.x);
        tone->SetFloat("_Contrast", element.saturation.y);
        tone->SetFloat("_Brightness", 1 + element.saturation.z);  // the shader's is a factor
        image->SetMaterial(tone);
        if (!element.maskable) {
            object.GetOrAdd<Unclipped>();
            object.GetOrAdd<Canvas>();
            objectsToReactivate.push_back(&object);
            // The object stays hidden until LoadComplete switches it on again.
            object.SetActive(false);
        }
    }
    orderedElements.emplace(element.order, &object);
}

void CustomUIJSONLoader::LoadComplete() {
    // Runs even if some loads failed; those elements were never recorded. Positions are set before
    // the hidden objects become active.
    for (const auto& [order, object] : std::exchange(orderedElements, {})) object->SetSiblingIndex(order);
    for (const auto& object : std::exchange(objectsToReactivate, {})) object->SetActive(true);
}

}  // namespace Velmora
