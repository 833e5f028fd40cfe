#include "assets/visuals/visual_scene_object.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

void Apply(const VisualSceneObjectImageOption& option, const Ref<Image>& image) {
    if (!option.sprite.texture || !image) return;
    image->SetSprite(option.sprite);
    image->SetColor(option.color);
    image->SetKind(option.imageType);
}

}  // namespace

void VisualSceneObjectOptionsComponent::ApplyOptions(const VisualSceneObjectOptions& options) {
    Apply(options.backgroundImage, backgroundImage);
    Apply(options.decorationImage, decorationImage);
}

void VisualSceneObjectOptionsComponent::Describe(Description& component) {
    component.AddOptional("backgroundImage", &VisualSceneObjectOptionsComponent::backgroundImage);
    component.AddOptional("decorationImage", &VisualSceneObjectOptionsComponent::decorationImage);
}

void AssignableBehaviour::Describe(Description& behaviour) {
    IdentifiableBehaviour::Describe(behaviour);
    behaviour.Add("assignmentIndex", &AssignableBehaviour::assignmentIndex);
}

}  // namespace Velmora
