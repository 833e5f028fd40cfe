/*
 * Turns a colour into a texture row of shades and puts it on an image's material; an authored ramp
 * and one set from code both go through ApplyColorRampTexture.
 */
#include "ui/libraries/color_ramp_image.h"

#include "engine/graphics/material.h"
#include "engine/ui/field_kinds.h"

namespace Velmora {

ColorRamp ColorRamp::Of(const Color& color) {
    constexpr int Steps = 32;
    Bitmap row(Steps, 1);
    for (int i = 0; i < Steps; ++i) {
        // At i = 31 the darkness is 0, which leaves the colour unshaded. Up to i = 15 the cap of
        // 0.62 holds, as 16 / 31 * 1.25 is about 0.65.
        const float darkness = 1 - static_cast<float>(i) / (Steps - 1);
        row.At(i, 0) = Shaded(color, std::min(darkness * 1.25f, 0.62f));
    }
    return {std::make_shared<Texture>("Ramp", std::move(row), TextureOptions{.mipmaps = false})};
}

void FieldKind<ColorRamp>::Read(ColorRamp& value, const TextNode& text, FieldContext& context) {
    Color color;
    FieldKind<Color>::Read(color, text, context);
    value = ColorRamp::Of(color);
}

const std::shared_ptr<Material>& ColorRampImage::MaterialInstance() {
    // Made once, from the material in place at the first call; a later change of that material
    // isn't followed.
    if (!materialInstance)
        materialInstance =
            GetMaterial() ? GetMaterial()->MakeInstance() : std::make_shared<Material>("Interface");
    return materialInstance;
}

void ColorRampImage::OnCreated() {
    MaterialInstance();
    // A texture applied before creation takes precedence over the authored ramp.
    if (ramp.texture && !appliedTexture) ApplyColorRampTexture(ramp.texture);
}

void ColorRampImage::ApplyColorRampTexture(const std::shared_ptr<Texture>& texture) {
    SetMaterial(MaterialInstance());
    // The exchange yields the old texture, so the material is touched only on a change.
    if (std::exchange(appliedTexture, texture) != texture)
        materialInstance->SetTexture("_ColorRampTex", texture);
}

void ColorRampImage::Describe(Description& image) {
    Image::Describe(image);
    image.Add<&ColorRampImage::ramp>();
}

}  // namespace Velmora
