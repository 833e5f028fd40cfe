/*
 * Shows the visual of a content id as a child object. The request goes out through the subclass's
 * AskProvider; the answer arrives in OnAssigned, which replaces the old visual and then raises
 * onAssigned. The base class fits the visual to its parent and gives its first image a material of
 * its own. The poster adds a fade and a slide, while the citizen's picture skips the fitting.
 */
#include "ui/visuals/ui_visual_instance.h"

#include "core/log/debug_tools.h"
#include "core/scene/transform_extensions.h"
#include "engine/animation/movement.h"
#include "engine/animation/object_tweens.h"
#include "engine/graphics/material.h"
#include "engine/ui/field_kinds.h"
#include "ui/visuals/visual_providers.h"

namespace Velmora {

void UiVisualInstance::NotifyNewId() {
    // OnStart reads this flag, so an id requested before the start isn't requested twice.
    isAskedFor = true;
    AskProvider();
}

void UiVisualInstance::OnStart() {
    if (!isAskedFor && !GetUniqueId().IsEmpty()) NotifyNewId();
}

void UiVisualInstance::OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) {
    // The answer comes some frames after the request, and this object may be gone by then.
    if (IsDestroyed())
        return DebugTools::LogError("[UiVisualInstance] - Original instance is null and can't be assigned");
    // This also removes children that were not made here. ClearIdDependencies is still needed for
    // the references, and for a visual that lies under another VisualDataParent.
    ClearAllChildren(Object());
    ClearIdDependencies();
    visualData = &reference->Instantiate(&VisualDataParent());
    Reset(visualData->GetTransform());
    // Zero offsets put the edges of the visual exactly on its anchors.
    if (UiRect* rect = visualData->GetRect()) {
        rect->SetOffsetMin({0, 0});
        rect->SetOffsetMax({0, 0});
    }
    image = visualData->GetBelow<Image>();
    if (image) {
        // With an instance of its own, Set changes this picture and not the others that share the
        // material.
        const auto& shared = image->GetMaterial();
        material = shared ? shared->MakeInstance() : std::make_shared<Material>("Interface");
        image->SetMaterial(material);
    }
    onAssigned(*this);
}

void UiVisualInstance::ClearVisual() {
    if (visualData) visualData->Destroy();
    visualData = nullptr;
}

void UiVisualInstance::ClearIdDependencies() {
    ClearVisual();
    material = nullptr;
}

void UiVisualInstance::SetInteractable(bool takesTouches) {
    if (image) image->SetTouchTarget(takesTouches);
}

void UiVisualInstance::Set(int shaderProperty, float value) {
    // There is no material before the first visual or for one without an image, and the value is
    // then dropped. Each new visual starts with a new material, so values have to be set again
    // after onAssigned.
    if (material) material->SetFloat(shaderProperty, value);
}

void CardVisualInstance::AskProvider() {
    AskForVisual<CardVisualResourceInstanceHasChanged>(*this);
}
void PropertyVisualInstance::AskProvider() {
    AskForVisual<PropertyVisualInstanceHasChanged>(*this);
}
void NeedIconInstance::AskProvider() {
    AskForVisual<NeedIconResourceInstanceHasUpdated>(*this);
}
void CardPackVisualInstance::AskProvider() {
    AskForVisual<CardPackResourceInstanceHasUpdated>(*this);
}
void TokenVisualInstance::AskProvider() {
    AskForVisual<TokenResourceInstanceHasChanged>(*this);
}
void CityPosterInstance::AskProvider() {
    AskForVisual<CityPosterResourceInstanceHasUpdated>(*this);
}
void PeepThoughtCharacterInstance::AskProvider() {
    AskForVisual<PeepThoughtCharacterResourceInstanceHasUpdated>(*this);
}

void CityPosterInstance::SetUniqueId(const UniqueId& id) {
    if (id == GetUniqueId()) return;  // nothing would come to show it again
    UiVisualInstance::SetUniqueId(id);
    // A fade still running would raise the opacity again after it is set to 0.
    reveal.Kill();
    canvasGroup->SetOpacity(0);
}

void CityPosterInstance::ClearId() {
    // HasLoadedUniqueId answers false while this is set, which lets the poster outlive the empty
    // id. The base method is called by name because the override here would hide the poster.
    isForgetting = true;
    UiVisualInstance::SetUniqueId({});
    isForgetting = false;
}

void CityPosterInstance::OnAssigned(const std::shared_ptr<SceneObjectResourceReference>& reference) {
    UiVisualInstance::OnAssigned(reference);
    // The base call returns early for a destroyed object, and its listeners may destroy this one
    // too.
    if (IsDestroyed()) return;
    reveal.Kill();
    canvasGroup->GetTransform().SetLocalPosition(startPosition);
    reveal = GetTweens()
                 .NewSequence(this)
                 .Append(GetTweens().To(canvasGroup, &CanvasGroup::Opacity, &CanvasGroup::SetOpacity, 1.0f,
                                        duration))
                 .Join(MoveLocallyTo(canvasGroup->Object(), endPosition, duration));
}

void CityPosterInstance::Describe(Description& poster) {
    using Self = CityPosterInstance;
    UiVisualInstance::Describe(poster);
    poster.Add<&Self::canvasGroup, &Self::duration, &Self::startPosition, &Self::endPosition>();
}

void PeepThoughtCharacterInstance::OnAssigned(
    const std::shared_ptr<SceneObjectResourceReference>& reference) {
    // Only the former visual goes; other children stay. The base's image and material are never
    // set on this path, so SetInteractable and Set do nothing here.
    ClearVisual();
    visualData = &reference->Instantiate(&Object());
    originalScale = visualData->GetTransform().LocalScale();
    onAssigned(*this);
}

// The methods from here on need a visual, so they belong after onAssigned.
void PeepThoughtCharacterInstance::ApplyCharacterScale(const Vector3& scale) {
    visualData->GetTransform().SetLocalScale(scale);
}

void PeepThoughtCharacterInstance::ApplyCharacterColor(const Color& color) {
    visualData->Get<Graphic>()->SetColor(color);
}

void PeepThoughtCharacterInstance::MoveCharacterOffScreen(float amount) {
    Transform& place = visualData->GetTransform();
    place.SetLocalPosition(place.LocalPosition() - Right * amount);
}

Tween PeepThoughtCharacterInstance::CreateEntranceTween(float amountInX, float revealTime) {
    // The goal is fixed from the place at the time of this call, so move the character off first:
    // from x 0, moving off by 300 gives -300, and an entrance of 300 leads back to 0.
    return MoveLocallyTo(*visualData, Axis::X, visualData->GetTransform().LocalPosition().x + amountInX,
                         revealTime);
}

}  // namespace Velmora
