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

template <>
struct FieldKind<Color32> {
    static void Read(Color32& value, const TextNode& text, FieldContext& context) {
        Color color;
        FieldKind<Color>::Read(color, text, context);
        value = color;
    }
    static std::string Write(const Color32& value) { return FieldKind<Color>::Write(value); }
};

void VisualSceneObjectImageOption::Describe(Description& option) {
    option.Add("color", &VisualSceneObjectImageOption::color);
    option.Add("sprite", &VisualSceneObjectImageOption::sprite);
    option.Add("imageType", &VisualSceneObjectImageOption::imageType);
}

void VisualSceneObjectOptions::Describe(Description& options) {
    options.Add("backgroundImage", &VisualSceneObjectOptions::backgroundImage);
    options.Add("decorationImage", &VisualSceneObjectOptions::decorationImage);
}

void VisualSceneObjectData::Describe(Description& data) {
    data.Add("blueprint", &VisualSceneObjectData::blueprint);
    data.Add("options", &VisualSceneObjectData::options);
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
