#pragma once

#include "engine/scene/field_kinds.h"
#include "engine/ui/image.h"

namespace Velmora {

// A row of colours that takes the place of the greys of a picture: a colour for white, its shades for what is
// darker. Texts name just that colour.
struct ColorRamp {
    std::shared_ptr<Texture> texture;

    static ColorRamp Of(const Color& color);
};

template <>
struct FieldKind<ColorRamp> {
    static void Read(ColorRamp& value, const TextNode& text, FieldContext& context);
    static std::string Write(const ColorRamp& value) { return value.texture ? "set" : "none"; }
};

// An image that is coloured by a ramp, through a material of its own.
class ColorRampImage : public Image {
public:
    void ApplyColorRampTexture(const std::shared_ptr<Texture>& texture);
    const std::shared_ptr<Material>& MaterialInstance();

    void OnCreated() override;
    static void Describe(Description& image);

private:
    ColorRamp ramp;  // to begin with
    std::shared_ptr<Material> materialInstance;
    std::shared_ptr<Texture> appliedTexture;
};

}  // namespace Velmora
