/*
 * Puts the options of a visual onto the images of a component, and names the fields of these types
 * for their descriptions. Color32 has no text form of its own here and goes through that of Color
 * in both directions.
 */
#include "assets/visuals/visual_scene_object.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

namespace {

void Apply(const VisualSceneObjectImageOption& option, const Ref<Image>& image) {
    // The sprite decides for the whole option: without a texture, color and kind are left alone
    // too.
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
    using Self = VisualSceneObjectImageOption;
    option.Add<&Self::color, &Self::sprite, &Self::imageType>();
}

void VisualSceneObjectOptions::Describe(Description& options) {
    using Self = VisualSceneObjectOptions;
    options.Add<&Self::backgroundImage, &Self::decorationImage>();
}

void VisualSceneObjectData::Describe(Description& data) {
    using Self = VisualSceneObjectData;
    data.Add<&Self::blueprint, &Self::options>();
}

void VisualSceneObjectOptionsComponent::Describe(Description& component) {
    using Self = VisualSceneObjectOptionsComponent;
    // Either picture may be absent, which fits Apply: it passes over an image that isn't there.
    component.AddOptional<&Self::backgroundImage, &Self::decorationImage>();
}

void AssignableBehaviour::Describe(Description& behaviour) {
    IdentifiableBehaviour::Describe(behaviour);
    // referenceData isn't described here; it is filled through SetVisualSceneObjectData.
    behaviour.Add<&AssignableBehaviour::assignmentIndex>();
}

}  // namespace Velmora
